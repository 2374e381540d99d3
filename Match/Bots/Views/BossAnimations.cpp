#include "Bots/Mind/BotHelpers.h"
#include "Bots/Views/BaseBotAnimation.h"
#include "Bots/Views/BotAnimationAimingController.h"
#include "Bots/Views/DetachableObject.h"
#include "Core/GameplayGeometry.h"
#include "Models/Figure.h"
#include "Physics/Casts.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Random.h"
#include "Utils/Scene/LayerConsts.h"

// The drivers of bots that die by a clip of their own.
namespace Gameplay {

using namespace AnimationControllerConsts;

// Its hit boxes are off from its death until the view is used again.
struct BossAnimation : BaseBotAnimation, ICharacterDeathAnimation {
    bool PlayDeath() override {
        Trigger(DeathTrigger());
        _isStunned = false;
        for (Collider* collider : Object().GetComponentsInChildren<Collider>()) {
            if (collider->enabled()) _hitBoxes.push_back(collider);
            collider->enabled(false);
        }
        return true;
    }

protected:
    virtual AnimatorName DeathTrigger() const { return DeathName; }
    void OnEnable() override {
        BaseBotAnimation::OnEnable();
        for (const Handle<Collider>& collider : std::exchange(_hitBoxes, {}))
            if (collider) collider->enabled(true);
    }

private:
    std::vector<Handle<Collider>> _hitBoxes;
};
DESCRIBE(BossAnimation, BASE(BaseBotAnimation))

// Each walk takes one of the controller's clips that have "Move" in their names.
struct WalkingBossAnimation : BossAnimation, virtual ICharacterMeleeAnimation {
    void isMoving(bool value) override {
        if (value && !_isMoving) _animator->Set(MoveTypeName, Random::Range(0, _moveStatesCount));
        _isMoving = value;
    }
    void isWandering(bool) override {}
    void PlayMeleeAttack() override { PlayAttackVariant(0); }

protected:
    void Awake() override {
        BossAnimation::Awake();
        CaptureRootMotion();
        for (const AnimationClip* clip : _animator->controller()->Clips())
            _moveStatesCount += clip->name.Contains("Move");
    }

private:
    int32_t _moveStatesCount = 0;
};
DESCRIBE(WalkingBossAnimation, BASE(BossAnimation))

struct BruteSniperAnimation final : WalkingBossAnimation, IBruteSniperAnimation {
    Handle<SceneObject> _headDummy, _stompLegDummy, _pelvisDummy, _muzzleBone, _beamBone;
    Handle<DetachableObject> _shield;
    BotAim _aim;

    void InitShield(const String&) override {
        if (_shield) _shield->ResetObject();
    }
    void PlayMeleeAttack() override { Trigger(StompName); }
    void PlayAttack() override { PlayAttackVariant(2); }
    void SetEnraged(bool value) override {
        _animator->Set(EnragedName, value);
        Trigger(RageName);
    }
    void SetAimingAnimationEnabled(bool value) override { _animator->Set(AimingName, value); }
    void SetAimingControllerEnabled(bool value) override { _aim.SetEnabled(value); }
    void SetAimPoint(Vector3 point) override { _aim.SetPoint(Object(), point); }
    void UpdateAimWeight() override { _aim.Update(Object()); }

    Vector3 legPosition() const override { return PositionOf(_stompLegDummy); }
    Vector3 headDummyPosition() const override { return PositionOf(_headDummy); }
    Vector3 pelvisDummyPosition() const override { return PositionOf(_pelvisDummy); }
    Vector3 muzzlePosition() const override { return PositionOf(_muzzleBone); }
    Vector3 muzzlePositionWithOffset() const override { return muzzlePosition() - muzzleForward(); }
    Vector3 muzzleForward() const override { return ForwardOf(_muzzleBone->transform); }
    Vector3 beamPosition() const override { return PositionOf(_beamBone); }
    Vector3 beamRaycastPosition() const override { return muzzlePositionWithOffset(); }

