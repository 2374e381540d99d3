#pragma once
#include "Files/Preferences.h"

namespace Kvd::ServerProtocol::Offline {

// Who plays on this device without a login: a random id, made once.
class OfflinePlayerIdStorage {
public:
    explicit OfflinePlayerIdStorage(std::shared_ptr<Preferences> preferences) : _preferences(std::move(preferences)) {}

    String GetPlayerId() const;
    // Another player from now on.
    void ResetPlayerId() const;

private:
    std::shared_ptr<Preferences> _preferences;
};

} // namespace Kvd::ServerProtocol::Offline

using Kvd::ServerProtocol::Offline::OfflinePlayerIdStorage;
