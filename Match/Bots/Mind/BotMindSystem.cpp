#include "Bots/Flying/PathAgent.h"
#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Skills.h"
#include "Core/MatchSystem.h"
#include "Diagnostics/Log.h"
#include "Mathematics/RandomHelper.h"
#include "Records/Bots.h"

namespace Gameplay::ECS::Systems {

namespace {

// Tells each mind where the player is, with the delays of its senses, and runs it.
class BotMindSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!_contexts.singleton.uniqueEntity().Has<MatchStarted>()) return;
        const GameEntity player = _players.Count() == 1 ? *_players.begin() : nullptr;
        const bool areMindsOff = AreBotMindsOff(_contexts.singleton);
        for (const GameEntity bot : _bots) {
            AI::Mind* mind = AI::Mind::Of(bot);
            if (!mind) continue;
            try {
                UpdateTarget(*mind, player);
                UpdateSpeed(mind->mc);
                mind->SetStunnedMode(bot.Has<StunnedComponent>());
                if (!areMindsOff && !bot.Has<BotMindDisabledComponent>()) mind->Execute();
            } catch (const std::exception& error) {
                // Faulty data stops this bot only; it can still be killed.
                LOG(Error, "The mind of {0} has failed: {1}", mind->mc.config().botAssemblyRef->id, error.what());
                bot.Set<BotMindDisabledComponent>(true);
                mind->SetAnchorMode(true);
            }
        }
    }

private:
    static void UpdateTarget(AI::Mind& mind, GameEntity player) {
        if (!player) return mind.ResetTargetList();
        if (UpdateIgnoring(mind, player)) return;
        const AI::MindContext& mc = mind.mc;
        const AI::PveBotConfiguration& config = mc.config();
        const Vector3 position = GetTransform(player).position();
        const Vector3 goal = mc.Has<FlyingCharacterComponent>() ? position + AI::AIConsts::FLY_OFFSET_UP : position;
        const auto nextLook = [&] { return mc.random().GetRange(config.moveDelayMin(), config.moveDelayMax()); };
        if (!mc.hasBotTarget())
            mc.botEntity.Add<BotTargetComponent>(BotTargetComponent{.targetId = player.Get<EntityIdComponent>().id,
                .moveSensorPosition = goal,
                .attackSensorPosition = position,
                .realPosition = position,
                .nextMoveSensorCheckDelay = nextLook()});

        BotTargetComponent& target = mc.target();
        target.realPosition = position;
        if (player.Has<InvisibleComponent>()) return;
        if (player.Has<DashComponent>() && !target.targetIsDashing) {
            target.nextMoveSensorCheckDelay = std::max(target.nextMoveSensorCheckDelay, config.dashReactionDelay());
            target.nextAttackSensorCheckDelay = config.dashReactionDelay();
        }
        target.targetIsDashing = player.Has<DashComponent>();

        const float deltaTime = mc.deltaTime();
        if (auto& delay = target.nextAttackSensorCheckDelay; delay && (*delay -= deltaTime) <= 0) delay.reset();
        if (!target.nextAttackSensorCheckDelay) target.attackSensorPosition = position;
        if ((target.nextMoveSensorCheckDelay -= deltaTime) <= 0) {
            target.nextMoveSensorCheckDelay = nextLook();
            target.moveSensorPosition = goal;
        }
    }

    // Returns whether the bot ignores the player. It starts to when he is invisible and it is not busy.
    static bool UpdateIgnoring(AI::Mind& mind, GameEntity player) {
        const AI::MindContext& mc = mind.mc;
        if (!mc.config().canStartIgnore()) return false;
        if (!player.Has<InvisibleComponent>()) {
            mc.botEntity.Set<IgnoringTargetComponent>(false);
            return false;
        }
        if (mc.Has<IgnoringTargetComponent>()) return true;
        if (mind.IsJumping() || mc.Has<BotShootDelayTimer>() || mc.Has<BotAttackTimer>() ||
            mc.Has<BotCooldownTimer>() || mc.Has<DeathExplodingComponent>() || mc.isEmerging())
            return false;
        mind.StartIgnore();
        mc.botEntity.Set<IgnoringTargetComponent>(true);
        return true;
    }

    static void UpdateSpeed(const AI::MindContext& mc) {
        const auto* speed = FindComponent<CharacterMoveSpeedComponent>(mc.botEntity);
        if (!speed) return;
        if (BoidsAgent* agent = mc.agent()) agent->SetSpeedForce(speed->currentMoveSpeed, 3 * speed->currentMoveSpeed);
        if (PathAgent* agent = mc.flyAgent()) agent->maxSpeed = speed->currentMoveSpeed;
    }

    const GameGroup _bots = _contexts.game.GetGroup<AllOf<BotMindComponent>, NoneOf<DeadComponent>>();
    const GameGroup _players =
        _contexts.game
            .GetGroup<AllOf<ActiveCharacterComponent>, NoneOf<DeadComponent, PlayerDeathReviveProcessComponent>>();
};
const MatchSystem<BotMindSystem> botMindSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
