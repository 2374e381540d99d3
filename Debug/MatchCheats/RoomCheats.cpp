#include "MatchCheats/RoomCheats.h"

#include "Bots/Mind/BotHelpers.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Combat/Buffs/Modifiers.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Skills/IFlameBallController.h"
#include "Core/Characters.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchState.h"
#include "Core/NavMeshInfo.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Navigation/Navigation.h"
#include "Records/Abilities.h"
#include "Records/Bots.h"
#include "Records/GameplayConfig.h"
#include "Render/RenderQuality.h"
#include "Scene/Application.h"

namespace Gameplay::Cheats {

namespace {

void AddEngineSettings(RoomCheats::Dialog& dialog) {
    using namespace QualityLevels;
    dialog.AddField("Performance", "targetFrameRate", Application::Get().targetFrameRate, {.max = 120});
    dialog.AddField("CheatConfig", "shaderGlobalMaximumLOD", maximumShaderLod, {.min = 100, .max = 600});
    dialog.AddNumberItem("engineQualityLevel", "CheatConfig", 0, 5, true, [] { return Level().value(); },
        [](double level) { SetLevel(static_cast<int32_t>(level)); });
    dialog.AddField("CheatConfig", "masterTextureLimit", masterTextureLimit, {.max = 3});
    dialog.AddField("CheatConfig", "anisotropicFiltering", isAnisotropic);
}

// The record is shared by all matches, so a change lasts until the program ends.
void AddTuning(RoomCheats::Dialog& dialog, GameplayCommonRef& common) {
    struct Field {
        float& value;
        const char *label, *folder;
        double min, max;
    };
    const Field fields[] = {
        {common.forwardAccel, "forwardAccel", "Movement", 0, 1000},
        {common.forwardDeccel, "forwardDeccel", "Movement", -1000, 0},
        {common.strafeAccel, "strafeAccel", "Movement", 0, 1000},
        {common.strafeDeccel, "strafeDeccel", "Movement", -1000, 0},
        {common.sprintIntervalStart, "sprintIntervalStart", "Movement", 0, 3},
        {common.sprintMultiplier, "sprintMultiplier", "Movement", 0, 5},
        {common.sprintDecelerationDuration, "sprintDecelerationDuration", "Movement", 0, 10},
        {common.sprintInputThreshold, "sprintInputThreshold", "Movement", 0, 1},
        {common.stickToGroundForce, "stickToGroundForce", "GameConfig", -30, 30},
        {common.minStickDispersion, "Min Stick Dispersion", "Crosshair", 1, 1000},
        {common.maxStickDispersion, "Max Stick Dispersion", "Crosshair", 1, 1000},
        {common.minVisualSpread, "Min Visual Spread", "Crosshair", 1, 1000},
        {common.maxVisualSpread, "Max Visual Spread", "Crosshair", 1, 200},
        {common.pad_Xsensitivity, "X Sensitivity", "TouchPad", 0, 3},
        {common.pad_Ysensitivity, "Y sensitivity", "TouchPad", 0, 3},
        {common.dragThreshold, "dragThreshold", "TouchPad", 0, 200},
        {common.touchPadSmoothingCoef, "touchPadSmoothingCoef", "TouchPad", 0, 1},
        {common.touchSmoothTime, "touchSmoothTime", "TouchPad", 0, 0.2},
        {common.joystick_sensitivity, "Sensitivity", "TouchJoystick", 0, 3},
        {common.joystick_smoothTime, "SmoothTime", "TouchJoystick", 0, 0.2},
        {common.joystick_smoothSpeed, "SmoothSpeed", "TouchJoystick", 0, 100000},
        {common.joystick_deadZone, "Dead zone", "TouchJoystick", 0, 1},
    };
    dialog.AddField("GameConfig", "enableDebugHitFX", common.enableDebugHitFX);
    dialog.AddField("GameConfig", "enableFOVCorrections", common.enableFOVCorrections);
    for (const Field& field : fields)
        dialog.AddField(field.folder, field.label, field.value, {.min = field.min, .max = field.max});
}

// A run can't skip a level of an ability, so the missing levels below `wanted` are added first.
void RaiseAbility(Contexts& contexts, Ref<AbilityLevelRef> wanted) {
    if (!GetActiveCharacter(contexts.game)) throw InvalidOperationException("This room has no hero.");
    if (wanted->ability->oneOff) return AddAbilityLevel(contexts, wanted);
    const auto& chosen = contexts.singleton.uniqueEntity().Get<RunDataComponent>().runData->ChosenAbilitiesLevels();
    const auto held = std::ranges::find(chosen, wanted->ability, &AbilityLevelRef::ability);
    const int32_t heldOrder = held == chosen.end() ? 0 : (*held)->order;
    if (heldOrder >= wanted->order) throw InvalidOperationException("The hero already has this level.");
    for (const Ref<AbilityLevelRef> level : wanted->ability->levels)
        if (level->order > heldOrder && level->order <= wanted->order) AddAbilityLevel(contexts, level);
}

} // namespace

void RoomCheats::Populate(Dialog& dialog) {
    AddSwitches(dialog);
    AddEngineSettings(dialog);
    AddRoomCommands(dialog);
    AddTuning(dialog, const_cast<GameplayCommonRef&>(*_contexts.singleton.services().gameplayCommonRef));
    dialog.AddField("CollidersHelper", "_enableColliders", _enableColliders,
        {.folder = "Enable Map Colliders", .onChanged = [this] { OnEnableColliders(); }});
    dialog.AddField("CollidersHelper", "showRenderers", _showRenderers, {.folder = "Toggle Map Colliders"});
}

void RoomCheats::AddSwitches(Dialog& dialog) {
    const std::pair<bool&, const char*> switches[] = {
        {_config.godMode, "godMode"},
        {_config.turboMovement, "turboMovement"},
        {_config.oneShotKill, "oneShotKill"},
        {_config.staticBotsAreImmortal, "staticBotsAreImmortal"},
        {_config.showManualFireButton, "showManualFireButton"},
        {_config.fireIsDisabled, "fireIsDisabled"},
        {_config.flamethrowerColliderVisibility, "flamethrowerColliderVisibility"},
        {_config.bloodDisabled, "bloodDisabled"},
        {_config.disableCameraHitShake, "disableCameraHitShake"},
        {_config.enableDropCountersInfo, "enableDropCountersInfo"},
        {_config.enableWeaponUnlocksInfo, "enableWeaponUnlocksInfo"},
        {_config.enableAmmoInfo, "enableAmmoInfo"},
        {_config.enableAbilitiesList, "enableAbilitiesList"},
        {_config.enableWeaponFirstDraw, "enableWeaponFirstDraw"},
        {_config.critChance100, "critical shot 100% chance"},
    };
    for (const auto& [flag, label] : switches) dialog.AddField("CheatConfig", label, flag);
    dialog.AddField("Performance", "numberOfAutoKilledBotForEach 4", _config.numberOfAutoKilledBotForEach4, {.max = 4});
}

void RoomCheats::AddRoomCommands(Dialog& dialog) {
    // A command closes the menu, so that its effect can be seen.
    const auto addCommand = [&dialog](const String& label, const String& folder, std::function<void()> command) {
        dialog.AddMethodItem(label, folder, [&dialog, command] {
            dialog.OnCloseDialog();
            command();
        });
    };
    addCommand("Skip the room", "Room", [this] { RequestMatchEnd(_contexts.singleton, RoomEndReasonTypes::Passed); });
    addCommand("Restart the room", "Room", [this] { RestartRoom(_contexts.singleton); });
    dialog.AddField("Room", "Time scale", _timeScale, {.min = 0.1, .max = 4});
    dialog.AddField("Room", "turnOffBotsMind", _config.turnOffBotsMind);
    dialog.AddField("Room", "turnOffBotsAffixes", _config.turnOffBotsAffixes);

    const IReference& reference = *_contexts.singleton.services().reference;
    for (const Ref<BotAssemblyRef> bot : reference.GetAll<BotAssemblyRef>())
        if (!bot->generic)
            addCommand(bot->id.id, bot->isBoss ? "Spawn a boss" : "Spawn a bot", [=, this] { SpawnAheadOfHero(bot); });
    for (const Ref<AbilityRef> ability : reference.GetAll<AbilityRef>())
        for (const Ref<AbilityLevelRef> level : ability->levels)
            addCommand(
                level->id.id, "Take an ability/" + ability->id.id, [=, this] { RaiseAbility(_contexts, level); });
}

void RoomCheats::SpawnAheadOfHero(Ref<BotAssemblyRef> assembly) {
    constexpr float Distance = 8;
    const GameEntity hero = GetActiveCharacter(_contexts.game);
    if (!hero) throw InvalidOperationException("This room has no hero.");
    using ::Common::NavMeshInfo;
    const int32_t agent = NavMeshInfo::GetNavMeshAgentIndex(assembly->prototype->navMeshAgentName).value_or(0);
    const Vector3 look = GetLookRay(hero).direction;
    const auto point = Navigation::Sample(
        GetPosition(hero) + Normalize(Vector3{look.x, 0, look.z}) * Distance, Distance, NavMeshInfo::AreaMasks[agent]);
    if (!point) throw InvalidOperationException("There is no floor ahead.");
    // A repeatable bot does not hold up the waves.
    SpawnBot(_contexts,
        {.botAssemblyRef = assembly, .spawnPosition = *point, .spawnScale = 1, .playFX = true, .repeatable = true});
}

void RoomCheats::OnEnableColliders() {
    for (const Handle<Collider>& collider : _mapColliders)
        if (collider) collider->enabled(_enableColliders);
}

void RoomCheats::Update() {
    _requests.Set<FireDisabledComponent>(_config.fireIsDisabled);
    if (_timeScale != 1)
        _requests.Replace<TimeScalingComponent>(std::max(_timeScale, 0.01f));
    else
        RemoveIfPresent<TimeScalingComponent>(_requests);
    if (!_config.showManualFireButton) _config.isManualFirePressed = false;

    std::vector<Physics::Aabb> boxes;
    if (_showRenderers)
        for (const Handle<Collider>& collider : _mapColliders)
            if (collider) boxes.push_back(collider->Bounds());
    if (_config.flamethrowerColliderVisibility) {
        for (const GameEntity entity : _contexts.game.GetGroup<AllOf<FlameBallComponent>>()) {
            const auto& ball = entity.Get<FlameBallComponent>();
            const Vector3 extent = Vector3{1, 1, 1} * ball.damageSphereRadius;
            if (ball.controller)
                boxes.push_back({ball.controller->position() - extent, ball.controller->position() + extent});
        }
    }
    _outlines.Show(boxes);
}

} // namespace Gameplay::Cheats
