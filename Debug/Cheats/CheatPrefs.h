#pragma once
#include "Files/Preferences.h"

namespace Kvd::Cheats {

// The preferences whose keys start with "cheats.".
class CheatPrefs final {
public:
    explicit CheatPrefs(std::shared_ptr<Preferences> preferences) : _preferences(std::move(preferences)) {}

    void SetValue(const String& key, const String& value) { _preferences->SetText("cheats." + key, value); }
    String GetValue(const String& key, const String& defaultValue = nullptr) const {
        return _preferences->GetText("cheats." + key, defaultValue);
    }
    bool HasKey(const String& key) const { return _preferences->HasKey("cheats." + key); }

    // Stored as Base64 of the count and the values, each four little-endian bytes. A damaged value reads as empty.
    void SetIntArray(const String& key, std::vector<int32_t> values);
    std::vector<int32_t> GetIntArray(const String& key) const;

private:
    std::shared_ptr<Preferences> _preferences;
};
using ICheatPrefs = CheatPrefs;

} // namespace Kvd::Cheats
