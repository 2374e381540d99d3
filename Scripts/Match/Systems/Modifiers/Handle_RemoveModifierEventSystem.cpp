/*
 * Turns remove-modifier events into removals: the reactive base collects events as they enter the
 * group, and React finds the modifier by the id in each and gives it to RemoveModifier.
 */
#include "Match/Components/ActionEvents.h"
#include "Match/Components/Entities.h"
#include "Match/MatchSystem.h"
#include "Match/Modifiers/Modifiers.h"

namespace Gameplay::ECS::Systems {

namespace {

struct Handle_RemoveModifierEventSystem final : ReactiveSystem<EventsContext> {
    explicit Handle_RemoveModifierEventSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<RemoveModifierEventComponent>>().Added()}),
          _modifiers(contexts.modifiers) {}

    void React(const std::vector<EventsEntity>& events) override {
        // An event whose id finds no modifier is passed over without an error.
        for (const EventsEntity event : events)
            if (const ModifiersEntity modifier =
                    _modifiers.Find<EntityIdComponent>(event.Get<RemoveModifierEventComponent>().modifierId))
                RemoveModifier(modifier);
    }

private:
    ModifiersContext& _modifiers;
};
const MatchSystem<Handle_RemoveModifierEventSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
