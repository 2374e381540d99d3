#pragma once
#include "Bindings/UIBindings.h"
#include "Ui/Image.h"

namespace Kvd::Mvvm {

enum class LoadingMode : int32_t { Asynchronous, Synchronous };
DESCRIBED(LoadingMode)

// Shows the sprite at a path on an image of a view. Not used by the game.
class AsyncImage final : public StaticBindingBehaviour {
public:
    const String& spritePath() const { return _spritePath; }
    void spritePath(const String& value);
    LoadingMode loadingMode = LoadingMode::Asynchronous;
    // Sprites to show when there is no path, while the sprite loads, and when loading fails. The sprites of the
    // settings stand in for those that are missing.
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
