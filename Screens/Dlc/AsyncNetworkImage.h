#pragma once
#include "Bindings/AsyncImage.h"
#include "Dlc/NetworkImageProvider.h"

namespace Kvd::Features::DLC {

enum class ShowMode : int32_t {
    DownloadAndSnow,           // shows the picture after the server was asked
    ImmediateShowIfDownloaded, // shows the cached copy at once, and refreshes it for the next time
};
DESCRIBED(ShowMode)

// Shows the picture at a web address on an image of a view.
class AsyncNetworkImage final : public Mvvm::StaticBindingBehaviour {
public:
    const String& imageUrl() const { return _imageUrl; }
    void imageUrl(const String& value);

    ShowMode showMode = ShowMode::DownloadAndSnow;
    Handle<Sprite> defaultSprite; // for an empty address
    Handle<SceneObject> onLoading, onLoadingFailed;

private:
    void OnUnbind() override { _loading.Cancel(); }
    void OnBind() override { UpdateSprite(); }
    void UpdateSprite();
    Async<> LoadSpriteAsync(std::shared_ptr<NetworkImageProvider> provider, CancellationToken token);
    void Show(std::shared_ptr<Sprite> sprite);
    void Indicate(bool isLoading, bool hasFailed) const;

    String _imageUrl = "";
    std::shared_ptr<Sprite> _sprite;
    CancellationSource _loading;
};
DESCRIBED(AsyncNetworkImage)

} // namespace Kvd::Features::DLC
