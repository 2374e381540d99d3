#include "Json/Converters.h"
#include "Json/JSONCodec.h"
#include "Json/JSONPropertyAttribute.h"
#include "Text/ToText.h"
#include "Types/Any.h"
#include "Types/Describe.h"

#include <gtest/gtest.h>

#include <random>

namespace JsonTests {

enum class Mood : uint8_t { Calm = 1, Angry = 2, Hungry = 4 };
struct CaveId : Id<CaveId> {
    using Id::Id;
};

struct Beast {
    virtual ~Beast() = default;
    String name;
    int32_t legs = 4;
};
struct Dragon : Beast {
    Mood mood = Mood::Calm;
    std::unique_ptr<Beast> rider;

    float heat() const { return _heat; }
    void heat(float value) { _heat = value; }
    int32_t age() const { return 900; }

private:
    float _heat = 0;
};
struct Cave {
    CaveId id;
    std::optional<int64_t> depth;
    List<std::shared_ptr<Beast>> beasts;
    Map<int32_t, String> signs;
    Map<CaveId, bool> tunnels;
    Set<Mood> moods;
    DateTime opened;
    TimeSpan open;
    Decimal price;
    double size = 0;
    Any treasure;
};
struct Cat : Beast {};
struct Zoo {
    struct Cat : Beast {};
};

DESCRIBED(Mood)
DESCRIBED(Beast)
DESCRIBED(Dragon)
DESCRIBED(Cave)
DESCRIBED(Cat)
DESCRIBED(Zoo::Cat)
DESCRIBE(Mood, VALUES(Calm, Angry, Hungry))
DESCRIBE(Beast, FIELDS(name, legs) UNIQUE(name))
DESCRIBE(Dragon, BASE(Beast) FIELDS(mood, rider) PROPERTIES(heat, age) IMMUTABLE(age))
DESCRIBE(Cave, FIELDS(id, depth, beasts, signs, tunnels, moods, opened, open, price, size, treasure))
DESCRIBE(Cat, BASE(Beast))
DESCRIBE(Zoo::Cat, BASE(Beast))
static const Kvd::JSON::JSONPropertyAttribute legs(&TypeOf<Cat>, "legs", "leg-count");

} // namespace JsonTests

namespace {

using namespace Kvd::JSON;
using namespace JsonTests;

// The message of what a call throws.
template<class Call> String ErrorOf(const Call& call) {
    try {
        call();
    } catch (const Exception& error) {
        return error.Message();
    }
    return nullptr;
}

Cave MakeCave() {
    auto dragon = std::make_shared<Dragon>();
    dragon->name = "a/\"b\"\\\n\x01 ü \U0001F409";
    dragon->mood = static_cast<Mood>(3);
    dragon->heat(1e7f);
    dragon->rider = std::make_unique<Beast>();
    Cave cave{.id = CaveId(7), .beasts = {dragon, std::make_shared<Beast>(), nullptr}};
    cave.signs = {{-1, "null"}, {2, nullptr}};
    cave.tunnels = {{CaveId(3), true}};
    cave.moods = {Mood::Hungry};
    cave.opened = DateTime(2024, 5, 1, 10, 30, 0, DateTimeKind::Utc);
    cave.open = 90 * TimeSpan::Second;
    cave.price = Decimal(1050, 2, false);
    cave.size = 1e-5;
    cave.treasure = 5;
    return cave;
}

const std::string caveText =
    R"({"id":7,"depth":null,"beasts":[{"@type":"JsonTests.Dragon","heat":1E+07,"mood":"Calm, Angry",)"
    R"("rider":{"name":null,"legs":4},"name":"a\/\"b\"\\\n)"
    "\x01"
    R"( ü \uD83D\uDC09","legs":4},{"name":null,"legs":4},null],"signs":{-1:"null",2:null},"tunnels":{3:true},)"
    R"("moods":["Hungry"],"opened":"2024-05-01T10:30:00.0000000Z","open":90000,"price":10.50,"size":1E-05,)"
    R"("treasure":5})";

} // namespace

