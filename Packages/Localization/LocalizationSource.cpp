#include "Localization/LocalizationSource.h"

#include "Files/Files.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"

namespace Kvd::Localization {

FailedToFindFileForLocale::FailedToFindFileForLocale(const Locale& locale)
    : Exception("Failed to find file in LocaleMap for locale: " + ToText(locale)), locale(locale) {}

const List<LocaleFilePair>& LocalizationSource::GetAvailableLocales() {
    if (!_localeMap) _localeMap = LoadLocaleMap();
    return _localeMap->localeMap;
}

List<LocalizationEntry> LocalizationSource::GetEntriesForLocale(const Locale& wanted) {
    GetAvailableLocales();
    const LocaleFilePair* pair = _localeMap->FindBestMatch(wanted);
    if (!pair) throw FailedToFindFileForLocale(wanted);
    List<LocalizationEntry> entries = LoadLocalizationData(pair->file).entries;
    _selectedPair = *pair;
    return entries;
}

template<class E, class F> static auto LoadOr(const String& message, F load) {
    try {
        return load();
    } catch (...) {
        throw E(message, std::current_exception());
    }
}

static String WithEnding(const String& name) { return name.EndsWith(".bytes") ? name : name + ".bytes"; }

LocaleMap FileSystemLocalizationSource::LoadLocaleMap() {
    return LoadOr<FailedToLoadLocaleMapException>("Failed to load locale map from path: " + _localeMapPath + ".",
        [&] { return BinarySerializer::LoadLocaleMap(Files::Read(WithEnding(_localeMapPath))); });
}

LocalizationData FileSystemLocalizationSource::LoadLocalizationData(const String& file) {
    const String name = WithEnding(file), folder = Files::FolderOf(_localeMapPath);
    return LoadOr<FailedToLoadLocalizationContainerException>(
        "Failed to load binary localization data container from path: " + folder + "/" + name + ".",
        [&] { return BinarySerializer::LoadLocalizationData(Files::Read(Files::PathBelow(folder, name))); });
}

template<class T> static T Read(const String& path) {
    const AuthoredFile file = ReadContent(path);
    return AuthoredReader(file).Read<T>(file.Root());
}

static LocalizationData ReadFileOrFolder(const String& path) {
    const List<String> names = ContentFilesBelow(path);
    if (names.IsEmpty()) return Read<LocalizationData>(path);
    LocalizationData all;
    for (const String& name : names) all.entries.AddRange(Read<LocalizationData>(name).entries);
    return all;
}

LocaleMap ResourcesLocalizationSource::LoadLocaleMap() {
    return LoadOr<FailedToLoadLocaleMapException>("Failed to load LocaleMap from resources, path: " + _localeMapPath,
        [&] { return Read<LocaleMap>(_localeMapPath); });
}

LocalizationData ResourcesLocalizationSource::LoadLocalizationData(const String& file) {
    return LoadOr<FailedToLoadLocalizationContainerException>(
        "Failed to load LocalizationDataContainer from resources, path: " + file,
        [&] { return ReadFileOrFolder(file); });
}

} // namespace Kvd::Localization
