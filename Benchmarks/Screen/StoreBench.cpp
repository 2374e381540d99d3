#include "Benchmarks/Support/BenchGame.h"
#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Settings/TutorialSwitches.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/Navigation/NavigationInteractor.h"

// The request and the longest frame that follows it, without drawing. The best of a few tries counts, where whatever
// else the machine does counts least.
BENCH(screen, Store) {
    Bench::BenchGame bench(true);
    Kvd::Ibo::RootMain& game = *bench.game;
    const auto play = [&] {
        double longest = 0;
        for (int32_t i = 0; i < 60; i++) longest = std::max(longest, bench.RunFrame());
        return longest;
    };
    game.GetRootScope().Resolve<TutorialSwitches>()->skipsTutorial = true;
    game.Start().Detach();
    while (!game.GetMetaScope()) bench.RunFrame();
    play();

    const auto navigation = game.GetMetaScope()->Resolve<INavigationInteractor>();
    const auto root = game.GetRootScope().Resolve<Kvd::Ibo::UI::Root::RootViewModel>();
    Bench::MemoryWalk walk;
    double best = 1e9;
    for (int32_t run = 0; run < 12; run++) {
        navigation->NavigateTo(MainPages::Home);
        play();
        walk.Measure();
        const auto start = Bench::BenchGame::Clock::now();
        navigation->NavigateTo({.page = MainPages::Store, .category = StoreCategory::Currency});
        const double request = bench.GetMillisecondsSince(start);
        best = std::min(best, request + play());

        String shown = "";
        for (const auto& dialog : root->dialogs())
            if (dialog->isVisible) shown = shown + " " + dialog->type.name;
        if (!shown.Contains("StoreViewModel")) throw Exception("The store does not open. There are:" + shown);
    }
    Bench::Count("Open the store", walk.JudgeShortest(best), 6.2);
}