TEST(Json, WritesAndReadsEveryKindOfValue) {
    JSONCodec codec;
    EXPECT_EQ(codec.Encode(MakeCave()), caveText);
    EXPECT_EQ(codec.Encode(codec.Decode<Cave>(caveText)), caveText);
}

TEST(Json, BreaksLinesWhenAsked) {
    JSONCodec codec({.beautify = true});
    Map<int32_t, List<int32_t>> lists;
    lists.Add(1, {5, 6});
    lists.Add(2, {});
    const std::string text = "{\n\t1 : [\n\t\t5,\n\t\t6\n\t],\n\t2 : [\n\t\t\n\t]\n}";
    EXPECT_EQ(codec.Encode(lists), text);
    EXPECT_EQ(codec.Encode(codec.Decode<Map<int32_t, List<int32_t>>>(text)), text);
    const std::string beast = "{\n\t\"name\" : null,\n\t\"legs\" : 2\n}";
    EXPECT_EQ(JSONCodec().Decode<Beast>(beast).legs, 2);
}

TEST(Json, ReadsBackTheTextOfEveryNumber) {
    JSONCodec codec;
    std::mt19937_64 random(1);
    auto expectSame = [&](auto number) {
        const std::string text = codec.Encode(number);
        EXPECT_EQ(codec.Encode(codec.Decode<decltype(number)>(text)), text);
    };
    for (int i = 0; i < 20000; i++) {
        expectSame(std::bit_cast<float>(static_cast<uint32_t>(random())));
        expectSame(std::bit_cast<double>(random()));
    }
    expectSame(std::numeric_limits<double>::max());
    expectSame(std::numeric_limits<double>::lowest());
    const std::string largest = codec.Encode(std::numeric_limits<double>::max());
    EXPECT_EQ(codec.Encode(codec.Decode<Any>(largest)), largest);
    EXPECT_EQ(codec.Decode<double>("\"12.5 kg\""), 12.5);
    expectSame(std::numeric_limits<int64_t>::min());
    expectSame(std::numeric_limits<uint64_t>::max());
}

TEST(Json, TakesMoreThanStrictJson) {
    JSONCodec codec;
    const Beast beast = codec.Decode<Beast>("\u00A0{ name : Rex , \"legs\":\"3\" }\u2003 after");
    EXPECT_EQ(beast.name, "Rex");
    EXPECT_EQ(beast.legs, 3);
    EXPECT_EQ(codec.Decode<String>(R"("\u00fc\uD83D\uDC09\uD83D\/")"), "ü\U0001F409\uFFFD/");
    EXPECT_EQ(codec.Decode<List<int32_t>>("[-,\"\"]")[1], 0);
    EXPECT_EQ(codec.Decode<bool>("\" TRUE \""), true);
    EXPECT_EQ(codec.Decode<Mood>("\"Hungry,Calm\""), static_cast<Mood>(5));
    EXPECT_EQ(codec.Decode<CaveId>("{\"creationIndex\":7}"), CaveId(7));
}

