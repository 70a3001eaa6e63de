#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/Asset.h"

/// Something to be heard: `Load<Sound>("GunShoot1")`, `Load<Sound>("music/menu")`. Its length is known
/// without a sound device, and its samples are read only when there is one.
class Sound : public Asset {
public:
    /// Samples in each channel.
    int64_t samples() const { return m_samples; }
    int rate() const { return m_rate; }
    int channels() const { return m_channels; }
    float seconds() const { return m_rate ? static_cast<float>(m_samples) / static_cast<float>(m_rate) : 0; }

    /// So many samples, 16 bits each, the channels side by side. From any thread.
    virtual std::string Read(int64_t first, int64_t count) const;

protected:
    int64_t m_samples = 0;
    int m_rate = 0;
    int m_channels = 0;

private:
    friend class SoundFile;

    std::string m_file;
    size_t m_firstByte = 0;
};
