#include "Audio/SoundRecipe.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Models/Model.h"
#include "Records/Abilities.h"
#include "Records/Armory.h"
#include "Records/BotAttacks.h"
#include "Records/Bots.h"
#include "Records/Campaign.h"
#include "Records/Challenges.h"
#include "Records/Conditions.h"
#include "Records/CounterTasks.h"
#include "Records/DailyBonus.h"
#include "Records/Damage.h"
#include "Records/Drops.h"
#include "Records/Equipment.h"
#include "Records/GameConfig.h"
#include "Records/GameplayConfig.h"
#include "Records/Heroes.h"
#include "Records/Maps.h"
#include "Records/Modifiers.h"
#include "Records/Player.h"
#include "Records/Prices.h"
#include "Records/Quests.h"
#include "Records/RandomDrops.h"
#include "Records/RegionConditions.h"
#include "Records/Rooms.h"
#include "Records/Scenarios.h"
#include "Records/Skills.h"
#include "Records/Store.h"
#include "Records/Talents.h"
#include "Records/Tasks.h"
#include "Records/Tutorials.h"
#include "Records/Weapons.h"
#include "Reference/Reference.h"
#include "Scene/Application.h"
#include "Scene/BlockLibrary.h"
#include "Text/Authored.h"
#include "Types/DescribeValues.h"

#include <gtest/gtest.h>

#include <regex>
#include <set>

// What the authored data must hold to, so that a slip shows here and not in the game.

namespace {

const IReference& BuiltIn() {
    static const std::shared_ptr<IReference> reference = IReference::CreateFromCompressedStream(
        std::make_unique<FileSource>(Folders::FindContent() + "/StaticData.dfl"));
    return *reference;
}

std::string_view Name(Ref<EntityRef> record) { return record->id.id.View(); }

template<class T> const List<Ref<T>>& All() { return BuiltIn().GetAll<T>(); }

// Every text in a value that belongs to a record.
void VisitTexts(const Type& type, const void* value, const std::function<void(const String&)>& visit) {
    if (type.kind == Kind::Text) {
        visit(*static_cast<const String*>(value));
    } else if (type.kind == Kind::Object) {
        for (const Member& member : type.members) VisitTexts(member.type(), MemberValue(member, value).Get(), visit);
    } else if (type.container) {
        for (ItemWalk item(type, value); item.Next();) {
            if (type.key) VisitTexts(type.key(), item.Key(), visit);
            VisitTexts(type.element(), item.Value(), visit);
        }
    }
}

// Collects the records that some lead to, by links and by ids in texts. Those that `isClosed` lead nowhere.
class ReachedRecords {
public:
    explicit ReachedRecords(const std::vector<Ref<EntityRef>>& starts,
        std::function<bool(Ref<EntityRef>)> isClosed = [](auto) { return false; })
        : _isClosed(std::move(isClosed)) {
        for (const Ref<EntityRef> start : starts) Add(start);
        for (size_t i = 0; i < records.size(); i++) Follow(TypeOf(*records[i]), records[i].Get());
    }

    std::vector<Ref<EntityRef>> records;

private:
    void Add(Ref<EntityRef> record) {
        if (record && _known.Add(record) && !_isClosed(record)) records.push_back(record);
    }

    void Follow(const Type& type, const void* value) {
        if (type.kind == Kind::Text) {
            const String& text = *static_cast<const String*>(value);
            if (!text.IsNullOrEmpty()) Add(BuiltIn().Find<EntityRef>(EntityRefId(text)));
        } else if (type.kind == Kind::Object) {
            for (const Member& member : type.members) Follow(member.type(), MemberValue(member, value).Get());
        } else if (type.holder) {
            void* held = type.holder->get(value);
            if (held && type.kind == Kind::Link)
                Add(static_cast<const EntityRef*>(type.element().Cast(held, TypeOf<EntityRef>())));
            else if (held) {
                const ExactObject exact = type.element().Exact(held);
                Follow(*exact.type, exact.object);
            }
        } else if (type.container) {
            for (ItemWalk item(type, value); item.Next();) {
                if (type.key) Follow(type.key(), item.Key());
                Follow(type.element(), item.Value());
            }
        }
    }

    const std::function<bool(Ref<EntityRef>)> _isClosed;
    Set<Ref<EntityRef>> _known;
};

// Players come by what these lead to: the root, and the records that the rules find by their class.
std::vector<Ref<EntityRef>> StartsOfPlay() {
    std::vector<Ref<EntityRef>> starts{All<GameConfigRef>()[0]};
    const auto add = [&](const auto& records) { starts.insert(starts.end(), records.begin(), records.end()); };
    add(All<HeroTalentRef>());
    add(All<PlayerTalentRef>());
    add(All<ConditionalModifiersRef>());
    add(All<StoreChainCatalogRef>());
    add(All<TutorialMetaStepRef>());
    return starts;
}

void AddValues(const Type& type, std::set<std::string>& names) {
    for (const EnumValue& value : type.values) names.insert((type.name + "." + value.name).CString());
}
std::string NameOf(const Type& type, auto value) {
    return (type.name + "." + type.NameOf(static_cast<int64_t>(value))).CString();
}

} // namespace

