#pragma once
#include "Core/VfxContext.h"

namespace Kvd::Gameplay::VFXs {

// Shows visual effects. The entity goes as soon as the effect has begun; without AutoDelete it stays until it gets
// ToDelete.
class VfxEntityFactory {
public:
    explicit VfxEntityFactory(VfxContext& vfxContext) : _vfxContext(vfxContext) {}

    // The id is the path of the template; without one there is no entity. The position is one in the parent, or in the
    // world without a parent. The effect looks along the normal.
    VfxEntity Play(const String& id, const Vector3& position, const Handle<SceneObject>& parent,
        const std::optional<Vector3>& normal = {}) const;
    VfxEntity PlayScalable(
        const String& id, const Vector3& position, const Handle<SceneObject>& parent, float scaleFactor) const;

private:
    VfxContext& _vfxContext;
};

} // namespace Kvd::Gameplay::VFXs

using Kvd::Gameplay::VFXs::VfxEntityFactory;
