/*
 * Times the JSON codec against two other libraries on one saved state. Records plays the static
 * data: it owns the records, and as a converter it turns a reference into an id and back.
 * MakeState fills a State whose references point into it, the codec encodes that once, and
 * QuoteNames makes the variant that the others can read. Both texts and the parsed document are
 * prepared before any timing, so each comparison covers only the reading or the writing.
 */
#include "Benchmarks/Support/Compare.h"
#include "Json/Converters.h"
#include "Json/JSONCodec.h"
#include "Types/Describe.h"

#include <nlohmann/json.hpp>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

// A saved state as a player has it after a year: rows by number, records by id, tasks, times and a few texts.
namespace Saved {

struct Record {
    String id;
};
enum class Status : int32_t { Pending = 1, Started, Completed };
struct SkinId : Id<SkinId> {
    using Id::Id;
};

struct Task {
    Ref<Record> taskRef;
    DateTime startTime;
    int64_t startValue = 0, cheatedDelta = 0;
    List<std::shared_ptr<Task>> children;
};
struct Quest {
    Ref<Record> questRef;
    Status status = Status::Pending;
    int64_t progressCurrentValue = 0, progressTargetValue = 0;
    std::shared_ptr<Task> completeTask, expireTask;
};
struct Hero {
    Ref<Record> heroRef;
    bool isUnlocked = false;
    SkinId equippedSkinId;
    int32_t levelIndex = 0, evolutionIndex = 0;
    int64_t partsAmount = 0;
    float power = 0;
};
struct Purchase {
    String transactionId, contentTag;
    DateTime paymentDate;
    std::optional<int32_t> productId;
    Map<String, int64_t> rewards;
};
struct State {
    String nickname;
    DateTime creationTime;
    // The maps keyed by number are written with bare numbers as names, such as {12:, which strict
    // JSON does not allow.
    Map<int32_t, std::shared_ptr<Quest>> quests;
    Map<int32_t, std::shared_ptr<Hero>> heroes;
    Map<int32_t, std::shared_ptr<Purchase>> purchases;
};

DESCRIBED(Record)
DESCRIBED(Status)
DESCRIBED(Task)
DESCRIBED(Quest)
DESCRIBED(Hero)
DESCRIBED(Purchase)
DESCRIBED(State)
DESCRIBE(Record, FIELDS(id))
DESCRIBE(Status, VALUES(Pending, Started, Completed))
DESCRIBE(Task, FIELDS(taskRef, startTime, startValue, cheatedDelta, children))
DESCRIBE(Quest, FIELDS(questRef, status, progressCurrentValue, progressTargetValue, completeTask, expireTask))
DESCRIBE(Hero, FIELDS(heroRef, isUnlocked, equippedSkinId, levelIndex, evolutionIndex, partsAmount, power))
DESCRIBE(Purchase, FIELDS(transactionId, contentTag, paymentDate, productId, rewards))
DESCRIBE(State, FIELDS(nickname, creationTime, quests, heroes, purchases))

} // namespace Saved

namespace {

using namespace Saved;
using namespace Kvd::JSON;

// References are taken from pointers that _records owns, so this object must outlive each State
// made or read with it.
class Records : public Converter {
public:
    Records() {
        for (int i = 0; i < 3000; i++) {
            const String id = String("equipment_item_") + std::to_string(i);
            _records.Add(id, std::make_unique<Record>(id));
        }
    }
    Ref<Record> Get(int i) const {
        // Wraps around, so any number from 0 up finds a record: 12000 % 3000 gives
        // equipment_item_0.
        return _records.Get("equipment_item_" + std::to_string(i % _records.Count())).get();
    }

