#pragma once
#include "DI/Container.h"
#include "Mvvm/BindingContext.h"

namespace Kvd::Ibo::SoundRegistrator {

// Registers the sound manager, and the controller that applies the player's volumes to the mixer.
void Register(Jub::DI::IScopeConfiguration& scope);
// Lets views play sounds.
void AddToViews(Jub::DI::IScope& scope, Mvvm::BindingContext& context);

} // namespace Kvd::Ibo::SoundRegistrator
