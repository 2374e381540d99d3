/*
 * Turns what a hero wears into the list of equipment that is put on his model. Both kinds of scene
 * model collect items, one from the live rules and one from a profile, and pass each item through
 * the same selection, which picks the model path and drops what is not shown. The comparisons at
 * the end of each part tell whether two scene models stand for the same hero, and a scene model
 * never equals one of the other kind.
 */
#include "Screens/Lobby/HeroSceneModel.h"

namespace Kvd::Features::LandingScreenBackground {

// Returns nothing for an item that is not to be seen on this hero.
static std::optional<EquipmentInfo> SelectEquipmentInfo(Ref<EquipmentItemRef> item, Ref<HeroRef> hero,
    bool isMaskVisible, const EquipmentRules& equipment, const BlendShapesProvider& blendShapes) {
    // The hero's hands decide which of the item's two paths is taken. An item with only a male
    // path yields nothing on a hero with female hands.
    const String& path = hero->visualRef->femaleHands ? item->metaPrefabFemale : item->metaPrefabMale;
    // Without a head slot in the config no item counts as a mask, so the mask setting then hides
    // nothing.
    const Ref<EquipmentSlotRef> head = equipment.GetConfigRef()->headSlot;
    if (path.IsNullOrEmpty() || (!isMaskVisible && head && head->matchedCategory == item->category))
        return std::nullopt;
    const Map<String, float>* weights = blendShapes.GetBlendShapesFor(hero, item);
    // The weights are cloned, so the result does not share the provider's map. They stay null when
    // there are none for this hero and item.
    return EquipmentInfo{item, path, weights ? weights->Clone() : nullptr};
}

List<EquipmentInfo> HeroByIdSceneModel::GetEquipmentInfos() const {
    List<EquipmentInfo> infos;
    if (!isEquipped()) return infos;
    const EquipmentRules& equipment = _meta->rules.Get<EquipmentRules>();
    for (const EquipmentId id : equipment.GetEquippedItems()) {
        auto info = SelectEquipmentInfo(equipment.GetItemRef(id), heroRef(), equipment.IsMaskVisibleOnHeroModel(),
            equipment, *_blendShapesProvider);
        if (!info) continue;
        // The shared selection does not fill in the levels, so they are added here from the
        // player's own rules.
        info->upgradeLevelIndex = equipment.GetUpgradeLevelIndex(id);
        info->fusionLevelIndex = equipment.GetFusionLevelIndex(id);
        infos.Add(std::move(*info));
    }
    return infos;
}

// Compares the id alone, so a new level or other equipment leaves two models equal.
bool HeroByIdSceneModel::Equals(const IHeroSceneModel& other) const {
    const auto* same = dynamic_cast<const HeroByIdSceneModel*>(&other);
    return same && same->_heroId == _heroId;
}

HeroByProfileDataSceneModel::HeroByProfileDataSceneModel(
    const PlayerProfileData& profile, std::shared_ptr<MetaModel> meta, std::shared_ptr<BlendShapesProvider> blendShapes)
    : _heroRef(profile.heroRef), _levelIndex(profile.heroLevelIndex), _isMaskVisible(profile.isMaskVisibleOnHero),
      _items{profile.slot1.itemRef, profile.slot2.itemRef, profile.slot3.itemRef, profile.slot4.itemRef,
          profile.slot5.itemRef, profile.slot6.itemRef},
      _meta(std::move(meta)), _blendShapesProvider(std::move(blendShapes)) {}

List<EquipmentInfo> HeroByProfileDataSceneModel::GetEquipmentInfos() const {
    List<EquipmentInfo> infos;
    const EquipmentRules& equipment = _meta->rules.Get<EquipmentRules>();
    // A slot of the profile may be empty, and its null reference is skipped before the selection
    // reads it.
    for (const Ref<EquipmentItemRef> item : _items)
        if (item)
            if (auto info = SelectEquipmentInfo(item, _heroRef, _isMaskVisible, equipment, *_blendShapesProvider))
                infos.Add(std::move(*info));
    return infos;
}

// The items are compared slot by slot, so the same two items in swapped slots make the models
// unequal. Level and mask setting do not count.
bool HeroByProfileDataSceneModel::Equals(const IHeroSceneModel& other) const {
    const auto* same = dynamic_cast<const HeroByProfileDataSceneModel*>(&other);
    return same && same->_heroRef == _heroRef && same->_items == _items;
}

} // namespace Kvd::Features::LandingScreenBackground
