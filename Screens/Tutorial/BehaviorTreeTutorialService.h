#pragma once
#include "DI/OwnScope.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::Tutorial::BehaviourTree {

// Creates the agent of the meta tutorial, and passes what behaviour trees report on to the log.
class BehaviorTreeTutorialService final : public IDisposable {
public:
    explicit BehaviorTreeTutorialService(OwnScope scope) : _scope(scope) {}
    void Dispose() override { _disposables.Dispose(); }

    // Throws when the agent's template can't be loaded. A second call does nothing.
    void Init();

private:
    const OwnScope _scope;
    bool _isInitialized = false;
    CompositeDisposable _disposables;
};

} // namespace Kvd::Tutorial::BehaviourTree

using Kvd::Tutorial::BehaviourTree::BehaviorTreeTutorialService;
