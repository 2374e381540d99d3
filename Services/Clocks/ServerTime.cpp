#include "Clocks/ServerTime.h"

#include "Scene/Application.h"
#include "Streams/Combine.h"
#include "Streams/Interval.h"
#include "Streams/Tasks.h"

namespace Kvd::Meta {

Async<DateTime> SyncServerTime(
    IServerTimeSource& source, std::shared_ptr<ITimeContext> device, double timeout, CancellationToken token) {
    source.LoadServerData();
    const auto answer = source.answers().Select([](const IServerTimeSource::Answer& answer) {
        const double age = Application::Get().GetTime().unscaled - answer.received;
        return answer.serverTime + TimeSpan(static_cast<int64_t>(age * 1e7));
    });
    const auto tooLate = Interval(Application::Get().UnscaledFrames(), timeout).Select([device = std::move(device)] {
        return device->utcTime();
    });
    return First(Merge(answer, tooLate), std::move(token));
}

} // namespace Kvd::Meta
