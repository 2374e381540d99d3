/*
 * Handles each stun event once, when it is added. A sphere around the flash collects body parts,
 * each part is traced to its character, and a character with at least one part in view is stunned
 * for the duration of the flash.
 */
#include "Match/Characters/CharacterBody.h"
#include "Match/Characters/StunAndSlowdown.h"
#include "Match/Components/Characters.h"
#include "Match/Components/DamageEvents.h"
#include "Match/Components/Entities.h"
#include "Match/MatchSystem.h"
#include "Physics/Casts.h"
#include "Utils/Gameplay/LayerConsts.h"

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
            // One character can have several parts in the sphere; the set keeps it from being
            // stunned once per part. It is new for each event, so two flashes can both affect the
            // same character.
            Set<GameEntity> stunned;
            for (const Collider* part :
                Physics::OverlapSphere(flash.position, flash.radius, Common::LayerConsts::BodyPartsMask)) {
                const GameEntity character = GetCharacterEntityFromRootGameObject(_contexts.game, part->Object());
                // Adding comes last on purpose: a hidden part must not enter its character in the
                // set, or a visible part found later would be ignored.
                if (character && !IsHidden(part->Object(), flash.position) && stunned.Add(character))
                    TryStunCharacter(_contexts, character, flash.duration);
            }
        }
    }

private:
    Contexts& _contexts;
};
const MatchSystem<Handle_StunInvokeEventSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
