#pragma once
#include "Core/Values.h"
#include "Localization/Localization.h"
#include "Streams/ReactiveProperty.h"
#include "Ui/RectTransform.h"

namespace Gameplay {
DESCRIBED(GameplayTutorialCommonStep)
}

namespace Gameplay::Tmp::HUD {

struct IHUDTutorial {
    virtual ~IHUDTutorial() = default;

    // Hides all hints and sets their texts. Later calls do nothing.
    virtual void Init(const ILocalization& localization) = 0;
    virtual void UpdateTutorialStep(GameplayTutorialCommonStep step) = 0;
};

// Which elements each step of the tutorial match shows. A path that starts with "/" names a root of a scene; any other
// starts below the view. Paths that name nothing are skipped.
struct HUDTutorialConfig {
    struct TutorialStepConfig {
        GameplayTutorialCommonStep step{};
        String containerPath;                 // shown during the step
        String hideOnTouchPath;               // shown until the player touches
        String showOnTouchPath;               // shown while he touches
        String detectTouchPath;               // where touches count; without it, everywhere
        String masterRectPath, slaveRectPath; // the slave is moved onto the master
        // Switched when the step begins: elements by their paths, and scene objects anywhere by their names.
        List<String> enableGameObjects, disableGameObjects, disableGameObjectsByName;
    };

    float showTutorialTimerSec = 1; // how long a touch counts after the finger is lifted
    List<TutorialStepConfig> configs;
};
DESCRIBED(HUDTutorialConfig)
DESCRIBED(HUDTutorialConfig::TutorialStepConfig)

// The hints of the tutorial match.
class HUDTutorial final : public Component, public IHUDTutorial, public IUpdate {
public:
    HUDTutorialConfig tutorialConfig;

    void Init(const ILocalization& localization) override;
    void UpdateTutorialStep(GameplayTutorialCommonStep step) override { UpdateView(step, _isTouchExists.value()); }

private:
    using StepConfig = HUDTutorialConfig::TutorialStepConfig;

    void Update() override;
    bool IsTouched() const;
    void UpdateView(GameplayTutorialCommonStep step, bool isTouched);
    void BeginStep(const StepConfig& config);
    void SwitchGroup(const String& path, bool isOn, bool isForced = false);
    void SwitchElement(const String& path, bool isOn, bool isForced = false);
    static bool IsShown(const RectTransform& element);
    void MoveSlave();
    RectTransform* FindElement(const String& path);

    Map<GameplayTutorialCommonStep, const StepConfig*> _configsMap;
    Map<String, Handle<RectTransform>> _trsByNameMap;
    ReactiveProperty<bool> _isTouchExists{false};
    float _noTouchesTimer = std::numeric_limits<float>::max();
    bool _isViewInitialized = false;
    const StepConfig* _currentStep = nullptr;
    std::optional<GameplayTutorialCommonStep> _prevTutorialStep; // the last one that was shown untouched
    Handle<RectTransform> _detectTouchRect;
    Disposable _touchChanges;
};
DESCRIBED(HUDTutorial)

} // namespace Gameplay::Tmp::HUD
