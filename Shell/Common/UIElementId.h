#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Store.h"
#include "Types/Each.h"
#include "Types/Ref.h"

namespace Kvd::ExchangeEvents::Presentation {

enum class ExchangeEventWindowTab : int32_t { Quests, Exchange, Chests, Offers };

} // namespace Kvd::ExchangeEvents::Presentation

namespace Kvd::Ibo::UI::Meta {

// Names something on the screens for those that don't know its view model, such as the tutorial: the button that claims
// this quest, the slot of that weapon.
struct UIElementId {
    std::string_view name; // written in the source
    int32_t instance = 0;  // which one, when there are several

    friend bool operator==(const UIElementId&, const UIElementId&) = default;
    uint32_t Hash() const { return HashCombine(HashBytes(name), instance); }
};
String ToText(const UIElementId& id);

// All that there are, so that both sides spell them the same way.
namespace UIElementIdFactory {

#define ELEMENT(name)                                                                                                  \
    constexpr UIElementId name() { return {#name}; }
ENGINE_EACH(ELEMENT, EquipmentScreen, TalentsScreen, FusionScreen, FusionButton, CommitFusionButton, CommitFusionReady,
    FusionTargetSlotEmpty, LandingScreenButtonEquipment, LandingScreenButtonHome, EquipmentAnyItemDetailsDialog,
    EquipmentItemEquipButton, EquipmentItemMaxUpgradeButton, EquipmentItemCloseButton, EquipmentItemRecycleButton,
    EquipmentCommitRecycleButton, LandingScreenButtonTalents, LandingScreenButtonArmory, LandingScreenButtonHeroes,
    BottomBar, TopBarBackButton, LandingScreenButtonCompaigns, LandingScreen, RewardFanfare, CurrencyBar,
    LandingScreenButtonQuests, LandingScreenButtonAfkRewards, AfkRewardsDialogButtonCollect, LandingScreenButtonStore,
    HeroEquipButton, CampaignsScreenPlayButton, CurrentRegionOnCampaignsScreen, CurrentActOnCampaignsScreen,
    HeroEvoluteButton, NewHeroFanfareCloseButton, VisualDamageTag, CampaignsDlcGateButton,
    WeaponSkinRarityUpgradeButton)
#undef ELEMENT
constexpr UIElementId BattlePassSingleButton() { return {"LandingScreenBattlePassSingleButton"}; }

// One for each row of a table of the saved state, record or value.
template<class T> int32_t InstanceOf(const T& of) {
    if constexpr (TypedId<T>)
        return of.id;
    else if constexpr (std::is_enum_v<T>)
        return static_cast<int32_t>(of);
    else
        return static_cast<int32_t>(of.Hash());
}

#define ELEMENT(name, T)                                                                                               \
    inline UIElementId name(const T& of) { return {#name, InstanceOf(of)}; }
ELEMENT(FusionTargetSelection, EquipmentId)
ELEMENT(FusionComponentsReady, EquipmentId)
ELEMENT(EquipmentItem, EquipmentId)
ELEMENT(FusionComponentsItem, EquipmentId)
ELEMENT(EquipmentItemDetailsDialog, EquipmentId)
ELEMENT(EquipmentSlot, Ref<EquipmentSlotRef>)
ELEMENT(HeroItem, HeroId)
ELEMENT(StoreProduct, StoreProductId)
ELEMENT(StoreCategory, Ref<StoreCategoryRef>)
ELEMENT(QuestClaimButton, QuestId)
ELEMENT(SubscriptionButton, SubscriptionId)
ELEMENT(ExchangeEventWindowTab, ExchangeEvents::Presentation::ExchangeEventWindowTab)
ELEMENT(TalentItem, Ref<TalentBaseRef>)
ELEMENT(TalentTooltip, Ref<TalentBaseRef>)
ELEMENT(WeaponGroup, Ref<WeaponGroupRef>)
ELEMENT(WeaponSkin, Ref<WeaponSkinRef>)
ELEMENT(WeaponSkinEquipButton, Ref<WeaponSkinRef>)
#undef ELEMENT
inline UIElementId WeaponSkinRarity(WeaponSkinId skin, Ref<WeaponRarityRef> rarity) {
    return {"WeaponSkinRarity", static_cast<int32_t>(HashCombine(skin.Hash(), rarity.Hash()))};
}

} // namespace UIElementIdFactory
} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::UIElementId;
namespace UIElementIdFactory = Kvd::Ibo::UI::Meta::UIElementIdFactory;
