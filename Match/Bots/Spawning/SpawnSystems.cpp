#include "Bots/Mind/BotHelpers.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Core/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Navigation/Navigation.h"
#include "Physics/CharacterController.h"
#include "Physics/Contacts.h"
#include "Records/Bots.h"

namespace Gameplay::ECS::Systems {

namespace {

float GetBotSizeScale(Contexts& contexts) {
    return contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().botSizeScale;
}

// Runs the spawners of summoning bots: on their timers, or once at their deaths.
class UpdateSpawnerSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (AreBotMindsOff(_contexts.singleton)) return;
        for (const GameEntity owner : _spawners) {
            if (!owner.Has<StunnedComponent>() && !owner.Get<SpawnerComponent>().spawnStopped) Update(owner);
            if (owner.Has<DeadComponent>())
                owner.Remove<SpawnerComponent>();
            else
                owner.Get<SpawnerComponent>().spawnStopped = _players.IsEmpty();
        }
    }

private:
    void Update(GameEntity owner) {
        auto& spawner = owner.Get<SpawnerComponent>();
        const SpawnParamsRef& params = *spawner.spawnParamsRef;
        spawner.delayTimer -= GetBotDeltaTime(_contexts.game, owner);
        spawner.spawnsLimitReached = IsLimitReached(owner, params);
        if (spawner.spawnsLimitReached) return;
        if (owner.Has<DeadComponent>()) {
            if (!spawner.spawnAllOnDeath) return params.spawnUponDeath ? SpawnRandom(owner) : void();
            for (const auto& [assembly, count] : params.spawnId)
                for (int32_t i = 1; i <= count; i++) SpawnBatch(owner, assembly);
        } else if (!spawner.spawnAllOnDeath) {
            if (spawner.delayTimer <= spawner.delay && !std::exchange(spawner.animationStarted, true))
                PlaySummoning(owner);
            if (spawner.delayTimer <= 0) SpawnRandom(owner);
        }
    }

    bool IsLimitReached(GameEntity owner, const SpawnParamsRef& params) const {
        int32_t own = 0;
        if (auto* spawned = FindComponent<SpawnedBotIdsComponent>(owner)) {
            spawned->spawnedBotIds.RemoveIf([&](EntityId id) {
                const GameEntity bot = _contexts.game.Find<EntityIdComponent>(id);
                return !bot || bot.Has<DeadComponent>();
            });
            own = spawned->spawnedBotIds.Count();
        }
        return (params.spawnLimitAll != 0 && _bots.Count() >= params.spawnLimitAll) ||
               (params.spawnLimitByThis != 0 && own >= params.spawnLimitByThis) ||
               _bots.Count() >= _contexts.singleton.services().gameplayCommonRef->nonPlayerCharactersCountLimit;
    }

    static void PlaySummoning(GameEntity owner) {
        if (auto* animation = FindHeld(owner, &SummonerAnimationComponent::summonerAnimation))
            animation->PlaySpawnBot();
        if (auto* animation = FindHeld(owner, &FlyingMenaceAnimationComponent::flyingMenaceAnimation))
            animation->PlaySpawnAttack();
    }

    void SpawnRandom(GameEntity owner) {
        auto& spawner = owner.Get<SpawnerComponent>();
        spawner.delayTimer = spawner.cooldown;
        spawner.animationStarted = false;
        float remaining = spawner.fullSpawnWeight * _contexts.singleton.services().random->Value();
        for (const auto& [assembly, weight] : spawner.spawnParamsRef->spawnId)
            if ((remaining -= weight) <= 0) return SpawnBatch(owner, assembly);
    }

    void SpawnBatch(GameEntity owner, Ref<BotAssemblyRef> assembly) {
        const SpawnParamsRef& params = *owner.Get<SpawnerComponent>().spawnParamsRef;
        for (int32_t i = 0; i < owner.Get<SpawnerComponent>().botsPerSpawn; i++) {
            const std::optional<Vector3> position = FindPosition(owner, params, *assembly->prototype, i);
            if (!position) continue;
            const GameEntity bot = SpawnBot(_contexts, {.botAssemblyRef = assembly,
                                                           .spawnPosition = *position,
                                                           .spawnScale = GetBotSizeScale(_contexts),
                                                           .playFX = params.playAppearanceAnimation,
                                                           .skipEmergence = params.skipEmergence,
                                                           .repeatable = true});
            if (!bot) continue;
            auto *young = FindHeld(bot, &CharacterControllerComponent::controller),
                 *parent = FindHeld(owner, &CharacterControllerComponent::controller);
            if (young && parent) Physics::IgnoreCollision(*young, *parent);
            if (!owner.Has<SpawnedBotIdsComponent>()) owner.Add<SpawnedBotIdsComponent>();
            owner.Get<SpawnedBotIdsComponent>().spawnedBotIds.Add(bot.Get<EntityIdComponent>().id);
            owner.Get<SpawnerComponent>().spawnedCount++;
        }
    }

