#include "Screens/LandingScreen/MetaProfiler.h"

#include "BuildTag/BuildInfo.h"
#include "Diagnostics/Log.h"
#include "Files/Guid.h"
#include "Records/GameConfig.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"

namespace Kvd::Fyr::Meta::Performance {

static const MetaScopeEntry metaProfilerRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<MetaProfiler>(); });

String FTSessionId::Get() {
    static const String sessionId = NewGuid();
    return sessionId;
}

MetaProfiler::MetaProfiler(Ref<GameConfigRef> config)
    : _frametime(
          EngineBuildSystem::BuildInfo::buildTag(), FTSessionId::Get(), 51200, config->frametimeAnalyzerUrl, true) {
    LOG(Debug, "MetaProfiler constructor");
    _disposables.Add(Application::Get().focused.Skip(1).Subscribe([this](bool is) { _isCollecting = is; }));
    _disposables.Add(Application::Get().paused.Skip(1).Subscribe([this](bool is) { _isCollecting = !is; }));
}

void MetaProfiler::Dispose() {
    _disposables.Dispose();
    _frametime.Dispose();
    OnMetaExit();
}

} // namespace Kvd::Fyr::Meta::Performance
