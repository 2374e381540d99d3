#pragma once
#include "Scene/Component.h"
#include "Types/Vector.h"

namespace Engine {

// A joint of a model. Clips move it relative to its rest position, so that one clip fits skeletons of every size.
class Bone final : public Component {
public:
    Vector3 rest; // local position

    Vector3 offset() const;
    void offset(Vector3 value);
    // A uniform local scale.
    float size() const;
    void size(float value);
};
DESCRIBED(Bone)

// Returns "armL" for "armR" and the reverse; any other name as it is.
String MirroredBoneName(const String& name);

} // namespace Engine
