#include "Reference/Reference.h"

#include "Reference/Expressions.h"
#include "Text/ToText.h"
#include "Types/DateTime.h"
#include "Types/Describe.h"

#include <gtest/gtest.h>

#include <random>

namespace Kvd::Test {

using Reference::RecordMap;

enum class Mood : int32_t { Calm, Wild = 7 };
DESCRIBED(Mood)

struct ThingRef : EntityRef {
    Ref<ThingRef> next;
    String text;
};
DESCRIBED(ThingRef)

// One member of every kind, all of them stored by name.
struct AllKindsRef : ThingRef {
    bool aBool = false;
    int32_t bInt = 0;
    int64_t cLong = 0;
    float dFloat = 0;
    double eDouble = 0;
    Decimal fDecimal;
    DateTime gDate;
    TimeSpan hSpan;
    Mood iMood{};
    List<int32_t> jList;
    Set<String> kSet;
    Map<Ref<ThingRef>, float> lMap;
    RewardsExpression mRewards;
};
DESCRIBED(AllKindsRef)

struct BaseRef : EntityRef {
protected:
    BaseRef() = default;
};
DESCRIBED(BaseRef)

DESCRIBE(Mood, VALUES(Calm, Wild))
DESCRIBE(ThingRef, BASE(EntityRef) FIELDS(next, text))
DESCRIBE(AllKindsRef, BASE(ThingRef) FIELDS(aBool, bInt, cLong, dFloat, eDouble, fDecimal, gDate, hSpan, iMood, jList,
                          kSet, lMap, mRewards))
DESCRIBE(BaseRef, BASE(EntityRef))

namespace {

// The classes of this program by name.
enum Class : int32_t { AllKinds, Base, Entity, Thing };

// A blob made by hand, so that the reader is not only measured against our own writer.
class HandmadeBlob {
public:
    HandmadeBlob& Record(Class type) {
        Add(_places, int32_t(_data.size()));
        return *this << type << int32_t{-559038737};
    }
    template<class T> HandmadeBlob& operator<<(const T& number) {
        Add(_data, number);
        return *this;
    }

    Bytes Make(std::initializer_list<std::string_view> texts, int64_t version = -5040482491716271747) const {
        Bytes textPlaces, textData, blob;
        for (const std::string_view text : texts) {
            Add(textPlaces, int32_t(textData.size()));
            Add(textData, int32_t(text.size()));
            textData += text;
        }
        Add(blob, version);
        for (const auto& [places, data] : {std::pair(_places, _data), std::pair(textPlaces, textData)}) {
            Add(blob, int32_t(places.size() / 4));
            blob += places;
            Add(blob, int32_t(data.size()));
            blob += data;
        }
        return blob;
    }

private:
    template<class T> static void Add(Bytes& to, const T& number) {
        to.append(reinterpret_cast<const char*>(&number), sizeof(T));
    }

