#pragma once
#include "Records/RegionConditions.h"
#include "Regions/RegionsModel.h"

namespace Kvd::Feature::Regions::Presentation {

// A goal of a region that counts something.
class DefaultRegionConditionViewModel : public Mvvm::IVersioned {
public:
    DefaultRegionConditionViewModel(Ref<RegionConditionRef> condition, std::shared_ptr<RegionsModel> regions)
        : regionConditionRef(condition), _regions(std::move(regions)) {}

    int32_t version() const override { return _regions->version(); }

    int32_t targetValue() const { return regionConditionRef->count; }
    int32_t currentValue() const { return isFinished() ? targetValue() : statisticsValue(); }
    float progressFraction() const { return targetValue() > 0 ? float(currentValue()) / float(targetValue()) : 0; }
    bool isFinished() const { return _regions->rules.finished.IsFinished(regionConditionRef); }
    bool statisticsExists() const { return _regions->statistics.StatisticsExists(regionConditionRef); }
    int32_t statisticsValue() const { return _regions->statistics.GetStatisticsValue(regionConditionRef); }

    const Ref<RegionConditionRef> regionConditionRef;

private:
    const std::shared_ptr<RegionsModel> _regions;
};
DESCRIBED(DefaultRegionConditionViewModel)
using IRegionConditionViewModel = DefaultRegionConditionViewModel;

// A goal with a time limit, for one room or for the region. Its values are seconds; the current one is the best time.
struct TimeRegionConditionViewModel final : DefaultRegionConditionViewModel {
    using DefaultRegionConditionViewModel::DefaultRegionConditionViewModel;

    bool hasTime() const { return currentValue() > 0; }
    TimeSpan currentTime() const { return currentValue() * TimeSpan::Second; }
    TimeSpan targetTime() const { return targetValue() * TimeSpan::Second; }
    // Each is none for a goal of the other kind.
    Ref<CompleteAnyRoomInTimeConditionRef> completeAnyRoomInTimeConditionRef() const {
        return regionConditionRef.As<CompleteAnyRoomInTimeConditionRef>();
    }
    Ref<CompleteRegionInTimeConditionRef> completeRegionInTimeConditionRef() const {
        return regionConditionRef.As<CompleteRegionInTimeConditionRef>();
    }
};
DESCRIBED(TimeRegionConditionViewModel)

// Returns a view model of the fitting kind for each goal of the region.
List<std::shared_ptr<IRegionConditionViewModel>> CreateRegionConditions(
    Ref<RegionRef> region, const std::shared_ptr<RegionsModel>& regions);

} // namespace Kvd::Feature::Regions::Presentation

using Kvd::Feature::Regions::Presentation::IRegionConditionViewModel;
