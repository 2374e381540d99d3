#include "Fonts/TextLayout.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Fonts/Font.h"
#include "Fonts/GlyphAtlas.h"
#include "Fonts/RichText.h"
#include "Support/TempFolder.h"
#include "Text/Format.h"

#include <gtest/gtest.h>

#include <random>

namespace {

struct TextLayoutTest : testing::Test {
    TextStyle Style(float size = 20) const { return {.font = &font, .size = size}; }

    // The lines with a bar between them.
    String Lines(const String& text, float width) const {
        const TextLayout layout(text, Style(), {width, 0});
        List<String> lines;
        for (const TextLayout::Line& line : layout.lines)
            lines.Add(text.Substring(line.firstCharacter, line.characterCount).Replace("\n", "$"));
        return String::Join("|", lines);
    }

    const struct Content {
        Content() { Folders::SetCurrent({"", "", "", Folders::FindContent()}); }
    } content;
    const Font font{"Fonts/RobotoCondensed"};
};

} // namespace

TEST_F(TextLayoutTest, TagsChangeWhatTheyEnclose) {
    const auto read = [](const String& text) {
        const TextStyle style{.size = 20, .color = {1, 1, 1, 0.5f}};
        List<String> links;
        String result = "";
        for (const TextRun& run : ReadRichText(text, style, links)) {
            result = result + "[" + String(run.text);
            if (run.size != style.size) result = result + Format(" {0}", run.size);
            if (run.color != Color32(style.color))
                result =
                    result + Format(" {0:x2}{1:x2}{2:x2}{3:x2}", run.color.r, run.color.g, run.color.b, run.color.a);
            if (run.isBold) result = result + " bold";
            if (run.link >= 0) result = result + " @" + links[run.link];
            result = result + "]";
        }
        return result;
    };
    const struct {
        const char *text, *runs;
    } cases[] = {
        {"plain", "[plain]"},
        {"", ""},
        {"a<b>b</b>c", "[a][b bold][c]"},
        {"<color=#F80>a<b>b</color>c</b>", "[a ff880080][b ff880080 bold][c bold]"},
        {"<color=#00FF0080>a<color=red>b</color>c</color>d", "[a 00ff0040][b ff000080][c 00ff0040][d]"},
        {"7<SIZE=85%>k<SIZE=100%>!", "[7][k 17][!]"},
        {"<size=30>a<size=-5>b</size></size><size=+1>c", "[a 30][b 15][c 21]"},
        {"see <link=\"https://a.b/c?d=e\">here</link>", "[see ][here @https://a.b/c?d=e]"},
        {"<link=1>a<b>b</b></link>", "[a @1][b bold @1]"},
        // No tags.
        {"1 < 2 <b>and</b> 3 > 2", "[1 < 2 ][and bold][ 3 > 2]"},
        {"<i>a</i> <color=none>b</b>", "[<i>a</i> <color=none>b]"},
        {"<size=1e9>a<size=NaN>b<size=>c", "[<size=1e9>a<size=NaN>b<size=>c]"},
        {"a<b", "[a<b]"},
        {"<<b>a", "[<][a bold]"},
    };
    for (const auto& [text, runs] : cases) EXPECT_EQ(read(text), runs) << text;
}

TEST_F(TextLayoutTest, LinesBreakWhereWordsEnd) {
    const auto width = [&](const char* text) { return TextLayout::Measure(text, Style()).x; };
    EXPECT_EQ(Lines("one two three", width("one two")), "one two |three");
    EXPECT_EQ(Lines("one two three", width("one two three")), "one two three");
    EXPECT_EQ(Lines("one two three", width("one tw")), "one |two |three");
    EXPECT_EQ(Lines("a\n\nbc\n", 1000), "a$|$|bc$|");
    EXPECT_EQ(Lines("", 100), "");
    EXPECT_EQ(Lines("nowhere", width("nowh")), "nowh|ere");
    EXPECT_EQ(Lines("wide", 0), "w|i|d|e");
    EXPECT_EQ(Lines("well-known", width("well-kno")), "well-|known");
    EXPECT_EQ(Lines("for 2.5 m or 3 more", width("for 2.5 ")), "for |2.5 m |or 3 |more");
    // A short word stays with the one before it, where both fit.
    EXPECT_EQ(
        Lines("what you left is yours now\nNow", width("what you left is yours")), "what you left is |yours now$|Now");
    EXPECT_EQ(Lines("more than enough for 10 s", width("more than enough for ")), "more than enough |for 10 s");
    EXPECT_EQ(Lines("yours truly now", width("yours truly ")), "yours |truly now");
    EXPECT_EQ(Lines("a newspaper now", width("newspaper n")), "a newspaper |now");
    EXPECT_EQ(Lines("a larger lamp", width("a larger l")), "a larger |lamp");
    EXPECT_EQ(Lines("wake-up call", width("wake-up ")), "wake-up |call");

    TextStyle unwrapped = Style();
    unwrapped.wraps = false;
    EXPECT_EQ(TextLayout("one two three", unwrapped, {10, 10}).lines.Count(), 1);
}