TEST(Json, AnswersWhatIsWrongWithAnError) {
    JSONCodec codec;
    const char* corrupted = "JSON string is corrupted";
    const std::pair<std::string, const char*> cases[] = {
        {"", "Attempting to read Token out of range"},
        {"{", corrupted},
        {"{\"price\":1", corrupted},
        {"{\"price\":\"1", corrupted},
        {"{\"price\":1,}", corrupted},
        {"{\"price\" 1}", corrupted},
        {"{\"price\":[1]}", corrupted},
        {"{\"signs\":{1:a 2:b}}", corrupted},
        {"{\"signs\":{1:a]}", corrupted},
        {"{}}", corrupted},
        {"[]", corrupted},
        {"{\"treasure\":" + std::string(100000, '['), corrupted},
        {"{\"signs\":{1:\"\\x\"}}", ""},
        {"{\"id\":4294967297}", "Invalid int number format: $4294967297"},
        {"{\"id\":{}}", "The number of a CaveId is missing."},
        {"{\"size\":\"1,5\"}", "Invalid double number format: $1,5"},
        {"{\"size\":\" -9e999\"}", "Invalid double number format: $ -9e999"},
        {"{\"size\":.5}", "Invalid double number format: $.5"},
        {"{\"size\":+1x}", "Invalid double number format: $+1x"},
        {"{\"moods\":[Sad]}", "A Mood can't be \"Sad\"."},
        {"{\"cost\":1}", "Can't find field/property for serialized key $cost for type $JsonTests.Cave"},
        {"null", "A JsonTests.Cave can't be null."},
        {"{\"beasts\":[{\"@type\":\"Unicorn\"}]}", "Cannot find type $Unicorn in loaded assemblies"},
        {"{\"beasts\":[{\"@type\":\"Cave\"}]}", "A JsonTests.Cave can't stand for a JsonTests.Beast."},
        {"{\"treasure\":{\"@type\":\"Dragon\"}}", "A JsonTests.Dragon is no plain data."},
    };
    for (const auto& [text, message] : cases)
        EXPECT_EQ(ErrorOf([&] { codec.Decode<Cave>(text); }), message) << text.substr(0, 50);
    std::string list = "{\"treasure\":[[]";
    for (int i = 0; i < 2'000'000; i++) list += ",[]";
    EXPECT_EQ(ErrorOf([&] { codec.Decode<Cave>(list + "]}"); }), "The JSON text describes too much data");
    EXPECT_THROW(codec.Decode<Cave>("{\"signs\":{1:a,1:b}}"), ArgumentException);
    EXPECT_THROW(codec.Decode<int32_t>(String()), ArgumentNullException);
}

TEST(Json, NamesAClassWhereItIsNotTheDeclaredOne) {
    JSONCodec codec({.useShortTypeNames = true, .polymorphicTypeKey = ""});
    const Dragon dragon;
    const Beast& beast = dragon;
    const std::string text = codec.Encode(beast);
    EXPECT_TRUE(text.starts_with("{\"\":\"Dragon\",")) << text;
    EXPECT_TRUE(codec.Encode(dragon).starts_with("{\"heat\""));
    EXPECT_TRUE(dynamic_cast<Dragon*>(codec.Decode<std::unique_ptr<Beast>>(text).get()));

    // Two classes have the short name.
    const std::unique_ptr<Beast> cat = std::make_unique<Zoo::Cat>();
    EXPECT_TRUE(dynamic_cast<Zoo::Cat*>(codec.Decode<std::unique_ptr<Beast>>(codec.Encode(cat)).get()));
}

TEST(Json, MarksSayWhichMembersAreWritten) {
    JSONCodec codec({.nonSerializableAttributes = {Marker::Unique},
        .serializableAttributes = {Marker::Immutable},
        .typeMembersComparer = [](const Member& a, const Member& b) { return a.name < b.name; }});
    EXPECT_EQ(codec.Encode(Dragon()), R"({"age":900,"heat":0,"legs":4,"mood":"Calm","rider":null})");
    EXPECT_EQ(codec.Decode<Dragon>(R"({"age":[1],"legs":2})").legs, 2);
    EXPECT_THROW(codec.Decode<Dragon>(R"({"name":"Rex"})"), JSONException);

    EXPECT_EQ(codec.Encode(JsonTests::Cat()), R"({"leg-count":4})");
    EXPECT_EQ(codec.Decode<JsonTests::Cat>(R"({"leg-count":3})").legs, 3);
}

TEST(Json, PassesOverUnknownMembers) {
    JSONCodec codec({.ignoreUnknownIVars = true});
    EXPECT_EQ(codec.Decode<Beast>(R"({"a":{1:[{"b":1.5E-05}]},"c":x,"legs":2,"d":[]})").legs, 2);
    EXPECT_THROW(codec.Decode<Beast>(R"({"a":{"@type":"Unicorn"}})"), JSONException);
}

TEST(Json, FillsWhatIsThere) {
    JSONCodec codec;
    Dragon dragon;
    dragon.rider = std::make_unique<Beast>();
    dragon.rider->name = "Rex";
    codec.Decode(R"({"rider":{"legs":2}})", TypeOf<Dragon>(), &dragon);
    EXPECT_EQ(dragon.rider->name, "Rex");
    EXPECT_EQ(dragon.rider->legs, 2);
    codec.Decode(R"({"rider":{"@type":"Beast"}})", TypeOf<Dragon>(), &dragon);
    EXPECT_EQ(dragon.rider->name, nullptr);
}

