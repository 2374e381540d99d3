#pragma once
#include "Files/Preferences.h"
#include "Mvvm/Versioned.h"
#include "Partners/OLVADidomi.h"
#include "Partners/PartnerSettings.h"
#include "Streams/BehaviorSubject.h"
#include "Tasks/Cancellation.h"
#include "Types/TimeSpan.h"

namespace Kvd::Features::TcfManagement::Services {

enum class TcfState : int32_t {
    NotReady,
    ConsentNotRequired,
    ConsentNotAccepted,
    PersonalizedAdsAccepted,
    NonPersonalizedAdsAccepted
};

const char* GetStateMessage(TcfState value);

// The player's consent to advertising.
class ITcfService : public Mvvm::IVersioned {
public:
    virtual void Init(bool isDmaEnabled, TimeSpan readinessWaitTime) = 0;
    virtual TcfState state() const = 0;
    // Emits at once to each new subscriber, and then on every change of the state.
    virtual const Observable<>& changed() const = 0;

    // Shows the notice unless it has been dealt with, and finishes when it is closed.
    virtual Async<> ShowStartupAgreement(CancellationToken token) = 0;
    virtual bool CanShowStartupAgreement() const = 0;
    // Shows the notice or, once that is accepted, the preferences.
    virtual void ShowAgreement() = 0;
};

// Stands in where a build has no consent management.
class NoOpTcfService final : public ITcfService {
public:
    int32_t version() const override { return 0; }
    void Init(bool, TimeSpan) override {}
    TcfState state() const override { return TcfState::ConsentNotRequired; }
    const Observable<>& changed() const override { return _changed; }
    Async<> ShowStartupAgreement(CancellationToken) override { co_return; }
    bool CanShowStartupAgreement() const override { return false; }
    void ShowAgreement() override {}

private:
    BehaviorSubject<> _changed{Unit()};
};

class DidomiTcfService final : public ITcfService, public std::enable_shared_from_this<DidomiTcfService> {
public:
    DidomiTcfService(std::shared_ptr<IPartnerSdk> sdk, std::shared_ptr<Preferences> preferences,
        std::shared_ptr<PartnerSettings> settings)
        : _platform(std::move(sdk)), _preferences(std::move(preferences)), _settings(std::move(settings)) {}

    int32_t version() const override { return _version; }
    void Init(bool isDmaEnabled, TimeSpan readinessWaitTime) override;
    TcfState state() const override { return _state; }
    const Observable<>& changed() const override { return _changed; }
    Async<> ShowStartupAgreement(CancellationToken token) override;
    bool CanShowStartupAgreement() const override;
    void ShowAgreement() override;

private:
    void OnEvent(OLVA::OLVADidomi::Event event);
    TcfState ReadState() const;
    Async<> UntilReady(CancellationToken token);

    OLVA::OLVADidomi _platform;
    std::shared_ptr<Preferences> _preferences;
    std::shared_ptr<PartnerSettings> _settings;
    TcfState _state = TcfState::NotReady;
    int32_t _version = 0;
    TimeSpan _readinessWaitTime;
    bool _hasError = false, _isNoticeOpen = false;
    BehaviorSubject<> _changed{Unit()};
    Subject<> _noticeHidden;
    Disposable _events;
};

} // namespace Kvd::Features::TcfManagement::Services

using Kvd::Features::TcfManagement::Services::ITcfService;
using Kvd::Features::TcfManagement::Services::TcfState;
