#include "Core/Views/LevelVisibility.h"

#include "Core/GameplayGeometry.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Rotations.h"

namespace Kvd::Features::Gameplay::GodRays::Runtime::Presentation {

DESCRIBE(GodRayLight, BASE(Component) FIELDS(maxAngleDifference))
DESCRIBE(GodRay, BASE(Component) FIELDS(godRayObjects))

void GodRay::DeactivateAll() const {
    for (const Handle<SceneObject>& shaft : godRayObjects)
        if (shaft) shaft->activeSelf(false);
}

void GodRayVisibility::Process() {
    const auto lights = Application::Get().FindComponents<GodRayLight>();
    if (lights.empty()) return;
    const auto forward = [](const Component* component) {
        return ::Gameplay::ForwardOf(component->Object().transform);
    };
    constexpr float rounding = 0.001f; // degrees; a shaft exactly at the limit stays
    for (const GodRay* ray : Application::Get().FindComponents<GodRay>())
        if (AngleBetween(forward(lights[0]), forward(ray)) > lights[0]->maxAngleDifference + rounding)
            ray->DeactivateAll();
}

} // namespace Kvd::Features::Gameplay::GodRays::Runtime::Presentation

namespace Kvd::Features::Gameplay::LevelEnvironmentVisibility::Runtime::Presentation {

DESCRIBE(LevelEnvironmentVisibility, BASE(Component) FIELDS(hideInEnvironment))

void LevelEnvironmentVisibilityProcessor::Process(EnvironmentMode env) {
    for (const auto* marked : Application::Get().FindComponents<LevelEnvironmentVisibility>())
        if (marked->hideInEnvironment.Contains(env)) marked->Object().activeSelf(false);
}

} // namespace Kvd::Features::Gameplay::LevelEnvironmentVisibility::Runtime::Presentation
