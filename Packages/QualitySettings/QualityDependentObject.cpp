#include "QualitySettings/QualityDependentObject.h"

#include "QualitySettings/QualitySettings.h"
#include "Render/RenderQuality.h"
#include "Scene/Instantiate.h"
#include "Types/Describe.h"

namespace Kvd::QualitySettings {

DESCRIBE(SceneLodFilter::Dependency, FIELDS(requiredSceneLOD, prefab))
DESCRIBE(SceneLodFilter, BASE(Component) FIELDS(autoExecute, _spawnObjects) ACTIONS(Execute))
DESCRIBE(QualityDependentObject, BASE(SceneLodFilter) FIELDS(minimumSceneLOD))
DESCRIBE(ReverseQualityDependentObject, BASE(SceneLodFilter) FIELDS(maximumSceneLOD))
DESCRIBE(EnableLightsOnQualitySettings, BASE(Component) FIELDS(_lights) ACTIONS(UpdateLights))

void SceneLodFilter::Awake() {
    if (autoExecute) Execute();
}

void SceneLodFilter::Execute() {
    if (std::exchange(_executed, true)) return;
    const int32_t sceneLOD = QualitySettingsBase::globalSceneLOD;
    if (!ExistsAt(sceneLOD)) return Object().Destroy();
    for (const auto& [requiredSceneLOD, prefab] : _spawnObjects)
        if (requiredSceneLOD <= sceneLOD) Instantiate(*prefab, &Object());
    Destroy();
}

void EnableLightsOnQualitySettings::OnEnable() {
    _levels = QualityLevels::Level().Subscribe([this](int32_t) { UpdateLights(); });
}

void EnableLightsOnQualitySettings::UpdateLights() {
    for (int32_t i = 0; i < _lights.Count(); i++)
        if (_lights[i]) _lights[i]->enabled(i < RenderQuality::Current().lightCount);
}

} // namespace Kvd::QualitySettings
