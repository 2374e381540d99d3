#include "Core/Components/DamageEvents.h"
#include "Core/Components/Events.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Changes the duration of every effect that begins on another character than the buff's owner, whatever its cause.
struct EotDurationChangeBuffSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _effects) {
            auto& effect = event.Get<EffectOverTimeAddEventComponent>();
            for (const ModifiersEntity entity : _buffs) {
                const auto& buff = entity.Get<EotDurationChangeBuffComponent>();
                if (effect.targetId != entity.Get<BuffComponent>().sourceEntityCharacterId &&
                    buff.effectOverTimeRefs.Contains(effect.effectOverTimeRef))
                    effect.duration += buff.durationDelta;
            }
        }
    }

private:
    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<EotDurationChangeBuffComponent, BuffComponent>>();
    const EventsGroup _effects =
        _contexts.events.GetGroup<AllOf<EffectOverTimeAddEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<EotDurationChangeBuffSystem> eotDurationChangeBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
