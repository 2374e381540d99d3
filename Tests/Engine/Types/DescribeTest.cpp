#include "Types/Describe.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace Shop {

enum class Status : uint8_t { Pending = 1, Started = 2, Completed = 4 };
DESCRIBED(Status)

struct ItemId : Id<ItemId> {
    using Id::Id;
};

struct IPriced {
    virtual ~IPriced() = default;
    virtual int32_t Price() const = 0;
};
DESCRIBED(IPriced)

struct IVersioned {
    virtual ~IVersioned() = default;
    int32_t version = 7;
};
DESCRIBED(IVersioned)

struct Item {
    virtual ~Item() = default;

    ItemId id;
    String name;
    List<String> tags;

    struct Label {
        String text;
    };
};
DESCRIBED(Item)
DESCRIBED(Item::Label)

class Weapon : public Item, public IPriced, public virtual IVersioned {
public:
    Status status = Status::Started;
    std::optional<float> factor;
    Map<String, int64_t> counts;
    Ref<Item> skin;

    int32_t Price() const override { return 12; }
    const String& title() const { return _title; }
    void title(const String& title) { _title = title; }
    int32_t ammo() const { return 30; }
    void Reload() { _title = "reloaded"; }
    void Take(int32_t count) { _title = std::to_string(count); }

private:
    String _title;
};
DESCRIBED(Weapon)

DESCRIBE(Status, VALUES(Pending, Started, Completed))
DESCRIBE(IPriced)
DESCRIBE(IVersioned, FIELDS(version))
DESCRIBE(Item, FIELDS(id, name, tags) UNIQUE(id, name))
DESCRIBE(Item::Label, FIELDS(text))
DESCRIBE(Weapon, BASE(Item) INTERFACES(IPriced, IVersioned) PROPERTIES(title, ammo, status) FIELDS(factor, counts, skin)
                     ACTIONS(Reload, Take) VOLATILE(ammo))

} // namespace Shop

TEST(Describe, TellsNamesBasesAndMembersInOrder) {
    const Type& type = TypeOf<Shop::Weapon>();
    EXPECT_EQ(type.name, "Weapon");
    EXPECT_EQ(type.fullName, "Shop.Weapon");
    EXPECT_EQ(TypeOf<Shop::Item::Label>().fullName, "Shop.Item+Label");
    EXPECT_EQ((TypeOf<Map<String, List<Ref<Shop::Item>>>>().name), "Map<List<Ref<Item>>>");

    List<String> names;
    for (const Member& member : type.members) names.Add(member.name + (member.Has(Marker::Property) ? "!" : ""));
    EXPECT_EQ(String::Join(" ", names), "title! ammo! status! factor counts skin");
    EXPECT_TRUE(type.FindMember("id")->Has(Marker::Unique));
    EXPECT_TRUE(type.FindMember("ammo")->Has(Marker::Volatile));
    EXPECT_EQ(type.FindMember("nothing"), nullptr);
    EXPECT_TRUE(type.Is(TypeOf<Shop::IVersioned>()));
    EXPECT_FALSE(TypeOf<Shop::Item>().Is(type));
}

TEST(Describe, ReachesMembersAndActionsOfAnObject) {
    Shop::Weapon weapon;
    weapon.factor = 1.5f;
    const Type& type = TypeOf<Shop::Weapon>();
    EXPECT_EQ(
        static_cast<char*>(static_cast<void*>(&weapon)) + type.FindMember("factor")->offset, (char*)&weapon.factor);

    const Member& title = *type.FindMember("title");
    const String text = "Bow";
    title.set(&weapon, &text);
    EXPECT_EQ(*static_cast<const String*>(title.get(&weapon, nullptr)), "Bow");
    int32_t buffer = 0;
    EXPECT_EQ(*static_cast<const int32_t*>(type.FindMember("ammo")->get(&weapon, &buffer)), 30);
    EXPECT_EQ(type.FindMember("ammo")->set, nullptr);

    const int32_t count = 5;
    EXPECT_TRUE(type.actions[1].argument() == TypeOf<int32_t>());
    type.actions[1].call(&weapon, &count);
    EXPECT_EQ(weapon.title(), "5");
    type.actions[0].call(&weapon, nullptr);
    EXPECT_EQ(weapon.title(), "reloaded");
}