// What the game can do, players meet.
TEST(StaticData, UsesEveryKindOfConditionTaskPriceAndItem) {
    const auto bases = {&TypeOf<ConditionRef>(), &TypeOf<TaskRef>(), &TypeOf<PriceBaseRef>(), &TypeOf<InventoryRef>()};
    const auto isPart = [&](const Type& type) {
        return std::ranges::any_of(bases, [&](const Type* base) { return type.Is(*base); });
    };
    std::set<std::string> unused;
    const std::vector<const Type*> types = AllTypes();
    for (const Type* type : types) {
        const auto isDerived = [&](const Type* other) { return other != type && other->Is(*type); };
        if (isPart(*type) && !type->name.EndsWith("Stub") && std::ranges::none_of(types, isDerived))
            unused.insert(type->name.CString());
    }
    for (const Ref<EntityRef> record : ReachedRecords(StartsOfPlay()).records)
        unused.erase(TypeOf(*record).name.CString());
    // The first one would win several regions at once, which nobody enjoys; the store sells the way past a single one.
    // Nothing in the game is only for players of some languages. The score is supplied by the server that asks it.
    EXPECT_EQ(
        unused, (std::set<std::string>{"CampaignProgressInventoryRef", "LocaleConditionRef", "ScoreConditionRef"}));
}

TEST(StaticData, LetsPlayersMeetEveryRecord) {
    // The game finds these by their class, too, once they matter.
    const std::set<std::string_view> foundByClass{"AbilityLevelRef", "BlendShapeWeightsRef", "BotElementalShieldRef",
        "BotTypePropertiesRef", "ConditionRewardsRef", "DropCounterRef", "EquipmentInventoryRef", "GameplayTutorialRef",
        "GameplayTutorialStepRef", "HeroVoiceoverRef", "InterstitialPlacementRef", "LandingScreenVariantRef",
        "PlayerLevelRef", "PrewarmAssetRef", "ScenarioCommonConfigRef", "WeaponDropItemRef"};
    // Others are named by maps, trees and so on, or are the pattern of other records.
    std::set<std::string, std::less<>> named;
    const std::regex name("\"(\\w+)\""), pattern("\"@like\": \"(\\w+)\"");
    for (const String& file : Files::Below(Folders::FindContent())) {
        if (!file.EndsWith(".json") || file.Contains("/Texts/")) continue;
        const std::string text = Files::Read(file);
        const std::regex& wanted = file.Contains("/StaticData/") ? pattern : name;
        for (std::sregex_iterator match(text.begin(), text.end(), wanted), end; match != end; ++match)
            named.insert((*match)[1]);
    }
    std::vector<Ref<EntityRef>> starts = StartsOfPlay();
    std::set<std::string_view> unmet;
    for (const Ref<EntityRef> record : All<EntityRef>()) {
        unmet.insert(Name(record));
        if (foundByClass.contains(TypeOf(*record).name.View()) || named.contains(Name(record)))
            starts.push_back(record);
    }
    for (const Ref<EntityRef> record : ReachedRecords(starts).records) unmet.erase(Name(record));
    // Three rooms are for developers, and no lesson waits for a download.
    EXPECT_EQ(unmet, (std::set<std::string_view>{"map_test", "map_test_fight", "room_test", "tutorial_gate_check"}))
        << "Nothing leads players to a record. docs/how-to.md lists for each kind where it has to be named, such as "
           "player_can_improve_weapons and drop_group_NAME_3 for a weapon.";
}

TEST(StaticData, SendsEveryKindOfBotAndAttackIntoARegion) {
    std::set<std::string> unused;
    AddValues(TypeOf<BotType>(), unused);
    AddValues(TypeOf<AttackType>(), unused);
    for (const Ref<EntityRef> record : ReachedRecords({All<GameConfigRef>()[0]}).records) {
        if (const auto bot = record.As<BotPrototypeRef>()) unused.erase(NameOf(TypeOf<BotType>(), bot->pveBotType));
        if (const auto attack = record.As<BotAttackRef>())
            unused.erase(NameOf(TypeOf<AttackType>(), attack->attackType));
    }
    // Bots rage by the settings of RageParamsRef, not by an attack.
    EXPECT_EQ(unused, (std::set<std::string>{"AttackType.None", "AttackType.Rage", "BotType.None"}));
}

// These count only damage that has one of their tags.
TEST(StaticData, NamesTheDamageThatATriggerWaitsFor) {
    using enum TriggerEffectType;
    for (const Ref<ModifierRef> modifier : All<ModifierRef>())
        if (const auto kind = modifier->triggerEffectType;
            kind == Kill || kind == DamageDealt || kind == DamageReceived)
            EXPECT_FALSE(modifier->triggerDamageTags.IsEmpty())
                << Name(modifier) << " never fires: give it \"triggerDamageTags\", such as \"damage_tag_weapon\"";
}

// Parts of a round are cut off.
TEST(StaticData, EnlargesEachMagazineByOneRoundAtLeast) {
    for (const Ref<ModifierRef> modifier : All<ModifierRef>())
        for (const Ref<WeaponRef> weapon : All<WeaponRef>())
            if (modifier->buffType == BuffType::ClipSizeChange)
                EXPECT_GE(weapon->baseStatsRef->stats.Get(WeaponStats::clipSize) * modifier->buffParam1 * 0.01, 1)
                    << Name(modifier) << " promises " << Name(weapon) << " more than it gives";
}

