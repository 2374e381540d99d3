#pragma once
#include "Screens/Campaign/AdviseImprovement.h"
#include "Screens/Campaign/RegionViewModel.h"
#include "Screens/Heroes/HeroViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Feature::Regions::Presentation {

// Opens in place of a run that is far too hard for the player's gear, and suggests ways to get stronger.
class HardLockWindowViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    // The analytics know these names as they are spelt here.
    enum class CloseReason : int32_t {
        ButtonCLose,
        BackgroundClose,
        StoreButton,
        ShowCampaigns,
        ShowAfk,
        ShowTrials,
        ShowChallenges,
        PlayButton
    };

    HardLockWindowViewModel(Ref<RegionRef> regionRef, std::shared_ptr<MetaModel> meta, OwnScope scope);

    int32_t version() const override { return _meta->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    void Close() override;

    const std::shared_ptr<HeroViewModel> hero;
    const std::shared_ptr<RegionViewModel> region;
    CloseReason closeReason = CloseReason::BackgroundClose;

    // What the player can improve at once, and the way there.
    LocalizedStringId advice() const { return GetAdvice().text; }
    bool hasAdvice() const { return GetAdvice().page.has_value(); }
    void FollowAdvice();
    bool canShowAfk() const;
    bool canShowStore() const { return true; }
    bool canShowTrials() const;
    bool canShowChallenges() const;
    // Each does nothing while its feature is not available.
    void ShowAfk();
    void ShowStore();
    void ShowTrials();
    void ShowChallenges();
    // Selects the previous region of the campaign, if there is one.
    void ShowCampaigns();

    void CloseByBackground() { CloseFor(CloseReason::BackgroundClose); }
    void CloseByButton() { CloseFor(CloseReason::ButtonCLose); }
    void ContinueGameplayBeginning() { CloseFor(CloseReason::PlayButton); }

private:
    Advice GetAdvice() const;
    void CloseFor(CloseReason reason) {
        closeReason = reason;
        Close();
    }

    const std::shared_ptr<MetaModel> _meta;
    const OwnScope _scope;
};
DESCRIBED(HardLockWindowViewModel)
DESCRIBED(HardLockWindowViewModel::CloseReason)

} // namespace Kvd::Feature::Regions::Presentation
