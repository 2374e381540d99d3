#pragma once
#include "DI/Container.h"

namespace Kvd::Meta {

// The rules over the player's state, the models of all features, and what features show. The scope is also given
// IReference, ITimeContext, IGameStateProvider and Preferences.
namespace MetaRegistrator {
void RegisterMeta(Jub::DI::IScopeConfiguration& scope);
// Starts watching for absences of the player and for stalled downloads, until the scope is disposed.
void StartWatchers(Jub::DI::IScope& scope);
} // namespace MetaRegistrator

} // namespace Kvd::Meta
