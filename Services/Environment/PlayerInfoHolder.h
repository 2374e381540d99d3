#pragma once
#include "Files/Preferences.h"
#include "Platform/Information.h"

namespace Kvd::Root {

// The id of the player who logged in last; before the first login, that of the device.
class PlayerInfoHolder final {
public:
    explicit PlayerInfoHolder(std::shared_ptr<Preferences> preferences) : _preferences(std::move(preferences)) {}

    bool isKnown() const { return _preferences->HasKey(Key); }
    String playerId() const { return isKnown() ? _preferences->GetText(Key) : Jub::Platform::Information::androidId(); }
    void playerId(const String& id) {
        if (_preferences->GetText(Key) == id) return;
        _preferences->SetText(Key, id);
        _preferences->Save();
    }

    static constexpr std::string_view Key = "PlayerInfoHolderPlayerId";

private:
    std::shared_ptr<Preferences> _preferences;
};
using IPlayerInfoHolder = PlayerInfoHolder;

} // namespace Kvd::Root

using Kvd::Root::IPlayerInfoHolder;
