/*
 * Reaches the match's services, run data and options through components of one unique entity. The
 * three accessors look that entity up on every call and throw NullReferenceException when the
 * component holds nothing, so callers get a plain reference.
 */
#include "Core/SingletonContext.h"

#include "Core/Components/Singleton.h"

SingletonEntity SingletonContext::uniqueEntity() { return GetUniqueEntity<UniqueComponent>(); }

Gameplay::ECS::Components::ServiceLocatorComponent& SingletonContext::services() {
    const auto& services = uniqueEntity().Get<::ServiceLocatorComponent>().value;
    if (!services) throw NullReferenceException();
    return *services;
}

RunDataManager& SingletonContext::runData() {
    const auto& runData = uniqueEntity().Get<RunDataComponent>().runData;
    if (!runData) throw NullReferenceException();
    return *runData;
}

const GameplayOptions& SingletonContext::options() {
    const auto& options = uniqueEntity().Get<GameplayOptionsComponent>().gameplayOptions;
    if (!options) throw NullReferenceException();
    return *options;
}
