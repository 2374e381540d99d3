#include "Combat/Buffs/Modifiers.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/RoomEvents.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Hero/Revive/IReviveAvailability.h"

namespace Gameplay::ECS::Systems {

namespace {

// Plays the player's death, waits for his choice of a revive, and then revives him or ends the room as lost. While a
// revive is on offer, the time of the match stands still.
class UpdatePlayerDeathReviveSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        // An answer counts only in the pass in which it comes, so that none is left for the next death.
        Ref<ReviveRef> chosen;
        for (const EventsEntity choice : _choices) {
            if (!chosen) chosen = choice.Get<ProcessReviveEventComponent>().reviveRef;
            choice.Set<ToDeleteComponent>(true);
        }
        if (_players.Count() != 1) return;
        const GameEntity player = _players.Single();
        if (!player.Has<PlayerDeathReviveProcessComponent>()) {
            // A buff on his maximum that has not come again in this room must not kill him at the door.
            float& health = player.Get<HealthComponent>().health;
            if (_contexts.singleton.uniqueEntity().Has<ZeroFrameComponent>()) health = std::max(health, 1.f);
            if (health > 0) return;
            StartDeath(player);
        }
        Advance(player, chosen);
    }

private:
    Components::ServiceLocatorComponent& Services() const { return _contexts.singleton.services(); }
    float Now() const { return _contexts.game.Get<TimeComponent>().time; }
    void Show(GameEntity player, DeathReviveViewState state) const {
        player.Replace<PlayerDeathReviveViewStateComponent>(state, false, Now());
    }

    void StartDeath(GameEntity player) const {
        player.Replace<PlayerDeathReviveProcessComponent>(
            DeathReviveState::PlayingDeath, Now() + Services().gameplayCommonRef->deathAnimDuration);
        Show(player, DeathReviveViewState::PlayingDeath);
    }

    void Advance(GameEntity player, Ref<ReviveRef> chosen) const {
        auto& process = player.Get<PlayerDeathReviveProcessComponent>();
        const bool isDue = Now() >= process.stateChangeTime;
        switch (process.state) {
        case DeathReviveState::PlayingDeath:
            if (!isDue || IsHordeEventWon(_contexts.singleton)) return;
            if (!CanRevive(player)) return EndWithoutRevive(player);
            process = {DeathReviveState::ReviveWait, std::numeric_limits<float>::max()};
            player.Replace<TimeScalingComponent>(0.f);
            return Show(player, DeathReviveViewState::ReviveWait);
        case DeathReviveState::ReviveWait:
            if (!chosen && _cancellations.IsEmpty()) return;
            player.Remove<TimeScalingComponent>();
            return chosen ? StartRevive(player, chosen) : EndWithoutRevive(player);
        case DeathReviveState::PlayingRevive:
            if (!isDue || !process.enemiesWasKilled || !process.playerHealthWasUpdated) return;
            // Without the process, the death check would kill a player who has fallen again, and nothing end the room.
            if (player.Get<HealthComponent>().health <= 0) return StartDeath(player);
            player.Remove<PlayerDeathReviveProcessComponent>();
            return Show(player, DeathReviveViewState::ReviveComplete);
        }
    }

    bool CanRevive(GameEntity player) const {
        if (player.Has<ReviveProhibitedComponent>() || !_contexts.singleton.options().reviveData.reviveIsAvailable)
            return false;
        const auto availability = Services().TryResolve<IReviveAvailability>();
        return availability && availability->IsReviveAvailable(_contexts);
    }

    void StartRevive(GameEntity player, Ref<ReviveRef> revive) const {
        player.Get<PlayerDeathReviveProcessComponent>() = {
            DeathReviveState::PlayingRevive, Now() + Services().gameplayCommonRef->reviveAnimDuration};
        CreateEvent<KillEnemiesInRadiusEventComponent>(_contexts.events, GetPosition(player), revive->deathRadius);
        CreateEvent<SetPlayerHealthPercentageEventComponent>(_contexts.events, revive->healthPercentage);
        for (const Ref<ModifierRef> modifier : revive->modifiers)
            CreateModifierEntity(_contexts.modifiers, modifier, player);
        _contexts.singleton.runData().SetReviveUsed(revive);
        if (Services().events.onReviveUsed) Services().events.onReviveUsed();
        Show(player, DeathReviveViewState::PlayingRevive);
    }

    void EndWithoutRevive(GameEntity player) const {
        player.Remove<PlayerDeathReviveProcessComponent>();
        // The death check follows. A heal that has landed meanwhile must not save him from it.
        float& health = player.Get<HealthComponent>().health;
        health = std::min(health, 0.f);
        Show(player, DeathReviveViewState::Death);
        CreateRequestMatchEndEventEntity(_contexts.events, RoomEndReasonTypes::Lose);
    }

    const GameGroup _players =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, ActiveCharacterComponent, HealthComponent, TransformComponent>,
                NoneOf<DeadComponent>>();
    const EventsGroup _choices = _contexts.events.GetGroup<AllOf<ProcessReviveEventComponent>>();
    const EventsGroup _cancellations =
        _contexts.events.GetGroup<AllOf<PlayerReviveCancelledEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<UpdatePlayerDeathReviveSystem> updatePlayerDeathReviveSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
