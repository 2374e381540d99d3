#include "Core/Components/Characters.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Ends the room. When several things ask for it at once, the last one is the reason.
struct HandleRequestMatchEndEventSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        for (const EventsEntity event : _requests) {
            if (!match.Has<MissionCompletedComponent>()) match.Add<MissionCompletedComponent>(false);
            match.Replace<MatchEndRequestedComponent>(HasDiedOfEnrage()
                                                          ? RoomEndReasonTypes::HardEnrage
                                                          : event.Get<RequestMatchEndEventComponent>().roomEndReason);
        }
    }

private:
    bool HasDiedOfEnrage() const {
        const GameEntity player = _players.Single();
        return player.Has<DeathInfoComponent>() && player.Get<DeathInfoComponent>().isHardEnrage;
    }

    const EventsGroup _requests =
        _contexts.events.GetGroup<AllOf<RequestMatchEndEventComponent>, NoneOf<InactiveComponent>>();
    const GameGroup _players = _contexts.game.GetGroup<AllOf<ActiveCharacterComponent>>();
};
const MatchSystem<HandleRequestMatchEndEventSystem> handleRequestMatchEndEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
