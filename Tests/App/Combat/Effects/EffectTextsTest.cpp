#include "App/Combat/Effects/EffectTest.h"
#include "Settings/PersistentSettings.h"

#include <random>

// What a player reads about an ability, a perk, a talent or a house rule is true: in a match its effect is measured,
// and must give the numbers of the text.
namespace {

// The same numbers each time.
struct SeededRandom final : RandomHelper {
    float GetRange(float min, float max) override { return std::lerp(min, max, Value()); }
    float Value() override { return std::uniform_real_distribution<float>()(engine); }
    std::mt19937 engine;
};

const Effects& AllEffects() {
    static const Effects effects = [] {
        Effects all;
        for (const auto get : {ValueEffects, ShotEffects, HealthEffects, ElementEffects, SkillEffects, RoomEffects})
            std::ranges::copy(get(), std::back_inserter(all));
        return all;
    }();
    return effects;
}

struct EffectTextsTest : EffectTest {
    // The text with its numbers, and with # in their places.
    static std::pair<std::string, Numbers> Read(const Promise& promise) {
        const String filled = Common::ModifiersHelper::GenerateDescription(promise.text, *promise.modifiers);
        std::string pattern;
        Numbers numbers;
        const std::string text(filled.View());
        for (size_t at = 0; at < text.size();) {
            char* end = nullptr;
            const float number = std::strtof(text.c_str() + at, &end);
            size_t size = end - (text.c_str() + at);
            if (size > 0 && end[-1] == '.') size--;
            if (std::isdigit(text[at]) || (text[at] == '-' && std::isdigit(text[at + 1]))) {
                pattern += '#';
                numbers.push_back(number);
                at += size;
            } else {
                pattern += text[at++];
            }
        }
        return {pattern, numbers};
    }

    static String TextId(const String& id) { return id; }
    static String TextId(const LocalizedStringId& id) { return id.id; }

    template<class Record, class GetModifiers, class GetTexts>
    void Collect(std::vector<Promise>& promises, GetModifiers getModifiers, GetTexts getTexts) {
        const auto texts = game->GetRootScope().Resolve<ILocalization>();
        for (const Ref<Record> record : reference->GetAll<Record>())
            if (const List<Ref<ModifierRef>>& modifiers = getModifiers(*record); !modifiers.IsEmpty())
                for (const String& id : getTexts(*record))
                    if (!id.IsNullOrEmpty())
                        promises.push_back(
                            {record->id.id, texts->GetString(id), &modifiers, record.template As<AbilityLevelRef>()});
    }
    std::vector<Promise> GetPromises() {
        using namespace Kvd::Features;
        std::vector<Promise> promises;
        const auto modifiers = [](const auto& record) -> const auto& { return record.modifiers; };
        const auto modifierRefs = [](const auto& record) -> const auto& { return record.modifierRefs; };
        const auto description = [](const auto& record) { return std::vector<String>{TextId(record.lidDescription)}; };
        Collect<AbilityLevelRef>(
            promises, modifiers, [](const auto& level) { return std::vector<String>{TextId(level.description)}; });
        Collect<EquipmentPerkRef>(
            promises, modifiers, [](const auto& perk) { return std::vector<String>{TextId(perk.descriptionLid)}; });
        Collect<EquipmentSetBonusRef>(promises, modifierRefs, description);
        Collect<HeroTalentRef>(promises, modifiers, description);
        Collect<PlayerTalentRef>(promises, modifiers, description);
        Collect<MutatorRef>(promises, modifiers, description);
        Collect<WeaponPerkRef>(promises, modifiers, description);
        Collect<HeroPerkRef>(promises, modifierRefs, [](const auto& perk) {
            return std::vector<String>(perk.lidDescriptions.begin(), perk.lidDescriptions.end());
        });
        return promises;
    }

    // A room of its own for each measurement, with a hero who can't die.
    void Prepare(const Promise& promise, const Effect& effect) {
        this->promise = &promise;
        frameTime = 0.05;
        for (auto* player : application.FindComponents<Roomfall::ScriptedPlayer>()) player->Object().Destroy();
        Enter(Format("map=map_test,weapon={0},hero={1}", effect.weapon, effect.hero));
        SetHeroHealth(1);
        Room().singleton.services().random = std::make_shared<SeededRandom>();
        // It would follow guests.
        Room().singleton.services().Resolve<Kvd::Ibo::UI::Root::IPersistentSettings>()->aimAssistance().value(false);
        log = Room().singleton.currentEventLog = std::make_shared<Kvd::DamageLogRecorder::DamageEventLog>();
        target = fireHold = {};
        hasLightning = false;
        Match().Get<MiscParamsComponent>().recoilMultiplier = 0;
        for (const ModifiersEntity modifier : Room().modifiers.GetGroup<AllOf<ModifierComponent>>())
            Gameplay::RemoveModifier(modifier); // those of the weapon
        countsCriticals = effect.text.find("ritical") != effect.text.npos;
        if (!countsCriticals) Gameplay::CreateModifierEntity(Room().modifiers, NoCriticals(), Hero());
        Play(0.2);
    }
    static Ref<ModifierRef> NoCriticals() {
        static ModifierRef record;
        record.triggerEffectType = TriggerEffectType::Permanent;
        record.buffType = BuffType::WeaponCritChange;
        record.buffParam1 = -100;
        return &record;
    }
};

bool AreNear(const Numbers& measured, const Numbers& expected, float tolerance) {
    return std::ranges::equal(measured, expected,
        [&](float one, float other) { return std::abs(one - other) <= std::abs(other) * tolerance; });
}

// Each takes a part of the table.
struct EffectTextsPartTest : EffectTextsTest, testing::WithParamInterface<size_t> {
    static constexpr size_t Parts = 8;
};

TEST_P(EffectTextsPartTest, SayWhatHappens) {
    std::set<std::tuple<std::string, Numbers, BuffType>> measured; // many perks are alike
    for (const Promise& promise : GetPromises()) {
        const auto [text, numbers] = Read(promise);
        const auto effect = std::ranges::find(AllEffects(), text, &Effect::text);
        if (effect == AllEffects().end() || (effect - AllEffects().begin()) % Parts != GetParam() ||
            !measured.emplace(text, numbers, (*promise.modifiers)[0]->buffType).second)
            continue;
        SCOPED_TRACE(std::string(promise.id.View()) + ": " + text);
        Prepare(promise, *effect);
        Numbers result;
        EXPECT_NO_THROW(result = effect->measure(*this));
        // A text without numbers is true or not.
        EXPECT_TRUE(AreNear(result, numbers.empty() ? Numbers{1} : numbers, effect->tolerance))
            << "Measured: " << testing::PrintToString(result) << ", promised: " << testing::PrintToString(numbers);
    }
}
INSTANTIATE_TEST_SUITE_P(, EffectTextsPartTest, testing::Range<size_t>(0, EffectTextsPartTest::Parts));

TEST_F(EffectTextsTest, EachIsMeasured) {
    for (const Promise& promise : GetPromises()) {
        const std::string text = Read(promise).first;
        // Counts in the hero's attack before the match begins, as the numbers of his equipment do.
        if (text == "Attack +#") continue;
        if (std::ranges::none_of(AllEffects(), [&](const Effect& effect) { return text == effect.text; }))
            ADD_FAILURE() << "The effect of " << promise.id.View() << " is not measured: " << text;
    }
}

} // namespace
