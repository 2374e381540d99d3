#pragma once
#include "Text/ToText.h"
#include "Types/DateTime.h"
#include "Types/Map.h"

namespace OLVA {

struct OLVANotificationTrigger {
    int64_t TimeInterval = 0; // whole seconds until it fires; negative for a past date
    DateTime FireDate;
    bool Repeatable = false;

    static OLVANotificationTrigger TriggerWithDate(DateTime date, DateTime utcNow) {
        return {(date - utcNow).Ticks() / TimeSpan::Second.Ticks(), date};
    }
    static OLVANotificationTrigger TriggerWithTimeInterval(int64_t seconds, bool repeats, DateTime utcNow) {
        return {seconds, utcNow + seconds * TimeSpan::Second, repeats};
    }
};

// A local notification for the SDK's notification center.
struct OLVANotification {
    String Identifier, Title, Subtitle, Body, Sound = "default";
    Map<String, String> DeveloperPayload;
    OLVANotificationTrigger Trigger;

    static OLVANotification Create(String title, String body, int32_t identifier, DateTime date, DateTime utcNow) {
        return {.Identifier = Engine::ToText(identifier),
            .Title = std::move(title),
            .Body = std::move(body),
            .Trigger = OLVANotificationTrigger::TriggerWithDate(date, utcNow)};
    }
};

} // namespace OLVA
