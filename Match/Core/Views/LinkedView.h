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
    // Throws for an entity of another context: the view stands on the wrong kind of template.
    void entity(Entity entity) final { Link(_entity, entity); }

protected:
    // The entity that the view shows; none during DeactivateAsync and Deactivate.
    TEntity entity() const { return _entity; }

private:
    template<class Context> void Link(EntityOf<Context>& link, Entity entity) {
        if constexpr (std::is_void_v<Context>)
            link = entity;
        else
            link = entity.template As<Context>();
        if (entity && !link) throw InvalidDataException("The view " + Object().name + " shows another kind of entity.");
    }

    TEntity _entity;
};

} // namespace Kvd::Game::View

using Kvd::Game::View::LinkedView;
