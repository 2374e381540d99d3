#pragma once
#include "Assets/IDownloadableFilesFactory.h"
#include "Render/Sprite.h"

namespace Kvd::Features::DLC {

// Downloads pictures, and keeps them in a folder of the cache.
class NetworkImageProvider final : public std::enable_shared_from_this<NetworkImageProvider> {
public:
    explicit NetworkImageProvider(std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> downloader)
        : _downloader(std::move(downloader)) {}

    // Brings the cached copy up to date. The sprite belongs to the caller.
    Async<std::shared_ptr<Sprite>> DownloadAsync(String url, CancellationToken token);
    // Returns nullptr when there is no cached copy.
    std::shared_ptr<Sprite> LoadFromCache(const String& url) const;

private:
    std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> _downloader;
};
using INetworkImageProvider = NetworkImageProvider;

} // namespace Kvd::Features::DLC
