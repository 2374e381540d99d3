#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Events/DamageEvents.h"

namespace Gameplay::ECS::Systems {

namespace {

// Starts effects on the owner, or on the characters that made the trigger fire.
struct EotApplyOnBuffSystem final : BuffSystem<EotApplyOnBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const EotApplyOnBuffComponent& buff) override {
        const EntityId ownerId = entity.Get<BuffComponent>().sourceEntityCharacterId;
        if (buff.sourcePosition == SpawnPositionType::Master) return Apply(buff, ownerId, ownerId);
        for (const ParticipantData& participant : entity.Get<TriggerParticipantsComponent>().participants)
            Apply(buff, ownerId, participant.characterId);
    }

private:
    void Apply(const EotApplyOnBuffComponent& buff, EntityId ownerId, EntityId targetId) {
        for (const Ref<EffectOverTimeRef> effect : buff.effectOverTimeRefs)
            CreateEffectOverTimeAddEventEntity(_contexts.events, effect, ownerId, targetId, EventLife::NextPass);
    }
};
const MatchSystem<EotApplyOnBuffSystem> eotApplyOnBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
