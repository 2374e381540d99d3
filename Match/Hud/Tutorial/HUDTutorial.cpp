/*
 * Shows the hints of the current tutorial step and swaps them when the player touches the screen.
 * Init has to run first: it indexes the configs by step, hides their containers and subscribes to
 * the touch flag. Update turns raw touches into that flag, which stays set for a while after the
 * finger is lifted. A new step and a change of the flag both end in UpdateView, which applies the
 * step's switches and then sets the groups of all configs. Elements are looked up by path through
 * a shared cache.
 */
#include "Hud/Tutorial/HUDTutorial.h"

#include "Animation/Animation.h"
#include "Diagnostics/Log.h"
#include "Hud/Elements/CanvasGroupSimpleAnimator.h"
#include "Input/Input.h"
#include "Scene/Application.h"
#include "Scene/FindObject.h"
#include "Types/Describe.h"
#include "Ui/Label.h"

namespace Gameplay {

DESCRIBE(GameplayTutorialCommonStep,
    VALUES(TUTORIAL_START, TUTORIAL_CUTSCENE_INTRO, TUTORIAL_CAMERA, TUTORIAL_MOVEMENT_1, TUTORIAL_CUTSCENE_DASH,
        TUTORIAL_DELAY_BEFORE_TIME_STOP, TUTORIAL_TIME_STOP, TUTORIAL_DASH, TUTORIAL_FIRE, TUTORIAL_DASH_OLD,
        TUTORIAL_MOVEMENT_2, TUTORIAL_GRENADE, TUTORIAL_WEAPON, TUTORIAL_MAIN_TASK, TUTORIAL_MASTERY,
        TUTORIAL_ABILITIES, TUTORIAL_AMMO, TUTORIAL_CHEST_MOVE, TUTORIAL_CHEST_OPEN, TUTORIAL_MOVEMENT_3,
        TUTORIAL_CUTSCENE_FINAL, TUTORIAL_DOOR, TUTORIAL_COMPLETE))

} // namespace Gameplay

