#include "Utilities/AuxRender.h"

#include "Models/Figure.h"
#include "Particles/RibbonRenderer.h"
#include "Render/Mesh.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"

namespace Kvd::PackagesEx::AuxRender {

// A figure counts in its rest pose.
static Aabb GetWorldBounds(Renderer& renderer) {
    Aabb box = Aabb::Empty();
    if (const auto* figure = dynamic_cast<Engine::Figure*>(&renderer); figure && figure->model) {
        for (const Vector3 corner : GetBoundsPointsArray(figure->model->data.bounds))
            box.Add(renderer.Object().transform.LocalToWorld().TransformPoint(corner));
    } else if (const Mesh* mesh = renderer.GetMesh()) {
        const Matrix toWorld = renderer.MeshToWorld();
        for (const Vertex& vertex : mesh->Data().vertices) box.Add(toWorld.TransformPoint(vertex.position));
    }
    return box;
}

Aabb GetBoundsByRenderer(const SceneObject* object, const Transform* observer) {
    if (!object) return {};
    const Matrix toObserver = observer ? observer->WorldToLocal() : Matrix();
    Aabb all = Aabb::Empty();
    for (Renderer* renderer : object->GetComponentsInChildren<Renderer>())
        if (const Aabb box = GetWorldBounds(*renderer); !box.IsEmpty())
            for (const Vector3 corner : {box.min, box.max}) all.Add(toObserver.TransformPoint(corner));
    return all;
}

std::array<Vector3, 8> GetBoundsPointsArray(const Aabb& box) {
    std::array<Vector3, 8> corners;
    for (size_t i = 0; i < corners.size(); i++)
        corners[i] = {i & 4 ? box.max.x : box.min.x, i & 2 ? box.max.y : box.min.y, i & 1 ? box.max.z : box.min.z};
    return corners;
}

List<Vector3> GetBoundsPoints(const Aabb& box) {
    List<Vector3> points;
    for (const Vector3 corner : GetBoundsPointsArray(box)) points.Add(corner);
    return points;
}

void TransformPoints(List<Vector3>& points, const Transform& transform) {
    for (Vector3& point : points) point = transform.rotation() * point + transform.position();
}

SceneObject& DrawBounds(const List<Vector3>& points, Color color) {
    constexpr int32_t Walk[] = {0, 1, 5, 4, 0, 2, 3, 1, 3, 7, 5, 7, 6, 4, 6, 2}; // along all twelve edges
    Application& application = Application::Get();
    SceneObject& outline =
        application.LastingScene().Add(Copy(application.GetTemplates().Get("Debug/ColliderOutline")));
    LineRenderer& line = *outline.GetComponent<LineRenderer>();
    line.color = color;
    for (const int32_t corner : Walk) line.positions.Add(points[corner]);
    return outline;
}

Color GetDistinctColor(int32_t id) {
    static constexpr uint32_t Palette[] = {0xFFFF00, 0x1CE6FF, 0xFF34FF, 0xFF4A46, 0x008941, 0x006FA6, 0xA30059,
        0xFFDBE5, 0x7A4900, 0x0000A6, 0x63FFAC, 0xB79762, 0x004D43, 0x8FB0FF, 0x997D87, 0x5A0007, 0x809693, 0xFEFFE6,
        0x1B4400, 0x4FC601, 0x3B5DFF, 0x4A3B53, 0xFF2F80, 0x61615A, 0xBA0900, 0x6B7900, 0x00C2A0, 0xFFAA92, 0xFF90C9,
        0xB903AA, 0xD16100, 0xDDEFFF, 0x000035, 0x7B4F4B, 0xA1C299, 0x300018, 0x0AA6D8, 0x013349, 0x00846F, 0x372101,
        0xFFB500, 0xC2FFED, 0xA079BF, 0xCC0744, 0xC0B9B2, 0xC2FF99, 0x001E09, 0x00489C, 0x6F0062, 0x0CBD66, 0xEEC3FF,
        0x456D75, 0xB77B68, 0x7A87A1, 0x788D66, 0x885578, 0xFAD09F, 0xFF8A9A, 0xD157A0, 0xBEC459, 0x456648, 0x0086ED,
        0x886F4C, 0x34362D, 0xB4A8BD, 0x00A6AA, 0x452C2C, 0x636375, 0xA3C8C9, 0xFF913F, 0x938A81, 0x575329, 0x00FECF,
        0xB05B6F, 0x8CD0FF, 0x3B9700, 0x04F757, 0xC8A1A1, 0x1E6E00, 0x7900D7, 0xA77500, 0x6367A9, 0xA05837, 0x6B002C,
        0x772600, 0xD790FF, 0x9B9700, 0x549E79, 0xFFF69F, 0x201625, 0x72418F, 0xBC23FF, 0x99ADC0, 0x3A2465, 0x922329,
        0x5B4534, 0xFDE8DC, 0x404E55, 0x0089A3, 0xCB7E98, 0xA4E804, 0x324E72, 0x6A3A4C, 0x83AB58, 0x001C1E, 0xD1F7CE,
        0x004B28, 0xC8D0F6, 0xA3A489, 0x806C66, 0x222800, 0xBF5650, 0xE83000, 0x66796D, 0xDA007C, 0xFF1A59, 0x8ADBB4,
        0x1E0200, 0x5B4E51, 0xC895C5, 0x320033, 0xFF6832, 0x66E1D3, 0xCFCDAC, 0xD0AC94, 0x7ED379, 0x012C58};
    const uint32_t rgb = Palette[static_cast<uint32_t>(id) % std::size(Palette)];
    return {(rgb >> 16) / 255.0f, (rgb >> 8 & 255) / 255.0f, (rgb & 255) / 255.0f, 1};
}

} // namespace Kvd::PackagesEx::AuxRender
