#include "Combat/Damage/InitialReportData.h"

#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Records/Abilities.h"
#include "Records/BotAttacks.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Records/Weapons.h"
#include "Types/Describe.h"

namespace Kvd::DamageLogRecorder {

DESCRIBE(InitialReportData::EquipmentItemData, FIELDS(id, tier, level))
DESCRIBE(InitialReportData::MetaAttackData, FIELDS(value))
DESCRIBE(InitialReportData::HeroReportData,
    FIELDS(id, rank, level, generalTalents, heroTalents, metaAttack, weapon, equipment))
DESCRIBE(InitialReportData::MasteryData, FIELDS(talents))
DESCRIBE(InitialReportData::ShieldData, FIELDS(element, id))
DESCRIBE(InitialReportData::AttackData, FIELDS(id, interval))
DESCRIBE(InitialReportData::EnemyData, FIELDS(id, shield, attacks))
DESCRIBE(InitialReportData::RoomData, FIELDS(power, enemy))
DESCRIBE(InitialReportData, FIELDS(hero, mastery, room))

static InitialReportData::EnemyData DescribeEnemy(const ::Gameplay::BotInfo& bot, Ref<ElementalDamageTagRef> element) {
    InitialReportData::EnemyData enemy{bot.botAssembly->id};
    if (element && bot.elementalShield) enemy.shield = {element->id, bot.elementalShield->id};
    for (const Ref<BotAttackRef> attack : bot.botAssembly->prototype->attacks) {
        float interval = 0;
        for (const AttackParams part :
            {AttackParams::delayBeforeAttack, AttackParams::delayAfterAttack, AttackParams::attackCooldown})
            if (const float* seconds = attack->attacks.Find(part)) interval += *seconds;
        enemy.attacks.Add({attack->id, interval});
    }
    return enemy;
}

InitialReportData::InitialReportData(SingletonContext& singleton) {
    const GameplayOptions& options = singleton.options();
    hero = {options.heroInfo.heroRef->id, options.heroInfo.evolutionIndex + 1, options.heroInfo.levelIndex + 1,
        options.playerInfo.talentsCount, options.heroInfo.talentsCount,
        {options.equipmentData.outfitSummary.attackTotal}, options.weaponsData.sidearmRef->id};
    for (const EquipmentInfo& item : options.equipmentInfos)
        hero.equipment.Set(item.equipmentItemRef->category->id,
            {item.equipmentItemRef->id, item.fusionLevelIndex + 1, item.upgradeLevelIndex + 1});
    for (const Ref<AbilityLevelRef> level : singleton.runData().ChosenAbilitiesLevels()) mastery.talents.Add(level->id);
    room.power = options.requiredPowerAdaptCoef.value_or(0);
    if (!options.testBotInfos.IsEmpty() && options.testBotInfos[0].botAssembly)
        room.enemy = DescribeEnemy(options.testBotInfos[0], singleton.runData().elementalDamageTagRef);
}

} // namespace Kvd::DamageLogRecorder
