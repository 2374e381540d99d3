#include "Render/DrawHistory.h"

#include "Render/RenderQuality.h"

namespace Engine {

namespace {

// A picture that moves in each frame costs nothing but the comparison of its camera.
constexpr int32_t CallsBeforeDraws = 4;

template<class T> uint32_t HashPlain(const T& value) {
    return HashBytes({reinterpret_cast<const char*>(&value), sizeof value});
}

template<class T> uint32_t HashAll(const std::vector<T>& values) {
    return HashBytes({reinterpret_cast<const char*>(values.data()), values.size() * sizeof(T)});
}

uint32_t HashTexture(const Texture* texture) {
    if (!texture) return 0;
    return HashCombine(texture->InstanceId(), HashCombine(texture->Version(), texture->drawings));
}

uint32_t HashValue(const ShaderValue& value) {
    return std::visit([]<class T>(const T& typed) {
        if constexpr (std::same_as<T, Handle<Texture>>)
            return HashTexture(typed.Get());
        else if constexpr (requires { typed.data(); })
            return HashAll(typed);
        else
            return HashPlain(typed);
    }, value);
}

uint32_t HashValues(const ShaderValues& values) {
    uint32_t hash = values.Count();
    for (const auto& [name, value] : values) hash = HashCombine(hash, HashCombine(name.Hash(), HashValue(value)));
    return hash;
}

uint32_t HashMaterial(const Material& material) {
    uint32_t hash = HashCombine(material.InstanceId(), HashValues(material.values));
    for (const String& keyword : material.keywords) hash = HashCombine(hash, keyword.Hash());
    return hash;
}

struct SettingHasher {
    using Commands = CommandBuffer;

    uint32_t operator()(const Commands::SetTarget& to) const {
        return HashCombine(to.color ? to.color->InstanceId() : 0, to.depth ? to.depth->InstanceId() : 0);
    }
    uint32_t operator()(const Commands::Clear& to) const {
        return HashCombine(to.color ? HashPlain(*to.color) : 0, to.depth ? HashPlain(*to.depth) : 0);
    }
    uint32_t operator()(const Commands::SetViewport& to) const { return HashPlain(to.area); }
    uint32_t operator()(const Commands::SetCamera& to) const {
        return HashCombine(HashPlain(to.view), HashPlain(to.projection));
    }
    uint32_t operator()(const Commands::SetStencil& to) const {
        if (!to.state) return 0;
        const auto& [reference, read, write, compare, pass, fail, zFail] = *to.state;
        return HashPlain(std::array{int32_t(reference), int32_t(read), int32_t(write), int32_t(compare), int32_t(pass),
            int32_t(fail), int32_t(zFail)});
    }
    uint32_t operator()(const Commands::SetKeyword& to) const { return HashCombine(to.name.Hash(), to.isOn); }
    uint32_t operator()(const Commands::SetValue& to) const { return HashCombine(to.name.Hash(), HashValue(to.value)); }
    uint32_t operator()(const auto&) const { return 0; }
};

} // namespace

// Finds the rectangle around points of a mesh in the target.
class DrawHistory::Extent {
public:
    Extent(const Matrix& toClipSpace, Vector2 size) : _toClip(toClipSpace), _size(size) {}

    // What is seen may lie beside the point, as far as it reaches.
    void Add(Vector3 point, float reach = 0) {
        const auto row = [&](int number) {
            return Dot({_toClip.At(number, 0), _toClip.At(number, 1), _toClip.At(number, 2)}, point) +
                   _toClip.At(number, 3);
        };
        const float depth = row(3);
        if (depth < 0.1f) {
            _isEverywhere = true;
            return;
        }
        const Vector2 at = {row(0) / depth, row(1) / depth};
        const Vector2 margin = Vector2{Scale(0), Scale(1)} * (reach / depth);
        _min = Min(_min, at - margin);
        _max = Max(_max, at + margin);
    }
    // Particles lie beside their vertices, as far as their normals are long. On a canvas, where nothing has a depth,
    // the normals say something else.
    void Add(const Vertex& vertex) {
        const bool isFlat = _toClip.At(2, 0) == 0 && _toClip.At(2, 1) == 0 && _toClip.At(2, 2) == 0;
        Add(vertex.position, isFlat ? 0 : Length(vertex.normal));
    }

    // Returns the rectangle in pixels; it is empty before the first point.
    Rect Area(float border = 1) const {
        const Rect all = {0, 0, _size.x, _size.y};
        if (_isEverywhere) return all;
        if (_min.x > _max.x) return {};
        const Vector2 margin = {border, border}, half = _size / 2;
        return Rect::FromCorners((_min + Vector2{1, 1}) * half - margin, (_max + Vector2{1, 1}) * half + margin)
            .Intersect(all);
    }

private:
    float Scale(int row) const { return Length(Vector3{_toClip.At(row, 0), _toClip.At(row, 1), _toClip.At(row, 2)}); }

