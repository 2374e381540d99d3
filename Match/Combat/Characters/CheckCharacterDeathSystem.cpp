#include "Combat/Buffs/Modifiers.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/DamageEvents.h"
#include "Core/IMind.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Physics/CharacterController.h"
#include "Records/Bots.h"
#include "Records/Damage.h"

namespace Gameplay::ECS::Systems {

namespace {

// A character with no health left is dead, except a player who is about to be revived. With the last boss all bots die.
class CheckCharacterDeathSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _characters) {
            if (character.Get<HealthComponent>().health > 0 || character.Has<PlayerDeathReviveProcessComponent>())
                continue;
            character.Set<DeadComponent>(true);
            _contexts.singleton.uniqueEntity().Replace<LastDeathPositionComponent>(GetPosition(character));
            ShutDown(character);
            CountKill(character);
            if (!character.Has<BossCharacterComponent>()) continue;
            CreateEvent<BossDeadEventComponent>(_contexts.events, character.Get<EntityIdComponent>().id);
            if (_bosses.IsEmpty()) KillAllBots();
        }
    }

private:
    void ShutDown(GameEntity character) {
        if (character.Has<BotMindComponent>()) character.Get<BotMindComponent>().mind->OnDead();
        if (character.Has<BotMindAgentComponent>())
            if (EngineObject* tree = character.Get<BotMindAgentComponent>().behaviourTreeOwner.Object())
                static_cast<Component*>(tree)->enabled(false);
        if (character.Has<BuffedBotComponent>()) ClearBuffedBot(_contexts.modifiers, character);
        if (character.Has<CharacterControllerComponent>())
            if (const auto& capsule = character.Get<CharacterControllerComponent>().controller) capsule->enabled(false);
        RemoveAllModifierForCharacter(_contexts.modifiers, character.Get<EntityIdComponent>().id);
    }

    void CountKill(GameEntity character) {
        RunDataManager& run = _contexts.singleton.runData();
        if (character.Has<EnemyComponent>() && character.Has<BotComponent>()) {
            run.IncEnemiesKilledCount(character.Get<BotComponent>().config->botAssemblyRef);
            if (character.Has<DeathInfoComponent>() &&
                character.Get<DeathInfoComponent>().hitEffectType == HitEffectType::Head)
                run.IncEnemiesKilledWithHeadshot();
        }
        if (character.Has<BossCharacterComponent>()) run.IncBossesKilledCount();
    }

    void KillAllBots() {
        const GameEntity player = GetActiveCharacter(_contexts.game);
        if (!player || player.Has<DeadComponent>()) return;
        const List<Ref<DamageTagRef>> noTags;
        for (const GameEntity bot : _bots)
            CreateDamageEventEntity(_contexts, player.Get<EntityIdComponent>().id, bot.Get<EntityIdComponent>().id,
                noTags, nullptr, _contexts.singleton.services().gameplayCommonRef->fullHealthDamageRef,
                HitDescriptor{
                    .hitPosition = GetPosition(bot), .invokerPosition = GetPosition(bot), .type = HitEffectType::Body},
                {}, EventLife::NextPass);
    }

    const GameGroup _characters = _contexts.game.GetGroup<AllOf<CharacterComponent, HealthComponent, EntityIdComponent>,
        NoneOf<DeadComponent, EmergingComponent>>();
    const GameGroup _bosses = _contexts.game.GetGroup<AllOf<BossCharacterComponent>, NoneOf<DeadComponent>>();
    const GameGroup _bots =
        _contexts.game.GetGroup<AllOf<BotComponent, EntityIdComponent>, NoneOf<DeadComponent, StaticBotComponent>>();
};
const MatchSystem<CheckCharacterDeathSystem> checkCharacterDeathSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
