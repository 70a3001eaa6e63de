/*
 * Gives a panel orders to show, hide and reopen through the animation machine "panel" and compares
 * what it reported with an expected string. Ask turns an order into triggers and the bool "Shown"
 * of the Animator, frames let the machine move on, and PanelReports gathers the reports in one
 * string. At the end the alpha of the CanvasGroup and the scale must agree with "Shown". Each list
 * of orders runs with short and with long frames, as the reports may not depend on the frame
 * length.
 */
#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/WorldTest.h"

namespace {

/// Writes down what its panel reports.
class PanelReports : public Component {
public:
    void OnShown() { heard += "shown "; }
    void OnHidden() { heard += "hidden "; }
    void OnReopened() { heard += "reopened "; }
    std::string heard;

    static void Describe(auto& reports) {
        reports("OnShown", &PanelReports::OnShown);
        reports("OnHidden", &PanelReports::OnHidden);
        reports("OnReopened", &PanelReports::OnReopened);
    }
};
const Known<PanelReports> known("PanelReports");

/// The way in which everything that shows and hides asks for it.
void Ask(Animator& panel, const std::string& what) {
    // Takes back whatever trigger an earlier order left and sets at most the one of the same name.
    // "Show" and "Hide" match none of the three and work through the bool alone.
    for (const char* trigger : {"ShowNow", "HideNow", "Reopen"}) {
        panel.ResetTrigger(trigger);
        if (what == trigger) panel.SetTrigger(trigger);
    }
    // "ShowNow" begins with "Show" and gives true, "HideNow" gives false, and "Reopen" leaves the
    // bool as it was.
    if (what != "Reopen") panel.SetBool("Shown", what.starts_with("Show"));
    // A step of no length lets the machine act on the trigger at once, so "ShowNow" and "HideNow"
    // are both reported although no frame lies between them.
    if (what != "Show" && what != "Hide") panel.Advance(0);
}

struct Calls {
    std::vector<const char*> calls;  // "…" lets time pass
    const char* reports;
};

}  // namespace

class PanelTest : public WorldTest, public testing::WithParamInterface<Calls> {};

TEST_P(PanelTest, ReportsEachWayOnceWhateverTheFramesLast) {
    for (double frame : {1.0 / 60, 0.1}) {
        auto& reports = Create<PanelReports>("Panel");
        auto& group = reports.object().Add<CanvasGroup>();
        auto& panel = reports.object().Add<Animator>();
        panel.machine(Load<AnimationMachine>("panel"));
        auto pass = [&] {
            // Rounds up to whole frames: with 0.1 it runs five of them, 0.5 seconds in all.
            for (double time = 0; time < 0.45; time += frame) Frame::Run(frame);
        };
        Frame::Run(frame);
        EXPECT_EQ(group.alpha(), 0);
        for (const char* call : GetParam().calls) {
            if (call == std::string("…"))
                pass();
            else
                Ask(panel, call);
        }
        pass();
        EXPECT_EQ(reports.heard, GetParam().reports) << "frames of " << frame;
        bool isShown = panel.value("Shown") != 0;
        EXPECT_EQ(group.alpha(), isShown ? 1 : 0);
        EXPECT_EQ(reports.object().localScale().x == 1, isShown);
        Destroy(&reports.object());
    }
}

INSTANTIATE_TEST_SUITE_P(Orders, PanelTest,
                         testing::Values(Calls{{"Show"}, "shown "},                                       //
                                         Calls{{"Show", "…", "Hide"}, "shown hidden "},                   //
                                         Calls{{"Show", "…", "Show"}, "shown "},                          //
                                         Calls{{"ShowNow"}, "shown "},                                    //
                                         Calls{{"Show", "ShowNow"}, "shown "},                            //
                                         Calls{{"ShowNow", "HideNow"}, "shown hidden "},                  //
                                         Calls{{"ShowNow", "Hide", "…", "Show"}, "shown hidden shown "},  //
                                         Calls{{"HideNow", "Show"}, "hidden shown "},                     //
                                         Calls{{"HideNow", "…", "HideNow"}, "hidden hidden "},            //
                                         Calls{{"Show", "…", "Reopen", "…", "Reopen"},
                                               "shown reopened reopened "}));
