#include "Bots/Mind/BotHelpers.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Movement/WanderStrategy.h"
#include "Bots/Pursuits/PursuitStrategyMelee.h"
#include "Bots/Pursuits/PursuitStrategySpitter.h"
#include "Combat/Movement/CharacterContacts.h"
#include "Core/Animators/AnimationStatesManager.h"
#include "Core/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/GameplayGeometry.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Core/Views/IThirdPersonView.h"
#include "Core/Views/ThroughWalls.h"
#include "Mathematics/MathUtil.h"
#include "Records/Bots.h"
#include "Types/Smooth.h"

// The exchange between the match and the animations of characters, in both directions.
namespace Gameplay::ECS::Systems {

namespace {

// The base of systems that do the same for each entity of one group.
template<class... Matchers> class EachEntitySystem : public GameplaySystem {
public:
    explicit EachEntitySystem(Contexts& contexts)
        : GameplaySystem(contexts), _entities(contexts.game.GetGroup<Matchers...>()) {}

    void Execute() final {
        for (const GameEntity entity : _entities) Update(entity);
    }

protected:
    virtual void Update(GameEntity entity) = 0;

private:
    const GameGroup _entities;
};

// Turns the root motion of this frame into the bot's move, along the direction in which it wants to go.
struct ApplyBotAnimationMovementSystem final
    : EachEntitySystem<AllOf<BotComponent, MoveAnimationComponent, CommandInputComponent>,
          NoneOf<StaticBotComponent, DeadComponent>> {
    using EachEntitySystem::EachEntitySystem;

    void Update(GameEntity bot) override {
        auto& [animation, motion] = bot.Get<MoveAnimationComponent>();
        motion = animation->animDeltaPosition();
        if (IsPlayingRotation(bot)) return animation->isMoving(false);
        const Vector3 move = bot.Get<CommandInputComponent>().move;
        const Vector3 direction = move == Vector3() ? ForwardOf(GetTransform(bot)) : Normalize(move);
        motion = direction * Dot(motion, direction);
    }
};
const MatchSystem<ApplyBotAnimationMovementSystem> applyBotAnimationMovementSystem;

struct ApplyBotRotationSystem final : EachEntitySystem<AllOf<BotComponent, CommandInputComponent>,
                                          NoneOf<StaticBotComponent, PathAgentComponent, DeadComponent>> {
    using EachEntitySystem::EachEntitySystem;

    void Update(GameEntity bot) override {
        const auto* turn = FindHeld(bot, &RotateAnimationComponent::rotateAnimation);
        const float yaw = bot.Get<CommandInputComponent>().yRotation + (turn ? turn->animRotationAngle() : 0);
        GetTransform(bot).localEulerAngles({0, MathUtil::WrapDegrees(yaw), 0});
    }
};
const MatchSystem<ApplyBotRotationSystem> applyBotRotationSystem;

struct ApplyBotAnimationSlowdownSystem final : EachEntitySystem<AllOf<BaseBotAnimationComponent>> {
    using EachEntitySystem::EachEntitySystem;

