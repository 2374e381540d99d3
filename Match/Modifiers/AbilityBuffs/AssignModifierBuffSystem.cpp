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
struct AssignModifierBuffSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (_buffs.IsEmpty()) return;
        IndexGivenModifiers();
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

    static uint64_t KeyOf(EntityId buffId, EntityId botId) { return uint64_t{buffId.value} << 32 | botId.value; }

    void IndexGivenModifiers() {
        _given.clear();
        for (const ModifiersEntity entity : _modifiers) {
            const auto& modifier = entity.Get<ModifierComponent>();
            if (modifier.masterBuffId.IsValid())
                _given.push_back({KeyOf(modifier.masterBuffId, modifier.masterCharacterEntityId), entity});
        }
        std::ranges::sort(_given, {}, &Given::key);
    }

    bool IsInRange(ModifiersEntity buff, GameEntity bot) const {
        const float sqrRadius = buff.Get<AssignModifierBuffComponent>().sqrRadius;
        if (sqrRadius <= 0) return true;
        const GameEntity owner = Character(buff.Get<BuffComponent>().sourceEntityCharacterId);
        if (!owner.Has<TransformComponent>() || !bot.Has<TransformComponent>()) return false;
        const Vector3 offset = bot.Get<TransformComponent>().transform->transform.position() -
                               owner.Get<TransformComponent>().transform->transform.position();
        return Dot(offset, offset) <= sqrRadius;
    }

    void Assign(ModifiersEntity buff, GameEntity bot) {
        const auto& assign = buff.Get<AssignModifierBuffComponent>();
        const EntityId buffId = buff.Get<EntityIdComponent>().id, botId = bot.Get<EntityIdComponent>().id;
        if (assign.target == AssignModifierBuffTarget::ExceptSelf &&
            botId == buff.Get<BuffComponent>().sourceEntityCharacterId)
            return;
        if (!IsInRange(buff, bot)) return;
        const uint64_t key = KeyOf(buffId, botId);
        if (std::ranges::binary_search(_given, key, {}, &Given::key)) return;
        for (const Ref<ModifierRef> record : assign.modifiers)
            _given.insert(std::ranges::upper_bound(_given, key, {}, &Given::key),
                {key, CreateModifierEntity(_contexts.modifiers, record, bot, buffId)});
    }

    template<class Condition> void TakeBack(ModifiersEntity buff, Condition condition) {
        const EntityId buffId = buff.Get<EntityIdComponent>().id;
        const auto buffOf = [](const Given& given) { return static_cast<uint32_t>(given.key >> 32); };
        for (const Given& given : std::ranges::equal_range(_given, buffId.value, {}, buffOf)) {
            const ModifiersEntity entity = given.modifier;
            const auto& modifier = entity.Get<ModifierComponent>();
            if (!condition(Character(modifier.masterCharacterEntityId))) continue;
            entity.Set<ToDeleteComponent>(true);
            RemoveBuffEffect(_contexts, modifier.buffId);
        }
    }

    struct Given {
        uint64_t key; // the buff that gave it, then the bot that has it
        ModifiersEntity modifier;
    };

    std::vector<Given> _given; // sorted by key; built anew in each pass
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
