#pragma once
#include "Files/Folders.h"
#include "Files/Preferences.h"
#include "Partners/AnalyticsFile.h"
#include "Partners/IPartnerSdk.h"

namespace OLVA {

// Stands in for the partner SDKs on a desktop. It passes the age gate, needs no consent, takes the country from the
// locale, answers "not available" for support and sign-in, and sends nothing anywhere. Events and metrics go to
// Analytics.jsonl in the data folder. Notifications go into a list, and are never shown.
class LocalPartnerSdk : public IPartnerSdk {
public:
    // Where the switch of the notifications is kept; without them it is always off.
    std::shared_ptr<Preferences> preferences;
    // What the age gate and the question for an agreement are answered.
    bool isOldEnough = true, needsAgreement = false;
    // The records of the scheduled notifications.
    NodeList pendingNotifications;

protected:
    Node Invoke(const String& module, const String& method, const NodeList& arguments, SdkCallback callback) override;

private:
    Node AnswerNotificationCenter(const String& method, const NodeList& arguments, SdkCallback callback);

    bool _isServiceStarted = false;
    SdkCallback _signIn, _notificationDelegate;
    AnalyticsFile _analytics{Folders::Current().data + "/Analytics.jsonl"};
};

} // namespace OLVA
