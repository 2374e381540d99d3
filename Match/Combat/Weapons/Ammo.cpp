#include "Combat/Weapons/Ammo.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Records/Drops.h"
#include "Records/Weapons.h"
#include "Types/Numbers.h"

namespace Gameplay {

AmmoState* GetAmmoState(GameEntity character, GameEntity weapon) {
    if (!weapon.Has<WeaponConfigComponent>()) return nullptr;
    return GetAmmoState(character, weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef->ammoRef);
}

AmmoState* GetAmmoState(GameEntity character, Ref<AmmoRef> ammo) {
    if (!character.Has<AmmoStatesComponent>() || !ammo) return nullptr;
    auto& stocks = character.Get<AmmoStatesComponent>().ammoStates;
    const auto index = static_cast<int32_t>(ammo->ammoType);
    return index >= 0 && index < stocks.Count() ? &stocks[index] : nullptr;
}

bool IsEmptyTotalAmmo(GameEntity character, GameEntity weapon) {
    const AmmoState* stock = GetAmmoState(character, weapon);
    return stock && stock->amount && *stock->amount <= 0 && weapon.Get<WeaponAmmoComponent>().ammo < 1;
}

TakenAmmo TakeAmmo(GameEntity character, const AmmoDropItemRef& drop) {
    AmmoState* stock = GetAmmoState(character, drop.ammoRef);
    if (!stock || !stock->amount) return {};
    const int32_t amount = std::nearbyint(drop.amountPercent * drop.ammoRef->maxAmount * 0.01f);
    const int32_t taken = std::clamp(stock->maxAmount - *stock->amount, 0, std::max(amount, 0));
    *stock->amount += taken;
    return {taken, amount - taken};
}

bool LoadRounds(GameEntity character, GameEntity weapon, int32_t rounds) {
    if (!weapon.Has<WeaponAmmoComponent>()) return false;
    auto& [ammo, clipSize, clipSizeBase] = weapon.Get<WeaponAmmoComponent>();
    AmmoState* stock = GetAmmoState(character, weapon);
    rounds = std::min(rounds, clipSize - ammo);
    if (stock && stock->amount) rounds = std::min(rounds, *stock->amount);
    if (rounds <= 0) return false;
    ammo += rounds;
    if (stock && stock->amount) *stock->amount -= rounds;
    return true;
}

bool AutoReloadWeapons(GameContext& game, GameEntity character) {
    bool hadRoom = false;
    for (const EntityId id : character.Get<WeaponSlotsComponent>().weaponSlots)
        hadRoom |= LoadRounds(character, game.Find<EntityIdComponent>(id), std::numeric_limits<int32_t>::max());
    return hadRoom;
}

void ModifyWeaponClipSize(GameEntity weapon, float clipSizeCoef) {
    if (!weapon.Has<WeaponAmmoComponent>()) return;
    auto& [ammo, clipSize, clipSizeBase] = weapon.Get<WeaponAmmoComponent>();
    // Parts of a round are cut off, but a share such as 0.8 may be stored as a little less: of 10 rounds it is 8.
    clipSize += ToIntegerLimited<int32_t>(clipSizeBase * clipSizeCoef + std::copysign(0.001f, clipSizeCoef));
    if (weapon.Has<WeaponJustReceivedComponent>()) ammo = std::max(ammo, clipSize);
}

void FitCharacterWeaponsAmmoToClipSize(GameContext& game, GameEntity character) {
    for (const EntityId id : character.Get<WeaponSlotsComponent>().weaponSlots) {
        const GameEntity weapon = game.Find<EntityIdComponent>(id);
        if (!weapon.Has<WeaponAmmoComponent>()) continue;
        weapon.Set<WeaponJustReceivedComponent>(false);
        auto& [ammo, clipSize, clipSizeBase] = weapon.Get<WeaponAmmoComponent>();
        AmmoState* stock = GetAmmoState(character, weapon);
        if (ammo <= clipSize || !stock || !stock->amount) continue;
        stock->amount = std::min(*stock->amount + ammo - clipSize, std::max(*stock->amount, stock->maxAmount));
        ammo = clipSize;
    }
}

} // namespace Gameplay
