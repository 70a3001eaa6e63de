#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

/// A finished sound as 16-bit samples, and what can be said of it without ears.
struct Clip {
    explicit Clip(const std::filesystem::path& wav);

    int channels = 0, rate = 0;
    std::vector<std::int16_t> values;  // one of each channel, again and again

    int samples() const { return static_cast<int>(values.size()) / channels; }
    double seconds() const { return double(samples()) / rate; }

    double Peak() const;           // dB below full
    double SilenceBefore() const;  // seconds until something is heard
    double SeamStep() const;       // from the last sample to the first, 1 is full
    /// How loud the loudest 0.4 seconds above `lowest` Hz seem to a listener, in LUFS of a single channel.
    double Loudness(double lowest) const;
};
