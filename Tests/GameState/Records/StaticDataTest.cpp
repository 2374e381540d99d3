#include "Files/Digest.h"
#include "Records/GameConfig.h"
#include "Reference/RecordClasses.h"
#include "Reference/Reference.h"
#include "SampleData/RandomRecords.h"

#include <gtest/gtest.h>

#include <random>

// The sanitizers tell of all memory that is taken.
extern "C" __attribute__((weak)) int __sanitizer_install_malloc_and_free_hooks(
    void (*onMalloc)(const volatile void*, size_t), void (*onFree)(const volatile void*));

namespace Kvd::Test {

using Reference::RecordClasses;

namespace {

constexpr int32_t OfEachClass = 539;

std::atomic<size_t> largestMemory = 0;

Bytes Rewrite(std::string_view blob) {
    MemorySource source(blob);
    String id;
    const Reference::RecordMap records = Reference::ReadBlob(source, id);
    std::vector<const EntityRef*> links;
    for (const auto& [recordId, record] : records) links.push_back(record.get());
    return Reference::WriteBlob(links);
}

} // namespace

constexpr const char* FormatHasChanged =
    "The format has changed: give FormatVersion in BlobFormat.h another number, and "
    "write here what holds now.";

// The numbers of classes and the order of members are part of the format: other programs write such data, too.
TEST(StaticData, KeepsTheNumbersOfClassesAndTheOrderOfMembers) {
    const std::vector<Reference::RecordClass>& classes = RecordClasses();
    ASSERT_EQ(classes.size(), 559u) << FormatHasChanged;
    for (const auto& [index, name] : {std::pair(12, "AdPlacementRef"), std::pair(13, "AddCoinsEffectRef"),
             std::pair(145, "EntityRef"), std::pair(256, "HeroLevelRef"), std::pair(558, "XMediatorRef")})
        EXPECT_EQ(classes[index].type->name, name);

    const auto membersOf = [&](const char* name) {
        std::vector<std::string_view> names;
        for (const auto& own : classes)
            if (own.type->name == name)
                for (const Member* member : own.members) names.push_back(member->name);
        return names;
    };
    EXPECT_EQ(
        membersOf("AbilitiesDropItemRef"), (std::vector<std::string_view>{"id", "abilityTagRef", "dropItemPrefabPath",
                                               "hideVisuals", "lootTakeSFX", "saveRule", "velocityMultiplier"}));
    const auto config = membersOf("GameConfigRef");
    EXPECT_EQ(config[1], "CurrencyForAdsConfigRef");
    EXPECT_EQ(config[13], "bankTarnhillBuyTimeoutMils");
    EXPECT_EQ(config[14], "bankPendingTimeOut");
}

// A record class or member that is added, renamed or retyped changes the format.
TEST(StaticData, KeepsEveryClassAndMember) {
    std::string layout;
    for (const Reference::RecordClass& stored : RecordClasses()) {
        layout.append(stored.type->name).append("\n");
        for (const Member* member : stored.members)
            layout.append(member->name).append(":").append(member->type().name).append("\n");
    }
    EXPECT_EQ(Md5::Of(layout), "553784103b83416e6dd07cc4d515cde5") << FormatHasChanged;
}

TEST(StaticData, HoldsRecordsOfEveryClass) {
    const Bytes blob = RandomBlob(OfEachClass, 1);
    EXPECT_EQ(Rewrite(blob), blob);
}

TEST(StaticData, DamageIsAnErrorAndNothingWorse) {
    const Bytes whole = RandomBlob(OfEachClass / 4, 2);
    std::minstd_rand random(3);
    const auto below = [&](size_t end) { return std::uniform_int_distribution<size_t>(0, end - 1)(random); };
    if (__sanitizer_install_malloc_and_free_hooks)
        __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t size) {
            largestMemory = std::max<size_t>(largestMemory, size);
        }, [](const volatile void*) {});
    int refused = 0;
    for (int i = 0; i < 2000; i++) {
        Bytes damaged = whole.substr(0, i % 4 ? whole.size() : below(whole.size()));
        for (size_t flips = i % 4 ? 1 + below(3) : 0; flips > 0; flips--)
            damaged[below(damaged.size())] = static_cast<char>(below(2) ? 0xFF : below(256));
        try {
            Rewrite(damaged);
        } catch (const InvalidDataException&) {
            refused++;
        }
    }
    EXPECT_GT(refused, 1000);
    EXPECT_LT(largestMemory, 2u << 20) << "taken for a blob of " << whole.size();
}

} // namespace Kvd::Test
