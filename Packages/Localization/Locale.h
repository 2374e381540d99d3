#pragma once
#include "Types/List.h"
#include "Types/Type.h"

namespace Kvd::Localization {

// A language with the script and the region that it is written in: "zh", "Hant", "TW". The last two may be empty.
struct Locale {
    String language, script, region;

    static const Locale Null;

    // How well this locale of a map, in which "*" stands for anything, suits the wanted one; 0 when it doesn't.
    int32_t Match(const Locale& wanted) const;

    // Absent equals empty.
    friend bool operator==(const Locale& a, const Locale& b) {
        return a.language.View() == b.language.View() && a.script.View() == b.script.View() &&
               a.region.View() == b.region.View();
    }
};
DESCRIBED(Locale)
inline const Locale Locale::Null;

// "zh-Hant_TW"
String ToText(const Locale& locale);

// The file that has the texts of a locale.
struct LocaleFilePair {
    Locale locale;
    String file;
};
DESCRIBED(LocaleFilePair)

struct LocaleMap {
    List<LocaleFilePair> localeMap;

    // Returns the best match, the first of equally good ones; nullptr when none suits.
    const LocaleFilePair* FindBestMatch(const Locale& wanted) const;
};
DESCRIBED(LocaleMap)

} // namespace Kvd::Localization
