#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct HandleEnableBotMindEventSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _events)
            if (const GameEntity bot =
                    _contexts.game.Find<EntityIdComponent>(event.Get<EnableBotMindEventComponent>().botCharacterId))
                bot.Set<BotMindDisabledComponent>(false);
    }

private:
    const EventsGroup _events =
        _contexts.events.GetGroup<AllOf<EnableBotMindEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<HandleEnableBotMindEventSystem> handleEnableBotMindEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
