#include "Core/Views/FollowViews.h"

#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Entities.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Views/ViewServiceLocator.h"
#include "Records/Bots.h"
#include "Render/Camera.h"
#include "Types/Describe.h"

namespace Kvd::Gameplay::View {

DESCRIBE(FollowTransformPositionView, BASE(Component))

void FollowTransformPositionView::Draw() {
    if (const SceneObject* target = entity().Get<TransformComponent>().transform.Get())
        Object().transform.position(target->transform.position());
}

// Not used by the game.
struct FollowTransformRotationView final : LinkedView<GameEntity> {
    void Draw() override {
        if (const SceneObject* target = entity().Get<TransformComponent>().transform.Get())
            Object().transform.rotation(target->transform.rotation());
    }
};
DESCRIBED(FollowTransformRotationView)
DESCRIBE(FollowTransformRotationView, BASE(Component))

struct FollowPositionView final : LinkedView<GameEntity> {
    void Draw() override { Object().transform.position(entity().Get<PositionComponent>().position); }
};
DESCRIBED(FollowPositionView)
DESCRIBE(FollowPositionView, BASE(Component))

struct FollowRotationView final : LinkedView<GameEntity> {
    void Draw() override { Object().transform.rotation(entity().Get<RotationComponent>().rotation); }
};
DESCRIBED(FollowRotationView)
DESCRIBE(FollowRotationView, BASE(Component))

// Marks the top of a bot. Not used by the game.
struct BotHeightShiftProviderView final : FollowScreenPositionShiftProviderView {
    Vector3 shift() const override { return {0, entity().Get<BotComponent>().config->botPrototypeRef->height, 0}; }
};
DESCRIBED(BotHeightShiftProviderView)
DESCRIBE(BotHeightShiftProviderView, BASE(Component))

// Keeps an element of the HUD over a point of the world. Not used by the game.
struct FollowScreenPositionView final : LinkedView<GameEntity> {
    void Draw() override {
        Vector3 point = ::Gameplay::GetPosition(entity());
        for (const auto& component : Object().Components())
            if (const auto* provider = component->As<FollowScreenPositionShiftProviderView>())
                point += provider->shift();
        const auto& cameras = *contexts().view.serviceLocator;
        Object().transform.position(cameras.hudCamera->ViewportToWorld(cameras.envCamera->WorldToViewport(point)));
    }
};
DESCRIBED(FollowScreenPositionView)
DESCRIBE(FollowScreenPositionView, BASE(Component))

} // namespace Kvd::Gameplay::View
