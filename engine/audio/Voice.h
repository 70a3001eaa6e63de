#pragma once

#include <cmath>
#include <string>
#include <vector>

#include "engine/audio/Sound.h"
#include "engine/objects/Ref.h"
#include "engine/time/Task.h"

class AudioSource;

/// One of the sounds that a device plays at once. Long ones are never whole in memory: they come in pieces,
/// some of them ahead of what is heard, since a frame may last long.
class Voice {
public:
    AudioSource* owner = nullptr;  ///< None for what rings out or fades.
    unsigned since = 0;            ///< 0: it is free.

    /// For each new device.
    void Open();
    void Close();
    /// The short sounds that are kept for all voices.
    static void ForgetSounds();

    /// It is heard from this sample on, as soon as that was read.
    void Begin(const Ref<Sound>& sound, int64_t first, bool loops);
    /// Once in each frame that it has an owner. True in the one in which it is first heard.
    bool Follow(float gain, float pitch);
    /// Whether it can't go on, because nothing was read in time.
    bool hasStalled() const;
    int64_t first() const { return m_first; }
    bool loops() const { return m_loops; }

    /// What has ended by itself rings out, the rest fades; cut in the middle of a wave it would click.
    void Leave(bool ringsOut);
    /// Once in each frame without an owner.
    void Fade(float seconds);
    void Release();

private:
    bool isLong() const;
    bool Prepare();
    void AddPieces();
    bool Is(int state) const;

    unsigned m_source = 0;  // the device's name for it
    Ref<Sound> m_sound;
    int64_t m_first = 0;
    bool m_loops = false;

    // Of a long sound
    std::vector<unsigned> m_pieces;
    Task<std::string> m_reading;  // the next one
    int64_t m_next = 0;           // the sample after that

    float m_gain = -1;
    float m_pitch = -1;
    bool m_hasBegun = false;
    float m_left = INFINITY;  // seconds until it has faded
};
