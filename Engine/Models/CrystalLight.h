#pragma once
#include "Models/GlowBatch.h"

namespace Engine {

// The light that the crystals of chandeliers break: flecks on the floor below, which sway and shimmer, and sparks on
// the crystals themselves.
class CrystalLight {
public:
    // Each halo is a ring of crystals, and its radius that of the ring.
    void Show(std::vector<Halo> rings);
    // Looks for what the flecks fall on at the first call, among colliders of these layers.
    void Add(GlowBatch& glows, const CullingResults& view, int32_t layer, int32_t solidLayers);

private:
    struct Fleck {
        Vector3 center, color;
        Vector3 along, across; // half its size
        Vector3 sway;
        float phase;
    };

    void FindFlecks(const Halo& ring, int32_t solidLayers);

    std::vector<Halo> _rings;
    std::vector<Fleck> _flecks;
    bool _hasFlecks = false;
};

} // namespace Engine
