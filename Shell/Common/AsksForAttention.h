#pragma once
#include "Scene/Component.h"

#include <set>

namespace Kvd::Ibo::UI::Meta {

// Shows a badge only when it is the player's next thing to look at: not while the tutorial points at something, and on
// the Home page and in the bar of pages not after three others that matter more.
class AsksForAttention final : public Component, public ILateUpdate {
public:
    int32_t rank = 0; // from 1, which matters most; a badge without a rank does not compete

private:
    static constexpr int64_t RankedAtOnce = 3;

    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

    static inline std::multiset<int32_t> _ranks; // of the active ones
};
DESCRIBED(AsksForAttention)

} // namespace Kvd::Ibo::UI::Meta
