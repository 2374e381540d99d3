#include "Bench/Support/Compare.h"
#include "Bench/Support/Drawn.h"
#include "Settings/TutorialSwitches.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/Navigation/NavigationInteractor.h"

// Each page reads its templates and pictures, and compiles what shaders it needs.
BENCH(screen, Pages) {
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
    double longest = 0;
    for (const MainPages page : {MainPages::Heroes, MainPages::Equipment, MainPages::Talents, MainPages::Store,
             MainPages::Armory, MainPages::Home}) {
        const auto start = Bench::BenchGame::Clock::now();
        navigation->NavigateTo(page);
        const double request = Bench::BenchGame::GetMillisecondsSince(start);
        longest = std::max(longest, request + play());
    }
    Bench::Count("Longest frame when a main page opens for the first time, in milliseconds", longest, 40);
}
