#include "App/CampaignTest.h"
#include "Diagnostics/Log.h"
#include "MetaCheats/CheatsModel.h"
#include "Records/Inventory.h"

#include <deque>
#include <random>

namespace {

using Kvd::Features::Meta::Cheats::CheatsModel;

enum class Save { New, AfterTutorial, Late };

// Presses, drags and types at random over all screens and into matches. No error may be logged, client and server must
// stay equal, and no screen may be a dead end. Each --gtest_repeat plays another way, from --gtest_random_seed on.
struct RandomPlayTest : CampaignTest, testing::WithParamInterface<Save> {
    void SetUp() override {
        static Map<int32_t, int32_t> repeats;
        seed = GTEST_FLAG_GET(random_seed) + repeats.GetOrAdd(static_cast<int32_t>(GetParam()))++;
        random.seed(seed);
        setenv("PATH", "/nonexistent", true); // links find no browser
        frameTime = 0.1;
        skipsTutorial = GetParam() != Save::New;
        Start();
        if (GetParam() == Save::Late) MakeRich();
        noOffers.Dispose();
    }
    void TearDown() override {
        setenv("PATH", path.c_str(), true);
        if (!HasFailure()) return;
        std::cout << "Seed " << seed << ", last steps:\n";
        for (const String& step : steps) std::cout << "  " << step.View() << '\n';
    }

    void MakeRich() {
        const auto cheats = Get<CheatsModel>();
        for (int32_t i = 1 + Below(5); i > 0; i--) cheats->Cheat_CompleteRegion();
        for (const Ref<InventoryRef> item : Get<IReference>()->GetAll<InventoryRef>())
            if (cheats->rules.CanGive(item) && Below(3) > 0)
                cheats->Cheat_GiveItem(item, item.As<CurrencyRef>() ? 50'000 : 3);
    }

    size_t Below(size_t limit) { return random() % limit; }
    Vector2 AnyPoint() { return Vector2(Below(1280), Below(720)); }

    // Returns the controls that a finger can reach.
    std::vector<const Selectable*> FindControls() {
        std::vector<const Selectable*> controls;
        for (const Selectable* control : application.FindComponents<Selectable>()) {
            if (!control->IsInteractable()) continue;
            const Graphic* hit = ui.HitTest(CentreOf(control->Object()));
            for (const SceneObject* object = hit ? &hit->Object() : nullptr; object; object = object->Parent())
                if (object == &control->Object()) controls.push_back(control);
        }
        return controls;
    }

    // Prefers the controls that were pressed least, so that it gets to the far screens too.
    String PressAControl() {
        const std::vector<const Selectable*> controls = FindControls();
        if (controls.empty()) return "nothing to press";
        const auto timesPressed = [&](const Selectable* control) -> int32_t& {
            return pressed.GetOrAdd(control->Object().Parent()->name + "/" + control->Object().name);
        };
        const Selectable* control = std::ranges::min(
            {controls[Below(controls.size())], controls[Below(controls.size())], controls[Below(controls.size())]}, {},
            [&](const Selectable* each) { return timesPressed(each); });
        timesPressed(control)++;
        const String name = control->Object().Parent()->name + "/" + control->Object().name;
        const Vector2 centre = CentreOf(control->Object());
        const bool isTwice = Below(8) == 0;
        Click(centre);
        if (isTwice) Click(centre);
        return (isTwice ? "press twice " : "press ") + name;
    }

    String TakeAStep() {
        constexpr Key Keys[] = {
            Key::Escape, Key::Escape, Key::Space, Letter('Q'), Letter('E'), Letter('R'), Letter('W'), Letter('D')};
        const size_t choice = Below(100);
        if (choice < 68) return PressAControl();
        if (choice < 76) return Click(AnyPoint()), "click";
        if (choice < 84) return Press(AnyPoint()), Move(AnyPoint()), Move(AnyPoint()), Release(), "drag";
        if (choice < 92) return Tap(Keys[Below(std::size(Keys))]), "key";
        if (choice < 93) return input.Type("Ab <1"), "type";
        if (choice < 97 || !IsInRoom()) return Play(2), "wait";
        Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
        return "pass the room";
    }

    const std::string path = getenv("PATH");
    uint32_t seed = 0;
    std::mt19937 random;
    Map<String, int32_t> pressed;
    std::deque<String> steps;
};

} // namespace

TEST_P(RandomPlayTest, BringsNoErrorAndNoDeadEnd) {
    constexpr int32_t StepCount = 400, MostStepsOnOneScreen = 200;
    int32_t stepsOnThisScreen = 0;
    for (int32_t i = 0; i < StepCount && !HasFailure(); i++) {
        const String shown = Shown();
        steps.push_back(shown + ": " + TakeAStep());
        if (steps.size() > 12) steps.pop_front();
        now = now + TimeSpan::Second;
        Play(0.1 * Below(4));
        stepsOnThisScreen = Shown() == shown && !IsInRoom() ? stepsOnThisScreen + 1 : 0;
        ASSERT_LT(stepsOnThisScreen, MostStepsOnOneScreen);
        ASSERT_FALSE(game->HasFailed());
    }
    EXPECT_GT(pressed.Count(), 3);
}

INSTANTIATE_TEST_SUITE_P(Saves, RandomPlayTest, testing::Values(Save::New, Save::AfterTutorial, Save::Late));
