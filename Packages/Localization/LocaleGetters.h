#pragma once
#include "Localization/Locale.h"
#include "Types/Map.h"

namespace Kvd::Localization {

// Languages by their English names, as "ChineseSimplified".
const Map<String, Locale>& LanguagesToLocales();

namespace LocaleGetters {

// What the user's environment asks for, or the fallback when it says nothing that we know.
Locale GetLocale(const Locale& fallback);

// What a name of the environment means: "zh_TW.UTF-8", "sr_RS@latin" or "german". Null for others.
Locale ParseSystemName(std::string_view name);

} // namespace LocaleGetters
} // namespace Kvd::Localization
