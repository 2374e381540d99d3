#include "Texts/LocalizationWrapper.h"

namespace Kvd::Localization {

constexpr const char* CheatedLocaleKey = "cheatedLocale";

LocalizationWrapper::LocalizationWrapper(
    std::shared_ptr<Localization> localization, std::shared_ptr<Preferences> preferences)
    : _localization(std::move(localization)), _preferences(std::move(preferences)),
      _autoLocale(_localization->locale()) {
    for (const auto& [locale, file] : _localization->source()->GetAvailableLocales())
        if (!_locales.Contains(file)) _locales.Add(file, locale);
    if (_preferences->HasKey(CheatedLocaleKey)) CheatSetLocale(_preferences->GetText(CheatedLocaleKey));
}

List<String> LocalizationWrapper::GetSupportedLocales() const {
    List<String> names{"auto", "fake"};
    for (const auto& [file, locale] : _locales) names.Add(file);
    return names;
}

void LocalizationWrapper::CheatSetLocale(const String& name) {
    _isFake = name == "fake";
    const Locale* const chosen = name == "auto" ? nullptr : _locales.Find(name);
    _preferences->SetText(CheatedLocaleKey, name);
    _localization->SetSourceAndLocale(chosen ? *chosen : _autoLocale, _localization->source());
}

String LocalizationWrapper::TryGetString(const LocalizedStringId& id) const {
    const String text = _localization->TryGetString(id);
    return _isFake && !text.IsNull() ? "*" + text : text;
}

} // namespace Kvd::Localization
