#include "Partners/TcfService.h"

#include "Scene/Application.h"
#include "Streams/Tasks.h"

namespace Kvd::Features::TcfManagement::Services {

using OLVA::OLVADidomi;

constexpr const char* NoticeShownKey = "DidomiNoticeShownStatus";

const char* GetStateMessage(TcfState value) {
    switch (value) {
    case TcfState::NotReady: return "Not ready.";
    case TcfState::ConsentNotRequired: return "Consent is not required.";
    case TcfState::ConsentNotAccepted: return "Consent has not accepted yet.";
    case TcfState::PersonalizedAdsAccepted: return "Personalized ads has been accepted.";
    case TcfState::NonPersonalizedAdsAccepted: return "Non-personalized ads has been accepted.";
    }
    throw ArgumentOutOfRangeException("value");
}

void DidomiTcfService::Init(bool isDmaEnabled, TimeSpan readinessWaitTime) {
    _readinessWaitTime = readinessWaitTime;
    _events = _platform.events().Subscribe([this](OLVADidomi::Event event) { OnEvent(event); });
    _platform.Setup(_settings->didomiApiKey, _settings->didomiNoticeId, isDmaEnabled);
}

void DidomiTcfService::OnEvent(OLVADidomi::Event event) {
    _hasError |= event == OLVADidomi::Event::Error;
    if (const TcfState state = ReadState(); std::exchange(_state, state) != state) {
        _version++;
        _changed.OnNext();
    }
    if (event != OLVADidomi::Event::HideNotice) return;
    _isNoticeOpen = false;
    _preferences->SetInt(NoticeShownKey, 1);
    _noticeHidden.OnNext();
}

TcfState DidomiTcfService::ReadState() const {
    if (!_platform.UserStatus()) return TcfState::NotReady;
    if (!_platform.IsConsentRequired()) return TcfState::ConsentNotRequired;
    if (!_platform.HasAcceptedAdvertising()) return TcfState::ConsentNotAccepted;
    return _platform.HasAcceptedPersonalizedAdvertising() ? TcfState::PersonalizedAdsAccepted
                                                          : TcfState::NonPersonalizedAdsAccepted;
}

Async<> DidomiTcfService::UntilReady(CancellationToken token) {
    const Time& time = Application::Get().GetTime();
    const double end = time.unscaled + _readinessWaitTime.TotalSeconds();
    while (!_platform.UserStatus() && !_hasError && time.unscaled < end && !token.IsCancellationRequested())
        co_await Application::Get().NextFrame();
}

Async<> DidomiTcfService::ShowStartupAgreement(CancellationToken token) {
    if (_preferences->GetInt(NoticeShownKey) == 1) co_return;
    co_await UntilReady(token);
    if (!_platform.UserStatus()) co_return; // it is offered again later
    if (!_platform.IsConsentRequired() || _platform.HasAcceptedAgreement())
        co_return _preferences->SetInt(NoticeShownKey, 1);
    if (!std::exchange(_isNoticeOpen, true)) _platform.ShowNotice();
    co_await First(_noticeHidden, token);
}

bool DidomiTcfService::CanShowStartupAgreement() const {
    return !_isNoticeOpen && _preferences->GetInt(NoticeShownKey) != 1 && _platform.UserStatus() &&
           _platform.IsConsentRequired() && !_platform.HasAcceptedAgreement();
}

void DidomiTcfService::ShowAgreement() {
    if (!_platform.UserStatus() || !_platform.IsConsentRequired()) return;
    if (_platform.HasAcceptedAgreement()) return _platform.ShowPreferences(OLVADidomi::Views::Purposes);
    _isNoticeOpen = true;
    _platform.ShowNotice();
}

} // namespace Kvd::Features::TcfManagement::Services
