#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/BotHelpers.h"
#include "Core/GameplayGeometry.h"
#include "Core/MatchSystem.h"
#include "Mathematics/MathUtil.h"

namespace Gameplay::ECS::Systems {

namespace {

// Turns what the minds and the steering have asked for in this frame into the bots' command input.
class BotProcessMotionsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const bool areMindsOff = AreBotMindsOff(_contexts.singleton);
        for (const GameEntity bot : _bots) {
            auto& input = bot.Get<CommandInputComponent>();
            input.move = {};
            if (areMindsOff || bot.Has<BotMindDisabledComponent>()) continue;
            const Vector3 forward = ForwardOf(GetTransform(bot));
            input.move = TakeMove(bot, forward);
            StartTurnAnimation(bot);
            const Vector3 look = TakeLook(bot, forward);
            const float heading = MathUtil::Heading(look);
            input.yRotation = heading < 0 ? heading + 360 : heading;
            input.xCamRotation = -MathUtil::Pitch(look);
        }
    }

private:
    static Vector3 TakeMove(GameEntity bot, Vector3 forward) {
        if (!bot.Has<BotCachedMoveParametersComponent>()) return {};
        const Vector3 move = bot.Get<BotCachedMoveParametersComponent>().moveDirection;
        bot.Remove<BotCachedMoveParametersComponent>();
        return AngleBetween(Flattened(forward), Flattened(move)) > AI::AIConsts::STOP_MOVE_ANGLE_THRESHOLD ? Vector3()
                                                                                                           : move;
    }

    static void StartTurnAnimation(GameEntity bot) {
        auto* animation = FindHeld(bot, &RotateAnimationComponent::rotateAnimation);
        if (!animation) return;
        const bool isAllowed = !bot.Has<BotAttackTimer>() && !bot.Has<RotationProhibitedComponent>();
        animation->SetRotationAllowed(isAllowed);
        if (!isAllowed) return;
        const auto* desired = FindComponent<DesiredBotRotationComponent>(bot);
        animation->SetDesiredRotation(desired ? desired->yRotation : 0, desired ? desired->turnSpeed : 1);
        RemoveIfPresent<DesiredBotRotationComponent>(bot);
    }

    static Vector3 TakeLook(GameEntity bot, Vector3 forward) {
        if (!bot.Has<BotCachedMoveLookParametersComponent>()) return forward;
        const Vector3 look = bot.Get<BotCachedMoveLookParametersComponent>().lookDirection;
        bot.Remove<BotCachedMoveLookParametersComponent>();
        return IsPlayingRotation(bot) || look == Vector3() ? forward : look;
    }

    const GameGroup _bots =
        _contexts.game
            .GetGroup<AllOf<BotComponent, CommandInputComponent, TransformComponent>, NoneOf<StaticBotComponent>>();
};
const MatchSystem<BotProcessMotionsSystem> botProcessMotionsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