    void Awake() override {
        WalkingBossAnimation::Awake();
        OnClipEvent(Animator3PEventsType::DetachShield, [this] {
            if (_shield) _shield->StartDetach();
        });
    }
    // A loose shield is no child of the view.
    void OnDisable() override {
        _aim.Restart();
        if (_shield && _shield->isLoose()) _shield->Object().activeSelf(false);
    }
    void OnDestroy() override {
        if (_shield && _shield->isLoose()) _shield->Object().Destroy();
    }
};
DESCRIBE(BruteSniperAnimation,
    BASE(WalkingBossAnimation) FIELDS(_headDummy, _stompLegDummy, _pelvisDummy, _muzzleBone, _beamBone, _shield, _aim))

struct TheThingAnimation final : WalkingBossAnimation, ITheThingAnimation, ICharacterSpitAttackAnimation {
    Handle<SceneObject> _spitStart;
    List<Handle<SceneObject>> _spawnPositions; // used in turn

    void PlayMeleeAttack() override { PlayAttackVariant(Random::Range(0, 2)); }
    void PlaySpitAttack() override { PlayAttackVariant(2); }
    void PlaySpawnAttack() override { PlayAttackVariant(3); }
    void PlayIgnoreIdle(bool value) override { _animator->Set(IgnoreIdleName, value); }
    Vector3 spitStartPosition() const override { return PositionOf(_spitStart); }
    Vector3 virtualSpitStartPosition() const override { return spitStartPosition(); }
    Vector3 GetSpawnPosition(int32_t index) const override {
        return PositionOf(_spawnPositions.IsEmpty() ? &Object() : _spawnPositions[index % _spawnPositions.Count()]);
    }
};
DESCRIBE(TheThingAnimation, BASE(WalkingBossAnimation) FIELDS(_spitStart, _spawnPositions))

struct ZyborgAnimation : WalkingBossAnimation, virtual IZyborgAnimation {
    Handle<SceneObject> _fireStart;

    void PlayAttackStart() override {
        _wasShotFired = false;
        PlayAttackVariant(1);
    }
    void PlayAttackEnd() override { _animator->Set(ActionTypeName, 0); }
    bool WasShotFired() override { return std::exchange(_wasShotFired, false); }
    Vector3 fireStartPosition() const override { return PositionOf(_fireStart); }
    void Awake() override {
        WalkingBossAnimation::Awake();
        OnClipEvent(Animator3PEventsType::ShotFired, [this] { _wasShotFired = true; });
    }

private:
    bool _wasShotFired = false;
};
DESCRIBE(ZyborgAnimation, BASE(WalkingBossAnimation) FIELDS(_fireStart))

struct SuperZyborgAnimation final : ZyborgAnimation, ISuperZyborgAnimation {
    Handle<SceneObject> _muzzleBone;
    float _maxAimRotationDegPerSec = 60;
    BotAim _aim;

    void PlaySectorAttackStart() override { PlayAttackVariant(2); }
    float maxAimRotationDegPerSec() const override { return _maxAimRotationDegPerSec; }
    void SetAimingAnimationEnabled(bool value) override { _animator->Set(AimingName, value); }
    void SetAimingControllerEnabled(bool value) override {
        if (value) _aim.Restart();
        _aim.SetEnabled(value);
    }
    void SetAimPoint(Vector3 point) override { _aim.SetPoint(Object(), point); }
    void UpdateAimWeight() override { _aim.Update(Object()); }
    Vector3 muzzlePosition() const override { return PositionOf(_muzzleBone); }
    Vector3 muzzlePositionWithOffset() const override { return muzzlePosition() - muzzleForward(); }
    Vector3 muzzleForward() const override { return ForwardOf(_muzzleBone->transform); }
};
DESCRIBE(SuperZyborgAnimation, BASE(ZyborgAnimation) FIELDS(_muzzleBone, _maxAimRotationDegPerSec, _aim))

// From the Fall event of its death clip on, it drops to the floor.
struct FlyingMenaceAnimation final : BossAnimation, IFlyingMenaceAnimation, ICharacterSpitAttackAnimation {
    Handle<SceneObject> _spitStart;

