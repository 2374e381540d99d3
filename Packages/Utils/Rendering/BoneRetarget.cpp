#include "Utils/Rendering/BoneRetarget.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

DESCRIBE(BoneRetarget, BASE(Component) FIELDS(targetSkin))

void BoneRetarget::Start() {
    auto* own = Object().GetComponent<SkinnedMeshRenderer>();
    if (own && targetSkin) own->bones = targetSkin->bones.Clone();
}
