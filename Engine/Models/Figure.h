#pragma once
#include "Models/Model.h"
#include "Render/Renderer.h"
#include "Scene/IBuildsChildren.h"

namespace Engine {

// Shows a model that may move: a bot, a weapon, a pick-up, a door. It is lit from the camera and has ink lines. Its
// bones, marks and colliders are objects below its own, which the rest of a template finds by name:
//
//     { "components": [ { "@type": "Figure", "model": "Lodger", "solidLayer": 15 },
//                       { "@type": "Animator", "controller": "Animations/Lodger" },
//                       { "@type": "Gun", "muzzle": "**/muzzle" } ],
//       "**/head": { "components": [ ... ], "children": [ ... ] } }
//
// What hangs on an inactive bone is not drawn.
class Figure final : public Renderer, public IBuildsChildren {
public:
    Handle<Model> model;
    Handle<Palette> palette;   // without one, that of the room
    Handle<Material> material; // replaces the usual look and the ink; its shader includes Shaders/Skin.glsl
    int32_t solidLayer = -1;   // of the colliders whose lines name none; -1 is the layer of its object
    bool hasInk = true;
    Color inkColor{0.047f, 0.067f, 0.098f};
    int32_t drawnLayer = -1;             // the layer on which it is drawn; -1 is that of its object
    Color outlineColor{1, 0.82f, 0.48f}; // of its line where walls hide it, on a layer that shows through them
    bool hasShadow = true;               // a blob on the floor, for a model with bones

    Map<String, float> blendShapeWeights; // in percent, by the name of the shape; they are seen only from near

    float flash = 0; // from 0 to 1: how far it is covered by the flash colour
    Color flashColor{1, 0.96f, 0.85f};
    Color tint{1, 1, 1, 0}; // recolours it, as far as the alpha says: frozen, poisoned
    float dissolve = 0;     // from 0 to 1: how much of it has burnt away
    Color dissolveColor{1, 0.45f, 0.15f};

    // Created from the model: its bones in order, then its marks and colliders.
    List<Handle<SceneObject>> objects;

    // Adds a figure of the named model to an object.
    static Figure& AddTo(SceneObject& object, const String& modelName);
    // Call it after changing the model. Objects of the same name and parent are kept.
    void BuildChildren() override;

    // Shows the model in this look, in place of any that it wears. The look must not change its bones.
    void Wear(const String& look);

    // Returns its bone, mark or collider of this name, or nullptr.
    SceneObject* Find(std::string_view name) const;
    // Returns the matrix from the rest pose to the world for what hangs on a bone.
    Matrix BoneToWorld(int32_t bone) const;

    void Submit(CullingResults& results) override;

private:
    class Batch;

    int32_t Layer() const;

    void Awake() override;
    const Palette& PaletteInUse() const;
    Material& MaterialInUse() const;
    void SetShape(); // what its shadow depends on, too
    bool IsInView(const CullingResults& results, const Model::Meshes& meshes) const;
    // Returns whether any blend shape moves the mesh.
    bool SetBlendShapes(const Mesh& mesh);
    void SetShaderValues(Vector3 center, bool isHeld);
    void AddCaster(CullingResults& results, Vector3 center, float radius);
    void AddItems(CullingResults& results, int32_t detail, bool isInked, Vector3 center, bool isFirst);
    void AddGlows(CullingResults& results, Vector3 center) const;
};
DESCRIBED(Figure)

} // namespace Engine
