#pragma once
#include "Particles/EffectRenderer.h"
#include "Types/Curve.h"
#include "Types/Gradient.h"

namespace Engine {

// The base of bands that follow points and face the camera. The sprite's Y axis runs along the band.
class RibbonRenderer : public EffectRenderer {
public:
    float width = 0.1f; // metres
    Color color{1, 1, 1};
    // Width and colour factors along the ribbon, from the first point, at 0, to the last, at 1.
    Curve widthCurve;
    Gradient colorGradient;

protected:
    bool IsStretched() const final { return true; }
    // The points are in world space.
    void AddRibbon(MeshData& data, const Rect& uv, std::span<const Vector3> points) const;
};
DESCRIBED(RibbonRenderer)

// A line through given points: a laser, a path on the floor.
class LineRenderer final : public RibbonRenderer {
public:
    List<Vector3> positions;
    bool useWorldSpace = true;

private:
    void Build(MeshData& data, const Rect& uv) override;
};
DESCRIBED(LineRenderer)

// The path that its object has taken lately. The first point of the band is the object.
class TrailRenderer final : public RibbonRenderer, public ILateUpdate {
public:
    float time = 0.3f;              // seconds for which a point stays
    float minVertexDistance = 0.2f; // metres
    bool emitting = true;

    void Clear();

private:
    void OnDisable() override;
    void LateUpdate() override;
    void Build(MeshData& data, const Rect& uv) override;

    std::vector<Vector3> _points; // the newest first
    std::vector<double> _times;   // at which they were added
};
DESCRIBED(TrailRenderer)

} // namespace Engine
