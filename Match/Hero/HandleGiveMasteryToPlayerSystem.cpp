#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/RoomEvents.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"

namespace Gameplay::ECS::Systems {

namespace {

// Mastery earns levels, and each level a new ability.
class HandleGiveMasteryToPlayerSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _gifts) Give(event.Get<GiveMasterToPlayerEventComponent>().masteryAmount);
        for (int32_t i = _levelUps.Count(); i > 0; i--) CreateShowSelectAbilityDialogEventEntity(_contexts.events);
    }

private:
    void Give(int32_t amount) {
        const GameEntity player = GetActiveCharacter(_contexts.game);
        RunDataManager& run = *_contexts.singleton.uniqueEntity().Get<RunDataComponent>().runData;
        int32_t level = run.currentMasteryLevel();
        run.totalMastery += amount;
        if (!player) return;
        // The dialog waits until the player has seen what he got.
        const float time = _contexts.game.Get<TimeComponent>().time +
                           _contexts.singleton.services().gameplayCommonRef->delayBeforeSelectAbilityDialogAppears;
        while (level < run.currentMasteryLevel())
            CreateDelayedEvent<LevelUpEventComponent>(
                _contexts.events, time, ++level, player.Get<EntityIdComponent>().id);
    }

    const EventsGroup _gifts =
        _contexts.events.GetGroup<AllOf<GiveMasterToPlayerEventComponent>, NoneOf<InactiveComponent>>();
    const EventsGroup _levelUps = _contexts.events.GetGroup<AllOf<LevelUpEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<HandleGiveMasteryToPlayerSystem> handleGiveMasteryToPlayerSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
