#include "Heroes/HeroesModel.h"
#include "Shell/Navigation/PageEntries.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Talents/HeroTalentsModel.h"
#include "Talents/PlayerTalentsModel.h"

namespace Kvd::Features::TalentsCommon::Presentation {

static bool CanBuyAnyTalent(Jub::DI::IScope& scope) {
    return scope.Resolve<HeroTalentsModel>()->CanBuyAnyTalent(scope.Resolve<HeroesModel>()->rules.GetEquippedHero()) ||
           scope.Resolve<PlayerTalentsModel>()->CanBuyAnyTalent();
}

// The landing screen's way to the talents.
class TalentsButtonViewModel final : public Mvvm::IVersioned {
public:
    explicit TalentsButtonViewModel(OwnScope scope)
        : _scope(scope), _heroes(scope->Resolve<HeroesModel>()), _navigator(scope->Resolve<MetaNavigator>()) {}

    int32_t version() const override { return _heroes->version() + _navigator->version(); }

    bool isTalentsHighlighted() const {
        return _navigator->IsElementHighlighted(UIElementIdFactory::LandingScreenButtonTalents());
    }
    bool isTalentsBadgeVisible() const { return CanBuyAnyTalent(*_scope); }
    void ShowTalents() const { (*_scope->Resolve<Ibo::UI::Meta::ShowTalentsScreen>())(std::nullopt, {}).Detach(); }

private:
    const OwnScope _scope;
    const std::shared_ptr<HeroesModel> _heroes;
    const std::shared_ptr<MetaNavigator> _navigator;
};
DESCRIBED(TalentsButtonViewModel)
DESCRIBE(TalentsButtonViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isTalentsHighlighted, isTalentsBadgeVisible) ACTIONS(ShowTalents))

static const ShowsOnLanding<TalentsButtonViewModel> talentsButton(LandingPlace::Left, 20);
static const PageBadge homeBadge(MainPages::Home, CanBuyAnyTalent);
static const PageBadge talentsBadge(MainPages::Talents, CanBuyAnyTalent);

} // namespace Kvd::Features::TalentsCommon::Presentation
