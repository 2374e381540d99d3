#include "Combat/Characters/CharacterBody.h"
#include "Combat/Movement/CharacterControllerFixer.h"
#include "Combat/Movement/WalkVelocity.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Skills.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/IMind.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/CheatConfig.h"
#include "Core/ServiceLocator.h"
#include "Diagnostics/Log.h"
#include "Physics/Casts.h"
#include "Physics/Penetration.h"
#include "Records/BotAttacks.h"
#include "Records/Bots.h"
#include "Render/Camera.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

// Moves the player and all walking bots. There is no gravity: a constant speed presses them to the ground.
class UpdateMoveSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float dt = GetPassDeltaTime(_contexts.events);
        if (dt <= 0) return;
        for (const GameEntity character : _walkers) {
            auto& parts = character.Get<CharacterControllerComponent>();
            SceneObject* body = character.Get<TransformComponent>().transform.Get();
            if (body && parts.controller && std::exchange(parts.isReadyToMove, true)) UpdateMove(character, *body, dt);
        }
    }

private:
    const GameConfig& Config() const { return _contexts.singleton.services().config; }

    void UpdateMove(GameEntity character, SceneObject& body, float dt) const {
        CharacterController& controller = *character.Get<CharacterControllerComponent>().controller;
        controller.enabled(true);
        const Vector3 motion = GetOwnMotion(character, body, dt) + GetSingularityPull(character, body) * dt +
                               TakeStepBack(character) + GetPushOutOfBodies(character, body, dt);
        const bool hasFallen = LiftOntoFloor(body, controller);
        const Vector3 before = body.transform.position();
        if (!hasFallen) controller.Move(motion);
        MeasureVelocity(character.Get<CharacterVelocityComponent>(), body, before, dt);

        if (!character.Has<BotCachedSetPositionParametersComponent>()) return;
        body.transform.position(character.Get<BotCachedSetPositionParametersComponent>().position);
        character.Remove<BotCachedSetPositionParametersComponent>();
    }

    // From a dodge, from root motion, or from the input.
    Vector3 GetOwnMotion(GameEntity character, const SceneObject& body, float dt) const {
        float down = Config().reference->stickToGroundForce * dt;
        Vector3 motion;
        if (character.Has<DodgingComponent>()) {
            motion = CorrectForSlope(Config(), character, body, AdvanceDodge(character, body, dt));
        } else if (character.Has<MoveAnimationComponent>()) {
            motion = CorrectForSlope(Config(), character, body, character.Get<MoveAnimationComponent>().motion);
            if (character.Has<OverrideGroundForceComponent>())
                down *= character.Get<OverrideGroundForceComponent>().multipler;
        } else {
            const Vector3 direction = character.Has<DashComponent>()
                                          ? character.Get<DashComponent>().startDirection
                                          : Normalize(character.Get<CommandInputComponent>().move);
            motion = UpdateWalkVelocity(Config(), character, body, direction, dt) * dt;
        }
        return {motion.x, -down, motion.z};
    }

    static Vector3 AdvanceDodge(GameEntity bot, const SceneObject& body, float dt) {
        auto& dodge = bot.Get<DodgingComponent>();
        dodge.timePassed += dt;
        const float duration = dodge.dodgeParamsRef->duration;
        if (dodge.timePassed > duration) {
            bot.Remove<DodgingComponent>();
            return {};
        }
        const float progress = dodge.timePassed / duration;
        return dodge.startPos + dodge.sidewaysDir * Clamp01(dodge.dodgeData->moveSideways.Evaluate(progress)) +
               dodge.forwardDir * Clamp01(dodge.dodgeData->moveForward.Evaluate(progress)) - body.transform.position();
    }

    // In metres per second.
    Vector3 GetSingularityPull(GameEntity character, const SceneObject& body) const {
        Vector3 pull;
        if (!character.Has<BotComponent>()) return pull;
        for (const GameEntity entity : _singularities) {
            const auto& point = entity.Get<SingularityPointComponent>();
            const Vector3 toPoint = point.position - body.transform.position();
            if (Length(toPoint) <= point.radius && IsBotCategoriesFit(character, point.botCategoryRefs))
                pull += Normalize(toPoint) * point.attractVelocity;
        }
        return pull;
    }

    static Vector3 TakeStepBack(GameEntity character) {
        const auto& fixer = character.Get<CharacterControllerComponent>().fixer;
        if (!fixer) return {};
        fixer->enabled(true);
        const Vector3 step = fixer->TakeFinalBackStep();
        const IMind* mind = character.Has<BotMindComponent>() ? character.Get<BotMindComponent>().mind.get() : nullptr;
        return mind && (mind->IsAnchorModeEnabled() || mind->isWaitingForAttack()) ? Vector3() : step;
    }

    // A large body is larger than the capsule with which it walks. The hero must not look at it from within.
    Vector3 GetPushOutOfBodies(GameEntity character, const SceneObject& body, float dt) const {
        constexpr float clearance = 0.25f, fastest = 10; // metres, and metres per second
        if (!character.Has<ActiveCharacterComponent>() || !character.Has<CameraComponent>()) return {};
        if (body.layer() != Common::LayerConsts::PlayerLayer) return {}; // he runs through them
        // The camera itself shakes, and a cutscene takes it elsewhere.
        const SceneObject* head = character.Get<CameraComponent>().camera->Object().Parent();
        if (!head) return {};
        const Vector3 eyes = head->transform.position();
        Vector3 push;
        for (const Collider* part : Physics::OverlapSphere(eyes, clearance, Common::LayerConsts::BodyPartsMask)) {
            const GameEntity owner = GetCharacterEntityFromRootGameObject(_contexts.game, part->Object());
            if (!owner || !owner.Has<BotComponent>() || owner.Has<DeadComponent>()) continue;
            if (owner.Get<BotComponent>().config->botAssemblyRef->sizeType != CharacterSizeType::Large) continue;
            const auto out = Physics::Penetration(Physics::Capsule::Ball(eyes, clearance), part->Shape());
            if (!out) continue;
            // The shortest way out may lead down, or through the body. Then he goes straight back.
            Vector3 away = eyes - GetPosition(owner), direction = out->direction;
            away.y = direction.y = 0;
            away = Normalize(away);
            const float directness = Dot(direction, away);
            const Vector3 step = directness > 0.5f ? direction * (out->distance / directness) : away * (fastest * dt);
            if (Length(step) > Length(push)) push = step;
        }
        return Length(push) > fastest * dt ? Normalize(push) * (fastest * dt) : push;
    }

    // Returns true when the character had fallen through the floor.
    bool LiftOntoFloor(SceneObject& body, const CharacterController& controller) const {
        const GameplayCommonRef& common = *Config().reference;
        const Vector3 position = body.transform.position();
        const float level = common.fallThroughLevel;
        if (!common.useFallThroughFloorCorrection || position.y >= level) return false;
        LOG(Warn, "Character position Y = {0}, fixing...", position.y);
        const Vector3 above{position.x, level + std::max(std::abs(level) + 1, 6.f), position.z};
        const RaycastHit floor = Physics::Linecast(above, position, Common::LayerConsts::MoveMask);
        body.transform.position(
            {position.x, floor.collider ? floor.point.y + controller.skinWidth : level, position.z});
        return true;
    }

    static void MeasureVelocity(CharacterVelocityComponent& velocity, const SceneObject& body, Vector3 from, float dt) {
        velocity.linearVelocityReal = (body.transform.position() - from) / dt;
        const Quaternion rotation = body.transform.rotation();
        const Quaternion turn = rotation * std::exchange(velocity.prevRotation, rotation).Inverse();
        const Vector3 axis = Vector3{turn.x, turn.y, turn.z} * (turn.w < 0 ? -1.f : 1.f); // the shorter way round
        velocity.angularVelocity = Normalize(axis) * (2 * std::atan2(Length(axis), std::abs(turn.w)) / dt);
    }

    const GameGroup _walkers =
        _contexts.game.GetGroup<AllOf<CharacterComponent, CommandInputComponent, CharacterControllerComponent,
                                    CharacterVelocityComponent, TransformComponent>,
            NoneOf<DeadComponent, PathAgentComponent>>();
    const GameGroup _singularities =
        _contexts.game.GetGroup<AllOf<SingularityPointComponent>, NoneOf<ToDeleteComponent>>();
};
const MatchSystem<UpdateMoveSystem> updateMoveSystem;

