#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Buffs/Filters.h"
#include "Combat/Weapons/Shots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Types/Quaternion.h"

// Buffs that change the shots of their owner, or add some, before they fly.
namespace Gameplay::ECS::Systems {

namespace {

class ShotBuffSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        for (const EventsEntity event : _shots) Change(*event.Get<WeaponShotDataComponent>().weaponShotData);
    }

protected:
    virtual void Change(WeaponShotData& shot) = 0;

private:
    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<WeaponShotEventComponent, WeaponShotDataComponent>>();
};

class AdditionalShotAndTripleBarrelBuffSystem final : public ShotBuffSystem {
public:
    using ShotBuffSystem::ShotBuffSystem;

private:
    void Change(WeaponShotData& shot) override {
        if (shot.isSecondaryShot) return;
        IRandomHelper& random = *_contexts.singleton.services().random;
        int32_t count = 0;
        _additional.ForEach(shot.invokerId, [&](const AdditionalShotBuffComponent& buff) {
            if (random.Value() <= buff.chance) count += buff.numberShots;
        });
        constexpr float spreadAngle = 0;
        constexpr int32_t ammoToConsume = 0;
        for (int32_t i = 1; i <= count; i++)
            PerformSpreadedShoot(random, _contexts.events, shot, i, spreadAngle, ammoToConsume);

        float angle = 0;
        _tripleBarrels.ForEach(shot.invokerId, [&](const WeaponTripleBarrelBuffComponent& buff) {
            angle += buff.angle;
            constexpr int32_t firstGroup = 1, secondGroup = 2; // the shot itself is group 0
            ShootBeside(shot, -angle, firstGroup, buff.damageDecreaseCoef);
            ShootBeside(shot, angle, secondGroup, buff.damageDecreaseCoef);
        });
    }

    void ShootBeside(const WeaponShotData& shot, float angle, int32_t group, float damageCoef) {
        const Vector3 direction = shot.shootRay.direction;
        const Vector3 right = Normalize(Cross({0, 1, 0}, direction));
        auto copy = std::make_shared<WeaponShotData>(shot);
        copy->shootRay.direction =
            Normalize(Quaternion::AngleAxis(angle, Normalize(Cross(direction, right))) * direction);
        copy->baseDamageCoef = damageCoef;
        copy->ammoToConsume = 0;
        copy->bulletGroupIndex = group;
        CreateWeaponShotEventEntity(_contexts.events, std::move(copy));
    }

    const CharacterBuffs<AdditionalShotBuffComponent> _additional{_contexts};
    const CharacterBuffs<WeaponTripleBarrelBuffComponent> _tripleBarrels{_contexts};
};
const MatchSystem<AdditionalShotAndTripleBarrelBuffSystem> additionalShotAndTripleBarrelBuffSystem;

// A shot that follows from another one is a copy of it, so it has its bonuses already.
class WeaponCritBuffSystem final : public ShotBuffSystem {
public:
    using ShotBuffSystem::ShotBuffSystem;

private:
    void Change(WeaponShotData& shot) override {
        if (shot.isSecondaryShot) return;
        float damageCoef = 1;
        _buffs.ForEach(shot.invokerId, [&](WeaponCritChangeBuffComponent& buff) {
            // Bullets beside a shot aren't counted, or the critical hit could always fall to one of them.
            if (buff.shotAmountRequired > 1 && shot.bulletGroupIndex > 0) return;
            if (++buff.shotAmountWereMade < buff.shotAmountRequired) return;
            buff.shotAmountWereMade = 0;
            shot.critChanceCoef += buff.chanceCoef;
            damageCoef += buff.damageCoef;
        });
        shot.critDamageCoef *= damageCoef;
    }

    const CharacterBuffs<WeaponCritChangeBuffComponent> _buffs{_contexts};
};
const MatchSystem<WeaponCritBuffSystem> weaponCritBuffSystem;

class WeaponDamageBuffSystem final : public ShotBuffSystem {
public:
    using ShotBuffSystem::ShotBuffSystem;

private:
    void Change(WeaponShotData& shot) override {
        if (shot.isSecondaryShot) return;
        const GameEntity shooter = _contexts.game.Find<EntityIdComponent>(shot.invokerId);
        if (!shooter || shooter.Has<DeadComponent>()) return;
        float factor = 1, increase = 0;
        _buffs.ForEach(shot.invokerId, [&](const WeaponDamageChangeBuffComponent& buff) {
            if (!IsTypeFit(buff.ammoType, shot.weaponConfig->weaponRef->ammoRef->ammoType)) return;
            factor += buff.damageIncreaseCoef;
            increase += buff.damageIncrease;
        });
        shot.baseDamageCoef = factor * (shot.baseDamageCoef + increase);
    }

    const CharacterBuffs<WeaponDamageChangeBuffComponent> _buffs{_contexts};
};
const MatchSystem<WeaponDamageBuffSystem> weaponDamageBuffSystem;

class PenetrationBuffSystem final : public ShotBuffSystem {
public:
    using ShotBuffSystem::ShotBuffSystem;

private:
    void Change(WeaponShotData& shot) override {
        if (shot.isSecondaryShot || shot.penetrationsLeft >= 0) return;
        int32_t count = 0;
        _buffs.ForEach(
            shot.invokerId, [&](const WeaponPenetrationBuffComponent& buff) { count += buff.penetrationsCount; });
        if (count > 0) shot.penetrationsLeft = count;
    }

    const CharacterBuffs<WeaponPenetrationBuffComponent> _buffs{_contexts};
};
const MatchSystem<PenetrationBuffSystem> penetrationBuffSystem;

class AmmoConsumptionBuffSystem final : public ShotBuffSystem {
public:
    using ShotBuffSystem::ShotBuffSystem;

private:
    void Change(WeaponShotData& shot) override {
        _buffs.ForEach(shot.invokerId, [&](const AmmoConsumptionBufComponent& buff) {
            if (shot.ammoToConsume > 0)
                shot.ammoToConsume = std::max(0, shot.ammoToConsume + buff.ammoConsumptionIncrease);
        });
    }

    const CharacterBuffs<AmmoConsumptionBufComponent> _buffs{_contexts};
};
const MatchSystem<AmmoConsumptionBuffSystem> ammoConsumptionBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
