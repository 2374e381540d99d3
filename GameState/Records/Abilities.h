#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Rooms.h"
#include "Records/Forward/Store.h"

namespace Portable::Reference::Gameplay {

// What the player can choose between floors, one level after the other.
struct AbilityRef : EntityRef {
    List<Ref<AbilityRef>> abilityBlackList; // abilities after which this one is not offered
    List<Ref<AbilityRef>> abilityWhiteList; // offered only after one of these, if there are any
    Ref<AbilityCategoryRef> category;
    String image;
    bool isFeatured = false;
    List<Ref<AbilityLevelRef>> levels;
    LocalizedStringId name;
    bool oneOff = false; // acts once and is not kept
    LocalizedStringId prompt;
    Ref<RegionRef> requiredRegion;      // must be open
    List<Ref<SkillRef>> requiredSkills; // the hero must have one of them, if there are any
};

struct AbilityLevelRef : EntityRef {
    Ref<AbilityRef> ability;
    Map<Ref<AbilityBuildTagRef>, int64_t> buildWeights;
    LocalizedStringId description;    // filled from the modifiers
    LocalizedStringId improvement;    // filled from the modifiers of this level and the one before
    List<Ref<ModifierRef>> modifiers; // replace those of the level before
    int32_t order = 0;                // from 1
    Ref<AbilityRarityRef> rarity;
    List<Ref<AbilityTagRef>> tags; // a choice first draws a tag, then a level that has it
    float weight = 0;
};

struct AbilityRarityRef : EntityRef {
    String color;
    String vfx; // with one, the level counts as legendary
};

struct AbilityTagRef : EntityRef {};

struct AbilityCategoryRef : EntityRef {};

struct AbilityBuildTagRef : EntityRef {};

// The offer to take all abilities at once.
struct AllAbilitiesRef : EntityRef {
    int32_t count = 0; // mastery levels from masteryLevelMin to masteryLevelMax that have the offer, drawn for each run
    int32_t masteryLevelMax = 0;
    int32_t masteryLevelMin = 0;
    Ref<StoreProductRef> storeProductRef;
};

// The offer to draw other abilities.
struct RerollAbilitiesRef : EntityRef {
    Ref<StoreProductRef> adsProductRef;
};

} // namespace Portable::Reference::Gameplay
