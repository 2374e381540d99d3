#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Projectiles/LaunchData.h"
#include "Combat/Projectiles/Missiles.h"
#include "Combat/Skills/SkillHands.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Modifiers/HitBuffSystem.h"
#include "Records/Projectiles.h"
#include "Records/Skills.h"

// Buffs of the player that send missiles.
namespace Gameplay::ECS::Systems {

namespace {

constexpr Vector3 Up = {0, 1, 0};

// Small missiles burst out of each hit.
class FireworksBuffSystem final : public HitBuffSystem {
public:
    using HitBuffSystem::HitBuffSystem;

private:
    void Handle(
        EventsEntity, const WeaponHitEventComponent& hit, const std::shared_ptr<WeaponShotData>& shot) override {
        if (shot->isSecondaryShot) return;
        _buffs.ForEach(shot->invokerId, [&](const FireworksBuffComponent& buff, ModifiersEntity entity) {
            const auto missile = buff.weaponProjectilePropertiesRef;
            if (!missile || !missile->ballisticMovementRef ||
                !BelongsTo(*shot->weaponConfig, entity.Get<BuffComponent>().modifierRef))
                return;
            for (int32_t i = 0; i < buff.count; i++)
                Launch(buff, *shot, hit.hitPos + Up * buff.startOffset, hit.targetId);
        });
    }

    // A weapon with a skin has fireworks of its own only.
    static bool BelongsTo(const WeaponConfiguration& weapon, Ref<ModifierRef> modifier) {
        return !weapon.weaponRef->weaponSkinRef ||
               std::ranges::count(weapon.weaponModifiers, modifier, &Weapon::WeaponModifierData::modifierRef);
    }

    void Launch(const FireworksBuffComponent& buff, const WeaponShotData& shot, Vector3 start, EntityId ignoredId) {
        IRandomHelper& random = *_contexts.singleton.services().random;
        const Vector3 offset = random.GetOnUnitCircle(random.GetRange(buff.minSpreadRadius, buff.maxSpreadRadius));
        const WeaponProjectilePropertiesRef& properties = *buff.weaponProjectilePropertiesRef;
        SpawnMissileEventComponent missile = MissileOf(properties);
        missile.launchData = std::make_shared<BallisticLaunchData>(
            start, start + offset, *properties.ballisticMovementRef, properties.speed);
        missile.instigatorEntityCharacterId = shot.invokerId;
        missile.damageRef = shot.weaponConfig->weaponRef->damageRef;
        const GameEntity entity = SpawnMissileEntity(_contexts, missile);
        if (!entity) return;

        auto next = Follow(shot, start);
        next->baseDamageCoef = buff.damageCoef;
        next->shootRay.direction = next->aimDirection = Normalize(offset);
        next->aimPosition = start;
        next->isProjectile = true;
        next->penetrationsLeft = 0;
        entity.Add<WeaponShotDataComponent>(std::move(next));
        entity.Add<MissileExtraDataComponent>(ignoredId);
    }

    const CharacterBuffs<FireworksBuffComponent> _buffs{_contexts};
};
const MatchSystem<FireworksBuffSystem> fireworksBuffSystem;

// A missile falls on the character that was hit. An explosion hurts in the pass after its hit: a buff that answers to
// the damage would miss that hit, so it waits as long.
class AirStrikeOnHitBuffSystem final : public HitBuffSystem {
public:
    using HitBuffSystem::HitBuffSystem;

    void Execute() override {
        for (const auto& [shot, position] : std::exchange(_explosions, {})) Answer(*shot, position);
        HitBuffSystem::Execute();
    }

private:
    void Handle(
        EventsEntity event, const WeaponHitEventComponent& hit, const std::shared_ptr<WeaponShotData>& shot) override {
        if (shot->isSecondaryShot) return;
        const GameEntity target = _contexts.game.Find<EntityIdComponent>(hit.targetId);
        const Vector3 position = target ? GetPosition(target) : hit.hitPos;
        if (event.Has<ProjectileHitDataComponent>())
            _explosions.emplace_back(shot, position);
        else
            Answer(*shot, position);
    }

