#include "Mvvm/BoundValue.h"
#include "Mvvm/Command.h"
#include "Streams/DescribeStreams.h"

#include <gtest/gtest.h>

namespace Kvd::Mvvm {

struct Stats {
    int32_t health = 0, attack = 0;

    friend bool operator==(const Stats&, const Stats&) = default;
};
DESCRIBED(Stats)

struct SkinRecord {
    String icon;
};
DESCRIBED(SkinRecord)

struct Lamp {
    const ReactiveProperty<int32_t>& light() const {
        reads++;
        return _light;
    }

    ReactiveProperty<int32_t> _light{3};
    mutable int32_t reads = 0;
};
DESCRIBED(Lamp)
DESCRIBE(Lamp, PROPERTIES(light))

// The interface says what views see; the class says nothing about itself.
class IHeroViewModel : public IVersioned {
public:
    virtual String name() const = 0;
    virtual void name(const String& name) = 0;
    virtual Stats stats() const = 0;
    virtual void stats(const Stats& stats) = 0;
    virtual std::shared_ptr<IHeroViewModel> rival() const = 0;
    virtual Ref<SkinRecord> skin() const = 0;
    virtual int32_t id() const = 0;
    virtual bool isHighlighted() const = 0;
    virtual int32_t Upgrade() = 0;
    virtual void Buy(int32_t count) = 0;
};
DESCRIBED(IHeroViewModel)

DESCRIBE(Stats, FIELDS(health, attack))
DESCRIBE(SkinRecord, FIELDS(icon))
DESCRIBE(IHeroViewModel, BASE(IVersioned) PROPERTIES(name, stats, rival, skin, id, isHighlighted) IMMUTABLE(id, rival)
                             VOLATILE(isHighlighted) ACTIONS(Upgrade, Buy))

namespace {

struct HeroViewModel : IHeroViewModel {
    explicit HeroViewModel(String name, int32_t id = 0) : _name(std::move(name)), _id(id) {}

    int32_t version() const override { return _version; }
    String name() const override {
        reads++;
        if (_name == "broken") throw InvalidOperationException("no name");
        return _name;
    }
    void name(const String& name) override {
        _name = name;
        _version++;
    }
    Stats stats() const override { return _stats; }
    void stats(const Stats& stats) override { _stats = stats; }
    std::shared_ptr<IHeroViewModel> rival() const override { return _rival; }
    Ref<SkinRecord> skin() const override { return _skin; }
    int32_t id() const override { return _id; }
    bool isHighlighted() const override { return _isHighlighted; }
    int32_t Upgrade() override { return ++_stats.attack; }
    void Buy(int32_t count) override { _stats.health += count; }

