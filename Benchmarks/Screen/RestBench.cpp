#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Drawn.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Screens/BottomBar/BottomBarViewModel.h"
#include "Screens/LandingScreen/LandingScreenContentViewModel.h"
#include "Screens/TopBar/TopBarViewModel.h"
#include "Settings/TutorialSwitches.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/Navigation/NavigationInteractor.h"

// How long the processor's cores work on a frame of a screen at rest.
BENCH(screen, Rest) {
    Bench::Drawn<Bench::BenchGame> hub(true);
    Kvd::Ibo::RootMain& game = *hub.game.game;
    Bench::BarePicture picture;
    const auto measure = [&](const char* name, double limit) {
        for (int32_t i = 0; i < 120; i++) hub.RunFrame(); // until it has settled
        double time = 0;
        for (int32_t i = 0; i < 60; i++) {
            const double start = Bench::ProcessorTime();
            hub.RunFrame();
            time += Bench::ProcessorTime() - start;
            if (i % 20 == 0) picture.Measure();
        }
        Bench::Count(name, picture.JudgeProcessorTime(time / 60), limit);
    };
    game.GetRootScope().Resolve<TutorialSwitches>()->skipsTutorial = true;
    game.Start().Detach();
    while (!game.GetMetaScope()) hub.RunFrame();
    const Disposable noOffers = game.GetMetaScope()->Resolve<MetaNavigator>()->SetSubscriptionPopupShown();
    measure("Processor time in the quiet lobby, below the calendar", 0.05);
    // The calendar has opened by itself, and gives a reward as it closes.
    for (int32_t i = 0; i < 60; i++) {
        if (i % 20 == 0)
            game.GetRootScope().Resolve<Kvd::Ibo::UI::Root::RootViewModel>()->CloseAllDialogsExept(
                {&TypeOf<Kvd::TopBar::View::TopBarWindowViewModel>(),
                    &TypeOf<Kvd::BottomBar::Presentation::BottomBarWindowViewModel>(),
                    &TypeOf<Kvd::UI::Meta::LandingScreenContentViewModel>()});
        hub.RunFrame();
    }
    measure("Processor time in the quiet lobby", 0.7);
    const auto navigation = game.GetMetaScope()->Resolve<INavigationInteractor>();
    navigation->NavigateTo(MainPages::Store);
    measure("Processor time on the shop's page", 0.05);
    navigation->NavigateTo(MainPages::Heroes);
    measure("Processor time on the heroes' page", 0.75);
    navigation->NavigateTo(MainPages::Armory);
    measure("Processor time in the armory", 0.35);
}