TEST_F(TextLayoutTest, TakesItsPlaceInTheBox) {
    TextStyle style = Style();
    const Vector2 size = TextLayout::Measure("Place", style);
    EXPECT_FLOAT_EQ(TextLayout::Measure("Place\nPlace", style).y, size.y * 2);
    EXPECT_FLOAT_EQ(TextLayout::Measure("Pl<size=40>a</size>ce", style).y, size.y * 2);
    for (const Vector2 alignment : {Vector2{0, 1}, Vector2{0.5f, 0.5f}, Vector2{1, 0}}) {
        style.alignment = alignment;
        const TextLayout layout("Place ", style, {200, 100});
        const TextLayout::Line& line = layout.lines[0];
        EXPECT_FLOAT_EQ(layout.characters[0].left, (200 - size.x) * alignment.x);
        EXPECT_FLOAT_EQ(layout.characters[4].right, (200 - size.x) * alignment.x + size.x);
        EXPECT_FLOAT_EQ(line.top, -(100 - size.y) * (1 - alignment.y));
        // The letter stands on the line.
        const TextLayout::Quad& quad = layout.quads[0];
        EXPECT_NEAR((quad.min.y + quad.max.y) / 2, line.baseline + 7, 1);
        EXPECT_LT(quad.min.x, layout.characters[0].right);
        EXPECT_GT(quad.max.x, layout.characters[0].left);
    }
}

TEST_F(TextLayoutTest, TellsOfEachCharacter) {
    const TextLayout layout("a <b>\U0001F600</b><link=x>yz</link>", Style(), {500, 50});
    List<int32_t> indices, quads;
    for (const TextLayout::Character& character : layout.characters) {
        indices.Add(character.index);
        quads.Add(character.quadCount);
    }
    EXPECT_TRUE(std::ranges::equal(indices, std::array{0, 1, 5, 19, 20}));
    EXPECT_TRUE(std::ranges::equal(quads, std::array{1, 0, 1, 1, 1}));

    const auto linkAt = [&](int32_t character) {
        const TextLayout::Character& at = layout.characters[character];
        return layout.LinkAt({(at.left + at.right) / 2, layout.lines[0].baseline});
    };
    EXPECT_EQ(linkAt(4), "x");
    EXPECT_EQ(linkAt(2), nullptr);
    EXPECT_EQ(layout.LinkAt({layout.characters[4].left, 10}), nullptr);
}

TEST_F(TextLayoutTest, FallbacksShowWhatAFontLacks) {
    const Font empty;
    const TextStyle style{.font = &empty, .size = 20};
    const float boxes = TextLayout::Measure("illi", style).x;
    EXPECT_EQ(TextLayout("illi", style, {100, 100}).quads.Count(), 4);

    Font fallback("Fonts/RobotoCondensed");
    Font::fallbacks.value({&fallback});
    EXPECT_FLOAT_EQ(TextLayout::Measure("illi", style).x, TextLayout::Measure("illi", Style()).x);
    Font::fallbacks.value({});
    EXPECT_FLOAT_EQ(TextLayout::Measure("illi", style).x, boxes);
}

TEST_F(TextLayoutTest, GlyphsAreDistancesFromTheirOutline) {
    const TextLayout layout("I", Style(), {100, 100});
    const TextLayout::Quad& quad = layout.quads[0];
    const GlyphPage& page = *GlyphAtlas::Pages()[quad.page];
    const int32_t row = (quad.uvMin.y + quad.uvMax.y) / 2 * GlyphPage::Size;
    const uint8_t* pixels = &page.texture.Pixels()[row * GlyphPage::Size];
    // Across the middle of its stem it rises evenly to both edges, and falls likewise.
    const int32_t left = std::lround(quad.uvMin.x * GlyphPage::Size),
                  right = std::lround(quad.uvMax.x * GlyphPage::Size);
    constexpr int32_t step = 256 / GlyphPage::Range;
    const int32_t width = std::count_if(pixels + left, pixels + right, [](uint8_t pixel) { return pixel >= 128; });
    EXPECT_NEAR(width, 6, 1);
    EXPECT_LT(pixels[left], step);
    EXPECT_LT(pixels[right - 1], step);
    for (int32_t x = left + 1; x < right; x++) EXPECT_LE(std::abs(pixels[x] - pixels[x - 1]), step + 1);
}

TEST_F(TextLayoutTest, DamagedFontsAreErrorsOrShowSomething) {
    const Bytes whole = Files::Read(Folders::Current().content + "/Fonts/RobotoCondensed-Regular.ttf");
    const Tests::TempFolder folder;
    Folders::SetCurrent({"", "", "", folder.Path()});
    const auto open = [&](const Bytes& bytes) {
        Files::Write(folder / "Bad-Regular.ttf", bytes);
        const Font damaged("Bad");
        const TextLayout layout("The quick brown fox", {.font = &damaged}, {100, 100});
    };
    for (const Bytes& bytes : {Bytes(), Bytes("no font"), whole.substr(0, 300)}) {
        try {
            open(bytes);
            ADD_FAILURE();
        } catch (const InvalidDataException& error) {
            EXPECT_TRUE(error.Message().Contains("Bad-Regular.ttf"));
        }
    }
    std::mt19937 random(1);
    for (int32_t i = 0; i < 40; i++) {
        Bytes bytes = whole;
        for (int32_t j = 0; j < 200; j++) bytes[random() % (i % 2 ? 2000 : bytes.size())] = random();
        try {
            open(bytes);
        } catch (const InvalidDataException&) {
        }
    }
}
