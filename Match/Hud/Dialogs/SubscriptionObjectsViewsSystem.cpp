#include "Animation/Animator.h"
#include "Core/Components/Entities.h"
#include "Core/Components/RoomEvents.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/MatchSystem.h"
#include "Scene/Application.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

using SubscriptionState = ISubscriptionInteractor::State;
DESCRIBED(SubscriptionState)
DESCRIBE(SubscriptionState, VALUES(Unavailable, NotActive, Active))

// An object of a room that looks different to subscribers.
struct SubscriptionSceneObjectView : Component {
    virtual void SetSubscribed(SubscriptionState state) = 0;
};

struct SubscriptionAnimatedSceneObjectView final : SubscriptionSceneObjectView {
    void SetSubscribed(SubscriptionState state) override {
        animator->Set(switchParameterName, state == SubscriptionState::Active);
    }

    Handle<Animator> animator;
    String switchParameterName;
};
DESCRIBED(SubscriptionAnimatedSceneObjectView)
DESCRIBE(SubscriptionAnimatedSceneObjectView, BASE(Component) FIELDS(animator, switchParameterName))

struct SubscriptionStateObject {
    Handle<SceneObject> gameObject;
    List<SubscriptionState> showInStates;
};
DESCRIBED(SubscriptionStateObject)
DESCRIBE(SubscriptionStateObject, FIELDS(gameObject, showInStates))

struct SubscriptionSceneObjectsVisibilityView final : SubscriptionSceneObjectView {
    void SetSubscribed(SubscriptionState state) override {
        for (const auto& [object, showInStates] : stateObjects) object->activeSelf(showInStates.Contains(state));
    }

    List<SubscriptionStateObject> stateObjects;
};
DESCRIBED(SubscriptionSceneObjectsVisibilityView)
DESCRIBE(SubscriptionSceneObjectsVisibilityView, BASE(Component) FIELDS(stateObjects))

namespace ECS::Systems {
namespace {

struct SubscriptionObjectsViewsSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Initialize() override { UpdateViews(); }
    void Execute() override {
        for (const EventsEntity request : _requests) {
            UpdateViews();
            request.Set<ToDeleteComponent>(true);
        }
    }

private:
    void UpdateViews() const {
        if (!Application::IsThere()) return; // systems that run without a scene
        for (SubscriptionSceneObjectView* view : Application::Get().FindComponents<SubscriptionSceneObjectView>())
            view->SetSubscribed(GetSubscriptionState(_contexts.singleton));
    }

    const EventsGroup _requests = _contexts.events.GetGroup<AllOf<UpdateSubscriptionObjectsViewsEventComponent>>();
};
const MatchSystem<SubscriptionObjectsViewsSystem> subscriptionObjectsViewsSystem;

} // namespace
} // namespace ECS::Systems
} // namespace Gameplay
