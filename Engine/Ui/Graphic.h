#pragma once
#include "Render/Material.h"
#include "Render/Mesh.h"
#include "Tasks/Async.h"
#include "Ui/CanvasElement.h"
#include "Ui/RectTransform.h"

namespace Engine {

// What a graphic shows: triangles in its own space, in order of drawing.
struct GraphicMesh : MeshData {
    // The indices from a start to that of the next part.
    struct Part {
        uint32_t start;
        Handle<Texture> texture; // white when there is none
        bool isText;             // the texture is a page of glyphs, as distances
    };
    std::vector<Part> parts;

    void Clear() {
        MeshData::Clear();
        parts.clear();
    }
    // What is added from now on shows this texture.
    void Begin(const Handle<Texture>& texture, bool isText = false);
    void AddQuad(const Rect& place, const Rect& uv, Color32 color);
};

// A component that changes what the graphic of its object shows, after the graphic has made it.
struct IMeshEffect {
    virtual void ModifyMesh(GraphicMesh& mesh) = 0;

protected:
    ~IMeshEffect() = default;
};

// Something to be seen in a rectangle. Its triangles are made anew only when it has changed.
class Graphic : public CanvasElement, public IRectChanged {
public:
    Color color() const { return _color; }
    void color(const Color& value);
    // How it is drawn; none is the usual way.
    const Handle<Material>& material() const { return _material; }
    void material(const Handle<Material>& value);
    // Does it add light to what is behind it instead of covering that?
    bool glows() const { return _glows; }
    void glows(bool value);
    // Does it catch pointers, or let them through to what is behind?
    bool catchesPointer = true;

    // What its colour is multiplied by, which fades change.
    const Color& Tint() const { return _tint; }
    // Takes the tint there over this many seconds, or at once; its opacity only if that is wanted. A newer fade takes
    // the place of one that is still going on.
    virtual void CrossFadeColor(const Color& target, float duration, bool ignoresTimeScale, bool withOpacity);
    void CrossFadeAlpha(float opacity, float duration, bool ignoresTimeScale);

    // Its rectangle; an error when its object has none.
    RectTransform& GetRect() const;

    // What it shows has changed.
    void MarkChanged();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void RectChanged() override { MarkChanged(); }

    // A plain rectangle, unless a graphic knows better.
    virtual void BuildMesh(GraphicMesh& mesh);
    // Made anew if something has changed.
    const GraphicMesh& GetMesh();

private:
    friend class Canvas;
    friend class RectTransform;

    Async<> Fade(Color target, float duration, bool ignoresTimeScale);
    void SetTint(const Color& tint);

    Color _color{1, 1, 1}, _tint{1, 1, 1};
    Handle<Material> _material;
    bool _glows = false;
    GraphicMesh _mesh;
    Rect _shape, _extent; // the rectangle that the mesh was made for, and how far the mesh reaches
    bool _isMeshOld = true;
    Rect _seen; // on the screen, when it was last drawn; empty when it was not
    int32_t _fades = 0;
};
DESCRIBED(Graphic)

} // namespace Engine