    std::optional<Vector3> FindPosition(
        GameEntity owner, const SpawnParamsRef& params, const BotPrototypeRef& prototype, int32_t index) const {
        constexpr int32_t tries = 10;
        if (auto* animation = FindHeld(owner, &TheThingAnimationComponent::theThingAnimation))
            return animation->GetSpawnPosition(index);
        if (const SceneObject* point = FindHeld(owner, &SpawnPointComponent::spawnPoint))
            return point->transform.position();
        const Vector3 center = GetPosition(owner);
        if (params.spawnMinRadius < 1 && params.spawnMaxRadius <= 0) return center;
        IRandomHelper& random = *_contexts.singleton.services().random;
        const int32_t areaMask = GetBotNavMeshAreaProperties(prototype).areaMask;
        for (int32_t i = 0; i < tries; i++) {
            const Vector3 candidate =
                center + random.GetOnUnitCircle(random.GetRange(params.spawnMinRadius, params.spawnMaxRadius));
            const std::optional<Vector3> point = Navigation::Sample(candidate, 0.5f, areaMask);
            if (point && Navigation::FindPath(center, *point, areaMask).IsComplete()) return candidate;
        }
        return std::nullopt;
    }

    const GameGroup _spawners = _contexts.game.GetGroup<AllOf<CharacterComponent, SpawnerComponent>>();
    const GameGroup _bots =
        _contexts.game.GetGroup<AllOf<CharacterComponent, BotComponent>, NoneOf<DeadComponent, StaticBotComponent>>();
    const GameGroup _players =
        _contexts.game
            .GetGroup<AllOf<ActiveCharacterComponent>, NoneOf<DeadComponent, PlayerDeathReviveProcessComponent>>();
};
const MatchSystem<UpdateSpawnerSystem> updateSpawnerSystem;

// Requests the next of a dying scorpion's young at each spawn event of her animation.
class UpdateSpawnSequenceSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity boss : _bosses) {
            IScorpView& view = *boss.Get<ScorpViewComponent>().scorpView;
            auto& sequence = boss.Get<SpawnSequenceComponent>();
            const Ref<BotAssemblyRef> next = FindNext(sequence);
            // Her young may fall beside her body, and no death counts as that of the last boss while she has a
            // sequence.
            if (!next) boss.Remove<SpawnSequenceComponent>();
            if (!next || !view.WasSpawnTriggered()) continue;
            sequence.spawnedCount++;
            CreateEvent<SpawnBotEventComponent>(
                _contexts.events, SpawnBotEventComponent{.botAssemblyRef = next,
                                      .spawnPosition = sequence.spawnPosition,
                                      .spawnRotation = sequence.spawnRotation,
                                      .spawnScale = GetBotSizeScale(_contexts),
                                      .shieldRef = sequence.spawnParamsRef->elementalShieldRef,
                                      .spawnFxParent = view.rootBone(),
                                      .spawnFxName = sequence.spawnParamsRef->spawnFxName})
                .Add<ParentBossCharacterComponent>(boss.Get<EntityIdComponent>().id);
        }
    }

private:
    static Ref<BotAssemblyRef> FindNext(const SpawnSequenceComponent& sequence) {
        int32_t index = 0;
        for (const auto& [assembly, weight] : sequence.spawnParamsRef->spawnId)
            if (!Approximately(weight, 0) && index++ == sequence.spawnedCount) return assembly;
        return nullptr;
    }

    const GameGroup _bosses = _contexts.game.GetGroup<AllOf<ScorpViewComponent, SpawnSequenceComponent>>();
};
const MatchSystem<UpdateSpawnSequenceSystem> updateSpawnSequenceSystem;

// Creates the bots that events ask for, unless the room's fight is over.
class AdditionalSpawnBotSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _requests) {
            if (IsScenarioCompleteOrReadyToComplete(_contexts.singleton)) return;
            const auto& request = event.Get<SpawnBotEventComponent>();
            const GameEntity bot = SpawnBot(_contexts, request);
            if (!bot) continue;
            bot.Set<ResurrectedBotComponent>(request.isResurrected);
            if (event.Has<ParentBossCharacterComponent>())
                bot.Add<ParentBossCharacterComponent>(
                    event.Get<ParentBossCharacterComponent>().parentEntityCharacterId);
            VfxEntityFactory(_contexts.vfx).Play(request.spawnFxName, {}, request.spawnFxParent);
        }
    }

private:
    const EventsGroup _requests = _contexts.events.GetGroup<AllOf<SpawnBotEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<AdditionalSpawnBotSystem> additionalSpawnBotSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
