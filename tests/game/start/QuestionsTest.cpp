/*
 * Presses the first accept button and expects the ads consent in the save straight away.
 */
#include <nlohmann/json.hpp>

#include "tests/game/ScreenTest.h"

class QuestionsTest : public ScreenTest {};

TEST_F(QuestionsTest, AnAnswerIsSavedBeforeTheNextQuestion) {
    Start({.asksQuestions = true});
    Tap("AcceptButton");
    EXPECT_EQ(Saved()["ads"]["consentGiven"], true);
}
