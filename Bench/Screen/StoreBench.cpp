#include "Bench/Support/Compare.h"
#include "Composition/RootMain.h"
#include "Files/Folders.h"
#include "Fonts/Font.h"
#include "Input/Input.h"
#include "Scene/Application.h"
#include "Settings/TutorialSwitches.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Store/IStoreModel.h"
#include "Support/TempFolder.h"
#include "Ui/Ui.h"

// From the request to the end of the frame in which the page of a product is built and laid out; without drawing.
BENCH(screen, Store) {
    const Tests::TempFolder folder;
    Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), Folders::FindContent()});
    Input input;
    input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
    Application application;
    Ui ui;
    Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
    Kvd::Ibo::RootMain game([] { return DateTime(2026, 3, 2, 12, 0, 0, DateTimeKind::Utc); });
    game.GetRootScope().Resolve<TutorialSwitches>()->skipsTutorial = true;
    const auto root = game.GetRootScope().Resolve<Kvd::Ibo::UI::Root::RootViewModel>();
    const auto play = [&](int frames) {
        for (int i = 0; i < frames; i++) application.RunFrame(1.0 / 60);
    };
    const auto shows = [&](const char* name) {
        return std::ranges::any_of(
            root->dialogs(), [&](const auto& dialog) { return dialog->isVisible && dialog->type.name == name; });
    };
    const auto goBack = [&] {
        input.KeyDown(Key::Escape);
        play(1);
        input.KeyUp(Key::Escape);
        play(30);
    };
    game.Start().Detach();
    play(120);
    goBack(); // from the daily bonus
    goBack(); // and from its reward

    const auto store = game.GetMetaScope()->Resolve<IStoreModel>();
    const auto navigation = game.GetMetaScope()->Resolve<INavigationInteractor>();
    const Ref<GameConfigRef> config = *game.GetMetaScope()->Resolve<Ref<GameConfigRef>>();
    const StoreProductId product = store->GetStoreProductIdByRef(config->storeSettings->testIapProductRef).value();
    double first = 0, best = 1e9;
    for (int run = 0; run < 6; run++) {
        const auto start = std::chrono::steady_clock::now();
        navigation->NavigateTo({.page = MainPages::Store, .storeProductId = product});
        for (int i = 0; i < 60 && !shows("StoreViewModel"); i++) play(1);
        play(1);
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
        if (!shows("StoreViewModel")) throw Exception("The store does not open.");
        if (run == 0) first = took.count();
        best = std::min(best, took.count());
        play(30);
        goBack();
        if (shows("StoreViewModel")) throw Exception("The store does not close.");
    }
    Bench::Count("Milliseconds to open the store for the first time", first, 50);
    Bench::Count("Milliseconds to open the store again", best, 50);
}
