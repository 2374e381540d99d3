#include "Text/ToText.h"
#include "Types/DateTime.h"
#include "Versions/Steps.h"
#include "Versions/WithdrawnContent.h"

// Content of past seasons is withdrawn, the currencies of exchange events become one, and reports of events that ended
// have tables of their own.
namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

bool IsWithdrawn(const Node& link) { return !link.IsNull() && WithdrawnContent().Contains(link.Text()); }

// Removes the rows that link to withdrawn content, and the rows of another table that belong to them.
void RemoveWithdrawn(Node& table, std::string_view link, Node* parts = nullptr, std::string_view owner = {}) {
    Set<String> removed;
    RemoveIf(Rows(table), [&](const String& id, const Node& row) { return IsWithdrawn(row[link]) && removed.Add(id); });
    if (parts)
        RemoveIf(Rows(*parts),
            [&](const String&, const Node& part) { return removed.Contains(ToText(part[owner].Integer())); });
}

void CleanUpFor_2_4_0(Save& old) {
    constexpr std::pair<const char*, const char*> Links[] = {{"exchangeEventStateTable", "eventRef"},
        {"currencyStateTable", "currencyRef"}, {"currencyTrackerStateTable", "currencyRef"},
        {"storeProductStateTable", "productRef"}, {"storeProductTrackerStateTable", "productRef"},
        {"questStateTable", "questRef"}, {"questTrackerStateTable", "questRef"}, {"hordeEventStateTable", "eventRef"},
        {"hordeEventRunTrackerStateTable", "eventRef"}, {"hordeEventMilestoneStateTable", "milestoneRef"},
        {"leaderboardStateTable", "leaderboardRef"}, {"regionStateTable", "regionRef"},
        {"storePopupStateTable", "keyRef"}};
    for (const auto& [table, link] : Links) RemoveWithdrawn(old[table], link);
    RemoveWithdrawn(old["battlePassStateTable"], "battlePassRef", &old["battlePassMilestoneStateTable"], "passId");
    RemoveWithdrawn(old["randomDropQueueStateTable"], "queueRef", &old["randomDropElementStateTable"], "queueId");
    RemoveIf(Rows(old["storePendingRewardStateTable"]), [](const String&, Node& pending) {
        if (pending["rewards"].IsNull()) return true;
        NodeMap& items = pending["rewards"]["_items"].Members();
        RemoveIf(items, [](const String& item, const Node&) {
            return WithdrawnContent().Contains(item) && !item.StartsWith("id_queue_drop"); // a box was paid for
        });
        return items.IsEmpty();
    });
    if (Node& flow = old["gameFlowState"]; !flow.IsNull()) flow["lastMissionReward"] = nullptr;
}

constexpr std::string_view Coin = "exchange_event_coin";

bool IsCoinId(std::string_view currency) {
    return currency == Coin || currency == "exchange_event_coin_21" || currency == "exchange_event_coin_22";
}
bool IsCoin(const Node& currency) { return !currency.IsNull() && IsCoinId(currency.Text()); }

// Makes one row of all that count coins.
template<class Add> void MergeCoinRows(Save& save, std::string_view table, Add add) {
    Node sum;
    RemoveIf(Rows(save[table]), [&](const String&, Node& row) {
        if (!IsCoin(row["currencyRef"])) return false;
        if (sum.IsNull())
            sum = std::move(row);
        else
            add(sum, row);
        return true;
    });
    if (sum.IsNull()) return;
    sum["currencyRef"] = Coin;
    save.AddRow(table) = std::move(sum);
}

Node CarryReport(Migration& migration, const Node& old) {
    Node report = migration.CarryRecord(old, "InventoryGiveReport", "InventoryGiveReport");
    for (Node& info : report["infos"].Items()) {
        if (IsCoin(info["originalEntityRef"])) info["originalEntityRef"] = Coin;
        MergeItems(info["appliedItems"].Members(), IsCoinId, Coin);
    }
    return report;
}

// Adds a row for each report of an ended event that the player has not seen.
void MoveReports(Migration& migration, std::string_view events, std::string_view endStatus, std::string_view report,
    std::string_view reports) {
    for (const auto& [id, event] : Rows(migration.old[events])) {
        if (event[report].IsNull() || event["isStatusClaimed"].Bool() || event["status"].Text() != endStatus) continue;
        Node& row = migration.now.AddRow(reports);
        row["report"] = CarryReport(migration, event[report]);
        if (Node* link = row.Members().Find("eventRef")) *link = event["eventRef"].Clone();
    }
}

// When what was running had begun.
void SetActivationTimes(Save& now) {
    static const struct {
        const char *table, *link, *id;
        DateTime time;
    } Activations[] = {
        {"exchangeEventStateTable", "eventRef", "id_exchange_event_21", DateTime(2025, 6, 5, 23)},
        {"exchangeEventStateTable", "eventRef", "id_exchange_event_22", DateTime(2025, 6, 26, 23)},
        {"hordeEventStateTable", "eventRef", "horde_event_28", DateTime(2025, 6, 16, 23)},
        {"hordeEventStateTable", "eventRef", "horde_event_29", DateTime(2025, 6, 23, 23)},
        {"hordeEventStateTable", "eventRef", "horde_event_30", DateTime(2025, 6, 30, 23)},
        {"battlePassStateTable", "battlePassRef", "id_battle_pass_season_13", DateTime(2025, 4, 17, 23)},
        {"battlePassStateTable", "battlePassRef", "id_battle_pass_season_14", DateTime(2025, 5, 15, 23)},
        {"battlePassStateTable", "battlePassRef", "id_battle_pass_season_15", DateTime(2025, 6, 12, 23)},
    };
    for (const auto& [table, link, id, time] : Activations)
        for (auto& [rowId, row] : Rows(now[table]))
            if (Links(row[link], id)) row["activationTime"] = time.UnixMilliseconds();
}

void ConvertTo_2_4_0(Migration& migration) {
    Save& now = migration.now;
    MergeCoinRows(
        now, "currencyStateTable", [](Node& sum, const Node& row) { Increase(sum["count"], row["count"].Integer()); });
    MergeCoinRows(now, "currencyTrackerStateTable", [](Node& sum, const Node& row) {
        Increase(sum["receivedCount"], row["receivedCount"].Integer());
        Increase<int32_t>(sum["spentCount"], row["spentCount"].Integer());
    });
    for (auto& [id, pending] : Rows(now["storePendingRewardStateTable"]))
        MergeItems(pending["rewards"]["_items"].Members(), IsCoinId, Coin);
    MoveReports(
        migration, "exchangeEventStateTable", "Inactive", "completeReport", "exchangeEventCompleteReportStateTable");
    MoveReports(
        migration, "hordeEventStateTable", "Finished", "currencyExchangeReport", "hordeEventCompleteReportStateTable");
    SetActivationTimes(now);
}

} // namespace

const Step To_2_4_0{.version = "2.4.0", .cleanUp = CleanUpFor_2_4_0, .convert = ConvertTo_2_4_0};

} // namespace Kvd::GameStateConversionSystem::Conversion
