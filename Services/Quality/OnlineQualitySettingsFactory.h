#pragma once
#include "Assets/IDownloadableFilesFactory.h"
#include "Quality/QelQualitySettings.h"

namespace Kvd::Features::QualitySettings {

struct LoadQualitySettingException : Exception {
    enum class Type : int32_t { NotAvailable = 1, NoFreeSpace, NoConnection, Unknown, CanNotParseJson };

    LoadQualitySettingException(Type type, String message, std::exception_ptr inner)
        : Exception(std::move(message), std::move(inner)), type(type) {}

    Type type;
};

// Downloads a newer quality configuration into the cache folder.
class OnlineQualitySettingsFactory {
public:
    using Configuration = std::shared_ptr<const Common::QualitySettings::QelQualityConfiguration>;

    explicit OnlineQualitySettingsFactory(std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> files)
        : _files(std::move(files)) {}

    // Takes the URL from the key "quality_settings" of an A/B resolution, or throws a KeyNotFoundException. The task
    // fails with a LoadQualitySettingException.
    Async<Configuration> Create(const Map<String, String>& resolution) const;

private:
    const std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> _files;
};

} // namespace Kvd::Features::QualitySettings
