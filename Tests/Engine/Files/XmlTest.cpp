#include "Files/Xml.h"

#include <gtest/gtest.h>

namespace {

String Names(const List<XmlElement>& elements) {
    List<String> names;
    for (const XmlElement& element : elements) names.Add(element.Attribute("n"));
    return String::Join(" ", names);
}

} // namespace

TEST(Xml, FindsByPathInTheOrderOfTheDocument) {
    const auto root =
        XmlElement::Parse("\xEF\xBB\xBF<?xml version='1.0'?>\n<!-- c -->\n<r n='0'><a n='1'><b n='2'/></a>"
                          "<b n='3' m='&lt;ä&#10;'> x <![CDATA[<y>]]><a n='4'>z</a></b></r>\n");
    EXPECT_EQ(root.Name(), "r");
    EXPECT_EQ(Names(root.Select("//b")), "2 3");
    EXPECT_EQ(Names(root.Select("b | a/b | a")), "1 2 3");
    EXPECT_EQ(Names(root.Select("*")), "1 3");
    const XmlElement last = root.Select("b[@n='3']")[0];
    EXPECT_EQ(last.Attribute("m"), "<ä\n");
    EXPECT_EQ(last.Attribute("none"), nullptr);
    EXPECT_EQ(last.Text(), " x <y>z");
    EXPECT_EQ(Names(last.Select("a")[0].Select("..")), "3");
    EXPECT_TRUE(root.Select("b/@n").IsEmpty());
    EXPECT_THROW((void)root.Select("b["), ArgumentException);
    EXPECT_THROW((void)root.Select("1"), ArgumentException);
}

TEST(Xml, WritesWhatItReads) {
    XmlElement root("r");
    XmlElement child = root.Add("c");
    child.SetAttribute("a", "1");
    child.SetAttribute("b", "<\"ä\n&>");
    child.SetAttribute("a", "2");
    const Bytes text = root.ToText();
    EXPECT_EQ(text, "<r>\n\t<c a=\"2\" b=\"&lt;&quot;ä&#10;&amp;>\" />\n</r>\n");
    EXPECT_EQ(XmlElement::Parse(text).Select("c")[0].Attribute("b"), "<\"ä\n&>");
}

TEST(Xml, RefusesWhatIsWrongAndSaysWhere) {
    Bytes deep;
    for (int i = 0; i < 300; i++) deep += "<a>";
    for (int i = 0; i < 300; i++) deep += "</a>";
    using namespace std::string_view_literals;
    const struct {
        std::string_view text, message;
    } cases[] = {
        {"", "line 1, column 1"},
        {"text", "line 1, column"},
        {"<a>\n <b></a>", "line 2, column 7"},
        {"<a/>\n<b/>", "line 2, column 2: More than one root"},
        {"<a>\0</a>"sv, "line 1, column 4"},
        {"<!DOCTYPE a [<!ENTITY b SYSTEM 'file:///etc/passwd'>]>\n<a>&b;</a>", "document type"},
        {deep, "column 602: Too many"},
    };
    for (const auto& [text, message] : cases) try {
            XmlElement::Parse(text);
            ADD_FAILURE() << text;
        } catch (const InvalidDataException& error) {
            EXPECT_TRUE(error.Message().Contains(message)) << error.what();
        }
    EXPECT_THROW(XmlElement::Parse("<a>" + Bytes(9 << 20, ' ') + "</a>"), InvalidDataException);
}
