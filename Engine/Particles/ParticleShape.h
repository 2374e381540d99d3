#pragma once
#include "Render/SkinnedMeshRenderer.h"
#include "Types/Matrix.h"

namespace Engine {

// The shape that emits particles, which also gives their first direction.
enum class ParticleShapeType : int32_t {
    Cone,        // along the Z axis, from a disc that may have a length
    Sphere,      // away from the middle
    Circle,      // away from the middle, in the plane of X and Y
    Box,         // along the Z axis, from anywhere in a cube of length 1
    Mesh,        // along its normals
    SkinnedMesh, // the same, as bones move it
};
DESCRIBED(ParticleShapeType)

struct ParticleShape {
    ParticleShapeType type = ParticleShapeType::Cone;
    float radius = 1;
    float angle = 25, length = 0; // of a cone: from its axis to its side, in degrees
    Vector3 position, rotation, scale = {1, 1, 1};
    Handle<Mesh> mesh;
    Handle<SkinnedMeshRenderer> skinnedMeshRenderer;

    // Where and in which direction a particle starts, in the space of the system.
    struct Start {
        Vector3 position, direction;
    };
    Start Pick(const SceneObject& system) const;
};
DESCRIBED(ParticleShape)

} // namespace Engine
