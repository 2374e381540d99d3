#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct InstantReloadBuffSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const ModifiersEntity buff : _buffs) {
            const EntityId ownerId = buff.Get<BuffComponent>().sourceEntityCharacterId;
            if (const GameEntity owner = _contexts.game.Find<EntityIdComponent>(ownerId))
                owner.Set<WeaponInstantReloadComponent>(HasLastingBuff(ownerId));
        }
    }

private:
    bool HasLastingBuff(EntityId characterId) const {
        for (const ModifiersEntity buff : _buffs)
            if (buff.Get<BuffComponent>().sourceEntityCharacterId == characterId && !buff.Has<ToDeleteComponent>())
                return true;
        return false;
    }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<InstantReloadBuffComponent, BuffComponent>>();
};
const MatchSystem<InstantReloadBuffSystem> instantReloadBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
