#pragma once
#include "Particles/EffectRenderer.h"

namespace Engine {

// Lays a sprite on a flat surface: a square of side 1 in its object's X and Y, projected along its Z axis.
class DecalProjector final : public EffectRenderer {
public:
    Color color{1, 1, 1};
    float lift = 0.02f; // metres between the surface and the picture

private:
    void Build(MeshData& data, const Rect& uv) override;
    bool IsStretched() const override { return false; }
};
DESCRIBED(DecalProjector)

} // namespace Engine
