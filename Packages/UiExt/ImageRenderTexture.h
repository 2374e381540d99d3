#pragma once
#include "Bindings/ViewBinder.h"
#include "Ui/Image.h"
#include "UiExt/ImageRenderTextureSpaceManager.h"

namespace Kvd::UiExt {

namespace ImageRenderTextureSettings {
// Multiplies the resolution scale of every ImageRenderTexture.
inline float resolutionScale = 1;
} // namespace ImageRenderTextureSettings

// Shows a 3D object in the UI: the object's camera draws into a texture as large as this rectangle. The object needs an
// ImageRenderTextureData on its root. A template is instantiated; an object of a scene is drawn where it stands.
//
//     "components": [ "RawImage", { "@type": "ImageRenderTexture", "target": "/Previews/Weapon" } ],
//     "bind": { "ImageRenderTextureTargetSubviewBinding": "{weapon}" }
class ImageRenderTexture final : public Component, public ILateUpdate {
public:
    const Handle<SceneObject>& target() const { return _target; }
    void target(const Handle<SceneObject>& value);
    // Texture pixels for a screen pixel; the product with the global scale is clamped to 0.1 .. 1.
    float resolutionScale() const { return _resolutionScale; }
    void resolutionScale(float value);
    // Draws one frame, and then releases the instance. The texture keeps the picture.
    bool _singleFrame = false;
    // Multiplies the width and height of the texture. At 2 the picture, which is shown at its usual size, has smooth
    // edges.
    int32_t _oversampling = 1;
    Handle<RawImage> _rawImage; // without one, that of its own object

    // Binds the shown object, now or when there is one. The context must stay until the handle goes.
    Mvvm::BindingHandle BindSubView(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext& context);

    static float GetActualResolutionScale(float scale);

private:
    void OnEnable() override { SetTarget(_target); }
    void OnDisable() override { SetTarget({}); }
    // Follows the size of the rectangle, and ends a single frame.
    void LateUpdate() override;

    void SetTarget(const Handle<SceneObject>& object);
    void BindInstance();
    std::pair<int32_t, int32_t> GetTextureSize() const;
    void SetTexture(std::unique_ptr<Texture> texture);
    void CreateRenderTexture();
    void ReleaseInstance();
    Camera* FindCamera() const;

    Handle<SceneObject> _target, _shown;
    float _resolutionScale = 1;
    std::unique_ptr<Texture> _renderTexture, _depthTexture;
    int32_t _spaceIndex = -1; // -1 unless the shown object is an instance made here
    int32_t _framesShown = 0;
    Mvvm::BindingSource _data;
    const Mvvm::BindingContext* _childContext = nullptr;
    Mvvm::BindingHandle _subView;
};
DESCRIBED(ImageRenderTexture)

} // namespace Kvd::UiExt
