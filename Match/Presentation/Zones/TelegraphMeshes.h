#pragma once
#include "Render/Mesh.h"

// The meshes of the warnings on the ground. The first part of each is a wall along the outline, with v from 0 at its
// foot to 1 at its top; the second is the flat fill. Lengths are in metres.
namespace Kvd::Features::Gameplay::Telegraphing::Presentation {

struct TelegraphHeights {
    float yMin = -0.1f, yFlat = 0.1f, yMax = 1;
};

void BuildCircleMesh(Mesh& mesh, float radius, int32_t sectors, bool useFlat, TelegraphHeights heights);
// Centred on the Z axis; the angle is in degrees.
void BuildSectorMesh(
    Mesh& mesh, float minRadius, float maxRadius, float angle, int32_t sectors, TelegraphHeights heights);
// Extends forward from the origin.
void BuildRectMesh(Mesh& mesh, float width, float length, TelegraphHeights heights);

} // namespace Kvd::Features::Gameplay::Telegraphing::Presentation
