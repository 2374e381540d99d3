#include "Utils/Rendering/ModelRenderer.h"

#include "Input/Input.h"
#include "Scene/AssetReader.h"
#include "Scene/Instantiate.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

DESCRIBE(ModelRendererProperties, FIELDS(width, height, fovCamera, layerName, colorBgCamera, positionCamera,
                                      positionModel, scaleModel, orientationCamera, orientationModel, orientationLight,
                                      subModel, positionSubModel, scaleSubModel, orientationSubModel))
static const AssetKind modelRendererPropertiesKind{Tag<ModelRendererProperties>()};

namespace {

int32_t Scaled(int32_t size) {
    return std::max(static_cast<int32_t>(size * std::max(Input::Get().screen.height / 1024.0f, 0.8f)), 1);
}

void Place(Transform& transform, Vector3 position, const Quaternion& rotation, Vector3 scale) {
    transform.localPosition(position);
    transform.localRotation(rotation);
    transform.localScale(scale);
}

} // namespace

void Utils::SetLayer(SceneObject& object, int32_t layer) {
    object.ForEach([layer](SceneObject& each) { each.layer(layer); });
}

ModelRendererProperties::ModelRendererProperties(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<ModelRendererProperties>(), this);
}

ModelRenderer::ModelRenderer(const Handle<ModelRendererProperties>& settings, SceneObject& model, SceneObject* parent,
    const List<Handle<SceneObject>>& lights, int32_t slot)
    : _settings(settings ? *settings : _standard), _texture("Model", Scaled(_settings.width), Scaled(_settings.height)),
      _depth("Model's depth", _texture.width, _texture.height, TextureFormat::Depth),
      _renderLayer(Common::FindLayer(_settings.layerName)), _model(&model) {
    if (_renderLayer < 0) throw ArgumentException("There is no layer " + _settings.layerName + ".", "layerName");
    if (_settings.fovCamera <= 0) _settings.fovCamera = 60;

    _root = parent ? &parent->AddChild("root") : &Application::Get().ActiveScene().Add("root");
    SceneObject& eye = _root->AddChild("Camera");
    _camera = &eye.AddComponent<Camera>();
    _camera->farClipPlane = 25;
    _camera->targetTexture = &_texture;
    _camera->targetDepth = &_depth;
    _camera->clearMode = ClearMode::Color;
    _camera->backgroundColor = _settings.colorBgCamera;
    _camera->cullingMask = 1 << _renderLayer;
    _camera->fieldOfView = _settings.fovCamera;

    model.SetParent(_root.Get(), false);
    Place(eye.transform, _settings.positionCamera, _settings.orientationCamera, {1, 1, 1});
    Place(model.transform, _settings.positionModel, _settings.orientationModel, _settings.scaleModel);
    Utils::SetLayer(eye, _renderLayer);
    Utils::SetLayer(model, _renderLayer);
    for (const Handle<SceneObject>& light : lights) {
        light->activeSelf(true);
        light->transform.rotation(_settings.orientationLight);
        if (!_light) _light = light;
    }
    _root->transform.position({200.0f * slot, 0, 0});
}

ModelRenderer::~ModelRenderer() {
    if (_root) _root->Destroy();
}

void ModelRenderer::SpawnSubModel() {
    if (!_settings.subModel) return;
    _subModel = &Instantiate(*_settings.subModel, _root.Get());
    Place(_subModel->transform, _settings.positionSubModel, _settings.orientationSubModel, _settings.scaleSubModel);
    Utils::SetLayer(*_subModel, _renderLayer);
}

void ModelRenderer::UpdateValues() {
    const auto note = [](const SceneObject& object, Vector3& position, Quaternion& rotation, Vector3* scale) {
        position = object.transform.localPosition();
        rotation = object.transform.localRotation();
        if (scale) *scale = object.transform.localScale();
    };
    _settings.fovCamera = _camera->fieldOfView;
    _settings.colorBgCamera = _camera->backgroundColor;
    note(_camera->Object(), _settings.positionCamera, _settings.orientationCamera, nullptr);
    note(*_model, _settings.positionModel, _settings.orientationModel, &_settings.scaleModel);
    if (_light) _settings.orientationLight = _light->transform.rotation();
    if (_subModel)
        note(*_subModel, _settings.positionSubModel, _settings.orientationSubModel, &_settings.scaleSubModel);
}
