#pragma once
#include "Core/RunData/CheatConfig.h"
#include "Files/Folders.h"
#include "Files/Preferences.h"
#include "MatchCheats/DebugOverlay.h"
#include "MatchCheats/GameplayCheatsDialog.h"
#include "MatchCheats/RoomCheats.h"
#include "Shell/Dialogs/BackButtonHandler.h"
#include "Streams/CompositeDisposable.h"

namespace Gameplay::Cheats {

// The cheat menu and the debug panels of one room. The room is paused while the menu is open.
class RoomCheatsViewModel final {
public:
    RoomCheatsViewModel(Contexts& contexts, CheatConfig& config, std::shared_ptr<Preferences> preferences,
        std::shared_ptr<GameplayCheatsDialog::DockPrefs> dockPrefs);

    const std::shared_ptr<DebugOverlay> overlay;
    const std::shared_ptr<GameplayCheatsDialog::GameplayCheatsDialog> dialog;

    // Call it once a frame.
    void Update();
    bool showManualFireButton() const { return _config.showManualFireButton; }
    void ToggleManualFire() { _config.isManualFirePressed = !_config.isManualFirePressed; }

private:
    Contexts& _contexts;
    CheatConfig& _config;
    RoomCheats _cheats;
    bool _wasPressed = false;
    const std::shared_ptr<Kvd::Ibo::UI::Root::BackButtonHandler> _backKey;
    Disposable _backKeyLock; // while the back key closes this menu
};
DESCRIBED(RoomCheatsViewModel)

// Gives every room a cheat menu, which the ` key or four fingers open. It exists only with --cheats, and keeps the
// switches from room to room.
class CheatsMenu final : public IDisposable {
public:
    static constexpr size_t TOUCHES_COUNT_FOR_CHANGE_STATE = 4;

    explicit CheatsMenu(std::shared_ptr<Preferences> preferences);
    void Dispose() override { _frames.Dispose(); }

    CheatConfig config; // read from the content for the first room
    // Returns nullptr between two rooms.
    std::shared_ptr<RoomCheatsViewModel> room() const { return _room.lock(); }

private:
    void Update();
    void Show(Contexts& contexts);

    bool _isConfigRead = false;
    const std::shared_ptr<Preferences> _preferences;
    const std::shared_ptr<GameplayCheatsDialog::DockPrefs> _dockPrefs =
        std::make_shared<GameplayCheatsDialog::DockPrefs>(Folders::Current().data);
    std::weak_ptr<RoomCheatsViewModel> _room; // owned by the room
    Disposable _frames;
};

} // namespace Gameplay::Cheats
