#include "AssetManager/AssetManager.h"

#include "Downloads/Urls.h"
#include "Files/Files.h"
#include "Json/JSONCodec.h"
#include "Scene/Application.h"
#include "Tasks/WhenAll.h"

namespace Kvd::AssetManager {

using namespace DownloadableFiles;

AssetManager::AssetManager(Settings settings, std::shared_ptr<IDownloadableFilesFactory> files)
    : _settings(std::move(settings)), _files(std::move(files)) {
    if (!_settings.fallbackAssetLoader) return;
    _bundles.Add(std::make_shared<BundleInfo>(nullptr, BundleData{"fallback", "fallback"}))->_isFallback = true;
}

void AssetManager::ThrowIfShutdown() const {
    if (_isShutdown) throw AssetManagerShutdownException();
}

const AssetManager::Handler& AssetManager::At(int32_t index) const {
    ThrowIfShutdown();
    return _bundles[index];
}

const AssetPackInfo* AssetManager::FindPack(const String& fileName) const {
    for (const AssetPackInfo& pack : _settings.assetPackInfos)
        if (pack.bundles.Contains(fileName)) return &pack;
    return nullptr;
}

Async<> AssetManager::AddResourceMap(String fileName, CancellationToken token) {
    ThrowIfShutdown();
    if (_isLoadingMapBundle) throw Exception("Only one resource map bundle can be loaded at a time");
    for (const auto& added : _mapBundles)
        if (added->filename == fileName)
            throw Exception("Resource map bundle with name " + fileName + " has already been loaded");
    CheckPlainFileName(fileName);
    _isLoadingMapBundle = true;
    const Disposable done([this] { _isLoadingMapBundle = false; });

    const auto bundle = std::make_shared<BundleInfo>(nullptr, BundleData{._fileName = fileName});
    co_await Download(bundle, token);
    try {
        co_await Load(bundle);
        for (const String& container : bundle->_loaded->assetNames())
            AddMap(fileName,
                JSON::JSONCodec().Decode<ResourceMapContainer>(bundle->_loaded->ReadFile(container + ".json")).map);
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const Exception&) {
        if (!_isShutdown) Files::Remove(LocalPath(fileName)); // or every later start would read the same damaged file
        throw;
    }
}

void AssetManager::AddMap(const String& fileName, ResourceMap read) {
    read.Validate();
    for (const AssetData& asset : read._assets)
        if (_assetsToBundles.Contains(asset._name))
            throw InvalidDataException("The asset " + asset._name + " is in two resource maps.");
    const auto added =
        std::make_shared<const ResourceMapBundle>(onlineDir(), fileName, _bundles.Count(), std::move(read));
    const ResourceMap& map = added->map;
    const auto append = [&](List<int32_t>& to, std::span<const int32_t> assets) {
        for (const int32_t bundle : map.GetBundlesOfAssets(assets)) to.Add(added->startIndex + bundle);
    };
    for (const BundleData& bundle : map._bundles) _bundles.Add(std::make_shared<BundleInfo>(added, bundle));
    for (const SetData& set : map._sets) append(_setsToBundles.GetOrAdd(set._name), set._assets);
    for (int32_t i = 0; i < map._assets.Count(); i++) append(_assetsToBundles.GetOrAdd(map._assets[i]._name), {&i, 1});
    _mapBundles.push_back(added);
}

void AssetManager::AddKnown(Set<int32_t>& to, const List<int32_t>* known, const String& what) const {
    if (!known && !_settings.fallbackAssetLoader) throw Exception(what + " is not in any loaded resource map");
    if (!known)
        to.Add(0);
    else
        for (const int32_t index : *known) to.Add(index);
}

List<int32_t> AssetManager::GetBundlesForAssets(const List<String>& sets, const List<String>& assets) const {
    ThrowIfShutdown();
    Set<int32_t> distinct;
    for (const String& set : sets) AddKnown(distinct, _setsToBundles.Find(set), "Set " + set);
    for (const String& asset : assets) AddKnown(distinct, _assetsToBundles.Find(asset), "Asset " + asset);
    List<int32_t> indices;
    indices.AddRange(distinct);
    return indices;
}

List<int32_t> AssetManager::GetBundlesForAsset(const String& asset) const { return GetBundlesForAssets({}, {asset}); }

void AssetManager::Check(BundleInfo& bundle) {
    if (bundle._isFallback || std::exchange(bundle._isChecked, true)) return;
    if (Files::Exists(LocalPath(bundle.fileName))) {
        bundle._path = LocalPath(bundle.fileName);
    } else if (_settings.bundlesInStreamingAssets.Contains(bundle.fileName)) {
        bundle._path = _settings.streamingAssetsDir + "/" + bundle.fileName;
    } else if (const AssetPackInfo* pack = FindPack(bundle.fileName)) {
        const String folder = _settings.assetPacks->InstallFolder(pack->name);
        if (!folder.IsNullOrEmpty()) bundle._path = folder + "/" + bundle.fileName;
    }
}

void AssetManager::CheckBundle(int32_t index) { Check(*At(index)); }

void AssetManager::CheckAllBundles() {
    ThrowIfShutdown();
    for (const Handler& bundle : _bundles) Check(*bundle);
}

Async<> AssetManager::DownloadBundle(int32_t index, CancellationToken token) { co_await Download(At(index), token); }

Async<> AssetManager::Download(Handler bundle, CancellationToken token) {
    Check(*bundle);
    // A cancelled download must end before another one can write the same file.
    while (bundle->state() == BundleState::Downloading && bundle->_downloadCancellation.IsCancellationRequested())
        co_await bundle->_downloadTask->Ended();
    if (bundle->state() > BundleState::Downloading) co_return;
    if (bundle->state() == BundleState::Online) {
        bundle->_downloadCancellation = CancellationSource();
        *bundle->_progress = {};
        bundle->_downloadTask = DownloadBundleImpl(bundle, bundle->_downloadCancellation.Token());
    }
    bundle->_downloadCounter++;
    const Disposable leave([bundle] {
        if (--bundle->_downloadCounter == 0 && bundle->state() == BundleState::Downloading)
            bundle->_downloadCancellation.Cancel();
    });
    const Completion<> givenUp;
    const CancellationRegistration registration = token.Register([givenUp] { givenUp.SetResult(); });
    const std::vector<Async<>> either{*bundle->_downloadTask, givenUp.Task()};
    co_await WhenAny(either);
    if (!either[0].IsCompleted()) throw OperationCanceledException();
    either[0].Result();
}

Async<> AssetManager::DownloadBundleImpl(Handler given, CancellationToken token) {
    // The bundle keeps this task. A parameter would last as long as the task, and so keep the bundle for ever.
    const Handler bundle = std::move(given);
    using Kind = BundleDownloadEvent::Kind;
    using Source = AssetManagerBundleDownloadSource;
    const AssetPackInfo* const pack = FindPack(bundle->fileName);
    Source source = pack ? Source::AndroidPack : Source::CDN;
    const auto raise = [&, start = std::chrono::steady_clock::now()](Kind kind, std::exception_ptr error = nullptr) {
        const auto elapsed =
            std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start);
        _downloadEvents.OnNext({kind, bundle.get(), source, elapsed.count(), error});
    };
    raise(Kind::Started);
    try {
        if (pack) {
            if (co_await DownloadPack(bundle, pack->name, token)) co_return raise(Kind::Succeeded);
            raise(Kind::Fallback);
            source = Source::CDN;
        }
        DownloadOptions options{.progress = bundle->_progress, .token = token, .overwrite = true};
        options.largestFile += bundle->bytesToDownload; // it may have grown since its map was written
        co_await _files->DownloadToFile(JoinUrl(onlineDir(), bundle->fileName), LocalPath(bundle->fileName), options);
    } catch (const std::exception&) {
        raise(token.IsCancellationRequested() ? Kind::Cancelled : Kind::Failed, std::current_exception());
        token.ThrowIfCancellationRequested(); // no caller is left to receive a failure
        throw;
    }
    bundle->_path = LocalPath(bundle->fileName);
    raise(Kind::Succeeded);
}

