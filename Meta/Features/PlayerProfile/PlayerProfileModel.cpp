#include "PlayerProfile/PlayerProfileModel.h"

#include "Records/GameConfig.h"
#include "Rules/MetaScopeEntry.h"
#include "Text/Format.h"

namespace Kvd::Features::PlayerProfile::Model {

using namespace ServerProtocol::Datapackets;

static const MetaScopeEntry playerProfileModelRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Register<PlayerProfileModel>([](Jub::DI::IScope& services) {
        return std::make_shared<PlayerProfileModel>(services.Resolve<MetaModel>(),
            services.Resolve<IServerProtocolTransport>(), *services.Resolve<String>("playerId"));
    });
});

Ref<PlayerProfileConfigRef> PlayerProfileModel::configRef() const {
    return _meta->rules.configRef.playerProfileConfigRef;
}

PlayerProfileData PlayerProfileModel::GetLocalPlayerProfileData() const {
    PlayerProfileData profile = _meta->rules.Get<PlayerProfileRules>().GetPlayerProfileData();
    profile.playerId = _playerId;
    return profile;
}

Async<PlayerProfileData> PlayerProfileModel::GetPlayerProfileData(String playerId, CancellationToken token) {
    PlayerProfileResponse answer =
        co_await _server->Send<PlayerProfileResponse>(ProfileCommand, PlayerProfileDataParametersDto{playerId});
    token.ThrowIfCancellationRequested();
    switch (answer.status) {
    case Status::OK: co_return std::move(answer.profile);
    case Status::PlayerNotFound: throw PlayerProfileNotFoundException();
    case Status::FeatureUnavailable: throw PlayerProfileFeatureUnavailableException();
    }
    throw ArgumentOutOfRangeException(
        Format("PlayerProfileResponse status '{0}' not implemented", int32_t(answer.status)));
}

} // namespace Kvd::Features::PlayerProfile::Model