// A choice of abilities first draws a tag that the room names.
static bool IsOffered(const AbilityLevelRef& level, const std::vector<Ref<EntityRef>>& met) {
    const AbilityRef& ability = *level.ability;
    const auto isMet = [&](const auto& record) { return std::ranges::count(met, Ref<EntityRef>(record)) > 0; };
    if (level.weight <= 0 || (ability.requiredRegion && !isMet(ability.requiredRegion)) ||
        (!ability.requiredSkills.IsEmpty() && std::ranges::none_of(ability.requiredSkills, isMet)))
        return false;
    return std::ranges::any_of(met, [&](Ref<EntityRef> record) {
        const auto room = record.As<RoomRef>();
        return room && std::ranges::any_of(level.tags, [&](Ref<AbilityTagRef> tag) {
            return room->abilityTags1.Contains(tag) || room->abilityTags2.Contains(tag) ||
                   room->abilityTags3.Contains(tag);
        });
    });
}

TEST(StaticData, LetsPlayersMeetEveryKindOfBuffAndTrigger) {
    std::vector<Ref<EntityRef>> starts = StartsOfPlay();
    const auto isAbility = [](Ref<EntityRef> record) { return bool(record.As<AbilityLevelRef>()); };
    const std::vector<Ref<EntityRef>> met = ReachedRecords(starts, isAbility).records;
    for (const auto level : All<AbilityLevelRef>()) starts.push_back(level);
    const auto isNeverOffered = [&](Ref<EntityRef> record) {
        return isAbility(record) && !IsOffered(*record.As<AbilityLevelRef>(), met);
    };

    std::set<std::string> unused;
    AddValues(TypeOf<BuffType>(), unused);
    AddValues(TypeOf<TriggerEffectType>(), unused);
    for (const Ref<EntityRef> record : ReachedRecords(starts, isNeverOffered).records)
        if (const auto modifier = record.As<ModifierRef>()) {
            unused.erase(NameOf(TypeOf<BuffType>(), modifier->buffType));
            unused.erase(NameOf(TypeOf<TriggerEffectType>(), modifier->triggerEffectType));
        }
    // WeaponBursting is the same as SplinterBullet, and no hero has both skills that InvisKatanaDamage is about.
    EXPECT_EQ(unused, (std::set<std::string>{"BuffType.InvisKatanaDamage", "BuffType.None", "BuffType.WeaponBursting",
                          "TriggerEffectType.None"}));
}

TEST(StaticData, HasOneRootThatLinksEveryFeature) {
    ASSERT_EQ(All<GameConfigRef>().Count(), 1);
    const Ref<GameConfigRef> root = All<GameConfigRef>()[0];
    for (const Member& member : TypeOf<GameConfigRef>().members) {
        const Type& type = member.type();
        if (type.kind == Kind::Link)
            EXPECT_TRUE(type.holder->get(MemberValue(member, root.Get()).Get())) << member.name;
    }
}

TEST(StaticData, SaysAndShowsNothingThatIsMissing) {
    Set<String> known;
    for (const String& path : Files::Below(Folders::FindContent() + "/Texts/English")) {
        const AuthoredFile english(path, Files::Read(path));
        for (const AuthoredValue& entry : english.Root().Find("entries")->items)
            EXPECT_TRUE(known.Add(entry.items[0].text)) << entry.items[0].text.View() << " is there twice";
    }
    for (const Ref<EntityRef> record : All<EntityRef>())
        VisitTexts(TypeOf(*record), record.Get(), [&](const String& text) {
            if (text.StartsWith("LID_")) EXPECT_TRUE(known.Contains(text)) << text.View() << " of " << Name(record);
            if (text.StartsWith("Sprites/") || text.StartsWith("Pictures/"))
                EXPECT_TRUE(Files::Exists(Folders::FindContent() + "/" + text + ".svg"))
                    << text.View() << " of " << Name(record);
        });
}

// The shop and lessons have the names of what they are about. Goals, grades and the rooms of events may share theirs.
TEST(StaticData, GivesEachThingANameOfItsOwn) {
    std::map<std::string, std::string> texts, owners;
    for (const String& path : Files::Below(Folders::FindContent() + "/Texts/English")) {
        const AuthoredFile english(path, Files::Read(path));
        for (const AuthoredValue& entry : english.Root().Find("entries")->items)
            texts[entry.items[0].text.CString()] = entry.items[1].text.ToLower().CString();
    }
    for (const Ref<EntityRef> record : All<EntityRef>()) {
        const Type& type = TypeOf(*record);
        if (type.name.StartsWith("Store") || type.Is(TypeOf<RegionConditionRef>()) ||
            type.Is(TypeOf<HordeEventRegionRef>()) || type.Is(TypeOf<TutorialDialogRef>()) ||
            type.Is(TypeOf<EquipmentItemGradeRef>()))
            continue;
        for (const char* name : {"name", "lidName", "lidTitle", "nameLid"}) {
            const Member* member = type.FindMember(name);
            if (!member || member->type().kind != Kind::Text) continue;
            const MemberValue value(*member, record.Get());
            const std::string id = static_cast<const String*>(value.Get())->CString();
            if (!texts.contains(id)) continue;
            const std::string& owner = owners.try_emplace(texts[id], id).first->second;
            EXPECT_EQ(owner, id) << "are both called " << texts[id];
        }
    }
}

