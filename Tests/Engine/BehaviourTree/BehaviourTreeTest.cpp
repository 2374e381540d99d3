#include "BehaviourTree/BehaviourTreeOwner.h"
#include "BehaviourTree/CompositeNodes.h"
#include "Scene/Application.h"
#include "Text/Authored.h"
#include "Types/Describe.h"

#include <gtest/gtest.h>

namespace {

std::string treeLog;

// Logs "a+" when it starts, "a." when it ends after its ticks, and "a!" when it is interrupted.
struct LoggedTask final : ActionTask {
    String name;
    int32_t ticks = 0, left = 0;
    bool succeeds = true;

    void OnStart() override {
        treeLog += std::string(name.View()) + "+";
        left = ticks;
        OnUpdate();
    }
    void OnUpdate() override {
        if (left-- == 0) EndAction(succeeds);
    }
    void OnStop(bool interrupted) override { treeLog += std::string(name.View()) + (interrupted ? "!" : "."); }
};
DESCRIBE(LoggedTask, BASE(ActionTask) FIELDS(name, ticks, succeeds))

struct BehaviourTreeTest : testing::Test {
    void Load(std::string_view text) {
        const AuthoredFile file("Tree", text);
        owner.SetRoot(AuthoredReader(file).Read<std::unique_ptr<BehaviourNode>>(file.Root()));
    }
    std::string Frame() {
        application.RunFrame(0.1);
        return std::exchange(treeLog, {});
    }
    void SetUp() override { treeLog.clear(); }

    Application application;
    BehaviourTreeOwner& owner = application.ActiveScene().Add("Agent").AddComponent<BehaviourTreeOwner>();
};

} // namespace

TEST_F(BehaviourTreeTest, FallsBackPausesAndRestarts) {
    Load(R"({ "@type": "SelectorNode", "children": [
        { "@type": "SequenceNode", "children": [
            { "@type": "LoggedTask", "name": "a" }, { "@type": "LoggedTask", "name": "b", "ticks": 1, "succeeds": false },
            { "@type": "LoggedTask", "name": "never" } ] },
        { "@type": "LoggedTask", "name": "c", "ticks": 1 } ] })");
    EXPECT_EQ(Frame(), "a+a.b+");
    owner.Pause();
    EXPECT_EQ(Frame(), "");
    owner.Resume();
    EXPECT_EQ(Frame(), "b.c+");
    EXPECT_EQ(Frame(), "c.");
    EXPECT_EQ(Frame(), "a+a.b+");
    owner.Restart();
    EXPECT_EQ(Frame(), "b!a+a.b+");
    owner.enabled(false);
    EXPECT_EQ(Frame(), "b!");
}

TEST_F(BehaviourTreeTest, AVariableThatOneBranchWritesInterruptsAnother) {
    Load(R"({ "@type": "ParallelNode", "children": [
        { "@type": "SequenceNode", "children": [
            { "@type": "LoggedTask", "name": "a", "ticks": 1 }, { "@type": "SetFlag", "bind": { "value": "done" } },
            { "@type": "LoggedTask", "name": "b", "ticks": 9 } ] },
        { "@type": "SequenceNode", "dynamic": true, "children": [
            { "@type": "CheckFlag", "invert": true, "bind": { "value": "done" } },
            { "@type": "LoggedTask", "name": "c", "ticks": 9 } ] } ] })");
    EXPECT_EQ(Frame(), "a+c+");
    EXPECT_EQ(Frame(), "a.b+c!b!");
    EXPECT_TRUE(owner.blackboard.TryFindVariable("done")->Get<bool>());
}

TEST_F(BehaviourTreeTest, RefusesBindingsThatDontFit) {
    EXPECT_THROW(Load(R"({ "@type": "CheckFlag", "bind": { "nothing": "x" } })"), InvalidDataException);
    owner.blackboard.variables.Add("count", Any(3));
    EXPECT_THROW(Load(R"({ "@type": "CheckFlag", "bind": { "value": "count" } })"), InvalidDataException);
    Blackboard parent;
    parent.variables.Add("count", Any(true));
    owner.blackboard.parent = &parent;
    EXPECT_NO_THROW(Load(R"({ "@type": "CheckFlag", "bind": { "value": "count" } })"));
}
