#include "MatchCheats/DockPrefs.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"
#include "Json/JSONCodec.h"
#include "Types/DescribeValues.h"

namespace Gameplay::Cheats::GameplayCheatsDialog {

DockPrefs::DockPrefs(const String& folder) : _filePath(folder + "/cheats_docked_prefs.json") {
    try {
        if (Files::Exists(_filePath))
            _values = Kvd::JSON::JSONCodec().Decode<Map<String, bool>>(Files::Read(_filePath));
    } catch (const Exception& error) {
        LOG(Error, "{0} can't be read: {1}", _filePath, error.Message());
    }
    if (_values == nullptr) _values = Map<String, bool>();
}

void DockPrefs::SetBoolean(const String& key, bool value) {
    _values.Set(key, value);
    Files::Write(_filePath, Kvd::JSON::JSONCodec().Encode(_values));
}

} // namespace Gameplay::Cheats::GameplayCheatsDialog
