#pragma once
#include "Core/RunData/CheatConfig.h"
#include "MatchCheats/ColliderOutlines.h"
#include "MatchCheats/GameplayCheatsDialog.h"
#include "Records/Forward/Combat.h"

namespace Gameplay::Cheats {

// The cheats that act on a room from outside its systems, and the menu's entries for all of them.
class RoomCheats final {
public:
    using Dialog = GameplayCheatsDialog::GameplayCheatsDialog;

    RoomCheats(Contexts& contexts, CheatConfig& config) : _contexts(contexts), _config(config) {}

    void Populate(Dialog& dialog);
    // Call it once a frame.
    void Update();

private:
    void AddSwitches(Dialog& dialog);
    void AddRoomCommands(Dialog& dialog);
    void SpawnAheadOfHero(Ref<BotAssemblyRef> assembly);
    void OnEnableColliders();

    Contexts& _contexts;
    CheatConfig& _config;
    const GameEntity _requests = _contexts.game.CreateEntity(); // holds the ban on firing and the time scale
    const List<Handle<Collider>> _mapColliders = FindMapColliders(_contexts);
    ColliderOutlines _outlines;
    bool _enableColliders = true, _showRenderers = false;
    float _timeScale = 1;
};

} // namespace Gameplay::Cheats
