/*
 * Describes an effect to be played as an entity of the visual effects context. Play adds the id,
 * template path, parent and position, and PlayScalable adds a scale to the entity that Play
 * returns. The context's entityIdFactory must be set first, since Play takes the entity's id from
 * it.
 */
#include "Core/Vfx/VfxEntityFactory.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Vfx.h"

namespace Kvd::Gameplay::VFXs {

namespace Vfx = Features::Gameplay::Vfx::Components;

VfxEntity VfxEntityFactory::Play(const String& id, const Vector3& position, const Handle<SceneObject>& parent,
    const std::optional<Vector3>& normal) const {
    if (id.IsNullOrEmpty()) return nullptr;
    const VfxEntity entity = _vfxContext.CreateEntity();
    entity.Add<EntityIdComponent>(_vfxContext.entityIdFactory->Create());
    entity.Add<Vfx::PrefabComponent>(id);
    entity.Add<Vfx::ParentComponent>(parent);
    entity.Add<Vfx::PositionComponent>(position);
    if (normal) entity.Add<Vfx::DirectionComponent>(*normal);
    // The entity goes once its effect has started, so callers shouldn't keep it for later changes.
    entity.Set<Vfx::AutoDeleteComponent>(true);
    return entity;
}

VfxEntity VfxEntityFactory::PlayScalable(
    const String& id, const Vector3& position, const Handle<SceneObject>& parent, float scaleFactor) const {
    const VfxEntity entity = Play(id, position, parent);
    // Play returns no entity for an empty id, and then there is nothing to scale.
    if (entity) entity.Add<Vfx::ScaleComponent>(scaleFactor);
    return entity;
}

} // namespace Kvd::Gameplay::VFXs
