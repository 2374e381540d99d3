/*
 * Stores each switch as the text "true" or "false"; missing or empty text gives the fallback, and
 * other text reads as off.
 */
#include "Settings/FeatureToggles.h"

namespace Kvd::Features::Toggles {

bool FeatureToggles::Read(std::string_view key, bool fallback) const {
    const String text = _preferences->GetText(key);
    return text.IsNullOrEmpty() ? fallback : text == "true";
}

void FeatureToggles::Write(std::string_view key, bool isOn) {
    _preferences->SetText(key, isOn ? "true" : "false");
    _preferences->Save();
}

} // namespace Kvd::Features::Toggles
