#pragma once
#include "Regions/RegionsModel.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "Shell/Widgets/ScrollThresholds.h"

namespace Kvd::Features::Regions::Presentation {

// The selected region as streams, for a view that is bound from code. Not used by the game.
class SelectedRegionViewModel final : public IDisposable {
    const ReactiveProperty<Ref<RegionRef>> _region;
    CompositeDisposable _subscriptions;

    template<class F> Observable<std::invoke_result_t<F, Ref<RegionRef>>> Project(F project) const {
        return _region.Select(std::move(project));
    }

public:
    SelectedRegionViewModel(
        MetaModel& meta, const std::shared_ptr<RegionsModel>& regions, const std::shared_ptr<ShowCampaigns>& show)
        : _region(regions->rules.GetSelectedRegionRef()), currentProgress(Project([regions](Ref<RegionRef> region) {
              return regions->rules.GetProgressionRoomsProgress(region);
          })) {
        _subscriptions.Add(
            meta.changed().Subscribe([this, regions] { _region.value(regions->rules.GetSelectedRegionRef()); }));
        _subscriptions.Add(openRegionList.Subscribe([show] { (*show)({}); }));
    }
    void Dispose() override { _subscriptions.Dispose(); }

    const Observable<String> regionPreview = Project([](Ref<RegionRef> region) { return region->previewImage; });
    const Observable<String> bossPreview = Project([](Ref<RegionRef> region) { return region->bossImage; });
    const Observable<LocalizedStringId> regionNameLid =
        Project([](Ref<RegionRef> region) { return LocalizedStringId(region->nameLid); });
    const Observable<int32_t> regionNumber = Project([](Ref<RegionRef> region) { return region->orderN; });
    const Observable<int32_t> currentProgress;
    const Observable<int32_t> roomsTotal = Project([](Ref<RegionRef> region) { return region->rooms.Count(); });
    const ReactiveCommand<> openRegionList;
    const std::shared_ptr<Ibo::UI::Meta::ScrollThresholdsViewModel> thresholds =
        std::make_shared<Ibo::UI::Meta::ScrollThresholdsViewModel>();
};

} // namespace Kvd::Features::Regions::Presentation
