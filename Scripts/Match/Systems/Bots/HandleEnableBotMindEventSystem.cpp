/*
 * Turns the minds of bots back on: for each active event it looks up the bot by id and takes
 * BotMindDisabledComponent off it. An id that belongs to no entity is skipped.
 */
#include "Match/Components/ActionEvents.h"
#include "Match/Components/Bots.h"
#include "Match/Components/Entities.h"
#include "Match/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct HandleEnableBotMindEventSystem final : System {
    explicit HandleEnableBotMindEventSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const EventsEntity event : _events)
            if (const GameEntity bot =
                    _contexts.game.Find<EntityIdComponent>(event.Get<EnableBotMindEventComponent>().botCharacterId))
                bot.Set<BotMindDisabledComponent>(false);
    }

private:
    Contexts& _contexts;
    // Events that still carry InactiveComponent are not due yet; they enter this group once
    // HandleInactiveEventsSystem takes it off.
    const EventsGroup _events =
        _contexts.events.GetGroup<AllOf<EnableBotMindEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<HandleEnableBotMindEventSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
