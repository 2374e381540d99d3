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
    void AddQuad(const Rect& rect, const Rect& uv, Color32 color);
};

// A component that changes what the graphic of its object shows, after the graphic has made it.
struct IMeshEffect {
    virtual void ModifyMesh(GraphicMesh& mesh) = 0;

protected:
    ~IMeshEffect() = default;
};

// The base of everything that is drawn in a rectangle. Its mesh is cached until it changes.
class Graphic : public CanvasElement, public IRectChanged {
public:
    Color color() const { return _color; }
    void color(const Color& value);
    // The graphic's material; none uses the default.
    const Handle<Material>& material() const { return _material; }
    void material(const Handle<Material>& value);
    // Whether it is blended additively.
    bool glows() const { return _glows; }
    void glows(bool value);
    // Whether it catches pointers, or lets them through.
    bool catchesPointer = true;

    // What its colour is multiplied by, which fades change.
    const Color& Tint() const { return _tint; }
    // Fades the tint to a colour over this many seconds, with or without its opacity. A new fade replaces a running
    // one.
    virtual void CrossFadeColor(const Color& target, float duration, bool ignoresTimeScale, bool withOpacity);
    void CrossFadeAlpha(float opacity, float duration, bool ignoresTimeScale);

    // Returns its rectangle; throws when its object has none.
    RectTransform& GetRect() const;

    // Marks its mesh for rebuilding.
    void MarkChanged();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void RectChanged() override { MarkChanged(); }

    // Builds a plain rectangle; subclasses override it.
    virtual void BuildMesh(GraphicMesh& mesh);
    // Returns the mesh, rebuilt if it is dirty.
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
