#include "Core/Configurations/PveBotConfiguration.h"

#include "Mathematics/RandomHelper.h"
#include "Records/Bots.h"

namespace Gameplay::AI {

PveBotConfiguration::PveBotConfiguration(Ref<BotAssemblyRef> botAssembly)
    : botAssemblyRef(botAssembly), botPrototypeRef(botAssembly->prototype), attacks(botPrototypeRef),
      moveSpeed(botPrototypeRef->moveSpeed) {}

PveBotConfiguration::PveBotConfiguration(Ref<BotAssemblyRef> botAssembly, IRandomHelper& random)
    : PveBotConfiguration(botAssembly) {
    moveSpeed += random.GetRange(-botPrototypeRef->moveSpeedDelta, botPrototypeRef->moveSpeedDelta);
}

float PveBotConfiguration::baseHp() const { return botPrototypeRef->baseHp; }
float PveBotConfiguration::height() const { return botPrototypeRef->height; }
float PveBotConfiguration::turnSpeed() const { return botPrototypeRef->turnSpeed; }
float PveBotConfiguration::dashReactionDelay() const { return botPrototypeRef->dashReactionDelay; }
float PveBotConfiguration::moveDelayMin() const { return botPrototypeRef->moveDelayMin; }
float PveBotConfiguration::moveDelayMax() const { return botPrototypeRef->moveDelayMax; }
bool PveBotConfiguration::isBoss() const { return botAssemblyRef->isBoss; }
bool PveBotConfiguration::projectileAutoTarget() const { return botPrototypeRef->projectileAutoTarget; }
LocalizedStringId PveBotConfiguration::displayName() const { return botAssemblyRef->monsterNameLid; }
const List<String>& PveBotConfiguration::affixNames() const { return botAssemblyRef->monsterAffixLids; }
EntityRefId PveBotConfiguration::botPrototypeId() const { return botPrototypeRef->id; }
Ref<BotWanderRef> PveBotConfiguration::botWanderRef() const { return botPrototypeRef->wanderRef; }
Ref<BotWanderRef> PveBotConfiguration::botIgnoreRef() const { return botPrototypeRef->ignoreRef; }
Ref<BotWanderRef> PveBotConfiguration::botPreWanderRef() const { return botPrototypeRef->preWanderRef; }

} // namespace Gameplay::AI
