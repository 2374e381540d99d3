#pragma once
#include "Models/BakedRoom.h"
#include "Scene/SceneObject.h"

namespace Engine {

class Light;

// The lamps and windows of a baked room for pipelines that let figures stand in their light. Each is a baked light on a
// child object of the room.
class RoomLamps {
public:
    // Replaces the lights of an earlier room.
    void Show(SceneObject& room, const BakedRoom& baked);
    // Draws the light of the windows as volumes of dusty air, which also throw the panes on whatever they meet.
    void AddBeams(CullingResults& results, int32_t layer) const;
    // Draws the glow of the lamps in fog, and a layer of it above the floor at this height.
    void AddFog(CullingResults& results, int32_t layer, float floor) const;

private:
    // What the light in the air is drawn with.
    struct Volume {
        Matrix toWorld; // of its box: x and y from -1 to 1, z from 0 to 1; from a window on, along the light
        Vector3 center;
        float radius;
        ShaderValues values;
    };

    static void Add(CullingResults& results, int32_t layer, std::span<const Volume> volumes, const String& materialPath,
        float farthest);
    Light& AddLight(SceneObject& room, Vector3 position, Vector3 direction, Vector3 color);

    std::vector<Handle<SceneObject>> _lights;
    std::vector<Volume> _beams, _glows;
};

} // namespace Engine
