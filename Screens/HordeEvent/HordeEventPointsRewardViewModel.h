#pragma once
#include "Records/HordeEvents.h"

namespace Kvd::Features::HordeEvent::Presentation {

// Event points that a run has earned or can still earn, with the texts of their tooltip.
struct HordeEventPointsRewardViewModel {
    HordeEventPointsRewardViewModel(Ref<HordeEventPointsRef> pointsRef, int64_t points)
        : pointsRef(pointsRef), points(points) {}
    virtual ~HordeEventPointsRewardViewModel() = default;

    LocalizedStringId name() const { return pointsRef->locName; }
    LocalizedStringId description() const { return pointsRef->locDescription; }

    Ref<HordeEventPointsRef> pointsRef;
    int64_t points;
};
DESCRIBED(HordeEventPointsRewardViewModel)

// The extra points that the event's premium adds to a run.
struct HordeEventBonusPointsRewardsViewModel final : HordeEventPointsRewardViewModel {
    HordeEventBonusPointsRewardsViewModel(
        Ref<HordeEventPointsRef> pointsRef, int64_t points, Ref<HordeEventPremiumRef> premiumRef, float bonusCoef)
        : HordeEventPointsRewardViewModel(pointsRef, points), premiumRef(premiumRef), bonusCoef(bonusCoef) {}

    Ref<HordeEventPremiumRef> premiumRef;
    float bonusCoef; // in percent of the base points
};
DESCRIBED(HordeEventBonusPointsRewardsViewModel)

} // namespace Kvd::Features::HordeEvent::Presentation

using Kvd::Features::HordeEvent::Presentation::HordeEventBonusPointsRewardsViewModel;
using Kvd::Features::HordeEvent::Presentation::HordeEventPointsRewardViewModel;
