#pragma once
#include "FrametimeAnalyzer/FrametimeFiller.h"

namespace Kvd::FrametimeAnalyzer {

// Records how long frames take, and sends each sample to a server as JSON when it ends.
class FrametimeAnalyzer final : public IDisposable {
public:
    static constexpr int32_t retryNumber = 2;

    // A frame takes four bytes of the buffer. With autosend it is also sent whenever it is full; otherwise the newest
    // frames take the places of the oldest.
    FrametimeAnalyzer(String buildTag, String sessionIdentifier, int32_t bufferLength, String url, bool autosend);
    ~FrametimeAnalyzer() override { Dispose(); }

    void BeginSample() { _filler->BeginSample(); }
    void EndSample();
    // What was not sent is lost.
    void Dispose() override;

private:
    void Send() const;

    String _buildTag, _sessionIdentifier, _url;
    Handle<Internal::FrametimeFiller> _filler;
    Disposable _overflow;
};

} // namespace Kvd::FrametimeAnalyzer
