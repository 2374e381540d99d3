#include "Quality/OnlineQualitySettingsFactory.h"

#include "Assets/ETaggedFiles.h"
#include "Diagnostics/Log.h"
#include "Files/Digest.h"
#include "Files/Files.h"
#include "Files/Folders.h"

namespace Kvd::Features::QualitySettings {

namespace {

using Failure = LoadQualitySettingException;

Failure::Type TypeOfDownloadError(const Exception& error) {
    if (dynamic_cast<const DownloadableFiles::FileNotAvailableException*>(&error)) return Failure::Type::NotAvailable;
    return dynamic_cast<const DownloadableFiles::NoFreeSpaceException*>(&error) ? Failure::Type::NoFreeSpace
                                                                                : Failure::Type::Unknown;
}

Async<OnlineQualitySettingsFactory::Configuration> DownloadConfiguration(
    std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> files, String url) {
    const String localPath =
        Files::PathBelow(Folders::Current().cache, Md5::Of(url) + "_" + url.Substring(url.LastIndexOf("/") + 1));
    try {
        co_await DownloadableFiles::CheckAndDownloadETagged(files, url, localPath);
    } catch (const Exception& error) {
        throw Failure(TypeOfDownloadError(error), "Exception loading from \"" + url + "\": " + error.Message(),
            std::current_exception());
    }
    try {
        co_return Common::QualitySettings::QelQualityConfiguration::Deserialize(Files::Read(localPath, 1 << 24));
    } catch (const Exception& error) {
        LOG_AS(OnlineQualitySettingsFactory, Error, error.Message());
        DownloadableFiles::ForgetETag(localPath);
        throw Failure(Failure::Type::CanNotParseJson, url + "\n" + error.Message(), std::current_exception());
    }
}

} // namespace

Async<OnlineQualitySettingsFactory::Configuration> OnlineQualitySettingsFactory::Create(
    const Map<String, String>& resolution) const {
    return DownloadConfiguration(_files, resolution.Get("quality_settings"));
}

} // namespace Kvd::Features::QualitySettings