namespace Gameplay::Tmp::HUD {

// Names the text of the label on its object.
struct HintText final : Component {
    LocalizedStringId id;
};
DESCRIBED(HintText)

DESCRIBE(HintText, BASE(Component) FIELDS(id))
DESCRIBE(HUDTutorialConfig::TutorialStepConfig,
    FIELDS(step, containerPath, hideOnTouchPath, showOnTouchPath, detectTouchPath, masterRectPath, slaveRectPath,
        enableGameObjects, disableGameObjects, disableGameObjectsByName))
DESCRIBE(HUDTutorialConfig, FIELDS(showTutorialTimerSec, configs))
DESCRIBE(HUDTutorial, BASE(Component) FIELDS(tutorialConfig))

namespace {

// Returns the first object that the function finds from a root of the open scenes.
template<class F> SceneObject* FindFromRoots(const F& find) {
    for (const auto& scene : Application::Get().Scenes())
        for (const auto& root : scene->Roots())
            if (SceneObject* found = find(*root)) return found;
    return nullptr;
}

SceneObject* FindByAbsolutePath(std::string_view path) {
    // The search starts behind the leading slash. In "/Canvas/Panel/Hint" it stops at 7, so the
    // root must be named "Canvas" and "Panel/Hint" is looked up below it. With "/Canvas" alone
    // there is no second slash, and the root itself is the result.
    const size_t slash = path.find('/', 1);
    return FindFromRoots([&](SceneObject& root) -> SceneObject* {
        if (root.name != path.substr(1, slash - 1)) return nullptr;
        return slash == path.npos ? &root : FindObject(root, path.substr(slash + 1));
    });
}

} // namespace

void HUDTutorial::Init(const ILocalization& localization) {
    if (std::exchange(_isViewInitialized, true)) return;
    Object().activeSelf(true);
    for (const StepConfig& config : tutorialConfig.configs) {
        // A duplicate is reported but still stored, so the later config wins. The map points into
        // tutorialConfig.configs, so that list must not change after Init.
        if (_configsMap.Find(config.step))
            LOG(Error, "HUDTutorial.Init() >> {0} allready exists in configs",
                TypeOf<GameplayTutorialCommonStep>().NameOf(int64_t(config.step)));
        _configsMap.Set(config.step, &config);
        SwitchGroup(config.containerPath, false, true);
    }
    // Passing the current step again tells UpdateView that the touch has changed and not the step.
    _touchChanges = _isTouchExists.Subscribe([this](bool isTouched) {
        if (_currentStep) UpdateView(_currentStep->step, isTouched);
    });
    // The argument includes inactive objects, which matters because the containers have just been
    // hidden.
    for (const HintText* text : Object().GetComponentsInChildren<HintText>(true))
        text->Object().GetComponent<Label>()->text(localization.GetStringSafe(text->id));
}

// The timer starts at the largest float, so the flag stays false until the first touch. After
// that, with showTutorialTimerSec at 1, lifting the finger for 0.5 seconds changes nothing, while
// a full second without touches clears the flag.
void HUDTutorial::Update() {
    if (IsTouched()) {
        _noTouchesTimer = 0;
        _isTouchExists.value(true);
    } else if (_noTouchesTimer < tutorialConfig.showTutorialTimerSec) {
        _noTouchesTimer += Application::Get().GetTime().delta;
    } else {
        _isTouchExists.value(false);
    }
    MoveSlave(); // the window may have been resized
}

bool HUDTutorial::IsTouched() const {
    return std::ranges::any_of(Input::Get().Touches(), [this](const Touch& touch) {
        if (!_detectTouchRect) return true;
        // Corners 0 and 2 are opposite ones, the lower left and the upper right. Touch positions
        // are compared with them directly, without converting between screen and world
        // coordinates.
        const auto corners = _detectTouchRect->WorldCorners();
        const Vector2 point = touch.position;
        return point.x >= corners[0].x && point.x < corners[2].x && point.y >= corners[0].y && point.y < corners[2].y;
    });
}

void HUDTutorial::UpdateView(GameplayTutorialCommonStep step, bool isTouched) {
    if (!isTouched) _prevTutorialStep = step;
    // A step without a config leaves no current step, so the loop below switches the groups of all
    // configs off.
    const StepConfig* const* found = _configsMap.Find(step);
    const StepConfig* previous = std::exchange(_currentStep, found ? *found : nullptr);
    if (_currentStep) BeginStep(*_currentStep);
    // A step that has just begun is drawn as untouched even if the finger is down. Its touch
    // variant can appear on a later call for the same step.
    isTouched = isTouched && _currentStep == previous;
    // All hints stand in one place: the next one must not shine through the last.
    const bool isReplaced = _currentStep && !_currentStep->containerPath.IsNullOrEmpty();

    for (const auto& [key, config] : _configsMap) {
        const bool isCurrent = config == _currentStep;
        // A step that began under the player's finger keeps its hint until he has let go once.
        const bool keepsHint = _prevTutorialStep && *_prevTutorialStep != key;
        SwitchGroup(config->containerPath, isCurrent, !isCurrent && isReplaced);
        SwitchGroup(config->hideOnTouchPath, isCurrent && (!isTouched || keepsHint));
        SwitchGroup(config->showOnTouchPath, isCurrent && isTouched);
    }
    MoveSlave();
}

void HUDTutorial::BeginStep(const StepConfig& config) {
    for (const String& path : config.enableGameObjects) SwitchElement(path, true);
    for (const String& path : config.disableGameObjects) SwitchElement(path, false);
    // Disabling comes after enabling, so an element named in both kinds of list ends up off. By
    // name, the first match among the scene roots is the one switched.
    for (const String& name : config.disableGameObjectsByName) {
        SceneObject* object = FindFromRoots(
            [&](SceneObject& root) { return root.name == name ? &root : FindDescendant(root, name.View()); });
        if (object)
            object->activeSelf(false);
        else
            LOG(Warn, "Cannot find object to disable by name = \"{0}\"", name);
    }
    _detectTouchRect = FindElement(config.detectTouchPath);
}

// A group that stays on doesn't start its animation over.
void HUDTutorial::SwitchGroup(const String& path, bool isOn, bool isForced) {
    const RectTransform* group = FindElement(path);
    // The early return covers groups that are to be on. Switching off goes through even for a
    // hidden group, so a forced call can cut short a fade that is still running.
    if (!group || (isOn && IsShown(*group))) return;
    SwitchElement(path, isOn, isForced);
    Animation* animation = group->Object().GetComponent<Animation>();
    if (!animation) return;
    animation->Stop();
    if (isOn) animation->Play();
}

// A fader that can't tell its state yet counts as hidden, so SwitchGroup still switches its group
// on.
bool HUDTutorial::IsShown(const RectTransform& element) {
    const auto* fader = element.Object().GetComponent<::Gameplay::HUD::CanvasGroupSimpleAnimator>();
    return fader ? fader->TryGetIsViewEnabled().value_or(false) : element.Object().activeSelf();
}

// Without a fader the object is switched at once and isForced makes no difference.
void HUDTutorial::SwitchElement(const String& path, bool isOn, bool isForced) {
    const RectTransform* element = FindElement(path);
    if (!element) return;
    auto* fader = element->Object().GetComponent<::Gameplay::HUD::CanvasGroupSimpleAnimator>();
    if (!fader)
        element->Object().activeSelf(isOn);
    else if (isForced)
        fader->ForceIsViewEnabled(isOn);
    else
        fader->isViewEnabled(isOn);
}

void HUDTutorial::MoveSlave() {
    if (!_currentStep) return;
    const RectTransform *slave = FindElement(_currentStep->slaveRectPath),
                        *master = FindElement(_currentStep->masterRectPath);
    if (!slave || !master) return;
    const auto corners = master->WorldCorners();
    // The midpoint of two opposite corners is the centre: (100, 50) and (300, 150) give (200,
    // 100). The slave's size stays as it is.
    slave->Object().transform.position((corners[0] + corners[2]) / 2);
}

RectTransform* HUDTutorial::FindElement(const String& path) {
    if (path.IsNullOrEmpty()) return nullptr;
    // A cached element that has since been destroyed fails the second test and is looked up again.
    // Failed lookups aren't cached, so an element that appears later can still be found.
    if (const auto* cached = _trsByNameMap.Find(path); cached && *cached) return cached->Get();
    const SceneObject* object =
        path.StartsWith("/") ? FindByAbsolutePath(path.View()) : FindObject(Object(), path.View());
    RectTransform* element = object ? object->GetComponent<RectTransform>() : nullptr;
    if (element) _trsByNameMap.Set(path, element);
    return element;
}

} // namespace Gameplay::Tmp::HUD
