#pragma once
#include "Composition/MetaScope.h"
#include "LoginFlow/IAuthServerProtocol.h"
#include "LoginFlow/SocialNetworkCredentialsModel.h"
#include "Reference/Reference.h"
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Server/NewTransport/EnvironmentState.h"

namespace Kvd::Meta {

// One load of the meta game, from the environment state to the first screen.
class MetaFactoryAsync final {
public:
    MetaFactoryAsync(std::shared_ptr<Jub::DI::IConfigurableScope> root, std::shared_ptr<EnvironmentState> environment,
        std::shared_ptr<Features::DLC::DlcLoadingRootGateNotify> dlcProgress, CancellationToken token)
        : _root(std::move(root)), _environment(std::move(environment)), _dlcProgress(std::move(dlcProgress)),
          _token(std::move(token)) {}

    // Loads the meta game. After a failure or a cancellation nothing of the load is left. Destroying the factory
    // cancels the load at once.
    Async<std::shared_ptr<MetaScope>> LoadMeta();

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    void ApplyEnvironment();
    Async<> LogIn();
    Async<> ResolveAbTests();
    Async<> PrepareDevice();
    Async<> LoadStaticData();
    Async<> LoadContent();
    Async<> AddMetaSounds();
    Async<> SetTime();
    void OpenMetaScope();
    Async<> StartSession();
    Async<> StartServices();

    // Opens a child scope with what the transports need, whichever of them is registered.
    std::shared_ptr<Jub::DI::IConfigurableScope> OpenScope(Jub::DI::Container& container, const char* name,
        const std::shared_ptr<Jub::DI::IConfigurableScope>& parent) const;
    // Ends a cancelled load; otherwise leaves a breadcrumb.
    void Report(const char* progress) const;
    bool IsOffline() const { return _protocolType == ServerProtocolType::Offline; }

    const std::shared_ptr<Jub::DI::IConfigurableScope> _root;
    const std::shared_ptr<EnvironmentState> _environment;
    const std::shared_ptr<Features::DLC::DlcLoadingRootGateNotify> _dlcProgress;
    const CancellationToken _token;

    std::shared_ptr<MetaScope> _scopes;
    ServerProtocolType _protocolType{};
    std::shared_ptr<LoginFlow::SocialNetworkCredentialsModel> _credentials;
    String _playerId;
    Protocol::ABTestingResolveResponsePayload _abTests;
    std::shared_ptr<IReference> _reference;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Meta
