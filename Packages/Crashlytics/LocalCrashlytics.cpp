#include "Crashlytics/LocalCrashlytics.h"

#include "Crashlytics/CrashFile.h"
#include "Diagnostics/Log.h"
#include "Files/Files.h"
#include "Json/JSONCodec.h"
#include "Tasks/Workers.h"

namespace Kvd::Crashlytics {

namespace {

// An error's lines are looked up in the program's debug information, which takes a while: not in the middle of a frame.
struct ReportWriting : Workers::Work {
    void Run() override {
        try {
            Files::Write(path, ErrorTextWithTrace(exception) + "\n\n" + rest);
        } catch (const Exception& error) {
            LOG(Warn, "A crash report is lost: {0}", error.Message());
        }
    }
    void Finish() override {}

    String path;
    std::exception_ptr exception;
    String rest;
};

} // namespace

LocalCrashlytics::LocalCrashlytics(String folder)
    : _folder(std::move(folder)), _run(ToText(DateTime::ReadSystemClock(), "yyyy-MM-dd HH.mm.ss")) {
    _keysText.reserve(MaxKeysSize);
    _breadcrumbs.reserve(MaxBreadcrumbsSize);
}

LocalCrashlytics::~LocalCrashlytics() { CrashFile::Disarm(); }

Async<> LocalCrashlytics::Initialize(CancellationToken) {
    Files::CreateFolder(_folder);
    const List<String> reports = Files::Below(_folder);
    for (int32_t i = 0; i < reports.Count() - MaxReports; i++) Files::Remove(reports[i]);
    CrashFile::Arm(_folder + "/" + _run + " Crash.txt", {&_keysText, &_breadcrumbs});
    co_return;
}

void LocalCrashlytics::SetKeyValue(const String& key, const String& value) {
    const std::lock_guard lock(_mutex);
    _keys.Set(key, value);
    std::string text;
    for (const auto& [name, own] : _keys) text.append(name).append(": ").append(own).append("\n");
    _keysText.assign(text, 0, MaxKeysSize);
}

void LocalCrashlytics::SetAdditionDataProvider(std::function<String()> dataProvider) {
    const std::lock_guard lock(_mutex);
    _additionalDataProvider = std::move(dataProvider);
}

void LocalCrashlytics::Breadcrumbs(const String& message) {
    std::function<String()> provider;
    {
        const std::lock_guard lock(_mutex);
        provider = _additionalDataProvider;
    }
    std::string line(message);
    if (provider) line.append(" ").append(provider());
    line.resize(std::min(line.size(), MaxBreadcrumbsSize / 4));

    const std::lock_guard lock(_mutex);
    if (_breadcrumbs.size() + line.size() >= MaxBreadcrumbsSize)
        _breadcrumbs.erase(0, _breadcrumbs.find('\n', MaxBreadcrumbsSize / 2) + 1);
    _breadcrumbs.append(line).append("\n");
}

void LocalCrashlytics::LogException(const std::exception_ptr& exception) {
    auto writing = std::make_unique<ReportWriting>();
    {
        const std::lock_guard lock(_mutex);
        if (_reports == MaxReports) return;
        writing->path = Format("{0}/{1} {2:D2}.txt", _folder, _run, ++_reports);
        writing->rest = _keysText + "\n" + _breadcrumbs;
    }
    writing->exception = exception;
    Workers::Start(std::move(writing));
}

void LocalCrashlytics::Initialize(const String& playerId, bool collectionEnable) {
    _collectsEvents = collectionEnable;
    SetUserIdentifier(playerId);
}

void LocalCrashlytics::LogEvent(const String& evtName, const Map<String, Any>& dict) {
    if (_collectsEvents) Breadcrumbs(evtName + " " + JSON::JSONCodec().Encode(dict));
}

void LocalCrashlytics::LogAdImpression(const String& adPlatform, const String& adSource, const String& adFormat,
    const String& adUnitName, const String& currency, double revenue) {
    auto orElse = [](const String& text, const char* fallback) { return text == nullptr ? String(fallback) : text; };
    LogEvent("ad_impression",
        {{"ad_platform", adPlatform}, {"ad_source", orElse(adSource, "No ad_network")},
            {"ad_format", orElse(adFormat, "No ad_unit")}, {"ad_unit_name", orElse(adUnitName, "No instance_name")},
            {"currency", currency}, {"value", revenue}});
}

} // namespace Kvd::Crashlytics
