#include "Rules/Tasks/PaidTimeRules.h"

#include "Current/GameState.h"
#include "Rules/MetaFeature.h"

#include <ranges>

namespace Kvd::Meta::Rules {

static const MetaFeature<PaidTimeRules> paidTimeFeature;

constexpr TimeSpan FewDays = 6 * TimeSpan::Day;
constexpr int32_t MaxDates = 32; // older ones are forgotten

static DateTime EndOf(const PaidTimeState& row) { return row.startTime + row.length; }

PaidTimeRules::Row PaidTimeRules::Add(DateTime start, TimeSpan length) {
    Row row = _rows.Add();
    row.Set(&PaidTimeState::startTime, start);
    row.Set(&PaidTimeState::length, length);
    return row;
}

DateTime PaidTimeRules::Prolong(Ref<EntityRef> item, DateTime end, DateTime from, TimeSpan length) {
    const DateTime start = std::max(end, from);
    Row last; // what he was given of it at these dates
    for (const Row& row : _rows.All())
        if (row->isDates || row->itemRef == item) last = row;
    if (last && !last->isDates && start == end)
        last.Set(&PaidTimeState::length, last->length + length);
    else
        Add(start, length).Set(&PaidTimeState::itemRef, item);
    return start + length;
}

DateTime PaidTimeRules::GetEnd(Ref<EntityRef> item, DateTime end) {
    const auto times = _rows.Where(&PaidTimeState::itemRef, item);
    if (times.IsEmpty()) { // it is from before such times were noted
        const DateTime previous = _clock->previousTime;
        if (end > previous) Add(previous, end - previous).Set(&PaidTimeState::itemRef, item);
        return end;
    }
    end = DateTime::UnixEpoch;
    for (const Row& time : times) end = std::max(end, GetStart(time)) + time->length;
    return end;
}

void PaidTimeRules::Start() {
    NoteDate(_clock->previousTime);
    NoteDate(_rules.utcTime());
}

void PaidTimeRules::NoteDate(DateTime date) {
    const auto all = _rows.Where(&PaidTimeState::isDates, true);
    Row last;
    for (const Row& dates : all) last = dates;
    // Even a small step is a jump if it passes dates at which the player has been before: it may set the clock right.
    const auto isJump = [&] {
        const DateTime before = EndOf(*last);
        const auto isPassed = [&](const PaidTimeState& row) {
            return row.isDates && before < EndOf(row) && EndOf(row) <= date;
        };
        return date < before || date - before > FewDays || !_rows.Where(isPassed).IsEmpty();
    };
    if (last && !isJump()) return last.Set(&PaidTimeState::length, date - last->startTime);
    Add(date, TimeSpan()).Set(&PaidTimeState::isDates, true);
    if (all.Count() > MaxDates) _rows.Remove((*all.begin()).id());
}

// Goes back from now to the dates at which it was given. If these were ahead, it began when the clock was set back. If
// they were behind, it has been used for as long as they went on, and not since.
DateTime PaidTimeRules::GetStart(const Row& time) const {
    std::vector<Row> rows;
    for (const Row& row : _rows.All()) rows.push_back(row);
    DateTime next = _rules.utcTime(); // when the dates that follow really began
    bool isFound = false;
    for (const Row& row : std::views::reverse(rows)) {
        isFound |= row == time;
        if (!row->isDates) continue;
        const TimeSpan late = IsBehind(row, next) ? next - EndOf(*row) : TimeSpan();
        if (isFound) return std::min(time->startTime + late, next);
        next = std::min(row->startTime + late, next);
    }
    return std::min(time->startTime, next);
}

// Dates are behind if the player has been at later ones before. Only if he was there for few days, which count as one
// at least, those were ahead instead. But no date is right that is before the game's first.
bool PaidTimeRules::IsBehind(const Row& dates, DateTime next) const {
    const auto isLater = [&](DateTime date) { return EndOf(*dates) < date && date <= next; };
    TimeSpan later;
    for (const Row& former : _rows.Where(&PaidTimeState::isDates, true)) {
        if (former == dates) break;
        if (isLater(EndOf(*former))) later = later + former->length + TimeSpan::Day;
    }
    return later >= FewDays || isLater(_rules.gameState->creationTime);
}

} // namespace Kvd::Meta::Rules
