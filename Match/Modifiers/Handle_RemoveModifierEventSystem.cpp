#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct Handle_RemoveModifierEventSystem final : ReactiveSystem<EventsContext> {
    explicit Handle_RemoveModifierEventSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<RemoveModifierEventComponent>>().Added()}),
          _modifiers(contexts.modifiers) {}

    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events)
            if (const ModifiersEntity modifier =
                    _modifiers.Find<EntityIdComponent>(event.Get<RemoveModifierEventComponent>().modifierId))
                RemoveModifier(modifier);
    }

private:
    ModifiersContext& _modifiers;
};
const MatchSystem<Handle_RemoveModifierEventSystem> handle_RemoveModifierEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