    bool CanConvert(const Type& type) const override { return type == TypeOf<Ref<Record>>(); }
    void Read(Reader& reader, const Type&, void* to) const override {
        *static_cast<Ref<Record>*>(to) = _records.Get(reader.ReadText()).get();
    }
    void Write(Writer& writer, const Type&, const void* value) const override {
        writer.Write((*static_cast<const Ref<Record>*>(value))->id);
    }

private:
    Map<String, std::unique_ptr<Record>> _records;
};

State MakeState(const Records& records) {
    const DateTime start(2025, 3, 1);
    auto time = [&](int i) { return start + i * TimeSpan::Minute; };
    auto task = [&](int i) { return std::make_shared<Task>(records.Get(i * 7), time(i), i * 100, 0); };
    State state{.nickname = "Valkyrie", .creationTime = start};
    for (int i = 1; i <= 4000; i++) {
        // i % 3 + 1 stays within the values 1 to 3 of Status: 4 gives 2, Started. The fifth value
        // is completeTask, so expireTask stays null in each quest.
        Quest quest{records.Get(i * 3), static_cast<Status>(i % 3 + 1), i, i * 10, task(i)};
        // Each fourth quest gets a nested task, so that reading and writing also go down into
        // children.
        if (i % 4 == 0) quest.completeTask->children.Add(task(i + 1));
        state.quests.Add(i, std::make_shared<Quest>(std::move(quest)));
        state.heroes.Add(
            i, std::make_shared<Hero>(records.Get(i * 5), i % 2 == 0, SkinId(i), i % 50, i % 7, i * 1000, i * 1.25f));
    }
    for (int i = 1; i <= 1500; i++)
        state.purchases.Add(i, std::make_shared<Purchase>("GPA.3301-7721-" + std::to_string(i * 7919), "starter pack",
                                   time(i), i, Map<String, int64_t>{{"gems", i * 10}, {"coins", i * 1000}}));
    return state;
}

// Others take no number as a name.
std::string QuoteNames(const std::string& json) {
    std::string quoted;
    for (size_t i = 0; i < json.size(); i++) {
        // end equals i unless a digit stands here. In {12:{ the run 12 follows a brace and ends at
        // a colon, so it is a name; the value in :12, follows a colon and is left alone.
        const size_t end = json.find_first_not_of("0123456789", i);
        if (i > 0 && end > i && json[end] == ':' && (json[i - 1] == '{' || json[i - 1] == ',')) {
            quoted.append("\"").append(json, i, end - i).append("\"");
            // Goes on from the colon, which is then appended like any other character.
            i = end;
        }
        quoted += json[i];
    }
    return quoted;
}

} // namespace

BENCH(core, Json) {
    const auto records = std::make_shared<Records>();
    JSONCodec codec({.converters = {std::make_shared<DateTimeUtcAsUnixTimeMillisecondsConverter>(), records}});
    const State state = MakeState(*records);
    const std::string text = codec.Encode(state), quoted = QuoteNames(text);
    rapidjson::Document document;
    document.Parse(quoted.data(), quoted.size());

    Bench::Compare("JSON: read 2 MB as objects, beside nlohmann-json", 0.2, 1,
        [&] { Bench::Keep(codec.Decode<State>(text)); }, [&] { Bench::Keep(nlohmann::json::parse(quoted)); });
    // Ours also finds the records and frees each object by itself: with small caches that costs more.
    Bench::Compare(
        "JSON: read 2 MB as objects, beside RapidJSON", 1.1, 1, [&] { Bench::Keep(codec.Decode<State>(text)); }, [&] {
        // Made inside the run, so that building and freeing the tree are both timed, as they are
        // for the decoded State.
        rapidjson::Document other;
        other.Parse(quoted.data(), quoted.size());
        Bench::Keep(other);
    });
    Bench::Compare(
        "JSON: write 2 MB of objects, beside RapidJSON", 1, 1, [&] { Bench::Keep(codec.Encode(state)); }, [&] {
        rapidjson::StringBuffer buffer;
        rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
        // Walks the tree parsed above and sends each value to the writer, so no parsing is timed
        // here.
        document.Accept(writer);
        Bench::Keep(buffer);
    });
}