TEST(StaticData, NamesOnlyEffectsAndSoundsThatExist) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    const Application application;
    Set<String> sounds;
    for (const String& id : BlockLibrary::Sounds().Names("sound")) sounds.Add(id);
    const std::regex soundMember("sfx|sound", std::regex::icase);
    for (const Ref<EntityRef> record : All<EntityRef>())
        for (const Member& member : TypeOf(*record).members) {
            const bool isSound = std::regex_search(std::string(member.name), soundMember);
            VisitTexts(member.type(), MemberValue(member, record.Get()).Get(), [&](const String& text) {
                if (text.StartsWith("Effects/"))
                    EXPECT_TRUE(Files::Exists(Folders::FindContent() + "/" + text + ".json")) << text.View();
                if (isSound && !text.IsNullOrEmpty() && !text.Contains("/")) // a path leads to a file of settings
                    EXPECT_TRUE(sounds.Contains(text)) << text.View() << " of " << Name(record);
            });
        }
}

TEST(StaticData, ShowsEffectsOnBodiesOfAllSizes) {
    for (const Ref<SizeDependablePresentationRef> look : All<SizeDependablePresentationRef>()) {
        SCOPED_TRACE(Name(look));
        EXPECT_EQ(look->prefabSmall.IsNullOrEmpty(), look->prefabCommon.IsNullOrEmpty());
        EXPECT_EQ(look->prefabLarge.IsNullOrEmpty(), look->prefabCommon.IsNullOrEmpty());
        EXPECT_EQ(look->justAppliedPrefabSmall.IsNullOrEmpty(), look->justAppliedPrefabCommon.IsNullOrEmpty());
        EXPECT_EQ(look->justAppliedPrefabLarge.IsNullOrEmpty(), look->justAppliedPrefabCommon.IsNullOrEmpty());
    }
}

TEST(StaticData, HearsBotsAttackFromWhereTheyAre) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    const Application application;
    for (const Ref<BotAttackRef> attack : All<BotAttackRef>()) {
        SCOPED_TRACE(Name(attack));
        for (const SoundAssetId& sound : {attack->shotSFX, attack->shotHitSFX, attack->shotHitEnvSFX})
            if (!sound.id.IsNullOrEmpty())
                EXPECT_EQ(SoundRecipe(BlockLibrary::Sounds().Get("sound", sound.id)).kind, SoundKind::World);
        if (attack->projectilePrefab.IsNullOrEmpty()) continue;
        EXPECT_FALSE(attack->shotHitFX.IsNullOrEmpty() && attack->shotHitEnvFX.IsNullOrEmpty());
        EXPECT_FALSE(attack->shotHitSFX.id.IsNullOrEmpty() && attack->shotHitEnvSFX.id.IsNullOrEmpty());
    }
}

// Who sees it coming begins to dash after 0.35 s, and needs the rest to get out of reach.
TEST(StaticData, LeavesTimeToDodgeEachHardBlow) {
    constexpr float hardDamage = 12, leastTime = 0.55f; // seconds
    for (const Ref<BotAttackRef> attack : All<BotAttackRef>()) {
        const bool isClose = attack->attackType == AttackType::Melee || attack->attackType == AttackType::Rush ||
                             attack->attackType == AttackType::Blast;
        if (!isClose || !attack->attackDamageRef || attack->attackDamageRef->damage < hardDamage) continue;
        const auto secondsOf = [&](AttackParams key) {
            const float* value = attack->attacks.Find(key);
            return value ? *value : 0;
        };
        EXPECT_GE(secondsOf(AttackParams::prepareDelay) + secondsOf(AttackParams::delayBeforeAttack), leastTime)
            << Name(attack);
    }
}

TEST(StaticData, HearsAStrikeOnTheWholeRoomWithoutAPlace) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    const Application application;
    for (const Ref<ModifierRef> strike : All<ModifierRef>())
        if (strike->buffType == BuffType::AirStrike)
            EXPECT_NE(SoundRecipe(BlockLibrary::Sounds().Get("sound", strike->buffParamString1)).kind, SoundKind::World)
                << Name(strike);
}

TEST(StaticData, GivesOnlyWhatThereIs) {
    for (const Ref<EntityRef> record : All<EntityRef>()) {
        const Type& type = TypeOf(*record);
        for (const Member& member : type.members) {
            if (!(member.type() == TypeOf<RewardsExpression>())) continue;
            const MemberValue rewards(member, record.Get());
            for (const auto& [id, count] : static_cast<const RewardsExpression*>(rewards.Get())->items)
                EXPECT_TRUE(BuiltIn().Find<InventoryRef>(id)) << id.id.View() << " of " << Name(record);
        }
    }
    for (const Ref<TriggerWeightsPresetRef> preset : All<TriggerWeightsPresetRef>())
        for (const auto& [id, weight] : preset->triggerWeights)
            EXPECT_TRUE(BuiltIn().Find<EntityRef>(id)) << id.id.View();
}

