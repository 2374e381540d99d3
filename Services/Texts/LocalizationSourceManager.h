#pragma once
#include "Assets/IDownloadableFilesFactory.h"
#include "Environment/RuntimeGameProperties.h"
#include "Localization/Localization.h"
#include "Portable/ErrorCodeException.h"
#include "ReferenceFactory/IUrlQueryMixer.h"
#include "Types/Disposable.h"

namespace Kvd::Localization {

constexpr const char* LocalizationTypeKey = "localization_type";
constexpr const char* BinaryLocalizationKey = "localization_binary";

struct LoadBinaryLocalizationException : Ibo::ErrorCodeException {
    enum class Type : int32_t { NotAvailable = 1, NoFreeSpace, NoConnection, Unknown };

    LoadBinaryLocalizationException(Type type, String message, std::exception_ptr inner = nullptr)
        : ErrorCodeException(6, static_cast<int32_t>(type), std::move(message), std::move(inner)), type(type) {}

    Type type;
};

// Replaces the built-in texts by a downloaded archive when the A/B settings name one. Disposing it returns to the
// built-in texts.
class LocalizationSourceManager final : public IDisposable,
                                        public std::enable_shared_from_this<LocalizationSourceManager> {
public:
    LocalizationSourceManager(StartupContentMode mode, std::shared_ptr<Localization> localization,
        std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> files,
        std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> mixer)
        : _mode(mode), _localization(std::move(localization)), _fallback(_localization->source()),
          _files(std::move(files)), _mixer(std::move(mixer)) {}

    // Downloads the texts. In the Online mode a failure throws LoadBinaryLocalizationException; in the Cached mode the
    // built-in texts stay.
    Async<> UpdateSource(const Map<String, String>& abTesting, CancellationToken token);
    void Dispose() override { SetSource(_fallback); }

private:
    Async<> UseCached(String url, CancellationToken token);
    Async<> UseOnline(String url, CancellationToken token);
    void SetSource(std::shared_ptr<LocalizationSource> source);
    void UseArchive(const String& path);

    StartupContentMode _mode;
    std::shared_ptr<Localization> _localization;
    std::shared_ptr<LocalizationSource> _fallback;
    std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> _files;
    std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> _mixer;
};

} // namespace Kvd::Localization
