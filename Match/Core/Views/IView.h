#pragma once
#include "Core/ViewContext.h"
#include "Tasks/Async.h"

struct Contexts;

namespace Kvd::Game::View {

// A component of the object that shows an entity.
struct IView {
    virtual void contexts(Contexts* contexts) = 0; // of the match; nullptr in the end
    virtual void viewEntity(ViewEntity entity) = 0;

    virtual void Activate() = 0;
    // Called after Activate of all views that appeared in the same pass.
    virtual void PostActivate() = 0;
    // Called once a frame.
    virtual void Draw() = 0;
    virtual void Deactivate() = 0;

protected:
    ~IView() = default;
};

// A view that is given the entity that it shows.
struct ILinkedView {
    virtual void entity(Entity entity) = 0; // none as soon as it isn't shown any more

protected:
    ~ILinkedView() = default;
};

// A view that needs time to disappear; its object is released when the task ends.
struct IDeactivateAsyncView {
    virtual Async<> DeactivateAsync() = 0;

protected:
    ~IDeactivateAsyncView() = default;
};

} // namespace Kvd::Game::View
