/*
 * Registers the services of the login, above all two factories that are called later with an
 * authentication type and a server. They resolve their dependencies when they are created, and
 * pick the device's or the platform's credentials when they are called.
 */
#include "LoginFlow/LoginFlowRegistration.h"

#include "Dialogs/BindWindow.h"
#include "LoginFlow/AccountRemoveInfoDialogViewModel.h"

namespace Kvd::LoginFlow {

using Jub::DI::IScope;

void AddLoginFlowFeature(Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<CredentialsHistory>();
    scope.Bind<DeviceIdCredentialsSource>();
    scope.Register<AuthenticatorFactory>([](IScope& own) {
        return AuthenticatorFactory(
            [preferences = own.Resolve<Preferences>(), history = own.Resolve<CredentialsHistory>(),
                device = own.Resolve<DeviceIdCredentialsSource>(),
                platform = own.TryResolve<PlatformCredentialsSource>()](AuthenticationType type,
                std::shared_ptr<IAuthServerProtocol> server) -> std::shared_ptr<IAuthenticator> {
            // DEVICE_ID_ONLY wins even where the platform has a source, and any other type falls
            // back to the device when there is none.
            if (type == AuthenticationType::DEVICE_ID_ONLY || !platform)
                return std::make_shared<DeviceIdAuthenticator>(std::move(server), device);
            return std::make_shared<Authenticator>(std::move(server), history, device, platform, preferences);
        });
    });
    scope.Register<SocialNetworkCredentialsModelFactory>([](IScope& own) {
        return SocialNetworkCredentialsModelFactory(
            [history = own.Resolve<CredentialsHistory>(), platform = own.TryResolve<PlatformCredentialsSource>()](
                AuthenticationType type, std::shared_ptr<IAuthServerProtocol> server) {
            // A null source confines the model to the device's credentials, so that
            // AttachCredentialsForType answers NotAllowed.
            return std::make_shared<SocialNetworkCredentialsModel>(
                std::move(server), history, type == AuthenticationType::DEVICE_ID_ONLY ? nullptr : platform);
        });
    });
    BindWindow<Presentation::ShowAccountRemoveInfoDialog, Presentation::AccountRemoveInfoDialogViewModel>(
        scope, Ibo::UI::Root::Background::Blurred);
}

} // namespace Kvd::LoginFlow
