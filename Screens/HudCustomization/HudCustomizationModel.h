#pragma once
#include "Rules/ILocalClientPrefs.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"
#include "Types/List.h"
#include "Types/Vector.h"

#include <map>

namespace Kvd::Features::Gameplay::HudCustomization {

// Where an element of the HUD lies, and how it looks.
struct HudElementModel {
    String name; // of its scene object
    Vector2 pos; // anchored, in UI units
    float scale = 1, alpha = 1;
};
DESCRIBED(HudElementModel)

using HudElementModels = std::map<String, HudElementModel>; // by name

// The layout that the game comes with.
struct HudLayout final : EngineObject {
    HudLayout() = default;
    explicit HudLayout(const String& path);

    List<HudElementModel> hudElementModels;
};
DESCRIBED(HudLayout)

// The player's layout of the HUD, kept on this device.
class HudCustomizationModel final {
public:
    HudCustomizationModel(std::shared_ptr<ILocalClientPrefs> prefs, const HudLayout& defaultLayout);

    // Starts at 1 and rises with every change.
    int32_t version() const { return _version; }
    const HudElementModels& hudElementModels() const { return _hudElementModels; }
    bool isDefaultLayout() const { return _isDefaultLayout; }

    void Save(HudElementModels models);
    void Reset();

private:
    const std::shared_ptr<ILocalClientPrefs> _localClientPrefs;
    HudElementModels _defaults, _hudElementModels;
    int32_t _version = 1;
    bool _isDefaultLayout = true;
};
using IHudCustomizationModel = HudCustomizationModel;

} // namespace Kvd::Features::Gameplay::HudCustomization