TEST(StaticData, DrawsByAsManyWeightsAsThereAreItems) {
    for (const Ref<RandomDropCollectionRef> box : All<RandomDropCollectionRef>()) {
        EXPECT_EQ(box->dropItems.Count(), box->dropWeights.Count()) << Name(box);
        EXPECT_EQ(box->dropItems.Count(), box->itemToWeight.Count()) << Name(box);
        for (int32_t i = 0; i < box->dropItems.Count(); i++)
            EXPECT_EQ(box->itemToWeight.Get(box->dropItems[i]), box->dropWeights[i]) << Name(box);
    }
    for (const Ref<RandomDropQueueRef> queue : All<RandomDropQueueRef>()) {
        EXPECT_EQ(queue->dropItems.Count(), queue->dropWeights.Count()) << Name(queue);
        EXPECT_EQ(queue->dropItems.Count(), queue->dropCount.Count()) << Name(queue);
    }
    for (const Ref<DropCounterRef> counter : All<DropCounterRef>())
        EXPECT_EQ(counter->parsedRewards.Count(), counter->rewardWeights.Count()) << Name(counter);
}

TEST(StaticData, ShowsAndDropsEveryWeapon) {
    Set<Ref<WeaponSkinRef>> dropped;
    for (const Ref<DropCounterRef> counter : All<DropCounterRef>())
        for (const Ref<DropItemRef> item : counter->parsedRewards)
            if (const auto variant = item.As<WeaponVariantDropItemRef>())
                dropped.Add(variant->weaponRef->weaponSkinRef);
    const WeaponsConfigRef& config = *All<WeaponsConfigRef>()[0];
    for (const Ref<WeaponSkinRef> skin : All<WeaponSkinRef>()) {
        const Ref<WeaponGroupRef> group = skin->groupRef;
        EXPECT_TRUE(group->skins.Contains(skin)) << Name(skin) << " can't be seen in the armory";
        EXPECT_TRUE(group->categoryRef->weaponGroups.Contains(group)) << Name(group) << " can't be seen in the armory";
        EXPECT_TRUE(config.categories.Contains(group->categoryRef)) << Name(group->categoryRef);
        if (group->categoryRef != config.sidearmCategory)
            EXPECT_TRUE(dropped.Contains(skin)) << Name(skin) << " is never dropped";
    }
    for (const Ref<WeaponRef> weapon : All<WeaponRef>()) {
        EXPECT_FALSE(weapon->assetsRef->tracerFPSecondaryFX.IsNullOrEmpty()) << Name(weapon) << " ricochets unseen";
        EXPECT_EQ(weapon->assetsRef->tracerOccurrenceProbality, 100) << Name(weapon) << " ricochets unseen";
        const Map<WeaponStats, double>& stats = weapon->baseStatsRef->stats;
        const double* pellets = stats.Find(WeaponStats::shotgunPelletsCount);
        EXPECT_FLOAT_EQ(stats.Get(WeaponStats::power), weapon->damageRef->damage * (pellets ? *pellets : 1))
            << Name(weapon) << " shows another power than it has";
        for (const Ref<VisualStatRef> stat : weapon->weaponSkinRef->visualStats)
            if (stat->stat == WeaponStats::reloadTime)
                EXPECT_EQ(stat->lidFormat == "LID_SECONDS_A_SHELL", stats.Contains(WeaponStats::reloadCycleAmmoCount))
                    << Name(weapon) << " shows its reload time for a shell or the magazine, but loads the other";
    }
}

TEST(StaticData, GivesEquipmentAtEveryRarityThatCanBeDrawn) {
    for (const Ref<RandomRarityEquipmentDropRef> drop : All<RandomRarityEquipmentDropRef>())
        for (const auto& [rarity, weight] : drop->rarityToWeight) {
            const EntityRefId id = EquipmentInventoryRef::AssembleEquipmentInventoryRefId(drop->equipment, rarity, 0);
            EXPECT_TRUE(BuiltIn().Find<EquipmentInventoryRef>(id)) << id.id.View();
        }
}

// The game doesn't start without one of these.
TEST(StaticData, SaysWhenEachFeatureOpens) {
    for (const Ref<LockableFeatureConfigRef> feature : All<LockableFeatureConfigRef>())
        EXPECT_TRUE(feature->unlockConditionRef) << Name(feature);
}

TEST(StaticData, SellsEverythingForAPriceOnItsPage) {
    for (const Ref<StoreProductRef> product : All<StoreProductRef>()) {
        const std::string_view name = Name(product);
        ASSERT_TRUE(product->price && product->categoryRef && product->visualRef) << name;
        EXPECT_TRUE(product->enableCondition && product->unlockCondition) << name;
        EXPECT_TRUE(product->disableTask && product->removeTask && product->cooldownTask) << name;
        EXPECT_TRUE(product->categoryRef->productRefs.Contains(product)) << name << " is missing on its page";
        if (const auto price = product->price.As<InventoryPriceRef>())
            EXPECT_GT(price->inventoryPrice.GetItems()[0].count, 0) << name << " costs nothing";
        if (const auto price = product->price.As<IapPriceRef>()) EXPECT_GT(price->iapRef->defaultPriceMils, 0) << name;
    }
}
TEST(StaticData, SellsEveryPerkOfEveryWeapon) {
    std::set<std::pair<std::string_view, std::string_view>> sold;
    for (const Ref<StoreProductRef> product : All<StoreProductRef>())
        for (const auto& entry : product->reward.AsDictionary())
            if (const auto reward = entry.key.As<PerkRewardRef>())
                sold.emplace(Name(reward->weaponSkinRef), Name(reward->weaponPerkRef));
    for (const Ref<WeaponSkinRef> skin : All<WeaponSkinRef>())
        for (const Ref<WeaponPerkRef> perk : skin->weaponPerkRefs)
            EXPECT_TRUE(sold.contains({Name(skin), Name(perk)}))
                << "No product gives " << Name(perk) << " to " << Name(skin);
}

