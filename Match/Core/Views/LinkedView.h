#pragma once
#include "Core/Contexts.h"
#include "Core/Views/IView.h"
#include "Scene/SceneObject.h"

namespace Kvd::Game::View {

// A component on the template of a BindViewSystem, with empty callbacks.
class View : public Component, public IView {
public:
    void contexts(Contexts* contexts) final { _contexts = contexts; }
    void viewEntity(ViewEntity) final {}

    void Activate() override {}
    void PostActivate() override {}
    void Draw() override {}
    void Deactivate() override {}

protected:
    // Valid from Activate to Deactivate.
    Contexts& contexts() const { return *_contexts; }
    bool hasContexts() const { return _contexts; }

private:
    Contexts* _contexts = nullptr;
};

// A view that knows the entity that it shows. Describe it with BASE(Component):
//
//     struct FollowPositionView final : LinkedView<GameEntity> {
//         void Draw() override { Object().transform.position(entity().Get<PositionComponent>().position); }
//     };
template<class TEntity> class LinkedView : public View, public ILinkedView {
public:
    void entity(Entity entity) final { _entity = TEntity(entity); }

protected:
    // None during DeactivateAsync and Deactivate.
    TEntity entity() const { return _entity; }

private:
    TEntity _entity;
};

} // namespace Kvd::Game::View

using Kvd::Game::View::LinkedView;
