#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityContext.h"

namespace Gameplay::ECS::Components {

using EffectsComponents = ComponentList<struct PositionComponent, struct ToDeleteComponent, struct TransformComponent>;

} // namespace Gameplay::ECS::Components

// The context of effects that have a position in the world.
struct EffectsContext : EntityContext<EffectsContext> {
    static constexpr std::string_view Name = "Effects";
    using Components = Gameplay::ECS::Components::EffectsComponents;
};
using EffectsEntity = EntityOf<EffectsContext>;
