#include "Types/Describe.h"

#include <gtest/gtest.h>

namespace Shop {

enum class Status : int8_t { None = -1, Pending = 1, Started = 2, Busy = 3, Completed = 4 };
DESCRIBED(Status)

struct ItemId : Id<ItemId> {
    using Id::Id;
};

struct IPriced {
    virtual ~IPriced() = default;
    virtual int32_t price() const = 0;
    bool isFree() const { return price() == 0; }
};
DESCRIBED(IPriced)

struct IVersioned {
    virtual ~IVersioned() = default;
    int32_t version = 7;
    void Raise() { version++; }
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

template<class T> struct Slot {
    struct Content {
        Ref<T> item;
    };
};
DESCRIBED(Slot<Item>::Content)

class Weapon : public Item, public IPriced, public virtual IVersioned {
public:
    Status status = Status::Started;
    std::optional<float> factor;
    Map<String, int64_t> counts;
    Ref<Item> skin;

    int32_t price() const override { return 12; }
    const String& title() const { return _title; }
    void title(const String& title) { _title = title; }
    int32_t ammo() const { return 30; }
    void Take(int32_t count) { _title = std::to_string(count); }

private:
    String _title;
};
DESCRIBED(Weapon)

DESCRIBE(Status, VALUES(None, Pending, Started, Busy, Completed))
DESCRIBE(IPriced, PROPERTIES(price, isFree) IMMUTABLE(price))
DESCRIBE(IVersioned, FIELDS(version) ACTIONS(Raise))
DESCRIBE(Item, FIELDS(id, name, tags) UNIQUE(id, name))
DESCRIBE(Item::Label, FIELDS(text))
DESCRIBE(Slot<Item>::Content, FIELDS(item))
DESCRIBE(Weapon, BASE(Item) INTERFACES(IPriced, IVersioned) PROPERTIES(title, ammo, status, price)
                     FIELDS(factor, counts, skin) ACTIONS(Take) VOLATILE(ammo))

} // namespace Shop

TEST(Describe, TellsNamesBasesAndMembersInOrder) {
    const Type& type = TypeOf<Shop::Weapon>();
    EXPECT_EQ(type.name, "Weapon");
    EXPECT_EQ(type.fullName, "Shop.Weapon");
    EXPECT_EQ(TypeOf<Shop::Item::Label>().fullName, "Shop.Item+Label");
    EXPECT_EQ(TypeOf<Shop::Slot<Shop::Item>::Content>().fullName, "Shop.Slot<Shop::Item>+Content");
    EXPECT_EQ((TypeOf<Map<String, List<Ref<Shop::Item>>>>().name), "Map<String, List<Ref<Item>>>");

    List<String> names;
    for (const Member& member : type.members)
        names.Add(String(member.name) + (member.Has(Marker::Property) ? "!" : ""));
    EXPECT_EQ(String::Join(" ", names), "title! ammo! status! price! isFree! factor counts skin id name tags version");
    EXPECT_TRUE(type.FindMember("id")->Has(Marker::Unique));
    EXPECT_TRUE(type.FindMember("ammo")->Has(Marker::Volatile));
    EXPECT_TRUE(type.FindMember("price")->Has(Marker::Immutable)) << "as the interface says";
    EXPECT_EQ(type.FindMember("nothing"), nullptr);
    EXPECT_TRUE(type.Is(TypeOf<Shop::IVersioned>()));
    EXPECT_FALSE(TypeOf<Shop::Item>().Is(type));
}

TEST(Describe, ReachesMembersAndActionsOfAnObject) {
    Shop::Weapon weapon;
    const Type& type = TypeOf<Shop::Weapon>();
    const std::pair<const char*, void*> data[] = {
        {"factor", &weapon.factor}, {"name", &weapon.name}, {"version", &weapon.version}, {"title", nullptr}};
    for (const auto& [name, place] : data) EXPECT_EQ(type.FindMember(name)->Find(&weapon), place) << name;

    const Member& title = *type.FindMember("title");
    const String text = "Bow";
    title.Set(&weapon, &text);
    EXPECT_EQ(MemberValue(title, &weapon).Get(), &weapon.title());
    EXPECT_EQ(weapon.title(), "Bow");
    EXPECT_EQ(*static_cast<const int32_t*>(MemberValue(*type.FindMember("ammo"), &weapon).Get()), 30);
    EXPECT_FALSE(*static_cast<const bool*>(MemberValue(*type.FindMember("isFree"), &weapon).Get()));
    EXPECT_FALSE(type.FindMember("ammo")->CanBeSet());

    const int32_t count = 5;
    EXPECT_TRUE(type.FindAction("Take")->argument() == TypeOf<int32_t>());
    type.FindAction("Take")->Call(&weapon, &count);
    EXPECT_EQ(weapon.title(), "5");
    type.FindAction("Raise")->Call(&weapon);
    EXPECT_EQ(weapon.version, 8);
}

TEST(Describe, FindsTheExactClassAndCastsToItsBases) {
    const Type* type = FindType("Weapon");
    ASSERT_TRUE(type && *type == TypeOf<Shop::Weapon>());
    EXPECT_EQ(type, FindType("Shop.Weapon"));
    EXPECT_EQ(FindType("Shop.Nothing"), nullptr);

    const OwnedValue made = type->Create();
    const auto* priced = static_cast<Shop::IPriced*>(type->Cast(made.get(), TypeOf<Shop::IPriced>()));
    EXPECT_EQ(priced->price(), 12);
    EXPECT_TRUE(TypeOf(*priced) == *type);
    EXPECT_EQ(static_cast<Shop::IVersioned*>(type->Cast(made.get(), TypeOf<Shop::IVersioned>()))->version, 7);
    EXPECT_EQ(type->Cast(made.get(), TypeOf<Shop::Item::Label>()), nullptr);
    EXPECT_THROW(TypeOf<Shop::IPriced>().Create(), InvalidOperationException);
}

TEST(Describe, NamesEnumerationValues) {
    const Type& type = TypeOf<Shop::Status>();
    const std::pair<int64_t, const char*> names[] = {
        {-1, "None"}, {2, "Started"}, {3, "Busy"}, {5, "Pending, Completed"}, {7, "Busy, Completed"}, {9, "9"}};
    for (const auto& [value, name] : names) EXPECT_EQ(type.NameOf(value), name);
    EXPECT_EQ(type.values.back().name, "None") << "as an unsigned number the largest";
    EXPECT_EQ(type.ValueOf("Completed"), 4);
    EXPECT_EQ(type.ValueOf("completed"), std::nullopt);
}

TEST(Describe, WorksOnContainersAndHolders) {
    Map<String, int64_t> map = {{"removed", 1}, {"b", 2}};
    map.Remove("removed");
    const Type& mapType = TypeOf<Map<String, int64_t>>();
    String key = "a";
    *static_cast<int64_t*>(mapType.container->add(&map, &key)) = 9;
    EXPECT_EQ(map.Get("a"), 9);
    key = "a";
    EXPECT_THROW(mapType.container->add(&map, &key), ArgumentException);
    String all;
    for (ItemWalk item(mapType, &map); item.Next();)
        all =
            all + *static_cast<const String*>(item.Key()) + std::to_string(*static_cast<const int64_t*>(item.Value()));
    EXPECT_EQ(all, "a9b2");
    mapType.Clear(&map);
    EXPECT_EQ(map, nullptr);
    EXPECT_FALSE(ItemWalk(mapType, &map).Next());

    std::unique_ptr<Shop::IPriced> owner;
    const Type& ownerType = TypeOf<std::unique_ptr<Shop::IPriced>>();
    void* weapon = ownerType.Make(&owner, TypeOf<Shop::Weapon>());
    EXPECT_EQ(owner->price(), 12);
    EXPECT_EQ(ownerType.element().Exact(ownerType.holder->get(&owner)).object, weapon);
    Ref<Shop::Item> link;
    TypeOf<Ref<Shop::Item>>().Refer(&link, weapon);
    EXPECT_EQ(link, static_cast<Shop::Weapon*>(weapon));

    std::optional<float> optional;
    *static_cast<float*>(TypeOf<std::optional<float>>().Make(&optional, TypeOf<float>())) = 2;
    EXPECT_EQ(optional, 2);
}

TEST(Describe, EveryTypeOfTheProgramCanBeAskedFor) {
    // A marker for a member that is not there, or two types of one full name, show here. Tests may have types of their
    // own under any name.
    Set<String> names;
    for (const Type* type : AllTypes())
        EXPECT_TRUE(type->fullName.StartsWith("(anonymous") || names.Add(type->fullName)) << type->fullName.View();
}

TEST(Ref, NeverCrashes) {
    const Ref<Shop::Item> none;
    EXPECT_THROW((void)none->name, NullReferenceException);
    const Shop::Weapon weapon;
    const Ref<Shop::Item> item = &weapon;
    EXPECT_EQ(item.As<Shop::Weapon>(), Ref<Shop::Weapon>(&weapon));
    EXPECT_FALSE(none.As<Shop::Weapon>());
}
