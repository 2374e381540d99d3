#pragma once
#include "Crashlytics/IAnalytics.h"
#include "Crashlytics/ICrashlytics.h"

namespace Kvd::Crashlytics {

// Keeps reports in a folder, a text file each: one for every reported error, and one when the program crashes. They
// hold the error, the player, the keys and the last breadcrumbs; events are breadcrumbs, too.
class LocalCrashlytics : public ICrashlytics, public ICrashlyticsAnalytics, public Analytics::IAdImpressionAnalytics {
public:
    explicit LocalCrashlytics(String folder);
    ~LocalCrashlytics() override;

    // Starts to report crashes.
    Async<> Initialize(CancellationToken token) override;
    void SetUserIdentifier(const String& identifier) override { SetKeyValue("Player", identifier); }
    void SetKeyValue(const String& key, const String& value) override;
    void SetAdditionDataProvider(std::function<String()> dataProvider) override;
    void Breadcrumbs(const String& message) override;
    void LogException(const std::exception_ptr& exception) override;

    void Initialize(const String& playerId, bool collectionEnable) override;
    void LogEvent(const String& evtName, const Map<String, Any>& dict) override;
    void LogAdImpression(const String& adPlatform, const String& adSource, const String& adFormat,
        const String& adUnitName, const String& currency, double revenue) override;

private:
    static constexpr int MaxReports = 50; // the oldest make room
    static constexpr size_t MaxKeysSize = 1 << 13, MaxBreadcrumbsSize = 1 << 16;

    String _folder, _run; // what the names of this run's reports begin with
    std::mutex _mutex;
    int _reports = 0;
    Map<String, String> _keys;
    // Lines. They never move in memory, so that a handler of the dying process can read them.
    std::string _keysText, _breadcrumbs;
    std::function<String()> _additionalDataProvider;
    std::atomic<bool> _collectsEvents = false;
};

} // namespace Kvd::Crashlytics
