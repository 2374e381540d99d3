#include "Screens/Campaign/RegionConditionViewModels.h"

#include "Types/Describe.h"

namespace Kvd::Feature::Regions::Presentation {

DESCRIBE(
    DefaultRegionConditionViewModel, BASE(Mvvm::IVersioned) PROPERTIES(regionConditionRef, targetValue, currentValue,
                                         progressFraction, isFinished, statisticsExists, statisticsValue))
DESCRIBE(
    TimeRegionConditionViewModel, BASE(DefaultRegionConditionViewModel) PROPERTIES(hasTime, currentTime, targetTime,
                                      completeAnyRoomInTimeConditionRef, completeRegionInTimeConditionRef))

List<std::shared_ptr<IRegionConditionViewModel>> CreateRegionConditions(
    Ref<RegionRef> region, const std::shared_ptr<RegionsModel>& regions) {
    List<std::shared_ptr<IRegionConditionViewModel>> conditions;
    for (const Ref<RegionConditionRef> condition : RegionsRules::GetConditions(region)) {
        if (condition.As<CompleteAnyRoomInTimeConditionRef>() || condition.As<CompleteRegionInTimeConditionRef>())
            conditions.Add(std::make_shared<TimeRegionConditionViewModel>(condition, regions));
        else
            conditions.Add(std::make_shared<DefaultRegionConditionViewModel>(condition, regions));
    }
    return conditions;
}

} // namespace Kvd::Feature::Regions::Presentation
