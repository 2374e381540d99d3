#pragma once
#include "Mvvm/AsyncCommand.h"
#include "Mvvm/Command.h"
#include "Records/GameConfig.h"
#include "Screens/Campaign/CampaignActViewModel.h"
#include "Screens/Heroes/HeroViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Feature::Regions::Presentation {

// The map of the campaign: the acts, the regions of the selected act, and the way into the selected region.
class CampaignsScreenViewModel final : public Ibo::UI::RootDialog<>,
                                       public Mvvm::IVersioned,
                                       public std::enable_shared_from_this<CampaignsScreenViewModel> {
public:
    using Act = std::shared_ptr<CampaignActViewModel>;
    using Region = std::shared_ptr<RegionViewModel>;

    CampaignsScreenViewModel(
        std::shared_ptr<RegionsModel> regions, std::shared_ptr<MetaNavigator> uiModel, OwnScope scope);

    int32_t version() const override { return _regions->version() + _uiModel->version() + _versionInternal; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::windowsWithTopBar; }
    void SetClosed() override {
        RootDialog::SetClosed();
        _cts.Cancel();
    }

    const std::shared_ptr<HeroViewModel> hero;
    List<Act> acts;
    Act selectedAct;
    // Regions of the act; empty, and without a selection, for a locked act.
    List<Region> regions;
    Region selectedRegion;
    // The last one that was selected. Never null, so that the hidden panel of a locked act keeps its values.
    Region shownRegion;
    int32_t actsScrollIndex = 0, regionsScrollIndex = -1;

    void TrySelectAct(Act act);
    // A locked region is shown, but does not become the stored selection.
    void TrySelectRegion(Region region);
    // Selects a region for other screens; a locked region is ignored.
    void SelectRegion(Ref<RegionRef> region);
    void SelectBox(Ref<CampaignActRewardBoxRef> box);

    // What makes the player strong enough for the shown region.
    LocalizedStringId advice() const;

    // Downloads.
    std::shared_ptr<IDlcGateViewModel> actDlcGate() const { return selectedAct->gate; }
    std::shared_ptr<IDlcGateViewModel> regionDlcGate() const { return selectedRegion ? selectedRegion->gate : nullptr; }
    bool isRegionDownloaded() const { return selectedRegion && selectedRegion->gate->IsDownloaded(); }
    bool isRegionInfoVisible() const { return selectedAct->isUnlocked() && isRegionDownloaded(); }
    bool isDownloadRequired() const { return selectedRegion && !isRegionDownloaded(); }
    void PrepareGate() { PrepareGateAsync().Detach(); }

    // Checks the lock, the difficulty, the download, the reminders and the price, and starts the run.
    const std::shared_ptr<Mvvm::ICommand> tryStartRegionGameplay;
    LocalizedStringId lockedHintText() const { return Config().campaignFeatureConfigRef->lockedHintText; }
    bool canForceSkipRegion() const { return selectedRegion && selectedRegion->canForceSkip(); }
    void ForceSkipCampaignGameplay() const;
    void ShowMoreRewards() const;

    bool isPlayButtonHighlighted() const { return IsHighlighted(UIElementIdFactory::CampaignsScreenPlayButton()); }
    bool isCurrentRegionHighlighted() const {
        return IsHighlighted(UIElementIdFactory::CurrentRegionOnCampaignsScreen());
    }
    bool isDlcGateButtonHighlighted() const { return IsHighlighted(UIElementIdFactory::CampaignsDlcGateButton()); }

private:
    const GameConfigRef& Config() const { return _scope->Resolve<MetaModel>()->rules.configRef; }
    bool IsHighlighted(const UIElementId& id) const { return _uiModel->IsElementHighlighted(id); }
    Act FindAct(Ref<CampaignActRef> act) const;
    void InitSelectedActAndRegion() { TrySelectAct(FindAct(_regions->rules.GetSelectedRegionRef()->actRef)); }
    void RefreshScrollIndex();
    void OnRegionSelected();
    Async<> PrepareGateAsync();

    Async<> TryStartRegionGameplay(CancellationToken token);
    // Shows at most one reminder between two runs. Returns whether the run may start.
    Async<bool> Remind(CancellationToken token);
    Async<bool> ShowTalentsDialog(CancellationToken token);
    Async<bool> ShowEquipDialog(CancellationToken token);
    void StartCampaignGameplay(const RegionViewModel& region) const;

    const std::shared_ptr<RegionsModel> _regions;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const OwnScope _scope;
    CancellationSource _cts;
    Mvvm::AsyncCommand _play;
    List<std::shared_ptr<IDlcGateViewModel>> _dlcInProgess;
    Disposable _playButtonMark; // held while the selected region can be played, for the tutorial
    int32_t _versionInternal = 0;
};
DESCRIBED(CampaignsScreenViewModel)

} // namespace Kvd::Feature::Regions::Presentation

using Kvd::Feature::Regions::Presentation::CampaignsScreenViewModel;
