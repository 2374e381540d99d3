#pragma once
#include "Scene/SceneObject.h"
#include "Types/Aabb.h"
#include "Types/Color.h"

// Boxes and colours for debug views.
namespace Kvd::PackagesEx::AuxRender {

// Returns the box around the meshes of an object and its active children: in the world, or in the observer's space,
// where it is approximate if that is rotated. Without meshes it is empty, and without an object it is a point.
Aabb GetBoundsByRenderer(const SceneObject* object, const Transform* observer = nullptr);

// Bits 2, 1 and 0 of a corner's index choose the upper x, y and z.
std::array<Vector3, 8> GetBoundsPointsArray(const Aabb& box);
List<Vector3> GetBoundsPoints(const Aabb& box);
// Applies the transform's rotation and position, but not its scale.
void TransformPoints(List<Vector3>& points, const Transform& transform);
// Draws the twelve edges between such corners, until the returned object is destroyed.
SceneObject& DrawBounds(const List<Vector3>& points, Color color);

// Returns one of 127 colours that are easy to tell apart.
Color GetDistinctColor(int32_t id);

} // namespace Kvd::PackagesEx::AuxRender
