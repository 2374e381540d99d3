#include "Regions/RegionsRules.h"

#include "Records/Campaign.h"
#include "Records/GameplayConfig.h"
#include "Records/RegionConditions.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Feature::Regions::Rules {

using namespace State;

namespace {

const MetaFeature<RegionsRules> regionsFeature;

} // namespace

RegionsRules::RegionsRules(PlayRules& rules)
    : _reference(*rules.reference), _acts(_reference.GetAll<CampaignActRef>().Clone()), _regions(rules.state),
      _actStates(rules.state) {
    _acts.Sort([](const auto& a, const auto& b) { return a->order < b->order; });

    rules.evaluator.AddParameter("region", [this]() -> Decimal {
        const Ref<RegionRef> region = GetCurrentCampaignRegionRef();
        // A new player has none before his first session.
        return region && _regions.Find(&RegionState::regionRef, region) ? region->orderN : 0;
    });
    rules.conditionRules.Add<RegionProgressConditionRef>([this](const auto& condition) {
        return IsUnlocked(condition.regionRef) && GetRoomsProgress(condition.regionRef) >= condition.roomsCleared;
    });
    rules.conditionRules.Add<RegionIndexConditionRef>(
        [this](const auto&) { return GetCompletedCampaignRegionsCount(); }, &RegionIndexConditionRef::regionIndex);
}

void RegionsRules::Start() {
    for (const Ref<RegionRef> region : _reference.GetAll<RegionRef>())
        _regions.GetOrAdd(&RegionState::regionRef, region);
    for (const Ref<CampaignActRef> act : _reference.GetAll<CampaignActRef>())
        _actStates.GetOrAdd(&CampaignActState::actRef, act);
    UpdateUnlocks();
}

void RegionsRules::UpdateUnlocks() {
    for (const Ref<RegionRef> region : _reference.GetAll<RegionRef>())
        if (!region->requiredRef || IsComplete(region->requiredRef))
            _regions.Get(&RegionState::regionRef, region).Set(&RegionState::isUnlocked, true);
    for (const Ref<CampaignActRef> act : _acts) {
        _actStates.Get(&CampaignActState::actRef, act).Set(&CampaignActState::isUnlocked, true);
        if (!IsComplete(act)) break;
    }
}

bool RegionsRules::IsUnlocked(Ref<RegionRef> region) const {
    return _regions.GetOrDefault(&RegionState::regionRef, region).isUnlocked;
}

bool RegionsRules::IsComplete(Ref<RegionRef> region) const { return GetRoomsProgress(region) >= region->rooms.Count(); }

bool RegionsRules::IsComplete(Ref<CampaignActRef> act) const { return IsComplete(act->regions.Last()); }

int32_t RegionsRules::GetRoomsProgress(Ref<RegionRef> region) const {
    return _regions.GetOrDefault(&RegionState::regionRef, region).progress;
}

int32_t RegionsRules::GetCompletedCampaignRegionsCount() const {
    return _regions
        .Where([](const RegionState& region) {
        return region.regionRef->gameplayType == GameplayType::Campaign &&
               region.progress >= region.regionRef->rooms.Count();
    }).Count();
}

Ref<CampaignActRef> RegionsRules::GetCurrentCampaignActRef() const {
    for (const Ref<CampaignActRef> act : _acts)
        if (!IsComplete(act)) return act;
    return _acts.IsEmpty() ? nullptr : _acts.Last();
}

Ref<RegionRef> RegionsRules::GetCurrentCampaignRegionRef() const {
    const Ref<CampaignActRef> act = GetCurrentCampaignActRef();
    if (!act) return nullptr;
    for (const Ref<RegionRef> region : act->regions)
        if (!IsComplete(region)) return region;
    return act->regions.Last();
}

} // namespace Kvd::Feature::Regions::Rules
