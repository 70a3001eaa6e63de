/*
 * Builds behaviour trees from JSON, ticks them through a BehaviourAgent and compares the order in
 * which nodes and services were called. Step, Ledger, Notes and IsBrave are small kinds registered
 * under the names that the plans use. Step and Ledger append to one shared trace, which therefore
 * has to be cleared before each stretch that is compared. The fixture's Run loads a plan, restarts
 * the agent and ticks it by hand. Further tests cover constraints, random choice, the update modes
 * and the messages for faulty plans.
 */
#include "engine/behaviour/BehaviourTree.h"

#include <nlohmann/json.hpp>

#include "engine/behaviour/BehaviourAgent.h"
#include "engine/objects/Known.h"
#include "engine/objects/ValueType.h"
#include "tests/WorldTest.h"

namespace {

std::string trace;

/// Writes its name when it is run and gives one status after the other: "RRS" runs twice and then succeeds.
class Step : public BehaviourNode {
public:
    static void Describe(auto& step) {
        step("name", &Step::m_name);
        step("gives", &Step::m_gives);
    }

protected:
    void OnStart(BehaviourAgent&) override { trace += "start " + m_name + ", "; }
    void OnEnter(BehaviourAgent&) override { trace += "enter " + m_name + ", "; }
    NodeStatus Execute(BehaviourAgent&) override {
        trace += m_name + ", ";
        // The count goes on from one entry to the next and wraps around: "SF" succeeds, fails and
        // succeeds again. At least one letter is needed, and a letter other than R and S means
        // failure.
        char now = m_gives[m_run++ % m_gives.size()];
        return now == 'R' ? NodeStatus::Running : now == 'S' ? NodeStatus::Success : NodeStatus::Failure;
    }
    void OnExit(BehaviourAgent&) override { trace += "exit " + m_name + ", "; }

private:
    std::string m_name;
    std::string m_gives = "S";
    size_t m_run = 0;
};
const KnownBehaviour<Step> knownStep("Step");

class Ledger : public BehaviourService {
    void OnEnter(BehaviourAgent&) override { trace += "(enter), "; }
    void OnExecute(BehaviourAgent&) override { trace += "(run), "; }
    void OnExit(BehaviourAgent&) override { trace += "(exit), "; }
};
const KnownBehaviour<Ledger> knownLedger("Ledger");

class Notes : public Blackboard {
public:
    float courage = 0;
    static void Describe(auto& notes) { notes("courage", &Notes::courage); }
};
const Known<Notes> knownNotes("Notes");

class IsBrave : public BehaviourConstraint {
public:
    // Needs a Notes as the agent's blackboard. The bound is fetched anew at each check, because it
    // may be a number or the name of an entry there.
    bool IsMet(BehaviourAgent& agent) override {
        return agent.blackboard<Notes>()->courage >= m_least.Get(agent.blackboard());
    }
    static void Describe(auto& brave) { brave("least", &IsBrave::m_least); }

private:
    // Plans that give no "least" ask for a courage of 1, which a new Notes with 0 does not reach.
    MemoryVariable m_least = 1;
};
const KnownBehaviour<IsBrave> knownIsBrave("IsBrave");

}  // namespace

class BehaviourTreeTest : public WorldTest {
protected:
    BehaviourTreeTest() { trace.clear(); }

    Notes& notes = Create<Notes>("Bot");
    // Added to the object that notes belongs to, so notes has to be declared first.
    BehaviourAgent& agent = notes.object().Add<BehaviourAgent>();

    /// Runs a tree so many times and tells what happened, without the start.
    std::string Run(const char* plan, int ticks) {
        tree = BehaviourTree::From(Json::parse(plan), "test");
        // Ticks come from the loop below alone; in another mode a frame could add its own.
        agent.updateMode(BehaviourAgent::UpdateMode::Manual);
        agent.setBehaviourTree(tree.get());
        // The start of the nodes is written to the trace here, hence the clearing right after it.
        // With 0 ticks the tree is only made ready.
        agent.reInit();
        trace.clear();
        for (int i = 0; i < ticks; ++i) {
            if (i) trace += "| ";
            agent.Tick();
        }
        return trace;
    }

    // The agent is given a bare pointer, so the fixture keeps the tree beyond the end of Run.
    std::unique_ptr<BehaviourTree> tree;
};

