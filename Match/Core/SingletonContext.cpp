#include "Core/SingletonContext.h"

#include "Core/Components/Singleton.h"

SingletonEntity SingletonContext::uniqueEntity() { return GetUniqueEntity<UniqueComponent>(); }

Gameplay::ECS::Components::ServiceLocatorComponent& SingletonContext::services() {
    const auto& services = uniqueEntity().Get<::ServiceLocatorComponent>().value;
    if (!services) throw NullReferenceException();
    return *services;
}
