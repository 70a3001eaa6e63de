#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/objects/Asset.h"

/// Something to be heard: `Load<Sound>("GunShoot1")`, `Load<Sound>("music/menu")`. Its length is known at
/// once and without a sound device; the samples of music are read while it plays.
class Sound : public Asset {
public:
    /// Samples in each channel.
    int64_t samples() const { return m_samples; }
    int rate() const { return m_rate; }
    int channels() const { return m_channels; }
    float seconds() const { return m_rate ? static_cast<float>(m_samples) / static_cast<float>(m_rate) : 0; }

private:
    friend class SoundFile;

    int64_t m_samples = 0;
    int m_rate = 0;
    int m_channels = 0;
    std::string m_file;
    int64_t m_firstByte = 0;
};
