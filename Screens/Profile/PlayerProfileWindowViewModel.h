#pragma once
#include "Screens/Heroes/HeroLevelViewModels.h"
#include "Screens/Lobby/LandingSceneModel.h"
#include "Screens/Profile/PlayerNicknameWindowViewModel.h"
#include "Screens/Profile/PlayerProfileEquipment.h"
#include "Screens/Subscriptions/SubscriptionViewModel.h"
#include "Settings/FeatureToggles.h"
#include "Shell/Common/PlayerIdViewModel.h"

namespace Kvd::Features::PlayerProfile::Presentation {

// The player's name, level and experience.
class PlayerProfileSummaryViewModel final {
public:
    PlayerProfileSummaryViewModel(SharedProfile profile, std::shared_ptr<ShowPlayerNicknameWindow> showNickname,
        std::shared_ptr<IPlayerInfoHolder> player, std::shared_ptr<MetaModel> meta);

    // Does nothing in another player's profile.
    void OnChangeNicknameButton() const;

    const bool isProfileOfLocalUser;
    const String icon, name;
    int32_t level;
    // Experience counted from the first level on. At the last level, expRequired is what that level required.
    int32_t expCurrent, expRequired;
    float expProgress;

private:
    const std::shared_ptr<ShowPlayerNicknameWindow> _showNickname;
};
DESCRIBED(PlayerProfileSummaryViewModel)
using PlayerProfileSummaryViewModelFactory = ViewModelFactory<PlayerProfileSummaryViewModel, SharedProfile>;

struct PlayerProfileHeroInfoViewModel final {
    explicit PlayerProfileHeroInfoViewModel(const PlayerProfileData& profile);

    const LocalizedStringId name;
    const int32_t level;
    const OutfitSummary outfitSummary;
    // One for each evolution of the hero, unlocked up to the current one.
    const ViewModels<Heroes::Presentation::IHeroEvolutionViewModel> evolutions;
};
DESCRIBED(PlayerProfileHeroInfoViewModel)

using PlayerProfilePlayerIdViewModelFactory = ViewModelFactory<PlayerIdViewModel, String>;

// The profile of the local player or of another, whose hero then stands in the lobby until the window closes.
class PlayerProfileWindowViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    PlayerProfileWindowViewModel(std::shared_ptr<FeatureToggles> toggles,
        std::shared_ptr<LandingScreenBackgroundModel> background,
        std::shared_ptr<PlayerProfileOutfitViewModelFactory> makeOutfit,
        std::shared_ptr<PlayerProfileSummaryViewModelFactory> makeSummary,
        std::shared_ptr<PlayerProfilePlayerIdViewModelFactory> makePlayerId,
        std::shared_ptr<SubscriptionMascotViewModelFactory> makeMascot);

    int32_t version() const override { return _version; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::windowsWithTopBar; }
    void SetClosed() override;
    // Replaces the profile and all view models made from it. Must be called before the window is shown.
    void InternalUpdate(PlayerProfileData data);

    const bool use3DBackground;
    const std::shared_ptr<SubscriptionMascotViewModel> subscriptionMascot;
    std::shared_ptr<PlayerProfileOutfitViewModel> outfit;
    std::shared_ptr<PlayerProfileSummaryViewModel> profileSummary;
    std::shared_ptr<PlayerIdViewModel> playerId;
    std::shared_ptr<PlayerProfileHeroInfoViewModel> heroInfo;
    ViewModels<IEquipmentSetViewModel> activeSets;
    bool activeSetsEmpty() const { return activeSets->Count() == 0; }

private:
    const std::shared_ptr<LandingScreenBackgroundModel> _background;
    const std::shared_ptr<PlayerProfileOutfitViewModelFactory> _makeOutfit;
    const std::shared_ptr<PlayerProfileSummaryViewModelFactory> _makeSummary;
    const std::shared_ptr<PlayerProfilePlayerIdViewModelFactory> _makePlayerId;
    int32_t _version = 0;
};
DESCRIBED(PlayerProfileWindowViewModel)
using PlayerProfileWindowViewModelFactory = ViewModelFactory<PlayerProfileWindowViewModel>;

} // namespace Kvd::Features::PlayerProfile::Presentation
