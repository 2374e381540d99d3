/*
 * Fills the profile window from a snapshot of profile data. InternalUpdate puts the snapshot
 * behind a shared pointer, rebuilds the outfit, summary, player id, hero and active sets from it,
 * and then raises the version. Whether the profile is the local player's is decided in the
 * summary; the window relies on that answer to know if it must place the hero in the lobby scene
 * and reset the scene on closing. SetClosed therefore needs at least one InternalUpdate before it.
 */
#include "Screens/Profile/PlayerProfileWindowViewModel.h"

#include "PlayerLevel/PlayerLevelRules.h"

namespace Kvd::Features::PlayerProfile::Presentation {

using Heroes::Presentation::IHeroEvolutionViewModel;

struct PlayerProfileHeroEvolutionViewModel final : IHeroEvolutionViewModel {
    explicit PlayerProfileHeroEvolutionViewModel(bool isUnlocked) : _isUnlocked(isUnlocked) {}

    bool isEvolutionUnlocked() const override { return _isUnlocked; }

private:
    const bool _isUnlocked;
};

DESCRIBE(PlayerProfileHeroEvolutionViewModel, BASE(IHeroEvolutionViewModel))
DESCRIBE(PlayerProfileSummaryViewModel, PROPERTIES(isProfileOfLocalUser, icon, name, level, expCurrent, expRequired,
                                            expProgress) ACTIONS(OnChangeNicknameButton))
DESCRIBE(PlayerProfileHeroInfoViewModel, PROPERTIES(name, level, outfitSummary, evolutions))
DESCRIBE(PlayerProfileWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(
        use3DBackground, outfit, activeSets, activeSetsEmpty, profileSummary, playerId, heroInfo, subscriptionMascot))

PlayerProfileSummaryViewModel::PlayerProfileSummaryViewModel(SharedProfile profile,
    std::shared_ptr<ShowPlayerNicknameWindow> showNickname, std::shared_ptr<IPlayerInfoHolder> player,
    std::shared_ptr<MetaModel> meta)
    : isProfileOfLocalUser(profile->playerId == player->playerId()), icon(profile->heroRef->visualRef->icon),
      name(profile->playerName), expCurrent(profile->playerExp), _showNickname(std::move(showNickname)) {
    const auto& levels = meta->rules.Get<PlayerLevelRules>();
    // Level indices start at 0 and shown levels at 1, so index 0 is shown as level 1.
    const int32_t index = levels.CalculateLevelIndex(expCurrent);
    level = index + 1;
    // Asks for the experience of the next level, capped at the last one. If the highest index is
    // 9, index 4 asks for level index 5, while index 9 would ask for 10 and is held at 9, so the
    // rules are never asked for a level beyond the last.
    expRequired = levels.GetRequiredExp(std::min(index + 1, levels.GetMaxLevelIndex()));
    expProgress = levels.GetLevelProgressByExp(expCurrent);
}

void PlayerProfileSummaryViewModel::OnChangeNicknameButton() const {
    // The window runs detached with an empty token, so closing the profile does not cancel it
    // through this call.
    if (isProfileOfLocalUser) (*_showNickname)({}).Detach();
}

// Copies what it needs, and its lambdas capture the hero and the index by value, so the profile
// reference need not outlive the constructor.
PlayerProfileHeroInfoViewModel::PlayerProfileHeroInfoViewModel(const PlayerProfileData& profile)
    : name(profile.heroRef->visualRef->lidName), level(profile.heroLevelIndex + 1),
      outfitSummary(profile.outfitSummary),
      evolutions(MakeViewModels<IHeroEvolutionViewModel>([hero = profile.heroRef]() -> auto& {
          return hero->evolutionRefs;
      }, [hero = profile.heroRef, current = profile.evolutionIndex](Ref<HeroEvolutionRef> evolution) {
          // Relies on evolutionRefs being in order of progress. With the current index at 1, the
          // evolutions at 0 and 1 are unlocked and the one at 2 is locked.
          return std::make_shared<PlayerProfileHeroEvolutionViewModel>(
              hero->evolutionRefs.IndexOf(evolution) <= current);
      }, Mvvm::Versioned::immutable)) {}

PlayerProfileWindowViewModel::PlayerProfileWindowViewModel(std::shared_ptr<FeatureToggles> toggles,
    std::shared_ptr<LandingScreenBackgroundModel> background,
    std::shared_ptr<PlayerProfileOutfitViewModelFactory> makeOutfit,
    std::shared_ptr<PlayerProfileSummaryViewModelFactory> makeSummary,
    std::shared_ptr<PlayerProfilePlayerIdViewModelFactory> makePlayerId,
    std::shared_ptr<SubscriptionMascotViewModelFactory> makeMascot)
    : use3DBackground(toggles->use3DBackground()), subscriptionMascot((*makeMascot)()),
      _background(std::move(background)), _makeOutfit(std::move(makeOutfit)), _makeSummary(std::move(makeSummary)),
      _makePlayerId(std::move(makePlayerId)) {}

// Also runs while the window is open, each time the local player's data changes. The children are
// replaced, not altered, so a view must fetch them again after a version change.
void PlayerProfileWindowViewModel::InternalUpdate(PlayerProfileData data) {
    // One const copy serves all children. A child that someone still holds keeps its old snapshot
    // alive and consistent.
    const auto profile = std::make_shared<const PlayerProfileData>(std::move(data));
    outfit = (*_makeOutfit)(profile);
    profileSummary = (*_makeSummary)(profile);
    playerId = (*_makePlayerId)(profile->playerId);
    heroInfo = std::make_shared<PlayerProfileHeroInfoViewModel>(*profile);
    // The first lambda returns a reference into the profile, which stays valid because the lambda
    // holds the shared pointer.
    activeSets = MakeViewModels<IEquipmentSetViewModel>(
        [profile]() -> auto& { return profile->activeSets; }, [profile](Ref<EquipmentSetRef> set) {
        return std::make_shared<PlayerProfileEquipmentSetViewModel>(set, profile);
    }, Mvvm::Versioned::immutable);
    // Comes after profileSummary is replaced, so the test is about the new profile and not the
    // previous one.
    if (!profileSummary->isProfileOfLocalUser) _background->scene().ShowInFront(*profile);
    // Raised last, when all parts belong to the same profile.
    _version++;
}

void PlayerProfileWindowViewModel::SetClosed() {
    RootDialog::SetClosed();
    // Mirrors the condition in InternalUpdate: the scene is reset only if this window put a hero
    // there.
    if (!profileSummary->isProfileOfLocalUser) _background->scene().ResetHeroes();
}

} // namespace Kvd::Features::PlayerProfile::Presentation
