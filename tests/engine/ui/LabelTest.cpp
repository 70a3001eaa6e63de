/*
 * Checks how a label turns marked text into plain text and styled parts, and how it measures,
 * fits, cuts and draws it. MarkedText is first read on its own. The later tests change one label's
 * settings and ask for its width, size, places or mesh right away, without driving a frame.
 */
#include "engine/ui/Label.h"

#include "engine/base/Utf8.h"
#include "tests/engine/ui/Desk.h"

namespace {

// The label is 400 × 100 units, which is where limits such as 400, 370 and 90 come from.
class LabelTest : public Desk {
protected:
    Label& label = Add<Label>("Label", {{100, 100}, {500, 200}});
};

TEST_F(LabelTest, TagsAreTakenOutAndEverythingElseIsShown) {
    struct Case {
        const char* text;
        const char* plain;
    };
    const Case cases[] = {
        {"<b>Go</b> <color=#ff0000>on<size=60%>!</color></size>", "Go on!"},
        {"<color=red>never closed", "never closed"},
        {"closed twice</b></color>", "closed twice"},
        {"<sprite name=Coin>5 <sprite tint=1 name=\"Gem\" tint=1>6", "\ufffc5 \ufffc6"},
        {"<sprite name=Nothing> <sprite>", "<sprite name=Nothing> <sprite>"},
        {"3 < 4 > 2 <i>x</i> <size=12> <color=noise> <", "3 < 4 > 2 <i>x</i> <size=12> <color=noise> <"},
        {"<link=\"rules\">rules</link>", "rules"},
    };
    MarkedText text;
    for (const Case& one : cases) {
        // A text is read twice: as it is, and escaped, when its tags have to come out as written.
        // One MarkedText serves for both, so Read has to replace what it held.
        text.Read(one.text);
        EXPECT_EQ(text.plain, one.plain);
        text.Read(Label::Escape(one.text));
        EXPECT_EQ(text.plain, one.text);
    }
}

TEST_F(LabelTest, StylesHoldFromTagToTagEvenWhenTheyCross) {
    MarkedText text;
    text.Read("a<color=#f00>b<b>c</color>d</b><size=50%><size=50%>e</size>f");
    std::string seen;
    // A part stores its end; its start is the end of the part before. The step reads that end into
    // at before i moves on.
    for (size_t i = 0, at = 0; i < text.parts.size(); at = text.parts[i++].end) {
        const MarkedText::Style& style = text.parts[i].style;
        seen += text.plain.substr(at, text.parts[i].end - at) + (style.color ? "red" : "") +
                (style.isBold ? "bold" : "") + std::to_string(int(style.size * 100)) + " ";
    }
    // Sizes multiply: e stands within two halves and has 25, f within one and has 50.
    EXPECT_EQ(seen, "a100 bred100 credbold100 dbold100 e25 f50 ");
}

TEST_F(LabelTest, MeasuresAreExactAndRepeatable) {
    label.font("Roboto Condensed Bold");
    label.size(20);
    label.text("HHHHHHHHHH");
    float width = label.textWidth();
    label.size(40);
    EXPECT_NEAR(label.textWidth(), width * 2, 0.01f);
    label.size(20);
    // Exactly equal, so going to 40 and back leaves no trace in the measure.
    EXPECT_EQ(label.textWidth(), width);
    label.text("HHHHHHHHHHHHHHHHHHHH  ");
    EXPECT_NEAR(label.textWidth(), width * 2, 0.01f) << "spaces at the end don't count";

    label.alignment(Alignment::UpperRight);
    label.margins({0, 0, 30, 10});
    Box bounds = label.textBounds();
    // Counted from the label's own corner: 400 - 30 and 100 - 10.
    EXPECT_NEAR(bounds.max.x, 370, 0.01f);
    EXPECT_NEAR(bounds.max.y, 90, 0.01f);
    EXPECT_NEAR(bounds.Size().x, width * 2, 0.01f);
}

TEST_F(LabelTest, SizeIsTheLargestThatFits) {
    label.autoSize(true);
    label.minSize(10);
    label.maxSize(60);
    label.text("Hi");
    EXPECT_EQ(label.usedSize(), 60);

    label.text("A text that is too long for its room");
    float size = label.usedSize();
    EXPECT_LE(label.textWidth(), 400.01f);
    // Sizes go in halves, so the next one up is size + 0.5, and that must be too wide.
    EXPECT_EQ(size, std::floor(size * 2) / 2);
    label.autoSize(false);
    label.size(size + 0.5f);
    EXPECT_GT(label.textWidth(), 400);

    label.autoSize(true);
    label.wraps(true);
    EXPECT_GT(label.usedSize(), size) << "in several lines there is more room";
    label.wraps(false);
    label.text(std::string(300, 'W'));
    // Where nothing fits, the smallest allowed size is used.
    EXPECT_EQ(label.usedSize(), 10);
}

TEST_F(LabelTest, LongTextsWrapAreCutOrEndInDots) {
    label.size(40);
    label.text("one two three four five six seven");
    float whole = label.textWidth();
    ASSERT_GT(whole, 400);
    label.wraps(true);
    float wrapped = label.textWidth();
    EXPECT_LE(wrapped, 400);
    EXPECT_GT(wrapped, 250) << "words fill the line";
    label.wraps(false);
    label.overflow(Label::Overflow::Dots);
    EXPECT_LE(label.textWidth(), 400.01f);
    EXPECT_GT(label.textWidth(), 350);
    label.overflow(Label::Overflow::Cut);
    EXPECT_LE(label.textWidth(), 400.01f);
}

TEST_F(LabelTest, LinksAreFoundUnderAPoint) {
    label.alignment(Alignment::MiddleLeft);
    label.text("read <link=terms>the terms</link> now");
    float size = label.usedSize();
    // Places count the letters of the plain text, without tags: the link begins after 5 letters
    // and ends after 14.
    float before = label.PlaceOf(5).x, after = label.PlaceOf(14).x;
    // LinkAt takes a point of the canvas, so the label's corner is added.
    Vector2 foot = Vector2{100, 100} + label.PlaceOf(5);
    EXPECT_EQ(label.LinkAt(foot + Vector2{2, 2}), "terms");
    EXPECT_EQ(label.LinkAt(foot + Vector2{after - before - 2, 2}), "terms");
    EXPECT_EQ(label.LinkAt(foot + Vector2{-2, 2}), "");
    EXPECT_EQ(label.LinkAt(foot + Vector2{2, size * 1.5f}), "");
}

TEST_F(LabelTest, ForeignLettersAreMadeWhenTheyTurnUp) {
    constexpr char32_t omega = U'\u03a9';  // not in any text of the game
    ASSERT_TRUE(Label::CanDraw(omega));
    EXPECT_FALSE(Label::CanDraw(U'\u4e00'));
    std::string text;
    Utf8::Append(text, omega);
    label.text(text);
    EXPECT_GT(label.textWidth(), 0);
    // One letter makes one rectangle.
    EXPECT_EQ(label.mesh().corners.size(), 4);
}

}  // namespace
