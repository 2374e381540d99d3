#include "UiExt/LinearGradient.h"

#include "Types/Describe.h"

namespace Kvd::UiExt {

DESCRIBE(LinearGradient, BASE(Component) PROPERTIES(angle, gradient))

namespace {

// Colours change evenly between the corners of a triangle, but not those of a gradient between keys. So triangles are
// cut where there is one.
class Cutter {
public:
    Cutter(GraphicMesh& mesh, const Gradient& gradient, const Rect& rect, float angle) : _mesh(mesh) {
        const float radians = angle * std::numbers::pi_v<float> / 180;
        const Vector2 direction = {std::cos(radians), std::sin(radians)};
        // From edge to edge through the middle.
        const float length = std::min(rect.width / std::abs(direction.x), rect.height / std::abs(direction.y));
        _slope = direction / length;
        _start = 0.5f - Dot(rect.Center(), _slope);
        _cuts.clear();
        for (const auto& key : gradient.colorKeys) _cuts.push_back(key.time);
        for (const auto& key : gradient.alphaKeys) _cuts.push_back(key.time);
        std::ranges::sort(_cuts);
    }

    // Of the gradient.
    float TimeAt(const Vertex& vertex) const {
        return _start + Dot(Vector2{vertex.position.x, vertex.position.y}, _slope);
    }

    void Run() {
        static std::vector<uint32_t> whole; // stays for its memory
        whole.swap(_mesh.indices);
        _mesh.indices.clear();
        size_t part = 0;
        for (size_t i = 0; i < whole.size(); i += 3) {
            for (; part < _mesh.parts.size() && _mesh.parts[part].start <= i; part++)
                _mesh.parts[part].start = _mesh.indices.size();
            Add({whole[i], whole[i + 1], whole[i + 2]}, 0);
        }
        for (; part < _mesh.parts.size(); part++) _mesh.parts[part].start = _mesh.indices.size();
    }

private:
    // Cut by the keys from this one on.
    void Add(std::array<uint32_t, 3> corners, size_t cut) {
        constexpr float nearest = 1e-4f;
        for (; cut < _cuts.size(); cut++) {
            const auto past = [&](uint32_t corner) { return TimeAt(_mesh.vertices[corner]) - _cuts[cut]; };
            const auto [least, most] = std::minmax({past(corners[0]), past(corners[1]), past(corners[2])});
            if (most < nearest || least > -nearest) continue;
            // The corner that is alone on its side comes first.
            while (past(corners[1]) > 0 != past(corners[2]) > 0) std::ranges::rotate(corners, corners.begin() + 1);
            const auto [alone, next, last] = corners;
            const float start = past(alone);
            const uint32_t onNext = AddBetween(alone, next, start / (start - past(next)));
            const uint32_t onLast = AddBetween(alone, last, start / (start - past(last)));
            Add({alone, onNext, onLast}, cut + 1);
            Add({onNext, next, last}, cut + 1);
            return Add({onNext, last, onLast}, cut + 1);
        }
        _mesh.AddTriangle(corners[0], corners[1], corners[2]);
    }

    uint32_t AddBetween(uint32_t from, uint32_t to, float t) {
        Vertex vertex = _mesh.vertices[from];
        const Vertex& end = _mesh.vertices[to];
        vertex.position += (end.position - vertex.position) * t;
        vertex.uv += (end.uv - vertex.uv) * t;
        _mesh.vertices.push_back(vertex);
        return _mesh.vertices.size() - 1;
    }

    GraphicMesh& _mesh;
    Vector2 _slope;
    float _start;
    static inline std::vector<float> _cuts; // times of keys; stays for its memory, too
};

} // namespace

void LinearGradient::angle(float value) {
    const float turn = std::fmod(value, 360.0f);
    if (!std::isfinite(turn)) return;
    _angle = turn < 0 ? std::fmod(turn + 360, 360.0f) : turn;
    MarkGraphic();
}

void LinearGradient::gradient(const Gradient& value) {
    _gradient = value.Clone();
    MarkGraphic();
}

void LinearGradient::MarkGraphic() const {
    if (auto* graphic = Object().GetComponent<Graphic>()) graphic->MarkChanged();
}

void LinearGradient::ModifyMesh(GraphicMesh& mesh) {
    const auto& graphic = Object().RequireComponent<Graphic>();
    const Rect rect = graphic.GetRect().rect();
    if (rect.IsEmpty() || _gradient.colorKeys.Count() + _gradient.alphaKeys.Count() == 0) return;
    Cutter cutter(mesh, _gradient, rect, _angle);
    cutter.Run();
    const Color tint = graphic.color();
    for (Vertex& vertex : mesh.vertices) {
        const Color color = _gradient.Evaluate(cutter.TimeAt(vertex));
        vertex.color = Color{color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
    }
}

} // namespace Kvd::UiExt
