#pragma once
#include "Rules/TimeContext.h"
#include "Streams/Observable.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Meta {

// The servers of the game's publisher, which know the time.
class IServerTimeSource {
public:
    struct Answer {
        DateTime serverTime;
        double received; // in unscaled seconds since the start
    };

    virtual ~IServerTimeSource() = default;

    virtual void LoadServerData() = 0;
    // Emits each answer, and the last one at once to a new subscriber.
    virtual const Observable<Answer>& answers() const = 0;
};

// Returns the servers' time or, when there is no answer within so many seconds, the device's.
Async<DateTime> SyncServerTime(
    IServerTimeSource& source, std::shared_ptr<ITimeContext> device, double timeout, CancellationToken token);

} // namespace Kvd::Meta
