#include "Partners/OLVADidomi.h"

#include "Json/JSONCodec.h"
#include "Types/Describe.h"

namespace OLVA {

using Status = OLVADidomiUserStatus;

DESCRIBE(OLVADidomiUserStatus::Ids, FIELDS(Enabled, Disabled))
DESCRIBE(OLVADidomiUserStatus::OLVADidomiPurposes, FIELDS(Consent, Global, LegitimateInterest, Essential))
DESCRIBE(OLVADidomiUserStatus::OLVADidomiVendors,
    FIELDS(Consent, Global, LegitimateInterest, GlobalLegitimateInterest, GlobalConsent))
DESCRIBE(OLVADidomiUserStatus,
    FIELDS(Purposes, Vendors, UserId, Created, Updated, ConsentString, AdditionalConsent, Regulation, DidomiDcs))

String ToText(const Status& status) {
    return "OLVADidomiUserStatus: \n " + String(Kvd::JSON::JSONCodec().Encode(status));
}

static Set<String> ToSet(const Node& texts) {
    Set<String> set;
    if (!texts.IsNull())
        for (const Node& text : texts.Items()) set.Add(text.Text());
    return set;
}

static Status::Ids ToIds(const Node& record, const char* getter) {
    const Node& ids = MemberOf(record, getter);
    return {ToSet(MemberOf(ids, "getEnabled")), ToSet(MemberOf(ids, "getDisabled"))};
}

std::optional<Status> OLVADidomi::UserStatus() const {
    const Node status = _sdk->Call(Modules::Didomi, "getUserStatus");
    if (status.IsNull()) return {};
    const Node &purposes = MemberOf(status, "getPurposes"), &vendors = MemberOf(status, "getVendors");
    const auto text = [&](const char* getter) { return TextOf(MemberOf(status, getter)); };
    return Status{{ToIds(purposes, "getConsent"), ToIds(purposes, "getGlobal"),
                      ToIds(purposes, "getLegitimateInterest"), ToSet(MemberOf(purposes, "getEssential"))},
        {ToIds(vendors, "getConsent"), ToIds(vendors, "getGlobal"), ToIds(vendors, "getLegitimateInterest"),
            ToIds(vendors, "getGlobalLegitimateInterest"), ToIds(vendors, "getGlobalConsent")},
        text("getUserId"), text("getCreated"), text("getUpdated"), text("getConsentString"),
        text("getAdditionalConsent"), text("getRegulation"), text("getDidomiDcs")};
}

void OLVADidomi::Setup(const String& apiKey, const String& noticeId, bool enableFirebaseConsentSetting) {
    _sdk->Call(Modules::Didomi, "enableFirebaseConsentSetting", enableFirebaseConsentSetting);
    if (!std::exchange(_isListening, true)) {
        const auto raise = [events = _events](const String& method, const NodeList&) {
            // In the order of Event. The platform's other callbacks are of no interest.
            constexpr std::string_view methods[] = {"consentChanged", "error", "ready", "hideNotice", "showNotice",
                "hidePreferences", "showPreferences", "onReceiveConsentStatus"};
            const auto found = std::ranges::find(methods, method.View());
            if (found != std::end(methods)) events.OnNext(static_cast<Event>(found - methods));
        };
        _sdk->Call(Modules::Didomi, "setOnDidomiListener", raise);
        _sdk->Call(Modules::Didomi, "addEventListener", raise);
    }
    _sdk->Call(Modules::Didomi, "setup",
        Record("apiKey", apiKey, "noticeId", noticeId, "disableDidomiRemoteConfig", false, "androidTvEnabled", false));
}

OLVADidomi::~OLVADidomi() {
    if (!_isListening) return;
    _sdk->Call(Modules::Didomi, "removeEventListener");
    _sdk->Call(Modules::Didomi, "setOnDidomiListener", nullptr);
}

void OLVADidomi::ShowPreferences(Views view) {
    _sdk->Call(Modules::Didomi, "showPreferences",
        view == Views::Vendors                        ? "VENDORS"
        : view == Views::SensitivePersonalInformation ? "SENSITIVE_PERSONAL_INFORMATION"
                                                      : "PURPOSES");
}

} // namespace OLVA
