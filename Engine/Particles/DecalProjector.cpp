#include "Particles/DecalProjector.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(DecalProjector, BASE(EffectRenderer) FIELDS(color, lift))

void DecalProjector::Build(MeshData& data, const Rect& uv) {
    const Matrix& toWorld = Object().transform.LocalToWorld();
    const Vector3 up = Normalize(toWorld.Column(2)) * -lift;
    for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}})
        data.vertices.push_back({.position = toWorld.TransformPoint({corner.x - 0.5f, corner.y - 0.5f, 0}) + up,
            .uv = uv.Min() + uv.Size() * corner,
            .color = color});
    data.AddTriangle(0, 1, 2);
    data.AddTriangle(2, 3, 0);
}

} // namespace Engine
