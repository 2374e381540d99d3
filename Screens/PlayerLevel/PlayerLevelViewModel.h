#pragma once
#include "PlayerLevel/PlayerLevelModel.h"
#include "Shell/Common/ViewModelFactory.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Shell/Navigation/NavigationInteractor.h"

namespace Kvd::Features::PlayerLevel::Presentation {

// The player's level, counted from 1, and his way to the next one.
class PlayerLevelViewModel final : public Mvvm::IVersioned {
public:
    PlayerLevelViewModel(std::shared_ptr<PlayerLevelModel> levels,
        std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards,
        std::shared_ptr<INavigationInteractor> navigation)
        : _levels(std::move(levels)), _makeRewards(std::move(makeRewards)), _navigation(std::move(navigation)) {}

    int32_t version() const override { return _levels->version(); }

    int32_t level() const { return _levels->rules.GetLevelIndex() + 1; }
    int32_t maxLevel() const { return _levels->rules.GetMaxLevelIndex() + 1; }
    int32_t claimedLevel() const { return _levels->rules.GetClaimedLevelIndex() + 1; }
    // Progress within the level, from 0 to 1.
    float progress() const { return _levels->rules.GetLevelProgressByExp(_levels->rules.GetExp()); }
    std::shared_ptr<InventoryRewardsViewModel> unclaimedLevelsReward() const {
        return (*_makeRewards)(_levels->rules.GetUnclaimedLevelsReward());
    }
    void OnShowPlayerProfileButton() const { _navigation->NavigateTo(MainPages::Profile); }

private:
    const std::shared_ptr<PlayerLevelModel> _levels;
    const std::shared_ptr<InventoryRewardsViewModelFactory> _makeRewards;
    const std::shared_ptr<INavigationInteractor> _navigation;
};
DESCRIBED(PlayerLevelViewModel)
using PlayerLevelViewModelFactory = ViewModelFactory<PlayerLevelViewModel>;

// Experience as an item of a reward.
struct PlayerExpViewModel final : IInventoryItemViewModel {
    explicit PlayerExpViewModel(Ref<PlayerExpRef> experience) : playerExpRef(experience) {}

    int32_t version() const override { return 0; }
    Ref<InventoryRef> inventoryRef() const override { return playerExpRef; }

    const Ref<PlayerExpRef> playerExpRef;
};
DESCRIBED(PlayerExpViewModel)

} // namespace Kvd::Features::PlayerLevel::Presentation

using Kvd::Features::PlayerLevel::Presentation::PlayerLevelViewModel;
using Kvd::Features::PlayerLevel::Presentation::PlayerLevelViewModelFactory;
