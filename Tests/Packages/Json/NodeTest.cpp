#include "Json/Node.h"

#include "Json/Lexer.h"

#include <gtest/gtest.h>

namespace Kvd::JSON::Test {

TEST(Node, ReadsAndWritesAnyValue) {
    const std::string json = R"({"name":"null","no":null,"yes":true,"list":[1,"2",[],{}],"items":{0:{},12:{"\"":-5}}})";
    const Node node = Node::Parse(json);
    EXPECT_EQ(node.ToJson(), json);
    EXPECT_EQ(node.Clone().ToJson(), json);
    EXPECT_EQ(node["name"].Text(), "null");
    EXPECT_TRUE(node["no"].IsNull());
    EXPECT_EQ(node["items"]["12"]["\""].Integer(), -5);
    EXPECT_THROW(node["list"].Integer(), InvalidCastException);
    EXPECT_THROW(node["other"], KeyNotFoundException);
    // Fractions and large numbers stay as they are written.
    EXPECT_EQ(Node::Parse("[1E+07,99999999999999999999]").ToJson(), R"(["1E+07","99999999999999999999"])");
    EXPECT_EQ(Node::Parse(R"({{"creationIndex":3}:1})").ToJson(), "{3:1}");
}

TEST(Node, IsComparedByWhatItHolds) {
    EXPECT_EQ(Node::Parse(R"({"a":1,"b":[true,null]})"), Node::Parse(R"({"b":[true,null],"a":1})"));
    for (const char* other : {R"({"a":1})", R"({"a":1,"c":2})", R"({"a":1,"b":"2"})", R"({"a":1,"b":2,"c":3})"})
        EXPECT_NE(Node::Parse(R"({"a":1,"b":2})"), Node::Parse(other));
}

TEST(Node, RejectsDamagedTexts) {
    for (const char* text : {"", "{", "[1", R"({"a")", R"({"a":})", R"({"a":1 "b":2})", R"({"a":1,"a":2})", "[]]"})
        EXPECT_THROW(Node::Parse(text), Exception) << text;
    EXPECT_THROW(Node::Parse(std::string(100'000, '[')), JSONException);
}

} // namespace Kvd::JSON::Test
