#include "Cutscenes/Triggers/CutsceneTriggers.h"

#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Cutscenes {

DESCRIBE(CutsceneTrigger, BASE(Component) FIELDS(director))
DESCRIBE(CutsceneBotSpawnTrigger, BASE(CutsceneTrigger) FIELDS(botType, onlyBosses))
DESCRIBE(CutsceneDeathTrigger, BASE(CutsceneTrigger) FIELDS(deathCutsceneDelay))
DESCRIBE(CutscenePhysicalTrigger, BASE(CutsceneTrigger))
DESCRIBE(CutsceneRegionTrigger::TriggerWhen, VALUES(RegionStart, RegionCleared))
DESCRIBE(CutsceneRegionTrigger, BASE(CutsceneTrigger) FIELDS(triggerWhen, gameplayType, regionRefOrderN))
DESCRIBE(CutsceneTutorialBotTrigger, BASE(CutsceneTrigger) FIELDS(botType, withElementalShield, scenarioId))
DESCRIBE(
    CutsceneTutorialBotDeathTrigger, BASE(CutsceneTutorialBotTrigger) FIELDS(killedWithElementalWeapon, modifierRefId))
DESCRIBE(CutsceneTutorialBotShootCountTrigger, BASE(CutsceneTutorialBotTrigger) FIELDS(shootCount, maxWaitTimeSeconds))
DESCRIBE(WeaponDropSignalReceiver, BASE(Component) FIELDS(weaponRefId, showNavigationLine) ACTIONS(OnSignalReceived))

template<class E> static String EnumName(E value) { return TypeOf<E>().NameOf(int64_t(value)); }

String CutsceneBotSpawnTrigger::triggerKey() const { return Format("{0}_{1}", Object().name, EnumName(botType)); }

String CutsceneRegionTrigger::triggerKey() const {
    return Format("{0}_{1}_{2}_{3}", Object().name, EnumName(triggerWhen), EnumName(gameplayType), regionRefOrderN);
}

} // namespace Kvd::Features::Gameplay::Cutscenes
