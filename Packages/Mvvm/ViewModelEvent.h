#pragma once
#include "Streams/Subject.h"
#include "Types/Type.h"

namespace Kvd::Mvvm {

// Tells a view that something has happened, so that it can play an effect. A view model holds it in a shared_ptr:
//
//     "bind": { "ViewModelEventBinding": { "path": "onOfferBought", "_onEvent": { "calls": [ { "target": "Sparks",
//     "action": "Play" } ] } } }
class ViewModelEvent final {
public:
    void Invoke() const { _action.OnNext(); }
    Disposable SubscribeEvent(std::function<void()> handler) const { return _action.Subscribe(std::move(handler)); }

private:
    Subject<> _action;
};
DESCRIBED(ViewModelEvent)

} // namespace Kvd::Mvvm

using Kvd::Mvvm::ViewModelEvent;
