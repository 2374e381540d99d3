#include "Animation/AnimationClip.h"
#include "Core/Views/IDetachablePartsView.h"
#include "Particles/ParticleSystem.h"
#include "Physics/Collider.h"
#include "Physics/Rigidbody.h"
#include "Presentation/Deaths/RestPose.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::Animation {

// A piece of a bot that a hit knocks off. All references but the body may be none.
struct DetachablePart {
    Handle<Rigidbody> rigidbody;
    Handle<Collider> linkedHiddenCollider; // can be hit only once the piece is off
    Handle<Renderer> attachedPartRenderer, detachedPartRenderer;
    Handle<ParticleSystem> particleFX;
    float hitForce = 1, additionalUpForce = 0, randomUpForceOffset = 1, massMultiplier = 1;
    int32_t customSfxIndex = -1; // of the bot's own sounds
};
DESCRIBED(DetachablePart)
DESCRIBE(DetachablePart, FIELDS(rigidbody, linkedHiddenCollider, attachedPartRenderer, detachedPartRenderer, particleFX,
                             hitForce, additionalUpForce, randomUpForceOffset, massMultiplier, customSfxIndex))

class DetachablePartsView final : public Component, public IDetachablePartsView {
public:
    List<DetachablePart> detachableParts;

    void ApplyForce(Vector3 impulse, SceneObject& hit) override {
        for (const DetachablePart& part : detachableParts) {
            const SceneObject* piece = part.rigidbody ? &part.rigidbody->Object() : nullptr;
            if (piece && (piece == &hit || piece == hit.Parent()) && part.rigidbody->isKinematic)
                return Detach(part, impulse);
        }
    }

private:
    void Awake() override {
        for (const DetachablePart& part : detachableParts) {
            part.rigidbody->mass *= part.massMultiplier;
            part.rigidbody->Object().ForEach([&](SceneObject& object) { _restPoses.emplace_back(object); });
        }
    }
    // Here and not when the view is disabled, since the tree of objects can't change in the middle of that.
    void OnEnable() override { Reattach(); }
    void OnDisable() override {
        ForEachLoosePiece([](SceneObject& piece) { piece.activeSelf(false); });
    }
    void OnDestroy() override {
        ForEachLoosePiece([](SceneObject& piece) { piece.Destroy(); });
    }

    void Detach(const DetachablePart& part, Vector3 impulse) const {
        Rigidbody& body = *part.rigidbody;
        body.isKinematic = false;
        body.Object().SetParent(nullptr);
        body.Object().ForEach([](SceneObject& object) {
            using Common::LayerConsts;
            if (object.layer() == LayerConsts::BodyPartsLayer) object.layer(LayerConsts::RagdollLayer);
        });
        body.AddImpulse(impulse * part.hitForce);
        if (part.additionalUpForce > 0) // off its centre, so that it spins
            body.AddImpulse({0, part.additionalUpForce, 0},
                body.Object().transform.position() +
                    Random::OnUnitSphere() * (Random::Value() * part.randomUpForceOffset));
        Show(part, true);
        if (part.particleFX) part.particleFX->Play();
        if (part.customSfxIndex >= 0) AnimationEvent{0, "PlaySFXByIndex", part.customSfxIndex}.Call(Object());
    }

    void Reattach() const {
        for (const RestPose& pose : _restPoses) pose.Restore();
        for (const DetachablePart& part : detachableParts) {
            if (!part.rigidbody) continue;
            part.rigidbody->isKinematic = true;
            part.rigidbody->velocity = part.rigidbody->angularVelocity = {};
            part.rigidbody->Object().activeSelf(true);
            Show(part, false);
        }
    }

    static void Show(const DetachablePart& part, bool isLoose) {
        if (part.linkedHiddenCollider) part.linkedHiddenCollider->enabled(isLoose);
        if (part.attachedPartRenderer) part.attachedPartRenderer->enabled(!isLoose);
        if (part.detachedPartRenderer) part.detachedPartRenderer->enabled(isLoose);
    }

    template<class F> void ForEachLoosePiece(F call) const {
        for (const DetachablePart& part : detachableParts)
            if (part.rigidbody && !part.rigidbody->isKinematic) call(part.rigidbody->Object());
    }

    std::vector<RestPose> _restPoses;
};
DESCRIBED(DetachablePartsView)
DESCRIBE(DetachablePartsView, BASE(Component) FIELDS(detachableParts))

} // namespace Gameplay::Animation
