#include "Armory/ArmoryRules.h"
#include "Heroes/HeroesRules.h"
#include "Records/GameConfig.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::GenericReward::Presentation {

namespace {

// Plays the fanfares of a grant one after the other, and then lists the other items.
class GenericRewardDialogProvider final : public IDisposable {
public:
    GenericRewardDialogProvider(std::shared_ptr<MetaModel> meta, OwnScope scope)
        : _meta(std::move(meta)), _scope(scope) {}
    void Dispose() override { _lifetime.Cancel(); }
    TaskScope& GetTaskScope() const { return _tasks; }

    Async<RewardWindowClosedResult> Show(LocalizedStringId caption, EntityCounts given, bool hasSubstitutedReward) {
        InventoryRewards left;
        for (const auto& [record, count] : given) // the report also has what was taken meanwhile
            if (const auto item = record.As<InventoryRef>(); item && count > 0) left._items.Add(item, count);

        for (const Fanfare& fanfare : TakeFanfares(left)) {
            co_await fanfare();
            if (_lifetime.Token().IsCancellationRequested()) co_return RewardWindowClosedResult::ClosedBySystem;
        }
        if (left.Count() == 0) co_return RewardWindowClosedResult::ClaimedByUser;
        const auto window = std::make_shared<GenericRewardViewModel>(
            Ibo::UI::DialogsStack::rewardsFanfare, caption, left, hasSubstitutedReward, _scope);
        co_await _scope->Resolve<Ibo::UI::Root::IRootViewModel>()->ShowDialog(window, true, _lifetime.Token());
        co_return window->result();
    }

private:
    using Fanfare = std::function<Async<>()>;

    // Removes the items that have a fanfare, and returns their fanfares in order.
    std::vector<Fanfare> TakeFanfares(InventoryRewards& rewards) const {
        using namespace Ibo::UI::Meta;
        PlayRules& rules = _meta->rules;
        const List<InventoryItemCountPair> items = rewards.GetItems();
        std::vector<Fanfare> fanfares;
        const auto take = [&](Ref<InventoryRef> item, const auto& show, auto... arguments) {
            if (!show) return false;
            fanfares.push_back([=, this] { return (*show)(arguments..., _lifetime.Token()); });
            rewards._items.Remove(item);
            return true;
        };
        for (const auto& [item, count] : items)
            if (const auto hero = item.As<HeroRef>())
                take(item, _scope->TryResolve<ShowNewHeroFanfare>(), rules.Get<HeroesRules>().GetHeroByRef(hero));
        Set<Ref<WeaponSkinRef>> celebrated;
        for (const auto& [item, count] : items)
            if (const auto skin = item.As<WeaponSkinRef>();
                skin && rules.configRef.weaponsConfigRef->enableUnlockFanfare &&
                take(item, _scope->TryResolve<ShowNewWeaponFanfare>(), rules.Get<ArmoryRules>().GetSkinByRef(skin)))
                celebrated.Add(skin);
        for (const auto& [item, count] : items) {
            const auto rare = item.As<RareWeaponRewardRef>();
            if (rare && celebrated.Contains(rare->weaponSkinRef))
                rewards._items.Remove(item);
            else if (rare)
                take(item, _scope->TryResolve<ShowWeaponSkinRarityUpgradeFanfare>(), rare->weaponSkinRef,
                    rare->rarityRef);
        }
        return fanfares;
    }

    const std::shared_ptr<MetaModel> _meta;
    const OwnScope _scope;
    CancellationSource _lifetime;
    mutable TaskScope _tasks;
};

const MetaScopeEntry genericRewardRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<GenericRewardDialogProvider>();
    scope.Share<ShowGenericReward>([](Jub::DI::IScope& services) {
        return ShowGenericReward(
            [scope = OwnScope(services)](const LocalizedStringId& caption, const InventoryGiveReport& report) {
            return scope->Resolve<GenericRewardDialogProvider>()->Show(
                caption, report.AccumulateItems(), report.hasSubstitutedItems);
        });
    });
});

} // namespace

} // namespace Kvd::Features::GenericReward::Presentation
