/*
 * Names the component types of the sound context. Two lists of the same name, one per namespace,
 * are joined into one; naming a struct in a list also declares it in that namespace, so the header
 * needs no component definitions.
 */
#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityContext.h"

namespace Gameplay::ECS::Components {

using SfxComponents = ComponentList<struct EntityIdComponent, struct PositionComponent, struct ToDeleteComponent,
    struct TransformComponent>;

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::SFX::Components {

using SfxComponents = ComponentList<struct SfxClipIndexComponent, struct SfxInstanceComponent,
    struct SfxLifeTimeComponent, struct SfxServiceLocatorComponent, struct SfxSoundIdComponent>;

} // namespace Kvd::Features::Gameplay::SFX::Components

// The context of playing sounds.
struct SfxContext : EntityContext<SfxContext> {
    static constexpr std::string_view Name = "Sfx";
    using Components =
        JoinedList<Gameplay::ECS::Components::SfxComponents, Kvd::Features::Gameplay::SFX::Components::SfxComponents>;
};
using SfxEntity = EntityOf<SfxContext>;
using SfxGroup = EntityGroup<SfxContext>;