// One pack downloads at a time. Returns false when the store fails to deliver it.
Async<bool> AssetManager::DownloadPack(Handler bundle, String pack, CancellationToken token) {
    while (_isPackInProgress) co_await Application::Get().NextFrame(token);
    _isPackInProgress = true;
    const Disposable done([this] { _isPackInProgress = false; });
    const std::function onProgress = [bundle](float progress) {
        bundle->_progress->bytesDownloaded = static_cast<int64_t>(progress * bundle->bytesToDownload);
    };
    try {
        if (_settings.assetPacks->InstallFolder(pack).IsNullOrEmpty())
            co_await _settings.assetPacks->Download(pack, onProgress, token);
    } catch (const Exception&) {
        token.ThrowIfCancellationRequested();
        co_return false;
    }
    bundle->_path = _settings.assetPacks->InstallFolder(pack) + "/" + bundle->fileName;
    co_return true;
}

Async<> AssetManager::LoadBundle(int32_t index) { co_await Load(At(index)); }

Async<> AssetManager::Load(Handler bundle) {
    Check(*bundle);
    const BundleState state = bundle->state();
    if (state < BundleState::Downloaded) throw BundleNotDownloadedException(state);
    if (state == BundleState::Loaded) co_return;
    if (state == BundleState::Downloaded) bundle->_loadTask = LoadBundleImpl(bundle);
    const Async<> loading = *bundle->_loadTask;
    co_await loading;
}

