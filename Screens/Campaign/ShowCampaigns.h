#pragma once
#include "Records/Forward/Rooms.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

// The ways into the campaign's screens, and to what has gathered while the player was away.
namespace Kvd::Feature::Regions::Presentation {

// Opens the map unless it is open, and selects the region if one is given and unlocked.
struct ShowCampaigns : std::function<void(Ref<RegionRef> region)> {
    using function::function;
};
// Opens the map at the box's act, and shows what the box holds.
struct ShowCampaignActRewardBox : std::function<void(Ref<CampaignActRewardBoxRef> box)> {
    using function::function;
};
struct ShowRegionConditionsScreen : std::function<Async<>(Ref<RegionRef> region, CancellationToken token)> {
    using function::function;
};
// Warns that the region is too hard. Returns false only when the player wants to play it anyway, and may.
struct ShowHardLock : std::function<Async<bool>(Ref<RegionRef> region, CancellationToken token)> {
    using function::function;
};
struct ShowAfkRewards : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Feature::Regions::Presentation

using Kvd::Feature::Regions::Presentation::ShowAfkRewards;
using Kvd::Feature::Regions::Presentation::ShowCampaignActRewardBox;
using Kvd::Feature::Regions::Presentation::ShowCampaigns;
