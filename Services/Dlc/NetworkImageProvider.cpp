#include "Dlc/NetworkImageProvider.h"

#include "Downloads/CachedFile.h"
#include "Downloads/Urls.h"
#include "Files/Files.h"
#include "Files/Folders.h"

namespace Kvd::Features::DLC {

static String ImagePath(const String& url) {
    return Folders::Current().cache + "/NetworkImages/" + DownloadableFiles::FileNameOf(url);
}

Async<std::shared_ptr<Sprite>> NetworkImageProvider::DownloadAsync(String url, CancellationToken token) {
    const auto check =
        co_await DownloadableFiles::RefreshCachedFile(_downloader, url, ImagePath(url), Picture::Load, token);
    if (check.remoteStatus != DownloadableFiles::FileStatus::Available)
        throw IOException("The picture " + url + " is not available.");
    co_return LoadFromCache(url);
}

std::shared_ptr<Sprite> NetworkImageProvider::LoadFromCache(const String& url) const {
    if (!Files::Exists(ImagePath(url))) return nullptr;
    struct Owner {
        explicit Owner(const String& path) : texture(path, Picture::Load(path)) {}

        Texture texture;
        Sprite sprite{texture};
    };
    const auto owner = std::make_shared<Owner>(ImagePath(url));
    return {owner, &owner->sprite};
}

} // namespace Kvd::Features::DLC
