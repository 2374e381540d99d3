#include "Screens/Account/LoginFlowRegistration.h"

#include "LoginFlow/OnlineToOfflinePlayerMigration.h"
#include "Screens/Account/AccountRemoveInfoDialogViewModel.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"

namespace Kvd::LoginFlow {

using namespace GenericWindow::Presentation;
using Ibo::UI::DialogsStack;
using Jub::DI::IScope;
using Restrictions::Restriction;
using Restrictions::RestrictionsProcessor;

namespace {

// Never closes: the player can only ask for help.
Async<> ShowBan(const ShowGenericWindowViewModel& show, std::shared_ptr<ShowSupport> support) {
    return show([&](GenericWindowViewModel& window) {
        window.stack = DialogsStack::loadingScreen;
        window.SetHeader("LID_BAN_DIALOG_HEADER");
        window.AddText("LID_BAN_DIALOG_BODY");
        window.AddButton<GenericWindowTextButtonRedViewModel>(
            "LID_BAN_DIALOG_SUPPORT_BUTTON_TEXT", [support] { (*support)(); });
    }, {});
}

Async<> ShowMaintenance(const ShowGenericWindowViewModel& show, std::shared_ptr<DoSoftRestart> restart) {
    return show([&](GenericWindowViewModel& window) {
        window.stack = DialogsStack::loadingScreen;
        window.SetHeader("LID_PLAYER_MAINTENANCE_DIALOG_HEADER");
        window.AddText("LID_PLAYER_MAINTENANCE_DIALOG_BODY");
        window.AddButton("LID_PLAYER_MAINTENANCE_DIALOG_SUPPORT_BUTTON_TEXT", [restart, &window] {
            (*restart)();
            window.Close();
        });
    }, {});
}

std::shared_ptr<RestrictionsProcessor> MakeProcessor(
    IScope& scope, std::shared_ptr<SocialNetworkCredentialsModel> credentials) {
    const auto show = scope.Resolve<ShowGenericWindowViewModel>();
    const auto restart = scope.Resolve<DoSoftRestart>();
    return std::make_shared<RestrictionsProcessor>(Restrictions::MakeHandlers(
        {.accountRemoval =
                [credentials, show = scope.Resolve<Presentation::ShowAccountRemoveInfoDialog>()](
                    const Restriction& removal) { return (*show)(credentials, removal.id, removal.until, {}); },
            .ban = [show, support = scope.Resolve<ShowSupport>()] { return ShowBan(*show, support); },
            .maintenance = [show, restart] { return ShowMaintenance(*show, restart); }},
        [restart, preferences = scope.Resolve<Preferences>()] {
        Kvd::ServerProtocol::Offline::OnlineToOfflinePlayerMigration(preferences).SetMigrated();
        (*restart)();
    }));
}

} // namespace

void AddLoginFlowFeature(Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<CredentialsHistory>();
    scope.Bind<DeviceIdCredentialsSource>();
    scope.Register<AuthenticatorFactory>([](IScope& services) {
        return AuthenticatorFactory(
            [preferences = services.Resolve<Preferences>(), history = services.Resolve<CredentialsHistory>(),
                device = services.Resolve<DeviceIdCredentialsSource>(),
                platform = services.TryResolve<PlatformCredentialsSource>()](AuthenticationType type,
                std::shared_ptr<IAuthServerProtocol> server) -> std::shared_ptr<IAuthenticator> {
            if (type == AuthenticationType::DEVICE_ID_ONLY || !platform)
                return std::make_shared<DeviceIdAuthenticator>(std::move(server), device);
            return std::make_shared<Authenticator>(std::move(server), history, device, platform, preferences);
        });
    });
    scope.Register<SocialNetworkCredentialsModelFactory>([](IScope& services) {
        return SocialNetworkCredentialsModelFactory(
            [history = services.Resolve<CredentialsHistory>(),
                platform = services.TryResolve<PlatformCredentialsSource>(),
                analytics = services.Resolve<ISharedAnalytics>()](
                AuthenticationType type, std::shared_ptr<IAuthServerProtocol> server) {
            return std::make_shared<SocialNetworkCredentialsModel>(
                std::move(server), history, type == AuthenticationType::DEVICE_ID_ONLY ? nullptr : platform, analytics);
        });
    });
    scope.Register<RestrictionProcessorFactory>([](IScope& services) {
        return RestrictionProcessorFactory(
            [scope = services.weak_from_this()](std::shared_ptr<SocialNetworkCredentialsModel> credentials) {
            return MakeProcessor(*Jub::DI::Lock(scope), std::move(credentials));
        });
    });
    BindWindow<Presentation::ShowAccountRemoveInfoDialog, Presentation::AccountRemoveInfoDialogViewModel>(
        scope, Ibo::UI::Root::Background::Blurred);
}

} // namespace Kvd::LoginFlow