TEST(Describe, FindsTheExactClassAndCastsToItsBases) {
    const Type* type = FindType("Weapon");
    ASSERT_TRUE(type && *type == TypeOf<Shop::Weapon>());
    EXPECT_EQ(type, FindType("Shop.Weapon"));
    EXPECT_EQ(FindType("Shop.Nothing"), nullptr);

    void* made = type->Create();
    const auto* priced = static_cast<Shop::IPriced*>(type->Cast(made, TypeOf<Shop::IPriced>()));
    EXPECT_EQ(priced->Price(), 12);
    EXPECT_TRUE(TypeOf(*priced) == *type);
    EXPECT_EQ(static_cast<Shop::IVersioned*>(type->Cast(made, TypeOf<Shop::IVersioned>()))->version, 7);
    EXPECT_EQ(type->bases[0].offset, 0);
    EXPECT_GT(type->bases[1].offset, 0);
    EXPECT_EQ(type->bases[2].offset, -1);
    type->Delete(made);
    EXPECT_THROW(TypeOf<Shop::IPriced>().Create(), InvalidOperationException);
}

TEST(Describe, NamesEnumerationValues) {
    const Type& type = TypeOf<Shop::Status>();
    EXPECT_EQ(type.NameOf(2), "Started");
    EXPECT_EQ(type.NameOf(5), "Pending, Completed");
    EXPECT_EQ(type.NameOf(9), "9");
    EXPECT_EQ(type.ValueOf("Completed"), 4);
    EXPECT_EQ(type.ValueOf("completed"), std::nullopt);
}

TEST(Describe, WorksOnContainersAndHolders) {
    Map<String, int64_t> map = nullptr;
    const ContainerOperations& operations = *TypeOf<Map<String, int64_t>>().container;
    EXPECT_EQ(operations.count(&map), -1);
    operations.reset(&map, false);
    String key = "a";
    *static_cast<int64_t*>(operations.add(&map, &key)) = 9;
    EXPECT_EQ(map.Get("a"), 9);
    key = "a";
    EXPECT_THROW(operations.add(&map, &key), ArgumentException);
    int64_t sum = 0;
    operations.each(&map, &sum, [](void* context, const void*, const void* value) {
        *static_cast<int64_t*>(context) += *static_cast<const int64_t*>(value);
    });
    EXPECT_EQ(sum, 9);

    std::unique_ptr<Shop::Item> owner;
    const Type& type = TypeOf<std::unique_ptr<Shop::Item>>();
    type.holder->hold(&owner, TypeOf<Shop::Item>().Create());
    EXPECT_EQ(type.holder->get(&owner), owner.get());

    std::optional<float> optional;
    *static_cast<float*>(TypeOf<std::optional<float>>().holder->make(&optional)) = 2;
    EXPECT_EQ(optional, 2);
}

TEST(Describe, EveryTypeOfTheProgramCanBeAskedFor) {
    // A marker for a member that is not there, or two types of one full name, show here.
    Set<String> names;
    for (const Type* type : AllTypes()) EXPECT_TRUE(names.Add(type->fullName)) << type->fullName.View();
}

TEST(Ref, NeverCrashes) {
    const Ref<Shop::Item> none;
    EXPECT_THROW((void)none->name, NullReferenceException);
    const Shop::Weapon weapon;
    const Ref<Shop::Item> item = &weapon;
    EXPECT_EQ(item.As<Shop::Weapon>(), Ref<Shop::Weapon>(&weapon));
    EXPECT_FALSE(none.As<Shop::Weapon>());
}
