#include "Core/RunData/GameplayState.h"

#include "Scene/Instantiate.h"
#include "Types/Describe.h"

namespace Gameplay::Weapon {

DESCRIBE(WeaponState, FIELDS(weaponRef, ammoCount, clipSize))
DESCRIBE(AmmoState, FIELDS(ammoRef, amount, maxAmount))

} // namespace Gameplay::Weapon

namespace Gameplay {

DESCRIBE(RoomEndReasonTypes, VALUES(Lose, Passed, UserExit, Restart, ExitFromTowerSave, HardEnrage, TimeIsUp))
DESCRIBE(GameplayState::Part, VALUES(Tutorial, AfterTutorialMissions, Common, Test, Challenge, Trials))
DESCRIBE(GameplayState,
    FIELDS(part, scenarioRef, mapRefs, id, gameplaySeed, generatedLevelSeed, health, maxHealth, totalMastery, regionRef,
        startRoomIndex, startRoomRef, roomIndex, roomRef, chosenAbilitiesLevels, equippedWeaponSkins,
        equippedGrenadeRef, modifiersUsage, modifiersData, weaponStates, selectedWeapon, ammoStates, dropCounters,
        dropItems, completedScenarios, revivesUsed, enemiesKilledCount, bossesKilledCount, hordeEventDifficultyId,
        hordeEventMatchId, hordeEventWinStreak, rewardForWin, rewardForLose, challengeId, sectorId, bonusCurrency,
        armorPoints, gameplayType, lastBossesKilledCount, bossRoomsCleared, battleRoomsCleared, heroRef,
        enemiesKilledWithHeadshot, timeInRoomSeconds, timeInGameplaySeconds, enterDirection, roomItemsDrops,
        elementalDamageTagRef, lastRoomEndReason, isGameplayFinished, gameplayRestoreCount, enemyKillInfos,
        roomCompletionTimes, skillsUsed, rerollAbilitiesTimes, rerollAbilitiesLimit, allAbilitiesRef,
        availableMasterLevelsForAllAbilities, unchosenAbilities, unchosenAbilityTags))

GameplayState GameplayState::Clone() const {
    GameplayState copy;
    CopyValue(TypeOf<GameplayState>(), this, &copy);
    return copy;
}

} // namespace Gameplay
