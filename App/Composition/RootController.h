#pragma once
#include "Composition/MetaScope.h"
#include "Server/NewTransport/EnvironmentState.h"
#include "Streams/Subject.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Ibo {

// Owns the meta game, and loads it behind the loading screen. Every failure of a load ends in a dialog.
class RootController final {
public:
    explicit RootController(std::shared_ptr<Jub::DI::IConfigurableScope> root) : _root(std::move(root)) {}
    // Cancels a running load and ends the meta game.
    ~RootController();

    // Loads the meta game anew. A load that still runs is cancelled first; any number of requests lead to one new load.
    void LoadMeta();
    // Ends what would mistake the closing of its window for the player's answer: a running load, and an advert. No load
    // begins from then on. Called before all windows close.
    void CancelWindows();

    // Returns nullptr until a load has succeeded, and again from the start of the next one.
    std::shared_ptr<Jub::DI::IScope> GetMetaScope() const { return _meta && !_isLoading ? _meta->meta : nullptr; }
    const Observable<>& loaded() const { return _loaded; }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> RunLoads();
    Async<> Load(CancellationToken token);
    Async<> StartPartners(std::shared_ptr<const EnvironmentState> environment, CancellationToken token);
    Async<> InitGeoIp(int32_t timeoutMilliseconds, CancellationToken token);
    void StopMeta();

    const std::shared_ptr<Jub::DI::IConfigurableScope> _root;
    std::shared_ptr<Meta::MetaScope> _meta;
    CancellationSource _loading;
    bool _isLoading = false, _isLoadMetaRequested = false, _isEnding = false;
    Subject<> _loaded;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Ibo
