#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// No buff stays without its modifier.
struct BuffCleanupSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const ModifiersEntity entity : _deleted) {
            auto& modifier = entity.Get<ModifierComponent>();
            RemoveBuffEffect(_contexts, std::exchange(modifier.buffId, EntityId::None));
            modifier.isActive = false;
        }
    }

private:
    const ModifiersGroup _deleted = _contexts.modifiers.GetGroup<AllOf<ModifierComponent, ToDeleteComponent>>();
};
const MatchSystem<BuffCleanupSystem> buffCleanupSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
