#pragma once
#include "Current/Tracked.h"
#include "Reference/Reference.h"
#include "Rules/Conditions/ConditionRules.h"
#include "Rules/Expressions/FormulaWrapper.h"
#include "Rules/GameAnalytics.h"
#include "Rules/Inventory/InventoryRules.h"
#include "Rules/Parts.h"
#include "Rules/Tasks/TaskRules.h"
#include "Rules/TimeContext.h"

namespace Kvd::Meta::Rules {

// Rules that repair a player's state when a session starts: they add the rows of new records and remove those of
// deleted ones. Only the server starts sessions, so their results must be saved.
class IStartupRules {
public:
    virtual void Start() = 0;

protected:
    ~IStartupRules() = default;
};

// Rules that apply what has become due. They run repeatedly until the state stops changing.
class IUpdateRules {
public:
    virtual void Update() = 0;

protected:
    ~IUpdateRules() = default;
};

// All rules of the game over one saved state. Client and server run the same code, and reach the same state from the
// same commands at the same times. Rules must therefore be deterministic: they use only the given clock and the random
// generator of the state, and iterate over records in id order.
class PlayRules final : private IStateChangeEventCollector {
public:
    PlayRules(std::shared_ptr<GameState> gameState, std::shared_ptr<const IReference> reference,
        std::shared_ptr<ITimeContext> timeContext, std::shared_ptr<IGameAnalytics> analytics);
    ~PlayRules();

    // Returns the rules of a feature: rules.Get<StoreRules>(). Constructors may ask for other rules, but must not
    // evaluate conditions or tasks, whose rules may not exist yet.
    template<class T> T& Get() { return _features.Get<T>(); }

    void StartSession();
    // Runs the update rules; called after each command and whenever time has passed.
    void Update();

    // Changes with each change of the state.
    int32_t version() const { return _version; }
    DateTime utcTime() const { return timeContext->utcTime(); }
    // Returns when something began, by its start time in the state. A start that lies ahead was saved at a wrong date:
    // it counts as the moment at which the date was set, so that nothing stands still until it comes round again.
    DateTime BegunAt(DateTime start) const;
    // Returns whether a pause that ends then is still on. One that would last longer than `length` is from a wrong
    // date.
    bool IsPaused(DateTime end, TimeSpan length) const { return utcTime() < end && end - utcTime() <= length; }

    const std::shared_ptr<GameState> gameState; // for reading
    const TrackedState state;                   // for writing, with change tracking
    const std::shared_ptr<const IReference> reference;
    const GameConfigRef& configRef;
    const std::shared_ptr<ITimeContext> timeContext;
    const std::shared_ptr<IGameAnalytics> analytics;

    FormulaWrapper evaluator;
    ConditionRules conditionRules;
    TaskRules taskRules;
    InventoryRules inventory;

private:
    void OnStateChange(const Metagame::StateChange& change) override;

    Parts<PlayRules> _features;
    std::vector<IStartupRules*> _startupRules;
    std::vector<IUpdateRules*> _updateRules;
    int32_t _version = 0;
    bool _isUpdating = false;
};

} // namespace Kvd::Meta::Rules

using Kvd::Meta::Rules::IStartupRules;
using Kvd::Meta::Rules::IUpdateRules;
using Kvd::Meta::Rules::PlayRules;
