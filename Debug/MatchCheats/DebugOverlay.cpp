/*
 * Composes the two text columns of the debug panels and adds their switches and the damage reports
 * to the cheat dialog. Some panels are switched by stored preferences and others by the
 * CheatConfig, and Update reads both anew each time. The constructor makes sure that the match has
 * an event log, from which the last hit bot, the damage list and the reports are taken. It also
 * creates the statistics panel that the dialog's items show, hide and export.
 */
#include "MatchCheats/DebugOverlay.h"

#include "Combat/Damage/DamageDealtReport.h"
#include "Combat/Damage/InitialReportData.h"
#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Json/JSONCodec.h"
#include "MatchCheats/InfoTexts.h"
#include "Scene/Instantiate.h"
#include "Text/Format.h"

#include <ranges>

namespace Gameplay::Cheats {

DESCRIBE(DebugOverlay, PROPERTIES(left, right, hasLeft, hasRight))

namespace {

using Kvd::DamageLogRecorder::DamageDealtReport;
using Kvd::DamageLogRecorder::InitialReportData;

// Each of these is both the name of a dialog item and the key of its preference. Update tests the
// same strings, so a renamed one must be changed there too.
constexpr const char* StoredPanels[] = {"levelInfo", "scenarioInfo", "enemyInfo", "weaponInfo", "damageInfo"};

// An empty panel adds nothing, not even the blank line that separates two panels.
void Append(String& column, const String& panel) {
    if (!panel.IsNullOrEmpty()) column = column.IsNullOrEmpty() ? panel : column + "\n\n" + panel;
}

String Summarize(const DamageDealtReport& report) {
    constexpr int32_t mostTargets = 8;
    List<String> lines{Format("{0:f0} in {1:f1} s, {2:f1} a second", report.total, report.time, report.dps)};
    for (const auto& target : report.targets | std::views::take(mostTargets))
        lines.Add(Format("{0}: {1:f0}", target.id, target.total));
    // With 11 targets, eight get a line of their own and the last line says "and 3 more".
    if (const int32_t more = report.targets.Count() - mostTargets; more > 0) lines.Add(Format("and {0} more", more));
    return String::Join("\n", lines);
}

// Returns the path of the new file.
String Store(const InitialReportData& initial, const DamageDealtReport& damage) {
    const String path = Format(
        "{0}/damage_reports/{1:yyyyMMdd_HHmmss}.json", Folders::Current().data, DateTime::ReadSystemClock().ToLocal());
    Kvd::JSON::JSONCodec json({.beautify = true});
    // The two parts are encoded separately and joined by hand into one JSON array: the initial
    // data first, then the damage.
    Files::Write(path, "[" + json.Encode(initial) + ",\n" + json.Encode(damage) + "]\n");
    return path;
}

} // namespace

DebugOverlay::DebugOverlay(Contexts& contexts, const CheatConfig& config, std::shared_ptr<Preferences> preferences)
    : _contexts(contexts), _config(config), _preferences(std::move(preferences)) {
    // `log` is a reference to the singleton's own pointer, so a new log becomes the one the whole
    // match shares. An existing log is kept with its events.
    auto& log = contexts.singleton.currentEventLog;
    if (!log) log = std::make_shared<Kvd::DamageLogRecorder::DamageEventLog>();

    Application& application = Application::Get();
    SceneObject& panel = application.LastingScene().Add(Copy(application.GetTemplates().Get("Debug/DamageStatistics")));
    _statistics = panel.GetComponent<PlayerDamageStatistics>();
    _statistics->TryDeactivate();
    contexts.singleton.uniqueEntity().Add<StatsInfoComponent>(_statistics);
}

DebugOverlay::~DebugOverlay() {
    // The handle is empty if the panel was destroyed before the overlay.
    if (_statistics) _statistics->Object().Destroy();
}

void DebugOverlay::Populate(GameplayCheatsDialog::GameplayCheatsDialog& dialog) {
    // The items capture this overlay, so it must live as long as the dialog can call them. `key`
    // is copied into them, and it points to a literal that stays valid.
    for (const char* key : StoredPanels)
        dialog.AddToggleItem(key, "Overlays", [=, this] { return IsShown(key); },
            [=, this](bool isShown) { _preferences->SetInt(key, isShown); });
    dialog.AddToggleItem("playerDamageStatistics", "Overlays", [this] { return _statistics->isActive(); },
        [this](bool isShown) { ShowDamageStatistics(isShown); });
    dialog.AddMethodItem("Damage dealt", "Overlays", [this, &dialog] { ShowDamageReport(dialog); });
    dialog.AddMethodItem("Copy the hits as CSV", "Overlays", [this] { _statistics->ExportCSVRecordsToClipboard(); });
    dialog.AddMethodItem("Copy the totals as CSV", "Overlays", [this] { _statistics->ExportCSVTotalToClipboard(); });
}

void DebugOverlay::ShowDamageStatistics(bool isShown) {
    const SingletonEntity match = _contexts.singleton.uniqueEntity();
    // The panel and the match's data component are switched together, so the component doesn't
    // stay behind when the panel is hidden here.
    if (isShown) {
        _statistics->TryActivate();
        match.Replace<PlayerDamageStatisticsDataComponent>(-1.f);
    } else {
        _statistics->TryDeactivate();
        match.Remove<PlayerDamageStatisticsDataComponent>();
    }
}

void DebugOverlay::Update() {
    using namespace Tools::DebugOverlay;
    // The columns are built from nothing in each call, so a panel that was switched off disappears
    // at once. The order of the lines below is the order on the screen.
    left = right = "";
    if (IsShown("levelInfo")) Append(left, LevelInfo(_contexts));
    if (IsShown("scenarioInfo")) Append(left, DebugScenarioInfo(_contexts));
    if (IsShown("weaponInfo")) Append(left, WeaponInfo(_contexts));
    if (_config.enableAmmoInfo) Append(left, AmmoInfo(_contexts));
    if (IsShown("enemyInfo")) Append(right, EnemyInfo(_contexts, FindLastHitBot()));
    if (IsShown("damageInfo")) Append(right, DamageInfo());
    if (_config.enableAbilitiesList) Append(right, AbilitiesInfo(_contexts));
    if (_config.enableDropCountersInfo) {
        Append(right, DropCountersInfo(_contexts, false));
        Append(right, SummaryDropInfo(_contexts));
    }
    if (_config.enableWeaponUnlocksInfo) Append(right, DropCountersInfo(_contexts, true));
}

GameEntity DebugOverlay::FindLastHitBot() const {
    // The search runs from the newest event and skips those whose target isn't a bot. It ends at
    // the first match: if that entity can't be found, no older hit is tried.
    if (const auto& log = _contexts.singleton.currentEventLog)
        for (const auto& event : log->events | std::views::reverse)
            if (event.targetBotId != EntityRefId()) return _contexts.game.Find<EntityIdComponent>(event.targetId);
    return nullptr;
}

void DebugOverlay::ShowDamageReport(GameplayCheatsDialog::GameplayCheatsDialog& dialog) const {
    const GameEntity hero = GetActiveCharacter(_contexts.game);
    if (!hero) throw InvalidOperationException("This room has no hero.");
    // The report is computed once and shared with the Store button, so the file holds the same
    // damage figures that were shown, even if more was dealt since. The initial data is gathered
    // only when storing.
    const auto report =
        std::make_shared<DamageDealtReport>(*_contexts.singleton.currentEventLog, hero.Get<EntityIdComponent>().id);
    const auto store = [this, &dialog, report] {
        dialog.ShowGenericMsgBoxDialog(
            "Damage dealt", "Stored as " + Store(InitialReportData(_contexts.singleton), *report), {{"OK"}});
    };
    dialog.ShowGenericMsgBoxDialog("Damage dealt", Summarize(*report), {{"Store", store}, {"Close"}});
}

String DebugOverlay::DamageInfo() {
    List<String> lines;
    // Reading advances the position that `_damages` keeps in the log, which is why this method
    // can't be const.
    for (const auto& hit :
        _damages.damageEvents(_contexts.singleton.currentEventLog, _contexts.game.Get<TimeComponent>().time))
        lines.Add(Format("{0:f1} s: {1:f1} by {2}, {3} > {4}", hit.time, hit.modifiedDamage, hit.source.id,
            hit.invokerId.value, hit.targetId.value));
    return String::Join("\n", lines);
}

} // namespace Gameplay::Cheats
