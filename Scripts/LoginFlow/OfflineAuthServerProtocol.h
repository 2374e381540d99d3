/*
 * Answers the login requests on the device itself: a login yields the stored player id, attaching
 * changes nothing, and a removal clears the local data.
 */
#pragma once
#include "LoginFlow/IAuthServerProtocol.h"
#include "OfflineServer/OfflineSaveStorage.h"

namespace Kvd::Meta::Protocol {

// Everybody who plays on this device alone is welcome.
class OfflineAuthServerProtocol final : public IAuthServerProtocol {
public:
    OfflineAuthServerProtocol(std::shared_ptr<OfflinePlayerIdStorage> playerIds,
        std::shared_ptr<OfflineSaveStorage> saves, std::shared_ptr<Preferences> preferences)
        : _playerIds(std::move(playerIds)), _saves(std::move(saves)), _preferences(std::move(preferences)) {}

    // The credentials are ignored, so different ones lead to the same stored player. Restrictions
    // keep their default value.
    Async<AuthData> AuthenticateWithCredentials(AuthCredentials) override {
        co_return AuthData{.playerId = _playerIds->GetPlayerId(), .sid = "offline"};
    }
    Async<AttachCredentialsResult> AttachCredentials(AuthCredentials) override {
        co_return AttachCredentialsResult::Success;
    }
    // Removes the saved game and all settings, too.
    Async<> RequestRemoveAccount() override {
        _preferences->DeleteAll();
        _saves->RemovePlayer();
        co_return;
    }
    // The body has no co_await or co_return, so it is a plain function: the exception leaves the
    // call itself, before there is a result to await.
    Async<> CancelRemoveAccountRequest(String) override {
        throw NotSupportedException("Not implementer for offline build");
    }

private:
    std::shared_ptr<OfflinePlayerIdStorage> _playerIds;
    std::shared_ptr<OfflineSaveStorage> _saves;
    std::shared_ptr<Preferences> _preferences;
};

} // namespace Kvd::Meta::Protocol
