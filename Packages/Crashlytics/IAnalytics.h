#pragma once
#include "Types/Any.h"

namespace Kvd::Analytics {

class IAnalytics {
public:
    virtual ~IAnalytics() = default;
    virtual void LogEvent(const String& evtName, const Map<String, Any>& dict) = 0;
};

class IAdImpressionAnalytics {
public:
    virtual ~IAdImpressionAnalytics() = default;
    // An ad was shown and brought this much.
    virtual void LogAdImpression(const String& adPlatform, const String& adSource, const String& adFormat,
        const String& adUnitName, const String& currency, double revenue) = 0;
};

} // namespace Kvd::Analytics

namespace Kvd::Crashlytics {

// Events that are collected together with crash reports.
class ICrashlyticsAnalytics : public Analytics::IAnalytics {
public:
    virtual void Initialize(const String& playerId, bool collectionEnable) = 0;
};

} // namespace Kvd::Crashlytics
