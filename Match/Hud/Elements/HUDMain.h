#pragma once
#include "Core/Components/HUD.h"
#include "Core/Components/Skills.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/Views/IHUDMastery.h"
#include "Hud/Elements/Widgets.h"
#include "Localization/Localization.h"
#include "Render/Camera.h"

// The root of the HUD's template, and its small displays.
namespace Gameplay::HUD {

// Shows a skill and its charges. A VirtualButton on the same object takes the presses.
struct SkillButton final : Component {
    // Hides the button when there is no skill.
    void Init(Ref<SkillRef> skill);
    void ShowCharges(const ChargerComponent& charger, bool isAvailable);
    // Takes the fraction of the skill's activity that is left; 0 hides it.
    void ShowActivity(float remaining);

    Handle<Image> icon, chargeProgress, activityProgress;
    Handle<SceneObject> chargesGroup;
    Handle<Label> chargeLabel;
    Handle<TimedFade> readyFlash;

private:
    int32_t _charges = -1;
};
DESCRIBED(SkillButton)

// The run's mastery level, and the way to the next one. It is seen only for a moment after Show.
struct HUDMastery final : Component, IHUDMastery, IUpdate {
    void Init(std::shared_ptr<ILocalization> localization, const RunDataManager& run);
    void Show() override;
    void UpdateFromValue(int32_t level, float fraction, float duration) override;
    // Shows the run's figures at once, unless an animation is on its way to them.
    void UpdateFromRunData(const RunDataManager& run);
    void Update() override;

    Handle<Label> title, label;
    Handle<Image> fill;
    Handle<TimedFade> flash;   // for a new level
    Handle<CanvasGroup> panel; // with all of the above

private:
    void Draw(float progress);

    std::shared_ptr<ILocalization> _localization;
    int32_t _maxLevel = 0, _shownLevel = -1;
    float _from = 0, _to = 0; // level plus fraction
    float _time = 0, _duration = 0;
    float _timeToHide = 0; // after the bar has been filled
};
DESCRIBED(HUDMastery)

// The strip of the abilities that the player has chosen.
struct AbilitiesIcons final : Component {
    void SetAbilities(const List<Ref<AbilityLevelRef>>& levels);

    Handle<Image> sample;

private:
    std::vector<Handle<Image>> _icons;
};
DESCRIBED(AbilitiesIcons)

// Hides objects, and later restores each as it was.
struct HUDElementsList final : Component {
    void Hide();
    void Show();

    List<Handle<SceneObject>> elements;

private:
    std::vector<Handle<SceneObject>> _hidden;
};
DESCRIBED(HUDElementsList)

// An arrow at the left or right edge of the screen, while a place lies beyond that edge or behind the player.
struct EdgeArrow final : Component {
    void PointAt(const Camera& camera, Vector3 position);

    float margin = 60; // from the edge to the arrow's middle
};
DESCRIBED(EdgeArrow)

// The references through which SpawnHUDSystem reaches the parts of the HUD.
struct HUDMain final : Component {
    Handle<Label> hpLabel;
    Handle<HealthSlider> hpSlider;
    Handle<TimedFade> dashEffect;
    Handle<SceneObject> reloadButton, overheadRoot, worldRoot, extrasRoot, topRoot, indicatorRoot;
    Handle<SceneObject> offersRoot; // of the weapons and chests within reach
    Handle<EdgeArrow> wayArrow;     // to where the line on the floor leads
};
DESCRIBED(HUDMain)

} // namespace Gameplay::HUD
