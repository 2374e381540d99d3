#include "Screens/HudCustomization/HudCustomizationModel.h"

#include "Scene/AssetReader.h"

#include <array>

namespace Kvd::Features::Gameplay::HudCustomization {

DESCRIBE(HudElementModel, FIELDS(name, pos, scale, alpha))
DESCRIBE(HudLayout, FIELDS(hudElementModels))
static const AssetKind hudLayoutKind{Tag<HudLayout>()};

HudLayout::HudLayout(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<HudLayout>(), this);
}

// Returns the stored values of an element with their keys.
static std::array<std::pair<String, float*>, 4> StoredValues(HudElementModel& element) {
    return {{{element.name + "_pos_x", &element.pos.x}, {element.name + "_pos_y", &element.pos.y},
        {element.name + "_scale", &element.scale}, {element.name + "_alpha", &element.alpha}}};
}

HudCustomizationModel::HudCustomizationModel(std::shared_ptr<ILocalClientPrefs> prefs, const HudLayout& defaultLayout)
    : _localClientPrefs(std::move(prefs)) {
    for (const HudElementModel& element : defaultLayout.hudElementModels) _defaults[element.name] = element;
    _hudElementModels = _defaults;
    for (auto& [name, element] : _hudElementModels)
        for (const auto& [key, value] : StoredValues(element)) {
            if (!_localClientPrefs->HasKey(key)) continue;
            *value = _localClientPrefs->GetFloat(key);
            _isDefaultLayout = false;
        }
}

void HudCustomizationModel::Save(HudElementModels models) {
    _version++;
    _hudElementModels = std::move(models);
    _isDefaultLayout = false;
    _localClientPrefs->StartEditing();
    for (auto& [name, element] : _hudElementModels)
        for (const auto& [key, value] : StoredValues(element)) _localClientPrefs->SetFloat(key, *value);
    _localClientPrefs->StopEditing();
}

void HudCustomizationModel::Reset() {
    for (auto& [name, element] : _hudElementModels)
        for (const auto& [key, value] : StoredValues(element)) _localClientPrefs->DeleteKey(key);
    _version++;
    _hudElementModels = _defaults;
    _isDefaultLayout = true;
    _localClientPrefs->Save();
}

} // namespace Kvd::Features::Gameplay::HudCustomization
