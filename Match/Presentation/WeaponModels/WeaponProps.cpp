/*
 * Holds components for weapon models that work without WeaponIndicators, and so derive from
 * Component directly. One exposes attachment points, one cycles through sets of stars, and one
 * starts and stops a particle system. The motion blur runs on timers: StartMotionBlur arms it,
 * LateUpdate adds ghosts at intervals and ages them, and OnDisable clears both the timer and the
 * ghosts.
 */
#include "Core/Views/IThirdPersonView.h"
#include "Models/Figure.h"
#include "Particles/ParticleSystem.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

// Scripts of weapon models that need no numbers of the weapon. Events of clips call their actions.
namespace Gameplay {

// The attachment points of a weapon that a character holds or a menu shows.
struct WeaponDummiesProvider final : Component, IWeaponDummiesProvider {
    Handle<SceneObject> cameraPosition, muzzlePosition, portableObjectPosition, tracerPosition, shellExtractorPosition,
        beamPosition, gunfirePosition;
    Handle<SceneObject> ikLeftHandPosition, ikRightHandPosition, ikLeftHandPositionUI, ikRightHandPositionUI;
    List<Handle<SceneObject>> additionalMuzzleTransforms, additionalTracerTransforms,
        additionalShellExtractorTransforms;

    Handle<SceneObject> MuzzleTransform() const override { return muzzlePosition; }
    // The span points into the component's own list, so it must not be kept after the list changes
    // or the component is gone.
    std::span<const Handle<SceneObject>> AdditionalMuzzleTransforms() const override {
        return {additionalMuzzleTransforms.begin(), additionalMuzzleTransforms.end()};
    }
};
DESCRIBED(WeaponDummiesProvider)
DESCRIBE(WeaponDummiesProvider,
    BASE(Component) FIELDS(cameraPosition, muzzlePosition, portableObjectPosition, tracerPosition,
        shellExtractorPosition, beamPosition, gunfirePosition, ikLeftHandPosition, ikRightHandPosition,
        ikLeftHandPositionUI, ikRightHandPositionUI, additionalMuzzleTransforms, additionalTracerTransforms,
        additionalShellExtractorTransforms))

// Shows one of several sets of throwing stars, and the next after each throw.
struct WeaponSwitchShuriken final : Component {
    List<List<Handle<SceneObject>>> sets;
    int32_t currentSet = 0;

    void SwitchShuriken() {
        // Wraps round after the last set: with three sets, 2 is followed by 0. The check avoids a
        // remainder by zero when there are no sets.
        if (!sets.IsEmpty()) currentSet = (currentSet + 1) % sets.Count();
        // OnEnable applies currentSet to the objects, so both paths share the same code.
        OnEnable();
    }
    void OnEnable() override {
        // Goes through the objects of all sets, not just the old and new ones, so the result does
        // not depend on what was active before. An object should belong to one set only, because a
        // later set overwrites what an earlier one decided.
        for (int32_t i = 0; i < sets.Count(); i++)
            for (const Handle<SceneObject>& object : sets[i]) object->activeSelf(i == currentSet);
    }
};
DESCRIBED(WeaponSwitchShuriken)
DESCRIBE(WeaponSwitchShuriken, BASE(Component) FIELDS(sets, currentSet) ACTIONS(SwitchShuriken))

// The flame of a lighter.
struct ZippoFxSwitch final : Component {
    Handle<ParticleSystem> zippoFx;

    void ZippoFxPlay() const { zippoFx->Play(); }
    void ZippoFxStop() const { zippoFx->Stop(); }
};
DESCRIBED(ZippoFxSwitch)
DESCRIBE(ZippoFxSwitch, BASE(Component) FIELDS(zippoFx) ACTIONS(ZippoFxPlay, ZippoFxStop))

// Leaves frozen copies of the figures below its object behind, as a blur of a fast swing.
class WeaponMotionBlur final : public Component, public ILateUpdate {
public:
    Handle<Material> ghostMaterial;
    // In order: how long ghosts are made after a start, the time between two rounds of ghosts, and
    // how long each ghost stays. A tick of 0 makes ghosts in each frame of the blur.
    float motionBlurDuration = 0, motionBlurTick = 0, motionBlurGhostLifetime = 0; // seconds

    // Sets the full duration again instead of adding to it, so a repeated call prolongs a running
    // blur but does not stack.
    void StartMotionBlur() { _motionBlurTime = motionBlurDuration; }

private:
    struct Ghost {
        Handle<SceneObject> object;
        float timeLeft;
    };

    void LateUpdate() override {
        const float deltaTime = Application::Get().GetTime().delta;
        // Comes before the early return, so the ghosts that remain still expire after the blur
        // itself has ended.
        RemoveGhosts(deltaTime);
        if (_motionBlurTime <= 0) return;
        _motionBlurTime -= deltaTime;
        if ((_motionBlurPeriodTime -= deltaTime) > 0) return;
        _motionBlurPeriodTime = motionBlurTick;
        // The ghosts are children of the same object and have a Figure too. Without the test for
        // their material, each round would also copy the earlier copies, and their number would
        // multiply.
        for (const Figure* figure : Object().GetComponentsInChildren<Figure>())
            if (figure->material != ghostMaterial) AddGhost(*figure);
    }
    void OnDisable() override {
        _motionBlurTime = 0;
        // An infinite elapsed time brings the time left of each ghost below zero, so all of them
        // are removed.
        RemoveGhosts(std::numeric_limits<float>::infinity());
    }

    void AddGhost(const Figure& figure) {
        SceneObject& object = Object().AddChild("Ghost");
        object.layer(Object().layer());
        Figure& ghost = Figure::AddTo(object, figure.model->name);
        ghost.material = ghostMaterial;
        ghost.hasShadow = false;
        // Both figures are made from the model of the same name, so equal indices mean the same
        // part. Copying the placement part by part gives the ghost the pose of this moment.
        for (int32_t i = 0; i < figure.objects.Count(); i++)
            ghost.objects[i]->transform.PlaceInWorld(
                figure.objects[i]->transform.LocalToWorld(), figure.objects[i]->transform.rotation());
        _ghosts.push_back({&object, motionBlurGhostLifetime});
    }
    void RemoveGhosts(float elapsed) {
        // The time is subtracted first in the condition, so a ghost ages even if its object is
        // already gone. The handle is tested because something else may have destroyed the object.
        for (Ghost& ghost : _ghosts)
            if ((ghost.timeLeft -= elapsed) <= 0 && ghost.object) ghost.object->Destroy();
        std::erase_if(_ghosts, [](const Ghost& ghost) { return ghost.timeLeft <= 0; });
    }

    float _motionBlurTime = 0, _motionBlurPeriodTime = 0;
    std::vector<Ghost> _ghosts;
};
DESCRIBED(WeaponMotionBlur)
DESCRIBE(WeaponMotionBlur, BASE(Component) FIELDS(ghostMaterial, motionBlurDuration, motionBlurTick,
                               motionBlurGhostLifetime) ACTIONS(StartMotionBlur))

} // namespace Gameplay
