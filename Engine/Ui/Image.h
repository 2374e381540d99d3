#pragma once
#include "Render/Sprite.h"
#include "Types/Numbers.h"
#include "Ui/Graphic.h"
#include "Ui/Layout.h"

namespace Engine {

enum class ImageType : int32_t {
    Simple,   // stretched
    Sliced,   // the sprite's borders keep their size
    Filled,   // cropped to the fill amount
    Covering, // keeps its proportions; what reaches beyond the rectangle is cut off
    Fitting,  // keeps its proportions, as large as fits in the middle of the rectangle
    Radial,   // only a sector, clockwise from the top as far as the fill amount
    Rim,      // stretched, without the middle, which is clear in the sprite
    Rays,     // stretched, without what is clear between twelve rays
};
DESCRIBED(ImageType)

// Draws a sprite in its rectangle. Without a sprite it draws a solid colour, or nothing if it keeps proportions.
class Image final : public Graphic, public ILayoutElement {
public:
    const Handle<Sprite>& sprite() const { return _sprite; }
    void sprite(const Handle<Sprite>& value);
    ImageType type() const { return _type; }
    void type(ImageType value) { Set(_type, value); }
    // The fill amount from 0 to 1, and the edge where the fill starts.
    float fillAmount() const { return _fillAmount; }
    void fillAmount(float value) { Set(_fillAmount, Clamp01(value)); }
    RectEdge fillOrigin() const { return _fillOrigin; }
    void fillOrigin(RectEdge value) { Set(_fillOrigin, value); }

    // The preferred size is the sprite's size.
    LayoutSize GetLayoutSize(Axis axis) const override;

private:
    template<class T> void Set(T& member, T value) {
        if (std::exchange(member, value) != value) MarkChanged();
    }
    void BuildMesh(GraphicMesh& mesh) override;
    void AddSliced(GraphicMesh& mesh) const;
    void AddFilled(GraphicMesh& mesh) const;
    void AddCovering(GraphicMesh& mesh) const;
    void AddFitting(GraphicMesh& mesh) const;
    void AddRadial(GraphicMesh& mesh) const;
    void AddRim(GraphicMesh& mesh) const;
    void AddRays(GraphicMesh& mesh) const;
    // Adds a vertex at a part of the rectangle and of the sprite.
    void AddVertex(GraphicMesh& mesh, Vector2 part) const;
    // Sprite pixels per canvas unit.
    float PixelsPerUnit() const;

    Handle<Sprite> _sprite;
    ImageType _type = ImageType::Simple;
    float _fillAmount = 1;
    RectEdge _fillOrigin = RectEdge::Left;
};
DESCRIBED(Image)

// Draws a region of a texture in its rectangle, for example a camera's target or a downloaded picture.
class RawImage final : public Graphic {
public:
    const Handle<Texture>& texture() const { return _texture; }
    void texture(const Handle<Texture>& value);
    // The region in texture coordinates, from 0, 0 at the lower left to 1, 1.
    const Rect& uvRect() const { return _uvRect; }
    void uvRect(const Rect& value);

private:
    void BuildMesh(GraphicMesh& mesh) override;

    Handle<Texture> _texture;
    Rect _uvRect = {0, 0, 1, 1};
};
DESCRIBED(RawImage)

} // namespace Engine
