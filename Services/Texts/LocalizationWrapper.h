#pragma once
#include "Files/Preferences.h"
#include "Localization/Localization.h"

namespace Kvd::Localization {

// Lets a cheat choose the language by the name of its file of texts, and remembers the choice. "auto" is the device's
// language; "fake" is the same with a "*" before every text, which shows the texts that are not localized. Not used by
// the game.
class LocalizationWrapper final : public ILocalization {
public:
    LocalizationWrapper(std::shared_ptr<Localization> localization, std::shared_ptr<Preferences> preferences);

    List<String> GetSupportedLocales() const;
    void CheatSetLocale(const String& name);

    const Locale& locale() const override { return _localization->locale(); }
    Observable<> stringsChanged() const override { return _localization->stringsChanged(); }
    String TryGetString(const LocalizedStringId& id) const override;

private:
    std::shared_ptr<Localization> _localization;
    std::shared_ptr<Preferences> _preferences;
    Map<String, Locale> _locales; // by file name
    Locale _autoLocale;
    bool _isFake = false;
};

} // namespace Kvd::Localization