    const Matrix& _toClip;
    const Vector2 _size;
    Vector2 _min = {1e9f, 1e9f}, _max = {-1e9f, -1e9f};
    bool _isEverywhere = false;
};

// Adds where a figure's shadow falls on the ground that it stands on.
void DrawHistory::AddShadow(const Aabb& figure, Vector3 light, Extent& extent) {
    constexpr float step = 0.3f; // how much lower the ground may be beside the figure
    for (int32_t i = 0; i < 8; i++) {
        const Vector3 corner = figure.Corner(i);
        extent.Add(corner + light * ((corner.y - figure.min.y + step) / std::max(-light.y, 0.1f)));
    }
}

std::optional<Areas> DrawHistory::Compare(
    const CommandBuffer& commands, Vector2 targetSize, const CommandBuffer& shadowCasters) {
    _size = targetSize;
    std::vector<Draw> draws = ReadDraws(commands, shadowCasters);
    if (_stillCalls++ < CallsBeforeDraws) {
        _draws.clear();
        _shapes.Clear();
        return {};
    }
    CompareDraws(draws);
    const bool isFirst = _stillCalls == CallsBeforeDraws + 1;
    if (isFirst) return {};
    Areas changed;
    for (const Change& change : _changes) changed.Add(change.areas);
    return changed;
}

bool DrawHistory::FollowSetting(uint32_t setting) {
    if (_known < _settings.size() && _settings[_known] == setting) {
        _known++;
        return true;
    }
    const bool isNew = _known == _settings.size();
    _settings.resize(_known++);
    _settings.push_back(setting);
    _stillCalls = 0;
    return isNew;
}

std::vector<DrawHistory::Draw> DrawHistory::ReadDraws(
    const CommandBuffer& commands, const CommandBuffer& shadowCasters) {
    _known = 0;
    bool isKnown = FollowSetting(
        HashCombine(HashPlain(_size), HashCombine(QualityLevels::masterTextureLimit, QualityLevels::isAnisotropic)));
    std::vector<Draw> draws;
    Matrix view, projection;
    std::optional<Rect> clip;
    std::optional<Vector3> light;
    const auto read = [&](const CommandBuffer::Command& command) {
        if (const auto* draw = std::get_if<CommandBuffer::DrawMesh>(&command)) {
            if (_stillCalls < CallsBeforeDraws || !draw->mesh || !draw->material) return;
            const uint32_t look = HashCombine(HashMaterial(*draw->material),
                HashCombine(HashValues(draw->values),
                    HashCombine(HashPlain(draw->toWorld), HashCombine(draw->part, draw->pass))));
            draws.push_back({draw, draw->mesh->InstanceId(), draw->mesh->Version(), look, clip, light,
                projection * view * draw->toWorld});
        } else if (const auto* clipping = std::get_if<CommandBuffer::SetClip>(&command)) {
            clip = clipping->area;
        } else {
            isKnown = FollowSetting(HashCombine(command.index(), std::visit(SettingHasher(), command)));
            if (const auto* camera = std::get_if<CommandBuffer::SetCamera>(&command)) {
                view = camera->view;
                projection = camera->projection;
            }
        }
    };
    for (const auto& command : shadowCasters.Commands()) {
        if (!isKnown) break;
        read(command);
        light = -Vector3{view.At(2, 0), view.At(2, 1), view.At(2, 2)};
    }
    light = {};
    for (const auto& command : commands.Commands()) {
        if (!isKnown) break;
        read(command);
    }
    // Shadows are seen by the last camera.
    for (Draw& draw : draws)
        if (draw.light) draw.toClipSpace = projection * view * draw.command->toWorld;
    if (_known < _settings.size()) {
        _settings.resize(_known);
        _stillCalls = 0;
    }
    return draws;
}

void DrawHistory::CompareDraws(std::vector<Draw>& draws) {
    const auto keep = [](Draw& now, Draw& before) {
        if (!now.IsSame(before)) return false;
        now.start = before.start;
        now.count = before.count;
        now.shape = std::move(before.shape);
        now.area = before.area;
        return true;
    };
    size_t first = 0, last = draws.size(), lastBefore = _draws.size();
    while (first < std::min(last, lastBefore) && keep(draws[first], _draws[first])) first++;
    while (first < std::min(last, lastBefore) && keep(draws[last - 1], _draws[lastBefore - 1])) {
        last--;
        lastBefore--;
    }
    const bool areAsMany = last == lastBefore;
    _numberedAlike = areAsMany ? draws.size() : first;
    _changes.clear();
    for (size_t i = first; i < last; i++) {
        if (areAsMany && keep(draws[i], _draws[i])) continue;
        Measure(draws[i]);
        Areas& changed = _changes.emplace_back(i).areas;
        if (areAsMany)
            CompareTriangles(_draws[i], draws[i], changed);
        else
            changed.Add(draws[i].area);
    }
    if (!areAsMany)
        for (size_t i = first; i < lastBefore; i++) _changes.push_back({i, Areas(_draws[i].area)});
    _draws = std::move(draws);

    std::vector<int32_t> unused;
    for (const auto& [mesh, shape] : _shapes)
        if (shape.use_count() == 1) unused.push_back(mesh);
    for (const int32_t mesh : unused) _shapes.Remove(mesh);
}

std::shared_ptr<const DrawHistory::Shape> DrawHistory::FindShape(const Mesh& mesh, bool isFigure) {
    std::shared_ptr<const Shape>& known = _shapes.GetOrAdd(mesh.InstanceId());
    if (known && known->version == mesh.Version()) return known;
    auto shape = std::make_shared<Shape>();
    shape->version = mesh.Version();
    if (isFigure) {
        for (const Vertex& vertex : mesh.Data().vertices) {
            const size_t bone = vertex.uv.y; // as in Shaders/Skin.glsl
            if (bone >= shape->boxes.size()) shape->boxes.resize(bone + 1, Aabb::Empty());
            shape->boxes[bone].Add(vertex.position);
        }
    } else {
        shape->data = mesh.Data();
    }
    return known = shape;
}

void DrawHistory::Measure(Draw& draw) {
    constexpr float ink = 0.015f; // how far the line around a figure reaches at most, by the height of the picture
    const Mesh& mesh = *draw.command->mesh;
    std::tie(draw.start, draw.count) = mesh.Part(draw.command->part);
    const ShaderValue* values = draw.command->values.Find("bones");
    const auto* bones = values ? std::get_if<std::vector<Matrix>>(values) : nullptr;
    draw.shape = FindShape(mesh, bones);
    Extent extent(draw.toClipSpace, _size);
    if (bones) {
        const std::vector<Aabb>& boxes = draw.shape->boxes;
        Aabb figure = Aabb::Empty();
        for (size_t i = 0; i < std::min(bones->size(), boxes.size()); i++)
            for (int32_t corner = 0; corner < 8 && !boxes[i].IsEmpty(); corner++) {
                const Vector3 point = (*bones)[i].TransformPoint(boxes[i].Corner(corner));
                extent.Add(point);
                figure.Add(point);
            }
        if (draw.light && !figure.IsEmpty()) AddShadow(figure, *draw.light, extent);
    } else {
        for (uint32_t i = draw.start; i < draw.start + draw.count; i++)
            extent.Add(mesh.Data().vertices[mesh.Data().indices[i]]);
    }
    draw.area = extent.Area(bones ? ink * _size.y : 1);
    if (draw.clip) draw.area = draw.area.Intersect(*draw.clip);
}

void DrawHistory::CompareTriangles(const Draw& before, const Draw& now, Areas& changed) const {
    const MeshData &old = before.shape->data, &data = now.shape->data;
    if (before.look != now.look || before.clip != now.clip || old.indices.empty() || data.indices.empty()) {
        changed.Add(before.area);
        changed.Add(now.area);
        return;
    }
    const auto isSame = [&](uint32_t oldStart, uint32_t start) {
        for (uint32_t i = 0; i < 3; i++)
            if (memcmp(&old.vertices[old.indices[oldStart + i]], &data.vertices[data.indices[start + i]],
                    sizeof(Vertex)) != 0)
                return false;
        return true;
    };
    const auto add = [&](const Extent& extent) {
        const Rect area = extent.Area();
        changed.Add(now.clip ? area.Intersect(*now.clip) : area);
    };
    uint32_t start = 0, end = now.count, oldEnd = before.count;
    while (start < std::min(end, oldEnd) && isSame(before.start + start, now.start + start)) start += 3;
    while (start < std::min(end, oldEnd) && isSame(before.start + oldEnd - 3, now.start + end - 3)) {
        end -= 3;
        oldEnd -= 3;
    }
    const auto extend = [](Extent& extent, const MeshData& from, uint32_t triangle) {
        for (uint32_t i = 0; i < 3; i++) extent.Add(from.vertices[from.indices[triangle + i]]);
    };
    if (end != oldEnd) {
        Extent extent(now.toClipSpace, _size);
        for (uint32_t i = start; i < oldEnd; i += 3) extend(extent, old, before.start + i);
        for (uint32_t i = start; i < end; i += 3) extend(extent, data, now.start + i);
        return add(extent);
    }
    for (uint32_t i = start; i < end; i += 3) {
        if (isSame(before.start + i, now.start + i)) continue;
        Extent extent(now.toClipSpace, _size);
        for (; i < end && !isSame(before.start + i, now.start + i); i += 3) {
            extend(extent, old, before.start + i);
            extend(extent, data, now.start + i);
        }
        add(extent);
    }
}

} // namespace Engine
