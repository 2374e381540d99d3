/*
 * Makes tutorial nodes point at a single element of the interface. A node turns its parameters
 * into an element id in Element(), and HighlightAction::Acquire() passes that id to the UI model
 * and returns the Disposable that stands for the highlight. BtTutorialHighlightFusionItem goes
 * round Element() and asks the UI model itself, since it has to swap the highlight when its
 * parameter changes. The macros PLAIN_ELEMENTS and HIGHLIGHT generate the repetitive parts and are
 * undefined as soon as they have served.
 */
#include "Screens/Armory/WeaponUpgradeViewModels.h"
#include "Screens/Tutorial/Nodes/TutorialTasks.h"

namespace Kvd::ExchangeEvents::Presentation {
DESCRIBE(ExchangeEventWindowTab, VALUES(Quests, Exchange, Chests, Offers))
}

// Actions that point at one element of a screen. They never end by themselves.
namespace Kvd::Tutorial::BehaviourTree {

namespace {

namespace Ids = UIElementIdFactory;
using ExchangeEvents::Presentation::ExchangeEventWindowTab;

// Base of the nodes whose element is settled when the highlight is acquired. A derived node
// supplies Element() alone; Acquire() is final, so the handling of a missing element stays the
// same for all of them.
class HighlightAction : public HoldingAction {
    // Returns nothing to highlight nothing.
    virtual std::optional<UIElementId> Element() = 0;

    // Parameters are read here and not looked at again by this class, so they must hold their
    // values before the highlight is acquired.
    Disposable Acquire() final {
        const std::optional<UIElementId> element = Element();
        // Without an element the UI model is not called, and the empty Disposable takes the place
        // of a highlight.
        return element ? game().uiModel->HighlightElement(*element) : Disposable();
    }
};

// These have the names of their element ids.
#define PLAIN_ELEMENTS                                                                                                 \
    LandingScreenButtonQuests, LandingScreenButtonEquipment, LandingScreenButtonTalents, EquipmentItemEquipButton,     \
        EquipmentItemMaxUpgradeButton, LandingScreenButtonStore, LandingScreenButtonAfkRewards,                        \
        AfkRewardsDialogButtonCollect, FusionButton, CommitFusionButton, EquipmentItemRecycleButton,                   \
        EquipmentCommitRecycleButton, EquipmentItemCloseButton, LandingScreenButtonHome, LandingScreenButtonCompaigns, \
        LandingScreenButtonHeroes, TopBarBackButton, BattlePassSingleButton, HeroEquipButton,                          \
        CampaignsScreenPlayButton, CurrentRegionOnCampaignsScreen, HeroEvoluteButton, NewHeroFanfareCloseButton,       \
        LandingScreenButtonArmory, VisualDamageTag

// The shared list comes first, so its 25 names take the values 0 to 24 and DlcGateButton is 25. A
// name inserted into the list shifts the values after it. Each name in the list also needs a
// function of the same name in UIElementIdFactory, because Element() generates its call from it.
enum class HighlightElement : int32_t {
    PLAIN_ELEMENTS,
    DlcGateButton,
    WeaponSkinRarityUpgradeButton,
    LandingSubscriptionButton
};
// The last three names are written out again by hand here, so a new enumerator outside
// PLAIN_ELEMENTS has to be added in both places.
DESCRIBE(
    HighlightElement, VALUES(PLAIN_ELEMENTS, DlcGateButton, WeaponSkinRarityUpgradeButton, LandingSubscriptionButton))

struct BtTutorialHighlightUIElementNode final : HighlightAction {
    // Starts as value 0, which is LandingScreenButtonQuests, the first name of the list.
    HighlightElement highlight{};

