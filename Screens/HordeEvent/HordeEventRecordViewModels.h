#pragma once
#include "Records/HordeEvents.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Shell/Tooltips/TooltipViewModels.h"

// View models of the horde event's static records.
namespace Kvd::Features::HordeEvent::Presentation {

struct HordeEventDifficultyRefViewModel final {
    explicit HordeEventDifficultyRefViewModel(Ref<HordeEventDifficultyRef> record) : hordeEventDifficultyRef(record) {}

    const Ref<HordeEventDifficultyRef> hordeEventDifficultyRef;
};
DESCRIBED(HordeEventDifficultyRefViewModel)

struct HordeEventPointsViewModel final : ITooltipWithNameAndDescriptionViewModel {
    explicit HordeEventPointsViewModel(Ref<HordeEventPointsRef> record) : hordeEventPointsRef(record) {}

    LocalizedStringId name() const override { return hordeEventPointsRef->locName; }
    LocalizedStringId description() const override { return hordeEventPointsRef->locDescription; }

    const Ref<HordeEventPointsRef> hordeEventPointsRef;
};
DESCRIBED(HordeEventPointsViewModel)

// The event's premium, also as an item in a list of rewards.
struct HordeEventPremiumViewModel final : IInventoryItemViewModel {
    explicit HordeEventPremiumViewModel(Ref<HordeEventPremiumRef> record) : hordeEventPremiumRef(record) {}

    int32_t version() const override { return 0; }
    Ref<InventoryRef> inventoryRef() const override { return hordeEventPremiumRef; }

    const Ref<HordeEventPremiumRef> hordeEventPremiumRef;
};
DESCRIBED(HordeEventPremiumViewModel)

} // namespace Kvd::Features::HordeEvent::Presentation
