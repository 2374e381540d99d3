#pragma once
#include "Render/Light.h"
#include "Scene/SceneObject.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::QualitySettings {

// Decides once, by the scene level of detail, whether its object stays and which optional children it gets. Then it
// removes itself.
class SceneLodFilter : public Component {
public:
    struct Dependency {
        int32_t requiredSceneLOD = 0;
        Handle<SceneObject> prefab;
    };

    bool autoExecute = true; // when its object is created
    List<Dependency> _spawnObjects;

    void Execute();

private:
    virtual bool ExistsAt(int32_t sceneLOD) const = 0;
    void Awake() override;

    bool _executed = false;
};
DESCRIBED(SceneLodFilter)
DESCRIBED(SceneLodFilter::Dependency)

class QualityDependentObject final : public SceneLodFilter {
public:
    int32_t minimumSceneLOD = 0;

private:
    bool ExistsAt(int32_t sceneLOD) const override { return sceneLOD >= minimumSceneLOD; }
};
DESCRIBED(QualityDependentObject)

// Not used by the game.
class ReverseQualityDependentObject final : public SceneLodFilter {
public:
    int32_t maximumSceneLOD = 0; // from this level on, the object is removed

private:
    bool ExistsAt(int32_t sceneLOD) const override { return sceneLOD < maximumSceneLOD; }
};
DESCRIBED(ReverseQualityDependentObject)

// Enables as many of its lights, from the first on, as the engine's quality level allows. Not used by the game.
class EnableLightsOnQualitySettings final : public Component {
public:
    List<Handle<Light>> _lights;

    void UpdateLights();

private:
    void OnEnable() override;
    void OnDisable() override { _levels.Dispose(); }

    Disposable _levels;
};
DESCRIBED(EnableLightsOnQualitySettings)

} // namespace Kvd::QualitySettings
