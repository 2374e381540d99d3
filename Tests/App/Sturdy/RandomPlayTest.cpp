#include "App/Sturdy/RandomPlay.h"

#include "Bindings/UIBindings.h"
#include "Files/Files.h"
#include "Preview/ViewPreview.h"

#include <sys/time.h>

namespace {

enum class Save { New, Middle, Late };

int32_t StepCount() {
    const char* const wanted = std::getenv("ROOMFALL_STEPS");
    return wanted ? std::atoi(wanted) : 400;
}

// No error may be logged, client and server must stay equal, no screen may be a dead end, and nothing may pile up. Each
// --gtest_repeat plays another way, from --gtest_random_seed on. ROOMFALL_STEPS sets how long, and then each step and
// the views that were never shown are printed.
struct RandomPlayTest : RandomPlay, testing::WithParamInterface<Save> {
    void SetUp() override {
        static Map<int32_t, int32_t> repeats;
        seed = GTEST_FLAG_GET(random_seed) + repeats.GetOrAdd(static_cast<int32_t>(GetParam()))++;
        random.seed(seed);
        setenv("PATH", "/nonexistent", true); // links find no browser
        frameTime = FindsLateFrames() ? 1.0 / 60 : 0.1;
        skipsTutorial = GetParam() != Save::New;
        Start();
        if (GetParam() != Save::New) MakeRich(GetParam() == Save::Middle ? Below(4) : INT32_MAX);
        noOffers.Dispose();
    }
    void TearDown() override {
        setenv("PATH", path.c_str(), true);
        const itimerval never{};
        setitimer(ITIMER_VIRTUAL, &never, nullptr);
        if (isLong) PrintUnseenViews();
        if (!HasFailure()) return;
        std::cout << "Seed " << seed << ", last steps:\n";
        for (const String& step : steps) std::cout << "  " << step.View() << '\n';
        CampaignTest::Play(1);
        for (const String& report : Files::Below(Folders::Current().data + "/CrashReports"))
            std::cout << Files::Read(report) << '\n';
    }

    void Handle(const Diagnostics::LogRecord& record) override {
        // No backend takes the codes.
        if (!record.message.Contains("Promo codes not implemented for offline")) GameTest::Handle(record);
    }

    void Play(int32_t number) {
        // A frame that never ends must end the program, and here a step takes seconds at most.
        const itimerval minute{{}, {60, 0}};
        setitimer(ITIMER_VIRTUAL, &minute, nullptr);
        const String place = Place();
        if (isLong) NoteViews();
        steps.push_back(Format("{0} {1}: {2}", number, place, TakeAStep()));
        if (steps.size() > 12) steps.pop_front();
        if (isLong) std::cout << steps.back().View() << std::endl;
        now = now + TimeSpan::Second;
        CampaignTest::Play(0.1 * Below(4));
    }

    void NoteViews() {
        for (const auto* view : application.FindComponents<Kvd::Mvvm::UIBindings>()) seenViews.Add(view->typeHint);
    }
    void PrintUnseenViews() {
        for (const String& view : Roomfall::ViewPreview::FindViews("all"))
            if (const auto* bindings = application.GetTemplates().Get(view).GetComponent<Kvd::Mvvm::UIBindings>();
                bindings && !seenViews.Contains(bindings->typeHint))
                std::cout << "never shown: " << view.View() << '\n';
    }

    // Leaves out the copies that lie ready in a pool.
    size_t CountActiveObjects() {
        size_t count = 0;
        for (const auto& scene : application.Scenes())
            for (const auto& root : scene->Roots())
                root->ForEach([&](const SceneObject& object) { count += object.IsActive(); });
        return count;
    }

    const std::string path = getenv("PATH");
    const bool isLong = std::getenv("ROOMFALL_STEPS");
    uint32_t seed = 0;
    std::deque<String> steps;
    Set<String> seenViews;
};

} // namespace

TEST_P(RandomPlayTest, BringsNoErrorAndNoDeadEnd) {
    constexpr int32_t StepsBetweenReturns = 200;
    constexpr size_t MostObjectsInLobby = 700; // some 400 with all buttons and badges
    for (int32_t i = 1; i <= StepCount() && !HasFailure(); i++) {
        Play(i);
        ASSERT_FALSE(game->HasFailed());
        if (i % StepsBetweenReturns != 0) continue;
        ASSERT_TRUE(ReturnsToTheLobby()) << Shown().View();
        const size_t objects = CountActiveObjects();
        if (isLong) std::cout << objects << " objects, " << MemoryInUse() / 1'000'000 << " MB\n";
        ASSERT_LT(objects, MostObjectsInLobby);
    }
    EXPECT_GT(pressed.Count(), 3);
}

INSTANTIATE_TEST_SUITE_P(Saves, RandomPlayTest, testing::Values(Save::New, Save::Middle, Save::Late));
