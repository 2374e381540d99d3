#include "Core/Views/HitViews.h"
#include "Core/Views/IThirdPersonView.h"
#include "Render/SkinnedMeshRenderer.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

// On the root of a bot's view: the anchors that shots and effects attach to.
struct ThirdPersonView final : Component, IThirdPersonView {
    Handle<SceneObject> _muzzleTransform, chainLightningNode, _elementalEffectFXTransform;
    List<Handle<SceneObject>> additionalMuzzleTransforms;
    Handle<SkinnedMeshRenderer> skinnedMeshRenderer;

    SceneObject& rootGameObject() const override { return Object(); }
    Handle<IBotCharacterFX> BotCharacterSFX() const override { return Object().GetComponent<IBotCharacterFX>(); }
    Handle<SceneObject> MuzzleTransform() const override { return _muzzleTransform; }
    std::span<const Handle<SceneObject>> AdditionalMuzzleTransforms() const override {
        return {additionalMuzzleTransforms.begin(), additionalMuzzleTransforms.end()};
    }
    Handle<SceneObject> ChainLightningNode() const override { return chainLightningNode; }
    Handle<SceneObject> elementalEffectFXTransform() const override { return _elementalEffectFXTransform; }
    Handle<SkinnedMeshRenderer> bodyRenderer() const override { return skinnedMeshRenderer; }
};
DESCRIBE(ThirdPersonView, BASE(Component) FIELDS(_muzzleTransform, chainLightningNode, _elementalEffectFXTransform,
                              additionalMuzzleTransforms, skinnedMeshRenderer))

} // namespace Gameplay
