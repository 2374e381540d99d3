#pragma once
#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/MatchSystem.h"

// What the systems of buffs have in common.
namespace Gameplay::ECS::Systems {

// A buff of one kind does something once, when it begins.
template<class Buff> class BuffSystem : public GameplaySystem {
public:
    explicit BuffSystem(Contexts& contexts)
        : GameplaySystem(contexts), _buffs(contexts.modifiers.GetGroup<AllOf<Buff, BuffComponent>>()) {}

    void Execute() override {
        for (const ModifiersEntity entity : _buffs) {
            if (!std::exchange(entity.Get<BuffComponent>().justAdded, false)) continue;
            try {
                if constexpr (std::is_empty_v<Buff>)
                    Begin(entity, Buff());
                else
                    Begin(entity, entity.Get<Buff>());
            } catch (const Exception& error) {
                ReportFaultyModifier(entity.Get<BuffComponent>().modifierRef, error);
            }
        }
    }

protected:
    virtual void Begin(ModifiersEntity entity, const Buff& buff) = 0;

    // Returns the character that the modifier belongs to; none when the character is gone.
    GameEntity Owner(ModifiersEntity entity) const {
        return _contexts.game.Find<EntityIdComponent>(entity.Get<BuffComponent>().sourceEntityCharacterId);
    }

    const ModifiersGroup _buffs;
};

// A buff of one kind changes something, and takes the change back when it ends.
template<class Buff> class ReversibleBuffSystem : public BuffSystem<Buff> {
public:
    using BuffSystem<Buff>::BuffSystem;

    void Execute() final {
        BuffSystem<Buff>::Execute();
        for (const ModifiersEntity entity : this->_buffs)
            if (entity.template Has<ToDeleteComponent>()) Change(entity.template Get<Buff>(), -1);
    }

protected:
    // The sign is 1 for the change and -1 for its opposite.
    virtual void Change(const Buff& buff, int32_t sign) = 0;

private:
    void Begin(ModifiersEntity, const Buff& buff) final { Change(buff, 1); }
};

} // namespace Gameplay::ECS::Systems
