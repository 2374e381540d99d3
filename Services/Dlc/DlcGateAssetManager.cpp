#include "Dlc/DlcGateAssetManager.h"

#include "Diagnostics/Log.h"
#include "Downloads/HttpDownloadableFilesFactory.h"
#include "Errors/ExceptionFormatter.h"
#include "Scene/Application.h"

namespace Kvd::Features::DLC {

using AssetManager::AssetManagerShutdownException;
using AssetManager::BundleInfo;
using AssetManager::BundleState;
using AssetManager::CollectionDownloadProgress;
using AssetManager::QueuePosition;
using AssetManager::QueuePriority;
using Ibo::ErrorAs;

void DlcGateAssetManager::Dispose() {
    _downloader->Dispose();
    _downloader->manager().Shutdown();
    _loadedGates.Clear();
}

DlcGateAssetManager::DlcGateMetaData DlcGateAssetManager::DataOf(Gate gate) {
    if (const DlcGateMetaData* known = _collectionCache.Find(gate)) return *known;
    const auto collection = _downloader->GetCollection(gate->sets, gate->assets);
    return _collectionCache.Add(
        gate, {collection, _downloader->GetCollectionDownloadProgress(*collection).bytesDownloaded});
}

List<String> DlcGateAssetManager::resourceMaps() const {
    List<String> names;
    for (const auto& map : _downloader->manager().mapBundles()) names.Add(map->filename);
    return names;
}

List<String> DlcGateAssetManager::GetBundleFiles(Gate gate) {
    List<String> names;
    const auto collection = DataOf(gate).collection;
    for (const int32_t index : collection->bundles) names.Add(_downloader->manager().bundles()[index]->fileName);
    return names;
}

DlcGateStatus DlcGateAssetManager::GetDownloadProgress(Gate gate) {
    const DlcGateMetaData data = DataOf(gate);
    const CollectionDownloadProgress progress = _downloader->GetCollectionDownloadProgress(*data.collection);
    return {data.alreadyDownloadedBytes, progress.bytesDownloaded, progress.bytesToDownload};
}

std::optional<DlcGateStatus> DlcGateAssetManager::GetDownloadingProgress(Gate gate) {
    if (!_downloading.Contains(gate)) return {};
    return GetDownloadProgress(gate);
}

static DlcErrorCodeException Classify(const std::exception_ptr& error, const String& gateId) {
    using Failure = DlcErrorCodeException::Type;
    const auto make = [&](Failure type, const char* format) {
        return DlcErrorCodeException(type, Format(format, gateId, ErrorText(error)), error);
    };
    if (DownloadableFiles::IsDiskFull(error))
        return make(Failure::NoFreeSpace, "Dlc has no free space for \"{0}\": {1}");
    if (DownloadableFiles::IsSocketError(error))
        return make(Failure::ConnectionProblem, "Dlc received SocketException \"{0}\": {1}");
    return make(Failure::UnknownError, "Dlc unknown error \"{0}\": {1}");
}

Async<> DlcGateAssetManager::DownloadAsync(Gate gate, CancellationToken token) {
    if (IsDownloaded(gate)) co_return;
    if (_downloading.Contains(gate)) throw Exception("Dlc duplicated downloading request");
    _collectionCache.Remove(gate); // progress counts from what is there now
    _downloading.Add(gate);
    const Disposable done([this, gate] { _downloading.Remove(gate); });
    try {
        co_await _downloader->DownloadCollection(
            DataOf(gate).collection, QueuePriority::Background, QueuePosition::Head, token);
    } catch (const OperationCanceledException&) {
    } catch (const std::exception&) {
        const auto failure = std::make_exception_ptr(Classify(std::current_exception(), gate->id.id));
        _watcher->NotifyConnectionProblem(failure);
        std::rethrow_exception(failure);
    }
}

Async<> DlcGateAssetManager::StopAllAsync() {
    for (const auto& request : _downloader->downloadQueue()) request->Cancel();
    return Application::Get().NextFrame();
}

// A second caller joins the loads of the bundles that still run.
Async<> DlcGateAssetManager::LoadAsync(Gate gate, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    if (IsLoaded(gate)) co_return;
    const auto collection = DataOf(gate).collection;
    for (const int32_t index : collection->bundles)
        if (const BundleInfo& bundle = *_downloader->manager().bundles()[index];
            bundle.state() < BundleState::Downloaded)
            LOG(Warn, "Bundle {0} is not downloaded for gate {1}", bundle.name, gate->id.id);
    try {
        co_await _downloader->LoadCollection(collection);
    } catch (const AssetManagerShutdownException&) {
        throw OperationCanceledException();
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const std::exception&) {
        const DlcErrorCodeException failure = Classify(std::current_exception(), gate->id.id);
        if (failure.type != DlcErrorCodeException::Type::NoFreeSpace) MarkCheckBundles(gate);
        throw failure;
    }
    if (!IsLoaded(gate)) _loadedGates.Add(gate);
}

void DlcGateAssetManager::Cleanup(Gate gate) {
    if (_downloader->isShutdown()) return;
    _loadedGates.Remove(gate);
    List<int32_t> needed;
    for (const Gate other : _loadedGates) needed.AddRange(DataOf(other).collection->bundles);
    const auto collection = DataOf(gate).collection;
    for (const int32_t index : collection->bundles)
        if (!needed.Contains(index)) _downloader->manager().UnloadBundle(index);
    _collectionCache.Remove(gate);
}

void DlcGateAssetManager::MarkCheckBundles(Gate gate) {
    try {
        _bundlesChecker->MarkBundlesDirty(GetBundleFiles(gate));
    } catch (const Exception& error) {
        LOG(Warn, error.Message());
    }
}

} // namespace Kvd::Features::DLC