TEST(Json, ReadsWhatHasNoDeclaredType) {
    JSONCodec codec;
    const auto read = codec.Decode<Map<String, Any>>(
        R"({"a":12,"b":1.50,"c":1E+15,"d":"null","e":null,"f":[true],"g":{"@type":"Cave","id":7},"h":{"x":{}}})");
    EXPECT_EQ(read.Get("a"), int64_t{12});
    EXPECT_EQ(read.Get("b"), Decimal(150, 2, false));
    EXPECT_EQ(read.Get("c"), 1e15);
    EXPECT_EQ(read.Get("d"), String("null"));
    EXPECT_TRUE(read.Get("e").IsNull());
    EXPECT_EQ(read.Get("f").Get<List<Any>>()[0], true);
    EXPECT_EQ(read.Get("g").Get<Cave>().id, CaveId(7));
    EXPECT_EQ((read.Get("h").Get<Map<String, Any>>().Count()), 1);
}

TEST(Json, ConvertersGiveValuesAnotherForm) {
    JSONCodec plain({.converters = {std::make_shared<DateTimeAsUnixTimeMillisecondsConverter>()}});
    JSONCodec codec({.converters = {std::make_shared<DateTimeUtcAsUnixTimeMillisecondsConverter>(),
                         std::make_shared<DecimalConverter>(), std::make_shared<Fix64Converter>()}});
    const DateTime before(1969, 12, 31, 23, 59, 59);
    EXPECT_EQ(plain.Encode(before), "-1000");
    EXPECT_EQ(codec.Encode(before), "0");
    EXPECT_EQ(codec.Decode<DateTime>("\"0\""), DateTime::UnixEpoch);
    EXPECT_THROW(codec.Decode<DateTime>("999999999999999"), ArgumentOutOfRangeException);
    EXPECT_EQ(codec.Encode(Decimal(1)), "\"1.0\"");
    EXPECT_EQ(codec.Encode(Decimal(123456789, 9, false)), "\"0.12345679\"");
    EXPECT_EQ(codec.Decode<Decimal>("2.5"), Decimal(25, 1, false));
    EXPECT_EQ(codec.Encode(Fixed(-1.5)), "-1.5");
    EXPECT_EQ(codec.Decode<Fixed>("-1.5"), Fixed(-1.5));
    EXPECT_EQ(codec.Encode(TimeSpan(25000)), "2");
    EXPECT_EQ(codec.Decode<TimeSpan>("abc"), TimeSpan());
}

TEST(Json, NoTextBreaksTheReader) {
    JSONCodec strict, lenient({.ignoreUnknownIVars = true});
    std::mt19937 random(4);
    auto below = [&](size_t end) { return random() % end; };
    constexpr std::string_view pieces[] = {"{", "}", "[", "]", ",", ":", "\"", "\\", "null", "-", "1E+400", "\xC2",
        "\0", "\"@type\":", "{\"@type\":\"Dragon\"}", "\\uD83D", "99999999999999999999999"};
    int read = 0;
    for (int i = 0; i < 5000; i++) {
        std::string text = caveText;
        for (size_t changes = below(4); changes > 0; changes--) {
            const size_t at = below(text.size()), size = below(2) ? below(4) : below(text.size() - at);
            if (below(3) == 0)
                text.insert(at, text.substr(below(text.size()), size));
            else
                text.replace(at, size, pieces[below(std::size(pieces))]);
        }
        if (below(4) == 0) text.resize(below(text.size()));
        for (JSONCodec* codec : {&strict, &lenient}) {
            try {
                // What can be read at all is the same when it is written and read again.
                const std::string written = codec->Encode(codec->Decode<Cave>(text));
                EXPECT_EQ(codec->Encode(codec->Decode<Cave>(written)), written) << text;
                read++;
            } catch (const Exception&) {
            }
        }
    }
    EXPECT_GT(read, 2000);
}
