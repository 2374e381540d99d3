#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Drawn.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Settings/TutorialSwitches.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/Navigation/NavigationInteractor.h"

// Returns the longest frame of each main page as it opens for the first time: it reads its templates and pictures, and
// compiles what shaders it needs.
static std::vector<Bench::Time> MeasurePages() {
    Bench::Drawn<Bench::BenchGame> hub(true);
    Kvd::Ibo::RootMain& game = *hub.game.game;
    const auto play = [&] {
        double longest = 0;
        for (int32_t i = 0; i < 30; i++) longest = std::max(longest, hub.RunFrame());
        return longest;
    };
    game.GetRootScope().Resolve<TutorialSwitches>()->skipsTutorial = true;
    game.Start().Detach();
    while (!game.GetMetaScope()) hub.RunFrame();
    play();
    const Disposable noOffers = game.GetMetaScope()->Resolve<MetaNavigator>()->SetSubscriptionPopupShown();
    game.GetRootScope().Resolve<Kvd::Ibo::UI::Root::RootViewModel>()->CloseAllDialogs();
    play();

    const auto navigation = game.GetMetaScope()->Resolve<INavigationInteractor>();
    Bench::BarePicture picture;
    std::vector<Bench::Time> pages;
    for (const MainPages page : {MainPages::Heroes, MainPages::Equipment, MainPages::Talents, MainPages::Store,
             MainPages::Armory, MainPages::Home}) {
        picture.Measure();
        const auto start = Bench::BenchGame::Clock::now();
        navigation->NavigateTo(page);
        const double request = Bench::BenchGame::GetMillisecondsSince(start);
        pages.push_back(picture.Judge(request + play()));
    }
    return pages;
}

BENCH(screen, Pages) {
    Bench::Count(
        "Longest frame as a main page opens for the first time", Bench::MeasureThrice(MeasurePages).back(), 3.4);
}
