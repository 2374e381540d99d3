#pragma once
#include "Audio/AudioReverb.h"
#include "Models/Model.h"
#include "Models/RoomLight.h"
#include "Records/Forward/Events.h"
#include "Records/Maps.h"
#include "Scene/SceneObject.h"
#include "Tasks/Async.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// What a time of day or a weather changes about a room.
struct RoomWeather {
    Map<String, List<Handle<Model>>> props;               // replace those of the theme
    float fogStart = 7, fogDepth = 42, densestFog = 0.6f; // as in RoomLight
    Color fogColor{0, 0, 0, 0};
    float ambientScale = 1, lampScale = 1;
    bool hasCityLight = false; // through the windows of all sides; the sun and the moon shine from one
    RoomGrading grading;
};
DESCRIBED(RoomWeather)

// The palette and the props of a region, on an object of its background scene. All regions share the models of tiles
// and walls, whose marks say where things go:
//
//     Seat, Pillar, ...     a prop of that kind; props may have marks too
//     spawn, spawn.barrel   a SpawnPoint, with the tag after the dot
//     jumpFrom, jumpTo      a JumpPoint
//     weapon                a WeaponSpawnPoint; weapon.subscribers is one for subscribers
struct RoomTheme final : Component {
    // Fills the marks of all scenery below the root. The choice among props depends only on their place, so a level
    // that is built again looks the same. Throws for a mark that has no props.
    void Furnish(SceneObject& root, EnvironmentMode mode) const;
    // Adds a GodRayLight that shines the way of most windows of the furnished level. Call it before GodRayVisibility.
    static void AddGodRayLight(SceneObject& root);
    // Bakes the light of the furnished level on worker threads.
    Async<> Light(SceneObject& root, EnvironmentMode mode) const;

    // Adds the reverberation of the level, which has so many tiles in each direction.
    void AddReverb(SceneObject& root, Vector2Int size) const;

    String palette;
    AudioReverbSettings reverb;             // of a hall
    String stepSFX;                         // of the hero on this floor, when it isn't stone
    Map<String, List<Handle<Model>>> props; // by the name of the mark
    Map<EnvironmentMode, RoomWeather> weathers;

private:
    const RoomWeather& GetWeather(EnvironmentMode mode) const;
    void FillMark(SceneObject& mark, EnvironmentMode mode) const;
};
DESCRIBED(RoomTheme)

} // namespace Kvd::Features::Gameplay::LevelGenerator
