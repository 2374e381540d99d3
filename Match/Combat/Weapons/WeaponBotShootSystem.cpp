#include "Combat/Characters/CharacterBody.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Entities.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Physics/Casts.h"
#include "Records/Damage.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

using Common::LayerConsts;

// The shots of bots hit at once.
class WeaponBotShootSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _shots) {
            event.Set<ToDeleteComponent>(true);
            const auto& shot = event.Get<BotShotEventComponent>();
            const GameEntity bot = _contexts.game.Find<EntityIdComponent>(shot.botEntityCharacterId);
            if (bot.Has<BotComponent>()) Shoot(bot, shot);
        }
    }

private:
    void Shoot(GameEntity bot, const BotShotEventComponent& shot) {
        const Ray ray = {shot.shotRay.origin, Normalize(shot.shotRay.direction)};
        const float range = bot.Get<BotComponent>().config->attacks.GetValue(AttackParams::attackRangeMax);
        RaycastHit hit = Physics::Raycast(ray, range, LayerConsts::WeaponShootMask);
        CharacterHit found;
        if (!hit.collider) {
            hit.point = ray.origin + ray.direction * range;
            hit.normal = {1, 1, 1};
        } else if (hit.collider->Object().layer() == LayerConsts::BodyPartsLayer) {
            found = GetCharacterHit(_contexts.game, hit.collider->Object(), shot.botEntityCharacterId);
        } else {
            found.type = HitEffectType::Environment;
        }
        if (!found.isHurt && found.type == HitEffectType::None) found.type = HitEffectType::Empty; // he missed
        const EntityId targetId = found.target ? found.target.Get<EntityIdComponent>().id : EntityId::None;
        const EventsEntity event = found.isHurt ? Damage(bot, shot, targetId, hit.point, found.type)
                                                : CreateEvent(_contexts.events, EventLife::ThisPass);
        event.Add<HitPresentationEventComponent>(HitPresentationEventComponent{.shooterId = shot.botEntityCharacterId,
            .targetId = targetId,
            .type = found.type,
            .position = hit.point,
            .normal = hit.normal,
            .invokerPos = ray.origin});
        event.Add<HitWeaponEventComponent>();
    }

    EventsEntity Damage(
        GameEntity bot, const BotShotEventComponent& shot, EntityId targetId, Vector3 position, HitEffectType type) {
        const Ref<DamageRef> damage = shot.botAttackRef ? shot.botAttackRef->attackDamageRef : nullptr;
        const List<Ref<DamageTagRef>> noTags;
        const EventsEntity event = CreateDamageEventEntity(_contexts, shot.botEntityCharacterId, targetId,
            damage ? damage->tags : noTags, nullptr, damage,
            HitDescriptor{
                .hitDirection = Vector3(), .hitPosition = position, .invokerPosition = GetPosition(bot), .type = type},
            AnalyticDamageEventInfo{
                shot.botPrototypeRef, shot.botAttackRef, GetAnalyticDamageEventInfo(bot).botShieldTagRef});
        event.Set<InvokePlayBodyHitAnimationEventComponent>(true);
        return event;
    }

    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<BotShotEventComponent>>();
};
const MatchSystem<WeaponBotShootSystem> weaponBotShootSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