    void Update(GameEntity bot) override {
        // The dead fall at full speed, or they would dissolve before they are down.
        const auto* slowdown = bot.Has<DeadComponent>() ? nullptr : FindComponent<SlowdownComponent>(bot);
        bot.Get<BaseBotAnimationComponent>().baseBotAnimation->SetAnimationSpeed(slowdown ? slowdown->slowdownCoef : 1);
    }
};
const MatchSystem<ApplyBotAnimationSlowdownSystem> applyBotAnimationSlowdownSystem;

// Measures how fast each character goes forwards and sideways, as shares of its move speed.
struct UpdateAnimationMoveParametersSystem final
    : EachEntitySystem<AllOf<CharacterComponent, TransformComponent, AnimationMoveCacheDataComponent>> {
    using EachEntitySystem::EachEntitySystem;

    void Update(GameEntity character) override {
        constexpr float smoothTime = 0.2f;
        if (!character.Has<AnimationMoveParametersComponent>()) character.Add<AnimationMoveParametersComponent>();
        auto& parameters = character.Get<AnimationMoveParametersComponent>() = {};
        if (_contexts.singleton.uniqueEntity().Has<MatchEndRequestedComponent>() ||
            !character.Get<TransformComponent>().transform)
            return;
        const Transform& transform = GetTransform(character);
        const float deltaTime = GetPassDeltaTime(_contexts.events);
        auto& cache = character.Get<AnimationMoveCacheDataComponent>();
        const Vector3 step = transform.position() - std::exchange(cache.position, transform.position());
        cache.smoothDotForward = SmoothDamp(cache.smoothDotForward, Dot(step, ForwardOf(transform)),
            cache.dotForwardSmoothVelocity, smoothTime, deltaTime);
        cache.smoothDotRight = SmoothDamp(
            cache.smoothDotRight, Dot(step, RightOf(transform)), cache.dotRightSmoothVelocity, smoothTime, deltaTime);

        const auto* speed = FindComponent<CharacterMoveSpeedComponent>(character);
        const float fullStep =
            deltaTime * (speed ? speed->currentMoveSpeed
                               : _contexts.singleton.options().equipmentData.outfitSummary.speedForwardTotal);
        const float fullSideStep = fullStep * _contexts.singleton.services().gameplayCommonRef->strafeMultiplier;
        parameters = {fullStep > 0 ? cache.smoothDotForward / fullStep : 0,
            fullSideStep > 0 ? cache.smoothDotRight / fullSideStep : 0};
    }
};
const MatchSystem<UpdateAnimationMoveParametersSystem> updateAnimationMoveParametersSystem;

// Walls don't hide a boss, but the floor does while he climbs out of it.
void OutlineBoss(GameEntity boss) {
    const bool isHidden = boss.Has<EmergingComponent>() || boss.Has<DeadComponent>();
    OutlineThroughWalls(
        boss.Get<CharacterViewComponent>().view->rootGameObject(), isHidden ? OutlineKind::None : OutlineKind::Danger);
}

struct UpdateAnimationEmergenceStateSystem final
    : EachEntitySystem<AllOf<CharacterComponent, AnimationStatesManagerComponent>> {
    using EachEntitySystem::EachEntitySystem;

    void Update(GameEntity bot) override {
        bot.Set<EmergingComponent>(
            bot.Get<AnimationStatesManagerComponent>().animationStatesManager->CheckIfActive(AnimState::Emerge));
        if (bot.Has<BossCharacterComponent>()) OutlineBoss(bot);
    }
};
const MatchSystem<UpdateAnimationEmergenceStateSystem> updateAnimationEmergenceStateSystem;

// Tells the player's hands and the bots' drivers how their characters move.
struct UpdateCharacterMoveViewSystem final
    : EachEntitySystem<AllOf<CharacterComponent, AnimationMoveParametersComponent>> {
    using EachEntitySystem::EachEntitySystem;

    void Update(GameEntity character) override {
        if (auto* hands = FindHeld(character, &FirstPersonViewComponent::firstPersonView))
            return UpdateHands(character, *hands);
        if (auto* animation = FindHeld(character, &MoveAnimationComponent::moveAnimation))
            UpdateBot(character, *animation);
    }

    static void UpdateHands(GameEntity player, IFirstPersonView& hands) {
        const auto* input = FindComponent<CharacterInputComponent>(player);
        const bool isStill = input && Approximately(input->moveMagnitude, 0);
        const auto& [speed, strafe] = player.Get<AnimationMoveParametersComponent>();
        hands.SetMove(isStill ? 0 : speed, isStill ? 0 : strafe);
        hands.grounded(player.Get<CharacterControllerComponent>().controller->isGrounded());
    }

    void UpdateBot(GameEntity bot, ICharacterMoveAnimation& animation) const {
        const auto* speed = FindComponent<CharacterMoveSpeedComponent>(bot);
        if (speed && speed->currentMoveSpeed != speed->prevMoveSpeed)
            animation.SetDesiredAnimationVelocity(speed->currentMoveSpeed);
        const AI::Mind* mind = AI::Mind::Of(bot);
        const bool isStunned = bot.Has<StunnedComponent>();
        animation.isStunned(isStunned);
        if (isStunned || !mind || bot.Has<DeadComponent>()) return animation.isMoving(false);
        if (auto* wander = FindHeld(bot, &WanderAnimationComponent::wanderAnimation))
            wander->isWandering(mind->HasExecutor<AI::WanderStrategy>());
        animation.isMoving(mind->IsMoving());
        if (auto* pouncer = FindComponent<PouncerAnimationComponent>(bot)) LeanToGround(bot, *pouncer, *mind);
    }

    void LeanToGround(GameEntity bot, PouncerAnimationComponent& pouncer, const AI::Mind& mind) const {
        constexpr float smoothTime = 0.05f;
        if (!pouncer.groundNormal) return;
        if (mind.IsJumping() || !bot.Get<CharacterControllerComponent>().controller->isGrounded()) {
            pouncer.smoothVel = {};
            pouncer.currentNormal = {0, 1, 0};
        } else {
            pouncer.currentNormal = SmoothDamp(pouncer.currentNormal, pouncer.groundNormal->hitNormal,
                pouncer.smoothVel, smoothTime, GetPassDeltaTime(_contexts.events));
        }
        pouncer.pouncerAnimation->SetGroundNormal(pouncer.currentNormal, RightOf(GetTransform(bot)));
    }
};
const MatchSystem<UpdateCharacterMoveViewSystem> updateCharacterMoveViewSystem;

struct UpdateSummonerAnimationSystem final
    : EachEntitySystem<AllOf<CharacterComponent, SummonerAnimationComponent>, NoneOf<DeadComponent>> {
    using EachEntitySystem::EachEntitySystem;

    void Update(GameEntity bot) override {
        ISummonerAnimation& animation = *bot.Get<SummonerAnimationComponent>().summonerAnimation;
        animation.isStunned(bot.Has<StunnedComponent>());
        if (const GameEntity player = GetActiveCharacter(_contexts.game))
            animation.RotateHeadTowards(GetPosition(player));
    }
};
const MatchSystem<UpdateSummonerAnimationSystem> updateSummonerAnimationSystem;

// A scorpion's sting shows whether she is about to strike or to shoot.
struct UpdateScorpViewSystem final : EachEntitySystem<AllOf<ScorpViewComponent, BotMindComponent>> {
    using EachEntitySystem::EachEntitySystem;

    void Update(GameEntity bot) override {
        IScorpView& view = *bot.Get<ScorpViewComponent>().scorpView;
        const AI::Mind& mind = *AI::Mind::Of(bot);
        const BotType type = mind.mc.pveBotType();
        if (type == BotType::Scorpy2 || (type != BotType::Scorpy1 && mind.HasExecutor<AI::PursuitStrategySpitter>()))
            view.SetStingColorShot();
        else if (type == BotType::Scorpy1 || mind.HasExecutor<AI::PursuitStrategyMelee>())
            view.SetStingColorMelee();
        else
            view.SetStingColorDefault();
    }
};
const MatchSystem<UpdateScorpViewSystem> updateScorpViewSystem;

struct UpdateCharacterAimingSystem final : EachEntitySystem<AllOf<CharacterAimingComponent>> {
    using EachEntitySystem::EachEntitySystem;

    void Update(GameEntity bot) override { bot.Get<CharacterAimingComponent>().characterAiming->UpdateAimWeight(); }
};
const MatchSystem<UpdateCharacterAimingSystem> updateCharacterAimingSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
