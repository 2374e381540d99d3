#include "Particles/EffectRenderer.h"

#include "Render/CullingResults.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(EffectRenderer, BASE(Renderer) FIELDS(sprite, glows))

void EffectRenderer::OnEnable() {
    Renderer::OnEnable();
    _hasUsualMaterial |= materials.IsEmpty() || !materials[0];
    if (_hasUsualMaterial) SetUsualMaterial();
}

void EffectRenderer::SetUsualMaterial() {
    _isStreak = IsStretched();
    materials = {
        &Application::Get().GetAssets().Get<Material>(_isStreak ? "Materials/Streaks" : "Materials/Particles")};
}

Mesh* EffectRenderer::GetMesh() {
    static const String picture = "picture", glow = "glow";
    const int64_t frame = Application::Get().GetTime().frame;
    if (std::exchange(_frame, frame) != frame || _mesh.Data().indices.empty()) {
        _data.Clear();
        Build(_data, sprite ? sprite->OuterUv() : Rect{0, 0, 1, 1});
        if (_data.indices.empty() && _mesh.Data().indices.empty()) return nullptr;
        _mesh.Swap(_data);
    }
    if (_mesh.Data().indices.empty()) return nullptr;
    if (_hasUsualMaterial) {
        if (_isStreak != IsStretched()) SetUsualMaterial();
        values.Set(picture, sprite ? sprite->texture : &Texture::White());
        values.Set(glow, glows ? 1.0f : 0.0f);
    }
    return &_mesh;
}

void EffectRenderer::Submit(CullingResults& results) {
    Mesh* mesh = GetMesh();
    if (!mesh || materials.IsEmpty() || !materials[0]) return;
    const float distance = results.DistanceTo(Object().transform.position());
    results.Add({mesh, materials[0].Get(), {}, 0, &values, Object().layer(), sortingOrder, distance});
}

} // namespace Engine
