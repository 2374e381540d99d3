#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Buffs/CharacterBuffs.h"
#include "Core/Characters.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Characters.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Modifiers.h"

namespace Gameplay::ECS::Systems {

namespace {

// Changes the speed that has been found for this pass.
class MoveSpeedBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _characters)
            character.Get<CharacterMoveSpeedComponent>().currentMoveSpeed *= FactorOf(character);
    }

private:
    float FactorOf(GameEntity character) const {
        const EntityId id = character.Get<EntityIdComponent>().id;
        float sum = 1;
        _changes.ForEach(id, [&](const MoveSpeedChangeBuffComponent& buff, ModifiersEntity entity) {
            sum += buff.moveSpeedCoef;
            if (std::exchange(entity.Get<BuffComponent>().justAdded, false))
                CreatePlaySfx(
                    _contexts.sfx, entity.Get<BuffComponent>().modifierRef->sfxName.id, GetPosition(character));
        });
        float factor = std::max(sum, 0.f);
        Map<String, float> strongest; // only one buff of a tag counts
        _factors.ForEach(id, [&](const MoveSpeedFactorBuffComponent& buff) {
            if (buff.tag.IsNullOrEmpty()) {
                factor *= 1 + buff.moveSpeedMultiplier;
                return;
            }
            float& multiplier = strongest.GetOrAdd(buff.tag);
            if (std::abs(buff.moveSpeedMultiplier) > std::abs(multiplier)) multiplier = buff.moveSpeedMultiplier;
        });
        for (const auto& [tag, multiplier] : strongest) factor *= 1 + multiplier;
        return factor;
    }

    const GameGroup _characters =
        _contexts.game.GetGroup<AllOf<CharacterComponent, CharacterMoveSpeedComponent, EntityIdComponent>,
            NoneOf<DeadComponent>>();
    const CharacterBuffs<MoveSpeedChangeBuffComponent> _changes{_contexts};
    const CharacterBuffs<MoveSpeedFactorBuffComponent> _factors{_contexts};
};
const MatchSystem<MoveSpeedBuffSystem> moveSpeedBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