    mutable int reads = 0;
    String _name;
    int32_t _id, _version = 0;
    Stats _stats;
    std::shared_ptr<IHeroViewModel> _rival;
    Ref<SkinRecord> _skin;
    bool _isHighlighted = false;
};

BindingSource Source(std::shared_ptr<IHeroViewModel> hero) { return hero; }
const BindingPath& Path(const String& path) { return BindingPath::Find(TypeOf<IHeroViewModel>(), path); }
template<class T> T Read(const BindingSource& source, const String& path) {
    Any value;
    Path(path).Read(source, value);
    return value.Get<T>();
}

} // namespace

TEST(BindingPath, ReadsAndWritesMembersOfMembers) {
    const auto hero = std::make_shared<HeroViewModel>("Ann");
    const SkinRecord skin = {"red"};
    hero->_rival = std::make_shared<HeroViewModel>("Ben");
    hero->_skin = &skin;
    const BindingSource source = Source(hero);

    EXPECT_EQ(Read<String>(source, "rival.name"), "Ben");
    EXPECT_EQ(Read<String>(source, "skin.icon"), "red");
    EXPECT_EQ(Read<std::shared_ptr<IHeroViewModel>>(source, ""), hero);

    hero->_stats = {5, 6};
    Path("stats.attack").Write(source, 9);
    EXPECT_EQ(hero->_stats, Stats(5, 9));

    Path("rival.name").Write(source, String("Cid")); // the rival itself can't be set
    EXPECT_EQ(hero->_rival->name(), "Cid");
    EXPECT_FALSE(Path("skin.icon").canWrite()); // records are read only
    EXPECT_THROW(Path("skin.icon").Write(source, "blue"), InvalidOperationException);
    EXPECT_THROW(Path("name").Write(source, 5), InvalidCastException);
    Any value;
    EXPECT_THROW(Path("rival.rival.name").Read(source, value), ArgumentNullException);
    EXPECT_THROW(Path("name").Read({}, value), ArgumentNullException);
    EXPECT_THROW(Path("rival.age"), KeyNotFoundException);
    EXPECT_THROW(Path("name."), KeyNotFoundException);
    String endless = "rival";
    for (int i = 0; i < 6; i++) endless = endless + "." + endless;
    EXPECT_THROW(Path(endless), ArgumentException);
}

TEST(BindingPath, ActionsAreCalledOnWhoeverIsThereThen) {
    const auto hero = std::make_shared<HeroViewModel>("Ann"), first = std::make_shared<HeroViewModel>("Ben"),
               second = std::make_shared<HeroViewModel>("Cid");
    const auto upgrade = Read<ActionValue>(Source(hero), "rival.Upgrade");
    EXPECT_EQ(upgrade, Read<ActionValue>(Source(hero), "rival.Upgrade"));
    EXPECT_NE(upgrade, Read<ActionValue>(Source(first), "rival.Upgrade"));

    hero->_rival = first;
    upgrade.Invoke();
    hero->_rival = second;
    CommandValue(upgrade).Execute();
    EXPECT_EQ(first->_stats.attack, 1);
    EXPECT_EQ(second->_stats.attack, 1);

    const auto buy = Read<ActionValue>(Source(hero), "Buy");
    buy.Invoke(3);
    EXPECT_EQ(hero->_stats.health, 3);
    EXPECT_THROW(buy.Invoke(), ArgumentException);
    EXPECT_THROW(buy.Invoke(String("3")), ArgumentException);
    EXPECT_THROW(ActionValue().Invoke(), NullReferenceException);
}

TEST(BoundValue, ReadsAReactivePropertyWhenItTells) {
    const auto lamp = std::make_shared<Lamp>();
    BoundValue light(lamp, BindingPath::Find(TypeOf<Lamp>(), "light"));
    EXPECT_TRUE(light.Update());
    const int32_t reads = lamp->reads;
    EXPECT_FALSE(light.Update());
    EXPECT_EQ(lamp->reads, reads);
    lamp->_light.value(5);
    EXPECT_TRUE(light.Update());
    EXPECT_EQ(light.value(), 5);
    light.Write(7);
    EXPECT_EQ(lamp->_light.value(), 7);
    EXPECT_FALSE(light.Update());
}

TEST(BoundValue, ReadsOnlyWhatMayHaveChanged) {
    const auto hero = std::make_shared<HeroViewModel>("Ann", 7);
    const BindingSource source = Source(hero);
    BoundValue name(source, Path("name")), id(source, Path("id")), highlight(source, Path("isHighlighted"));
    EXPECT_TRUE(name.Update());
    EXPECT_TRUE(id.Update());
    EXPECT_TRUE(highlight.Update());
    EXPECT_FALSE(name.Update() || id.Update() || highlight.Update());
    EXPECT_EQ(hero->reads, 1);

    hero->_isHighlighted = true;
    hero->_id = 8;
    EXPECT_TRUE(highlight.Update());
    hero->_version++; // the name is the same
    EXPECT_FALSE(name.Update() || id.Update());
    EXPECT_EQ(hero->reads, 2);

    hero->name("broken");
    EXPECT_THROW(name.Update(), InvalidOperationException);
    EXPECT_FALSE(name.Update()); // told once
    EXPECT_EQ(name.value(), "Ann");
    hero->name("Eve");
    EXPECT_TRUE(name.Update());
    EXPECT_EQ(name.value(), "Eve");

    BoundValue rival(source, Path("rival.id"));
    EXPECT_THROW(rival.Update(), ArgumentNullException);
    EXPECT_FALSE(rival.Update());
    hero->_rival = std::make_shared<HeroViewModel>("Ben", 9);
    hero->_version++;
    EXPECT_TRUE(rival.Update()) << "what never changes was not there yet";
    hero->_rival = nullptr;
    hero->_version++;
    EXPECT_FALSE(rival.Update());
}

TEST(BoundValue, ImmutableIsOnlyWhatIsSoToTheEnd) {
    EXPECT_TRUE(Path("rival.id").isImmutable());
    EXPECT_FALSE(Path("rival.name").isImmutable());
    EXPECT_TRUE(Path("rival.isHighlighted").isVolatile());
    EXPECT_TRUE(Path("rival.Upgrade").isImmutable());
}

TEST(Command, ChecksAgainOnlyWhenAVersionHasChanged) {
    int version = 0, checks = 0, runs = 0;
    bool canExecute = true;
    const auto check = [&] {
        checks++;
        return canExecute;
    };
    const auto cached = std::make_shared<Command>([&] { runs++; }, check, Versioned::Create([&] { return version; }));
    const auto plain = std::make_shared<Command>([&] { runs++; }, check);
    const CommandValue value = std::static_pointer_cast<ICommand>(cached);
    EXPECT_TRUE(value.CanExecute() && value.CanExecute());
    EXPECT_EQ(checks, 1);
    canExecute = false;
    EXPECT_TRUE(value.CanExecute());
    EXPECT_FALSE(plain->CanExecute());
    version++;
    EXPECT_FALSE(value.CanExecute());
    value.Execute();
    EXPECT_EQ(runs, 1);

    EXPECT_EQ(value, CommandValue(std::static_pointer_cast<ICommand>(cached)));
    EXPECT_EQ(CommandValue(std::shared_ptr<ICommand>()), CommandValue()); // none is no command at all
    EXPECT_FALSE(CommandValue().CanExecute());
}

} // namespace Kvd::Mvvm
