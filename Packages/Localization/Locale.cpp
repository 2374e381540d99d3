#include "Localization/Locale.h"

#include "Types/Describe.h"

namespace Kvd::Localization {

DESCRIBE(Locale, FIELDS(language, script, region))
DESCRIBE(LocaleFilePair, FIELDS(locale, file))
DESCRIBE(LocaleMap, FIELDS(localeMap))

static int32_t MatchPart(std::string_view own, std::string_view wanted) {
    return own == "*" || wanted == "*" ? 1 : own == wanted ? 2 : 0;
}

int32_t Locale::Match(const Locale& wanted) const {
    const int32_t byLanguage = MatchPart(language, wanted.language);
    const int32_t byScript = MatchPart(script, wanted.script);
    const int32_t byRegion = MatchPart(region, wanted.region);
    return byLanguage && byScript && byRegion ? byLanguage * 500 + byScript * 50 + byRegion * 5 : 0;
}

String ToText(const Locale& locale) {
    return locale.language + (locale.script.IsNullOrEmpty() ? "" : "-" + locale.script) +
           (locale.region.IsNullOrEmpty() ? "" : "_" + locale.region);
}

const LocaleFilePair* LocaleMap::FindBestMatch(const Locale& wanted) const {
    const LocaleFilePair* best = nullptr;
    int32_t bestScore = 0;
    for (const LocaleFilePair& pair : localeMap)
        if (const int32_t score = pair.locale.Match(wanted); score > bestScore) {
            best = &pair;
            bestScore = score;
        }
    return best;
}

} // namespace Kvd::Localization