TEST(StaticData, QuestsCanBeDone) {
    for (const Ref<QuestRef> quest : All<QuestRef>()) {
        EXPECT_TRUE(quest->poolRef && quest->poolRef->quests.Contains(quest)) << Name(quest);
        EXPECT_TRUE(quest->activateCondition && quest->startTask && quest->completeTask) << Name(quest);
        EXPECT_TRUE(quest->expireTask && quest->removeTask && quest->actionRef) << Name(quest);
        EXPECT_GT(quest->uiProgressDivider, 0) << Name(quest);
        EXPECT_FALSE(quest->rewards.items.IsEmpty()) << Name(quest);
    }
    // A pool with a limit takes the first ones whose condition is met.
    for (const Ref<QuestPoolRef> pool : All<QuestPoolRef>())
        for (auto quest = pool->quests.begin(); pool->maxQuestsCount > 0 && quest != pool->quests.end(); ++quest) {
            const auto takesItsPlace = [&](Ref<QuestRef> other) {
                return other->activateCondition == (*quest)->activateCondition ||
                       other->activateCondition.As<AlwaysMetConditionRef>();
            };
            EXPECT_LT(std::count_if(pool->quests.begin(), quest, takesItsPlace), pool->maxQuestsCount)
                << Name(*quest) << " never appears, as others come before it in " << Name(pool);
        }
}

TEST(StaticData, CalendarIsMadeOfWholeWeeks) {
    const Ref<DailyBonusRef> bonus = All<GameConfigRef>()[0]->dailyBonusRef;
    ASSERT_GT(bonus->daysInWeek, 0);
    EXPECT_EQ(bonus->days.Count() % bonus->daysInWeek, 0);
    EXPECT_GT(bonus->milestoneDaysGap, 0);
    EXPECT_FALSE(bonus->milestones.IsEmpty());
    for (const Ref<DailyBonusDayRef> day : bonus->days) EXPECT_GT(day->regularRewards.Count(), 0) << Name(day);
}

bool HasShields(const RegionRef& region) {
    return std::ranges::any_of(region.rooms, [&](Ref<RoomRef> room) {
        // Events need other shields for the lesson.
        const bool hasLessons = region.gameplayType == GameplayType::Campaign && room->tutorialScenario;
        return (hasLessons && room->tutorialScenario->HasShields()) ||
               std::ranges::any_of(
                   room->scenarioIds, [](Ref<BaseScenarioRef> scenario) { return scenario->HasShields(); });
    });
}

TEST(StaticData, RegionsHaveRoomsThatCanBePlayed) {
    for (const Ref<RegionRef> region : All<RegionRef>()) {
        EXPECT_FALSE(region->rooms.IsEmpty()) << Name(region);
        EXPECT_EQ(region->elementalTags.IsEmpty(), !HasShields(*region)) << Name(region);
        EXPECT_TRUE(region->masteryProgressionRef) << Name(region);
        if (region->gameplayType == GameplayType::Campaign)
            EXPECT_TRUE(region->actRef && region->actRef->regions.Contains(region)) << "No act lists " << Name(region);
        for (int32_t i = 0; i < region->conditions.Count(); i++)
            EXPECT_EQ(region->conditions[i]->index, i) << Name(region);
    }
    for (const Ref<RoomRef> room : All<RoomRef>()) {
        EXPECT_FALSE(room->mapRefs.IsEmpty()) << Name(room);
        EXPECT_FALSE(room->scenarioIds.IsEmpty()) << Name(room);
        EXPECT_TRUE(room->region) << Name(room);
    }
    for (const Ref<CampaignActRef> act : All<CampaignActRef>())
        for (int32_t i = 0; i < act->regions.Count(); i++) {
            EXPECT_EQ(act->regions[i]->actRef, act) << Name(act->regions[i]);
            EXPECT_EQ(act->regions[i]->indexInAct, i) << Name(act->regions[i]);
        }
}

// Returns the numbers of the campaign's regions for which the scenes of the region's rooms have cutscenes. Those of
// events name their gameplay type first.
std::set<std::string> RegionsOfCutscenes(const RegionRef& region) {
    std::set<std::string> numbers;
    const std::regex number("\"CutsceneRegionTrigger\", \"regionRefOrderN\": (\\d+)");
    for (const Ref<RoomRef> room : region.rooms)
        for (const Ref<MapRef> map : room->mapRefs) {
            const std::string text = Files::Read(Folders::FindContent() + "/" + map->sceneName + ".json");
            for (std::sregex_iterator match(text.begin(), text.end(), number), end; match != end; ++match)
                numbers.insert((*match)[1]);
        }
    return numbers;
}

// Else guests in masks, who belong to the Masquerade, would come, too.
TEST(StaticData, MapsNameTheSkinsOfTheirBots) {
    for (const Ref<MapRef> map : All<MapRef>()) EXPECT_FALSE(map->botSkinTags.IsEmpty()) << map->id.id.View();
}

