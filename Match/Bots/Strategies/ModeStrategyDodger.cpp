#include "Bots/Strategies/ModeStrategyDodger.h"

#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Combat/Characters/BotTimers.h"
#include "Core/GameplayGeometry.h"
#include "Core/ServiceLocator.h"
#include "Navigation/Navigation.h"
#include "Physics/Casts.h"
#include "Records/Weapons.h"
#include "Scene/Application.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::AI {

void ModeStrategyDodger::StartPursuit() { _mind.PursuitMelee(*this); }

void ModeStrategyDodger::Execute() {
    if (_mc.Has<DodgingComponent>()) return;
    if (_state == State::Dodge) _state = State::Idle;
    if (_state != State::Pursuit || !WasJustShot() || !TryDodge()) return Decide();
    StopChildren();
    _state = State::Dodge;
}

bool ModeStrategyDodger::WasJustShot() const {
    const auto* hit = FindComponent<LastHitFrameComponent>(_mc.botEntity);
    return hit && hit->frame + 1 >= Application::Get().GetTime().frame && hit->damageSourceRef.As<WeaponRef>();
}

bool ModeStrategyDodger::IsPathFree(Vector3 offset, float distance) const {
    using Common::LayerConsts;
    const Vector3 start = _mc.position();
    return !Navigation::Raycast(start, start + offset, _mc.agent()->areaMask) &&
           !Physics::Raycast({start, Normalize(offset)}, distance, LayerConsts::MoveMask | LayerConsts::PlayerMask)
                .collider;
}

bool ModeStrategyDodger::TryDodge() {
    const auto params = _mc.attacks().GetAdditionalRef<DodgeParamsRef>();
    const auto& types = _mc.contexts.singleton.services().config.jumpConfig.dodgeTypes;
    const auto type = std::ranges::find(types, _mc.pveBotType(), &JumpConfig::DodgeType::botType);
    if (!params || type == types.end() || _mc.isFiring() || _mind.IsJumping() || !_mc.hasBotTarget()) return false;
    const auto* last = FindComponent<LastDodgeTimeComponent>(_mc.botEntity);
    if (last && _mc.time() < last->timeStart + params->cooldown) return false;

    const Vector3 forward =
        Flattened(_mc.botEntity.Get<CharacterVelocityComponent>().linearVelocityReal) * params->duration;
    const Vector3 right = RightOf(GetTransform(_mc.targetEntity())) * params->distance;
    const bool prefersRight = _mc.random().Value() >= 0.5f;
    for (const bool isRight : {prefersRight, !prefersRight}) {
        const Vector3 side = isRight ? right : -right;
        if (!IsPathFree(forward + side, params->distance)) continue;
        _mc.botEntity.Add<DodgingComponent>(DodgingComponent{.startPos = _mc.position(),
            .sidewaysDir = side,
            .forwardDir = forward,
            .dodgeData = type->dodgeData,
            .dodgeParamsRef = params});
        _mc.botEntity.Replace<LastDodgeTimeComponent>(_mc.time());
        AddBotInvulnerabilityTimer(_mc.contexts.game, _mc.botEntity, params->invulnerabilityDuration);
        // The target's right is the left of a bot that faces it.
        if (auto* animation = _mc.Find(&DodgeAnimationComponent::dodgeAnimation))
            animation->PlayDodge(!isRight, params->duration);
        return true;
    }
    return false;
}

} // namespace Gameplay::AI
