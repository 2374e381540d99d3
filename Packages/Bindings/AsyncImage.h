#pragma once
#include "Bindings/UIBindings.h"
#include "Ui/Image.h"

namespace Kvd::Mvvm {

enum class LoadingMode : int32_t { Asynchronous, Synchronous };
DESCRIBED(LoadingMode)

// On an image in a view: shows the sprite that lies at a path.
class AsyncImage final : public StaticBindingBehaviour {
public:
    const String& spritePath() const { return _spritePath; }
    void spritePath(const String& value);
    LoadingMode loadingMode = LoadingMode::Asynchronous;
    // Without a path, until it is loaded, and when it can't be: then that of the settings comes next.
    Handle<Sprite> defaultSprite, spriteOnLoading, spriteOnLoadingFailed;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnBind() override { UpdateSprite(); }

    void UpdateSprite();
    Async<> Load(CancellationToken token);
    void Show(const Handle<Sprite>& sprite) const;

    String _spritePath = "";
    CancellationSource _loading;
};
DESCRIBED(AsyncImage)

} // namespace Kvd::Mvvm
