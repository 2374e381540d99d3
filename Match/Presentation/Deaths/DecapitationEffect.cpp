#include "Core/Lifetime/EntityObjects.h"
#include "Core/Views/DeathViews.h"
#include "Diagnostics/Log.h"
#include "Particles/ParticleSystem.h"
#include "Physics/Collider.h"
#include "Physics/Rigidbody.h"
#include "Scene/FindObject.h"
#include "Types/Describe.h"

namespace Gameplay::VFXs {

// After a head shot, the bone "head" shrinks away and an effect plays where it was.
class DecapitationEffect final : public Component, public IDecapitationEffect {
public:
    String effectPrefabPath;

    bool Init(const String& path) override {
        if (std::exchange(effectPrefabPath, path) != path && _effect) std::exchange(_effect, nullptr)->Destroy();
        if (FindDescendant(Object(), "head")) return true;
        LOG(Warn, "DecapitationEffect: Cannot find Head body type, deleting self");
        Destroy();
        return false;
    }

    void Play() override {
        constexpr float decapitationScale = 0.0001f;
        _head = FindDescendant(Object(), "head");
        if (!_head) return;
        if (auto* body = _head->GetComponent<Rigidbody>()) body->enabled(false);
        if (auto* collider = _head->GetComponent<Collider>()) collider->enabled(false);
        _initialHeadScale = _head->transform.localScale();
        _head->transform.localScale(Vector3{1, 1, 1} * decapitationScale);

        // Beside the head and not below it, whose scale it would take.
        if (!_effect && !effectPrefabPath.IsNullOrEmpty())
            _effect = &InstantiatePrefab(effectPrefabPath, _head->Parent());
        if (!_effect) return;
        _effect->activeSelf(true);
        _effect->transform.position(_head->transform.position() + Vector3{0, 0.2f, 0});
        if (auto* particles = _effect->GetComponent<ParticleSystem>()) particles->Play();
    }

private:
    void OnDisable() override {
        if (_head) std::exchange(_head, nullptr)->transform.localScale(_initialHeadScale);
    }

    Handle<SceneObject> _head, _effect; // the head while it is off
    Vector3 _initialHeadScale;
};
DESCRIBED(DecapitationEffect)
DESCRIBE(DecapitationEffect, BASE(Component) FIELDS(effectPrefabPath))

} // namespace Gameplay::VFXs
