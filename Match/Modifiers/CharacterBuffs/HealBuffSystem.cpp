#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Events/DamageEvents.h"
#include "Records/Modifiers.h"

namespace Gameplay::ECS::Systems {

namespace {

struct HealBuffSystem final : BuffSystem<HealBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const HealBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner.Has<HealthComponent>() || owner.Has<ReviveProhibitedComponent>()) return;
        const auto& [ownerId, justAdded, record] = entity.Get<BuffComponent>();
        CreateHealEvent(_contexts.events, ownerId, owner.Get<HealthComponent>().maxHealth * buff.healCoef,
            record->hudVFXName, record->sfxName, false);
    }
};
const MatchSystem<HealBuffSystem> healBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
