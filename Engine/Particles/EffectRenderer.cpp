#include "Particles/EffectRenderer.h"

#include "Render/CullingResults.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(EffectRenderer, BASE(Renderer) FIELDS(sprite, glows))

void EffectRenderer::OnEnable() {
    Renderer::OnEnable();
    if (!materials.IsEmpty() && materials[0]) return;
    _material = std::make_unique<Material>(Application::Get().GetAssets().Get<Shader>("Shaders/Particles"));
    materials = {_material.get()};
}

Mesh* EffectRenderer::GetMesh() {
    static const String picture = "picture", glow = "glow", stretched = "STRETCHED";
    const int64_t frame = Application::Get().GetTime().frame;
    if (std::exchange(_frame, frame) != frame || _mesh.Data().indices.empty()) {
        _data.Clear();
        Build(_data, sprite ? sprite->OuterUv() : Rect{0, 0, 1, 1});
        if (_data.indices.empty() && _mesh.Data().indices.empty()) return nullptr;
        _mesh.Swap(_data);
    }
    if (_mesh.Data().indices.empty()) return nullptr;
    if (_material) {
        _material->values.Set(picture, sprite ? sprite->texture : &Texture::White());
        _material->values.Set(glow, glows ? 1.0f : 0.0f);
        if (IsStretched())
            _material->keywords.Add(stretched);
        else
            _material->keywords.Remove(stretched);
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
