#include "Modifiers/Triggers/TriggerSystem.h"

#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Room.h"
#include "Core/PlayTime.h"
#include "Core/ServiceLocator.h"

namespace Gameplay::ECS::Systems {

void TriggerBaseSystem::Execute() {
    const float time = _contexts.game.Get<TimeComponent>().deltaTime, playTime = GetPlayTime(_contexts);
    for (const ModifiersEntity entity : _modifiers) {
        auto& modifier = entity.Get<ModifierComponent>();
        const GameEntity master = _contexts.game.Find<EntityIdComponent>(modifier.masterCharacterEntityId);
        _deltaTime = master.Has<ActiveCharacterComponent>() ? playTime : time;
        const bool mayHold = master && !master.Has<DeadComponent>() && !entity.Has<ToDeleteComponent>();
        const bool holds = mayHold && CheckCondition(entity, master);
        if (modifier.isActive && (!holds || FiresAnew(entity))) {
            RemoveBuffEffect(_contexts, std::exchange(modifier.buffId, EntityId::None));
            modifier.isActive = false;
        }
        if (holds && !modifier.isActive) Activate(entity, master);
        if (entity.Has<TriggerProgressComponent>())
            entity.Get<TriggerProgressComponent>().progress = GetTriggerProgress(entity);
    }
}

void TriggerBaseSystem::Activate(ModifiersEntity modifier, GameEntity master) {
    modifier.Get<ModifierComponent>().isActive = true; // also when the buff can't be made: the error comes once
    try {
        const ModifiersEntity buff = CreateBuffEntity(
            _contexts, *_contexts.singleton.services().reference, modifier, master.Get<EntityIdComponent>().id);
        if (buff.Has<TriggerParticipantsComponent>())
            buff.Get<TriggerParticipantsComponent>().participants = ProvideParticipants(modifier, master);
    } catch (const Exception& error) {
        ReportFaultyModifier(modifier.Get<ModifierComponent>().modifierRef, error);
    }
}

} // namespace Gameplay::ECS::Systems
