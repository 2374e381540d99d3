#include "Core/Events/RoomEvents.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Records/Voiceovers.h"

namespace Gameplay {

EventsEntity CreateRequestMatchEndEventEntity(EventsContext& events, RoomEndReasonTypes reason) {
    const EventsEntity event = CreateEvent<RequestMatchEndEventComponent>(events, reason);
    event.Add<EntityIdComponent>(events.entityIdFactory->Create());
    return event;
}

EventsEntity CreateGameElementActivityChangeEventEntity(Contexts& contexts, ElementType element, bool activity) {
    contexts.game.Get<ElementActivitiesComponent>().elementActivities.GetOrAdd(element) += activity ? -1 : 1;
    return CreateEvent<ElementActivityChangeEventComponent>(contexts.events, element, activity);
}

EventsEntity CreateVoiceoverEventEntity(Contexts& contexts, IRandomHelper& random, Ref<VoiceoverRef> line) {
    const float delay = random.GetRange(line->minDelay, line->maxDelay);
    if (delay <= 0) return CreateEvent<VoiceoverEventComponent>(contexts.events, line);
    return CreateDelayedEvent<VoiceoverEventComponent>(
        contexts.events, contexts.game.Get<TimeComponent>().time + delay, line);
}

EventsEntity CreateShowSelectAbilityDialogEventEntity(
    EventsContext& events, std::shared_ptr<SelectAbilityDialogParameters> parameters) {
    return CreateEvent<ShowSelectAbilityDialogEventComponent>(events, std::move(parameters));
}

} // namespace Gameplay
