#pragma once
#include "Core/ViewContext.h"
#include "Tasks/Async.h"

struct Contexts;

namespace Kvd::Game::View {

// A component that shows an entity as long as its object does.
struct IView {
    virtual void contexts(Contexts* contexts) = 0; // of the match; nullptr in the end
    virtual void viewEntity(ViewEntity entity) = 0;

    virtual void Activate() = 0;
    // When all that came with it are active.
    virtual void PostActivate() = 0;
    // Once a frame.
    virtual void Draw() = 0;
    virtual void Deactivate() = 0;

protected:
    ~IView() = default;
};

// Wants to know whom it shows.
struct ILinkedView {
    virtual void entity(Entity entity) = 0; // none as soon as it isn't shown any more

protected:
    ~ILinkedView() = default;
};

// Takes time to leave; its object stays until then.
struct IDeactivateAsyncView {
    virtual Async<> DeactivateAsync() = 0;

protected:
    ~IDeactivateAsyncView() = default;
};

} // namespace Kvd::Game::View
