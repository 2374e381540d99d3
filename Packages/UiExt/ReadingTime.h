#pragma once
#include "Types/String.h"

namespace Kvd::UiExt {

// Returns how many seconds a person needs to notice and read a text that goes away by itself.
float ReadingTime(const String& text);

} // namespace Kvd::UiExt
