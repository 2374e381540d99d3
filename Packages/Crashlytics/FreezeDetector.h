#pragma once
#include "Crashlytics/FrameWatch.h"
#include "Types/String.h"

namespace Kvd::Vitals {

// Notices when the game stands still. A small file tells the next run if it ended like that.
class FreezeDetector {
public:
    using OnFreezedCallback = std::function<void(double freezedSeconds)>;

    // Reads how the last run ended.
    explicit FreezeDetector(String filePath);
    ~FreezeDetector();

    // Begins to watch. The first time that the game stands still for 4.5 seconds, the callback is called on another
    // thread.
    void Init(OnFreezedCallback freezedCallback);

    // Seconds for which the last run had been hanging when it ended.
    int32_t lastFreezeDuration() const { return _lastFreezeDuration; }
    bool LastSessionFreezed() const { return _lastFreezeDuration > 5; }

    // The last frame has been this long ago.
    void Check(double seconds, const OnFreezedCallback& freezedCallback);

private:
    void Write(int32_t seconds);

    String _filePath;
    int32_t _lastFreezeDuration = 0, _written = 0;
    bool _isFreezeTold = false;
    std::optional<FrameWatch> _watch;
};

} // namespace Kvd::Vitals
