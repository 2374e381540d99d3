/*
 * When the buff begins, sends one heal event worth a share of the owner's maximum health;
 * ApplyHealSystem turns it into health.
 */
#include "Match/Components/CharacterBuffs.h"
#include "Match/Components/Characters.h"
#include "Match/Components/Player.h"
#include "Match/Events/DamageEvents.h"
#include "Match/Modifiers/BuffSystem.h"
#include "Records/Modifiers.h"

namespace Gameplay::ECS::Systems {

namespace {

struct HealBuffSystem final : BuffSystem<HealBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const HealBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        // This also guards the read of maxHealth below.
        if (!owner.Has<HealthComponent>() || owner.Has<ReviveProhibitedComponent>()) return;
        const auto& [ownerId, justAdded, record] = entity.Get<BuffComponent>();
        // With a maxHealth of 200 and a healCoef of 0.25 the event carries 50 points. The last
        // argument makes it not modifiable, so ModifyHealSystem leaves it alone.
        CreateHealEvent(_contexts.events, ownerId, owner.Get<HealthComponent>().maxHealth * buff.healCoef,
            record->hudVFXName, record->sfxName, false);
    }
};
const MatchSystem<HealBuffSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
