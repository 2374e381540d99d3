#pragma once
#include "Shell/Tooltips/TooltipPositionConfig.h"

namespace Kvd::Tooltips {

// Places its rectangle beside its parent, the target, and inside a bounding rectangle. Each frame it keeps the last
// side unless another one fits strictly better.
class TooltipPositionService final : public Component, public ILateUpdate {
public:
    Handle<TooltipPositionConfig> config;

    // The side of the target where the tooltip stands; None in the Point mode and while the component is inactive.
    TooltipSide side() const { return _lastPriority < 0 ? TooltipSide::None : GetSide(_lastPriority).side; }

private:
    enum class UpdateResult {
        Perfect,    // fits as it is
        Acceptable, // shifted away from the target
        Bad,        // shifted over the target, or the arrow can't follow
        Failed,     // the side has no arrow
    };

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override { _lastPriority = -1; }
    void LateUpdate() override;

    void Require(bool condition, const char* error);
    RectTransform* FindBoundingContainer() const;
    Rect GetBounds() const;
    TooltipPositionConfig::Side GetSide(int32_t priority) const;
    void UpdatePoint();
    void ChooseSide();
    UpdateResult TrySide(int32_t priority);

    Handle<RectTransform> _tooltip, _container;
    int32_t _lastPriority = -1;
};
DESCRIBED(TooltipPositionService)

} // namespace Kvd::Tooltips
