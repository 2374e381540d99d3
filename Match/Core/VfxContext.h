/*
 * Defines the context of visual effects: its component types, joined from two namespaces, the
 * factory of entity ids and the provider of templates. VfxEntityFactory creates entities in it.
 */
#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityContext.h"

namespace Kvd::Gameplay::VFXs {
class IVfxAssetProvider;
}

namespace Gameplay::ECS::Components {

using VfxComponents = ComponentList<struct EntityIdComponent, struct ToDeleteComponent>;

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Vfx::Components {

// Other contexts have different components of the same names.
struct ParentComponent;
// Not the PositionComponent of Gameplay::ECS::Components, which sounds use; code that deals with
// both has to qualify the name, as VfxEntityFactory does with Vfx::.
struct PositionComponent;
struct PrefabComponent;

using VfxComponents = ComponentList<struct AimDirectionComponent, struct AutoDeleteComponent, struct DirectionComponent,
    struct ElementalFxTransformComponent, struct LightningComponent, ParentComponent, PositionComponent,
    PrefabComponent, struct ScaleComponent, struct SkinnedMeshRendererComponent, struct TracerComponent>;

} // namespace Kvd::Features::Gameplay::Vfx::Components

// Visual effects.
struct VfxContext : EntityContext<VfxContext> {
    static constexpr std::string_view Name = "Vfx";
    using Components =
        JoinedList<Gameplay::ECS::Components::VfxComponents, Kvd::Features::Gameplay::Vfx::Components::VfxComponents>;

    // Has to be set before VfxEntityFactory::Play gets a nonempty id.
    std::shared_ptr<EntityIdFactory> entityIdFactory;
    std::shared_ptr<Kvd::Gameplay::VFXs::IVfxAssetProvider> assetProvider; // of the templates
};
using VfxEntity = EntityOf<VfxContext>;
