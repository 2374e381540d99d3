#pragma once
#include "Streams/CompositeDisposable.h"
#include "Types/List.h"

namespace Kvd::Features::ThreadInfo::Runtime {

// Notes what the application did last, for the analysis of crashes.
class IThreadInfoService {
public:
    virtual ~IThreadInfoService() = default;

    virtual void HandleAdShowStarted(const String& adNetwork) = 0;
    virtual void HandleAdShowEnded(const String& adNetwork) = 0;
    // Starts to note pauses of the process, too.
    virtual void Init() = 0;
};

class ThreadInfoService final : public IThreadInfoService, public CompositeDisposable {
public:
    // Keeps so many actions; with 0 it is off.
    ThreadInfoService(String playerId, int32_t actionQueueSize)
        : _playerId(std::move(playerId)), _actionQueueSize(actionQueueSize) {}

    void HandleAdShowStarted(const String& adNetwork) override;
    void HandleAdShowEnded(const String& adNetwork) override;
    void Init() override;

    // "Info: playerId:7; [adStart=X,paused = True,]". Lies in fixed memory, where a handler of the dying process and a
    // reader of its remains find it: the system cuts the names of threads to 15 bytes.
    static const char* Description();

private:
    void Record(String action);

    String _playerId;
    int32_t _actionQueueSize;
    List<String> _actions;
};

} // namespace Kvd::Features::ThreadInfo::Runtime
