#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/MatchSystem.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Gives modifiers to bots: to those in range for as long as they are there, or without a range to all, also to those
// that come later, until the buff ends.
struct AssignModifierBuffSystem final : System {
    explicit AssignModifierBuffSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const ModifiersEntity buff : _buffs) {
            const bool hasRange = buff.Get<AssignModifierBuffComponent>().sqrRadius > 0;
            if (std::exchange(buff.Get<BuffComponent>().justAdded, false) || hasRange)
                for (const GameEntity bot : _bots) Assign(buff, bot);
            if (hasRange) {
                TakeBack(buff, [&](GameEntity bot) { return !IsInRange(buff, bot); });
                continue;
            }
            for (const EventsEntity event : _spawned)
                if (const GameEntity bot = Character(event.Get<BotSpawnedEventComponent>().entityCharacterId))
                    Assign(buff, bot);
            if (buff.Has<ToDeleteComponent>()) TakeBack(buff, [](GameEntity) { return true; });
        }
    }

private:
    GameEntity Character(EntityId id) const { return _contexts.game.Find<EntityIdComponent>(id); }

    bool IsInRange(ModifiersEntity buff, GameEntity bot) const {
        const float sqrRadius = buff.Get<AssignModifierBuffComponent>().sqrRadius;
        if (sqrRadius <= 0) return true;
        const GameEntity owner = Character(buff.Get<BuffComponent>().sourceEntityCharacterId);
        if (!owner.Has<TransformComponent>() || !bot.Has<TransformComponent>()) return false;
        const Vector3 way = bot.Get<TransformComponent>().transform->transform.position() -
                            owner.Get<TransformComponent>().transform->transform.position();
        return Dot(way, way) <= sqrRadius;
    }

    void Assign(ModifiersEntity buff, GameEntity bot) {
        const auto& assign = buff.Get<AssignModifierBuffComponent>();
        const EntityId buffId = buff.Get<EntityIdComponent>().id, botId = bot.Get<EntityIdComponent>().id;
        if (assign.target == AssignModifierBuffTarget::ExceptSelf &&
            botId == buff.Get<BuffComponent>().sourceEntityCharacterId)
            return;
        if (!IsInRange(buff, bot)) return;
        for (const ModifiersEntity entity : _modifiers) {
            const auto& modifier = entity.Get<ModifierComponent>();
            if (modifier.masterBuffId == buffId && modifier.masterCharacterEntityId == botId) return;
        }
        for (const Ref<ModifierRef> record : assign.modifiers)
            CreateModifierEntity(_contexts.modifiers, record, bot, buffId);
    }

    template<class Condition> void TakeBack(ModifiersEntity buff, Condition condition) {
        const EntityId buffId = buff.Get<EntityIdComponent>().id;
        for (const ModifiersEntity entity : _modifiers) {
            const auto& modifier = entity.Get<ModifierComponent>();
            if (modifier.masterBuffId != buffId || !condition(Character(modifier.masterCharacterEntityId))) continue;
            entity.Set<ToDeleteComponent>(true);
            RemoveBuffEffect(_contexts, modifier.buffId);
        }
    }

    Contexts& _contexts;
    const ModifiersGroup _buffs =
        _contexts.modifiers.GetGroup<AllOf<AssignModifierBuffComponent, BuffComponent, EntityIdComponent>>();
    const ModifiersGroup _modifiers = _contexts.modifiers.GetGroup<AllOf<ModifierComponent>>();
    const GameGroup _bots = _contexts.game.GetGroup<AllOf<BotComponent, EntityIdComponent>>();
    const EventsGroup _spawned =
        _contexts.events.GetGroup<AllOf<BotSpawnedEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<AssignModifierBuffSystem> assignModifierBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
