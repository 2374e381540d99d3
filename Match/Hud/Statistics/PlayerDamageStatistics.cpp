/*
 * Logs the player's hits in a match, sums them by source and prints the sums, percentages and
 * damage per second on a label. The system at the end picks out the player's damage events and
 * passes them to AddData, which extends the log, updates the sums and rewrites the label. Both CSV
 * exports read what AddData has stored and put the text on the clipboard while the panel is
 * active. The moment of the first hit is kept in a component of the match, not in the panel.
 */
#include "Hud/Statistics/PlayerDamageStatistics.h"

#include "Core/Components/DamageEvents.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Diagnostics/Log.h"
#include "Hud/HudSystem.h"
#include "Input/Input.h"
#include "Text/Format.h"

#include <algorithm>

namespace Gameplay {

DESCRIBE(PlayerDamageStatistics, BASE(Component) FIELDS(text))

static String FormatCSVString(const String& text) { return "\"" + text + "\""; }
// The decimal comma would split the column if the number weren't quoted: 12.5 becomes "12,5",
// quotes included.
static String FormatCSVFloat(float number) { return FormatCSVString(ToText(number).Replace(".", ",")); }

void PlayerDamageStatistics::TryActivate() {
    Reset();
    Object().activeSelf(true);
}

void PlayerDamageStatistics::Reset() {
    _records.clear();
    _totalDamagePerSource.clear();
    _liveTime = _totalDamage = 0;
    // With no records the label gets just the total line, so nothing is divided by the zero total.
    UpdateUI();
}

void PlayerDamageStatistics::AddData(float time, const String& source, float amount) {
    const Record& hit = _records.emplace_back(time, source.IsNullOrEmpty() ? String("-unknown-") : source, amount);
    const auto total = std::ranges::find(_totalDamagePerSource, hit.source, &Record::source);
    // A source's first hit is copied whole as its total. Later hits change the amount alone, so
    // the total keeps the time of the first.
    if (total == _totalDamagePerSource.end())
        _totalDamagePerSource.push_back(hit);
    else
        total->amount += amount;
    // Sources with equal amounts keep their order, so their lines don't swap places on the label.
    std::ranges::stable_sort(_totalDamagePerSource, std::greater(), &Record::amount);
    // Rates are taken up to the latest hit, so they don't sink during a pause. The first hit comes
    // at 0 seconds, where PerSecond gives 0.
    _liveTime = time;
    _totalDamage += amount;
    UpdateUI();
}

void PlayerDamageStatistics::UpdateUI() const {
    String lines = "";
    for (const Record& total : _totalDamagePerSource)
        lines = lines + Format("{0}: {1}, {2}%, {3:f2}\n", total.source, total.amount,
                            ToIntegerLimited<int32_t>(total.amount * 100 / _totalDamage), PerSecond(total.amount));
    text->text(
        lines + Format("Total: {0}. DPS: {1:f2}, Time: {2:f2}", _totalDamage, PerSecond(_totalDamage), _liveTime));
}

void PlayerDamageStatistics::ExportCSVRecordsToClipboard() const {
    String table = "\"Time\",\"Source\",\"Amount\"\n";
    for (const Record& hit : _records)
        table = table + Format("{0},{1},{2}\n", FormatCSVFloat(hit.time), FormatCSVString(hit.source),
                            FormatCSVFloat(hit.amount));
    Export(table);
}

void PlayerDamageStatistics::ExportCSVTotalToClipboard() const {
    String table = "\"Source\",\"Amount\",\"Percentage\",\"DPS\"\n";
    for (const Record& total : _totalDamagePerSource)
        table = table + Format("{0},{1},{2},{3}\n", FormatCSVString(total.source), FormatCSVFloat(total.amount),
                            FormatCSVFloat(total.amount * 100 / _totalDamage), FormatCSVFloat(PerSecond(total.amount)));
    Export(table);
}

void PlayerDamageStatistics::Export(const String& table) const {
    if (isActive())
        Input::Get().clipboard(table);
    else
        LOG(Error, "Need to show statistics before export");
}

namespace ECS::Systems {
namespace {

// Feeds the panel while the match has a PlayerDamageStatisticsDataComponent.
struct PlayerDamageStatisticsSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity, GameEntity player) override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (!match.Has<PlayerDamageStatisticsDataComponent>() || !match.Has<StatsInfoComponent>()) return;
        const auto& panel = match.Get<StatsInfoComponent>().playerDamageStatistics;
        float& startTime = match.Get<PlayerDamageStatisticsDataComponent>().startTime;
        const float now = _contexts.game.Get<TimeComponent>().time;
        for (const EventsEntity event : _hits) {
            const auto& hit = event.Get<DamageEventComponent>();
            // The group also holds hits by others. Without a panel the hit is skipped here, before
            // it can start the clock.
            if (!panel || hit.invokerData.entityId != IdOf(player)) continue;
            // A negative start means no hit yet. With a first hit at 12.5 and another at 14, the
            // panel gets 0 and 1.5.
            if (startTime < 0) startTime = now;
            panel->AddData(now - startTime, hit.damageSourceRef ? ToText(hit.damageSourceRef->id) : String(),
                event.Get<AppliedDamageComponent>().damageResult.damage);
        }
    }

    const EventsGroup _hits = Events<DamageEventComponent, AppliedDamageComponent, ToDeleteComponent>();
};
const MatchSystem<PlayerDamageStatisticsSystem> playerDamageStatisticsSystem;

} // namespace
} // namespace ECS::Systems
} // namespace Gameplay
