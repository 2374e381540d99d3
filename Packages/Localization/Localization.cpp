#include "Localization/Localization.h"

namespace Kvd::Localization {

String ILocalization::GetString(const LocalizedStringId& id) const {
    const String text = TryGetString(id);
    if (text.IsNull())
        throw LocalizationEntryNotFoundException(
            "Entry with id :" + id.id + " cannot be found for locale " + ToText(locale()));
    return text;
}

String ILocalization::GetStringSafe(const LocalizedStringId& id) const {
    return GetStringSafe(id, id.IsEmpty() ? "Null Localize ID" : id.id);
}

String ILocalization::GetStringSafe(const LocalizedStringId& id, const String& missing) const {
    const String text = TryGetString(id);
    return text.IsNull() ? missing : text;
}

Localization::Localization(Locale locale, std::shared_ptr<LocalizationSource> source) {
    SetSourceAndLocale(std::move(locale), std::move(source));
}

void Localization::SetSourceAndLocale(Locale locale, std::shared_ptr<LocalizationSource> source) {
    if (_isTelling) throw SettingSourceAndLocaleException("Can't change source and locale in stringsChanged callback");
    const List<LocalizationEntry> entries = source->GetEntriesForLocale(locale);
    Map<String, String> strings;
    strings.Reserve(entries.Count());
    for (const auto& [id, value] : entries) strings.Set(id, value);
    _strings = std::move(strings);
    _source = std::move(source);
    _locale = std::move(locale);

    const struct Telling {
        explicit Telling(bool& flag) : flag(flag) { flag = true; }
        ~Telling() { flag = false; }
        bool& flag;
    } telling(_isTelling);
    _stringsChanged.OnNext();
}

String Localization::TryGetString(const LocalizedStringId& id) const {
    const String* text = id.IsEmpty() ? nullptr : _strings.Find(id.id);
    return text ? *text : String();
}

} // namespace Kvd::Localization
