#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

// Plays the sound with which a skill starts.
class SkillSfxSystem final : public ReactiveSystem<EventsContext> {
public:
    explicit SkillSfxSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<StartSkillEventComponent>>().Added()}), _contexts(contexts) {}

private:
    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events) {
            const auto& [characterId, skill] = event.Get<StartSkillEventComponent>();
            const GameEntity character = _contexts.game.Find<EntityIdComponent>(characterId);
            if (character && skill && !skill->activationSfx.id.IsNullOrEmpty())
                CreatePlaySfx(_contexts.sfx, skill->activationSfx.id, GetPosition(character));
        }
    }

    Contexts& _contexts;
};
const MatchSystem<SkillSfxSystem> skillSfxSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
