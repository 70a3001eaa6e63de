/*
 * Copies the stock button onto the canvas, gives its click one of four answers, and taps the
 * middle of it twice while adding up the sources that play after each tap. Answers that disable,
 * hide or destroy the button let the first tap sound and silence the second.
 */
#include "game/core/audio/AudioButton.h"

#include "engine/audio/AudioSource.h"
#include "tests/engine/ui/Desk.h"

TEST_F(Desk, AButtonIsHeardOnceForEachTapThatItTakes) {
    struct {
        const char* becomes;
        void (*answer)(Button&);
        int heardInTwoTaps;
    } buttons[] = {{"nothing new", [](Button&) {}, 2},
                   {"not ready", [](Button& button) { button.interactable(false); }, 1},
                   {"hidden", [](Button& button) { button.object().active(false); }, 1},
                   {"destroyed", [](Button& button) { Destroy(&button.object()); }, 1}};
    for (auto& [becomes, answer, expected] : buttons) {
        const Ref<Object> copy = &Copy(*Load<Object>("ui/button"), &canvas().object());
        Button& button = *copy->Get<Button>();
        button.click.Add(Handler<>(&button, [&button, answer = answer] { answer(button); }));
        int heard = 0;
        for (int tap = 0; tap < 2; ++tap) {
            // Sixty frames let the sound of the previous tap run out; otherwise it would still be
            // playing and be counted again.
            Frame::RunDriven(60);
            Tap({640, 360});
            for (auto* source : FindAll<AudioSource>()) heard += source->isPlaying();
        }
        EXPECT_EQ(heard, expected) << becomes;
        Destroy(copy);
    }
}
