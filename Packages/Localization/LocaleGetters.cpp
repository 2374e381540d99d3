#include "Localization/LocaleGetters.h"

#include <cstdlib>

namespace Kvd::Localization {

const Map<String, Locale>& LanguagesToLocales() {
    static const Map<String, Locale> languages = {{"English", {"en"}}, {"French", {"fr"}}, {"Spanish", {"es"}},
        {"Portuguese", {"pt"}}, {"Italian", {"it"}}, {"German", {"de"}}, {"Chinese", {"zh"}},
        {"ChineseSimplified", {"zh", "Hans"}}, {"ChineseTraditional", {"zh", "Hant"}},
        {"Chinese(HongKong)", {"zh", "", "HK"}}, {"Dutch", {"nl"}}, {"Japanese", {"ja"}}, {"Korean", {"ko"}},
        {"Vietnamese", {"vi"}}, {"Russian", {"ru"}}, {"Swedish", {"sv"}}, {"Danish", {"da"}}, {"Finnish", {"fi"}},
        {"Norwegian", {"nb"}}, {"Turkish", {"tr"}}, {"Greek", {"el"}}, {"Indonesian", {"id"}}, {"Malay", {"ms"}},
        {"Thai", {"th"}}, {"Hindi", {"hi"}}, {"Polish", {"pl"}}, {"Czech", {"cs"}}, {"Slovak", {"sk"}},
        {"Ukrainian", {"uk"}}, {"Croatian", {"hr"}}, {"Catalan", {"ca"}}, {"Romanian", {"ro"}}, {"Hebrew", {"he"}},
        {"Arabic", {"ar"}}};
    return languages;
}

Locale LocaleGetters::ParseSystemName(std::string_view name) {
    const std::string_view variant = name.substr(std::min(name.find('@'), name.size()));
    name = name.substr(0, name.find_first_of(".@"));
    const std::string_view language = name.substr(0, name.find('_'));
    if (language.size() == 2 || language.size() == 3) {
        const std::string_view region = name.substr(std::min(language.size() + 1, name.size()));
        const char* script = variant == "@latin" ? "Latn" : variant == "@cyrillic" ? "Cyrl" : "";
        if (language == "zh") // the region alone tells its script
            script = region == "TW" || region == "HK" || region == "MO" ? "Hant" : "Hans";
        return {language, script, region};
    }
    for (const auto& [known, locale] : LanguagesToLocales())
        if (known.ToLower() == String(name).ToLower()) return locale;
    return Locale::Null;
}

Locale LocaleGetters::GetLocale(const Locale& fallback) {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* name = getenv(variable); name && *name) {
            const Locale locale = ParseSystemName(name);
            return locale == Locale::Null ? fallback : locale;
        }
    return fallback;
}

} // namespace Kvd::Localization
