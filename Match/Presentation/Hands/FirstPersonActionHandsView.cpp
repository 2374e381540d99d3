#include "Presentation/Hands/FirstPersonActionHandsView.h"

#include "Core/Vfx/VFXHandlerAggregator.h"
#include "Core/Views/ActionHands.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay::Views {

DESCRIBE(
    FPWeaponViewSettings, FIELDS(turnInertia, rollFromLook, rollFromStrafe, leftRollAngleLimit, rightRollAngleLimit))
DESCRIBE(FirstPersonActionHandsView, BASE(Component) FIELDS(cameraTransform, weaponViewSettings))

Animator& FirstPersonActionHandsView::animator() const {
    if (auto* found = Object().GetComponent<Animator>()) return *found;
    throw InvalidOperationException("The hands " + Object().name + " have no Animator.");
}

float FindClipLength(const Animator& animator, std::string_view name) {
    if (!animator.controller()) return 0;
    const auto isNamed = [&](const AnimationClip& clip) {
        const std::string_view whole = clip.name.View();
        return whole.substr(whole.rfind('.') + 1) == name;
    };
    float length = 0;
    for (const AnimationClip* clip : animator.controller()->Clips())
        if (isNamed(*clip)) length = clip->length;
    for (const auto& [original, replacement] : animator.controller()->overrides)
        if (original && isNamed(*original)) length = (replacement ? replacement : original)->length;
    return length;
}

struct DeathActionHandsView final : FirstPersonActionHandsView, IDeathHands {
    Handle<VFXHandlerAggregator> effect;

    void effectActivity(bool value) override {
        effect->Init();
        effect->SetActive(value);
    }
    void Death() override { effect->Play(); }
    void Revive() override {
        animator().Set("revive", true);
        Stop();
    }
    void Stop() override { effect->Stop(); }
};
DESCRIBED(DeathActionHandsView)
DESCRIBE(DeathActionHandsView, BASE(FirstPersonActionHandsView) FIELDS(effect))

struct KatanaActionHandsView final : FirstPersonActionHandsView, IFireTransformView, IKatanaHands {
    Handle<SceneObject> firePoint;

    Handle<SceneObject> fireTransform() const override { return firePoint; }
    void SetComboAttack(bool value) override { animator().Set("comboAttack", value); }
};
DESCRIBED(KatanaActionHandsView)
DESCRIBE(KatanaActionHandsView, BASE(FirstPersonActionHandsView) FIELDS(firePoint))

struct FlamethrowerActionHandsView final : FirstPersonActionHandsView, IFireTransformView, IFlamethrowerHands {
    Handle<SceneObject> firePoint;

    Handle<SceneObject> fireTransform() const override { return firePoint; }
    void Init(float runUpDuration, float fadingDuration) override {
        animator().Set("playbackSpeedDraw", PlaybackSpeed(FindClipLength(animator(), "Draw"), runUpDuration));
        animator().Set("playbackSpeedHide", PlaybackSpeed(FindClipLength(animator(), "Hide"), fadingDuration));
    }
    void Finish() override { animator().Set("finish", true); }
};
DESCRIBED(FlamethrowerActionHandsView)
DESCRIBE(FlamethrowerActionHandsView, BASE(FirstPersonActionHandsView) FIELDS(firePoint))

} // namespace Gameplay::Views
