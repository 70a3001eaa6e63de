/*
 * Checks in which order ModalManager lets windows open, with windows that a test controls. Add
 * hangs a Window under the menu; when its turn comes, InnerShow notes its kind in the shared list
 * opened and hands out a task that stays pending until the test completes or fails closed. The
 * tests run frames, end one window and compare opened with the expected order.
 */
#include "game/ui/modal/ModalManager.h"

#include "engine/objects/Known.h"
#include "tests/game/ui/Screens.h"

namespace {

class Window : public ModalElement {
public:
    bool needToShow() override { return wants; }
    ModalType type() const override { return kind; }

    bool wants = true;
    ModalType kind = ModalType::RateMe;
    TaskSource<> closed;
    // Static, so it outlives each test; the fixture's constructor empties it.
    static inline std::vector<ModalType> opened;

protected:
    Task<> InnerShow() override {
        opened.push_back(kind);
        return closed.task();
    }
};
const Known<Window> known("Window");

}  // namespace

class ModalManagerTest : public Screens {
protected:
    ModalManagerTest() {
        Window::opened.clear();
        Create<ModalManager>("Modal Manager");
    }
    ~ModalManagerTest() override {
        // Tasks that nobody ends would stay for ever.
        for (auto& one : closings) one.Complete();
    }

    Window& Add(ModalType type, bool wants = true) {
        auto& window = CreateObject("Window", &menu.object()).Add<Window>();
        window.kind = type;
        window.wants = wants;
        // The copy outlives the window, which a test may destroy. The destructor completes it even
        // where the test has already ended it, so a second Complete must do no harm.
        closings.push_back(window.closed);
        return window;
    }

    std::vector<TaskSource<>> closings;
};

TEST_F(ModalManagerTest, OneAfterTheOtherByPriorityAndNoneOverAPopup) {
    auto answer = PopupsManager::ShowTextPopup(TextPopupContent());
    // Added first but expected last: kind decides, not the order of joining.
    Window& rate = Add(ModalType::RateMe);
    Window& level = Add(ModalType::LevelUp);
    Settle();
    EXPECT_TRUE(Window::opened.empty());
    Tap("Canvas/TextPopup/Panel/Close");
    Settle();
    EXPECT_EQ(Window::opened, std::vector{ModalType::LevelUp});
    auto listed = Find<ModalManager>()->infoElements();
    ASSERT_EQ(listed.size(), 2u);
    // Only the beginning is compared; the arrow marks the window being shown.
    EXPECT_TRUE(listed[0].starts_with("=> <b>active:  LevelUp <color=gray>(")) << listed[0];
    EXPECT_TRUE(listed[1].starts_with("   <b>active:  RateMe")) << listed[1];
    level.closed.Complete();
    Settle();
    EXPECT_EQ(Window::opened, (std::vector{ModalType::LevelUp, ModalType::RateMe}));
    rate.closed.Complete();
    Settle();
    EXPECT_FALSE(menu.object().Child("Window")->Get<Window>());
}

TEST_F(ModalManagerTest, WhoComesDuringAWindowGetsItsTurn) {
    Window& first = Add(ModalType::RateMe);
    Frame::RunDriven(2);
    Window& late = Add(ModalType::ServerMessage, false);
    // It joined without wanting to be shown, so the manager must ask needToShow again later.
    late.wants = true;
    first.closed.Complete();
    Frame::RunDriven(2);
    EXPECT_EQ(Window::opened, (std::vector{ModalType::RateMe, ModalType::ServerMessage}));
}

TEST_F(ModalManagerTest, AFailureOrALostWindowDoesNotBlockTheQueue) {
    HeardLog log;
    Window& lost = Add(ModalType::ServerMessage);
    Destroy(&lost.object());
    Window& failing = Add(ModalType::Parcels);
    // Fails before its turn, so InnerShow will hand out a task that has already failed.
    failing.closed.Fail(std::make_exception_ptr(std::runtime_error("no window")));
    Frame::RunDriven(3);
    EXPECT_EQ(Window::opened, std::vector{ModalType::Parcels});
    EXPECT_EQ(log.lines.size(), 1u);
    // Withdrawn, so that the next opening can only be the new window's.
    failing.wants = false;
    Add(ModalType::RateMe);
    Frame::RunDriven(3);
    EXPECT_EQ(Window::opened, (std::vector{ModalType::Parcels, ModalType::RateMe}));
}
