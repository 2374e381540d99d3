#include "Shell/Common/AsksForAttention.h"

#include "Shell/Common/TutorialPointer.h"
#include "Types/Describe.h"
#include "Ui/CanvasGroup.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(AsksForAttention, BASE(Component) FIELDS(rank))

void AsksForAttention::OnEnable() {
    if (rank) _ranks.insert(rank);
}

void AsksForAttention::OnDisable() {
    if (rank) _ranks.erase(_ranks.find(rank));
}

void AsksForAttention::LateUpdate() {
    const bool isNext = std::distance(_ranks.begin(), _ranks.lower_bound(rank)) < RankedAtOnce;
    Object().RequireComponent<CanvasGroup>().alpha(isNext && !TutorialPointer::IsAnyPointing() ? 1 : 0);
}

} // namespace Kvd::Ibo::UI::Meta
