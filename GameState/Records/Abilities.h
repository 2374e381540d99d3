#pragma once
#include "Records/Forward.h"

namespace Portable::Reference::Gameplay {

struct AbilityRef : EntityRef {
    List<Ref<AbilityRef>> abilityBlackList;
    List<Ref<AbilityRef>> abilityWhiteList;
    Ref<AbilityCategoryRef> category;
    String image;
    bool isFeatured = false;
    List<Ref<AbilityLevelRef>> levels;
    LocalizedStringId name;
    bool oneOff = false;
    LocalizedStringId prompt;
    Ref<RegionRef> requiredRegion;
    List<Ref<SkillRef>> requiredSkills;
};

struct AbilityLevelRef : EntityRef {
    Ref<AbilityRef> ability;
    Map<Ref<AbilityBuildTagRef>, int64_t> buildWeights;
    LocalizedStringId description;
    LocalizedStringId improvement;
    List<Ref<ModifierRef>> modifiers;
    int32_t order = 0;
    Ref<AbilityRarityRef> rarity;
    List<Ref<AbilityTagRef>> tags;
    float weight = 0;
};

struct AbilityRarityRef : EntityRef {
    String color;
    String vfx;
};

struct AbilityTagRef : EntityRef {};

struct AbilityCategoryRef : EntityRef {};

struct AbilityBuildTagRef : EntityRef {};

struct AllAbilitiesRef : EntityRef {
    int32_t count = 0;
    int32_t masteryLevelMax = 0;
    int32_t masteryLevelMin = 0;
    Ref<StoreProductRef> storeProductRef;
};

struct RerollAbilitiesRef : EntityRef {
    Ref<StoreProductRef> adsProductRef;
};

} // namespace Portable::Reference::Gameplay
