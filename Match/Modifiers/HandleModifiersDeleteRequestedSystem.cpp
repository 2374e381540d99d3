#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Modifiers whose end was requested are deleted in this pass.
struct HandleModifiersDeleteRequestedSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const ModifiersEntity modifier : _requested) {
            modifier.Set<DeleteRequestedComponent>(false);
            modifier.Set<ToDeleteComponent>(true);
        }
    }

private:
    const ModifiersGroup _requested = _contexts.modifiers.GetGroup<AllOf<DeleteRequestedComponent>>();
};
const MatchSystem<HandleModifiersDeleteRequestedSystem> handleModifiersDeleteRequestedSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
