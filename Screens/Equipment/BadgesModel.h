#pragma once
#include "Equipment/EquipmentModel.h"
#include "Mvvm/ValueQuery.h"

namespace Kvd::Fyr::Meta::Model {

class BadgesModel;

class FusionBadgesModel final {
public:
    explicit FusionBadgesModel(const EquipmentRules& rules) : _rules(rules) {}

    bool IsAnyFusionAvailable() const { return _rules.IsAnyFusionReady(); }
    bool IsAnyAutoFusionAvailable() const { return _rules.CanRunAutoFusion(); }
    bool IsAnyFusionAvailableFor(EquipmentId id) const { return _rules.IsFusionReady(id); }
    bool IsFusionAvailable(EquipmentId id, EquipmentId mainId, int32_t slot) const {
        return _rules.CanBeFusedWith(id, mainId, slot);
    }

private:
    const EquipmentRules& _rules;
};

class LevelUpBadgesModel final {
public:
    LevelUpBadgesModel(const EquipmentRules& rules, const BadgesModel& common) : _rules(rules), _common(common) {}

    // Considers only worn items.
    bool IsAnyLevelUpReady() const;
    bool IsLevelUpReady(EquipmentId id) const { return _rules.CanUpgradeLevel(id); }

private:
    const EquipmentRules& _rules;
    const BadgesModel& _common;
};

// Recommends what fits into an empty slot, or has a higher fusion level than the worn item without lowering the gear
// score.
class EquipBadgesModel final {
public:
    EquipBadgesModel(const std::shared_ptr<EquipmentModel>& equipment, const BadgesModel& common);

    bool IsEquipped(EquipmentId id) const { return _rules.IsEquipped(id); }
    bool IsAnyRecommendedToEquip() const { return !_isRecommendedToEquipCache.value().IsEmpty(); }
    bool IsRecommendedToEquip(EquipmentId id) const { return _isRecommendedToEquipCache.value().Contains(id); }

private:
    const EquipmentRules& _rules;
    const Mvvm::ValueQuery<Set<EquipmentId>> _isRecommendedToEquipCache;
};

// Says which equipment can be fused, upgraded or is worth wearing. Its lists are cached until the meta game changes.
class BadgesModel final {
public:
    using SlotContent = std::pair<EquipmentSlotId, std::optional<EquipmentId>>;

    explicit BadgesModel(std::shared_ptr<EquipmentModel> equipment);

    const List<EquipmentId>& allEquipment() const { return _allEquipmentCache.value(); }
    const List<SlotContent>& equippedEquipment() const { return _equippedCache.value(); }

    const FusionBadgesModel fusionBadgesModel;
    const LevelUpBadgesModel levelUpBadgesModel;
    const EquipBadgesModel equipBadgesModel;

private:
    const Mvvm::ValueQuery<List<EquipmentId>> _allEquipmentCache;
    const Mvvm::ValueQuery<List<SlotContent>> _equippedCache;
};

} // namespace Kvd::Fyr::Meta::Model

using Kvd::Fyr::Meta::Model::BadgesModel;
