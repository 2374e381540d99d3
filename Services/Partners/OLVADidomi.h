#pragma once
#include "Partners/IPartnerSdk.h"
#include "Streams/Subject.h"
#include "Types/Set.h"
#include "Types/Type.h"

namespace OLVA {

// What the player has agreed to.
struct OLVADidomiUserStatus {
    struct Ids {
        Set<String> Enabled, Disabled;
    };
    struct OLVADidomiPurposes {
        Ids Consent, Global, LegitimateInterest;
        Set<String> Essential;
    };
    struct OLVADidomiVendors {
        Ids Consent, Global, LegitimateInterest, GlobalLegitimateInterest, GlobalConsent;
    };

    OLVADidomiPurposes Purposes;
    OLVADidomiVendors Vendors;
    String UserId, Created, Updated, ConsentString, AdditionalConsent, Regulation, DidomiDcs;
};
DESCRIBED(OLVADidomiUserStatus)
DESCRIBED(OLVADidomiUserStatus::Ids)
DESCRIBED(OLVADidomiUserStatus::OLVADidomiPurposes)
DESCRIBED(OLVADidomiUserStatus::OLVADidomiVendors)
// Describes the status for the log.
String ToText(const OLVADidomiUserStatus& status);

// The bridge to the consent platform.
class OLVADidomi final {
public:
    enum class Views : uint8_t { Purposes, SensitivePersonalInformation, Vendors };
    enum class Event : uint8_t {
        ConsentChanged,
        Error,
        Ready,
        HideNotice,
        ShowNotice,
        HidePreferences,
        ShowPreferences,
        ConsentStatusReceived
    };

    explicit OLVADidomi(std::shared_ptr<IPartnerSdk> sdk) : _sdk(std::move(sdk)) {}
    OLVADidomi(const OLVADidomi&) = delete;
    ~OLVADidomi();

    void Setup(const String& apiKey, const String& noticeId, bool enableFirebaseConsentSetting);
    const Observable<Event>& events() const { return _events; }

    // The player's consent; none until the platform is ready.
    std::optional<OLVADidomiUserStatus> UserStatus() const;
    bool IsConsentRequired() const { return Is("isConsentRequired"); }
    bool HasAcceptedAdvertising() const { return Is("hasAcceptedAdvertising"); }
    bool HasAcceptedPersonalizedAdvertising() const { return Is("hasAcceptedPersonalizedAdvertising"); }
    bool HasAcceptedAgreement() const { return Is("hasAcceptedAgreement"); }

    void ShowNotice() { _sdk->Call(Modules::Didomi, "showNotice"); }
    void ShowPreferences(Views view);

private:
    bool Is(const char* method) const { return _sdk->Call(Modules::Didomi, method).Bool(); }

    std::shared_ptr<IPartnerSdk> _sdk;
    Subject<Event> _events;
    bool _isListening = false;
};

} // namespace OLVA
