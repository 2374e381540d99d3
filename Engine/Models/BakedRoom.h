#pragma once
#include "Models/GlowBatch.h"

namespace Engine {

// Scenery with its light in the colours of its vertices, merged into few meshes. All of it is in world space.
struct BakedRoom {
    struct Source {
        const ModelData* model;
        Matrix place;
        bool fillsAir = true; // with the light of its windows

        bool operator==(const Source&) const = default;
    };
    struct Lamp {
        Vector3 position, color; // linear
        float range = 0;
        Vector3 direction; // the middle of its light: down, or from a fire on the floor into the room
    };
    // All that has one pattern, or none, within a square of 10 m. Colours have half their strength, so that light can
    // overshoot; alpha is glow.
    struct Chunk {
        int32_t pattern = -1;
        Aabb bounds = Aabb::Empty();
        MeshData near, far;
    };

    std::vector<Chunk> chunks;
    std::vector<Lamp> lamps;
    std::vector<Halo> halos, crystals;
    std::vector<Beam> beams;

    // Uses all cores, and may be called on a worker.
    static BakedRoom Bake(
        std::span<const Source> sources, const Palette& palette, float ambientScale = 1, float lampScale = 1);

    // Returns the light that a colour of the palette stands for.
    static Vector3 ToLinear(Vector3 color);
    // Returns the linear light of all lamps on a surface, as if nothing cast a shadow.
    Vector3 UnshadowedLightAt(Vector3 point, Vector3 normal) const;
};

} // namespace Engine
