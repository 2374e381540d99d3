#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/BotHelpers.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Core/Characters.h"
#include "Core/IMind.h"
#include "Core/MatchSystem.h"
#include "Physics/CharacterController.h"

namespace Gameplay::ECS::Systems {

namespace {

// Moves a walking bot that has strayed off the navigation mesh back onto it, if the place is free.
class CorrectBoidsAgentMoveSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity bot : _walkers)
            if (!bot.Get<BotMindComponent>().mind->IsAnchorModeEnabled())
                Correct(bot, *bot.Get<BoidsAgentComponent>().agent);
    }

private:
    void Correct(GameEntity bot, const BoidsAgent& agent) const {
        using namespace AI::AIConsts;
        const Vector3 position = agent.position();
        if (Navigation::Sample(position + Vector3{0, 0.5f, 0}, 0.61f, agent.areaMask)) return;
        const std::optional<Vector3> point =
            Navigation::Sample(position, 2 * agent.radius() * NAVMESH_SAMPLE_RADIUS_COEF, agent.areaMask);
        if (!point || SqrDistance(Flattened(*point), Flattened(position)) < ALLOWED_NAVMESH_DISPLACEMENT_SQR) return;
        for (const GameEntity other : _characters)
            if (other != bot && Distance(GetPosition(other), *point) <= agent.radius()) return;
        // The step goes slightly down, so that the controller stays grounded.
        CharacterController& controller = *bot.Get<CharacterControllerComponent>().controller;
        controller.Move(Flattened(*point - position) - Vector3{0, controller.skinWidth, 0});
    }

    GameContext& _game = _contexts.game;
    const GameGroup _walkers = _game.GetGroup<AllOf<BoidsAgentComponent, BotMindComponent>, NoneOf<DeadComponent>>();
    const GameGroup _characters =
        _game.GetGroup<AllOf<CharacterComponent, TransformComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<CorrectBoidsAgentMoveSystem> correctBoidsAgentMoveSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
