#pragma once
#include "Records/Forward.h"

enum class BotType : int32_t {
    None,
    Joe,
    Runner,
    AcidSpitter,
    FlyerRanged,
    Exploder,
    EnragedTank,
    Sniper,
    Summoner,
    Zyborg,
    TheThing,
    FlyingMenace,
    Brute,
    SimpleTank,
    Dodger,
    Boomer,
    Scorp,
    Scorpy1,
    Scorpy2,
    ExploderFM,
    Puker,
    Pouncer,
    Buffer,
    Rat,
    TowerShield,
    Rocket,
    Clown,
    FireSpitter,
    GlueSpitter,
    SuperZyborg,
    BurstShooter,
    Lady,
    ZyborgTG = 1000,
};

enum class CharacterSizeType : int32_t { Small, Common, Large };

namespace Portable::Reference::Gameplay {

struct BotAssemblyRef : EntityRef {
    List<Ref<BotSkinRef>> botSkinRefs;
    List<Ref<BotCategoryRef>> categories;
    bool generic = false;
    String iconPath;
    bool isBoss = false;
    List<String> monsterAffixLids;
    LocalizedStringId monsterDescriptionLid;
    LocalizedStringId monsterNameLid;
    Ref<BotPrototypeRef> prototype;
    CharacterSizeType sizeType{};
};

struct BotPrototypeRef : EntityRef {
    List<Ref<BotAttackRef>> attacks;
    float baseHp = 0;
    float dashReactionDelay = 0;
    String entityPath;
    float height = 0;
    Ref<BotWanderRef> ignoreRef;
    List<Ref<ModifierRef>> modifiers;
    float moveDelayMax = 0;
    float moveDelayMin = 0;
    float moveSpeed = 0;
    float moveSpeedDelta = 0;
    String navMeshAgentName;
    Ref<BotWanderRef> preWanderRef;
    bool projectileAutoTarget = false;
    BotType pveBotType{};
    float radiusOverride = 0;
    float turnSpeed = 0;
    Ref<BotWanderRef> wanderRef;
};

struct BotSkinRef : EntityRef {
    String prefab;
    String tag;
};

struct BotTypePropertiesRef : EntityRef {
    BotType botType{};
    Ref<DecapitationEffectRef> decapitationEffect;
};

struct BotCategoryRef : EntityRef {};

struct BotSpecialActionRef : EntityRef {};

struct BotWanderRef : EntityRef {
    bool chaseAfterDamaged = false;
    float chaseDurationMax = 0;
    float chaseDurationMin = 0;
    float chaseSwitchChance = 0;
    float preWanderPostPeriod = 0;
    float switchCheckInterval = 0;
    bool wanderAfterAttack = false;
    float wanderAngle = 0;
    float wanderAngleBackward = 0;
    float wanderDurationMax = 0;
    float wanderDurationMin = 0;
    float wanderExitDelayMax = 0;
    float wanderExitDelayMin = 0;
    bool wanderInitial = false;
    int32_t wanderMovesLimit = 0;
    float wanderSpeedCoef = 0;
    float wanderSphereRadiusMax = 0;
    float wanderSphereRadiusMin = 0;
    float wanderStopDurationMax = 0;
    float wanderStopDurationMin = 0;
    float wanderSwitchChance = 0;
};

} // namespace Portable::Reference::Gameplay

namespace Kvd::Gameplay::Elemental::Meta::Reference {

struct BotElementalShieldRef : EntityRef {
    BotType botType{};
    Ref<ElementalDamageTagRef> elementalDamageTagRef;
    Ref<ElementalShieldVisualRef> elementalShieldVisualRef;
};

} // namespace Kvd::Gameplay::Elemental::Meta::Reference

namespace Portable::Reference {

struct MosterRef : EntityRef {
    String MonsterDescriptionLid;
    String iconPath;
    String monsterNameLid;
};

} // namespace Portable::Reference
