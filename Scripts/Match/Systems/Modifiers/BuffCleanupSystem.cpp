/*
 * Takes the buff effect off modifiers that are marked for deletion, and marks them inactive while
 * the entity still exists.
 */
#include "Match/Components/Entities.h"
#include "Match/Components/Modifiers.h"
#include "Match/MatchSystem.h"
#include "Match/Modifiers/Modifiers.h"

namespace Gameplay::ECS::Systems {

namespace {

// No buff stays without its modifier.
struct BuffCleanupSystem final : System {
    explicit BuffCleanupSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const ModifiersEntity entity : _deleted) {
            auto& modifier = entity.Get<ModifierComponent>();
            // The id becomes None as it is read, so a modifier that is still here on a later run
            // doesn't hand over the same buff again.
            RemoveBuffEffect(_contexts, std::exchange(modifier.buffId, EntityId::None));
            modifier.isActive = false;
        }
    }

private:
    Contexts& _contexts;
    const ModifiersGroup _deleted = _contexts.modifiers.GetGroup<AllOf<ModifierComponent, ToDeleteComponent>>();
};
const MatchSystem<BuffCleanupSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
