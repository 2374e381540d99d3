#pragma once
#include "Render/MeshRenderer.h"

// Shows a mesh that it makes itself, by the mesh renderer of its object. After each frame's updates the mesh is made
// anew if something has changed.
class BaseCustomMeshRenderer : public Component, public ILateUpdate {
public:
    int32_t sortingOrder() const { return _sortingOrder; }
    void sortingOrder(int32_t value) { Change(_sortingOrder, value); }
    const Color& color() const { return _color; }
    void color(const Color& value);

    void LateUpdate() override;

protected:
    void Awake() override;

    void SetDirty() { _dirty = true; }
    template<class T> void Change(T& member, const T& value) {
        if (member == value) return;
        member = value;
        SetDirty();
    }

    // White when there is none.
    virtual Texture* mainTexture() const = 0;
    // Adds the triangles; their colour is given to them later.
    virtual void FillMesh(MeshData& mesh) = 0;

private:
    int32_t _sortingOrder = 0;
    Color _color{1, 1, 1};
    bool _dirty = true;
    Mesh _generatedMesh;
    MeshData _data; // of the mesh before, for its memory
    Handle<MeshRenderer> _meshRenderer;
};
DESCRIBED(BaseCustomMeshRenderer)
