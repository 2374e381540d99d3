#include "Combat/Skills/StartAndEndSkillSystem.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Projectiles.h"

namespace Gameplay::ECS::Systems {

namespace {

// Requests a throw. The hero takes no weapon from the floor until it is over.
class StartAndEndGrenadeSkillSystem final : public StartAndEndSkillSystem<GrenadeSkillRef> {
public:
    using StartAndEndSkillSystem::StartAndEndSkillSystem;

private:
    void Start(GameEntity character, Ref<GrenadeSkillRef>) override {
        CreateEvent<StartGrenadeThrowEventComponent>(_contexts.events, character.Get<EntityIdComponent>().id);
        character.Set<TakingDropDisabledComponent>(true);
    }
    bool IsRunning(GameEntity character, SkillComponent&) override {
        return character.Has<ProjectileClient1PThrowingComponent>();
    }
    void End(GameEntity character) override { character.Set<TakingDropDisabledComponent>(false); }
};
const MatchSystem<StartAndEndGrenadeSkillSystem> startAndEndGrenadeSkillSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
