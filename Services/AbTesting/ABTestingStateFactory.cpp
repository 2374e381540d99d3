#include "AbTesting/ABTestingStateFactory.h"

#include "Diagnostics/Log.h"
#include "Downloads/CachedFile.h"
#include "Downloads/Urls.h"
#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Platform/TempFile.h"

namespace Kvd::Features::AbTesting {

Async<Map<String, String>> ABTestingStateFactory::Fetch(String playerId, DateTime stateCreationTime) {
    const auto parse = [&](const String& path) {
        return ParseABTesting(*_storage, playerId, stateCreationTime, Files::Read(path));
    };
    if (_properties->startupContentMode != StartupContentMode::Offline) {
        if (_properties->baseUrl.IsNullOrEmpty()) co_return Map<String, String>{{"referenceId", "internal"}};
        const String path = TempFiles::Runtime::TempFile::Create(ABTestingFileName).fullPath;
        try {
            const std::function<void(const String&)> validate = parse;
            co_await DownloadableFiles::RefreshCachedFile(_files,
                _mixer->Mix(DownloadableFiles::JoinUrl(_properties->baseUrl, ABTestingFileName)), path, validate);
        } catch (const Exception&) {
            LOG(Warn, "Something went wrong while downloading abtesting, exception: {0}",
                ErrorText(std::current_exception()));
        }
        try {
            if (Files::Exists(path)) co_return parse(path);
        } catch (const Exception&) {
            LOG(Warn, "Something went wrong while loading cached abtesting, exception: {0}",
                ErrorText(std::current_exception()));
        }
    }
    co_return parse(ContentFile(_properties->offlineABTesting));
}

} // namespace Kvd::Features::AbTesting
