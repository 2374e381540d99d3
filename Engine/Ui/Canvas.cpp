#include "Ui/Canvas.h"

#include "Input/Input.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"
#include "Ui/CanvasGroup.h"
#include "Ui/RectMask.h"
#include "Ui/Ui.h"

namespace Engine {

namespace {

Color32 operator*(Color32 color, const Color& tint) {
    const auto channel = [](uint8_t value, float factor) {
        return static_cast<uint8_t>(value * Clamp01(factor) + 0.5f);
    };
    return {channel(color.r, tint.r), channel(color.g, tint.g), channel(color.b, tint.b), channel(color.a, tint.a)};
}

} // namespace

DESCRIBE(Canvas, BASE(Component) PROPERTIES(overridesSorting, scaleFactor, referenceSize, referencePixelsPerUnit)
                     FIELDS(sortingOrder))

void Canvas::overridesSorting(bool value) {
    if (std::exchange(_overridesSorting, value) != value) MarkCanvas();
}

void Canvas::scaleFactor(float value) {
    if (!(value > 0) || value == _scaleFactor) return;
    _scaleFactor = value;
    FitScreen();
}

void Canvas::referenceSize(Vector2 value) {
    _referenceSize = value;
    FitScreen();
}

void Canvas::referencePixelsPerUnit(float value) {
    if (!(value > 0) || value == _referencePixelsPerUnit) return;
    _referencePixelsPerUnit = value;
    for (Graphic* graphic : Object().GetComponentsInChildren<Graphic>()) graphic->MarkChanged();
}

Canvas& Canvas::RootCanvas() const {
    const Canvas* root = this;
    while (const Canvas* outer = root->GetCanvas()) root = outer;
    return const_cast<Canvas&>(*root);
}

void Canvas::OnEnable() {
    if (Ui* ui = Ui::Current()) ui->_canvases.push_back(this);
    CanvasElement::OnEnable();
    MarkTree();
    FitScreen();
}

void Canvas::OnDisable() {
    if (Ui* ui = Ui::Current()) ui->Forget(*this);
    CanvasElement::OnDisable();
}

void Canvas::FitScreen() {
    auto* rect = Object().GetComponent<RectTransform>();
    if (!rect || !IsActive() || GetCanvas() || !Ui::Current()) return;
    const Screen& screen = Input::Get().screen;
    const Vector2 size = {float(screen.width), float(screen.height)};
    if (_referenceSize.x > 0 && _referenceSize.y > 0 && size.x > 0 && size.y > 0)
        _scaleFactor = std::min(size.x / _referenceSize.x, size.y / _referenceSize.y);
    rect->pivot({0.5f, 0.5f});
    rect->sizeDelta(size / _scaleFactor);
    Object().transform.localScale({_scaleFactor, _scaleFactor, _scaleFactor});
    Object().transform.position({size.x / 2, size.y / 2, 0});
}

void Canvas::Enter(const Surrounding& surrounding) {
    if (std::exchange(_frames[0].surrounding, surrounding) != surrounding) MarkDrawing();
}

void Canvas::Update(std::vector<Canvas*>& alone) {
    Items();
    if (std::exchange(_isDrawingOld, false)) Draw();
    if (IsDrawnAlone()) alone.push_back(this);
    for (const Item& item : _items)
        if (item.canvas) item.canvas->Update(alone);
}

const std::vector<Canvas::Item>& Canvas::Items() {
    if (std::exchange(_isTreeOld, false)) {
        _items.clear();
        _frames.resize(1);
        FindItems(Object(), 0);
    }
    return _items;
}

void Canvas::FindItems(const SceneObject& object, size_t frame) {
    if (auto* canvas = object.GetComponent<Canvas>(); canvas && canvas != this) {
        canvas->_shownBy = this;
        if (canvas->IsActive()) _items.push_back({nullptr, canvas, frame});
        return;
    }
    Graphic* graphic = nullptr;
    const CanvasGroup* group = nullptr;
    const RectMask* mask = nullptr;
    for (const auto& component : object.Components()) {
        auto* element = component->IsActive() ? component->As<CanvasElement>() : nullptr;
        if (!element || element == this) continue;
        element->_shownBy = this;
        if (!graphic) graphic = component->As<Graphic>();
        if (!group) group = component->As<CanvasGroup>();
        if (!mask) mask = component->As<RectMask>();
    }
    const auto addFrame = [&](const CanvasGroup* newGroup, const RectMask* newMask) {
        _frames.push_back({newGroup, newMask, frame});
        frame = _frames.size() - 1;
    };
    if (group) addFrame(group, nullptr);
    if (graphic && object.GetComponent<RectTransform>()) _items.push_back({graphic, nullptr, frame});
    if (mask) addFrame(nullptr, mask);
    for (const auto& child : object.Children())
        if (child->IsActive()) FindItems(*child, frame);
}

void Canvas::Draw() {
    _data.Clear();
    _draws.clear();
    _clearness = 1;
    _starts.clear();
    _inserted.clear();
    for (size_t i = 1; i < _frames.size(); i++) {
        Frame& frame = _frames[i];
        frame.surrounding = _frames[frame.outer].surrounding;
        if (frame.group) frame.surrounding.alpha *= Clamp01(frame.group->alpha());
        const auto* rect = frame.mask ? frame.mask->Object().GetComponent<RectTransform>() : nullptr;
        if (!rect) continue;
        const Rect bounds = Rect::Around(rect->WorldCorners());
        std::optional<Rect>& clip = frame.surrounding.clip;
        clip = clip ? clip->Intersect(bounds) : bounds;
    }
    for (const auto& [graphic, canvas, frame] : _items) {
        const Surrounding& surrounding = _frames[frame].surrounding;
        if (graphic) {
            Draw(*graphic, surrounding);
        } else {
            canvas->Enter(canvas->_overridesSorting ? Surrounding{surrounding.alpha} : surrounding);
            _inserted.push_back({_draws.size(), canvas});
        }
    }
    _mesh.Swap(_data, _starts);
}

void Canvas::Draw(Graphic& graphic, const Surrounding& surrounding) {
    const GraphicMesh& mesh = graphic.GetMesh();
    const Matrix& toWorld = graphic.Object().transform.LocalToWorld();
    const auto onScreen = [&](const Rect& rect) {
        return Rect::Around(
            std::array{toWorld.TransformPoint({rect.x, rect.y}), toWorld.TransformPoint({rect.x, rect.YMax()}),
                toWorld.TransformPoint({rect.XMax(), rect.YMax()}), toWorld.TransformPoint({rect.XMax(), rect.y})});
    };
    const std::optional<Rect>& clip = surrounding.clip;
    const Rect seen = onScreen(graphic.GetRect().rect());
    graphic._seen = clip ? seen.Intersect(*clip) : seen;

    Color tint = graphic._tint;
    tint.a *= surrounding.alpha;
    if (mesh.indices.empty() || !(tint.a > 0) || (clip && !clip->Overlaps(onScreen(graphic._extent)))) return;
    const Rect area = onScreen(graphic._extent);
    const Rect shown = clip ? area.Intersect(*clip) : area;
    const float veil = GetVeil(graphic, shown, tint.a);
    _clearness *= 1 - veil;

    // The mean size of a unit on the screen, as a shader would find it from the derivatives of a coordinate.
    const Vector3 right = toWorld.Column(0), up = toWorld.Column(1);
    const float scale = std::sqrt(2 / (1 / Dot(right, right) + 1 / Dot(up, up)));
    const uint32_t firstVertex = _data.vertices.size();
    for (const Vertex& vertex : mesh.vertices) {
        _data.vertices.push_back(vertex);
        _data.vertices.back().position = toWorld.TransformPoint(vertex.position);
        if (tint != Color{1, 1, 1}) _data.vertices.back().color = vertex.color * tint;
        _data.vertices.back().normal.x *= scale;
        if (graphic._glows) _data.vertices.back().normal.y = 1;
    }
    for (size_t i = 0; i < mesh.parts.size(); i++) {
        const auto& [start, texture, isText] = mesh.parts[i];
        const size_t end = i + 1 < mesh.parts.size() ? mesh.parts[i + 1].start : mesh.indices.size();
        if (start == end) continue;
        CanvasDraw wanted{&_mesh, 0, {}, {}, graphic.material(), clip, veil == 1, shown};
        (isText ? wanted.glyphs : wanted.picture) = texture || isText ? texture : &Texture::White();
        AddDraw(std::move(wanted));
        for (size_t index = start; index < end; index++) _data.indices.push_back(firstVertex + mesh.indices[index]);
    }
}

// Goes on with the draw before it when that has no other texture in the same place.
void Canvas::AddDraw(CanvasDraw wanted) {
    // Of a draw with pictures and text, both are read for each pixel. From so many on, that takes a software renderer
    // longer than another draw.
    constexpr float fewPixels = 20'000;
    const float pixels = wanted.picture ? wanted.area.width * wanted.area.height : 0;
    const bool isFirst = _draws.empty() || (!_inserted.empty() && _inserted.back().first == _draws.size());
    CanvasDraw* const last = isFirst ? nullptr : &_draws.back();
    const auto fits = [](const Handle<Texture>& there, const Handle<Texture>& added) {
        return !there || !added || there == added;
    };
    const bool isLarge = last && (last->glyphs ? pixels : wanted.glyphs ? _picturePixels : 0) > fewPixels;
    if (!last || isLarge || !fits(last->picture, wanted.picture) || !fits(last->glyphs, wanted.glyphs) ||
        last->material != wanted.material || last->clip != wanted.clip) {
        wanted.part = _draws.size();
        _draws.push_back(std::move(wanted));
        _starts.push_back(_data.indices.size());
        _picturePixels = pixels;
        return;
    }
    if (wanted.picture) last->picture = wanted.picture;
    if (wanted.glyphs) last->glyphs = wanted.glyphs;
    last->hidesOthers |= wanted.hidesOthers;
    last->area = Rect::FromCorners(Min(last->area.Min(), wanted.area.Min()), Max(last->area.Max(), wanted.area.Max()));
    _picturePixels += pixels;
}

float Canvas::GetVeil(const Graphic& graphic, const Rect& area, float alpha) const {
    constexpr float middle = 0.4f; // a pixel is drawn if its middle is covered
    const Screen& screen = Input::Get().screen;
    const bool isWhole = area.x < middle && area.y < middle && area.XMax() > screen.width - middle &&
                         area.YMax() > screen.height - middle;
    const GraphicMesh& mesh = graphic._mesh;
    if (!isWhole || mesh.vertices.size() != 4 || graphic._glows || graphic._material) return 0;
    if (graphic.Object().transform.LocalToWorld().At(0, 1) != 0) return 0; // turned, its corners are elsewhere
    const auto& [start, picture, isText] = mesh.parts[0];
    if (isText || (picture && !picture->IsOpaque())) return 0;
    uint8_t least = 255;
    for (const Vertex& vertex : mesh.vertices) least = std::min(least, vertex.color.a);
    return alpha * least / 255;
}

void Canvas::AddDraws(std::vector<CanvasDraw>& draws) const {
    size_t next = 0;
    for (const auto& [before, canvas] : _inserted) {
        draws.insert(draws.end(), _draws.begin() + next, _draws.begin() + before);
        next = before;
        if (!canvas->_overridesSorting) canvas->AddDraws(draws);
    }
    draws.insert(draws.end(), _draws.begin() + next, _draws.end());
}

float Canvas::GetClearness() const {
    float clearness = _clearness;
    for (const auto& [before, canvas] : _inserted)
        if (!canvas->_overridesSorting) clearness *= canvas->GetClearness();
    return clearness;
}

static bool LetsPointerThrough(const Graphic& graphic) {
    for (const SceneObject* object = &graphic.Object(); object; object = object->Parent())
        if (const auto* group = object->GetComponent<CanvasGroup>();
            group && group->IsActive() && !group->blocksPointer)
            return true;
    return false;
}

Graphic* Canvas::HitTest(Vector2 point) {
    const std::vector<Item>& items = Items();
    for (auto item = items.rbegin(); item != items.rend(); item++) {
        if (item->canvas && item->canvas->_overridesSorting) continue;
        if (item->canvas) {
            if (Graphic* hit = item->canvas->HitTest(point)) return hit;
            continue;
        }
        Graphic& graphic = *item->graphic;
        if (graphic.catchesPointer && graphic._seen.Contains(point) && graphic.GetRect().Contains(point) &&
            !LetsPointerThrough(graphic))
            return &graphic;
    }
    return nullptr;
}

} // namespace Engine
