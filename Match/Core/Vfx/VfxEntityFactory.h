#pragma once
#include "Core/VfxContext.h"

namespace Kvd::Gameplay::VFXs {

// Creates the entities of visual effects. An entity is deleted once its effect has started; without AutoDelete it
// stays until it gets ToDelete.
class VfxEntityFactory {
public:
    explicit VfxEntityFactory(VfxContext& vfxContext) : _vfxContext(vfxContext) {}

    // The id is the template's path; an empty id creates no entity. The position is local to the parent, or in world
    // space without a parent. The effect faces along the normal.
    VfxEntity Play(const String& id, const Vector3& position, const Handle<SceneObject>& parent,
        const std::optional<Vector3>& normal = {}) const;
    VfxEntity PlayScalable(
        const String& id, const Vector3& position, const Handle<SceneObject>& parent, float scaleFactor) const;

private:
    VfxContext& _vfxContext;
};

} // namespace Kvd::Gameplay::VFXs

using Kvd::Gameplay::VFXs::VfxEntityFactory;
