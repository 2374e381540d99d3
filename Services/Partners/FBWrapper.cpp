#include "Partners/FBWrapper.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"
#include "Text/ToText.h"

namespace Kvd::Facebook {

FBWrapper::FBWrapper(std::shared_ptr<IPartnerSdk> sdk, std::shared_ptr<Preferences> preferences)
    : _sdk(std::move(sdk)), _preferences(std::move(preferences)),
      _pauses(Application::Get().paused.Skip(1).Subscribe([this](bool isPaused) { OnPause(isPaused); })) {}

void FBWrapper::Init() {
    if (IsInitialized()) return;
    Call("init", [weak = weak_from_this()](const String&, const OLVA::NodeList&) {
        if (const auto self = weak.lock()) self->OnInitialized();
    });
}

void FBWrapper::OnInitialized() {
    Call("setAdvertiserIDCollectionEnabled", true);
    Call("setAutoLogAppEventsEnabled", false);
    Call("setAdvertiserTrackingEnabled", true);
    Call("activateApp");
    LogAppEvent("fb_sdk_initialize");
    constexpr const char* installReportedKey = "fb_install_reported";
    if (_preferences->GetInt(installReportedKey) == 1) return;
    LogAppEvent("fb_mobile_first_app_launch", {}, OLVA::Record("fb_auto_published", 1, "_implicitlyLogged", 1));
    _preferences->SetInt(installReportedKey, 1);
    _preferences->Save();
}

void FBWrapper::OnPause(bool isPaused) {
    if (!isPaused && IsInitialized()) Call("activateApp");
    LogAppEvent(isPaused ? "fb_mobile_deactivate_app" : "fb_mobile_activate_app");
}

void FBWrapper::Login() {
    if (!IsInitialized() || IsLoggedIn()) return;
    LOG(Warn, "FB.Login");
    Call("logInWithReadPermissions");
}

void FBWrapper::Logout() {
    if (!IsInitialized() || !IsLoggedIn()) return;
    LOG(Warn, "FB.Logout");
    Call("logOut");
}

void FBWrapper::LogAppEvent(const String& name, std::optional<float> valueToSum, OLVA::Node parameters) {
    if (IsInitialized()) Call("logAppEvent", name, valueToSum ? ToText(*valueToSum) : String(), std::move(parameters));
}

void FBWrapper::LogPurchase(float amount, const String& currency, OLVA::Node parameters) {
    if (IsInitialized()) Call("logPurchase", ToText(amount), currency, std::move(parameters));
}

void FBWrapper::LogCreditSpends(float amount, const String& currencyId, const String& serviceId) {
    LogAppEvent(
        "fb_mobile_spent_credits", amount, OLVA::Record("fb_currency", currencyId, "fb_content_type", serviceId));
}

} // namespace Kvd::Facebook
