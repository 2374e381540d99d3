#pragma once
#include "Localization/BinarySerializer.h"

namespace Kvd::Localization {

// No locale of the map suits the wanted one.
struct FailedToFindFileForLocale : Exception {
    explicit FailedToFindFileForLocale(const Locale& locale);

    Locale locale;
};
struct FailedToLoadLocaleMapException : Exception {
    using Exception::Exception;
};
struct FailedToLoadLocalizationContainerException : Exception {
    using Exception::Exception;
};

// A set of texts: a map that says which locales there are, and a file of texts for each.
class LocalizationSource {
public:
    virtual ~LocalizationSource() = default;

    const List<LocaleFilePair>& GetAvailableLocales();
    // The texts of the locale that suits best, which is the selected one from then on.
    List<LocalizationEntry> GetEntriesForLocale(const Locale& wanted);

    const Locale& selectedLocale() const { return _selectedPair.locale; }
    const String& selectedResourceFile() const { return _selectedPair.file; }

private:
    virtual LocaleMap LoadLocaleMap() = 0;
    virtual LocalizationData LoadLocalizationData(const String& file) = 0;

    std::optional<LocaleMap> _localeMap;
    LocaleFilePair _selectedPair;
};

// Texts that were fetched: a map in the binary form, and the files beside it.
class FileSystemLocalizationSource final : public LocalizationSource {
public:
    // The ending ".bytes" may be left out, there and in the map.
    explicit FileSystemLocalizationSource(String localeMapPath) : _localeMapPath(std::move(localeMapPath)) {}

private:
    LocaleMap LoadLocaleMap() override;
    LocalizationData LoadLocalizationData(const String& file) override;

    String _localeMapPath;
};

// The texts that the game comes with, as they are written by hand in the content folder. The map may name a
// folder in place of a file: a locale then has the texts of all files in it.
class ResourcesLocalizationSource final : public LocalizationSource {
public:
    explicit ResourcesLocalizationSource(String localeMapPath) : _localeMapPath(std::move(localeMapPath)) {}

private:
    LocaleMap LoadLocaleMap() override;
    LocalizationData LoadLocalizationData(const String& file) override;

    String _localeMapPath;
};

} // namespace Kvd::Localization
