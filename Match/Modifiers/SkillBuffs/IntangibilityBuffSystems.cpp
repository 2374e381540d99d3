#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Characters/IntangibleController.h"
#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Events/DamageEvents.h"
#include "Physics/Casts.h"
#include "Physics/CharacterController.h"
#include "Records/Modifiers.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

// An intangible character runs through enemies, and hurts them.
namespace Gameplay::ECS::Systems {

namespace {

using Common::LayerConsts;

IntangibleController* FindIntangibleController(GameEntity character) {
    if (!character.Has<CharacterControllerComponent>()) return nullptr;
    const auto& controller = character.Get<CharacterControllerComponent>().entityController;
    return controller ? controller->intangibleController.Get() : nullptr;
}

// A character who is still inside another one when the last buff ends stays intangible until he is out. Otherwise the
// two could hold each other for good, between a wall and somebody who never moves.
class IntangibilityBuffSystem final : public BuffSystem<IntangibilityBuffComponent> {
public:
    using BuffSystem::BuffSystem;

    void Execute() override {
        BuffSystem::Execute();
        for (const ModifiersEntity buff : _buffs) {
            const GameEntity owner = Owner(buff);
            if (!owner || !buff.Has<ToDeleteComponent>() || IsIntangible(owner)) continue;
            SetTriggerActivity(owner, false);
            if (!std::ranges::count(_leaving, owner)) _leaving.push_back(owner);
        }
        std::erase_if(_leaving, [this](GameEntity character) {
            if (character && SlideOutOfOthers(character)) return false;
            if (character) SetLayer(character, LayerConsts::PlayerLayer);
            return true;
        });
    }

private:
    void Begin(ModifiersEntity entity, const IntangibilityBuffComponent&) override {
        const GameEntity owner = Owner(entity);
        std::erase(_leaving, owner);
        SetLayer(owner, LayerConsts::PlayerIntangibleLayer);
        SetTriggerActivity(owner, true);
    }

    // The second of two dashes can begin before the buff of the first one ends.
    bool IsIntangible(GameEntity character) const {
        for (const ModifiersEntity buff : _buffs)
            if (!buff.Has<ToDeleteComponent>() && Owner(buff) == character) return true;
        return false;
    }

    static void SetLayer(GameEntity character, int32_t layer) {
        if (character.Has<GameObjectComponent>())
            if (const auto& body = character.Get<GameObjectComponent>().go) body->layer(layer);
    }
    static void SetTriggerActivity(GameEntity character, bool value) {
        if (IntangibleController* controller = FindIntangibleController(character))
            controller->SetTriggerActivity(value);
    }

    // Returns whether he is still inside another character.
    bool SlideOutOfOthers(GameEntity character) {
        constexpr float speed = 4, touch = 0.01f; // metres per second, metres
        const auto controller = character.Has<CharacterControllerComponent>()
                                    ? character.Get<CharacterControllerComponent>().controller
                                    : nullptr;
        const auto capsule = controller ? controller->Shape().AsCapsule() : std::nullopt;
        if (!capsule) return false;
        Physics::Overlap(*capsule, LayerConsts::PlayerMask, _others);
        for (const Collider* other : _others) {
            const Physics::Gap gap = other->Shape().GapTo(*capsule);
            if (gap.distance > -touch) continue;
            const Vector3 direction = Normalize(Vector3{gap.normal.x, 0, gap.normal.z});
            const float step = speed * _contexts.game.Get<TimeComponent>().deltaTime;
            controller->Move((direction == Vector3() ? Vector3{1, 0, 0} : direction) * std::min(step, -gap.distance));
            return true;
        }
        return false;
    }

    std::vector<GameEntity> _leaving;
    std::vector<Collider*> _others;
};
const MatchSystem<IntangibilityBuffSystem> intangibilityBuffSystem;

class HandleIntangibleCollisionsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _characters) {
            IntangibleController* controller = FindIntangibleController(character);
            if (!controller) continue;
            for (const Handle<Collider>& touched : controller->TakeTriggerEnterColliders())
                if (const GameEntity enemy = touched ? FindEnemy(touched->Object()) : nullptr) Touch(character, enemy);
        }
    }

private:
    GameEntity FindEnemy(const SceneObject& object) const {
        for (const GameEntity enemy : _enemies)
            if (enemy.Get<GameObjectComponent>().go.Get() == &object) return enemy;
        return nullptr;
    }

    // The buffs of all characters add up.
    void Touch(GameEntity character, GameEntity enemy) {
        const Vector3 from = GetPosition(character), to = GetPosition(enemy);
        float stun = 0;
        for (const ModifiersEntity entity : _buffs) {
            const auto& buff = entity.Get<IntangibilityBuffComponent>();
            stun += buff.duration;
            CreateDamageEventEntity(_contexts, character.Get<EntityIdComponent>().id, enemy.Get<EntityIdComponent>().id,
                buff.damageTags, entity.Get<BuffComponent>().modifierRef, buff.damageRef,
                HitDescriptor{.hitDirection = (to - from) * 0.5f,
                    .hitPosition = (from + to) * 0.5f,
                    .invokerPosition = from,
                    .type = HitEffectType::Body})
                .Add<HitPresentationEventComponent>(
                    HitPresentationEventComponent{.shooterId = character.Get<EntityIdComponent>().id,
                        .targetId = enemy.Get<EntityIdComponent>().id,
                        .type = HitEffectType::Body,
                        .position = to + Vector3{0, 1, 0},
                        .normal = Normalize(from - to),
                        .invokerPos = from});
        }
        if (stun > 0) TryStunCharacter(_contexts, enemy, stun);
    }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<IntangibilityBuffComponent, BuffComponent>>();
    const GameGroup _characters =
        _contexts.game.GetGroup<AllOf<CharacterComponent, CharacterControllerComponent, EntityIdComponent>,
            NoneOf<DeadComponent>>();
    const GameGroup _enemies =
        _contexts.game.GetGroup<AllOf<CharacterComponent, EnemyComponent, GameObjectComponent, EntityIdComponent>>();
};
const MatchSystem<HandleIntangibleCollisionsSystem> handleIntangibleCollisionsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
