#include "Screens/GenericReward/GenericRewardViewModel.h"

#include "Records/Armory.h"
#include "Records/Currencies.h"
#include "Records/GameConfig.h"
#include "Records/Player.h"
#include "Records/Rewards.h"

namespace Kvd::Features::GenericReward::Presentation {

using Ibo::UI::Root::DialogStackOptions;

DESCRIBE(GenericRewardViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(caption, rewards, hasSubstitutedReward, isHandful,
        backgroundColor, titleColor, elementalDamageTag) ACTIONS(OnClaimButton)
        IMMUTABLE(caption, rewards, hasSubstitutedReward, isHandful, backgroundColor, titleColor, elementalDamageTag))

static Ref<ColorRef> ColorOrDefault(
    Ref<ColorRef> color, Ref<ColorRef> GenericRewardConfigRef::* otherwise, OwnScope scope) {
    return color ? color : (*scope->Resolve<MetaModel>()->rules.configRef.genericRewardConfigRef).*otherwise;
}

static bool IsHandful(const InventoryRewards& items) {
    const auto isGoods = [](const auto& entry) {
        return entry.key.template As<CurrencyRef>() || entry.key.template As<PlayerExpRef>();
    };
    return items.Count() <= 5 && std::ranges::all_of(items.AsDictionary(), isGoods);
}

static std::shared_ptr<VisualDamageTagRefViewModel> FindElementalDamageTag(
    const InventoryRewards& items, OwnScope scope) {
    for (const auto& [item, count] : items.AsDictionary())
        if (const auto skin = item.As<WeaponSkinRef>(); skin && !skin->elementalDamageTagRefs.IsEmpty())
            return (*scope->Resolve<VisualDamageTagRefViewModelFactory>())(skin->elementalDamageTagRefs[0]->visualRef);
    return nullptr;
}

GenericRewardViewModel::GenericRewardViewModel(Ibo::UI::DialogsStack stack, const LocalizedStringId& caption,
    const InventoryRewards& items, bool hasSubstitutedReward, OwnScope scope)
    : caption(caption), rewards(scope->Resolve<InventoryItemCountPairViewModelFactory>()->CreateAll(items.GetItems())),
      hasSubstitutedReward(hasSubstitutedReward), isHandful(IsHandful(items)),
      backgroundColor(ColorOrDefault(InventoryPresentationUtils::EvaluateRewardBackgroundColor(rewards),
          &GenericRewardConfigRef::defaultBackgroundColor, scope)),
      titleColor(ColorOrDefault(InventoryPresentationUtils::EvaluateRewardTitleColor(rewards),
          &GenericRewardConfigRef::defaultTitleColor, scope)),
      elementalDamageTag(FindElementalDamageTag(items, scope)),
      _stack{stack.layer, stack.priority, isHandful ? DialogStackOptions::Unknown : stack.restrictions} {}

} // namespace Kvd::Features::GenericReward::Presentation
