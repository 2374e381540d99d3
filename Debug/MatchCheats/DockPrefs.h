#pragma once
#include "Types/Map.h"
#include "Types/String.h"

namespace Gameplay::Cheats::GameplayCheatsDialog {

// Which entries of the menu are docked. They are kept in "cheats_docked_prefs.json".
class DockPrefs final {
public:
    // A damaged file is logged as an error, and read as empty.
    explicit DockPrefs(const String& folder);

    bool GetBoolean(const String& key) const { return _values.Contains(key) && _values.Get(key); }
    // Writes the whole file.
    void SetBoolean(const String& key, bool value);

private:
    const String _filePath;
    Map<String, bool> _values;
};

} // namespace Gameplay::Cheats::GameplayCheatsDialog
