#pragma once
#include "Assets/IAssetProvider.h"
#include "Bindings/IAssetProvider.h"
#include "Dlc/DlcProblemReporter.h"
#include "Types/Set.h"

namespace Kvd::Features::DLC::Providers {

// Loads from the content folder. "Assets/Resources/Icons/Coin.png" is the same as "Icons/Coin".
class ResourceAssetProvider final : public IResourceAssetProvider {
public:
    using IAssetProvider::LoadAsset;
    void* LoadAsset(const Type& type, const String& path) override;
    std::vector<SubAsset> LoadAssetWithSubAssets(const Type& type, const String& path) override;

    static String FixPath(const String& path);
};

// The provider of the root scope. It asks the built-in content until downloaded content takes its place.
class DlcAssetProviderSource final : public IAssetProvider {
public:
    explicit DlcAssetProviderSource(std::shared_ptr<IAssetProvider> defaultProvider)
        : _defaultProvider(defaultProvider), _assetProvider(std::move(defaultProvider)) {}

    void ReplaceAssetProvider(std::shared_ptr<IAssetProvider> source) { _assetProvider = std::move(source); }
    void RestoreDefault() { _assetProvider = _defaultProvider; }

    void* LoadAsset(const Type& type, const String& path) override { return _assetProvider->LoadAsset(type, path); }
    Async<void*> LoadAssetAsync(const Type* type, String path, CancellationToken token) override {
        return _assetProvider->LoadAssetAsync(type, path, token);
    }

private:
    std::shared_ptr<IAssetProvider> _defaultProvider, _assetProvider;
};

// Returns what the first of several providers finds.
class DlcCombinedAssetProvider final : public IAssetProvider,
                                       public std::enable_shared_from_this<DlcCombinedAssetProvider> {
public:
    explicit DlcCombinedAssetProvider(std::vector<std::shared_ptr<IAssetProvider>> providers)
        : _providers(std::move(providers)) {}

    void* LoadAsset(const Type& type, const String& path) override;
    Async<void*> LoadAssetAsync(const Type* type, String path, CancellationToken token) override;

private:
    std::vector<std::shared_ptr<IAssetProvider>> _providers;
};

// Reports the assets that another provider doesn't find. An empty path finds nothing and is not reported.
class DlcLoggerAssetProvider final : public IAssetProvider,
                                     public std::enable_shared_from_this<DlcLoggerAssetProvider> {
public:
    DlcLoggerAssetProvider(std::shared_ptr<IAssetProvider> provider, std::shared_ptr<IDlcProblemReporter> reporter)
        : _assetProvider(std::move(provider)), _problemReporter(std::move(reporter)) {}

    void* LoadAsset(const Type& type, const String& path) override;
    Async<void*> LoadAssetAsync(const Type* type, String path, CancellationToken token) override;

private:
    void* ReportIfMissing(void* asset, const Type& type, const String& path) const;

    std::shared_ptr<IAssetProvider> _assetProvider;
    std::shared_ptr<IDlcProblemReporter> _problemReporter;
};

// Finds the assets of a folder "BuildAssetsAuto" under their short names: "x/BuildAssetsAuto/UI/coin.png" is "UI/coin".
class BuildAssetsAutoProvider final : public IAssetProvider {
public:
    explicit BuildAssetsAutoProvider(std::shared_ptr<IAssetProvider> provider) : _assetProvider(std::move(provider)) {}

    void* LoadAsset(const Type& type, const String& path) override {
        return _assetProvider->LoadAsset(type, FixPath(path));
    }
    Async<void*> LoadAssetAsync(const Type* type, String path, CancellationToken token) override {
        return _assetProvider->LoadAssetAsync(type, FixPath(path), token);
    }

    static String FixPath(const String& path);

private:
    std::shared_ptr<IAssetProvider> _assetProvider;
};

// Serves the asset manager with built-in assets that no resource map lists, and logs each of them once.
class DlcFallbackAssetLoader final : public IResourceAssetProvider {
public:
    explicit DlcFallbackAssetLoader(std::shared_ptr<IResourceAssetProvider> resources)
        : _resources(std::move(resources)) {}

    void* LoadAsset(const Type& type, const String& path) override;
    std::vector<SubAsset> LoadAssetWithSubAssets(const Type& type, const String& path) override;

private:
    void LogLoaded(const Type& type, const String& path);

    std::shared_ptr<IResourceAssetProvider> _resources;
    Set<String> _logged;
};

// Lets the bindings of views load through a provider.
class DlcMvvmAssetProviderAdapter final : public Mvvm::IAssetProvider, public Mvvm::IAsyncAssetProvider {
public:
    explicit DlcMvvmAssetProviderAdapter(std::shared_ptr<Providers::IAssetProvider> provider)
        : _provider(std::move(provider)) {}

    void* Load(const Type& type, const String& path) override { return _provider->LoadAsset(type, path); }
    Async<void*> LoadAsync(const Type* type, String path, CancellationToken token) override {
        return _provider->LoadAssetAsync(type, path, token);
    }

private:
    std::shared_ptr<Providers::IAssetProvider> _provider;
};

} // namespace Kvd::Features::DLC::Providers
