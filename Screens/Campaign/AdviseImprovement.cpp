#include "Screens/Campaign/AdviseImprovement.h"

#include "Equipment/EquipmentModel.h"
#include "Heroes/HeroesRules.h"
#include "Store/IStoreModel.h"
#include "Talents/HeroTalentsModel.h"
#include "Talents/PlayerTalentsModel.h"

namespace Kvd::Feature::Regions::Presentation {

// In the order of the lessons, so that the tutorial does not speak of something else in the lobby.
Advice AdviseImprovement(const OwnScope& scope, bool isHeroFirst, LocalizedStringId otherwise) {
    const auto equipment = scope->Resolve<EquipmentModel>();
    const auto& heroes = scope->Resolve<MetaModel>()->rules.Get<HeroesRules>();
    const bool canLearn = heroes.CanLevelUpHero(heroes.GetEquippedHero());
    if (isHeroFirst && canLearn) return {"LID_ADVICE_HERO", MainPages::Heroes};
    if (equipment->rules.IsFeatureAvailable()) {
        for (const EquipmentSlotId slot : equipment->rules.GetEquipmentSlots())
            if (equipment->CanReceiveUpgrade(slot)) return {"LID_ADVICE_WEAR", MainPages::Equipment};
        if (equipment->HasBetterEquipmentToWear()) return {"LID_ADVICE_IMPROVE", MainPages::Equipment};
    }
    if (scope->Resolve<PlayerTalentsModel>()->CanBuyAnyTalent() ||
        scope->Resolve<HeroTalentsModel>()->CanBuyAnyTalent(heroes.GetEquippedHero()))
        return {"LID_ADVICE_TALENT", MainPages::Talents};
    if (canLearn) return {"LID_ADVICE_HERO", MainPages::Heroes};
    const auto store = scope->Resolve<IStoreModel>();
    const bool hasKey = store->IsNew(store->catalogRules().storeSettings()->mysteryBoxCategoryRef);
    if (hasKey) return {"LID_ADVICE_LUGGAGE", MainPages::Store};
    return {otherwise, std::nullopt};
}

} // namespace Kvd::Feature::Regions::Presentation
