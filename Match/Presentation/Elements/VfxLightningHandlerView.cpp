#include "Core/Components/Vfx.h"
#include "Core/Views/LinkedView.h"
#include "Presentation/Elements/ILightningHandlerView.h"
#include "Presentation/Elements/LightningDeformer.h"
#include "Scene/Instantiate.h"
#include "Types/Describe.h"
#include "Types/Rotations.h"

namespace Gameplay::VFXs::Lightning {

// Stretches the root of some bolts from a start towards a target, stopping short of it, and at least 1 long.
static void AimBolts(Transform& root, Vector3 start, Vector3 target, float minDistanceToTarget) {
    const Vector3 direction = Normalize(target - start);
    const float length = std::max(Distance(start, target) - minDistanceToTarget, 1.0f);
    root.position(start + direction * (length / 2));
    root.rotation(FromToRotation({1, 0, 0}, direction));
    root.localScale(Vector3{1, 1, 1} * Length(direction * length));
}

// Shows the bolts between the two ends of its entity, and follows them.
class VfxLightningHandlerView final : public LinkedView<VfxEntity>, public ILightningHandlerView, public ILateUpdate {
public:
    void Show(Vector3 start, Vector3 end) override {
        _ends.startPos = start;
        _ends.endPos = end;
        ShowBolts();
    }

    int32_t lightningCount = 1;
    LightningParameters parameters;
    Handle<SceneObject> sample; // the first bolt; its parent is the root of all
    float minDistanceToTarget = 0;

private:
    using LightningComponent = Kvd::Features::Gameplay::Vfx::Components::LightningComponent;

    void Awake() override { sample->activeSelf(false); }

    void PostActivate() override {
        if (!entity().Has<LightningComponent>()) return;
        _ends = entity().Get<LightningComponent>();
        ShowBolts();
    }

    void ShowBolts() {
        while (std::ssize(_items) < lightningCount)
            _items.push_back(_items.empty() ? sample.Get() : &Instantiate(*sample, sample->Parent()));
        for (int32_t i = 0; i < std::ssize(_items); i++) _items[i]->activeSelf(i < lightningCount);
        for (auto* bolt : Object().GetComponentsInChildren<LightningDeformer>()) bolt->SetParameters(parameters);
        LateUpdate();
    }

    void LateUpdate() override {
        if (_items.empty()) return; // it has been given no ends
        if (_ends.startTransform) _ends.startPos = _ends.startTransform->transform.position();
        if (_ends.endTransform) _ends.endPos = _ends.endTransform->transform.position();
        Object().transform.position(_ends.startPos);
        AimBolts(sample->Parent()->transform, _ends.startPos, _ends.endPos, minDistanceToTarget);
    }

    std::vector<Handle<SceneObject>> _items;
    LightningComponent _ends;
};
DESCRIBED(VfxLightningHandlerView)
DESCRIBE(VfxLightningHandlerView, BASE(Component) FIELDS(lightningCount, parameters, sample, minDistanceToTarget))

// The same without an entity: its owner gives it the two ends.
struct Lightning final : Component, ILateUpdate {
    Handle<SceneObject> prefab, root;
    int32_t lightningCount = 1;
    LightningParameters parameters;
    float minDistanceToTarget = 0;
    std::function<Vector3()> source, target;

    void Awake() override {
        for (int32_t i = 0; i < lightningCount; i++) Instantiate(*prefab, root.Get()).name = "Lightning";
        for (auto* bolt : Object().GetComponentsInChildren<LightningDeformer>(true)) bolt->SetParameters(parameters);
    }
    void LateUpdate() override {
        if (!source || !target) return;
        Object().transform.position(source());
        AimBolts(root->transform, source(), target(), minDistanceToTarget);
    }
};
DESCRIBED(Lightning)
DESCRIBE(Lightning, BASE(Component) FIELDS(prefab, root, lightningCount, parameters, minDistanceToTarget))

} // namespace Gameplay::VFXs::Lightning
