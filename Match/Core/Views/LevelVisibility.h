#pragma once
#include "Records/Forward/Events.h"
#include "Scene/Component.h"

// Two passes over the loaded scenes, which run once when a level has been built.
namespace Kvd::Features::Gameplay::GodRays::Runtime::Presentation {

// Marks the main light of a scene.
struct GodRayLight final : Component {
    float maxAngleDifference = 30; // degrees
};
DESCRIBED(GodRayLight)

// Marks a group of light shafts, which point along its Z axis.
struct GodRay final : Component {
    List<Handle<SceneObject>> godRayObjects;

    void DeactivateAll() const;
};
DESCRIBED(GodRay)

struct GodRayVisibility {
    // Switches off the shafts that disagree with the direction of the main light.
    static void Process();
};

} // namespace Kvd::Features::Gameplay::GodRays::Runtime::Presentation

namespace Kvd::Features::Gameplay::LevelEnvironmentVisibility::Runtime::Presentation {

struct LevelEnvironmentVisibility final : Component {
    List<EnvironmentMode> hideInEnvironment;
};
DESCRIBED(LevelEnvironmentVisibility)

struct LevelEnvironmentVisibilityProcessor {
    // Switches off the objects that are hidden at this time of day or in this weather.
    static void Process(EnvironmentMode env);
};

} // namespace Kvd::Features::Gameplay::LevelEnvironmentVisibility::Runtime::Presentation

using Kvd::Features::Gameplay::GodRays::Runtime::Presentation::GodRayVisibility;
using Kvd::Features::Gameplay::LevelEnvironmentVisibility::Runtime::Presentation::LevelEnvironmentVisibilityProcessor;
