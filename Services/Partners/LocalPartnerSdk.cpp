#include "Partners/LocalPartnerSdk.h"

#include "Diagnostics/FPSMem.h"
#include "Localization/LocaleGetters.h"
#include "Platform/Information.h"

namespace OLVA {

namespace {

template<class... A> void Answer(const SdkCallback& callback, const char* method, A&&... arguments) {
    NodeList values;
    (values.Add(Node(std::forward<A>(arguments))), ...);
    if (callback) callback(method, values);
}

String CountryOfLocale() { return Kvd::Localization::LocaleGetters::GetLocale({"en"}).region; }

Node AnswerDevice(const String& method, const SdkCallback& callback) {
    if (method == "getOpenUDID") Answer(callback, "sendToHandler", Jub::Platform::Information::androidId());
    if (method == "getGeoIpInfo") Answer(callback, "accept", Record("getCountry", CountryOfLocale()), nullptr);
    if (method == "getCountry") return CountryOfLocale();
    if (method == "getModel") return "pc";
    return nullptr;
}

// Returns {"event": name, "fields": {…}} for an event, and {method: [arguments]} for another call.
std::string ToJsonLine(const String& method, const NodeList& arguments) {
    if (method == "trackEvent")
        return "{\"event\":" + arguments[0].ToJson() +
               ",\"fields\":" + std::string(arguments[1].IsNull() ? "{}" : arguments[1].Text().View()) + "}";
    NodeList values;
    for (const Node& argument : arguments) values.Add(argument.Clone());
    return Record(method, std::move(values)).ToJson();
}

} // namespace

Node LocalPartnerSdk::AnswerNotificationCenter(const String& method, const NodeList& arguments, SdkCallback callback) {
    constexpr const char* switchKey = "LocalNotificationsEnabled";
    if (method == "isOLVANotificationsEnabled") return preferences && preferences->GetInt(switchKey, 0) != 0;
    if (method == "isNotificationsEnabled") Answer(callback, "accept", true);
    if (method == "setDelegate") _notificationDelegate = std::move(callback);
    if (method == "requestNotificationsPermissions")
        Answer(_notificationDelegate, "onRequestUserNotificationsAuthorizationWithResult", true);
    if (method.EndsWith("ableOLVANotifications") && preferences)
        preferences->SetInt(switchKey, method.StartsWith("enable"));
    if (method == "add") pendingNotifications.Add(arguments[0].Clone());
    if (method == "removeAllPendingNotifications") pendingNotifications.Clear();
    return nullptr;
}

Node LocalPartnerSdk::Invoke(
    const String& module, const String& method, const NodeList& arguments, SdkCallback callback) {
    if (module == Modules::NotificationCenter) return AnswerNotificationCenter(method, arguments, std::move(callback));
    if (method == "trackEvent" || method == "trackAdRevenue" || method == "addMetric")
        _analytics.Append(ToJsonLine(method, arguments));
    if (module == Modules::Device) return AnswerDevice(method, callback);
    if (method == "service") _isServiceStarted = true;
    if (method == "isInitialized") return module == Modules::Service && _isServiceStarted;
    if (method == "getServerTime") return 0;
    if (method == "showCoppaFlowIfNeed")
        Answer(callback, "onShowResult", 0, isOldEnough ? Node(nullptr) : Record("getErrorCode", 1));
    if (method == "shouldShowAgreement") Answer(callback, "accept", int32_t(needsAgreement), nullptr);
    if (method == "shouldShowCCPAButton") return false;
    if (method == "getUserStatus") return Record("getRegulation", "none");
    if (method == "isConsentRequired" || method == "isLoggedIn" || method.StartsWith("hasAccepted")) return false;
    if (method == "addEventListener") Answer(callback, "ready");
    if (method == "checkTickets") Answer(callback, "accept", 0, nullptr);
    if (module == Modules::Support && method == "show")
        Answer(callback, "accept", Record("getErrorCode", 1, "getErrorText", "Support is not available here."));
    if (method == "setCallbacks") _signIn = std::move(callback);
    if (method == "signIn") Answer(_signIn, "Fail");
    if (method == "GetPSS") return static_cast<int64_t>(Kvd::FPSMemorySpy::FPSMem::memorySize().inMb()) * 1024;
    return nullptr;
}

} // namespace OLVA
