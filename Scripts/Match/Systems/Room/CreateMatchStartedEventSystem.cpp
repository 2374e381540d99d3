/*
 * Creates a match-started event on each run that finds ZeroFrameComponent on the singleton entity.
 * Nothing here remembers an earlier event, so a single one depends on the component being gone by
 * the next run.
 */
#include "Match/Components/RoomEvents.h"
#include "Match/Components/Singleton.h"
#include "Match/Events/CreateEvent.h"
#include "Match/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct CreateMatchStartedEventSystem final : System {
    explicit CreateMatchStartedEventSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        if (_contexts.singleton.uniqueEntity().Has<ZeroFrameComponent>())
            CreateEvent<MatchStartedEventComponent>(_contexts.events);
    }

private:
    Contexts& _contexts;
};
const MatchSystem<CreateMatchStartedEventSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
