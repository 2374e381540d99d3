#pragma once
#include "Current/Campaign.h"
#include "Rules/PlayRules.h"

namespace Kvd::Feature::Regions::Rules {

// How far the player has come in the campaign. Formulas know the current region by its number, as "region".
class RegionsRules final : public IStartupRules {
public:
    explicit RegionsRules(PlayRules& rules);

    bool IsUnlocked(Ref<RegionRef> region) const;
    bool IsComplete(Ref<RegionRef> region) const;
    bool IsComplete(Ref<CampaignActRef> act) const;
    // The best so far.
    int32_t GetRoomsProgress(Ref<RegionRef> region) const;
    int32_t GetCompletedCampaignRegionsCount() const;

    // The first that is not complete, or else the last; none without a campaign.
    Ref<CampaignActRef> GetCurrentCampaignActRef() const;
    Ref<RegionRef> GetCurrentCampaignRegionRef() const;

private:
    void Start() override;
    void UpdateUnlocks();

    const IReference& _reference;
    List<Ref<CampaignActRef>> _acts; // in their order
    TrackedTable<Regions::State::RegionState> _regions;
    TrackedTable<Regions::State::CampaignActState> _actStates;
};

} // namespace Kvd::Feature::Regions::Rules

using Kvd::Feature::Regions::Rules::RegionsRules;
