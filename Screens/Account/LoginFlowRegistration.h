#pragma once
#include "DI/Container.h"
#include "LoginFlow/Authenticator.h"
#include "LoginFlow/RestrictionsProcessor.h"
#include "LoginFlow/SocialNetworkCredentialsModel.h"
#include "Server/NewTransport/EnvironmentState.h"

namespace Kvd::LoginFlow {

using Features::StartupEnvironmentState::AuthenticationType;

// Factories for what logs the player in, and for what he can then do about his account.
struct AuthenticatorFactory
    : std::function<std::shared_ptr<IAuthenticator>(AuthenticationType type, std::shared_ptr<IAuthServerProtocol>)> {
    using function::function;
};
struct SocialNetworkCredentialsModelFactory : std::function<std::shared_ptr<SocialNetworkCredentialsModel>(
                                                  AuthenticationType type, std::shared_ptr<IAuthServerProtocol>)> {
    using function::function;
};

// Deals with what a login's answer forbids.
struct RestrictionProcessorFactory : std::function<std::shared_ptr<Restrictions::RestrictionsProcessor>(
                                         std::shared_ptr<SocialNetworkCredentialsModel>)> {
    using function::function;
};

// Opens the publisher's help for players.
struct ShowSupport : std::function<void()> {
    using function::function;
};

// Registers these and ShowAccountRemoveInfoDialog. The scope is given Preferences, IJSON, IRootViewModel, ITimeContext,
// ShowGenericWindowViewModel, DoSoftRestart, ShowSupport and, on devices whose maker knows the player, a
// PlatformCredentialsSource.
void AddLoginFlowFeature(Jub::DI::IScopeConfiguration& scope);

} // namespace Kvd::LoginFlow
