#pragma once
#include "Animation/Animator.h"
#include "Scene/Event.h"
#include "Tasks/Async.h"
#include "Types/Curve.h"

namespace Kvd::UiExt {

// An item of a RollListAnimator. It sets "isHighlighted" and "isFinished" of its animator.
class RollListItemAnimator final : public Component, public IUpdate {
public:
    enum class States { Default, Highlighted, Finished };

    Handle<Animator> _itemAnimator;
    bool isActiveItem = true; // takes part in the roll
    bool isFinalItem = false; // the roll may stop here
    States state = States::Default;

    bool isAnimatedItem() const { return isActiveItem || isFinalItem; }

private:
    void OnDisable() override { state = States::Default; } // the next list that gets it has drawn nothing
    void Update() override;
};
DESCRIBED(RollListItemAnimator)

// A roulette: a highlight runs through the children of a container, and stops on a final item once its time is up.
class RollListAnimator final : public Component {
public:
    Handle<SceneObject> _itemsContainer;
    // Steps a second by the time of the roll. Its last key ends the roll, and must be positive.
    Curve _itemsSwitchCurve{{{0, 10, -7 / 3.f, -7 / 3.f}, {3, 3, -7 / 3.f, -7 / 3.f}}};
    Event<> _startedCallback, _finishedCallback;

    // Throws when the settings are unusable.
    void StartAnimation();
    void ResetAnimation();

private:
    void OnEnable() override { ResetAnimation(); }
    void OnDisable() override { ResetAnimation(); }
    std::vector<RollListItemAnimator*> GetItemAnimators() const;
    Async<> Roll(CancellationToken token);

    CancellationSource _rolling;
};
DESCRIBED(RollListAnimator)

} // namespace Kvd::UiExt
