#pragma once
#include "Helion/Frame/RenderContext.h"

namespace Kvd::Helion {

// How a light sees the casters of one shadow slice.
struct ShadowView {
    Matrix view, projection;
    Vector4 cullingSphere; // of a directional cascade: its centre and squared radius

    // Covers the part of a camera's frustum between two distances, in whole texels of this resolution.
    static ShadowView OfCascade(
        const Light& light, const CullingResults& camera, float near, float far, int32_t resolution);
    static ShadowView OfSpot(const Light& light);
    // The faces are +x, -x, +y, -y, +z, -z. The bias, in degrees, widens their right angle.
    static ShadowView OfCubeFace(const Light& light, int32_t face, float fieldOfViewBias);

    // Draws those of the casters that it sees into the current target.
    void DrawCasters(RenderContext& context, const CullingResults& casters, ObjectFilter filter) const;
};

// Returns all that casts a shadow on these layers, and stands within this distance of a point along each axis.
CullingResults FindCasters(Vector3 center, float reach, int32_t layerMask);
// Returns whether this light shines on any of the casters.
bool HasShadowCasters(const Light& light, const CullingResults& casters, ObjectFilter filter);

// Returns the matrix that maps x and y of clip space to this area of a texture, from 0 to 1, and keeps the depth.
Matrix ClipToTexture(const Rect& area);

} // namespace Kvd::Helion
