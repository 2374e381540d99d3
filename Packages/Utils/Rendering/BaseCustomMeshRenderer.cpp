#include "Utils/Rendering/BaseCustomMeshRenderer.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

DESCRIBE(BaseCustomMeshRenderer, BASE(Component) PROPERTIES(sortingOrder, color))

void BaseCustomMeshRenderer::Awake() { _meshRenderer = Object().GetComponent<MeshRenderer>(); }

void BaseCustomMeshRenderer::color(const Color& value) {
    const Vector4 difference = {value.r - _color.r, value.g - _color.g, value.b - _color.b, value.a - _color.a};
    if (difference.x * difference.x + difference.y * difference.y + difference.z * difference.z +
            difference.w * difference.w <
        9.99999944e-11f)
        return;
    _color = value;
    SetDirty();
}

void BaseCustomMeshRenderer::LateUpdate() {
    if (!_meshRenderer || !std::exchange(_dirty, false)) return;
    _data.Clear();
    FillMesh(_data);
    const Color32 tint = _color;
    for (Vertex& vertex : _data.vertices) vertex.color = tint;
    _generatedMesh.Swap(_data);

    Texture* texture = mainTexture();
    _meshRenderer->values.Set("_MainTex", Handle<Texture>(texture ? texture : &Texture::White()));
    _meshRenderer->sortingOrder = _sortingOrder;
    _meshRenderer->mesh = &_generatedMesh;
}
