#pragma once
#include "Environment/PlayerInfoHolder.h"
#include "Files/Files.h"
#include "LoginFlow/AccountFile.h"
#include "LoginFlow/IAuthServerProtocol.h"
#include "Rules/TimeContext.h"
#include "Server/OfflineServer/OfflineSaveStorage.h"

namespace Kvd::Meta::Protocol {

// Finds out which of the game's variants a player has, by his id and when he began.
struct IABTestingStateFactory : std::function<Async<Map<String, String>>(String playerId, DateTime stateCreationTime)> {
    using function::function;
};

// Logs in every player of this device, without a backend.
class OfflineAuthServerProtocol final : public IAuthServerProtocol {
public:
    OfflineAuthServerProtocol(std::shared_ptr<OfflinePlayerIdStorage> playerIds,
        std::shared_ptr<OfflineSaveStorage> saves, std::shared_ptr<Preferences> preferences,
        std::shared_ptr<IPlayerInfoHolder> player, std::shared_ptr<IABTestingStateFactory> abTesting,
        std::shared_ptr<ITimeContext> clock)
        : _playerIds(std::move(playerIds)), _saves(std::move(saves)), _preferences(std::move(preferences)),
          _player(std::move(player)), _abTesting(std::move(abTesting)), _clock(std::move(clock)) {}

    Async<ABTestingResolveResponsePayload> ABTestingResolve() override {
        const DateTime creation = _saves->GetStateCreationTime().value_or(_clock->utcTime());
        co_return ABTestingResolveResponsePayload{co_await (*_abTesting)(PlayerId(), creation)};
    }

    Async<AuthData> AuthenticateWithCredentials(AuthCredentials) override {
        co_return AuthData{.playerId = PlayerId(), .sid = "offline"};
    }
    Async<AttachCredentialsResult> AttachCredentials(AuthCredentials) override {
        co_return AttachCredentialsResult::Success;
    }
    // Removes the saved game and all settings, too.
    Async<> RequestRemoveAccount() override {
        Files::Remove(LoginFlow::AccountFile::Path());
        _preferences->DeleteAll();
        _saves->RemovePlayer();
        co_return;
    }
    Async<> CancelRemoveAccountRequest(String) override {
        throw NotSupportedException("Not implementer for offline build");
    }

private:
    // A player who has played online keeps his id, under which the device remembers what he has seen.
    String PlayerId() const { return _player->isKnown() ? _player->playerId() : _playerIds->GetPlayerId(); }

    std::shared_ptr<OfflinePlayerIdStorage> _playerIds;
    std::shared_ptr<OfflineSaveStorage> _saves;
    std::shared_ptr<Preferences> _preferences;
    std::shared_ptr<IPlayerInfoHolder> _player;
    std::shared_ptr<IABTestingStateFactory> _abTesting;
    std::shared_ptr<ITimeContext> _clock;
};

} // namespace Kvd::Meta::Protocol
