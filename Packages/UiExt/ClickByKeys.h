#pragma once
#include "Scene/Component.h"

namespace Kvd::UiExt {

// Returns whether no window covers the middle of the control, so that a key may press it.
bool IsInFront(const Component& control);

} // namespace Kvd::UiExt
