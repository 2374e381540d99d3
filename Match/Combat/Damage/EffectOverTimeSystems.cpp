#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"

// Fire, acid and the like, which hurt for a while.
namespace Gameplay::ECS::Systems {

namespace {

constexpr int64_t MaxTicksInPass = 100;

// A character has one effect of each tag. The same effect again restarts its duration, but doesn't delay the next tick:
// otherwise an effect that is renewed all the time would never hurt.
class EffectOverTimeSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _requests) Begin(event.Get<EffectOverTimeAddEventComponent>());
        for (const GameEntity character : _characters) {
            auto& effects = character.Get<EffectOverTimeComponent>().effects;
            effects.RemoveIf([](const EffectOverTime& effect) { return effect.time >= effect.duration; });
            for (EffectOverTime& effect : effects) Advance(character, effect);
            if (effects.IsEmpty()) character.Remove<EffectOverTimeComponent>();
        }
    }

private:
    void Begin(const EffectOverTimeAddEventComponent& request) {
        const GameEntity target = _contexts.game.Find<EntityIdComponent>(request.targetId);
        if (!target) return;
        const Ref<EffectOverTimeRef> record = request.effectOverTimeRef;
        auto& effects = (target.Has<EffectOverTimeComponent>() ? target.Get<EffectOverTimeComponent>()
                                                               : target.Add<EffectOverTimeComponent>())
                            .effects;
        const auto same = std::ranges::find(
            effects, record->tag, [](const EffectOverTime& effect) { return effect.effectOverTimeRef->tag; });
        EffectOverTime& effect = same == effects.end() ? effects.Emplace() : *same;
        const float sinceTick = record->tickInterval > 0 ? std::fmod(effect.time, record->tickInterval) : 0;
        effect = {record, sinceTick, request.invokerId, sinceTick + request.duration};
        CreateElementalEffectAppliedEventEntity(
            _contexts.events, record->presentationRef, request.invokerId, request.targetId);
    }

    void Advance(GameEntity character, EffectOverTime& effect) {
        const float interval = effect.effectOverTimeRef->tickInterval;
        const double before = effect.time;
        effect.time += _contexts.game.Get<TimeComponent>().deltaTime;
        if (interval <= 0) return;
        const double ticks = std::floor(effect.time / double{interval}) - std::floor(before / interval);
        for (int64_t i = std::min<double>(ticks, MaxTicksInPass); i > 0; i--) Hurt(character, effect);
    }

    void Hurt(GameEntity character, const EffectOverTime& effect) {
        const Ref<DamageRef> damage = effect.effectOverTimeRef->damageRef;
        if (!damage) return;
        const GameEntity invoker = _contexts.game.Find<EntityIdComponent>(effect.invokerId);
        AnalyticDamageEventInfo info = GetAnalyticDamageEventInfo(invoker);
        info.botAttackRef = nullptr;
        CreateDamageEventEntity(_contexts, effect.invokerId, character.Get<EntityIdComponent>().id, damage->tags,
            effect.effectOverTimeRef, damage,
            HitDescriptor{
                .hitPosition = GetPosition(character), .invokerPosition = GetPosition(invoker ? invoker : character)},
            info);
    }

    const EventsGroup _requests =
        _contexts.events.GetGroup<AllOf<EffectOverTimeAddEventComponent>, NoneOf<InactiveComponent>>();
    const GameGroup _characters = _contexts.game.GetGroup<AllOf<EffectOverTimeComponent, EntityIdComponent>>();
};
const MatchSystem<EffectOverTimeSystem> effectOverTimeSystem;

struct EffectOverTimeForDeadCharacterSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _characters)
            if (character.Has<DeadComponent>() ||
                (character.Has<HealthComponent>() && character.Get<HealthComponent>().health <= 0))
                character.Remove<EffectOverTimeComponent>();
    }

private:
    const GameGroup _characters = _contexts.game.GetGroup<AllOf<EffectOverTimeComponent>>();
};
const MatchSystem<EffectOverTimeForDeadCharacterSystem> effectOverTimeForDeadCharacterSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
