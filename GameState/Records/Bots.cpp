#include "Records/Bots.h"

#include "Types/Describe.h"

DESCRIBE(BotType,
    VALUES(None, Joe, Runner, AcidSpitter, FlyerRanged, Exploder, EnragedTank, Sniper, Summoner, Zyborg, TheThing,
        FlyingMenace, Brute, SimpleTank, Dodger, Boomer, Scorp, Scorpy1, Scorpy2, ExploderFM, Puker, Pouncer, Buffer,
        Rat, TowerShield, Rocket, Clown, FireSpitter, GlueSpitter, SuperZyborg, BurstShooter, Lady, ZyborgTG))
DESCRIBE(CharacterSizeType, VALUES(Small, Common, Large))

namespace Portable::Reference::Gameplay {

DESCRIBE(BotAssemblyRef, BASE(EntityRef) FIELDS(botSkinRefs, categories, generic, iconPath, isBoss, monsterAffixLids,
                             monsterDescriptionLid, monsterNameLid, prototype, sizeType))
DESCRIBE(BotPrototypeRef, BASE(EntityRef) FIELDS(attacks, baseHp, dashReactionDelay, entityPath, height, ignoreRef,
                              modifiers, moveDelayMax, moveDelayMin, moveSpeed, moveSpeedDelta, navMeshAgentName,
                              preWanderRef, projectileAutoTarget, pveBotType, radiusOverride, turnSpeed, wanderRef))
DESCRIBE(BotSkinRef, BASE(EntityRef) FIELDS(prefab, tag))
DESCRIBE(BotTypePropertiesRef, BASE(EntityRef) FIELDS(botType, decapitationEffect))
DESCRIBE(BotCategoryRef, BASE(EntityRef))
DESCRIBE(BotSpecialActionRef, BASE(EntityRef))
DESCRIBE(BotWanderRef, BASE(EntityRef) FIELDS(chaseAfterDamaged, chaseDurationMax, chaseDurationMin, chaseSwitchChance,
                           preWanderPostPeriod, switchCheckInterval, wanderAfterAttack, wanderAngle,
                           wanderAngleBackward, wanderDurationMax, wanderDurationMin, wanderExitDelayMax,
                           wanderExitDelayMin, wanderInitial, wanderMovesLimit, wanderSpeedCoef, wanderSphereRadiusMax,
                           wanderSphereRadiusMin, wanderStopDurationMax, wanderStopDurationMin, wanderSwitchChance))

} // namespace Portable::Reference::Gameplay

namespace Kvd::Gameplay::Elemental::Meta::Reference {

DESCRIBE(BotElementalShieldRef, BASE(EntityRef) FIELDS(botType, elementalDamageTagRef, elementalShieldVisualRef))

} // namespace Kvd::Gameplay::Elemental::Meta::Reference

namespace Portable::Reference {

DESCRIBE(MosterRef, BASE(EntityRef) FIELDS(MonsterDescriptionLid, iconPath, monsterNameLid))

} // namespace Portable::Reference