TEST_F(BehaviourTreeTest, RunsNodesInTheirOrder) {
    struct Case {
        const char* plan;
        const char* trace;
    };
    // A bar parts the ticks. Sequence and Selector go on with the child that was running: after
    // "RS" has run once, the second tick starts with b and not with a. The reactive kinds ask the
    // earlier children again in each tick and exit the later one once the answer changes, as in
    // the third tick of "SSF", where b is exited without being run. Parallel with "AnySucceeds"
    // likewise exits b as soon as a succeeds.
    const Case cases[] = {
        {R"({"type": "Step", "name": "a", "gives": "RRS", "services": ["Ledger"]})",
         "enter a, (enter), a, (run), | a, (run), | a, (run), exit a, (exit), "},
        {R"({"type": "Sequence", "children": [
            {"type": "Step", "name": "a"}, {"type": "Step", "name": "b", "gives": "RS"}, {"type": "Step", "name": "c"}]})",
         "enter a, a, exit a, enter b, b, | b, exit b, enter c, c, exit c, | enter a, a, exit a, enter b, b, "},
        {R"({"type": "Selector", "children": [
            {"type": "Step", "name": "a", "gives": "F"}, {"type": "Step", "name": "b", "gives": "RS"},
            {"type": "Step", "name": "c"}]})",
         "enter a, a, exit a, enter b, b, | b, exit b, | enter a, a, exit a, enter b, b, "},
        {R"({"type": "ReactiveSequence", "children": [
            {"type": "Step", "name": "a", "gives": "SSF"},
            {"type": "Sequence", "children": [{"type": "Step", "name": "b", "gives": "R"}]}]})",
         "enter a, a, exit a, enter b, b, | enter a, a, exit a, b, | enter a, a, exit a, exit b, "},
        {R"({"type": "ReactiveSelector", "children": [
            {"type": "Step", "name": "a", "gives": "FRS"}, {"type": "Step", "name": "b", "gives": "R"}]})",
         "enter a, a, exit a, enter b, b, | enter a, a, exit b, | a, exit a, "},
        {R"({"type": "Parallel", "result": "AlwaysRunning", "children": [
            {"type": "Step", "name": "a", "gives": "SF"}, {"type": "Step", "name": "b", "gives": "R"}]})",
         "enter a, a, exit a, enter b, b, | enter a, a, exit a, b, | enter a, a, exit a, b, "},
        {R"({"type": "Parallel", "result": "AnySucceeds", "children": [
            {"type": "Step", "name": "a", "gives": "RS"}, {"type": "Step", "name": "b", "gives": "R"}]})",
         "enter a, a, enter b, b, | a, exit a, b, exit b, | enter a, a, enter b, b, "},
        {R"({"type": "Sequence", "children": [
            {"type": "Invert", "child": {"type": "Step", "name": "a", "gives": "F"}},
            {"type": "Succeed", "child": {"type": "Step", "name": "b", "gives": "F"}},
            {"type": "Repeat", "count": 2, "child": {"type": "Step", "name": "c", "gives": "SF"}},
            {"type": "Step", "name": "d", "gives": "R"}]})",
         "enter a, a, exit a, enter b, b, exit b, enter c, c, exit c, | enter c, c, exit c, enter d, d, | d, "},
        {R"({"type": "WeightedRandom", "children": []})", "| | "},
    };
    // In the plan with Repeat each round takes a tick of its own, and its last round may fail
    // without stopping the Sequence: d is entered in the same tick. A choice without children
    // leaves just the bars.
    for (auto& one : cases) EXPECT_EQ(Run(one.plan, 3), one.trace) << one.plan;
}

TEST_F(BehaviourTreeTest, AFailedConstraintEndsWhatRuns) {
    // Inverted, the constraint holds while courage is below 1, so the first tick enters a. Once
    // courage is 1 the next tick exits a without running it again, and the root fails.
    Run(R"({"type": "Sequence", "constraints": [{"type": "IsBrave", "invert": true}],
            "children": [{"type": "Step", "name": "a", "gives": "R"}]})",
        1);
    EXPECT_EQ(agent.root()->status(), NodeStatus::Running);
    trace.clear();
    notes.courage = 1;
    agent.Tick();
    EXPECT_EQ(trace, "exit a, ");
    EXPECT_EQ(agent.root()->status(), NodeStatus::Failure);

    // The bound may be an entry of the blackboard.
    EXPECT_EQ(
        Run(R"({"type": "Step", "name": "a", "constraints": [{"type": "IsBrave", "least": "courage"}]})", 1),
        "enter a, a, exit a, ");
}

