#include "Screens/Quests/QuestPoolGroupViewModel.h"

#include <ranges>

namespace Kvd::Quests::Presentation {

DESCRIBE(QuestPoolGroupViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isAnyPoolCompleted, timeLeftUntilNextPoolInGroupStart, poolsOfGroupSorted)
        IMMUTABLE(poolsOfGroupSorted) VOLATILE(timeLeftUntilNextPoolInGroupStart))

QuestPoolGroupViewModel::QuestPoolGroupViewModel(
    Ref<QuestPoolsGroupRef> group, std::shared_ptr<QuestsModel> quests, const QuestPoolViewModelFactory& makePool)
    : questPoolsGroupRef(group),
      poolsOfGroup(MakeViewModels<QuestPoolViewModel>([=] { return std::views::all(group->pools); }, makePool, quests)),
      poolsOfGroupSorted(ToSorted(
          poolsOfGroup, [](const auto& a, const auto& b) { return a->questPoolRef->order - b->questPoolRef->order; })),
      _quests(std::move(quests)) {
    poolsOfGroupSorted->filter([](const auto& pool) { return pool->questCount() > 0; });
}

std::shared_ptr<QuestPoolViewModel> QuestPoolGroupViewModel::groupNextPoolStartingPool() const {
    const Ref<QuestPoolRef> next = _quests->GetGroupNextPoolStartingPool(questPoolsGroupRef);
    return FindViewModel(*poolsOfGroup, [=](const auto& pool) { return pool->questPoolRef == next; });
}

} // namespace Kvd::Quests::Presentation
