#include "Core/HitBoxBones.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

DESCRIBE(HitBoxBones::AdditionalBox, FIELDS(index, sticker, boxTransform))
DESCRIBE(HitBoxBones, BASE(Component) FIELDS(bones, additionalBoxes))
