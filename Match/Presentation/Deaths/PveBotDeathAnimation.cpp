#include "Animation/Animator.h"
#include "Core/Views/BotAnimations.h"
#include "Models/Face.h"
#include "Physics/Collider.h"
#include "Presentation/Deaths/RestPose.h"
#include "Presentation/Deaths/RigRagdoll.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::Animation {

// Lets a dead bot fall as a ragdoll. Without authored bodies it rigs its figure at the first death, so that a living
// bot costs the physics nothing. When the view goes back to its pool, everything is as it was.
class PveBotDeathAnimation final : public Component, public ICharacterDeathRagdoll {
public:
    List<Handle<Rigidbody>> rigidbodies;
    List<Handle<SceneObject>> relaxTransforms; // bones that go back to their rest pose when it starts
    Handle<Rigidbody> pelvis;                  // takes a hit that names no body; without one, the first
    float hitForce = 1, massMutiplier = 1;
    float maxHitSpeed = 30; // metres per second that a hit may give one body
    // How fast it topples onto its back, in metres per second for each metre above its feet. Giants that just collapse
    // would fall into the camera.
    float toppling = 0;

    bool PlayDeath() override {
        const std::vector<Collider*> hitBoxes = Object().GetComponentsInChildren<Collider>();
        if (!std::exchange(_isPrepared, true)) PrepareBodies();
        if (rigidbodies.IsEmpty()) return false;
        _isDead = true;
        SetAnimated(false);
        ShutEyes(true);
        for (const RestPose& pose : _relaxPoses) pose.Restore();
        for (Collider* hitBox : hitBoxes) {
            // The colliders of an earlier ragdoll are off, and must not come on with the hit boxes.
            if (!hitBox->enabled()) continue;
            hitBox->enabled(false);
            _hitBoxes.push_back(hitBox);
        }
        const Transform& feet = Object().transform;
        const Vector3 backwards = feet.rotation() * Vector3{0, 0, -toppling};
        for (const Handle<Rigidbody>& body : rigidbodies) {
            SetPhysical(*body, true);
            body->velocity = backwards * (body->Object().transform.position().y - feet.position().y);
        }
        return true;
    }

    void ApplyForce(Vector3 force, const Handle<Rigidbody>& hitBody) override {
        const Handle<Rigidbody> body = hitBody ? hitBody : pelvis;
        if (body) body->AddImpulse(Normalize(force) * std::min(Length(force) * hitForce, maxHitSpeed * body->mass));
    }

private:
    void Awake() override {
        for (const Handle<SceneObject>& bone : relaxTransforms) _relaxPoses.emplace_back(*bone);
        for (const Handle<Rigidbody>& body : rigidbodies) {
            _restPoses.emplace_back(body->Object());
            body->isKinematic = true;
        }
        const auto figures = Object().GetComponentsInChildren<Figure>(true);
        if (!rigidbodies.IsEmpty() || figures.empty()) return;
        _figure = figures[0];
        for (const Handle<SceneObject>& object : _figure->objects) _restPoses.emplace_back(*object);
    }

    void PrepareBodies() {
        if (_figure && _figure->model) rigidbodies = RigRagdoll(*_figure);
        for (const Handle<Rigidbody>& body : rigidbodies) body->mass *= massMutiplier;
        if (!pelvis && !rigidbodies.IsEmpty()) pelvis = rigidbodies[0];
    }

    void OnDisable() override {
        if (!std::exchange(_isDead, false)) return;
        for (const Handle<Rigidbody>& body : rigidbodies)
            if (body) SetPhysical(*body, false);
        for (const RestPose& pose : _restPoses) pose.Restore();
        for (const Handle<Collider>& hitBox : std::exchange(_hitBoxes, {}))
            if (hitBox) hitBox->enabled(true);
        SetAnimated(true);
        ShutEyes(false);
    }

    static void SetPhysical(Rigidbody& body, bool isPhysical) {
        body.isKinematic = !isPhysical;
        body.velocity = body.angularVelocity = {};
        body.enabled(isPhysical);
        if (isPhysical) body.Object().layer(Common::LayerConsts::RagdollLayer);
        if (auto* collider = body.Object().GetComponent<Collider>()) collider->enabled(isPhysical);
    }

    void SetAnimated(bool isAnimated) const {
        for (Animator* animator : Object().GetComponentsInChildren<Animator>(true)) {
            if (isAnimated) animator->Rebind();
            animator->enabled(isAnimated);
        }
        for (auto* aiming : Object().GetComponentsInChildren<ICharacterAiming>(true))
            aiming->SetAimingControllerEnabled(isAnimated);
    }

    void ShutEyes(bool areShut) const {
        if (auto* face = Object().GetComponent<Face>()) face->blink = areShut;
    }

    Handle<Figure> _figure;
    std::vector<RestPose> _restPoses, _relaxPoses;
    std::vector<Handle<Collider>> _hitBoxes; // switched off while it is dead
    bool _isPrepared = false, _isDead = false;
};
DESCRIBED(PveBotDeathAnimation)
DESCRIBE(PveBotDeathAnimation,
    BASE(Component) FIELDS(rigidbodies, relaxTransforms, pelvis, hitForce, massMutiplier, maxHitSpeed, toppling))

} // namespace Gameplay::Animation
