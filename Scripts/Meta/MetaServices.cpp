/*
 * Leads the meta services through their phases. The constructor resolves them in the order of
 * MetaServicesOrder, Initialize starts them and subscribes to the frames, and Dispose tears them
 * down. A service takes part in the phases whose interfaces it implements.
 */
#include "Meta/MetaServices.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"

namespace Kvd::Meta {

template<class I> static void ForEach(const std::vector<std::shared_ptr<IMetaService>>& services, auto call) {
    for (const auto& service : services)
        if (I* const phase = dynamic_cast<I*>(service.get())) call(*phase);
}

MetaServices::MetaServices(Jub::DI::IScope& scope) {
    // A name that the scope can't resolve is left out without an error.
    for (const std::string_view name : MetaServicesOrder)
        if (std::shared_ptr<void> service; scope.TryResolveDynamic(Jub::DI::ServiceTypeOf<IMetaService>, name, service))
            _services.push_back(std::static_pointer_cast<IMetaService>(service));
}

void MetaServices::Initialize() {
    if (_isDisposed) return LOG(Error, "MetaServices already disposed!");
    if (_isInitialized) throw InvalidOperationException("Already initialized");
    ForEach<IInitializeMetaService>(_services, [](auto& service) { service.Initialize(); });
    // Reached only if no service threw; otherwise no frames are subscribed either.
    _isInitialized = true;
    ForEach<IExecuteMetaService>(_services, [this](auto& service) { _executed.push_back(&service); });
    _frames = Application::Get().Frames().Subscribe([this] {
        for (IExecuteMetaService* service : _executed) service->Execute();
    });
}

void MetaServices::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    // Frames end first, because _executed holds plain pointers to services that are released
    // below.
    _frames.Dispose();
    ForEach<ITearDownMetaService>(_services, [this](auto& service) {
        // A service that fails here is logged, and those after it still get their turn.
        try {
            service.TearDown();
        } catch (...) {
            LOG(Error, ErrorText(std::current_exception()));
        }
    });
    _services.clear();
}

} // namespace Kvd::Meta
