#pragma once
#include "Current/Trials.h"
#include "DI/Container.h"
#include "Records/Forward/Rooms.h"
#include "Records/Forward/Store.h"

namespace Roomfall {

// Does between the runs what a sensible player does, without money and adverts. It claims what is free, opens boxes,
// wears the best equipment, and spends what was earned on improvements, the cheapest first. It sends the same commands
// as the screens.
class ScriptedMetaPlayer {
public:
    explicit ScriptedMetaPlayer(Jub::DI::IScope& meta) : _meta(meta) {}

    // Does the next thing and returns its name, or an absent string when nothing is left to do.
    String TakeStep();
    // Returns the first region that is not won, or the one before while the player is far too weak for it.
    Ref<RegionRef> ChooseRegion() const;
    // Returns the next floor of the lift that the player is strong enough for, as long as he is too weak for the
    // region.
    std::optional<TrialsSectorId> ChooseFloor() const;

private:
    // Each returns whether it has done something.
    bool ClaimDailyBonus();
    bool ClaimQuest();
    bool ClaimSeason();
    bool ClaimActBox();
    bool ClaimFloor();
    bool ClaimWhileAway();
    bool TakeFreeProduct();
    bool OpenBox();
    bool WearBetterItem();
    bool FuseItems();
    bool ImproveWeapon();
    bool BuyTalent();
    bool EvolveHero();
    bool SpendBrass();

    bool Buy(const std::function<bool(const StoreProductRef&)>& accepts);
    template<class T> std::shared_ptr<T> Get() const { return _meta.Resolve<T>(); }

    Jub::DI::IScope& _meta;
};

} // namespace Roomfall
