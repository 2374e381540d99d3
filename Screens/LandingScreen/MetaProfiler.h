#pragma once
#include "FrametimeAnalyzer/FrametimeAnalyzer.h"
#include "Records/Forward/Game.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::Fyr::Meta::Performance {

// Identifies this run of the program in frame-time reports.
struct FTSessionId {
    static String Get();
};

// Says whether frame times would count as those of the meta game: while it is entered and in front. It sends nothing.
class MetaProfiler final : public IDisposable {
public:
    explicit MetaProfiler(Ref<GameConfigRef> config);
    void Dispose() override;

    void OnMetaEnter() { _isCollecting = true; }
    void OnMetaExit() { _isCollecting = false; }
    bool isCollecting() const { return _isCollecting; }

private:
    FrametimeAnalyzer::FrametimeAnalyzer _frametime;
    CompositeDisposable _disposables;
    bool _isCollecting = false;
};

} // namespace Kvd::Fyr::Meta::Performance

using Kvd::Fyr::Meta::Performance::MetaProfiler;
