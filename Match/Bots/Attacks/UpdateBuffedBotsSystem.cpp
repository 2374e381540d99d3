#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Bots have the modifiers that another one gives them for as long as that one lives.
class UpdateBuffedBotsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity bot : _buffed) {
            auto& buffed = bot.Get<BuffedBotComponent>();
            const GameEntity buffer = FindLiving(buffed.bufferCharacterId);
            if (!buffer || buffed.toBeRemoved)
                ClearBuffedBot(_contexts.modifiers, bot);
            else if (!buffed.isBuffApplied && !buffer.Has<BotAttackTimer>())
                Apply(buffed, bot);
        }
        for (const GameEntity bot : _chosen)
            if (!FindLiving(bot.Get<ToBeBuffedBotComponent>().bufferCharacterId)) bot.Remove<ToBeBuffedBotComponent>();
    }

private:
    GameEntity FindLiving(EntityId id) const {
        const GameEntity character = _contexts.game.Find<EntityIdComponent>(id);
        return character.Has<DeadComponent>() ? nullptr : character;
    }

    void Apply(BuffedBotComponent& buffed, GameEntity bot) {
        for (const Ref<ModifierRef> record : buffed.modifiers)
            if (record)
                buffed.activeModifiersEntityIds.Add(
                    CreateModifierEntity(_contexts.modifiers, record, bot).Get<EntityIdComponent>().id);
        buffed.isBuffApplied = true;
    }

    const GameGroup _buffed = _contexts.game.GetGroup<AllOf<BuffedBotComponent>, NoneOf<DeadComponent>>();
    const GameGroup _chosen = _contexts.game.GetGroup<AllOf<ToBeBuffedBotComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<UpdateBuffedBotsSystem> updateBuffedBotsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