Async<> AssetManager::LoadBundleImpl(Handler given) {
    const Handler bundle = std::move(given); // released at the end, as the bundle keeps this task
    std::shared_ptr<AssetBundle> loaded;
    try {
        loaded = co_await AssetBundle::LoadFromFile(bundle->_path);
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const Exception& error) {
        const String path = bundle->_path;
        if (!_isShutdown && path == LocalPath(bundle->fileName) && dynamic_cast<const InvalidDataException*>(&error)) {
            Files::Remove(path); // so that it is downloaded again
            bundle->_path = nullptr;
        }
        throw Exception("Failed to load asset bundle " + path, std::current_exception());
    }
    ThrowIfShutdown();
    bundle->_loaded = std::move(loaded);
}

const AssetBundle& AssetManager::Loaded(int32_t index) const {
    if (!At(index)->_loaded) throw BundleNotLoadedException(At(index)->state());
    return *At(index)->_loaded;
}

void* AssetManager::LoadAsset(const Type& type, int32_t index, const String& asset) const {
    if (At(index)->_isFallback) return _settings.fallbackAssetLoader->LoadAsset(type, asset);
    return Loaded(index).LoadAsset(type, asset);
}

std::vector<SubAsset> AssetManager::LoadAssetWithSubAssets(const Type& type, int32_t index, const String& asset) const {
    if (At(index)->_isFallback) return _settings.fallbackAssetLoader->LoadAssetWithSubAssets(type, asset);
    std::vector<SubAsset> found;
    for (const String& name : Loaded(index).assetNames())
        if (name == asset || name.StartsWith(asset + "/"))
            if (void* object = FindAsset(type, name)) found.push_back({FileNameOf(name), object});
    return found;
}

void AssetManager::UnloadBundle(int32_t index) {
    if (!CanUnloadBundle(index))
        throw Exception("Can't unload bundle " + At(index)->fileName +
                        " while it is loading or something is being loaded from it.");
    At(index)->_loaded = nullptr;
}

Disposable AssetManager::DoNotUnload(const List<int32_t>& indices) {
    ThrowIfShutdown();
    auto kept = std::make_shared<const List<int32_t>>(indices.Clone());
    std::erase_if(_doNotUnloadBundles, [](const auto& registration) { return registration.expired(); });
    _doNotUnloadBundles.push_back(kept);
    return Disposable([kept]() mutable { kept = nullptr; });
}

void AssetManager::UnloadAllExcept(const List<int32_t>& indices) {
    ThrowIfShutdown();
    List<int32_t> kept = indices.Clone();
    for (const auto& registration : _doNotUnloadBundles)
        if (const auto protectedIndices = registration.lock()) kept.AddRange(*protectedIndices);
    for (int32_t i = 0; i < _bundles.Count(); i++)
        if (!kept.Contains(i)) _bundles[i]->_loaded = nullptr;
}

void AssetManager::CleanupLocalFiles(const List<String>& namesToKeep) {
    ThrowIfShutdown();
    Set<String> needed;
    for (const auto& added : _mapBundles) needed.Add(added->filename);
    for (const Handler& bundle : _bundles) needed.Add(bundle->fileName);
    for (const String& path : Files::Below(_settings.localDir)) {
        // A file in a sub-folder goes with that whole folder.
        const std::string_view relative = path.View().substr(_settings.localDir.View().size() + 1);
        const String name = relative.substr(0, relative.find('/'));
        if (!needed.Contains(name) && !namesToKeep.Contains(name) && !_settings.bundlesInStreamingAssets.Contains(name))
            Files::Remove(LocalPath(name));
    }
    for (const AssetPackInfo& pack : _settings.assetPackInfos)
        if (std::ranges::none_of(pack.bundles, [&](const String& name) { return needed.Contains(name); }))
            _settings.assetPacks->Remove(pack.name);
}

Async<> AssetManager::DecompressStreamingAssets(std::shared_ptr<ExtractionProgress> progress, CancellationToken token) {
    ThrowIfShutdown();
    const List<String> packageAndFolder = _settings.streamingAssetsDir.Split("!/");
    if (packageAndFolder.Count() != 2) co_return; // the bundles lie in a plain folder
    Map<String, String> destinations;
    for (const String& name : _settings.bundlesInStreamingAssets)
        if (!Files::Exists(LocalPath(name))) destinations.Set(packageAndFolder[1] + "/" + name, LocalPath(name));
    if (!destinations.IsEmpty())
        co_await ApkReader::Extract(packageAndFolder[0], std::move(destinations), progress, token);
}

void AssetManager::Shutdown() {
    _isShutdown = true;
    for (const Handler& bundle : _bundles) bundle->_loaded = nullptr;
}

} // namespace Kvd::AssetManager
