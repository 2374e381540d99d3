#pragma once
#include "Ecs/EntityContext.h"

// A context that tests share.
namespace Zoo {

struct HealthComponent {
    int32_t health = 0, maxHealth = 0;
};
struct NameComponent {
    String name;
    using Index = PrimaryIndex<&NameComponent::name>;
};
struct CageComponent {
    int32_t cage = 0;
    using Index = PlainIndex<&CageComponent::cage>;
};
// Does something when it goes.
struct LastWill {
    std::shared_ptr<void> deed;
};
struct TimeComponent {
    static constexpr bool IsUnique = true;
    float time = 0;
};
struct NightComponent {
    static constexpr bool IsUnique = true;
};
struct HungryComponent {};
struct ToDeleteComponent {};

struct ZooContext : EntityContext<ZooContext> {
    static constexpr std::string_view Name = "Zoo";
    using Components = ComponentList<HealthComponent, NameComponent, CageComponent, LastWill, TimeComponent,
        NightComponent, HungryComponent, ToDeleteComponent>;
};
using Animal = EntityOf<ZooContext>;

} // namespace Zoo
