/*
 * Renders sound into a buffer in memory and checks the samples by computation. A Tone supplies a
 * wave whose value at each sample is known, Play starts it on a new AudioSource, and
 * AudioOutput::Render returns the next stretch as floats, left and right in turn. Strength tells
 * how loud one frequency is, while the tests of loops, pauses and jumps compare single samples
 * with Tone::At. Running frames and rendering are separate calls, and the order in which a test
 * mixes them is part of what it checks.
 */
#include <alc.h>
#include <alext.h>

#include <cmath>
#include <cstring>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/AudioSource.h"
#include "tests/WorldTest.h"

namespace {

constexpr int samplingRate = 44100;
/// What is heard of a sound at full volume.
constexpr float master = 0.6f;

/// A tone of whole periods, so that it loops without a step. Like music it may begin high up in a wave.
class Tone : public Sound {
public:
    Tone(int frequency, float seconds, float height = 0.5f) : m_frequency(frequency), m_height(height) {
        m_rate = samplingRate;
        m_channels = 2;
        // Seconds times frequency must be a whole number for the loop to close: 0.09 seconds are
        // 3969 samples and hold 63 periods of 700 Hz.
        m_samples = static_cast<int64_t>(seconds * samplingRate);
    }
    // May be asked beyond the last sample. As the tone holds whole periods, the wave simply going
    // on equals the tone looped.
    float At(int64_t sample) const {
        return m_height * static_cast<float>(
                              std::cos(2 * M_PI * m_frequency * static_cast<double>(sample) / samplingRate));
    }
    // Gives 16-bit values, each twice for the two channels, so four bytes a sample. The height has
    // to stay below 1, since 32768 does not fit into int16_t; 0.9 gives 29491.
    std::string Read(int64_t first, int64_t count) const override {
        std::vector<int16_t> values;
        for (int64_t i = first; i < first + count; ++i)
            values.insert(values.end(), 2, static_cast<int16_t>(std::lround(At(i) * 32768)));
        std::string bytes(values.size() * 2, '\0');
        std::memcpy(bytes.data(), values.data(), bytes.size());
        return bytes;
    }

private:
    int m_frequency;
    float m_height;
};

/// How strongly a frequency sounds in the left channel, from 0 to 1.
float Strength(const std::vector<float>& rendered, int frequency) {
    // Correlates the left channel with a cosine and a sine and joins both, so the phase does not
    // matter. A wave of height 0.5 in 8820 floats (4410 samples) sums up to 0.5 * 4410 / 2 =
    // 1102.5, and 1102.5 * 4 / 8820 is 0.5 again. Other frequencies cancel out best when the
    // stretch holds whole periods of them.
    double real = 0, imaginary = 0;
    for (size_t i = 0; i < rendered.size(); i += 2) {
        double angle = 2 * M_PI * frequency * static_cast<double>(i / 2) / samplingRate;
        real += static_cast<double>(rendered[i]) * std::cos(angle);
        imaginary += static_cast<double>(rendered[i]) * std::sin(angle);
    }
    return static_cast<float>(std::hypot(real, imaginary) * 4 / static_cast<double>(rendered.size()));
}

}  // namespace

class AudioTest : public WorldTest {
protected:
    AudioTest() { AudioOutput::OpenBuffer(samplingRate); }
    ~AudioTest() override { AudioOutput::Close(); }

    static AudioSource& Play(Sound& sound, const char* group = nullptr, bool loop = false) {
        auto& source = Create<AudioSource>("Sound");
        source.clip(&sound);
        source.loop(loop);
        if (group) source.group(Load<AudioMixerGroup>(group));
        source.Play();
        return source;
    }
    /// Lets the changes of a moment fade in, then measures a tenth of a second.
    static std::vector<float> Listen() {
        AudioOutput::Render(4410);
        return AudioOutput::Render(4410);
    }
};

TEST_F(AudioTest, PitchTwoDoublesTheFrequency) {
    Tone tone(440, 1);
    AudioSource& source = Play(tone, nullptr, true);
    EXPECT_NEAR(Strength(Listen(), 440), 0.5f * master, 0.01f);
    source.pitch(2);
    // Half the volume takes the tone from 0.5 to 0.25, which also shows that pitch and volume work
    // together.
    source.volume(0.5f);
    auto heard = Listen();
    EXPECT_NEAR(Strength(heard, 880), 0.25f * master, 0.01f);
    EXPECT_LT(Strength(heard, 440), 0.005f);
}

