#include "Advertising/AdPlacementRules.h"

#include "Records/Advertising.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Advertising::Rules {

static const MetaFeature<AdPlacementRules> adPlacementFeature;

const List<Ref<AdPlacementRef>>& AdPlacementRules::GetAllPlacementRefs() const {
    return _rules.reference->GetAll<AdPlacementRef>();
}

void AdPlacementRules::SetCooldown(Ref<AdPlacementRef> placement) {
    Tracked<AdPlacementState> row = RowOf(placement);
    row.Set(&AdPlacementState::useCooldownTask, _rules.taskRules.Start(placement->useCooldownTask));
    row.Set(&AdPlacementState::status, AdPlacementStatus::UseCooldown);
}

void AdPlacementRules::Start() {
    for (const Ref<AdPlacementRef> placement : GetAllPlacementRefs())
        _placements.GetOrAdd(&AdPlacementState::adPlacementRef, placement);
}

void AdPlacementRules::Update() {
    for (Tracked<AdPlacementState> row : _placements.Where(&AdPlacementState::status, AdPlacementStatus::UseCooldown))
        if (_rules.taskRules.IsCompleted(row->useCooldownTask))
            row.Set(&AdPlacementState::status, AdPlacementStatus::Ready);
}

} // namespace Kvd::Advertising::Rules