    void Answer(const WeaponShotData& shot, Vector3 position) {
        _buffs.ForEach(shot.invokerId, [&](const AirStrikeOnHitBuffComponent& buff) {
            if (buff.airStrikeRef) Strike(buff, shot, position);
        });
    }

    void Strike(const AirStrikeOnHitBuffComponent& buff, const WeaponShotData& shot, Vector3 position) {
        const AirStrikeRef& strike = *buff.airStrikeRef;
        SpawnMissileEventComponent missile = MissileOf(_contexts.singleton.services().config, strike);
        missile.launchData = std::make_shared<StraightLaunchData>(position + Up * strike.spawnHeight, -Up);
        missile.instigatorEntityCharacterId = shot.invokerId;
        missile.damageRef = shot.weaponConfig->weaponRef->damageRef;
        auto next = std::make_shared<WeaponShotData>(shot);
        next->isSecondaryShot = true;
        next->baseDamageCoef *= buff.damageCoef;
        CreateSpawnMissileEvent(_contexts, std::move(missile), buff.delayBeforeStart)
            .Add<WeaponShotDataComponent>(std::move(next));

        if (!strike.telegraphZoneRef || strike.projectileSpeed <= 0) return;
        CreateEvent<CreateTelegraphZoneCircleEventComponent>(
            _contexts.events, CreateTelegraphZoneCircleEventComponent{.zoneRef = strike.telegraphZoneRef,
                                  .characterId = shot.invokerId,
                                  .radius = strike.damageZoneRef ? strike.damageZoneRef->radius : strike.damageRadius,
                                  .duration = buff.delayBeforeStart + strike.spawnHeight / strike.projectileSpeed,
                                  .position = position - Up * strike.telegraphAttackHeightOffset});
    }

    const CharacterBuffs<AirStrikeOnHitBuffComponent> _buffs{_contexts};
    std::vector<std::pair<std::shared_ptr<WeaponShotData>, Vector3>> _explosions; // of the last pass
};
const MatchSystem<AirStrikeOnHitBuffSystem> airStrikeOnHitBuffSystem;

// A strike of the katana sends a wave ahead.
class KatanaWaveBuffSystem final : public BuffSystem<KatanaWaveBuffComponent> {
public:
    using BuffSystem::BuffSystem;

private:
    void Begin(ModifiersEntity, const KatanaWaveBuffComponent& buff) override {
        if (!buff.weaponProjectilePropertiesRef) return;
        for (const GameEntity character : _strikers) {
            const Ray ray = GetStrikeRay(character);
            SpawnMissileEventComponent missile = MissileOf(*buff.weaponProjectilePropertiesRef);
            missile.launchData = std::make_shared<StraightLaunchData>(ray.origin, ray.direction);
            missile.instigatorEntityCharacterId = character.Get<EntityIdComponent>().id;
            missile.damageRef = buff.damageRef;
            SpawnMissileEntity(_contexts, missile);
        }
    }

    static Ray GetStrikeRay(GameEntity character) {
        if (!character.Has<AimPointComponent>() ||
            !ShowSkillHands(character, character.Get<KatanaSkillComponent>().skillRef->strikeHandsRef))
            return GetLookRay(character);
        const Vector3 hands = character.Get<FirstPersonViewComponent>().firstPersonView->firePosition();
        return {hands, Normalize(character.Get<AimPointComponent>().worldPosition - hands)};
    }

    const GameGroup _strikers =
        _contexts.game.GetGroup<AllOf<KatanaSkillComponent, CharacterComponent, EntityIdComponent>>();
};
const MatchSystem<KatanaWaveBuffSystem> katanaWaveBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
