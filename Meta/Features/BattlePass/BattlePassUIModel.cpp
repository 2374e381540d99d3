#include "BattlePass/BattlePassUIModel.h"

#include "BattlePass/BattlePassRules.h"
#include "ExchangeEvents/ExchangeEventsRules.h"
#include "Quests/QuestRules.h"
#include "Rules/MetaScopeEntry.h"

namespace Kvd::BattlePass::Model {

static const MetaScopeEntry battlePassUIModelRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<BattlePassUIModel>(); });

bool BattlePassUIModel::isBadgeVisible() const {
    const auto& passes = _meta->rules.Get<BattlePassRules>();
    const List<BattlePassId> active = passes.GetActiveBattlePassIds();
    return !active.IsEmpty() && (passes.HasRewardsToClaim(active[0]) || HasCompletedQuest());
}

bool BattlePassUIModel::HasCompletedQuest() const {
    const auto& quests = _meta->rules.Get<QuestRules>();
    const auto& events = _meta->rules.Get<ExchangeEventsRules>();
    return std::ranges::any_of(quests.GetQuests(), [&](QuestId id) {
        return quests.IsCompleted(id) && !events.IsExchangeEventQuestPool(quests.GetQuestRef(id)->poolRef);
    });
}

} // namespace Kvd::BattlePass::Model
