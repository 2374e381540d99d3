#include "UiExt/ImageRenderTexture.h"

#include "Bindings/BindingElement.h"
#include "Scene/Instantiate.h"
#include "Types/Describe.h"
#include "Ui/Canvas.h"

namespace Kvd::UiExt {

DESCRIBE(ImageRenderTexture,
    BASE(Component) PROPERTIES(target, resolutionScale) FIELDS(_singleFrame, _oversampling, _rawImage))

float ImageRenderTexture::GetActualResolutionScale(float scale) {
    return std::clamp(ImageRenderTextureSettings::resolutionScale * scale, 0.1f, 1.f);
}

void ImageRenderTexture::target(const Handle<SceneObject>& value) {
    if (std::exchange(_target, value) != value && IsActive()) SetTarget(value);
}

void ImageRenderTexture::resolutionScale(float value) {
    if (std::exchange(_resolutionScale, value) != value && _shown) CreateRenderTexture();
}

void ImageRenderTexture::SetTarget(const Handle<SceneObject>& object) {
    ReleaseInstance();
    SetTexture(nullptr);
    if (!object) return;
    _shown = object;
    _framesShown = 0;
    if (!object->GetScene()) {
        const auto [index, position] = ImageRenderTextureSpaceManager::AllocateSpace(*object);
        _spaceIndex = index;
        _shown = &Instantiate(*object);
        if (Scene* const scene = Object().GetScene()) _shown->MoveTo(*scene); // it lasts as long as the UI
        _shown->transform.position(position);
        _shown->transform.localRotation({});
    }
    CreateRenderTexture();
    BindInstance();
}

void ImageRenderTexture::BindInstance() {
    _subView = {};
    if (_shown && _childContext) _subView = Mvvm::BindView(*_shown, _data, *_childContext);
}

Mvvm::BindingHandle ImageRenderTexture::BindSubView(
    const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext& context) {
    _data = viewModel;
    _childContext = &context;
    BindInstance();
    const Handle<ImageRenderTexture> self = this;
    return {[self] {
        if (self) self->_subView.Update();
    }, Disposable([self] {
        if (!self) return;
        self->_subView = {};
        self->_data = {};
        self->_childContext = nullptr;
    })};
}

void ImageRenderTexture::LateUpdate() {
    if (!_shown) return;
    if (_singleFrame && _framesShown++ > 0) return ReleaseInstance();
    if (!_renderTexture || GetTextureSize() != std::pair(_renderTexture->width, _renderTexture->height))
        CreateRenderTexture();
}

std::pair<int32_t, int32_t> ImageRenderTexture::GetTextureSize() const {
    const auto* canvas = Object().GetComponentInParents<Canvas>();
    if (!canvas) throw InvalidOperationException("No root canvas was found above " + Object().Path() + ".");
    const Vector2 size =
        Object().RequireComponent<RectTransform>().Size() *
        (canvas->RootCanvas().scaleFactor() * GetActualResolutionScale(_resolutionScale) * _oversampling);
    return {std::max(1, static_cast<int32_t>(size.x)), std::max(1, static_cast<int32_t>(size.y))};
}

void ImageRenderTexture::CreateRenderTexture() {
    const auto [width, height] = GetTextureSize();
    SetTexture(std::make_unique<Texture>("UIRenderTexture", width, height));
}

void ImageRenderTexture::SetTexture(std::unique_ptr<Texture> texture) {
    if (RawImage* const image = _rawImage ? _rawImage.Get() : Object().GetComponent<RawImage>()) {
        image->texture(texture.get());
        image->CrossFadeAlpha(texture ? 1 : 0, 0, true); // without a texture it would be white
    }
    _depthTexture =
        texture ? std::make_unique<Texture>("UIRenderDepth", texture->width, texture->height, TextureFormat::Depth)
                : nullptr;
    if (Camera* const camera = FindCamera()) {
        camera->targetTexture = texture.get();
        camera->targetDepth = _depthTexture.get();
        camera->enabled(true);
    }
    _renderTexture = std::move(texture);
}

void ImageRenderTexture::ReleaseInstance() {
    _subView = {};
    if (Camera* const camera = FindCamera()) {
        camera->targetTexture = camera->targetDepth = {};
        camera->enabled(false); // or it would draw on the screen
    }
    const Handle<SceneObject> shown = std::exchange(_shown, {});
    if (_spaceIndex < 0) return;
    ImageRenderTextureSpaceManager::FreeSpace(std::exchange(_spaceIndex, -1));
    if (!shown) return;
    shown->activeSelf(false);
    shown->Destroy();
}

Camera* ImageRenderTexture::FindCamera() const {
    const auto* data = _shown ? _shown->GetComponent<ImageRenderTextureData>() : nullptr;
    return data ? data->objectCamera.Get() : nullptr;
}

namespace Bindings {

class ImageRenderTextureTargetBinding final : public Mvvm::ControlBinding<ImageRenderTexture, Handle<SceneObject>> {
    void Set(const Handle<SceneObject>& value) override { target->target(value); }
    void OnUnbind() override {
        if (target) target->target({});
    }
};
DESCRIBE(ImageRenderTextureTargetBinding, BASE(Mvvm::BindingElement) FIELDS(target))

class ImageRenderTextureTargetSubviewBinding final
    : public Mvvm::ControlBinding<ImageRenderTexture, Mvvm::BindingSource> {
public:
    ImageRenderTextureTargetSubviewBinding() { _hasChildren = true; }

private:
    void OnBind() override { _subContext.emplace(bindingContext(), source()); }
    void Set(const Mvvm::BindingSource& value) override {
        _bindingHandle = {};
        if (value) _bindingHandle = target->BindSubView(value, *_subContext);
    }
    void OnUpdateChildren() override { _bindingHandle.Update(); }
    void OnUnbind() override { _bindingHandle = {}; }

    std::optional<Mvvm::BindingContext> _subContext;
    Mvvm::BindingHandle _bindingHandle;
};
DESCRIBE(ImageRenderTextureTargetSubviewBinding, BASE(Mvvm::BindingElement) FIELDS(target))

} // namespace Bindings

} // namespace Kvd::UiExt