    Bytes _places, _data;
};

std::shared_ptr<IReference> Load(std::string_view blob) {
    MemorySource source(blob);
    return IReference::CreateFromStream(source);
}

String LoadingError(std::string_view blob) {
    try {
        Load(blob);
        return "none";
    } catch (const InvalidDataException& error) {
        return error.Message();
    }
}

std::unique_ptr<ThingRef> MakeThing(const char* id) {
    auto thing = std::make_unique<ThingRef>();
    thing->id = EntityRefId(id);
    return thing;
}

} // namespace

TEST(Blob, StoresEveryKindOfValueInItsPlace) {
    HandmadeBlob blob;
    blob.Record(AllKinds) << 0 << uint8_t{2} << 5 << int64_t{-6} << 1.5f << 2.5;
    blob << (3u << 16 | 1u << 31) << 0 << 12345 << 1;                  // decimal: flags, high, low, middle
    blob << int64_t{-1} << 999'999'999 << int64_t{-1} << -500'000'000; // date, span
    blob << 7 << 3 << 10 << 11 << 12;                                  // mood, list
    blob << 3 << 1 << 2 << 1;                                          // a set with one text twice
    blob << 1 << 1 << 0.5f;                                            // map
    blob << 2 << 0 << 3 << 1 << -1;                                    // rewards
    blob << 1 << -1;                                                   // next, text
    blob.Record(Thing) << 1 << 0 << 2;
    const Bytes bytes = blob.Make({"all", "b\xFF", "", " 12.50 "});

    const auto reference = Load(bytes);
    const auto all = reference->Get<AllKindsRef>(EntityRefId("all"));
    const auto thing = reference->Get<ThingRef>(EntityRefId("b\uFFFD"));
    EXPECT_TRUE(all->aBool);
    EXPECT_EQ(all->bInt, 5);
    EXPECT_EQ(all->cLong, -6);
    EXPECT_EQ(all->dFloat, 1.5f);
    EXPECT_EQ(all->eDouble, 2.5);
    EXPECT_EQ(ToText(all->fDecimal), "-4294979.641");
    EXPECT_EQ(ToText(all->gDate), "1969-12-31T23:59:59.9999999Z");
    EXPECT_EQ(ToText(all->hSpan), "-00:00:01.5000000");
    EXPECT_EQ(all->iMood, Mood::Wild);
    EXPECT_EQ(all->jList.Count(), 3);
    EXPECT_EQ(all->jList[2], 12);
    EXPECT_EQ(all->kSet.Count(), 2);
    EXPECT_EQ(all->lMap.Get(thing), 0.5f);
    EXPECT_EQ(all->mRewards.items.Get(EntityRefId("all")).precomputedResult(), Decimal(12.5));
    EXPECT_TRUE(all->mRewards.items.Get(EntityRefId("b\uFFFD")).isEmpty());
    EXPECT_EQ(all->next, thing);
    EXPECT_TRUE(all->text.IsNull());
    EXPECT_EQ(thing->next, all);
    EXPECT_EQ(thing->text, "");
}

// Only links and plain texts can be absent.
TEST(Blob, AcceptsAnIdWithoutTextAsAKey) {
    HandmadeBlob blob;
    blob.Record(AllKinds) << 0 << std::array<char, 69>{} << 0 << 0 << 0; // all up to the rewards
    blob << 2 << -1 << -1 << 1 << -1;                                    // rewards
    blob << -1 << -1;                                                    // next, text
    EXPECT_EQ(Load(blob.Make({"all", ""}))->Get<AllKindsRef>(EntityRefId("all"))->mRewards.items.Count(), 2);
}

TEST(Blob, NamesWhatIsWrongWithIt) {
    const auto thing = [](int32_t id, int32_t next, int32_t text) {
        return std::move(HandmadeBlob().Record(Thing) << id << next << text);
    };
    const auto time = [](int64_t seconds, int32_t nanoseconds, bool isSpan) {
        HandmadeBlob blob;
        blob.Record(AllKinds) << 0 << false << 0 << int64_t{} << 0.f << 0.0 << int64_t{} << int64_t{};
        if (isSpan) blob << int64_t{} << 0;
        return (blob << seconds << nanoseconds << std::array<char, 64>{}).Make({"id"}); // the rest doesn't matter
    };
    const char* const cut = "The static data is cut or damaged.";
    const char* const span = "Duration was not a valid normalized duration";
    const std::pair<Bytes, const char*> cases[] = {
        {HandmadeBlob().Make({}), "none"},
        {thing(0, 0, 0).Make({"id"}), "none"},
        {HandmadeBlob().Make({}, 1),
            "Binary serialied data version mismatch received 1, expected -5040482491716271747"},
        {HandmadeBlob().Make({}).substr(0, 8) + "\xFF\xFF\xFF\x7F", "The static data has a part that is too large."},
        {HandmadeBlob().Record(Base).Make({}), "The static data has a record of class 1, which there isn't."},
        {HandmadeBlob().Record(Class{4}).Make({}), "The static data has a record of class 4, which there isn't."},
        {thing(0, 1, 0).Make({"id"}), "The static data names record or text 1, which there isn't."},
        {thing(0, -2, 0).Make({"id"}), "The static data names record or text -2, which there isn't."},
        {(HandmadeBlob().Record(Entity) << 0).Make({}), "The static data names record or text 0, which there isn't."},
        {(thing(0, 1, 0).Record(Entity) << 0).Make({"id"}),
            "The static data has a EntityRef where a ThingRef must be."},
        {HandmadeBlob().Record(Thing).Make({}), cut},
        {(thing(0, 0, 0).Record(Entity) << 0).Make({"id"}),
            "The static data is damaged: There is an entry with the key \"id\" already."},
        {time(253'402'300'800, 0, false), "Timestamp contains invalid values: Seconds=253402300800; Nanos=0"},
        {time(0, -1, false), "Timestamp contains invalid values: Seconds=0; Nanos=-1"},
        {time(1, -1, true), span},
        {time(-1, 1, true), span},
        {time(std::numeric_limits<int64_t>::min(), 0, true), span},
    };
    for (const auto& [blob, error] : cases) EXPECT_EQ(LoadingError(blob), error);
}

// Else a small blob could ask for any amount of memory.
TEST(Blob, UsesNoPartOfItselfTwice) {
    constexpr int32_t Count = 100'000;
    const auto table = [&](std::string_view data) {
        Bytes part(sizeof(int32_t) * (Count + 2), 0); // all begin at the same place
        memcpy(part.data(), &Count, sizeof(Count));
        const int32_t size = data.size();
        memcpy(part.data() + sizeof(int32_t) * (Count + 1), &size, sizeof(size));
        return part + Bytes(data);
    };
    const Bytes none(8, 0), empty = HandmadeBlob().Make({});
    const Bytes version = empty.substr(0, 8);
    const int32_t length = 1'000'000, thing[] = {Thing, 0, -1, -1, -1};
    const Bytes text = Bytes(reinterpret_cast<const char*>(&length), sizeof(length)) + Bytes(length, 'a');
    const Bytes record(reinterpret_cast<const char*>(thing), sizeof(thing));
    EXPECT_EQ(LoadingError(version + none + table(text)), "The static data is cut or damaged.");
    EXPECT_EQ(LoadingError(version + table(record) + none), "The static data is cut or damaged.");

    // The list of each record goes through all records behind it.
    HandmadeBlob lists;
    constexpr int RecordSize = 85;
    for (int behind = 50; behind-- > 0;)
        lists.Record(AllKinds) << 0 << std::array<char, 69>{} << behind * RecordSize / 4 + 1;
    lists << std::array<char, 2000>{};
    EXPECT_EQ(LoadingError(lists.Make({"id"})), "The static data is cut or damaged.");
}

// Records take more memory than bytes in the blob, which compresses to a few kilobytes.
TEST(Blob, IsRefusedWhenItsRecordsWouldFillTheMemory) {
    HandmadeBlob blob;
    for (int i = 0; i < 2'000'000; i++) blob.Record(Entity) << 0;
    EXPECT_EQ(LoadingError(blob.Make({"id"})), "The static data takes too much memory.");
}

TEST(Reference, FindsRecordsByIdAndClass) {
    RecordMap records;
    for (const char* id : {"a", "B", "c"}) records.Add(EntityRefId(id), MakeThing(id));
    const EntityRefId b("b");
    records.Add(b, std::make_unique<AllKindsRef>())->id = b;
    const IReference reference(std::move(records), "");

    String ids;
    for (const Ref<ThingRef> thing : reference.GetAll<ThingRef>()) ids = ids + thing->id.id;
    EXPECT_EQ(ids, "Babc");
    EXPECT_EQ(reference.GetAll<AllKindsRef>().Count(), 1);
    EXPECT_EQ(reference.GetAll<BaseRef>().Count(), 0);

    EXPECT_EQ(reference.Get<ThingRef>(EntityRefId("b")), reference.GetAll<AllKindsRef>()[0]);
    EXPECT_FALSE(reference.Find<AllKindsRef>(EntityRefId("a")));
    EXPECT_FALSE(reference.Find<EntityRef>(EntityRefId("d")));
    const auto errorOf = [&](const char* id) {
        try {
            reference.Get<AllKindsRef>(EntityRefId(id));
        } catch (const Exception& error) {
            return error.Message();
        }
        return String();
    };
    EXPECT_EQ(errorOf("a"), "Failed to get entity `a` of type AllKindsRef. Original exception: "
                            "a(Kvd.Test.ThingRef) is no AllKindsRef.");
    EXPECT_TRUE(errorOf("d").StartsWith("Failed to get entity `d` of type AllKindsRef. Original exception: "));
}

} // namespace Kvd::Test
