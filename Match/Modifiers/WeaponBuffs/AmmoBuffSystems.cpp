#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Weapons/Ammo.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Modifiers.h"
#include "Records/Weapons.h"

// Buffs that fill clips, make them larger, or give money for what finds no room.
namespace Gameplay::ECS::Systems {

namespace {

struct AmmoChangeBuffSystem final : BuffSystem<AmmoChangeBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const AmmoChangeBuffComponent& buff) override {
        const GameEntity owner = Owner(entity), weapon = GetCurrentWeapon(_contexts.game, owner);
        if (!weapon.Has<WeaponAmmoComponent>()) return;
        auto& [ammo, clipSize, clipSizeBase] = weapon.Get<WeaponAmmoComponent>();
        if (ammo >= clipSize) return;
        int32_t rounds = ToIntegerLimited<int32_t>(RoundToEven(buff.ammoCoef * clipSize));
        if (buff.ammoMin >= 1) rounds = std::max(rounds, buff.ammoMin);
        // Guests who fall in the same pass count one by one.
        const int32_t times = std::max(1, entity.Get<TriggerParticipantsComponent>().participants.Count());
        rounds = std::min(rounds, clipSize) * times;
        if (buff.type == AmmoBuffType::StockAmmo)
            LoadRounds(owner, weapon, rounds);
        else
            ammo += std::min(rounds, clipSize - ammo);
        CreatePlaySfx(_contexts.sfx, entity.Get<BuffComponent>().modifierRef->sfxName.id, GetPosition(owner));
    }
};
const MatchSystem<AmmoChangeBuffSystem> ammoChangeBuffSystem;

struct AutoReloadBuffSystem final : BuffSystem<AutoReloadBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const AutoReloadBuffComponent&) override {
        if (const GameEntity owner = Owner(entity);
            owner.Has<WeaponSlotsComponent>() && AutoReloadWeapons(_contexts.game, owner))
            CreatePlaySfx(_contexts.sfx, entity.Get<BuffComponent>().modifierRef->sfxName.id, GetPosition(owner));
    }
};
const MatchSystem<AutoReloadBuffSystem> autoReloadBuffSystem;

// Of all weapons that the owner has or that are made meanwhile, or of the one that the buff belongs to.
class ClipSizeChangeBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const ModifiersEntity buff : _buffs) {
            const GameEntity owner =
                _contexts.game.Find<EntityIdComponent>(buff.Get<BuffComponent>().sourceEntityCharacterId);
            const bool isNew = std::exchange(buff.Get<BuffComponent>().justAdded, false);
            if (isNew) ChangeOwn(buff, owner, 1);
            for (const EventsEntity event : _created) {
                const EntityId weaponId = event.Get<WeaponCreatedEventComponent>().weaponId;
                if (!isNew || !Owns(owner, weaponId)) Change(buff, weaponId, 1);
            }
            if (buff.Has<ToDeleteComponent>()) ChangeOwn(buff, owner, -1);
        }
        for (const GameEntity character : _armed) FitCharacterWeaponsAmmoToClipSize(_contexts.game, character);
    }

private:
    static bool Owns(GameEntity owner, EntityId weaponId) {
        return owner.Has<WeaponSlotsComponent>() &&
               std::ranges::count(owner.Get<WeaponSlotsComponent>().weaponSlots, weaponId);
    }

    void ChangeOwn(ModifiersEntity buff, GameEntity owner, int32_t sign) {
        if (!owner.Has<WeaponSlotsComponent>()) return;
        for (const EntityId weaponId : owner.Get<WeaponSlotsComponent>().weaponSlots) Change(buff, weaponId, sign);
    }
    void Change(ModifiersEntity buff, EntityId weaponId, int32_t sign) {
        if (!buff.Has<MasterEntityDataComponent>() || buff.Get<MasterEntityDataComponent>().masterEntityId == weaponId)
            ModifyWeaponClipSize(_contexts.game.Find<EntityIdComponent>(weaponId),
                sign * buff.Get<ClipSizeChangeBuffComponent>().clipSizeCoef);
    }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<ClipSizeChangeBuffComponent, BuffComponent>>();
    const EventsGroup _created = _contexts.events.GetGroup<AllOf<WeaponCreatedEventComponent>>();
    const GameGroup _armed = _contexts.game.GetGroup<AllOf<CharacterComponent, WeaponSlotsComponent>>();
};
const MatchSystem<ClipSizeChangeBuffSystem> clipSizeChangeBuffSystem;

class AmmoToBonusCurrencyBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        const bool hasBuffs = !_buffs.IsEmpty();
        if (hasBuffs != std::exchange(_hadBuffs, hasBuffs)) match.Get<MiscParamsComponent>().ammoOvertake = hasBuffs;
        for (const ModifiersEntity buff : _buffs)
            for (const EventsEntity event : _extra) {
                const auto& [amount, ammo] = event.Get<GetExtraAmmoEventComponent>();
                if (ammo->maxAmount <= 0) continue;
                const auto brass = ToIntegerLimited<int64_t>(std::floor(
                    buff.Get<AmmoToBonusCurrencyBuffComponent>().ammoToBonusCurrencyCoef * amount / ammo->maxAmount));
                if (brass <= 0) continue; // for a few rounds
                match.Get<RunDataComponent>().runData->GiveBonusCurrency(brass);
                const auto& [ownerId, justAdded, record] = buff.Get<BuffComponent>();
                CreatePlaySfx(
                    _contexts.sfx, record->sfxName.id, GetPosition(_contexts.game.Find<EntityIdComponent>(ownerId)));
            }
    }

private:
    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<AmmoToBonusCurrencyBuffComponent>>();
    const EventsGroup _extra = _contexts.events.GetGroup<AllOf<GetExtraAmmoEventComponent>>();
    bool _hadBuffs = false; // in the last pass
};
const MatchSystem<AmmoToBonusCurrencyBuffSystem> ammoToBonusCurrencyBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
