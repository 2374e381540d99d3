/*
 * Queues requests for asset bundles, drives them from the frame events, and loads assets out of
 * bundles that have arrived. A caller waits on the task of its request, while RunPass chooses
 * which requests run, asks Update which have ended, and completes those. The manager does the real
 * downloading and loading and holds the bundle states; collections refer to its bundles by index.
 * The queue is kept sorted by falling priority, and RunPass relies on that order.
 */
#include "AssetManager/AssetDownloader.h"

#include "Scene/Application.h"
#include "Tasks/WhenAll.h"
#include "Text/Format.h"

namespace Kvd::AssetManager {

AssetDownloader::AssetDownloader(std::shared_ptr<AssetManager> manager)
    : _manager(std::move(manager)), _frames(Application::Get().Frames().Subscribe([this] { RunPass(); })) {}

void AssetDownloader::Dispose() {
    _frames.Dispose();
    // The queue is emptied first, so code that resumes from a cancelled request does not touch the
    // list being walked. Each request stops its downloads before its caller hears of the
    // cancellation.
    for (const auto& request : std::exchange(_queue, {})) {
        Block(*request);
        request->_completion.SetCanceled();
    }
}

AssetDownloader::Collection AssetDownloader::GetCollection(const List<String>& sets, const List<String>& assets) const {
    // The loading methods take bundles[0] as the bundle that holds assets[0], so the manager's
    // list must begin with it.
    return std::make_shared<const AssetCollection>(
        sets.Clone(), assets.Clone(), _manager->GetBundlesForAssets(sets, assets));
}

AssetDownloader::Collection AssetDownloader::GetCollection(const String& asset) const {
    if (asset.IsNull()) throw ArgumentNullException("asset");
    return GetCollection({}, {asset});
}

const BundleInfo& AssetDownloader::Checked(int32_t index) const {
    const BundleInfo& bundle = *_manager->bundles()[index];
    // The state is found out on first use. The reference leads to the manager's own entry, so
    // callers read the state after the check.
    if (bundle.state() == BundleState::Unknown) _manager->CheckBundle(index);
    return bundle;
}

bool AssetDownloader::IsCollectionDownloaded(const AssetCollection& collection) const {
    // Relies on the order of BundleState: a state above Downloading means that the bundle has
    // arrived. A collection without bundles counts as downloaded.
    return std::ranges::all_of(
        collection.bundles, [&](int32_t index) { return Checked(index).state() > BundleState::Downloading; });
}

bool AssetDownloader::IsCollectionLoaded(const AssetCollection& collection) const {
    // No check is needed here, because a bundle in the Unknown state is not Loaded either.
    return std::ranges::all_of(
        collection.bundles, [&](int32_t index) { return _manager->bundles()[index]->state() == BundleState::Loaded; });
}

CollectionDownloadProgress AssetDownloader::GetCollectionDownloadProgress(const AssetCollection& collection) const {
    CollectionDownloadProgress progress;
    for (const int32_t index : collection.bundles) {
        progress.bytesDownloaded += Checked(index).bytesDownloaded();
        progress.bytesToDownload += Checked(index).bytesToDownload;
    }
    return progress;
}

std::shared_ptr<AssetDownloader::DownloadRequest> AssetDownloader::Enqueue(
    Collection collection, QueuePriority priority, QueuePosition position, CancellationToken token) {
    if (isShutdown()) throw AssetManagerShutdownException();
    const auto request = std::make_shared<DownloadRequest>();
    request->collection = std::move(collection);
    request->_priority = priority;
    request->_token = std::move(token);
    // Head goes before the requests of equal priority and Tail after them. In a queue with
    // priorities 3, 2, 2, 1, a new request of priority 2 lands at index 1 for Head and at index 3
    // for Tail. With no match it is appended.
    const auto before = std::ranges::find_if(_queue, [&](const auto& other) {
        return position == QueuePosition::Head ? other->_priority <= priority : other->_priority < priority;
    });
    _queue.insert(before, request);
    return request;
}

Async<> AssetDownloader::DownloadCollection(
    Collection collection, QueuePriority priority, QueuePosition position, CancellationToken token) {
    co_await Enqueue(collection, priority, position, token)->task();
}

Async<> AssetDownloader::DownloadAndLoadCollection(
    Collection collection, QueuePriority priority, QueuePosition position, CancellationToken token) {
    const auto request = Enqueue(collection, priority, position, token);
    // Set before the coroutine first suspends, so that the pass that serves the request also
    // starts its loads.
    request->_loads = true;
    co_await request->task();
    std::vector<Async<>> loads;
    // The request completes once each load has been started, not finished, so the loads are
    // awaited separately here. A failed load surfaces at this point.
    for (const auto& [index, load] : request->_loadTasks) loads.push_back(load);
    co_await WhenAll(std::move(loads));
}

Async<> AssetDownloader::LoadCollection(Collection collection) {
    std::vector<Async<>> loads;
    for (const int32_t index : collection->bundles) loads.push_back(_manager->LoadBundle(index));
    return WhenAll(std::move(loads));
}

Async<> AssetDownloader::LoadDownloadedBundlesInCollection(Collection collection) {
    std::vector<Async<>> loads;
    // Bundles that are already loaded, or have not arrived, are skipped rather than treated as
    // errors.
    for (const int32_t index : collection->bundles)
        if (Checked(index).state() == BundleState::Downloaded) loads.push_back(_manager->LoadBundle(index));
    return WhenAll(std::move(loads));
}

void AssetDownloader::RunPass() {
    if (_queue.empty()) return;
    const auto self = shared_from_this(); // a completed request may end the scope that owns the downloader
    // The pass works on a copy, since completing a request can run code that enqueues another or
    // disposes the downloader.
    const std::vector requests = _queue;
    if (isShutdown()) {
        // No further pass is needed, as Enqueue refuses new requests after the shutdown.
        _frames.Dispose();
        for (const auto& request : requests) {
            Block(*request);
            request->_completion.SetError(std::make_exception_ptr(AssetManagerShutdownException()));
        }
        return;
    }
    // Because of the sorting, the first request alone tells whether an Immediate one is waiting.
    const bool hasImmediate = requests[0]->_priority == QueuePriority::Immediate;
    for (const auto& request : requests) {
        // The head and each Immediate request run side by side. Other requests are stopped only
        // while an Immediate one exists; otherwise a request that was running before a new head
        // arrived may go on.
        if (request == requests[0] || request->_priority == QueuePriority::Immediate)
            Unblock(*request);
        else if (hasImmediate)
            Block(*request);
    }
    std::vector<std::shared_ptr<DownloadRequest>> finished;
    // Blocked requests are examined too, since their bundles may have arrived through another
    // request, or their token may have been cancelled.
    std::ranges::copy_if(requests, std::back_inserter(finished), [&](const auto& request) { return Update(*request); });
    // Finished requests leave the queue and stop their downloads before any completion runs. A
    // resumed caller may call Dispose, which would otherwise complete them a second time.
    for (const auto& request : finished) {
        std::erase(_queue, request);
        Block(*request);
    }
    for (const auto& request : finished) {
        // Cancellation by the caller takes precedence over a download error.
        if (request->_token.IsCancellationRequested())
            request->_completion.SetCanceled();
        else if (request->_error)
            request->_completion.SetError(request->_error);
        else
            request->_completion.SetResult();
    }
}

void AssetDownloader::Unblock(DownloadRequest& request) {
    // Called in each pass, so a request that is already running must not start its downloads
    // again.
    if (request._running) return;
    // Each run has its own cancellation source, so Block can stop the downloads without ending the
    // request, and a later Unblock can start them anew. The tasks are added in bundle order,
    // because Update pairs them with the bundles by position.
    const CancellationToken token = request._running.emplace().Token();
    for (const int32_t index : request.collection->bundles)
        request._downloadTasks.push_back(_manager->DownloadBundle(index, token));
}

void AssetDownloader::Block(DownloadRequest& request) {
    if (auto running = std::exchange(request._running, {})) running->Cancel();
    // The request reports what matters of these failures; they must not count as unhandled.
    for (const Async<>& download : std::exchange(request._downloadTasks, {})) try {
            if (download.IsFaulted()) download.Result();
        } catch (const std::exception&) {
        }
}

// Returns true when the request must leave the queue: cancelled, failed or complete. It starts the
// load of a bundle as soon as its download succeeds, without waiting for the others.
bool AssetDownloader::Update(DownloadRequest& request) {
    if (request._token.IsCancellationRequested()) return true;
    const List<int32_t>& bundles = request.collection->bundles;
    bool isDone = true;
    std::vector<std::exception_ptr> failures;
    for (int32_t i = 0; i < bundles.Count(); i++) {
        // A blocked request has no download tasks, so the bundle states decide. Loads are not
        // started in this branch, so a request that still needs them has to run again before it
        // can end.
        if (!request._running) {
            isDone &= _manager->bundles()[bundles[i]]->state() > BundleState::Downloading;
        } else if (const Async<>& download = request._downloadTasks[i]; !download.IsCompleted()) {
            isDone = false;
        } else if (download.IsFaulted() || download.IsCanceled()) {
            // A download cancelled while the request runs is a failure of the request, unlike a
            // cancellation through the request's own token.
            failures.push_back(
                download.IsFaulted() ? download.Error() : std::make_exception_ptr(OperationCanceledException()));
        } else if (request._loads && !request._loadTasks.Contains(bundles[i])) {
            request._loadTasks.Add(bundles[i], _manager->LoadBundle(bundles[i]));
        }
    }
    // One failure ends the request even while other downloads continue; RunPass then cancels
    // those. With three different bundles to load, three loads must have been started.
    if (failures.empty()) return isDone && (!request._loads || request._loadTasks.Count() == bundles.Count());
    // A single error is passed on unchanged, so callers can catch its own type; several are
    // wrapped together.
    request._error = failures.size() == 1 ? failures[0] : std::make_exception_ptr(AggregateException(failures));
    return true;
}

void AssetDownloader::ThrowNotReady(const AssetCollection& collection, const char* how) const {
    const BundleInfo& bundle = *_manager->bundles()[collection.bundles[0]];
    throw Exception(Format("Failed to load {0}{1} from {2}. Bundle is in {3} state", collection.assets[0], how,
        bundle.fileName, bundle.state()));
}

void* AssetDownloader::LoadAsset(const Type& type, const AssetCollection& collection) const {
    // The collection must be loaded as a whole, not just the first bundle, before the asset is
    // taken from it.
    if (!IsCollectionLoaded(collection)) ThrowNotReady(collection, "");
    return _manager->LoadAsset(type, collection.bundles[0], collection.assets[0]);
}

std::vector<SubAsset> AssetDownloader::LoadAssetWithSubAssets(
    const Type& type, const AssetCollection& collection) const {
    if (!IsCollectionDownloaded(collection)) ThrowNotReady(collection, " with subassets");
    return _manager->LoadAssetWithSubAssets(type, collection.bundles[0], collection.assets[0]);
}

// The collection is shared by value to survive the suspension, but type is a plain pointer and
// must stay valid until the task ends.
Async<void*> AssetDownloader::LoadAssetAsync(const Type* type, Collection collection) {
    if (!IsCollectionDownloaded(*collection)) ThrowNotReady(*collection, "");
    co_await LoadCollection(collection);
    void* const asset = LoadAsset(*type, *collection);
    const BundleInfo& bundle = *_manager->bundles()[collection->bundles[0]];
    // A null asset is an error only when the bundle has mapBundle set; otherwise the caller
    // receives the null.
    if (!asset && bundle.mapBundle)
        throw Exception("Can't load asset " + collection->assets[0] + " from bundle " + bundle.fileName);
    co_return asset;
}

Async<std::vector<SubAsset>> AssetDownloader::LoadAssetWithSubAssetsAsync(const Type* type, Collection collection) {
    // When something has not arrived, the load is skipped and the call below throws the error that
    // names the bundle and its state.
    if (IsCollectionDownloaded(*collection)) co_await LoadCollection(collection);
    co_return LoadAssetWithSubAssets(*type, *collection);
}

Async<void*> AssetDownloader::DownloadAndLoadAsset(
    const Type* type, Collection collection, QueuePriority priority, QueuePosition position, CancellationToken token) {
    // A collection that has already arrived bypasses the queue, so priority, position and token
    // then have no effect.
    if (!IsCollectionDownloaded(*collection)) co_await DownloadAndLoadCollection(collection, priority, position, token);
    co_return co_await LoadAssetAsync(type, collection);
}

Async<std::vector<SubAsset>> AssetDownloader::DownloadAndLoadAssetWithSubAssets(
    const Type* type, Collection collection, QueuePriority priority, QueuePosition position, CancellationToken token) {
    if (!IsCollectionDownloaded(*collection)) co_await DownloadAndLoadCollection(collection, priority, position, token);
    co_return co_await LoadAssetWithSubAssetsAsync(type, collection);
}

} // namespace Kvd::AssetManager
