/*
 * Drives the tab bar of the widget scene by presses and by calls, and compares what its selection
 * event reported with what the buttons show. The fixture subscribes before a test body runs and
 * turns every selection into a line of id, index and origin. A test can so check the order and the
 * number of the events as well as their content.
 */
#include "game/ui/tabs/TabButton.h"
#include "game/ui/tabs/TabContainer.h"
#include "tests/HeardLog.h"
#include "tests/game/ui/WidgetScene.h"

using testing::ElementsAre;

class TabsTest : public WidgetScene {
protected:
    TabsTest() {
        tabs.onSelect().Add({&tabs, [this](const TabContainer::Selection& selection) {
                                 heard.push_back(Format("{0} {1} {2}", selection.id, selection.index,
                                                        selection.fromCode ? "code" : "press"));
                             }});
    }

    static std::vector<TabButton*> Buttons() { return At("Tabs").GetAllBelow<TabButton>(); }
    // Tap finds its target by name and the tabs share one, so the button bears a name of its own
    // for the length of the press.
    static void TapTab(size_t index) {
        Buttons()[index]->object().name("Tapped");
        Tap("Tapped");
        Buttons()[index]->object().name("Tab");
    }

    TabContainer& tabs = At<TabContainer>("Tabs");
    std::vector<std::string> heard;
};

TEST_F(TabsTest, TellsOfEveryChangeOfSelectionOnce) {
    TapTab(2);
    tabs.Select("gems");
    tabs.Select("gold");
    tabs.Select("no such tab");
    tabs.Select(1);
    tabs.Remove("boxes");
    // Selecting gems a second time adds no line. An unknown id clears the selection, as does
    // removing the selected tab: both give an empty id and -1.
    EXPECT_THAT(heard, ElementsAre("gems 2 press", "gold 3 code", " -1 code", "boxes 1 code", " -1 code"));
}

TEST_F(TabsTest, SelectionAndBadgesStayWithTheirTabs) {
    tabs.Select("gems");
    tabs.IncrementMark("gold");
    tabs.DecrementMark("gems");
    tabs.SetMark("no such tab");
    heard.clear();
    // Removing a tab in front of the selected one moves gems from index 2 to 1, which is no change
    // of selection.
    tabs.Remove("offers");
    Frame::RunDriven();

    EXPECT_EQ(tabs.selectedId(), "gems");
    EXPECT_THAT(heard, ElementsAre());
    std::vector<std::string> shown;
    for (TabButton* button : Buttons())
        shown.push_back(
            Format("{0} {1}{2}", button->titleText(), button->markValue(), button->isSelected() ? "*" : ""));
    EXPECT_THAT(shown, ElementsAre("Boxes 2", "Gems 0*", "Gold 1"));
    // Index 2 now means gold, which was at 3 before the removal.
    TapTab(2);
    EXPECT_THAT(heard, ElementsAre("gold 2 press"));
}

TEST_F(TabsTest, LongTitlesShrinkAllToOneSizeAndGrowBack) {
    float usual = Buttons()[0]->titleFontSize();
    HeardLog log;
    // The second tab is refused for its id, so four tabs become five and not six.
    tabs.Add(std::vector<TabContainer::Tab>{{"long", "Rather a long title"}, {"long", "Twice"}});
    EXPECT_THAT(log.lines, ElementsAre("Duplicate tab id long"));
    ASSERT_EQ(Buttons().size(), 5u);
    float small = Buttons()[0]->titleFontSize();
    EXPECT_LT(small, usual * 0.8f);
    for (TabButton* button : Buttons()) {
        EXPECT_EQ(button->titleFontSize(), small);
        EXPECT_NEAR(button->object().rect()->size().x, Buttons()[0]->object().rect()->size().x, 0.1f);
    }
    // The last trial may be a little too wide.
    EXPECT_NEAR(ScrollController::GetWorldRect(*Buttons()[4]->object().rect()).max.x, Seen("Tabs").max.x, 35);

    At("Tabs").rect()->width(2000);
    EXPECT_EQ(Buttons()[0]->titleFontSize(), usual);
}
