#include "Backend/TestBackend.h"

#include "Files/Digest.h"
#include "Files/Encoding.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Files/Zip.h"
#include "Localization/LocalizationSource.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Rules/Protocol/CompressedData.h"
#include "TestGame/Crashes.h"
#include "Text/Format.h"
#include "Text/Parse.h"

namespace Tests {

using namespace Kvd;

namespace {

DateTime TimeOf(const String& unixMilliseconds) {
    return DateTime::UnixEpoch + Parse<int64_t>(unixMilliseconds) * TimeSpan::Millisecond;
}

} // namespace

const String TestBackend::Token = "e30." + ToBase64(R"({"cid":"guest_0001"})") + ".unsigned";

TestBackend::TestBackend(
    std::shared_ptr<ITimeContext> clock, const List<AssetManager::BundleDefinition>& bundleDefinitions) {
    OpenServer(std::move(clock));
    const String content = Folders::Current().content;
    auto bundles = AssetManager::BuildBundles(bundleDefinitions, content);
    for (auto& [name, bytes] : bundles.files) files.Set("/bundles/" + name, std::move(bytes));
    resourceMapPath = "/bundles/" + bundles.resourceMapFileName;
    files.Set("/StaticData.dfl", Files::Read(content + "/StaticData.dfl"));
    const String environment =
        R"({"bksId":"test","onlineStateAvailable":true,"transportRequestAttempts":1,"bksUrl":")" + http.Url("/") +
        R"(","platforms":[{"platform":"android","protocolType":"BKS"}]})";
    files.Set("/Environment.config", Bytes(environment.View()));
    PublishTexts({});

    abTesting = {{"referenceId", "test"}, {"reference_binary", http.Url("/StaticData.dfl")},
        {"localization_type", "Binary"}, {"localization_binary", http.Url("/Texts.zip")}};
    for (const char* platform : {"android", "ios", "win"})
        abTesting.Set(String("resourceMap_") + platform, http.Url(resourceMapPath));
    String settings; // of who plays on his device alone
    for (const auto& [key, value] : abTesting)
        settings = settings + Format("<Item Key='{0}' Value='{1}'/>", key, value);
    settings = "<ABTesting><Variant Id='default'><Data>" + settings + "</Data></Variant></ABTesting>";
    files.Set("/ABTesting.xml", Bytes(settings.View()));
    http.AnswerOthers([this](const HttpRequest& request) { return Wait(request); });
}

// The storage takes its path when it is made, and must not share the game's folder.
void TestBackend::OpenServer(std::shared_ptr<ITimeContext> clock) {
    const Folders folders = Folders::Current();
    Folders own = folders;
    own.data = _folder.Path();
    Folders::SetCurrent(own);
    const auto reference = Kvd::Features::ReferenceFactory::GetOfflineReference();
    _json = ServerProtocol::MakeProtocolJson(reference);
    _saves = std::make_shared<OfflineSaveStorage>(
        std::make_shared<OfflinePlayerIdStorage>(std::make_shared<Preferences>(_folder / "preferences")),
        std::make_shared<StateCodec>(reference), std::make_shared<Test::Crashes>());
    _server.emplace(reference, _json, _saves, std::move(clock), true);
    Folders::SetCurrent(folders);
}

TestBackend::~TestBackend() {
    const std::lock_guard lock(_mutex);
    _isEnding = true;
    _waiting.clear();
}

void TestBackend::PointGameHere(const String& contentMode) {
    Files::Write(Folders::Current().data + "/OverrideRuntimeGameProperties.json",
        R"({"dlcSourceType":"OnlineBundlesAndEditorAssets","baseUrl":")" + http.Url("/") + R"(","configType":")" +
            contentMode + R"("})");
}

void TestBackend::PublishTexts(const Map<String, String>& changed) {
    using namespace Kvd::Localization;
    ResourcesLocalizationSource source("LocaleMap");
    LocalizationData texts{source.GetEntriesForLocale({"en"})};
    for (LocalizationEntry& entry : texts.entries)
        if (const String* value = changed.Find(entry.id)) entry.value = *value;
    LocaleMap map;
    map.localeMap.Add({source.selectedLocale(), "English"});
    files.Set("/Texts.zip",
        WriteZip({{"LocaleMap.bytes", BinarySerializer::Save(map)}, {"English.bytes", BinarySerializer::Save(texts)}}));
}

String TestBackend::BundlePath(const String& name) const {
    for (const auto& [path, bytes] : files)
        if (path.StartsWith("/bundles/" + name)) return path;
    throw KeyNotFoundException("There is no bundle " + name);
}

// On a connection's thread. The rules and what a test sets belong to the main one.
HttpResponse TestBackend::Wait(const HttpRequest& request) {
    std::unique_lock lock(_mutex);
    if (_isEnding) return {.status = 0};
    auto answer = _waiting.emplace_back([this, &request] { return Answer(request); }).get_future();
    lock.unlock();
    try {
        return answer.get();
    } catch (const std::future_error&) {
        return {.status = 0};
    }
}

void TestBackend::Serve() {
    std::unique_lock lock(_mutex);
    auto waiting = std::exchange(_waiting, {});
    lock.unlock();
    for (auto& answer : waiting) answer();
}

HttpResponse TestBackend::Answer(const HttpRequest& request) {
    if (isLineDown) return {.status = 0};
    const String path = request.url.Split("?")[0];
    std::optional<HttpResponse> answer = interfere ? interfere(path, request) : std::nullopt;
    isLineDown = answer && answer->status == 0;
    if (answer && (!isLineDown || request.method != "GET")) return std::move(*answer);
    if (request.method != "POST") return SendFile(path, request);

    const String command = path.Substring(1);
    commands.Add(command);
    if (command == "auth") return {.headers = {{"token", Token}}, .body = R"({"sid":"0001"})"};
    if (FindHeader(request.headers, "token") != Token) return {.status = 403};
    if (command == "ABTestingResolve") return {.body = _json->Encode(abTesting)};
    try {
        return RunCommand(command, request);
    } catch (const Exception& error) {
        return {.status = 400, .body = Bytes(error.Message().View())};
    }
}

HttpResponse TestBackend::SendFile(const String& path, const HttpRequest& request) {
    const Bytes* bytes = files.Find(path);
    if (!bytes) return {.status = 404};
    if (request.method == "GET" && !isLineDown) downloads.GetOrAdd(path)++;
    return {.headers = {{"ETag", Md5::Of(*bytes)}, {"Content-Length", ToText(int64_t(bytes->size()))}},
        .body = isLineDown ? bytes->substr(0, bytes->size() / 2) : *bytes};
}

HttpResponse TestBackend::RunCommand(const String& command, const HttpRequest& request) {
    // What the client's rules did by themselves since the last command.
    if (const String times = FindHeader(request.headers, "rulesUpdateTimes"); !times.IsNullOrEmpty())
        for (const String& time : times.Split(",")) _server->HandleServerCommand("update", "{}", TimeOf(time), false);
    return {.body = _server->HandleServerCommand(command, request.body.empty() ? "{}" : request.body,
                TimeOf(FindHeader(request.headers, "clientTime")),
                FindHeader(request.headers, "cheat-force-client-time").IsNull())};
}

} // namespace Tests
