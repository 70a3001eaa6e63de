/*
 * Reads a WAV file into 16-bit samples and measures them. The constructor fills channels, rate and
 * values or throws, so the measuring methods may divide by the channels and look at the first
 * sample. Loudness sends each channel through a chain of filters and takes the loudest window; the
 * other measures work on the raw samples.
 */
#include "tools/makecontent/Clip.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <stdexcept>

#include "tools/makecontent/Files.h"

namespace {

/// A filter of second order.
struct Filter {
    // The coefficients are already divided by a0. The last two inputs and outputs are the filter's
    // memory, so every channel needs filters of its own and the samples in their order.
    double b0, b1, b2, a1, a2;
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;

    double operator()(double x) {
        const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        // The older values move on first; the other way round, both places would hold the newest.
        x2 = x1, x1 = x, y2 = y1, y1 = y;
        return y;
    }

    static Filter HighPass(double frequency, double quality, double rate) {
        const double k = std::tan(M_PI * frequency / rate), a0 = 1 + k / quality + k * k;
        return {1 / a0, -2 / a0, 1 / a0, 2 * (k * k - 1) / a0, (1 - k / quality + k * k) / a0};
    }

    /// What a head does to a sound: +4 dB above 1.7 kHz, as in ITU-R BS.1770.
    static Filter Head(double rate) {
        const double k = std::tan(M_PI * 1681.974450955533 / rate), quality = 0.7071752369554196;
        const double high = std::pow(10, 3.999843853973347 / 20), middle = std::pow(high, 0.4996667741545416);
        const double a0 = 1 + k / quality + k * k;
        return {(high + middle * k / quality + k * k) / a0, 2 * (k * k - high) / a0,
                (high - middle * k / quality + k * k) / a0, 2 * (k * k - 1) / a0,
                (1 - k / quality + k * k) / a0};
    }
};

}  // namespace

Clip::Clip(const std::filesystem::path& wav) {
    const std::string bytes = ReadFile(wav);
    // Copies bytes because a number may lie at any address. They are taken in the machine's order,
    // which has to be little-endian like the file's.
    const auto number = [&](std::size_t at, auto value) {
        if (at + sizeof value > bytes.size()) throw std::runtime_error(wav.string() + ": ends too early");
        std::memcpy(&value, bytes.data() + at, sizeof value);
        return value;
    };
    // Chunks begin after the 12 bytes of the RIFF header. Unknown kinds are stepped over.
    for (std::size_t at = 12; at + 8 <= bytes.size();) {
        const std::string kind = bytes.substr(at, 4);
        const std::size_t size = number(at + 4, std::uint32_t());
        at += 8;
        if (kind == "fmt ") {
            channels = number(at + 2, std::uint16_t());
            rate = number(at + 4, std::uint32_t());
            if (number(at + 14, std::uint16_t()) != 16)
                throw std::runtime_error(wav.string() + ": not 16 bits");
        } else if (kind == "data") {
            // A size that goes beyond the end of the file is cut down to the bytes that are there.
            values.resize(std::min(size, bytes.size() - at) / 2);
            std::memcpy(values.data(), bytes.data() + at, values.size() * 2);
        }
        // Chunks are padded to even lengths: one of 5 bytes takes 6.
        at += size + size % 2;
    }
    if (channels == 0 || values.empty()) throw std::runtime_error(wav.string() + ": holds no sound");
}

double Clip::Peak() const {
    // Starting at 1 keeps the logarithm finite, so silence gives about -90 dB. As an int, -32768
    // has an absolute value.
    int peak = 1;
    for (const int value : values) peak = std::max(peak, std::abs(value));
    return 20 * std::log10(peak / 32768.0);
}

double Clip::SilenceBefore() const {
    const auto heard =
        std::ranges::find_if(values, [](int value) { return std::abs(value) > 32; });  // -60 dB
    // The position counts the samples of all channels. If nothing is heard it is the end, and the
    // result is the full length.
    return double(heard - values.begin()) / channels / rate;
}

double Clip::SeamStep() const {
    int step = 0;
    for (int c = 0; c < channels; ++c)
        step = std::max(step, std::abs(values[values.size() - channels + c] - values[c]));
    return step / 32768.0;
}

double Clip::Loudness(double lowest) const {
    const int window = rate * 4 / 10, hop = window / 4;
    // At 48000 Hz a window has 19200 samples and a hop 4800. There are at least 5 sums, so a sound
    // shorter than a window is measured as if silence followed it.
    std::vector<double> power(std::max(samples(), window) / hop + 1);
    for (int c = 0; c < channels; ++c) {
        Filter head = Filter::Head(rate), low = Filter::HighPass(38.13547087602444, 0.5003270373238773, rate);
        // These two qualities together make a Butterworth filter of fourth order, which cuts what
        // lies below `lowest` by 24 dB per octave.
        Filter speaker = Filter::HighPass(lowest, 0.5412, rate),
               steeper = Filter::HighPass(lowest, 1.3066, rate);
        for (int i = 0; i < samples(); ++i) {
            const double value = steeper(speaker(low(head(values[i * channels + c] / 32768.0))));
            power[i / hop] += value * value;
        }
    }
    double loudest = 1e-10;
    // Four hops make one window, and the next begins a hop later, so windows overlap by three
    // quarters.
    for (std::size_t i = 0; i + 4 <= power.size(); ++i) {
        loudest = std::max(loudest, power[i] + power[i + 1] + power[i + 2] + power[i + 3]);
    }
    // Dividing by the channels makes two equal channels as loud as one alone.
    return -0.691 + 10 * std::log10(loudest / (double(window) * channels));
}
