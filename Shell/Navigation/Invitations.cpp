#include "Shell/Navigation/Invitations.h"

#include "Rules/MetaScopeEntry.h"
#include "TimeMetrics/TimeMetricsRules.h"

namespace Kvd::Ibo::UI::Meta {

static const MetaScopeEntry invitationsRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<Invitations>(); });

// More than two weeks, so that a player who comes every other week still gets them.
static constexpr TimeSpan LongBreak = 16 * TimeSpan::Day;

int64_t Invitations::GetVisit() const {
    const DateTime start = _meta->rules.Get<TimeMetricsRules>().GetLastSessionStartTime();
    return std::max(_meta->rules.utcTime() - start, TimeSpan()) / (12 * TimeSpan::Hour);
}

bool Invitations::areWaiting() const {
    return _meta->rules.Get<TimeMetricsRules>().GetTimeFromLastSession() > LongBreak && GetVisit() == 0;
}

bool Invitations::mayOpen() const {
    constexpr int32_t mostInVisit = 2;
    return !areWaiting() && (_openedInVisit < mostInVisit || _visit != GetVisit());
}

bool Invitations::TryOpen() {
    if (!mayOpen()) return false;
    const int64_t visit = GetVisit();
    if (std::exchange(_visit, visit) != visit) _openedInVisit = 0;
    _openedInVisit++;
    return true;
}

} // namespace Kvd::Ibo::UI::Meta
