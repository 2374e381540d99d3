#include "Screens/Dlc/AsyncNetworkImage.h"

#include "Bindings/BindingElement.h"
#include "Diagnostics/Log.h"
#include "Types/Describe.h"
#include "Ui/Image.h"

namespace Kvd::Features::DLC {

DESCRIBE(ShowMode, VALUES(DownloadAndSnow, ImmediateShowIfDownloaded))
DESCRIBE(AsyncNetworkImage,
    BASE(Mvvm::StaticBindingBehaviour) PROPERTIES(imageUrl) FIELDS(showMode, defaultSprite, onLoading, onLoadingFailed))

struct AsyncNetworkImageUrlBinding : Mvvm::ControlBinding<AsyncNetworkImage, String> {
    void Set(const String& url) override { target->imageUrl(url); }
    void OnUnbind() override {
        if (target) target->imageUrl("");
    }
};
DESCRIBE(AsyncNetworkImageUrlBinding, BASE(Mvvm::BindingElement) FIELDS(target))

void AsyncNetworkImage::imageUrl(const String& value) {
    if (std::exchange(_imageUrl, value) != value && IsActive()) UpdateSprite();
}

void AsyncNetworkImage::UpdateSprite() {
    std::exchange(_loading, CancellationSource()).Cancel();
    Indicate(false, false);
    if (_imageUrl.IsNullOrEmpty()) {
        if (auto* image = Object().GetComponent<Image>(); image && defaultSprite) image->sprite(defaultSprite);
    } else if (const auto provider = bindingContext() ? bindingContext()->Get<NetworkImageProvider>() : nullptr) {
        LoadSpriteAsync(provider, _loading.Token()).Detach();
    }
}

Async<> AsyncNetworkImage::LoadSpriteAsync(std::shared_ptr<NetworkImageProvider> provider, CancellationToken token) {
    Indicate(true, false);
    try {
        if (showMode == ShowMode::ImmediateShowIfDownloaded) Show(provider->LoadFromCache(_imageUrl));
        const std::shared_ptr<Sprite> sprite = co_await provider->DownloadAsync(_imageUrl, token);
        token.ThrowIfCancellationRequested();
        if (showMode == ShowMode::DownloadAndSnow) Show(sprite);
    } catch (const OperationCanceledException&) {
    } catch (const Exception& error) {
        if (token.IsCancellationRequested()) co_return;
        Indicate(false, true);
        LOG(Warn, "Sprite cannot be loaded because of: {0}", error.Message());
    }
}

void AsyncNetworkImage::Show(std::shared_ptr<Sprite> sprite) {
    Indicate(false, !sprite);
    if (!sprite) return;
    if (auto* image = Object().GetComponent<Image>()) image->sprite(sprite.get());
    _sprite = std::move(sprite);
}

void AsyncNetworkImage::Indicate(bool isLoading, bool hasFailed) const {
    if (onLoading) onLoading->activeSelf(isLoading);
    if (onLoadingFailed) onLoadingFailed->activeSelf(hasFailed);
}

} // namespace Kvd::Features::DLC
