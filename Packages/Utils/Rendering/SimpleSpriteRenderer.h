#pragma once
#include "Render/Sprite.h"
#include "Utils/Rendering/BaseCustomMeshRenderer.h"

enum class SpriteMode : int32_t {
    Simple,
    Sliced,          // the sprite's borders keep their size
    Radial360Filled, // a part of the circle, for progress
};
DESCRIBED(SpriteMode)

// A sprite in the world; without one it is a plain white square. Not used by the game.
class SimpleSpriteRenderer : public BaseCustomMeshRenderer {
public:
    const Handle<Sprite>& sprite() const { return _sprite; }
    void sprite(const Handle<Sprite>& value) { Change(_sprite, value); }
    SpriteMode mode() const { return _mode; }
    void mode(SpriteMode value) { Change(_mode, value); }
    // Width and height of a sliced sprite, as factors of the sprite's own size.
    float slicedWidth() const { return _slicedWidth; }
    void slicedWidth(float value) { Change(_slicedWidth, value); }
    float slicedHeight() const { return _slicedHeight; }
    void slicedHeight(float value) { Change(_slicedHeight, value); }
    // Filled share of the sprite, from 0 to 1.
    float fillAmount() const { return _fillAmount; }
    void fillAmount(float value);

    bool _clockwise = true;
    bool _inverse = false; // the fill amount is what is hidden

protected:
    Texture* mainTexture() const override { return _sprite ? _sprite->texture.Get() : nullptr; }
    void FillMesh(MeshData& mesh) override;

private:
    void AddSimple(MeshData& mesh) const;
    void AddSliced(MeshData& mesh) const;
    void AddFilled(MeshData& mesh) const;
    // Returns the angle of the cut in whole degrees, so that small changes don't cost a new mesh.
    int32_t Cut() const;

    Handle<Sprite> _sprite;
    SpriteMode _mode = SpriteMode::Simple;
    float _slicedWidth = 1, _slicedHeight = 1, _fillAmount = 1;
    int32_t _cuttedDegrees = 0; // of the mesh that is shown
};
DESCRIBED(SimpleSpriteRenderer)
