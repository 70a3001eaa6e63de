/*
 * Finds where the samples of a WAV file lie and reads stretches of them on demand.
 * `SoundFile::Read` walks through the parts of the file and notes the place, count and format of
 * the samples without loading them. `Sound::Read` later opens the file again and seeks from that
 * place.
 */
#include "engine/audio/Sound.h"

#include <cstring>
#include <fstream>

#include "engine/objects/ValueType.h"

/// Reads what the head of a WAV file tells.
class SoundFile {
public:
    static Asset* Read(const std::string& path) {
        std::string file = "sounds/" + path + ".wav";
        std::ifstream stream(Content::folder() + "/" + file, std::ios::binary);
        // A missing file gives null, while a malformed one throws.
        if (!stream) return nullptr;
        auto sound = std::make_unique<Sound>();
        sound->m_file = file;
        char head[12];
        if (!stream.read(head, 12) || std::memcmp(head, "RIFF", 4) != 0 ||
            std::memcmp(head + 8, "WAVE", 4) != 0)
            throw ContentError(file + " is no WAV file");
        // Parts of the file, each with a name and its length, may come in any number.
        char name[4];
        uint32_t length = 0;
        // Samples that come before the format are skipped, since the channels are still 0.
        while (stream.read(name, 4) && stream.read(reinterpret_cast<char*>(&length), 4)) {
            if (std::memcmp(name, "fmt ", 4) == 0) {
                uint16_t format[8] =
                    {};  // kind, channels, rate (2), bytes a second (2), bytes a sample, bits
                if (length < sizeof(format) || !stream.read(reinterpret_cast<char*>(format), sizeof(format)))
                    break;
                sound->m_channels = format[1];
                // Two halves of 16 bits, the low one first: 30464 and 1 make 96000.
                sound->m_rate = format[2] | format[3] << 16;
                bool isRight = format[7] == 16 && sound->m_rate > 0 && (format[1] == 1 || format[1] == 2);
                if (!isRight) throw ContentError(file + " must have 16 bits and one or two channels");
                // What is left, such as 2 of 18 bytes, is skipped below.
                length -= sizeof(format);
            } else if (std::memcmp(name, "data", 4) == 0 && sound->m_channels) {
                sound->m_firstByte = static_cast<size_t>(stream.tellg());
                // 400 bytes in stereo are 100 samples in each channel.
                sound->m_samples = length / 2 / sound->m_channels;
                return sound.release();
            }
            // Parts are padded to an even length: for 5 bytes, 6 are skipped.
            stream.seekg(length + length % 2, std::ios::cur);
        }
        throw ContentError(file + " holds no samples");
    }
};

static const LoadedBy<Sound> loader(SoundFile::Read);

std::string Sound::Read(int64_t first, int64_t count) const {
    // Bytes of one sample in all channels: 4 in stereo, so sample 100 lies 400 bytes in.
    int64_t sample = m_channels * 2;
    std::string bytes(static_cast<size_t>(count * sample), '\0');
    std::ifstream stream(Content::folder() + "/" + m_file, std::ios::binary);
    stream.seekg(static_cast<std::streamoff>(m_firstByte) + first * sample);
    // A file that was cut short ends in silence.
    stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    return bytes;
}