TEST_F(BehaviourTreeTest, WeightsAreChances) {
    // The weights add up to 0.5 and are not scaled up to 1: a is expected in 0.2 of the draws, b
    // in 0.3, and in the other half nothing is entered.
    Run(R"({"type": "WeightedRandom", "children": [
            {"type": "Step", "name": "a", "weight": 0.2, "gives": "S"},
            {"type": "Step", "name": "b", "weight": 0.3, "gives": "RS"}]})",
        0);
    // A fixed seed gives the same draws on each run, so the bounds below cannot fail by chance.
    Random::Game().Seed(7);
    int draws = 100000, first = 0, second = 0;
    for (int i = 0; i < draws; ++i) {
        trace.clear();
        agent.Tick();
        first += trace.starts_with("enter a");
        second += trace.starts_with("enter b");
        // Only b is still running after its first tick. The second one ends it, so the next round
        // makes a new choice and b begins with "R" again.
        if (agent.root()->status() != NodeStatus::Running) continue;
        trace.clear();
        agent.Tick();
        ASSERT_EQ(trace, "b, exit b, ") << "a choice holds until it has ended";
    }
    EXPECT_NEAR(first, 0.2 * draws, 0.01 * draws);
    EXPECT_NEAR(second, 0.3 * draws, 0.01 * draws);
}

TEST_F(BehaviourTreeTest, AgentsThinkWhenTheyShould) {
    Run(R"({"type": "Step", "name": "a"})", 0);
    auto count = [&](BehaviourAgent::UpdateMode mode) {
        agent.updateMode(mode);
        trace.clear();
        for (int i = 0; i < 6; ++i) Frame::Run(0.05);
        // The letter x occurs in "exit" and nowhere else in this trace, so its count is the number
        // of finished runs.
        return std::count(trace.begin(), trace.end(), 'x');
    };
    EXPECT_EQ(count(BehaviourAgent::UpdateMode::EveryFrame), 6);
    // Six frames make 0.3 seconds, in which the agent is expected to think three times.
    EXPECT_EQ(count(BehaviourAgent::UpdateMode::AtInterval), 3);
    EXPECT_EQ(count(BehaviourAgent::UpdateMode::Manual), 0);

    // Another tree counts from the next beginning on.
    auto other = BehaviourTree::From(Json::parse(R"({"type": "Step", "name": "b"})"), "test");
    // The tick that follows still runs a; b is started by reInit. The first tree must therefore
    // stay alive until then, which the fixture sees to.
    agent.setBehaviourTree(other.get());
    agent.Tick();
    agent.reInit();
    agent.Tick();
    EXPECT_EQ(trace, "enter a, a, exit a, start b, enter b, b, exit b, ");
}

TEST_F(BehaviourTreeTest, MistakesAreNamedWithTheirPlace) {
    // The place is the name given to From, then the path with each node's type in brackets. A bare
    // string such as "Setp" stands for a node with that type and no fields. For a misspelt name
    // the nearest known one is offered.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"type": "Sequence", "children": ["Setp"]})",
         "test: (Sequence).children[0](Setp): there is no such node; is \"Step\" meant?"},
        {R"({"type": "Sequence", "children": [{"type": "Step", "nam": "a"}]})",
         "test: (Sequence).children[0](Step).nam: there is no such field; is \"name\" meant?"},
        {R"("Invert")", "test: \"Invert\" lacks its \"child\""},
        {R"({"type": "Invert", "children": []})", "test: (Invert).children: this node has one \"child\""},
        {R"({"type": "Step", "children": []})", "test: (Step).children: this node has nothing below it"},
    };
    // The failure is reached only if From accepts the plan. An exception of another type is not
    // caught here and fails the test as well.
    for (auto& [plan, message] : cases) try {
            BehaviourTree::From(Json::parse(plan), "test");
            ADD_FAILURE() << plan;
        } catch (const ContentError& problem) {
            EXPECT_STREQ(problem.what(), message);
        }
}