TEST_F(AudioTest, TheMixerSilencesMusicAndLeavesEffectsAlone) {
    Tone music(300, 1), effect(700, 1);
    Play(music, "AudioMixer/Music", true);
    Play(effect, "AudioMixer/Sounds/Fight", true);
    EXPECT_NEAR(Strength(Listen(), 300), 0.5f * master, 0.01f);
    Ref<AudioMixer> mixer = Load<AudioMixer>("AudioMixer");
    // Decibels: -80 is a factor of 0.0001, which leaves 0.00003 of the 0.3 heard before; -20 below
    // is a factor of 0.1 and leaves 0.03.
    mixer->SetFloat("MusicVolume", -80);
    auto heard = Listen();
    EXPECT_LT(Strength(heard, 300), 0.0001f);
    EXPECT_NEAR(Strength(heard, 700), 0.5f * master, 0.01f);
    mixer->SetFloat("MusicVolume", -20);
    EXPECT_NEAR(Strength(Listen(), 300), 0.05f * master, 0.001f);
    mixer->SetFloat("MusicVolume", 0);
}

TEST_F(AudioTest, ALoopHasNoGap) {
    // Long enough to be read in pieces, as music is.
    Tone tone(441, 7, 0.9f);
    Play(tone, nullptr, true);
    // Goes through the seven seconds three times, one second for each call, so the seams at 7 and
    // 14 seconds are among the samples compared. What is heard is one sample ahead of the count,
    // hence the + 1.
    for (int64_t first = 0; first < 3 * tone.samples(); first += samplingRate) {
        auto heard = AudioOutput::Render(samplingRate);
        for (int64_t i = first ? 0 : 3000; i < samplingRate; ++i)  // until then it fades in
            ASSERT_NEAR(heard[static_cast<size_t>(2 * i)], tone.At(first + i + 1) * master, 0.001f)
                << first + i;
    }
}

TEST_F(AudioTest, MusicComesBackAfterAFrameOfHalfAMinute) {
    Tone tone(441, 7);
    Play(tone, nullptr, true);
    // One call that spans more than four lengths of the tone.
    AudioOutput::Render(30 * samplingRate);
    EXPECT_NEAR(Strength(Listen(), 441), 0.5f * master, 0.01f);
}

TEST_F(AudioTest, APauseDoesNotClickAndGoesOnWhereItWas) {
    Tone tone(441, 7);
    AudioSource& source = Play(tone, nullptr, true);
    std::vector<float> heard;
    constexpr int frame = samplingRate / 60;
    // Renders 735 samples after each frame, as a game at 60 frames a second would.
    auto listen = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            Frame::RunDriven();
            auto more = AudioOutput::Render(frame);
            heard.insert(heard.end(), more.begin(), more.end());
        }
    };
    listen(10);
    source.Pause();
    listen(60);
    EXPECT_EQ(heard.back(), 0);
    // The place is read while the source is paused; the last of the 7350 samples heard after Play
    // must be the one 7349 after it.
    const int64_t there = source.position() + frame;
    source.Play();
    listen(10);
    // Compares neighbours in the left channel. A wave of 441 Hz and height 0.3 changes by at most
    // about 0.019 from one sample to the next, so 0.03 leaves room for the fades but not for a cut
    // near a peak.
    for (size_t i = 2; i < heard.size(); i += 2) ASSERT_NEAR(heard[i], heard[i - 2], 0.03f) << i / 2;
    EXPECT_NEAR(heard.back(), tone.At(there + 10 * frame - 1) * master, 0.001f);
}

TEST_F(AudioTest, MusicMayGoOnWhereItWas) {
    Tone tone(441, 7);
    AudioSource& source = Play(tone, nullptr, true);
    // Begins 3050 samples before the end; after 2000 of them 1050 are left, and the loop has not
    // yet come round.
    source.position(tone.samples() - 3050);
    AudioOutput::Render(2000);
    EXPECT_NEAR(AudioOutput::Render(1)[0], tone.At(tone.samples() - 1050) * master, 0.001f);
    source.position(0);
    AudioOutput::Render(1000);
    Frame::RunDriven(60);  // what was heard before fades
    AudioOutput::Render(1000);
    EXPECT_NEAR(AudioOutput::Render(1)[0], tone.At(2001) * master, 0.001f);
}

