#include "Combat/Weapons/WeaponSlots.h"

#include "Combat/Buffs/Modifiers.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/CreateEvent.h"

namespace Gameplay {

bool CanSwitchWeapon(GameContext& game) {
    return !game.GetGroup<AllOf<SkillComponent>>().Any(
        [](GameEntity skill) { return skill.Get<SkillComponent>().isExclusiveActivation; });
}

GameEntity GetWeaponInSlot(const GameContext& game, GameEntity character, WeaponSlot slot) {
    return game.Find<EntityIdComponent>(
        character.Get<WeaponSlotsComponent>().weaponSlots.at(static_cast<size_t>(slot)));
}

bool IsInReloading(GameEntity weapon) {
    return weapon.Has<WeaponReloadTimerComponent>() || weapon.Has<WeaponPostReloadTimerComponent>();
}

void TryCancelReload(const GameContext& game, GameEntity character) {
    if (IsInReloading(GetCurrentWeapon(game, character))) character.Set<InvokeReloadCancelComponent>(true);
}

void AttachWeapon(Contexts& contexts, GameEntity weapon, GameEntity character) {
    const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
    if (!weapon.Has<ActiveWeaponModifiersComponent>()) weapon.Add<ActiveWeaponModifiersComponent>();
    CreateWeaponModifiers(contexts, weapon, character, false);
    weapon.Replace<WeaponSpreadComponent>(config.GetValue(WeaponStats::spreadStand), 0.f, 1.f, 1.f);
    character.Replace<CharacterMoveSpeedWeaponMultiplierComponent>(
        config.charMoveSpeedMultiplier(), config.charShootMoveSpeedMultiplier());
}

void StartSwitchWeapon(Contexts& contexts, GameEntity previous, GameEntity weapon, GameEntity character) {
    AttachWeapon(contexts, weapon, character);
    float time = weapon.Get<WeaponConfigComponent>().weaponConfig->switchingShowAnimationDuration;
    if (previous.Has<WeaponConfigComponent>())
        time += previous.Get<WeaponConfigComponent>().weaponConfig->switchingHideAnimationDuration;
    weapon.Replace<WeaponSwitchingTimerComponent>(time);
}

void DetachWeapon(Contexts& contexts, GameEntity weapon, bool keepPassiveModifiers, bool inNextPass) {
    RemoveIfPresent<WeaponReloadTimerComponent>(weapon);
    RemoveIfPresent<WeaponSpreadComponent>(weapon);
    RemoveIfPresent<WeaponVisualSpreadComponent>(weapon);
    if (!weapon.Has<ActiveWeaponModifiersComponent>()) return;
    auto& all = weapon.Get<ActiveWeaponModifiersComponent>().weaponModifierEntityDatas;
    for (int32_t i = all.Count() - 1; i >= 0; i--) {
        const auto [id, isPassive] = all[i];
        if (keepPassiveModifiers && isPassive) continue;
        all.RemoveAt(i);
        const ModifiersEntity modifier = contexts.modifiers.Find<EntityIdComponent>(id);
        if (!modifier) continue;
        if (inNextPass)
            CreateEvent<RemoveModifierEventComponent>(contexts.events, id);
        else
            RemoveModifier(modifier);
    }
}

} // namespace Gameplay
