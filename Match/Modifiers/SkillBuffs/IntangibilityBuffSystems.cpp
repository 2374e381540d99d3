#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Characters/IntangibleController.h"
#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Events/DamageEvents.h"
#include "Physics/Collider.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

// Who is intangible runs through enemies, and hurts them.
namespace Gameplay::ECS::Systems {

namespace {

using Common::LayerConsts;

IntangibleController* FindIntangibleController(GameEntity character) {
    if (!character.Has<CharacterControllerComponent>()) return nullptr;
    const auto& controller = character.Get<CharacterControllerComponent>().entityController;
    return controller ? controller->intangibleController.Get() : nullptr;
}

class IntangibilityBuffSystem final : public BuffSystem<IntangibilityBuffComponent> {
public:
    using BuffSystem::BuffSystem;

    void Execute() override {
        BuffSystem::Execute();
        for (const ModifiersEntity buff : _buffs)
            if (buff.Has<ToDeleteComponent>()) SetIntangible(Owner(buff), false);
    }

private:
    void Begin(ModifiersEntity entity, const IntangibilityBuffComponent&) override {
        SetIntangible(Owner(entity), true);
    }

    static void SetIntangible(GameEntity character, bool value) {
        if (character.Has<GameObjectComponent>())
            if (const auto& body = character.Get<GameObjectComponent>().go)
                body->layer(value ? LayerConsts::PlayerIntangibleLayer : LayerConsts::PlayerLayer);
        if (IntangibleController* controller = FindIntangibleController(character))
            controller->SetTriggerActivity(value);
    }
};
const MatchSystem<IntangibilityBuffSystem> intangibilityBuffSystem;

class HandleIntangibleCollisionsSystem final : public System {
public:
    explicit HandleIntangibleCollisionsSystem(Contexts& contexts) : _contexts(contexts) {}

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

    // Every such buff counts, whoever has it.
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
                    .type = HitEffectType::Body});
        }
        if (stun > 0) TryStunCharacter(_contexts, enemy, stun);
    }

    Contexts& _contexts;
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