// Each is numbered and linked in several places.
TEST(StaticData, CampaignRegionsFollowEachOther) {
    List<Ref<CampaignActRef>> acts = All<CampaignActRef>().Clone();
    acts.Sort([](const auto& a, const auto& b) { return a->order < b->order; });
    const auto& tracked = All<CampaignFeatureConfigRef>()[0]->unlockTrackedRegionIndexes;
    const auto idOf = [](Ref<RegionRef> region) { return region ? Name(region) : ""; };
    Ref<RegionRef> last;
    int32_t count = 0;
    for (const Ref<CampaignActRef> act : acts)
        for (const Ref<RegionRef> region : act->regions) {
            SCOPED_TRACE(Name(region));
            EXPECT_TRUE(tracked.Contains(count)) << "unlockTrackedRegionIndexes needs " << count;
            EXPECT_EQ(region->orderN, ++count);
            EXPECT_EQ(idOf(region->requiredRef), idOf(last)) << "requiredRef is the region before";
            EXPECT_EQ(RegionsOfCutscenes(*region), std::set{std::to_string(count)})
                << "regionRefOrderN of its cutscenes";
            ASSERT_FALSE(region->conditions.IsEmpty());
            EXPECT_TRUE(region->conditions[0].As<CompleteRegionConditionRef>()) << "the first goal is to win";
            last = region;
        }
    for (const Ref<RegionPackRef> pack : All<RegionPackRef>())
        EXPECT_EQ(pack->regionalAmounts.Count(), count + 1)
            << Name(pack) << " needs an amount for each number of won regions";
    for (const Ref<DropCounterRef> counter : All<DropCounterRef>())
        if (static_cast<int32_t>(counter->gameplayType) & static_cast<int32_t>(GameplayType::Campaign))
            EXPECT_EQ(idOf(counter->regionMax), idOf(last)) << Name(counter) << " drops nothing after its regionMax";
}

// One is open at a time, and quests that count challenges know all of them.
TEST(StaticData, ChallengesTakeTurns) {
    const auto& challenges = All<ChallengeRef>();
    for (int32_t day = 0; day < 366; day++) {
        const DateTime now = DateTime(2027, 1, 1) + day * TimeSpan::Day;
        const auto isOpen = [&](Ref<ChallengeRef> challenge) {
            const auto period = challenge->startConditionRef.As<PeriodConditionRef>();
            return (now - period->startDateTime) % period->periodTimeSpan < period->activeDurationTimeSpan;
        };
        ASSERT_EQ(std::ranges::count_if(challenges, isOpen), 1)
            << "are open at a time: startConditionRef needs three days of its own in a longer periodTimeSpan";
    }
    const auto expectAll = [](const auto& task, const auto& known, const auto& wanted) {
        EXPECT_TRUE(known.Contains(wanted)) << Name(task) << " lacks " << Name(wanted);
    };
    for (const Ref<ChallengeRef> challenge : challenges) {
        for (const auto task : All<StartChallengeTaskRef>()) expectAll(task, task->challenges, challenge);
        for (const auto task : All<WinChallengeTaskRef>()) expectAll(task, task->challenges, challenge);
        for (const auto task : All<StartChallengeDifficultyTaskRef>())
            expectAll(task, task->difficulties, challenge->difficulties.Last());
    }
}

// The numbers of guests are written twice, in the waves and for all of them.
TEST(StaticData, ScenariosCountTheirGuests) {
    for (const Ref<ScenarioRef> scenario : All<ScenarioRef>()) {
        Map<Ref<BotAssemblyRef>, int32_t> counts;
        for (const Ref<WaveRef> wave : scenario->waves)
            for (const List<Ref<SpawnRef>>* spawns : {&wave->spawns, &wave->repeatableSpawns})
                for (const Ref<SpawnRef> spawn : *spawns) counts.GetOrAdd(spawn->bot) += spawn->count;
        EXPECT_EQ(counts.Count(), scenario->botCountInAllWaves.Count()) << Name(scenario);
        for (const auto& [bot, count] : counts)
            EXPECT_EQ(scenario->botCountInAllWaves.Get(bot), count) << Name(scenario);
    }
}

TEST(StaticData, NoWaveOvertakesTheOneBefore) {
    constexpr float never = 600; // seconds
    for (const Ref<WaveRef> wave : All<WaveRef>())
        if (wave->op == WaveStartConditionOp::OR && wave->previousWave)
            EXPECT_GE(wave->timeAfterPrevWaveStart, never)
                << Name(wave) << ": this counts from the room's start until the wave before has begun; "
                << "use timeAfterRoomStart";
}

TEST(StaticData, LevelsFollowEachOther) {
    for (const Ref<AbilityRef> ability : All<AbilityRef>())
        for (int32_t i = 0; i < ability->levels.Count(); i++) {
            EXPECT_EQ(ability->levels[i]->order, i + 1) << Name(ability);
            EXPECT_EQ(ability->levels[i]->ability, ability) << Name(ability->levels[i]);
        }
    for (const Ref<HeroRef> hero : All<HeroRef>())
        for (int32_t i = 0; i < hero->levelsRefs.Count(); i++) EXPECT_EQ(hero->levelsRefs[i]->index, i) << Name(hero);
    for (const Ref<PlayerLevelRef> level : All<PlayerLevelRef>())
        for (const Ref<PlayerLevelRef> other : All<PlayerLevelRef>())
            if (level->orderN < other->orderN) EXPECT_LT(level->requiredExp, other->requiredExp) << Name(other);
}

