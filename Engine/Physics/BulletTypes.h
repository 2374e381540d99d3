#pragma once
#include "Physics/RoundedBox.h"

#include <LinearMath/btTransform.h>

// Conversions to and from Bullet's types, for the sources of this folder. Axes and quaternions are the same in both.
namespace Engine::Physics {

inline btVector3 ToBullet(Vector3 vector) { return {vector.x, vector.y, vector.z}; }
inline btQuaternion ToBullet(const Quaternion& rotation) { return {rotation.x, rotation.y, rotation.z, rotation.w}; }
inline btTransform PoseOf(const RoundedBox& box) { return btTransform(ToBullet(box.rotation), ToBullet(box.center)); }

inline Vector3 FromBullet(const btVector3& vector) { return {vector.x(), vector.y(), vector.z()}; }
inline Quaternion FromBullet(const btQuaternion& rotation) {
    return {rotation.x(), rotation.y(), rotation.z(), rotation.w()};
}

} // namespace Engine::Physics
