#pragma once
#include "PlayerProfile/PlayerProfileRules.h"
#include "Rules/MetaModel.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Features::PlayerProfile::Model {

struct PlayerProfileNotFoundException : Exception {
    using Exception::Exception;
};
struct PlayerProfileFeatureUnavailableException : Exception {
    using Exception::Exception;
};

// The profile of the local player, and those of others as the server has them.
class PlayerProfileModel {
public:
    PlayerProfileModel(
        std::shared_ptr<MetaModel> meta, std::shared_ptr<IServerProtocolTransport> server, String playerId)
        : _meta(std::move(meta)), _server(std::move(server)), _playerId(std::move(playerId)) {}

    Ref<PlayerProfileConfigRef> configRef() const;
    bool IsFeatureAvailable() const { return _meta->rules.Get<PlayerProfileRules>().IsFeatureAvailable(); }
    PlayerProfileData GetLocalPlayerProfileData() const;
    // The request is always sent; cancellation only drops its answer. Throws the exceptions above when refused.
    Async<PlayerProfileData> GetPlayerProfileData(String playerId, CancellationToken token);

private:
    std::shared_ptr<MetaModel> _meta;
    std::shared_ptr<IServerProtocolTransport> _server;
    String _playerId;
};

} // namespace Kvd::Features::PlayerProfile::Model

using Kvd::Features::PlayerProfile::Model::PlayerProfileModel;
