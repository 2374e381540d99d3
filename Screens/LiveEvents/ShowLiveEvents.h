#pragma once
#include "Records/Inventory.h"
#include "Rules/Runs/GameResult.h"
#include "Shell/Common/UIElementId.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

// The ways into the quests, the battle pass and the live events, for screens that lead the player there. A task
// completes when its window has closed. For a season or an event that is not running, nothing opens.
namespace Kvd::UI::Meta {

enum class HordeEventWindowTab : int32_t { Main, Milestones, Leaderboards, Store, Offers };

struct ShowQuestsWindow : std::function<Async<>()> {
    using function::function;
};

// The track opens at the first level that gives `targetReward`, or else at the current level.
struct ShowBattlePassWindow
    : std::function<Async<>(BattlePassId id, CancellationToken token, Ref<InventoryRef> targetReward)> {
    using function::function;
};

struct ShowChallengeWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

// Prepares the downloads and opens the trials, at the chapter of the sector if one is given. Completes on opening.
struct NavigateToTrialsWindow
    : std::function<Async<>(std::optional<TrialsSectorId> sectorId, CancellationToken token)> {
    using function::function;
};

struct ShowHordeEventWindow : std::function<Async<>(HordeEventWindowTab defaultTab)> {
    using function::function;
};

struct ShowExchangeEvent : std::function<Async<>(ExchangeEventId id,
                               ExchangeEvents::Presentation::ExchangeEventWindowTab tab, CancellationToken token)> {
    using function::function;
};

// Lists the places where an item can be obtained.
struct ShowFindIn : std::function<Async<>(Ref<InventoryRef> item, bool hideOutOfStockRetrievePlaces)> {
    using function::function;
};

} // namespace Kvd::UI::Meta

using Kvd::ExchangeEvents::Presentation::ExchangeEventWindowTab;
using Kvd::UI::Meta::HordeEventWindowTab;
using Kvd::UI::Meta::NavigateToTrialsWindow;
using Kvd::UI::Meta::ShowBattlePassWindow;
using Kvd::UI::Meta::ShowChallengeWindow;
using Kvd::UI::Meta::ShowExchangeEvent;
using Kvd::UI::Meta::ShowFindIn;
using Kvd::UI::Meta::ShowHordeEventWindow;
using Kvd::UI::Meta::ShowQuestsWindow;
