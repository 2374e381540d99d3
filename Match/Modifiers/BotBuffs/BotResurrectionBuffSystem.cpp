#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Some killed bots come back, as soon as they have finished exploding.
class BotResurrectionBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity respawn : _respawns) TrySpawn(respawn);
        if (_buffs.IsEmpty()) return;
        for (const EventsEntity event : _kills) {
            const auto& kill = event.Get<KillEventComponent>();
            const GameEntity bot = _contexts.game.Find<EntityIdComponent>(kill.targetId);
            if (bot.Has<BotComponent>() && !bot.Has<ActiveCharacterComponent>() &&
                IsToComeBack(bot, kill.hitEffectType))
                CreateRespawnBotEntity(bot);
        }
    }

private:
    bool IsToComeBack(GameEntity bot, HitEffectType hit) const {
        return _buffs.Any([&](ModifiersEntity entity) {
            const auto& buff = entity.Get<BotResurrectionBuffComponent>();
            if (!IsBotCategoriesFit(bot, buff.botCategoryRefs)) return false;
            float chance = hit == HitEffectType::Head ? buff.chanceHeadCoef : buff.chanceCoef;
            if (bot.Has<ResurrectedBotComponent>()) chance *= buff.respawnChanceCoef;
            return chance > 0 && chance > _contexts.singleton.services().random->Value();
        });
    }

    static Quaternion RotationOf(GameEntity bot) {
        const SceneObject* object =
            bot.Has<TransformComponent>() ? bot.Get<TransformComponent>().transform.Get() : nullptr;
        return object ? object->transform.rotation() : Quaternion();
    }

    void CreateRespawnBotEntity(GameEntity bot) {
        const auto& [config, prefabName] = bot.Get<BotComponent>();
        const GameEntity respawn = _contexts.game.CreateEntity();
        respawn.Add<BotSpawnDataComponent>(
            bot.Has<BotSpawnDataComponent>() ? bot.Get<BotSpawnDataComponent>() : BotSpawnDataComponent());
        respawn.Add<RespawnBotComponent>(RespawnBotComponent{.botAssemblyRef = config->botAssemblyRef,
            .spawnPosition = GetPosition(bot),
            .spawnRotation = RotationOf(bot),
            .prefabName = prefabName,
            .originEntityCharacterId = bot.Get<EntityIdComponent>().id});
    }

    void TrySpawn(GameEntity respawn) {
        const auto& data = respawn.Get<RespawnBotComponent>();
        const GameEntity bot = _contexts.game.Find<EntityIdComponent>(data.originEntityCharacterId);
        if (bot.Has<DeathExplodingComponent>() && !bot.Has<ToDeleteComponent>()) return;
        respawn.Set<ToDeleteComponent>(true);
        if (!bot) return;
        const auto& [waveId, spawnId, shieldRef, repeatable] = respawn.Get<BotSpawnDataComponent>();
        CreateEvent<SpawnBotEventComponent>(_contexts.events,
            SpawnBotEventComponent{.botAssemblyRef = data.botAssemblyRef,
                .spawnPosition = GetPosition(bot),
                .spawnRotation = RotationOf(bot),
                .spawnScale = _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().botSizeScale,
                .playFX = true,
                .prefabName = data.prefabName,
                .waveId = waveId,
                .spawnId = spawnId,
                .shieldRef = shieldRef,
                .repeatable = repeatable,
                .isResurrected = true});
    }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<BotResurrectionBuffComponent>>();
    const EventsGroup _kills = _contexts.events.GetGroup<AllOf<KillEventComponent>>();
    const GameGroup _respawns = _contexts.game.GetGroup<AllOf<RespawnBotComponent, BotSpawnDataComponent>>();
};
const MatchSystem<BotResurrectionBuffSystem> botResurrectionBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