    void PlaySpitAttack() override { PlayAttackVariant(0); }
    void PlaySpawnAttack() override { PlayAttackVariant(3); }
    Vector3 spitStartPosition() const override { return PositionOf(_spitStart); }
    Vector3 virtualSpitStartPosition() const override { return spitStartPosition(); }
    void Awake() override {
        BossAnimation::Awake();
        OnClipEvent(Animator3PEventsType::Fall, [this] { _fallSpeed = 0; });
    }
    void OnDisable() override { _fallSpeed.reset(); }
    void Update() override {
        constexpr float gravity = 9.81f, deepestFloor = 100;
        if (!_fallSpeed) return BossAnimation::Update();
        Vector3 position = Object().transform.position();
        const RaycastHit floor = Physics::Raycast({position, {0, -1, 0}}, deepestFloor, Common::LayerConsts::MoveMask);
        if (!floor.collider) return;
        const float deltaTime = Application::Get().GetTime().delta;
        position.y = std::max(position.y - (*_fallSpeed += gravity * deltaTime) * deltaTime, floor.point.y + 0.001f);
        Object().transform.position(position);
    }

private:
    std::optional<float> _fallSpeed;
};
DESCRIBE(FlyingMenaceAnimation, BASE(BossAnimation) FIELDS(_spitStart))

struct SummonerAnimation final : BossAnimation, ISummonerAnimation, ILateUpdate {
    Handle<SceneObject> _headBone; // turns about the vertical axis of its parent
    float _headBoneAngleOffset = 0;

    void isStunned(bool value) override { _isStunned = value; }
    void PlaySpawnBot() override { Trigger(AttackName); }
    void RotateHeadTowards(Vector3 point) override {
        if (!_headBone) return;
        const Vector3 local = _headBone->Parent()->transform.WorldToLocal().TransformPoint(point);
        _headAngle = std::atan2(local.x, local.z) * 180 / std::numbers::pi_v<float> + _headBoneAngleOffset;
    }
    void LateUpdate() override {
        if (_headBone) _headBone->transform.localEulerAngles({0, _headAngle, 0});
    }

private:
    float _headAngle = 0;
};
DESCRIBE(SummonerAnimation, BASE(BossAnimation) FIELDS(_headBone, _headBoneAngleOffset))

struct ScorpBotViewBase : WalkingBossAnimation, ICharacterSpitAttackAnimation {
    Handle<SceneObject> _spitBone;
    Handle<Figure> _sting;             // its tint shows the next attack
    float _colorChangeDuration = 0.1f; // seconds

    void PlaySpitAttack() override { PlayAttackVariant(2); }
    Vector3 spitStartPosition() const override { return PositionOf(_spitBone); }
    Vector3 virtualSpitStartPosition() const override { return spitStartPosition(); }

protected:
    void SetStingColor(Color color) {
        if (!_sting || std::exchange(_targetColor, color) == color) return;
        _prevColor = _sting->tint;
        _colorChangeTimer = 0;
    }
    // A view that is used again must not fade out of the last attack's colour.
    void ForgetStingColor() { _targetColor = _prevColor = NoTint; }
    void Update() override {
        WalkingBossAnimation::Update();
        _colorChangeTimer += Application::Get().GetTime().delta;
        if (_sting)
            _sting->tint = _colorChangeTimer < _colorChangeDuration
                               ? Lerp(_prevColor, _targetColor, _colorChangeTimer / _colorChangeDuration)
                               : _targetColor;
    }

    static constexpr Color NoTint{1, 1, 1, 0};

private:
    Color _targetColor = NoTint, _prevColor = NoTint;
    float _colorChangeTimer = 0;
};
DESCRIBE(ScorpBotViewBase, BASE(WalkingBossAnimation) FIELDS(_spitBone, _sting, _colorChangeDuration))

struct ScorpBotView final : ScorpBotViewBase, IScorpView {
    Color _meleeStingColor, _shotStingColor;
    Handle<SceneObject> _rootBone;

    void SetStingColorMelee() override { SetStingColor(_meleeStingColor); }
    void SetStingColorShot() override { SetStingColor(_shotStingColor); }
    void SetStingColorDefault() override { SetStingColor(NoTint); }
    bool WasSpawnTriggered() override { return _spawnsDue > 0 && _spawnsDue--; }
    Handle<SceneObject> rootBone() const override { return _rootBone; }
    AnimatorName DeathTrigger() const override { return MotherDeathName; }
    void Awake() override {
        ScorpBotViewBase::Awake();
        OnClipEvent(Animator3PEventsType::Spawn, [this] { _spawnsDue++; });
    }
    void OnDisable() override {
        _spawnsDue = 0;
        ForgetStingColor();
    }

private:
    int32_t _spawnsDue = 0; // a long frame may pass several events
};
DESCRIBE(ScorpBotView, BASE(ScorpBotViewBase) FIELDS(_meleeStingColor, _shotStingColor, _rootBone))

struct ScorpyBotView final : ScorpBotViewBase, IScorpyView {
    Color _stingColor;

