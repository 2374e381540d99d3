#include "Bots/Mind/BotHelpers.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Bots/Movement/NavMeshLinkInfo.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Lists the links of the level. One that is in use stays so until its jumper is gone and its end is clear.
class UpdateNavMeshLinksSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (!match.Has<NavMeshLinksComponent>()) {
            if (NavMeshLink::All().empty()) return;
            auto& links = match.Add<NavMeshLinksComponent>().navMeshLinks;
            for (NavMeshLink* link : NavMeshLink::All()) links.Add(std::make_shared<NavMeshLinkInfo>(*link));
        }
        for (const auto& info : match.Get<NavMeshLinksComponent>().navMeshLinks) {
            if (!info->link || info->isFree()) continue;
            info->characterOccupant(FindBotAt(info->endPointWorld));
            const GameEntity jumper = _contexts.game.Find<EntityIdComponent>(info->characterJumper());
            if (!jumper || jumper.Has<DeadComponent>()) info->characterJumper({});
        }
    }

private:
    EntityId FindBotAt(Vector3 point) const {
        for (const GameEntity bot : _walkers) {
            const BoidsAgent& agent = *bot.Get<BoidsAgentComponent>().agent;
            if (Distance(agent.position(), point) <= agent.radius()) return bot.Get<EntityIdComponent>().id;
        }
        return {};
    }

    const GameGroup _walkers = _contexts.game.GetGroup<AllOf<BoidsAgentComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<UpdateNavMeshLinksSystem> updateNavMeshLinksSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
