#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Skills/Skills.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Events/CreateEvent.h"

namespace Gameplay::ECS::Systems {

namespace {

// Free of charge.
struct StartSkillBuffSystem final : BuffSystem<SkillStartBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const SkillStartBuffComponent& buff) override {
        for (const Ref<SkillRef> skill : buff.skillRefs)
            if (IsSkillAvailable(_contexts.game, skill, true) && UseCharge(_contexts.game, skill, true))
                CreateEvent<StartSkillEventComponent>(
                    _contexts.events, entity.Get<BuffComponent>().sourceEntityCharacterId, skill);
    }
};
const MatchSystem<StartSkillBuffSystem> startSkillBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
