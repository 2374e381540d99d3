#include "Combat/Characters/CharacterBody.h"
#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"
#include "Physics/Casts.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

// A flash stuns all bots that see it.
struct Handle_StunInvokeEventSystem final : ReactiveSystem<EventsContext> {
    explicit Handle_StunInvokeEventSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<StunInvokeEventComponent>>().Added()}), _contexts(contexts) {}

    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events) {
            event.Set<ToDeleteComponent>(true);
            const auto& flash = event.Get<StunInvokeEventComponent>();
            Set<GameEntity> stunned;
            for (const Collider* part :
                Physics::OverlapSphere(flash.position, flash.radius, Common::LayerConsts::BodyPartsMask)) {
                const GameEntity character = GetCharacterEntityFromRootGameObject(_contexts.game, part->Object());
                if (character && !IsHidden(part->Object(), flash.position) && stunned.Add(character))
                    TryStunCharacter(_contexts, character, flash.duration);
            }
        }
    }

private:
    Contexts& _contexts;
};
const MatchSystem<Handle_StunInvokeEventSystem> handle_StunInvokeEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
