#pragma once
#include "Ui/Graphic.h"

namespace Engine {

class CanvasGroup;
class RectMask;

// Triangles that can be drawn in one go: a part of a mesh, whose places are pixels of the screen from its lower left
// corner. A vertex shows the picture, or the glyphs when the X of its normal is above 0: by how much a glyph's opacity
// changes with its distances from pixel to pixel. It glows when Y is 1. Z is the colour of the line around a glyph, as
// a whole number of 6 bits a channel.
struct CanvasDraw {
    Handle<Mesh> mesh;
    int32_t part;
    Handle<Texture> picture, glyphs; // none is white; none when there is no text
    Handle<Material> material;       // none is the usual way
    std::optional<Rect> clip;        // in pixels of the screen
    bool hidesOthers = false;        // what is drawn before can't be seen, as a picture covers the whole screen
    Rect area;                       // of the screen, around all of the triangles

    // Returns whether the same commands draw it, wherever its triangles are.
    bool IsSame(const CanvasDraw& other) const {
        return std::tie(mesh, part, picture, glyphs, material, clip) ==
               std::tie(other.mesh, other.part, other.picture, other.glyphs, other.material, other.clip);
    }
};

// Shows the graphics below it, in the order of the tree. For all of them the world is the screen: a unit of the world
// is a pixel, counted from the lower left corner. A canvas below another one is drawn where it stands there, but
// changes in one don't cost the other anything.
class Canvas final : public CanvasElement {
public:
    // Drawing order among canvases that are below no other one or override sorting; later ones hide others.
    int32_t sortingOrder = 0;
    // A canvas that overrides sorting is not clipped by the masks above it.
    bool overridesSorting() const { return _overridesSorting; }
    void overridesSorting(bool value);

    // Pixels of the screen in a unit of the outermost canvas, which covers the whole screen.
    float scaleFactor() const { return _scaleFactor; }
    void scaleFactor(float value);
    // The outermost canvas is never smaller than this, in units: its scale follows the screen. 0, 0 leaves it as it is.
    Vector2 referenceSize() const { return _referenceSize; }
    void referenceSize(Vector2 value);
    // Pixels of a sprite that was made for 100 pixels a unit in a unit of the canvas.
    float referencePixelsPerUnit() const { return _referencePixelsPerUnit; }
    void referencePixelsPerUnit(float value);

    // Returns the outermost canvas above it, or itself.
    Canvas& RootCanvas() const;

    // Marks the canvas dirty: an element was added, removed or reordered (MarkTree), or its look changed (MarkDrawing).
    void MarkTree() { _isTreeOld = _isDrawingOld = true; }
    void MarkDrawing() { _isDrawingOld = true; }

private:
    friend class Ui;

    // The combined effect of the groups and masks above an element.
    struct Surrounding {
        float alpha = 1;
        std::optional<Rect> clip;

        friend bool operator==(const Surrounding&, const Surrounding&) = default;
    };
    struct Frame {
        const CanvasGroup* group;
        const RectMask* mask;
        size_t outer; // another frame
        Surrounding surrounding;
    };
    // A graphic or another canvas, and the frame that it stands in.
    struct Item {
        Graphic* graphic;
        Canvas* canvas;
        size_t frame;
    };

    void OnEnable() override;
    void OnDisable() override;

    bool IsDrawnAlone() const { return _overridesSorting || !GetCanvas(); }
    void FitScreen();
    void Enter(const Surrounding& surrounding);
    // Rebuilds this canvas and nested ones, and appends those that are drawn separately.
    void Update(std::vector<Canvas*>& alone);
    const std::vector<Item>& Items();
    void FindItems(const SceneObject& object, size_t frame);
    void Draw();
    void Draw(Graphic& graphic, const Surrounding& surrounding);
    void AddDraw(CanvasDraw wanted);
    // Returns how much it hides of what is behind, from 0 to 1, if it covers the whole screen.
    float GetVeil(const Graphic& graphic, const Rect& area, float alpha) const;
    void AddDraws(std::vector<CanvasDraw>& draws) const;
    // Returns how much can be seen through the pictures and veils that cover the whole screen, from 0 to 1.
    float GetClearness() const;
    Graphic* HitTest(Vector2 point);

    bool _overridesSorting = false;
    float _scaleFactor = 1, _referencePixelsPerUnit = 100;
    Vector2 _referenceSize;

    bool _isTreeOld = true, _isDrawingOld = true;
    std::vector<Frame> _frames = std::vector<Frame>(1); // the first is what it stands in itself
    std::vector<Item> _items;                           // in order of drawing
    Mesh _mesh;
    MeshData _data; // of the drawing before, for its memory
    std::vector<CanvasDraw> _draws;
    float _picturePixels = 0;                                // how many the pictures of the last draw cover
    float _clearness = 1;                                    // of its own graphics
    std::vector<uint32_t> _starts;                           // of the draws in the mesh
    std::vector<std::pair<size_t, const Canvas*>> _inserted; // what is drawn before the draw of this number
};
DESCRIBED(Canvas)

} // namespace Engine