// Computes each character's speed for this frame; buffs scale it later.
class UpdateCharacterMoveSpeedSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (_characters.IsEmpty()) return;
        const float limit = 1 + std::min(_contexts.singleton.services().gameplayCommonRef->maxRunSpeedMultiplier, 0.f);
        for (const GameEntity character : _characters) {
            auto& speed = character.Get<CharacterMoveSpeedComponent>();
            speed.prevMoveSpeed = speed.currentMoveSpeed;
            const bool isTurbo =
                character.Has<ActiveCharacterComponent>() && GetCheats(_contexts.singleton).turboMovement;
            speed.currentMoveSpeed = speed.baseSpeed * (isTurbo ? 10 : GetWalkRunSpeedMultiplier(character)) * limit;
        }
    }

private:
    static float GetWalkRunSpeedMultiplier(GameEntity character) {
        if (character.Has<CharacterMoveSpeedSkillMultiplierComponent>())
            return character.Get<CharacterMoveSpeedSkillMultiplierComponent>().multiplier;
        if (!character.Has<CharacterMoveSpeedWeaponMultiplierComponent>()) return 1;
        const auto& weapon = character.Get<CharacterMoveSpeedWeaponMultiplierComponent>();
        const bool isFiring = character.Has<CommandInputComponent>() && character.Get<CommandInputComponent>().isFiring;
        return isFiring ? weapon.shootMultiplier : weapon.defaultMultiplier;
    }

    const GameGroup _characters =
        _contexts.game.GetGroup<AllOf<CharacterComponent, CharacterMoveSpeedComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<UpdateCharacterMoveSpeedSystem> updateCharacterMoveSpeedSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
