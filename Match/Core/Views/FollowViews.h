#pragma once
#include "Core/Views/LinkedView.h"

namespace Kvd::Gameplay::View {

// Keeps its object at the position of the entity's transform. Not used by the game.
struct FollowTransformPositionView : LinkedView<GameEntity> {
    void Draw() override;
};
DESCRIBED(FollowTransformPositionView)

// Tells a FollowScreenPositionView on the same object how far from the entity's transform the marked point lies. Not
// used by the game.
struct FollowScreenPositionShiftProviderView : LinkedView<GameEntity> {
    virtual Vector3 shift() const = 0;
};

} // namespace Kvd::Gameplay::View
