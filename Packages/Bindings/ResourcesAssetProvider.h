#pragma once
#include "Bindings/IAssetProvider.h"
#include "Mvvm/BindingContext.h"

namespace Kvd::Mvvm {

// Finds what the game came with. A path may begin further out and have an ending: "Assets/Resources/Icons/Coin.png" is
// "Icons/Coin".
class ResourcesAssetProvider final : public IAssetProvider, public IAsyncAssetProvider {
public:
    void* Load(const Type& type, const String& path) override;
    Async<void*> LoadAsync(const Type* type, String path, CancellationToken token) override;

    using IAssetProvider::Load;
    using IAsyncAssetProvider::LoadAsync;
};

// Returns the asset provider of the context, or a shared ResourcesAssetProvider when it has none. T is IAssetProvider
// or IAsyncAssetProvider.
template<class T> std::shared_ptr<T> GetAssetProvider(const BindingContext& context) {
    static const auto standard = std::make_shared<ResourcesAssetProvider>();
    const std::shared_ptr<T> given = context.Get<T>();
    return given ? given : standard;
}

} // namespace Kvd::Mvvm
