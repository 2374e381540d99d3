#pragma once
#include "Render/Mesh.h"
#include "Render/Texture.h"
#include "Types/Rect.h"

namespace Engine {

// A part of a texture that is drawn as one picture.
class Sprite final : public EngineObject {
public:
    // Makes a sprite of a part of the texture, or of all of it.
    explicit Sprite(Texture& texture, Rect rect = {});
    // Loads a JSON file of these members, or just a picture, from the content folder. The build writes such a file for
    // each drawing below Content/Sprites: "Sprites/Brass" is Sprites/Brass.svg.
    explicit Sprite(const String& path);
    // The fallback for a sprite that can't be read.
    Sprite();

    Handle<Texture> texture;
    Rect rect;                    // in pixels of the texture
    Vector2 pivot = {0.5f, 0.5f}; // in fractions of the rectangle
    // Pixels at the left, bottom, right and top: what keeps its size when the sprite is stretched, and what is empty.
    Vector4 border, padding;
    float pixelsPerUnit = 100;

    // Where it lies in the texture, from 0 to 1: all of it, and the part between the borders.
    Rect OuterUv() const;
    Rect InnerUv() const;

    // Adds it as two triangles, in units around its pivot.
    void AddTo(MeshData& mesh, Color32 color) const;
};

DESCRIBED(Sprite)

} // namespace Engine
