#pragma once
#include "Render/SkinnedMeshRenderer.h"

// The skinned mesh of its object follows the same bones as another one. Not used by the game.
class BoneRetarget : public Component {
public:
    Handle<SkinnedMeshRenderer> targetSkin;

protected:
    void Start() override;
};
DESCRIBED(BoneRetarget)
