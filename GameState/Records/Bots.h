#pragma once
#include "Records/Forward/Combat.h"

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

// A bot as scenarios, conditions and tasks know it.
struct BotAssemblyRef : EntityRef {
    List<Ref<BotSkinRef>> botSkinRefs;
    List<Ref<BotCategoryRef>> categories;
    bool generic = false; // stands for others; a template must replace it
    String iconPath;
    bool isBoss = false;
    List<String> monsterAffixLids;
    LocalizedStringId monsterDescriptionLid;
    LocalizedStringId monsterNameLid;
    Ref<BotPrototypeRef> prototype;
    CharacterSizeType sizeType{};
};

// The body of a bot and how it moves and fights.
struct BotPrototypeRef : EntityRef {
    List<Ref<BotAttackRef>> attacks; // it begins with the first
    float baseHp = 0;
    float dashReactionDelay = 0; // seconds until the bot reacts to a dash of its target
    String entityPath;
    float height = 0;
    Ref<BotWanderRef> ignoreRef; // how it comes to ignore its target; none for never
    List<Ref<ModifierRef>> modifiers;
    float moveDelayMax = 0; // in seconds
    float moveDelayMin = 0;
    float moveSpeed = 0;
    float moveSpeedDelta = 0;          // each bot is faster or slower by up to this
    String navMeshAgentName;           // empty for the usual one
    Ref<BotWanderRef> preWanderRef;    // how the bot wanders about before it notices the player
    bool projectileAutoTarget = false; // aim assistance may pick it
    BotType pveBotType{};
    float radiusOverride = 0; // radius for finding ways, in metres; 0 takes the usual one
    float turnSpeed = 0;
    Ref<BotWanderRef> wanderRef;
};

// One look of a bot.
struct BotSkinRef : EntityRef {
    String prefab;
    String tag; // maps allow skins by tag
};

// What all bots of a type share.
struct BotTypePropertiesRef : EntityRef {
    BotType botType{};
    Ref<DecapitationEffectRef> decapitationEffect;
};

struct BotCategoryRef : EntityRef {};

// An action of a bot that modifiers react to.
struct BotSpecialActionRef : EntityRef {};

// How a bot changes between wandering about and chasing its target. Chances are from 0 to 1, times in seconds.
struct BotWanderRef : EntityRef {
    bool chaseAfterDamaged = false;
    float chaseDurationMax = 0;
    float chaseDurationMin = 0;
    float chaseSwitchChance = 0;
    float preWanderPostPeriod = 0; // most seconds that the bot goes on wandering once it has noticed the player
    float switchCheckInterval = 0;
    bool wanderAfterAttack = false;
    float wanderAngle = 0;         // degrees on both sides of the way to its target where the bot doesn't wander
    float wanderAngleBackward = 0; // degrees on both sides of the way back from its target where the bot doesn't wander
    float wanderDurationMax = 0;
    float wanderDurationMin = 0;
    float wanderExitDelayMax = 0;
    float wanderExitDelayMin = 0;
    bool wanderInitial = false;
    int32_t wanderMovesLimit = 0; // how often the bot tries to find the next point
    float wanderSpeedCoef = 0;
    float wanderSphereRadiusMax = 0;
    float wanderSphereRadiusMin = 0;
    float wanderStopDurationMax = 0;
    float wanderStopDurationMin = 0;
    float wanderSwitchChance = 0;
};

} // namespace Portable::Reference::Gameplay

namespace Kvd::Gameplay::Elemental::Meta::Reference {

// How a shield of one element looks on one type of bot.
struct BotElementalShieldRef : EntityRef {
    BotType botType{};
    Ref<ElementalDamageTagRef> elementalDamageTagRef;
    Ref<ElementalShieldVisualRef> elementalShieldVisualRef;
};

} // namespace Kvd::Gameplay::Elemental::Meta::Reference

namespace Portable::Reference {

// Not used by the game.
struct MosterRef : EntityRef {
    String MonsterDescriptionLid;
    String iconPath;
    String monsterNameLid;
};

} // namespace Portable::Reference
