#pragma once
#include "Core/Forward.h"

FORWARD(Gameplay, IBotCharacterFX)

namespace Gameplay {

// The anchors at which the shots of a character appear.
struct IWeaponDummiesProvider {
    virtual ~IWeaponDummiesProvider() = default;

    virtual Handle<SceneObject> MuzzleTransform() const = 0;
    virtual std::span<const Handle<SceneObject>> AdditionalMuzzleTransforms() const = 0;
};

// The view of a bot: a root object of its own, whose transform follows the character.
struct ICharacterView : IWeaponDummiesProvider {
    virtual SceneObject& rootGameObject() const = 0;
    virtual Handle<IBotCharacterFX> BotCharacterSFX() const = 0;
};

// A view with anchors that effects attach to. Each anchor may be null.
struct IThirdPersonView : ICharacterView {
    virtual Handle<SceneObject> ChainLightningNode() const = 0;
    virtual Handle<SceneObject> elementalEffectFXTransform() const = 0;
    virtual Handle<SkinnedMeshRenderer> bodyRenderer() const = 0;
};

} // namespace Gameplay
