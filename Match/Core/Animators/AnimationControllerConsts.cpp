#include "Core/Animators/AnimationControllerConsts.h"

namespace Gameplay {

bool HasParameter(
    const List<AnimatorParameter>& parameters, AnimatorName name, std::optional<AnimatorParameterType> type) {
    return std::ranges::any_of(parameters, [&](const AnimatorParameter& parameter) {
        return AnimatorName(parameter.name) == name && (!type || parameter.type == *type);
    });
}

bool HasParameter(const Animator* animator, AnimatorName name, std::optional<AnimatorParameterType> type) {
    return animator && animator->controller() && HasParameter(animator->Parameters(), name, type);
}

} // namespace Gameplay
