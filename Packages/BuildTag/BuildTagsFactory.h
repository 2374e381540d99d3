#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Map.h"

namespace Kvd::BuildTag {

// The builds that a running game is made of. What is not known keeps its first text.
struct BuildTags {
    String env = "NO_DEV";
    String clientBuildTag = "NO_TAG", serverBuildTag = "NO_TAG", referenceTag = "NO_TAG";
    // Tags by platform: "android", "ios" or "win".
    Map<String, String> resourceMapTags, localizationTags;

    static String TagOf(const Map<String, String>& tags, const String& platformTag);
    // "android=QEL_12 ios=QEL_13 "
    static String TextOf(const Map<String, String>& tags);
};

namespace BuildTagsFactory {

// Asks the servers of the environment at this address. What can't be had is logged and left out.
Async<BuildTags> RequestTagsAsync(String baseUrl, CancellationToken token = {});

// Joins two parts of a URL with exactly one slash between them.
String UrlCombine(std::string_view baseUrl, std::string_view relativePath);
// The last part of the address; empty when it is none.
String GetEnvTag(std::string_view baseUrl);

} // namespace BuildTagsFactory

} // namespace Kvd::BuildTag
