#pragma once
#include "Records/GameConfig.h"
#include "UiExt/LinearGradient.h"

// Gives the two keys of the effect's gradient the colours of the record. An error when it has not two keys, or when the
// record has no colours, leaves it as it was.
void SetGradientByRef(Kvd::UiExt::LinearGradient& target, const Portable::Reference::GradientRef& value);
