#include "BuildTag/BuildTagsFactory.h"

#include "BuildTag/BuildInfo.h"
#include "Diagnostics/Log.h"
#include "Files/Xml.h"
#include "Json/JSONCodec.h"
#include "Net/Http.h"
#include "Net/WebAddress.h"
#include "Platform/Networking.h"
#include "Types/Describe.h"

namespace Kvd::BuildTag {

namespace {

using namespace Jub::Platform;

constexpr const char* NoTag = "NO_TAG";

// What is read of the environment's configuration, and of what its server says about itself.
struct EnvironmentAddress {
    String bksUrl;
};
struct ServerBuildProperties {
    String buildTag, url;
};
struct ServerBuild {
    String status;
    ServerBuildProperties properties;
};
DESCRIBED(EnvironmentAddress)
DESCRIBED(ServerBuildProperties)
DESCRIBED(ServerBuild)
DESCRIBE(EnvironmentAddress, FIELDS(bksUrl))
DESCRIBE(ServerBuildProperties, FIELDS(buildTag, url))
DESCRIBE(ServerBuild, FIELDS(status, properties))

// The status is 0 when there was no answer.
[[noreturn]] void ThrowCannotLoad(const String& url, const char* result, int32_t status, const String& error) {
    const bool isOffline = status == 0 && Networking::connectionStatus() == InternetConnectionStatus::Offline;
    throw IOException(Format("Cannot load \"{0}\": ", WebAddress::Parse(url)->shown) +
                      (isOffline ? "There is no internet connection"
                                 : Format("result = {0}, responseCode = {1}, error = {2}", result, status, error)));
}

Async<Bytes> GetFromWeb(String url, CancellationToken token) {
    HttpResponse response;
    try {
        response = co_await Http::Send(
            {.url = url, .timeout = std::chrono::seconds(15), .bodyLimit = 8 << 20, .followsRedirects = true}, token);
    } catch (const HttpException& error) {
        ThrowCannotLoad(url, "ConnectionError", 0, error.Message());
    }
    if (response.status != 200) ThrowCannotLoad(url, "ProtocolError", response.status, response.reason);
    co_return std::move(response.body);
}

template<class T> Async<T> GetFromWeb(String url, CancellationToken token) {
    const Bytes text = co_await GetFromWeb(std::move(url), std::move(token));
    co_return JSON::JSONCodec({.ignoreUnknownIVars = true}).Decode<T>(text);
}

// The tag of a file lies beside it.
Async<String> GetBuildTagFromWebFile(String url, CancellationToken token) {
    try {
        co_return co_await GetFromWeb(url + "_tag.txt", std::move(token));
    } catch (const Exception&) {
        co_return "Not Found";
    }
}

void SetKnown(String& tag, const String& value) {
    if (!value.IsNullOrEmpty()) tag = value;
}

// QEL_ and digits; absent when the text has more than one of them, or none.
String FindTag(std::string_view text) {
    constexpr std::string_view prefix = "QEL_";
    String found;
    for (size_t at = 0; (at = text.find(prefix, at)) != std::string_view::npos;) {
        const size_t digits = at + prefix.size(),
                     end = std::min(text.find_first_not_of("0123456789", digits), text.size());
        if (end > digits) {
            if (!found.IsNull()) return nullptr;
            found = text.substr(at, end - at);
        }
        at = end;
    }
    return found;
}

Async<> AddServerTags(BuildTags& tags, String baseUrl, CancellationToken token) {
    using BuildTagsFactory::UrlCombine;
    const auto environment = co_await GetFromWeb<EnvironmentAddress>(UrlCombine(baseUrl, "Environment.config"), token);
    const auto server = co_await GetFromWeb<ServerBuild>(UrlCombine(environment.bksUrl, "server/info"), token);
    if (server.status == "FeatureUnavailable")
        throw InvalidOperationException("Failed to load build tags: " + server.status);
    SetKnown(tags.serverBuildTag, server.properties.buildTag);

    const XmlElement properties = XmlElement::Parse(co_await GetFromWeb(server.properties.url, token));
    for (const XmlElement& entry : properties.Select("descendant-or-self::Entry")) {
        const String key = entry.Attribute("Key"), value = entry.Attribute("Value");
        if (key == nullptr || value == nullptr) throw InvalidDataException("An entry has no key or no value.");
        if (key.StartsWith("reference_binary")) SetKnown(tags.referenceTag, FindTag(value));
        for (const auto& [prefix, platformTags] :
            {std::pair<String, Map<String, String>&>{"resourceMap_", tags.resourceMapTags},
                {"localizationMap_", tags.localizationTags}})
            if (key.StartsWith(prefix) && !value.IsNullOrEmpty())
                platformTags.Set(
                    key.Substring(prefix.Length()).ToLower(), co_await GetBuildTagFromWebFile(value, token));
    }
}

} // namespace

String BuildTags::TagOf(const Map<String, String>& tags, const String& platformTag) {
    const String* tag = tags.Find(platformTag);
    return tag ? *tag : NoTag;
}

String BuildTags::TextOf(const Map<String, String>& tags) {
    std::string text;
    for (const auto& [platform, tag] : tags) text.append(platform).append("=").append(tag).append(" ");
    return text.empty() ? NoTag : text;
}

Async<BuildTags> BuildTagsFactory::RequestTagsAsync(String baseUrl, CancellationToken token) {
    BuildTags tags;
    SetKnown(tags.env, GetEnvTag(baseUrl));
    SetKnown(tags.clientBuildTag, EngineBuildSystem::BuildInfo::buildTag());
    try {
        co_await AddServerTags(tags, baseUrl, std::move(token));
    } catch (const Exception& error) {
        LOG_AS(AppLogger, Warn, error.Message());
    }
    co_return tags;
}

String BuildTagsFactory::UrlCombine(std::string_view baseUrl, std::string_view relativePath) {
    baseUrl = baseUrl.substr(0, baseUrl.find_last_not_of('/') + 1);
    relativePath.remove_prefix(std::min(relativePath.find_first_not_of('/'), relativePath.size()));
    return String(baseUrl) + "/" + relativePath;
}

String BuildTagsFactory::GetEnvTag(std::string_view baseUrl) {
    if (!baseUrl.starts_with("http")) return "";
    if (baseUrl.ends_with('/')) baseUrl.remove_suffix(1);
    return baseUrl.substr(baseUrl.rfind('/') + 1);
}

} // namespace Kvd::BuildTag
