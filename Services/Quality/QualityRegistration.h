#pragma once
#include "Quality/QelQualitySettings.h"
#include "Settings/PersistentSettings.h"

namespace Common::QualitySettings {

// Returns the settings that the player changes, wired so that each change applies and stores a preset.
std::shared_ptr<Kvd::Ibo::UI::Root::IQualityPersistentSettings> MakeQualityPersistentSettings(
    const std::shared_ptr<Preferences>& preferences, const std::shared_ptr<QelQualitySettings>& quality);

} // namespace Common::QualitySettings
