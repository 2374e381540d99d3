#pragma once
#include "Render/Renderer.h"
#include "Render/Sprite.h"

namespace Engine {

// The base of renderers that build a mesh of sprites in world space, once a frame. Without materials it has that of
// particles or of streaks.
class EffectRenderer : public Renderer {
public:
    Handle<Sprite> sprite; // white when there is none
    // Adds light instead of covering what is behind.
    bool glows = false;

    Mesh* GetMesh() final;
    void Submit(CullingResults& results) final;

protected:
    void OnEnable() override;

    // Adds the triangles of this frame; `uv` is the sprite's place in its texture.
    virtual void Build(MeshData& data, const Rect& uv) = 0;
    // Whether a vertex is moved sideways from its normal by the normal's length, instead of by it in view space.
    virtual bool IsStretched() const = 0;

private:
    void SetUsualMaterial();

    Mesh _mesh{"Effect"};
    MeshData _data; // of the mesh before, for its memory
    bool _hasUsualMaterial = false, _isStreak = false;
    int64_t _frame = -1;
};
DESCRIBED(EffectRenderer)

} // namespace Engine
