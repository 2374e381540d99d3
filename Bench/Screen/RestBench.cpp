#include "Bench/Support/Compare.h"
#include "Bench/Support/Drawn.h"
#include "Screens/BottomBar/BottomBarViewModel.h"
#include "Screens/LandingScreen/LandingScreenContentViewModel.h"
#include "Screens/TopBar/TopBarViewModel.h"
#include "Settings/TutorialSwitches.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/Navigation/NavigationInteractor.h"

// How many processor cores are busy while nobody touches a screen, at 60 frames a second.
BENCH(screen, Rest) {
    Bench::Drawn<Bench::BenchGame> hub(true);
    Kvd::Ibo::RootMain& game = *hub.game.game;
    const auto measure = [&](const char* name, double limit) {
        for (int32_t i = 0; i < 120; i++) hub.RunFrame(); // until it has settled
        const double start = Bench::ProcessorTime();
        for (int32_t i = 0; i < 60; i++) hub.RunFrame();
        Bench::Count(name, (Bench::ProcessorTime() - start) / 1000, limit);
    };
    game.GetRootScope().Resolve<TutorialSwitches>()->skipsTutorial = true;
    game.Start().Detach();
    while (!game.GetMetaScope()) hub.RunFrame();
    const Disposable noOffers = game.GetMetaScope()->Resolve<MetaNavigator>()->SetSubscriptionPopupShown();
    measure("Cores in use in the quiet lobby, below the calendar", 0.5);
    // The calendar has opened by itself, and gives a reward as it closes.
    for (int32_t i = 0; i < 60; i++) {
        if (i % 20 == 0)
            game.GetRootScope().Resolve<Kvd::Ibo::UI::Root::RootViewModel>()->CloseAllDialogsExept(
                {&TypeOf<Kvd::TopBar::View::TopBarWindowViewModel>(),
                    &TypeOf<Kvd::BottomBar::Presentation::BottomBarWindowViewModel>(),
                    &TypeOf<Kvd::UI::Meta::LandingScreenContentViewModel>()});
        hub.RunFrame();
    }
    measure("Cores in use in the quiet lobby", 1.5);
    const auto navigation = game.GetMetaScope()->Resolve<INavigationInteractor>();
    navigation->NavigateTo(MainPages::Store);
    measure("Cores in use on the shop's page", 0.5);
    navigation->NavigateTo(MainPages::Heroes);
    measure("Cores in use on the heroes' page", 1.5);
    navigation->NavigateTo(MainPages::Armory);
    measure("Cores in use in the armory", 1);
}
