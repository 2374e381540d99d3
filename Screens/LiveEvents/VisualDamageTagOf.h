#pragma once
#include "Records/Damage.h"
#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"

// Returns the view model of a run's element; none when there is no element, or when it has no visual record.
inline std::shared_ptr<VisualDamageTagRefViewModel> VisualDamageTagOf(
    Ref<ElementalDamageTagRef> element, const VisualDamageTagRefViewModelFactory& makeTag) {
    return element && element->visualRef ? makeTag(element->visualRef) : nullptr;
}
