#pragma once
#include "Assets/IAssetProvider.h"

namespace Kvd::Gameplay::VFXs {

// Finds the templates of visual effects.
class IVfxAssetProvider : public Features::DLC::Providers::IAssetProvider {};

} // namespace Kvd::Gameplay::VFXs
