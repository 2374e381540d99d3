#include "Current/GameState.h"

#include "Json/Converters.h"
#include "Json/JSONCodec.h"
#include "Records/Currencies.h"
#include "Records/Heroes.h"
#include "Reference/EntityRefConverter.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

using namespace JSON;

struct SavedState : testing::Test {
    SavedState() {
        Reference::RecordMap records;
        auto add = [&]<class T>(std::unique_ptr<T> record, const char* id) {
            record->id = EntityRefId(id);
            const T* added = record.get();
            records.Add(EntityRefId(id), std::move(record));
            return Ref<T>(added);
        };
        hero = add(std::make_unique<HeroRef>(), "hero_scout");
        currency = add(std::make_unique<CurrencyRef>(), "gold");
        const auto reference = std::make_shared<IReference>(std::move(records), "");
        codec = std::make_unique<JSONCodec>(
            JSONOptions{.converters = {std::make_shared<DateTimeUtcAsUnixTimeMillisecondsConverter>(),
                            std::make_shared<DecimalConverter>(), std::make_shared<EntityRefConverter>(reference)}});
    }

    Ref<HeroRef> hero;
    Ref<CurrencyRef> currency;
    std::unique_ptr<JSONCodec> codec;
};

} // namespace

TEST_F(SavedState, ComesBackFromItsText) {
    GameState state = GameState::Create(DateTime(2024, 5, 1));
    const auto row = std::make_shared<HeroState>();
    row->heroRef = hero;
    state.heroStateTable.items.Add(HeroId(3), row);
    const std::string text = codec->Encode(state);
    const GameState read = codec->Decode<GameState>(text);
    EXPECT_EQ(codec->Encode(read), text);
    EXPECT_EQ(read.creationTime, state.creationTime);
    EXPECT_EQ(read.heroStateTable.items.Get(HeroId(3))->heroRef, hero);
}

TEST_F(SavedState, LinksLeadToRecordsOfTheirClass) {
    EXPECT_EQ(codec->Decode<Ref<InventoryRef>>("\"gold\""), Ref<InventoryRef>(currency));
    EXPECT_EQ(codec->Decode<Ref<HeroRef>>("null"), nullptr);
    EXPECT_THROW(codec->Decode<Ref<HeroRef>>("\"gold\""), InvalidCastException);
    EXPECT_THROW(codec->Decode<Ref<HeroRef>>("\"silver\""), Exception);
}

} // namespace Kvd::Test
