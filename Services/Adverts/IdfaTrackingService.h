#pragma once
#include "Advertising/AdShowRules.h"
#include "Partners/OlvaDevice.h"
#include "Records/Advertising.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/ILocalClientPrefs.h"
#include "Rules/MetaModel.h"

namespace Kvd::Advertising {

using Features::Olva::OLVAIDFATrackingAuthorizationStatus;

// The platform's side of the permission to track the player for adverts.
struct IIdfaTrackingAuthorizer {
    virtual ~IIdfaTrackingAuthorizer() = default;

    virtual bool ShouldRequestAuthorization() const = 0;
    virtual Async<OLVAIDFATrackingAuthorizationStatus> RequestAuthorization(CancellationToken token) = 0;
};

class OlvaIdfaTrackingAuthorizer final : public IIdfaTrackingAuthorizer {
public:
    explicit OlvaIdfaTrackingAuthorizer(std::shared_ptr<IOlvaDevice> device) : _device(std::move(device)) {}

    bool ShouldRequestAuthorization() const override { return _device->ShouldRequestAuthorization(); }
    Async<OLVAIDFATrackingAuthorizationStatus> RequestAuthorization(CancellationToken token) override {
        return _device->RequestAuthorization(std::move(token));
    }

private:
    const std::shared_ptr<IOlvaDevice> _device;
};

// Grants every request, and keeps that in a preference. Not used by the game.
class InEditorIdfaTrackingAuthorizer final : public IIdfaTrackingAuthorizer {
public:
    explicit InEditorIdfaTrackingAuthorizer(std::shared_ptr<ILocalClientPrefs> prefs) : _prefs(std::move(prefs)) {}

    bool ShouldRequestAuthorization() const override { return !_prefs->GetBool(Key); }
    Async<OLVAIDFATrackingAuthorizationStatus> RequestAuthorization(CancellationToken token) override {
        token.ThrowIfCancellationRequested();
        Store(true);
        co_return OLVAIDFATrackingAuthorizationStatus::Authorized;
    }
    void RevokeTrackingAuthorization() { Store(false); }

private:
    static constexpr const char* Key = "InEditorIdfaTrackingAuthorizerIsAuthorized";

    void Store(bool isAuthorized) {
        _prefs->SetBool(Key, isAuthorized);
        _prefs->Save();
    }

    const std::shared_ptr<ILocalClientPrefs> _prefs;
};

// Shows the game's own explanation, and returns whether the player allows tracking.
struct RequestPermissionTrackIdfa : std::function<Async<bool>(CancellationToken token)> {
    using function::function;
};

// Asks for the tracking permission around rewarded adverts, no more often than the static data allows.
class IdfaTrackingService final {
public:
    IdfaTrackingService(std::shared_ptr<IIdfaTrackingAuthorizer> authorizer, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<RequestPermissionTrackIdfa> ask, std::shared_ptr<ILocalClientPrefs> prefs,
        std::shared_ptr<IClientGameAnalytics> analytics)
        : _authorizer(std::move(authorizer)), _meta(std::move(meta)), _ask(std::move(ask)), _prefs(std::move(prefs)),
          _analytics(std::move(analytics)) {}

    Async<> RequestIdfaTrackingIfRequired(IdfaRequestPlace place, CancellationToken token);

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    bool IsRequestAllowed(IdfaRequestPlace place) const;
    int32_t GetAdShowCount() const { return _meta->rules.Get<AdShowRules>().GetAdShowCount(); }

    const std::shared_ptr<IIdfaTrackingAuthorizer> _authorizer;
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<RequestPermissionTrackIdfa> _ask;
    const std::shared_ptr<ILocalClientPrefs> _prefs;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
    mutable TaskScope _tasks;
};
using IIdfaTrackingService = IdfaTrackingService;

} // namespace Kvd::Advertising

using Kvd::Advertising::IIdfaTrackingService;