TEST_F(AudioTest, AShortSoundIsHeardHoweverLongItsFrameWas) {
    Tone tap(700, 0.09f);
    Play(tap);
    // The frame is longer than the whole sound of 0.09 seconds, yet all 3969 samples must still be
    // there to render.
    Frame::Run(0.5);
    EXPECT_NEAR(Strength(AudioOutput::Render(3969), 700), 0.5f * master, 0.01f);
}

TEST_F(AudioTest, MusicChangesWithoutAClickAndBeginsAtItsBeginning) {
    Tone old(200, 8), next(301, 8);
    AudioSource& source = Play(old, nullptr, true);
    std::vector<float> heard = AudioOutput::Render(4410);
    source.Stop();
    Play(next, nullptr, true);
    // The number of samples heard before the change, 4410, is where the new music has to begin.
    // The two long frames that follow render nothing and so may not move it.
    size_t begin = heard.size() / 2;
    for (int i = 0; i < 2; ++i) Frame::Run(0.5013);  // the next scene takes its time
    while (heard.size() < 2 * samplingRate) {
        Frame::RunDriven();
        auto more = AudioOutput::Render(735);
        heard.insert(heard.end(), more.begin(), more.end());
    }
    EXPECT_NEAR(heard[0], 0, 0.01f);
    for (size_t i = 1; i < samplingRate; ++i) {
        ASSERT_NEAR(heard[2 * i], heard[2 * i - 2], 0.03f) << i;
        // By half a second the old music must be gone. Index 30000, for example, must hold
        // next.At(25591), that is 30000 - 4410 + 1.
        if (i > samplingRate / 2)
            ASSERT_NEAR(heard[2 * i], next.At(static_cast<int64_t>(i - begin) + 1) * master, 0.001f) << i;
    }
}

TEST_F(AudioTest, TheOldestShotGivesWay) {
    // The others have height 0: they take up voices without being heard, so the measured strengths
    // belong to the remaining tones.
    Tone loop(300, 1, 0.1f), first(500, 5, 0.1f), others(900, 5, 0), last(1300, 5, 0.1f);
    Play(loop, nullptr, true);
    AudioSource& oldest = Play(first);
    // The loop, the first shot and these make exactly AudioOutput::voices sources. The next one is
    // too many, and the first shot has to yield although the loop is older.
    for (int i = 2; i < AudioOutput::voices; ++i) Play(others);
    EXPECT_NEAR(Strength(Listen(), 500), 0.1f * master, 0.005f);
    Play(last);
    auto heard = Listen();
    EXPECT_NEAR(Strength(heard, 300), 0.1f * master, 0.005f);
    EXPECT_LT(Strength(heard, 500), 0.001f);
    EXPECT_NEAR(Strength(heard, 1300), 0.1f * master, 0.005f);
    EXPECT_TRUE(oldest.isPlaying()) << "whoever waits for its end still waits";
}

TEST_F(AudioTest, SoundsEndInTheirTimeWithoutADevice) {
    AudioOutput::Close();
    Ref<Sound> sound = Load<Sound>("GunShoot1");
    ASSERT_TRUE(sound);
    EXPECT_NEAR(sound->seconds(), 0.12f, 0.001f);
    AudioSource& source = Play(*sound);
    Frame::Run(0.1);
    Clock::timeScale(0);
    Frame::Run(0.05);
    Clock::timeScale(1);
    // Of the 0.15 seconds run so far only 0.05 count for the sound, and the frame during which
    // game time stood still must not stop it.
    EXPECT_EQ(source.position(), sound->rate() / 20);
    source.Pause();
    Frame::Run(1);
    source.Play();
    EXPECT_EQ(source.position(), sound->rate() / 20);
    // At half pitch 0.1 seconds move the sound by 0.05, to 0.1 of its 0.12 seconds; the next 0.05
    // bring it to 0.125, past its end.
    source.pitch(0.5f);
    Frame::Run(0.1);
    EXPECT_TRUE(source.isPlaying());
    Frame::Run(0.05);
    EXPECT_FALSE(source.isPlaying());
}

TEST_F(AudioTest, WhereNothingIsHeardNoDeviceIsOpen) {
    AudioOutput::OpenDuring([] {});
    // With no current context there is nothing to check; otherwise its device may not be the
    // silent one named "No Output".
    if (ALCcontext* context = alcGetCurrentContext())
        EXPECT_STRNE(alcGetString(alcGetContextsDevice(context), ALC_ALL_DEVICES_SPECIFIER), "No Output");
}