    bool IsSpawnComplete() const override { return _isSpawnComplete; }
    void Awake() override {
        ScorpBotViewBase::Awake();
        SetStingColor(_stingColor);
        OnClipEvent(Animator3PEventsType::SpawnComplete, [this] { _isSpawnComplete = true; });
    }
    void OnDisable() override { _isSpawnComplete = false; }

private:
    bool _isSpawnComplete = false;
};
DESCRIBE(ScorpyBotView, BASE(ScorpBotViewBase) FIELDS(_stingColor))

struct CharacterLadyAnimation final : BossAnimation,
                                      ICharacterSpitAttackExtendedAnimation,
                                      ICharacterMeleeExtendedAnimation,
                                      ICharacterEnragedAnimation,
                                      ICharacterLadyAnimation {
    struct IndicatorGroup {
        AttackType attackType{};
        List<Handle<ParticleSystem>> particlesFX;
    };

    Handle<SceneObject> _spitBoneHead;          // for arcs
    List<Handle<SceneObject>> _spitBoneHeadArm; // for straight shots, in turn
    List<IndicatorGroup> _attackIndicatorGroups;

    void PlayMeleeStart() override { PlayAttackVariant(10); }
    void PlayMeleeAttack() override { Trigger(AttackName); }
    void PlayRushStart() override { PlayAttackVariant(20); }
    void PlayRushAttack() override { _animator->Set(ActionTypeName, 21); }
    void PlaySelfBuff() override { PlayAttackVariant(50); }
    void StopSelfBuff() override { _animator->Set(ActionTypeName, 0); }
    void PlayEnraged() override { Trigger(RageName); }
    void SetPlayMode(bool isArc) override { _isArcSpitAttack = isArc; }
    void PlaySpitStart() override { PlayAttackVariant(_isArcSpitAttack ? 40 : 30); }
    void PlaySpitAttack() override { Trigger(AttackName); }
    bool supportsContinuousAttackAnimation() const override { return true; }
    bool canChangeSpitPositions() const override { return !_isArcSpitAttack && !_spitBoneHeadArm.IsEmpty(); }
    void ChangeSpitPosition() override {
        if (canChangeSpitPositions()) _armIndex = (_armIndex + 1) % _spitBoneHeadArm.Count();
    }
    Vector3 spitStartPosition() const override {
        return PositionOf(canChangeSpitPositions() ? _spitBoneHeadArm[_armIndex] : _spitBoneHead);
    }
    Vector3 virtualSpitStartPosition() const override { return spitStartPosition(); }

    void PlayAttackIndicator(AttackType type) override {
        if (std::exchange(_indicated, type) == type) return;
        for (const IndicatorGroup& group : _attackIndicatorGroups)
            if (group.attackType == type) std::ranges::for_each(group.particlesFX, PlayEffect);
    }
    void StopAttackIndicator() override { StopIndicators(false); }
    void isStunned(bool value) override {
        if (value && !_isStunned) {
            Trigger(StunTriggerName);
            StopIndicators(true);
        }
        BossAnimation::isStunned(value);
    }
    void Awake() override {
        BossAnimation::Awake();
        CaptureRootMotion();
    }
    void OnDisable() override { StopIndicators(true); }

private:
    void StopIndicators(bool clears) {
        _indicated = AttackType::None;
        for (const IndicatorGroup& group : _attackIndicatorGroups)
            for (const Handle<ParticleSystem>& effect : group.particlesFX) StopEffect(effect, clears);
    }

    bool _isArcSpitAttack = false;
    int32_t _armIndex = 0;
    AttackType _indicated = AttackType::None;
};
DESCRIBE(CharacterLadyAnimation::IndicatorGroup, FIELDS(attackType, particlesFX))
DESCRIBE(CharacterLadyAnimation, BASE(BossAnimation) FIELDS(_spitBoneHead, _spitBoneHeadArm, _attackIndicatorGroups))

} // namespace Gameplay
