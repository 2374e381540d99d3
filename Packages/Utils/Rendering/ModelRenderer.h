#pragma once
#include "Render/Camera.h"
#include "Types/Quaternion.h"

// How a model is shown: the picture at a screen of 1024 lines, and what stands where.
class ModelRendererProperties final : public EngineObject {
public:
    ModelRendererProperties() = default;
    // Loads the properties from a JSON file of these members; the path starts at the content folder.
    explicit ModelRendererProperties(const String& path);

    int32_t width = 512, height = 512;
    float fovCamera = 60;
    String layerName = "ModelRenderer";
    Color colorBgCamera{0, 0, 0, 0};
    Vector3 positionCamera, positionModel, scaleModel = {1, 1, 1};
    Quaternion orientationCamera, orientationModel, orientationLight;
    Handle<SceneObject> subModel; // a template of something beside the model
    Vector3 positionSubModel, scaleSubModel = {1, 1, 1};
    Quaternion orientationSubModel;
};
DESCRIBED(ModelRendererProperties)

class IModelRenderer {
public:
    virtual ~IModelRenderer() = default;

    virtual Texture& GetTexture() = 0;
    virtual void SpawnSubModel() = 0;
};

// Draws a model into a texture, for the user interface, with a camera and a layer of its own. The model ends with it.
class ModelRenderer : public IModelRenderer {
public:
    // The slot keeps several renderers apart: models in different slots don't see each other.
    ModelRenderer(const Handle<ModelRendererProperties>& settings, SceneObject& model, SceneObject* parent,
        const List<Handle<SceneObject>>& lights, int32_t slot);
    ~ModelRenderer() override;

    Texture& GetTexture() override { return _texture; }
    void SpawnSubModel() override;
    // Notes in the settings how everything stands now.
    void UpdateValues();

private:
    ModelRendererProperties _standard;
    ModelRendererProperties& _settings;
    Texture _texture, _depth;
    int32_t _renderLayer;
    Handle<SceneObject> _root, _model, _subModel, _light;
    Handle<Camera> _camera;
};

namespace Utils {

// Sets the layer of the object and of everything below it.
void SetLayer(SceneObject& object, int32_t layer);

} // namespace Utils
