#include "Core/Events/ActionEvents.h"

#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"

namespace Gameplay {

EventsEntity CreateNeedReloadEventEntity(
    EventsContext& events, GameEntity character, EntityId weaponId, bool isContinued) {
    const ReloadWeaponType type =
        isContinued ? ReloadWeaponType::Continue : character.Get<CommandInputComponent>().reloadWeapon;
    return CreateEvent<ReloadEventComponent>(events, character.Get<EntityIdComponent>().id, weaponId, 1.f, type);
}

EventsEntity CreateEnableBotMindEventEntity(EventsContext& events, float activationTime, EntityId botId) {
    const EventsEntity event = CreateDelayedEvent<EnableBotMindEventComponent>(events, activationTime, botId);
    event.Add<EntityIdComponent>(events.entityIdFactory->Create());
    return event;
}

} // namespace Gameplay
