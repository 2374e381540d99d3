#include "Rules/Tasks/PaidTimeRules.h"

#include "Rules/MetaFeature.h"

namespace Kvd::Meta::Rules {

static const MetaFeature<PaidTimeRules> paidTimeFeature;

constexpr TimeSpan FewDays = 4 * TimeSpan::Day;

DateTime PaidTimeRules::Prolong(Ref<EntityRef> item, DateTime end, TimeSpan length) {
    const DateTime now = _rules.utcTime();
    const auto add = [&](TimeSpan span) {
        Tracked<PaidTimeState> time = _times.Add();
        time.Set(&PaidTimeState::itemRef, item);
        time.Set(&PaidTimeState::startTime, now);
        time.Set(&PaidTimeState::length, span);
        time.Set(&PaidTimeState::isBehind, now < _clock->likelyTime);
    };
    if (end > now && !_times.Find(&PaidTimeState::itemRef, item)) add(end - now); // from before such times were noted
    add(length);
    return std::max(end, now) + length;
}

DateTime PaidTimeRules::GetEnd(Ref<EntityRef> item, DateTime end) const {
    const auto times = _times.Where(&PaidTimeState::itemRef, item);
    if (times.IsEmpty()) return end;
    const DateTime latest = std::max(_rules.utcTime(), _clock->likelyTime);
    end = DateTime::UnixEpoch;
    for (const auto& time : times)
        end = std::max(end, time->startTime <= latest ? time->startTime : _clock->jumpTime) + time->length;
    return end;
}

void PaidTimeRules::Start() {
    const DateTime now = _rules.utcTime();
    if (now >= _clock->startTime) CatchUp(now);

    DateTime likely = std::max(_clock->likelyTime, _clock->previousTime);
    if (now < likely) {
        // Few days at dates that lie ahead are the exception, and not those before.
        if (likely - _clock->stepTime < FewDays && _clock->formerTime <= now) likely = now;
    } else if (now - likely > FewDays) {
        if (likely - _clock->stepTime >= FewDays) _clock.Set(&ClockState::formerTime, likely);
        _clock.Set(&ClockState::stepTime, now);
    }
    _clock.Set(&ClockState::likelyTime, std::max(likely, now));
    _clock.Set(&ClockState::startTime, now);
}

// What was given at a date that was behind begins when that is over, and what was given at one that lies ahead began
// when the date went back.
void PaidTimeRules::CatchUp(DateTime now) {
    const DateTime before = _clock->startTime, likely = _clock->likelyTime, reached = std::min(now, likely);
    const bool isRight = likely <= now;
    if (before < likely && (isRight || now - before > FewDays))
        for (Tracked<PaidTimeState> time : _times.Where(&PaidTimeState::isBehind, true)) {
            time.Set(&PaidTimeState::startTime, std::min(time->startTime + (reached - before), reached));
            time.Set(&PaidTimeState::isBehind, !isRight);
        }
    if (isRight)
        for (Tracked<PaidTimeState> time : _times.All())
            if (time->startTime > now) time.Set(&PaidTimeState::startTime, before);
}

} // namespace Kvd::Meta::Rules
