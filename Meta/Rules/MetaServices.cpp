#include "Rules/MetaServices.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"

namespace Kvd::Meta {

template<class I> static void ForEach(const std::vector<std::shared_ptr<IMetaService>>& services, auto call) {
    for (const auto& service : services)
        if (const auto phase = std::dynamic_pointer_cast<I>(service)) call(phase);
}

MetaServices::MetaServices(Jub::DI::IScope& scope) {
    for (const std::string_view name : MetaServicesOrder)
        if (std::shared_ptr<void> service; scope.TryResolveDynamic(Jub::DI::ServiceTypeOf<IMetaService>, name, service))
            _services.push_back(std::static_pointer_cast<IMetaService>(service));
}

void MetaServices::Initialize() {
    if (_isDisposed) return LOG(Error, "MetaServices already disposed!");
    if (_isInitialized) throw InvalidOperationException("Already initialized");
    ForEach<IInitializeMetaService>(_services, [](const auto& service) { service->Initialize(); });
    _isInitialized = true;
    // Each for itself: one of them may end the game.
    ForEach<IExecuteMetaService>(_services, [this](const auto& service) {
        Application::Get().Frames().Subscribe([service] { service->Execute(); }).AddTo(_frames);
    });
}

void MetaServices::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    _frames.Dispose();
    ForEach<ITearDownMetaService>(_services, [this](const auto& service) {
        try {
            service->TearDown();
        } catch (...) {
            LOG(Error, ErrorText(std::current_exception()));
        }
    });
    _services.clear();
}

} // namespace Kvd::Meta
