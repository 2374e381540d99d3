#pragma once
#include "Core/Components/Entities.h"
#include "Core/Components/Skills.h"
#include "Core/MatchSystem.h"
#include "Records/Skills.h"
#include "Scene/Component.h"

// The first-person hands that a skill shows in place of the weapon. A character without such a view has none.
namespace Gameplay {

void CreateSkillHands(GameEntity character, Ref<ActionHandsRef> hands);
// Returns the hands, or nullptr.
Component* ShowSkillHands(GameEntity character, Ref<ActionHandsRef> hands);
// Shows the weapon again, unless the hands of the dying hero are shown.
void ShowWeaponHands(const GameContext& game, GameEntity character);

// Prepares each skill of one kind when the room begins.
template<std::derived_from<SkillRef> Record> class InitSkillSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Initialize() final {
        for (const GameEntity entity : _contexts.game.GetGroup<AllOf<SkillComponent>>()) {
            const auto& skill = entity.Get<SkillComponent>();
            const Ref<Record> record = skill.skillRef.As<Record>();
            try {
                if (record) Prepare(_contexts.game.Find<EntityIdComponent>(skill.entityCharacterId), *record);
            } catch (const Exception& error) {
                throw InvalidDataException("The skill " + record->id.id + " cannot be prepared: " + error.what());
            }
        }
    }

protected:
    virtual void Prepare(GameEntity character, const Record& record) = 0;
};

} // namespace Gameplay
