/*
 * Plays sounds through the static calls of AudioController and judges the result by the
 * AudioSource components that are playing in the world. The tests cover the clips behind the ids,
 * slots that hold one sound, the end of shots, the merging of equal hits, pitch, tokens, fades and
 * the naming of unknown ids. Time passes only when a test drives frames, so the frame counts
 * decide which sounds have ended.
 */
#include "game/core/audio/AudioController.h"

#include <gmock/gmock.h>

#include "engine/audio/AudioSource.h"
#include "game/core/audio/AudioBank.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

using PlayType = AudioController::PlayType;

class AudioControllerTest : public WorldTest {
protected:
    static std::vector<AudioSource*> Playing() {
        std::vector<AudioSource*> playing = FindAll<AudioSource>();
        std::erase_if(playing, [](AudioSource* one) { return !one->isPlaying(); });
        return playing;
    }
    // Loops the music in the GameScene slot, so it plays on until a test stops or fades it.
    static void PlayMusic() {
        AudioController::Play(AudioIds::FightMusic, AudioSources::GameScene, -1, -1, PlayType::LOOP);
    }
};

TEST_F(AudioControllerTest, EverySoundHasAClip) {
    auto& bank = AudioController::instance()->audioBank();
    // Walks the ids upwards from 1 until one has no name, so the ids must follow each other
    // without a gap; sounds behind a gap would go unchecked.
    for (int id = 1; !EnumName(static_cast<AudioIds>(id)).empty(); ++id) {
        auto* group = bank[id];
        ASSERT_TRUE(group) << EnumName(static_cast<AudioIds>(id));
        EXPECT_TRUE(group->audioMixerGroup) << EnumName(group->ID);
        for (auto& variant : group->audioLinks) EXPECT_GT(variant.clip->seconds(), 0) << EnumName(group->ID);
    }
}

// A sound in a slot stays when the same or another id is played there, and the source remains the
// very same one. Stop frees the slot for a new start.
TEST_F(AudioControllerTest, ATakenSlotKeepsItsSound) {
    PlayMusic();
    auto music = Playing();
    ASSERT_EQ(music.size(), 1u);
    PlayMusic();
    AudioController::Play(AudioIds::MainMusic, AudioSources::GameScene);
    EXPECT_EQ(Playing(), music);

    AudioController::Stop(AudioSources::GameScene);
    EXPECT_TRUE(Playing().empty());
    PlayMusic();
    EXPECT_EQ(Playing().size(), 1u);
}

TEST_F(AudioControllerTest, ShotsEndByThemselvesAndWithTheirParent) {
    AudioController::Play(AudioIds::GunShoot);
    Object& car = CreateObject("Car");
    // The loop would never end by itself; it has to fall silent together with the car it is
    // attached to.
    AudioController::Play(AudioIds::MainMusic, -1, -1, -1, PlayType::LOOP, &car);
    Frame::RunDriven(60);
    EXPECT_EQ(Playing().size(), 1u);
    Destroy(&car);
    EXPECT_TRUE(Playing().empty());
    for (int i = 0; i < 3; ++i) {
        AudioController::Play(AudioIds::GunShoot);
        EXPECT_EQ(Playing().size(), 1u);
        Frame::RunDriven(60);
    }
    // Five sounds were played, yet one source is left, so finished sounds do not pile up sources.
    EXPECT_EQ(FindAll<AudioSource>().size(), 1u);
}

TEST_F(AudioControllerTest, EqualHitsOfOneMomentAreOneSound) {
    for (int i = 0; i < 7; ++i) AudioController::Play(AudioIds::MachineImpact);
    AudioController::Play(AudioIds::GunShoot);
    // Seven equal hits make one source and the shot makes another. Three frames later a further
    // hit is still swallowed; after the fourth frame it counts as new and makes three.
    EXPECT_EQ(Playing().size(), 2u);
    Frame::RunDriven(3);
    AudioController::Play(AudioIds::MachineImpact);
    EXPECT_EQ(Playing().size(), 2u);
    Frame::RunDriven();
    AudioController::Play(AudioIds::MachineImpact);
    EXPECT_EQ(Playing().size(), 3u);
}

TEST_F(AudioControllerTest, ASoundKeepsItsPitchWhileOthersBegin) {
    AudioController::Play(AudioIds::ExplosionStrong);
    AudioSource& blast = *Playing().front();
    float pitch = blast.pitch();
    // A pitch of 1 would hide a reset to the default, so the check below needs a sound whose pitch
    // differs.
    EXPECT_NE(pitch, 1);
    for (int i = 0; i < 5; ++i) {
        AudioController::Play(AudioIds::GunShoot);
        Frame::RunDriven(4);
        EXPECT_EQ(blast.pitch(), pitch);
    }
}

TEST_F(AudioControllerTest, TokensHoldASound) {
    PlayMusic();
    auto first = AudioController::PlayWithToken(AudioIds::FightMusic, "first", AudioSources::GameScene);
    auto second = AudioController::PlayWithToken(AudioIds::FightMusic, "second", AudioSources::GameScene);
    // Stopping the slot takes back only the plain play; the two tokens still hold the music. The
    // repeated stop of the first token must not count for the second.
    AudioController::Stop(AudioSources::GameScene);
    AudioController::Stop(first);
    AudioController::Stop(first);
    EXPECT_EQ(Playing().size(), 1u);
    AudioController::Stop(second);
    EXPECT_TRUE(Playing().empty());

    auto alone = AudioController::PlayWithToken(AudioIds::LaserCharge, "alone");
    EXPECT_EQ(Playing().size(), 1u);
    AudioController::Stop(alone);
    EXPECT_TRUE(Playing().empty());
}

TEST_F(AudioControllerTest, VolumesFade) {
    PlayMusic();
    AudioSource& music = *Playing().front();
    AudioController::SetVolumePercent(AudioSources::GameScene, 0.5f);
    bool isOver = false;
    AudioController::VolumeFade(AudioSources::GameScene, -1, 0.5f, true, {}, [&] { isOver = true; });
    Frame::RunDriven(16);
    // The fade starts from 0.5, so about halfway through 0.25 is left. After 32 frames it is over:
    // the callback has run and the music has stopped.
    EXPECT_NEAR(music.volume(), 0.25f, 0.02f);
    EXPECT_FALSE(isOver);
    Frame::RunDriven(16);
    EXPECT_TRUE(isOver);
    EXPECT_TRUE(Playing().empty());
    // Nothing plays in the slot any more, so this fade must not call back.
    AudioController::VolumeFade(AudioSources::GameScene, 1, 0, false, {}, [] { FAIL(); });
}

TEST_F(AudioControllerTest, UnknownSoundsAreNamed) {
    HeardLog log;
    // The enum has to be set first, since the message takes the name of the range from it.
    AudioController::SetAudioIdEnum<AudioIds>();
    AudioController::Play(99);
    EXPECT_THAT(log.lines, testing::ElementsAre(
                               "PlaySound: Can't find audioItem with ID = '99 (id out of AudioIds range)'"));
    EXPECT_EQ(AudioController::instance()->GetAudioIdName(5), "ConfirmTap (5)");
}
