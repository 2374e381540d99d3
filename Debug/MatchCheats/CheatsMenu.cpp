/*
 * Gives each started match a cheat menu and drives it once a frame. CheatsMenu holds what lasts
 * across rooms, namely the config and the preferences, and only a weak pointer to the room's view
 * model. The room's own disposables keep that model alive, so when they go the pointer expires and
 * the next started match gets a new one. The model fills its dialog from the cheats and the
 * overlay, and then reads the keys, the pause and the texts in Update.
 */
#include "MatchCheats/CheatsMenu.h"

#include "Bindings/ViewBinder.h"
#include "Cheats/CheatsOption.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/ReadConfig.h"
#include "Core/MatchState.h"
#include "Core/ServiceLocator.h"
#include "Input/Input.h"
#include "Records/GameplayConfig.h"
#include "Run/EcsGameplay.h"
#include "Scene/Instantiate.h"
#include "Startup/RootScopeEntry.h"
#include "Types/Describe.h"

namespace Gameplay::Cheats {

DESCRIBE(RoomCheatsViewModel, PROPERTIES(overlay, dialog, showManualFireButton) ACTIONS(ToggleManualFire))

RoomCheatsViewModel::RoomCheatsViewModel(Contexts& contexts, CheatConfig& config,
    std::shared_ptr<Preferences> preferences, std::shared_ptr<GameplayCheatsDialog::DockPrefs> dockPrefs)
    : overlay(std::make_shared<DebugOverlay>(contexts, config, std::move(preferences))),
      dialog(std::make_shared<GameplayCheatsDialog::GameplayCheatsDialog>(
          std::move(dockPrefs), List<String>{"Performance", "CheatConfig"})),
      _contexts(contexts), _config(config), _cheats(contexts, config),
      _backKey(contexts.singleton.services().Resolve<Kvd::Ibo::UI::Root::BackButtonHandler>()) {
    _cheats.Populate(*dialog);
    overlay->Populate(*dialog);
    dialog->RefreshDockedPart();
}

void RoomCheatsViewModel::Update() {
    const Input& input = Input::Get();
    const bool isPressed =
        input.IsDown(Key::BackQuote) || input.Touches().size() >= CheatsMenu::TOUCHES_COUNT_FOR_CHANGE_STATE;
    // Only the change from released to pressed counts, so holding the key doesn't toggle the menu
    // each frame. The exchange must stay the first operand: behind `isPressed` it would be skipped
    // on release, and the menu would toggle only once.
    if (!std::exchange(_wasPressed, isPressed) && isPressed) {
        if (dialog->isShown)
            dialog->OnCloseDialog();
        else
            dialog->isShown = true;
    }
    if (dialog->isShown && input.WentDown(Key::Escape)) dialog->OnCloseDialog();
    // The lock and the pause are set from `isShown` in each frame, so they follow it no matter
    // what opened or closed the dialog.
    _backKeyLock = dialog->isShown ? _backKey->DisableBackButton() : Disposable();
    (dialog->isShown ? HoldPause : ReleasePause)(_contexts.singleton, this);
    if (dialog->isDocking()) dialog->RefreshDockedPart();
    _cheats.Update();
    overlay->Update();
}

CheatsMenu::CheatsMenu(std::shared_ptr<Preferences> preferences)
    : _preferences(std::move(preferences)),
      _frames(Application::Get().Frames(Phase::End).Subscribe([this] { Update(); })) {}

void CheatsMenu::Update() {
    EcsGameplay* match = EcsGameplay::Current();
    if (!match || !match->contexts.singleton.uniqueEntity().Has<MatchStarted>()) return;
    // Show leaves `_room` pointing to a model that the room's disposables own, so `room()` isn't
    // null on the next line.
    if (_room.expired()) Show(match->contexts);
    room()->Update();
}

void CheatsMenu::Show(Contexts& contexts) {
    using namespace Kvd::Mvvm;
    Application& application = Application::Get();
    auto& services = contexts.singleton.services();
    // The config is read once. Reading it again for a later room would undo the switches made so
    // far.
    if (!std::exchange(_isConfigRead, true))
        config = ReadConfig<CheatConfig>(services.gameplayCommonRef->cheatConfigPath);
    const auto room = std::make_shared<RoomCheatsViewModel>(contexts, config, _preferences, _dockPrefs);
    SceneObject& view = application.LastingScene().Add(Copy(application.GetTemplates().Get("Views/Cheats/RoomCheats")));
    services.disposables.Add(UpdateEveryFrame(BindView(view, room, *services.Resolve<BindingContext>())));
    // This disposable holds the model for as long as the room lasts. The view is held by a handle,
    // because it may already be gone by then.
    services.disposables.Add(Disposable([room, view = Handle(&view)] {
        if (view) view->Destroy();
    }));
    _room = room;
}

static const RootScopeEntry cheatsMenuRegistration([](Jub::DI::IScopeConfiguration& scope) {
    if (!Kvd::Cheats::cheatsOption.IsGiven()) return;
    scope.Bind<CheatsMenu>();
    scope.Register<CheatConfig>([](Jub::DI::IScope& root) {
        const auto menu = root.Resolve<CheatsMenu>();
        // The pointer leads to the menu's config but shares ownership of the menu, so whoever
        // holds the config keeps the menu alive and sees its switches.
        return std::shared_ptr<CheatConfig>(menu, &menu->config);
    });
});

} // namespace Gameplay::Cheats
