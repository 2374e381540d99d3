#include "Text/Authored.h"

#include "Types/Color.h"
#include "Types/DateTime.h"
#include "Types/Decimal.h"
#include "Types/Describe.h"
#include "Types/TimeSpan.h"
#include "Types/Vector.h"

#include <gtest/gtest.h>

namespace {

enum class Mood : uint8_t { Calm = 1, Angry = 2 };
DESCRIBED(Mood)

struct Mind {
    virtual ~Mind() = default;
    virtual int32_t Speed() const = 0;
    Mood mood = Mood::Calm;
};
DESCRIBED(Mind)

struct Hunter : Mind {
    int32_t speed = 1;
    int32_t Speed() const override { return speed; }
};
DESCRIBED(Hunter)

struct DropId : Id<DropId> {
    using Id::Id;
};

struct Bag {
    Map<String, int32_t> items;
};
DESCRIBED(Bag)

struct Bot {
    String name = "nobody";
    int8_t level = 3;
    Vector3 place;
    std::unique_ptr<Mind> mind;
    uint64_t score = 0;
    Map<DropId, List<String>> drops;
    Set<Mood> moods;
    std::optional<double> luck = 1;
    Decimal price;
    TimeSpan sleep;
    DateTime born;
    Any extra;
    Bag bag;
    Color tint;

    bool isBoss() const { return _isBoss; }
    void isBoss(bool value) { _isBoss = value; }

private:
    bool _isBoss = false;
};
DESCRIBED(Bot)

DESCRIBE(Mood, VALUES(Calm, Angry))
DESCRIBE(Mind, FIELDS(mood))
DESCRIBE(Hunter, BASE(Mind) FIELDS(speed))
DESCRIBE(Bag, FIELDS(items))
DESCRIBE(Bot, PROPERTIES(name, isBoss)
                  FIELDS(level, place, mind, score, drops, moods, luck, price, sleep, born, extra, bag, tint))

Bot ReadBot(std::string_view text) {
    const AuthoredFile file("Bot.json", text);
    return AuthoredReader(file).Read<Bot>(file.Root());
}

String ErrorOf(std::string_view text) {
    try {
        ReadBot(text);
    } catch (const FormatException& error) {
        return error.Message();
    }
    return "no error";
}

} // namespace

TEST(Authored, FillsWhatIsDescribed) {
    const Bot bot = ReadBot(R"(// A bot.
        {
            "name": "Gr\u00fcn \ud83d\ude00", /* and
            more */ "isBoss": true,
            "place": [1, 2.5, -3e1],
            "mind": { "@type": "Hunter", "speed": 7, "mood": "Calm, Angry" },
            "score": 18446744073709551615,
            "drops": { "-5": ["a", "b"], "2": [] },
            "moods": ["Angry"],
            "luck": null,
            "price": 1.50,
            "sleep": 1.5,
            "born": "2024-05-01",
            "extra": 12,
            "bag": { "apple": 2 },
            "tint": "#00F"
        }
    )");
    EXPECT_EQ(bot.name, "Grün 😀");
    EXPECT_TRUE(bot.isBoss());
    EXPECT_EQ(bot.level, 3) << "left out, it stays as it is";
    EXPECT_EQ(bot.place, (Vector3{1, 2.5f, -30}));
    EXPECT_EQ(bot.mind->Speed(), 7);
    EXPECT_EQ(bot.score, UINT64_MAX);
    EXPECT_EQ(bot.mind->mood, Mood(3));
    EXPECT_EQ(bot.drops.Get(DropId(-5))[1], "b");
    EXPECT_TRUE(bot.drops.Get(DropId(2)).IsEmpty() && bot.moods.Contains(Mood::Angry));
    EXPECT_EQ(bot.luck, std::nullopt);
    EXPECT_EQ(bot.price, Decimal(1.5));
    EXPECT_EQ(bot.sleep, 1500 * TimeSpan::Millisecond);
    EXPECT_EQ(bot.born, DateTime(2024, 5, 1));
    EXPECT_EQ(bot.extra, Any(12));
    EXPECT_EQ(bot.bag.items.Get("apple"), 2);
    EXPECT_EQ(bot.tint, (Color{0, 0, 1}));
}

TEST(Authored, NamesThePlaceOfAnError) {
    const struct {
        std::string_view text, error;
    } cases[] = {
        {"{\n  \"nme\": 1 }", "Bot.json:2:10: Bot has no member \"nme\"."},
        {"{ \"name\": 5 }", "Bot.json:1:11: This is no String."},
        {"{ \"level\": 128 }", "Bot.json:1:12: 128 is no SByte."},
        {"{ \"level\": nope }", "Bot.json:1:12: A value is expected instead of \"nope\"."},
        {"{ \"score\": -1 }", "Bot.json:1:12: -1 is no UInt64."},
        {"{ \"sleep\": 1e300 }", "Bot.json:1:12: No TimeSpan is that long."},
        {"{ \"level\": 1.5 }", "Bot.json:1:12: 1.5 is no SByte."},
        {"{ \"mind\": {} }", "Bot.json:1:11: \"@type\" must say which Mind this is."},
        {"{ \"mind\": { \"@type\": \"Bot\" } }", "Bot.json:1:22: \"Bot\" is no Mind."},
        {"{ \"moods\": [\"Sad\"] }", "Bot.json:1:13: Mood has no value \"Sad\"."},
        {"{ \"place\": [1, 2, 3, 4] }", "Bot.json:1:12: This is no Vector3."},
        {"{ \"drops\": { \"1\": [], \"01\": [] } }", "Bot.json:1:29: There is an entry with the key \"1\" already."},
        {"{ \"name\": \"a\", \"name\": \"b\" }", "Bot.json:1:22: There is a second \"name\"."},
        {"{ \"name\": \"a\" ", "Bot.json:1:15: \"}\" is expected."},
        {"{ \"name\": \"a", "Bot.json:1:13: The text does not end."},
        {"{ \"level\": 1 } 2", "Bot.json:1:16: There is more after the end."},
        {"{ \"level\": 1, }", "Bot.json:1:15: A name in quotes is expected."},
        {"/* never", "Bot.json:1:1: A value is expected, or a comment that ends."},
        {"", "Bot.json:1:1: A value is expected."},
    };
    for (const auto& [text, error] : cases) EXPECT_EQ(ErrorOf(text), error);
    EXPECT_EQ(ErrorOf(std::string("{}\0 more", 8)), "Bot.json:1:3: There is more after the end.");
    EXPECT_TRUE(ErrorOf(std::string(100000, '[')).Contains("nested too deeply"));
}

TEST(Authored, AnswersAnyBytesWithAnError) {
    const std::string whole =
        R"({ "name": "a\u00e4", "mind": { "@type": "Hunter" }, "drops": { "5": ["a"] }, "luck": -1.5e3 } // end)";
    uint32_t random = 7;
    for (int round = 0; round < 5000; round++) {
        std::string text = whole.substr(0, round % (whole.size() + 1));
        for (int changes = 0; changes < 3 && !text.empty(); changes++) {
            random = random * 1664525 + 1013904223;
            text[(random >> 8) % text.size()] =
                round % 2 ? static_cast<char>(random >> 24) : "{}[]\",:/*\\-"[(random >> 24) % 11];
        }
        try {
            ReadBot(text);
        } catch (const FormatException&) {
            // as it should be
        }
    }
}
