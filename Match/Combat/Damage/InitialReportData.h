#pragma once
#include "Core/Contexts.h"
#include "Reference/TextIds.h"

// The set-up of a fight, to go with its DamageDealtReport. Ranks, tiers and levels count from 1.
namespace Kvd::DamageLogRecorder {

struct InitialReportData {
    struct EquipmentItemData {
        EntityRefId id;
        int32_t tier = 0, level = 0;
    };
    struct MetaAttackData {
        float value = 0;
    };
    struct HeroReportData {
        EntityRefId id;
        int32_t rank = 0, level = 0, generalTalents = 0, heroTalents = 0;
        MetaAttackData metaAttack;
        EntityRefId weapon;
        Map<EntityRefId, EquipmentItemData> equipment; // by category
    };
    struct MasteryData {
        List<EntityRefId> talents; // the ability levels chosen so far
    };
    struct ShieldData {
        EntityRefId element, id;
    };
    struct AttackData {
        EntityRefId id;
        float interval = 0; // seconds
    };
    struct EnemyData {
        EntityRefId id;
        std::optional<ShieldData> shield;
        List<AttackData> attacks;
    };
    struct RoomData {
        float power = 0;
        std::optional<EnemyData> enemy; // the first test bot
    };

    InitialReportData() = default;
    explicit InitialReportData(SingletonContext& singleton);

    HeroReportData hero;
    MasteryData mastery;
    RoomData room;
};
DESCRIBED(InitialReportData::EquipmentItemData)
DESCRIBED(InitialReportData::MetaAttackData)
DESCRIBED(InitialReportData::HeroReportData)
DESCRIBED(InitialReportData::MasteryData)
DESCRIBED(InitialReportData::ShieldData)
DESCRIBED(InitialReportData::AttackData)
DESCRIBED(InitialReportData::EnemyData)
DESCRIBED(InitialReportData::RoomData)
DESCRIBED(InitialReportData)

} // namespace Kvd::DamageLogRecorder
