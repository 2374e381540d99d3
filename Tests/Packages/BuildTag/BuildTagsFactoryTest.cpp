#include "BuildTag/BuildTagsFactory.h"

#include "Files/Folders.h"
#include "Support/ExpectedLog.h"
#include "Support/HttpServer.h"
#include "Support/TempFolder.h"
#include "Support/WaitFor.h"

#include <gtest/gtest.h>

using namespace Kvd::BuildTag;

namespace {

class BuildTagsFactoryTest : public testing::Test {
protected:
    BuildTagsFactoryTest() { Folders::SetCurrent({.data = folder.Path(), .content = folder.Path()}); }

    void Answer(const String& path, const String& body) { server.Answer(path, {.body = Bytes(body)}); }
    Async<BuildTags> Request() const {
        const auto request = BuildTagsFactory::RequestTagsAsync(server.Url("/env/stage/"));
        Tests::WaitFor(request);
        return request;
    }

    Tests::TempFolder folder;
    Tests::HttpServer server;
};

} // namespace

TEST_F(BuildTagsFactoryTest, TagsComeFromAllServersOfAnEnvironment) {
    Answer("/env/stage/Environment.config", "{\"other\":[1],\"bksUrl\":\"" + server.Url("/bks/") + "\"}");
    Answer("/bks/server/info", "{\"status\":\"OK\",\"properties\":{\"name\":\"S\",\"buildTag\":\"QEL_7\",\"url\":\"" +
                                   server.Url("/properties") + "\"}}");
    Answer("/properties", "<P><Entry Key='reference_binary' Value='x/QEL_12/QEL_/y'/>"
                          "<Entry Key='resourceMap_Android' Value='" +
                              server.Url("/map") +
                              "'/>"
                              "<Entry Key='resourceMap_ios' Value='" +
                              server.Url("/none") + "'/></P>");
    Answer("/map_tag.txt", "QEL_9");

    const auto request = Request();
    const BuildTags& tags = request.Result();
    EXPECT_EQ(tags.env, "stage");
    EXPECT_EQ(tags.clientBuildTag, "NOT_TAGGED");
    EXPECT_EQ(tags.serverBuildTag, "QEL_7");
    EXPECT_EQ(tags.referenceTag, "QEL_12");
    EXPECT_EQ(BuildTags::TagOf(tags.resourceMapTags, "android"), "QEL_9");
    EXPECT_EQ(BuildTags::TagOf(tags.resourceMapTags, "win"), "NO_TAG");
    EXPECT_EQ(BuildTags::TextOf(tags.resourceMapTags), "android=QEL_9 ios=Not Found ");
    EXPECT_EQ(BuildTags::TextOf(tags.localizationTags), "NO_TAG");
}

TEST_F(BuildTagsFactoryTest, WhatCannotBeHadKeepsItsFallback) {
    const Tests::ExpectedLog expected{"Failed to load build tags"};
    testing::internal::CaptureStderr();
    EXPECT_EQ(Request().Result().serverBuildTag, "NO_TAG");
    const String log = testing::internal::GetCapturedStderr();
    EXPECT_TRUE(log.Contains("/env/stage/Environment.config\": result = ProtocolError, responseCode = 404, error = "));
    Answer("/env/stage/Environment.config", "{\"bksUrl\":\"" + server.Url("/bks") + "\"}");
    Answer("/bks/server/info", "{\"status\":\"FeatureUnavailable\",\"properties\":{\"buildTag\":\"QEL_7\"}}");
    const auto request = Request();
    const BuildTags& tags = request.Result();
    EXPECT_EQ(tags.env, "stage");
    EXPECT_EQ(tags.serverBuildTag, "NO_TAG");
}

TEST(BuildTagsAddressTest, AddressesAreJoinedWithOneSlash) {
    EXPECT_EQ(BuildTagsFactory::UrlCombine("http://a/b//", "/c"), "http://a/b/c");
    EXPECT_EQ(BuildTagsFactory::GetEnvTag("file://a/b"), "");
}
