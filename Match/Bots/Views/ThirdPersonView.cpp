#include "Core/Views/HitViews.h"
#include "Core/Views/IThirdPersonView.h"
#include "Render/SkinnedMeshRenderer.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

// On the root of a bot's view: the anchors that shots and effects attach to. A weapon with anchors of its own, on the
// root or below it, has the muzzles.
struct ThirdPersonView final : Component, IThirdPersonView {
    Handle<SceneObject> _muzzleTransform, chainLightningNode, _elementalEffectFXTransform;
    List<Handle<SceneObject>> additionalMuzzleTransforms;
    Handle<SkinnedMeshRenderer> skinnedMeshRenderer;

    SceneObject& rootGameObject() const override { return Object(); }
    Handle<IBotCharacterFX> BotCharacterSFX() const override { return Object().GetComponent<IBotCharacterFX>(); }
    Handle<SceneObject> MuzzleTransform() const override {
        const IWeaponDummiesProvider* weapon = FindWeapon();
        return weapon ? weapon->MuzzleTransform() : _muzzleTransform;
    }
    std::span<const Handle<SceneObject>> AdditionalMuzzleTransforms() const override {
        if (const IWeaponDummiesProvider* weapon = FindWeapon()) return weapon->AdditionalMuzzleTransforms();
        return {additionalMuzzleTransforms.begin(), additionalMuzzleTransforms.end()};
    }
    Handle<SceneObject> ChainLightningNode() const override { return chainLightningNode; }
    Handle<SceneObject> elementalEffectFXTransform() const override { return _elementalEffectFXTransform; }
    Handle<SkinnedMeshRenderer> bodyRenderer() const override { return skinnedMeshRenderer; }

private:
    const IWeaponDummiesProvider* FindWeapon() const {
        for (const IWeaponDummiesProvider* found : Object().GetComponentsInChildren<IWeaponDummiesProvider>())
            if (found != this) return found;
        return nullptr;
    }
};
DESCRIBE(ThirdPersonView, BASE(Component) FIELDS(_muzzleTransform, chainLightningNode, _elementalEffectFXTransform,
                              additionalMuzzleTransforms, skinnedMeshRenderer))

} // namespace Gameplay
