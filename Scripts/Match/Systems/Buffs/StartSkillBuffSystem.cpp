/*
 * When the buff begins, sends a start event for each listed skill that can be used, on behalf of
 * the character recorded as the source of the buff.
 */
#include "Match/Components/ActionEvents.h"
#include "Match/Components/SkillBuffs.h"
#include "Match/Events/CreateEvent.h"
#include "Match/Modifiers/BuffSystem.h"
#include "Match/Skills/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

// Free of charge.
struct StartSkillBuffSystem final : BuffSystem<SkillStartBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const SkillStartBuffComponent& buff) override {
        // The order of the tests matters: UseCharge is not called for an unavailable skill, and
        // the event follows only if both succeed.
        for (const Ref<SkillRef> skill : buff.skillRefs)
            if (IsSkillAvailable(_contexts.game, skill, true) && UseCharge(_contexts.game, skill, true))
                CreateEvent<StartSkillEventComponent>(
                    _contexts.events, entity.Get<BuffComponent>().sourceEntityCharacterId, skill);
    }
};
const MatchSystem<StartSkillBuffSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
