#pragma once
#include "Screens/Quests/QuestPoolViewModel.h"

namespace Kvd::Quests::Presentation {

// Pools that share a tab, such as the weeks of a season.
class QuestPoolGroupViewModel final : public Mvvm::IVersioned {
public:
    QuestPoolGroupViewModel(
        Ref<QuestPoolsGroupRef> group, std::shared_ptr<QuestsModel> quests, const QuestPoolViewModelFactory& makePool);

    int32_t version() const override { return _quests->version(); }

    bool hasAnyStartedPool() const { return _quests->HasAnyStartedPool(questPoolsGroupRef); }
    bool isAnyPoolCompleted() const { return _quests->IsAnyPoolCompleted(questPoolsGroupRef); }
    bool isEverythingClaimedInGroup() const { return _quests->IsEverythingClaimedInGroup(questPoolsGroupRef); }
    // The group's next pool, and the time until it starts; none when no pool is waiting.
    std::shared_ptr<QuestPoolViewModel> groupNextPoolStartingPool() const;
    std::optional<TimeSpan> timeLeftUntilNextPoolInGroupStart() const {
        return _quests->GetTimeLeftUntilNextPoolInGroupStart(questPoolsGroupRef);
    }

    const Ref<QuestPoolsGroupRef> questPoolsGroupRef;
    const ViewModels<QuestPoolViewModel> poolsOfGroup;
    // The pools that have quests, by the order of their records.
    const ViewModels<QuestPoolViewModel> poolsOfGroupSorted;

private:
    std::shared_ptr<QuestsModel> _quests;
};
DESCRIBED(QuestPoolGroupViewModel)

using QuestPoolGroupViewModelFactory = ViewModelFactory<QuestPoolGroupViewModel, Ref<QuestPoolsGroupRef>>;

} // namespace Kvd::Quests::Presentation
