#include "Bindings/AsyncImage.h"

#include "Bindings/MvvmSettings.h"
#include "Bindings/ResourcesAssetProvider.h"
#include "Diagnostics/Log.h"

namespace Kvd::Mvvm {

DESCRIBE(LoadingMode, VALUES(Asynchronous, Synchronous))
DESCRIBE(AsyncImage, BASE(StaticBindingBehaviour) PROPERTIES(spritePath)
                         FIELDS(loadingMode, defaultSprite, spriteOnLoading, spriteOnLoadingFailed))

void AsyncImage::spritePath(const String& value) {
    if (_spritePath == value) return;
    _spritePath = value;
    if (IsActive()) UpdateSprite();
}

void AsyncImage::OnEnable() {
    StaticBindingBehaviour::OnEnable();
    if (!bindingContext()) UpdateSprite();
}
void AsyncImage::OnDisable() {
    StaticBindingBehaviour::OnDisable();
    _loading.Cancel();
    Show({});
}

void AsyncImage::Show(const Handle<Sprite>& sprite) const {
    if (auto* image = Object().GetComponent<Image>()) image->sprite(sprite);
}

void AsyncImage::UpdateSprite() {
    _loading.Cancel();
    _loading = CancellationSource();
    if (_spritePath.IsNullOrEmpty())
        Show(defaultSprite);
    else if (bindingContext())
        Load(_loading.Token()).Detach();
}

Async<> AsyncImage::Load(CancellationToken token) {
    const bool waits = loadingMode == LoadingMode::Asynchronous;
    const auto settings = bindingContext()->Get<MvvmSettings>();
    Handle<Sprite> sprite;
    bool hasFailed = waits;
    try {
        if (waits) {
            const auto provider = GetAssetProvider<IAsyncAssetProvider>(*bindingContext());
            Show(spriteOnLoading);
            sprite = co_await provider->LoadAsync<Sprite>(_spritePath, token);
        } else {
            sprite = GetAssetProvider<IAssetProvider>(*bindingContext())->Load<Sprite>(_spritePath);
        }
    } catch (const Exception& error) {
        if (token.IsCancellationRequested()) co_return;
        LOG(Error, "Sprite cannot be loaded because of: {0}", error.Message());
        hasFailed = true;
    }
    if (token.IsCancellationRequested()) co_return; // another one is wanted by now
    if (!sprite && hasFailed) sprite = spriteOnLoadingFailed;
    if (!sprite && settings) sprite = settings->fallbackSprite;
    Show(sprite);
}

namespace Bindings {

// Not used by the game.
class AsyncImageSpritePathBinding final : public ControlBinding<AsyncImage, String> {
    void Set(const String& value) override { target->spritePath(value); }
    void OnUnbind() override {
        if (target) target->spritePath("");
    }
};
DESCRIBE(AsyncImageSpritePathBinding, BASE(BindingElement) FIELDS(target))

// What lies at a path, or what the settings have for it.
template<class T, Handle<T> MvvmSettings::* Fallback>
struct PathConverter : SourceToTargetConverter<String, Handle<T>> {
protected:
    Handle<T> From(const String& path, const BindingContext& context) override {
        Handle<T> found;
        if (!path.IsNullOrEmpty()) found = GetAssetProvider<IAssetProvider>(context)->template Load<T>(path);
        const auto settings = context.Get<MvvmSettings>();
        return found || !settings ? found : settings.get()->*Fallback;
    }
};

} // namespace Bindings

struct PathToPrefabConverter final : Bindings::PathConverter<SceneObject, &MvvmSettings::fallbackTemplate> {};
DESCRIBE(PathToPrefabConverter, BASE(ValueConverter))
struct PathToSpriteConverter final : Bindings::PathConverter<Sprite, &MvvmSettings::fallbackSprite> {};
DESCRIBE(PathToSpriteConverter, BASE(ValueConverter))

} // namespace Kvd::Mvvm
