#include "Animation/Bone.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Bone, BASE(Component) PROPERTIES(rest, offset, size)) // a copy needs its rest position first

Vector3 Bone::offset() const { return Object().transform.localPosition() - rest; }
void Bone::offset(Vector3 value) { Object().transform.localPosition(rest + value); }

float Bone::size() const { return Object().transform.localScale().x; }
void Bone::size(float value) { Object().transform.localScale({value, value, value}); }

String MirroredBoneName(const String& name) {
    std::string text(name.View());
    if (text.ends_with('R'))
        text.back() = 'L';
    else if (text.ends_with('L'))
        text.back() = 'R';
    return text;
}

} // namespace Engine