    // Enumerators whose factory function has the same name get a generated case. The other two are
    // written out, since one has a differently named function and the other needs an argument.
    std::optional<UIElementId> Element() override {
        switch (highlight) {
#define CASE(name)                                                                                                     \
    case HighlightElement::name: return Ids::name();
            // WeaponSkinRarityUpgradeButton is not in the shared list but follows the same naming
            // rule, so it can use the generated case too.
            ENGINE_EACH(CASE, PLAIN_ELEMENTS, WeaponSkinRarityUpgradeButton)
#undef CASE
        case HighlightElement::DlcGateButton: return Ids::CampaignsDlcGateButton();
        // The button belongs to a particular subscription, so the rules are asked for the landing
        // one at the moment of highlighting.
        case HighlightElement::LandingSubscriptionButton:
            return Ids::SubscriptionButton(game().subscriptionModel->rules.GetLandingSubscription());
        }
        // Every enumerator returns inside the switch, so this is reached only by a number that has
        // no enumerator, such as 28.
        return std::nullopt;
    }
};
DESCRIBE(BtTutorialHighlightUIElementNode, BASE(ActionTask) FIELDS(highlight))
#undef PLAIN_ELEMENTS

// Declares a node with one parameter, from which an expression gives the element.
#define HIGHLIGHT(Node, Type, parameter, ...)                                                                          \
    struct Node final : HighlightAction {                                                                              \
        Type parameter{};                                                                                              \
        std::optional<UIElementId> Element() override { return __VA_ARGS__; }                                          \
    };                                                                                                                 \
    DESCRIBE(Node, BASE(ActionTask) FIELDS(parameter))

HIGHLIGHT(BtTutorialHighlightEquipmentItem, std::optional<EquipmentId>, equipmentId,
    equipmentId ? std::optional(Ids::EquipmentItem(*equipmentId)) : std::nullopt)
HIGHLIGHT(BtTutorialHighlightHeroItem, std::optional<HeroId>, heroId, Ids::HeroItem(heroId.value_or(HeroId())))
HIGHLIGHT(BtTutorialHighlightQuestClaimButton, QuestId, bbQuestId, Ids::QuestClaimButton(bbQuestId))
HIGHLIGHT(BtTutorialHighlightExchangeWindowTab, ExchangeEventWindowTab, exchangeEventWindowTab,
    Ids::ExchangeEventWindowTab(exchangeEventWindowTab))
HIGHLIGHT(BtTutorialHighlightStoreCategoryUIElement, EntityRefId, storeCategoryRef,
    Ids::StoreCategory(Record<StoreCategoryRef>(storeCategoryRef)))
HIGHLIGHT(BtTutorialHighlightTalentItem, EntityRefId, talentRef, Ids::TalentItem(Record<PlayerTalentRef>(talentRef)))
HIGHLIGHT(
    BtTutorialHighlightTalentTooltip, EntityRefId, talentRef, Ids::TalentTooltip(Record<PlayerTalentRef>(talentRef)))
HIGHLIGHT(
    BtTutorialHighlightWeaponGroup, EntityRefId, weaponGroup, Ids::WeaponGroup(Record<WeaponGroupRef>(weaponGroup)))
HIGHLIGHT(
    BtTutorialHighlightWeaponSkinItem, EntityRefId, weaponSkin, Ids::WeaponSkin(Record<WeaponSkinRef>(weaponSkin)))
HIGHLIGHT(BtTutorialHighlightWeaponSkinEquipButton, EntityRefId, weaponSkin,
    Ids::WeaponSkinEquipButton(Record<WeaponSkinRef>(weaponSkin)))
HIGHLIGHT(BtTutorialHighlightBBWeaponGroup, EntityRefId, weaponGroupRefId,
    Ids::WeaponGroup(Record<WeaponGroupRef>(weaponGroupRefId)))
HIGHLIGHT(BtTutorialHighlightBBWeaponSkinItem, EntityRefId, weaponSkinRefId,
    Ids::WeaponSkin(Record<WeaponSkinRef>(weaponSkinRefId)))
HIGHLIGHT(BtTutorialHighlightBBWeaponSkinRarityItem, WeaponSkinRarityRefId, weaponSkinRarityRefId,
    Ids::WeaponSkinRarity(weaponSkinRarityRefId.skinId, weaponSkinRarityRefId.rarityRef))
#undef HIGHLIGHT

// Not used by the game.
struct BtTutorialHighlightHeroEquipButton final : HighlightAction {
    // Gives the same element as HighlightElement::HeroEquipButton, but as a node without a
    // parameter.
    std::optional<UIElementId> Element() override { return Ids::HeroEquipButton(); }
};
DESCRIBE(BtTutorialHighlightHeroEquipButton, BASE(ActionTask))

struct BtTutorialHighlightProductUIElement final : HighlightAction {
    // Has the name and type of the field that ProductSearch fills, and must have a value before
    // this node acquires its highlight.
    std::optional<StoreProductId> cachedStoreProductId;

    std::optional<UIElementId> Element() override {
        // A missing id counts as an error here, whereas BtTutorialHighlightEquipmentItem takes one
        // to mean that nothing is highlighted.
        if (!cachedStoreProductId) Throw("cachedStoreProductId has no value");
        return Ids::StoreProduct(*cachedStoreProductId);
    }
};
DESCRIBE(BtTutorialHighlightProductUIElement, BASE(ActionTask) FIELDS(cachedStoreProductId))

// Fails for a product that is not in the catalogue. Not used by the game.
struct BtTutorialHighlightProductByRefIdUIElement final : HighlightAction {
    EntityRefId storeProductRefId;

    std::optional<UIElementId> Element() override {
        // The record is known in advance, but the store works with product ids, so the catalogue
        // has to translate and may have no answer.
        if (const auto product = catalog().GetStoreProductIdByRef(Record<StoreProductRef>(storeProductRefId)))
            return Ids::StoreProduct(*product);
        // The action is ended as failed first; the empty result then makes Acquire() return an
        // empty Disposable, so no highlight comes from the failed node.
        EndAction(false);
        return std::nullopt;
    }
};
DESCRIBE(BtTutorialHighlightProductByRefIdUIElement, BASE(ActionTask) FIELDS(storeProductRefId))

// Follows its parameter while it runs.
struct BtTutorialHighlightFusionItem final : HoldingAction {
    // May change, gain or lose its value during the action; OnUpdate() notices each of these.
    std::optional<EquipmentId> equipmentId;

private:
    // Remembers the id even when it has no value. Otherwise OnUpdate() would see a difference on
    // every update and acquire again each time.
    Disposable Acquire() override {
        _highlightedId = equipmentId;
        return equipmentId ? game().uiModel->HighlightElement(Ids::FusionComponentsItem(*equipmentId)) : Disposable();
    }
    void OnUpdate() override {
        // When the parameter goes from item A to item B, Acquire() stores B and highlights it, and
        // the next update finds both ids equal. Two empty ids are equal as well. The right side
        // runs first, so the new highlight is requested while _token still holds the old one.
        if (_highlightedId != equipmentId) _token = Acquire();
    }

    // The id that the current token was acquired for.
    std::optional<EquipmentId> _highlightedId;
};
DESCRIBE(BtTutorialHighlightFusionItem, BASE(ActionTask) FIELDS(equipmentId))

} // namespace

} // namespace Kvd::Tutorial::BehaviourTree
