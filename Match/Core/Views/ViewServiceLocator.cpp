#include "Core/Views/ViewServiceLocator.h"

#include "Core/Components/Characters.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Render/Camera.h"

namespace Kvd::Features::Gameplay::View::Services {

namespace {

Handle<Camera> FindPlayerCamera(GameContext& game) {
    const GameEntity player = game.GetGroup<AllOf<CharacterComponent, CameraComponent>>().Single();
    return player ? player.Get<CameraComponent>().camera : nullptr;
}

} // namespace

ViewServiceLocator::ViewServiceLocator(Contexts& contexts)
    : hudCamera(contexts.hUD.GetUniqueEntity<HUDComponent>().Get<WindowsCamera>().Camera),
      envCamera(FindPlayerCamera(contexts.game)) {}

} // namespace Kvd::Features::Gameplay::View::Services
