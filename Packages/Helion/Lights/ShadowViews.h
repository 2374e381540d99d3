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

    // Draws the casters on these layers into the current target, and submits the context.
    void DrawCasters(RenderContext& context, ObjectFilter filter, int32_t layerMask) const;
};

// Returns whether anything that a camera may see could cast a shadow from this light, as far as its results show.
bool HasShadowCasters(const Light& light, const Camera& camera, const CullingResults& visible);

// Returns the matrix that maps x and y of clip space to this area of a texture, from 0 to 1, and keeps the depth.
Matrix ClipToTexture(const Rect& area);

} // namespace Kvd::Helion