TEST(StaticData, AbilitiesExcludeEachOtherInEitherOrder) {
    for (const Ref<AbilityRef> ability : All<AbilityRef>())
        for (const Ref<AbilityRef> other : ability->abilityBlackList)
            EXPECT_TRUE(other->abilityBlackList.Contains(ability)) << Name(ability) << " and " << Name(other);
}

TEST(StaticData, WeaponsHaveOneVariantForEachRarity) {
    for (const Ref<WeaponSkinRef> skin : All<WeaponSkinRef>()) {
        Set<Ref<WeaponRarityRef>> rarities;
        for (const Ref<WeaponRef> weapon : skin->weaponVariants) {
            EXPECT_EQ(weapon->weaponSkinRef, skin) << Name(weapon);
            EXPECT_TRUE(rarities.Add(weapon->rarityRef)) << Name(weapon);
            EXPECT_EQ(weapon->isProjectile, bool(weapon->assetsRef->weaponProjectilePropertiesRef)) << Name(weapon);
        }
        EXPECT_TRUE(rarities.Contains(skin->rarityRef)) << Name(skin);
        EXPECT_TRUE(skin->groupRef->skins.Contains(skin)) << Name(skin);
    }
}

TEST(StaticData, AlwaysHasALobbyToShow) {
    EXPECT_TRUE(std::ranges::any_of(All<Kvd::LandingScreen::LandingScreenVariantRef>(),
        [](const auto variant) { return variant->conditions == LandingScreenVariantConditions::Any; }));
}

// It replaces the sidearm, so the hero has nothing else to shoot with.
TEST(StaticData, LendsOnlyWeaponsThatNeverRunOut) {
    for (const Ref<MutatorRef> rule : All<MutatorRef>())
        if (rule->overrideWeaponRef)
            EXPECT_EQ(rule->overrideWeaponRef->ammoRef->ammoType, AmmoTypes::Base) << rule->id.id.View();
}

// Returns the model of a template's figure: that of its child "Model" if it has one.
static String ModelShownBy(const String& path) {
    const std::string text = Files::Read(Folders::FindContent() + "/" + path + ".json");
    const size_t child = text.find("\"Model\"");
    std::smatch found;
    const std::string rest = text.substr(child == std::string::npos ? 0 : child);
    return std::regex_search(rest, found, std::regex("\"model\": \"([^\"]+)\"")) ? String(found[1].str()) : "";
}

static bool Paints(const String& model, std::string_view color) {
    return std::ranges::any_of(Application::Get().GetAssets().Get<Model>(model).data.shapes,
        [&](const ModelData::Piece& piece) { return piece.lowerPaint == color || piece.upperPaint == color; });
}

TEST(StaticData, ShowsEachHeroHisOwnArmsWithWhatHeWearsOnThem) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    Application application;
    const auto hasLook = [](const String& name) { return !BlockLibrary::Models().FindAll("look", name).empty(); };
    for (const Ref<HeroRef> hero : All<HeroRef>()) {
        const String model = ModelShownBy(hero->visualRef->gameplayCharacterAsset);
        ASSERT_TRUE(hasLook(model)) << "Content/Models/Heroes needs a \"look " << model.View() << "\" for "
                                    << Name(hero);
        for (const char* color : {"sleeve", "sleeveShade", "hand"})
            EXPECT_FALSE(Paints("HeldPorter+" + model, color))
                << "The look " << model.View() << " must swap the colour " << color;
    }

    Set<String> hands;
    for (const Ref<WeaponRef> weapon : All<WeaponRef>()) hands.Add(weapon->assetsRef->mainPartFP);
    for (const Ref<ActionHandsRef> action : All<ActionHandsRef>()) hands.Add(action->mainFP);
    for (const String& path : hands)
        EXPECT_TRUE(Paints(ModelShownBy(path), "hand"))
            << path.View() << " needs a child \"Model\" with a model that puts a hand of Content/Models/Hands.model";

    Set<Ref<EquipmentItemCategoryRef>> onHands;
    for (const Ref<EquipmentItemRef> item : All<EquipmentItemRef>())
        if (!item->gameplayPrefabFemale.IsNullOrEmpty()) onHands.Add(item->category);
    EXPECT_EQ(onHands.Count(), 3); // rings, bracelets and tattoos
    const size_t bare = application.GetAssets().Get<Model>("HeldPorter").data.shapes.size();
    for (const Ref<EquipmentItemRef> item : All<EquipmentItemRef>())
        for (const String& look : {item->gameplayPrefabFemale, item->gameplayPrefabMale}) {
            if (!onHands.Contains(item->category)) continue;
            ASSERT_TRUE(hasLook(look)) << Name(item)
                                       << " needs gameplayPrefabFemale and gameplayPrefabMale, which name a look in "
                                          "Content/Models/Heroes/Equipment.model";
            EXPECT_GT(application.GetAssets().Get<Model>("HeldPorter+" + look).data.shapes.size(), bare)
                << "The look " << look.View() << " must swap Ring, Bracelet or Tattoo for a model";
        }
}
