#include "Combat/Characters/CharacterEntityController.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Hero/Controls/Controls.h"
#include "Scene/SceneObject.h"

// In each frame the look goes from the view into the command record, from there to the body and its camera root, and
// after the recoil back into the view.
namespace Gameplay::ECS::Systems {

namespace {

// Calls Update for each player that has a view and a camera root.
class FirstPersonSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        for (const GameEntity player : _players) {
            const auto& anchors = player.Get<CharacterControllerComponent>().entityController;
            IFirstPersonView* view = player.Get<FirstPersonViewComponent>().firstPersonView.Get();
            if (view && anchors && anchors->cameraRoot) Update(player, *view, anchors->cameraRoot->transform);
        }
    }

protected:
    virtual void Update(GameEntity player, IFirstPersonView& view, Transform& cameraRoot) = 0;

private:
    const GameGroup _players =
        _contexts.game.GetGroup<AllOf<CharacterComponent, CommandInputComponent, FirstPersonViewComponent,
                                    CharacterControllerComponent, TransformComponent>,
            NoneOf<BotComponent>>();
};

struct UpdateCameraInputSystemNew final : FirstPersonSystem {
    using FirstPersonSystem::FirstPersonSystem;

    void Update(GameEntity player, IFirstPersonView& view, Transform&) override {
        const Vector3 angles = view.viewRotation().EulerAngles();
        const std::optional<Vector2> drag = Controls::GetLook(_contexts);
        auto& command = player.Get<CommandInputComponent>();
        command.yRotation = angles.y;
        command.xCamRotation = angles.x;
        command.hadDrag =
            drag && Length(*drag) > _contexts.singleton.services().gameplayCommonRef->antiRecoilDragThreshold;
    }
};
const MatchSystem<UpdateCameraInputSystemNew> updateCameraInputSystemNew;

struct ApplyCameraRotationSystem final : FirstPersonSystem {
    using FirstPersonSystem::FirstPersonSystem;

    void Update(GameEntity player, IFirstPersonView&, Transform& cameraRoot) override {
        if (player.Has<DeadComponent>()) return;
        const auto& command = player.Get<CommandInputComponent>();
        player.Get<TransformComponent>().transform->transform.localEulerAngles({0, command.yRotation, 0});
        cameraRoot.localEulerAngles({command.xCamRotation, 0, 0});

        // A strong drag cancels the kick so far.
        if (!command.hadDrag || !player.Has<WeaponRecoilComponent>()) return;
        auto& recoil = player.Get<WeaponRecoilComponent>();
        if (recoil.state != RecoilState::NONE) recoil.recoilAdditiveRotX = recoil.recoilAdditiveRotY = Quaternion();
    }
};
const MatchSystem<ApplyCameraRotationSystem> applyCameraRotationSystem;

struct ApplyFirstPersonCameraRotationSystem final : FirstPersonSystem {
    using FirstPersonSystem::FirstPersonSystem;

    void Update(GameEntity player, IFirstPersonView& view, Transform& cameraRoot) override {
        if (!player.Has<DeadComponent>()) view.viewRotation(cameraRoot.rotation());
    }
};
const MatchSystem<ApplyFirstPersonCameraRotationSystem> applyFirstPersonCameraRotationSystem;

// After the move.
struct SyncFirstPersonView final : FirstPersonSystem {
    using FirstPersonSystem::FirstPersonSystem;

    void Update(GameEntity, IFirstPersonView& view, Transform& cameraRoot) override {
        view.viewPosition(cameraRoot.position());
    }
};
const MatchSystem<SyncFirstPersonView> syncFirstPersonView;

} // namespace

} // namespace Gameplay::ECS::Systems
