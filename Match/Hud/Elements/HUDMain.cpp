#include "Hud/Elements/HUDMain.h"

#include "Hero/Controls/DeskControls.h"
#include "Records/Abilities.h"
#include "Records/Skills.h"

namespace Gameplay::HUD {

DESCRIBE(
    SkillButton, BASE(Component) FIELDS(icon, chargeProgress, activityProgress, chargesGroup, chargeLabel, readyFlash))
DESCRIBE(HUDMastery, BASE(Component) FIELDS(title, label, fill, flash, panel))
DESCRIBE(AbilitiesIcons, BASE(Component) FIELDS(sample))
DESCRIBE(HUDElementsList, BASE(Component) FIELDS(elements))
DESCRIBE(EdgeArrow, BASE(Component) FIELDS(margin))
DESCRIBE(HUDMain, BASE(Component) FIELDS(hpLabel, hpSlider, dashEffect, reloadButton, overheadRoot, worldRoot,
                      extrasRoot, topRoot, indicatorRoot, offersRoot, wayArrow))

void SkillButton::Init(Ref<SkillRef> skill) {
    Object().activeSelf(bool(skill));
    ShowActivity(0);
    if (!skill) return;
    icon->sprite(LoadSprite(skill->gameplayButtonIcon));
    Object().RequireComponent<VirtualButton>().pressedOnDown = skill->activatedOnPress;
}

void SkillButton::ShowCharges(const ChargerComponent& charger, bool isAvailable) {
    if (const int32_t before = std::exchange(_charges, charger.currentCharges); before != _charges) {
        chargeLabel->text(ToText(_charges));
        if (before >= 0 && _charges > before) readyFlash->Play();
    }
    chargesGroup->activeSelf(charger.maxCharges != 1);
    chargeProgress->fillAmount(_charges >= charger.maxCharges ? 1 : charger.chargePassed / charger.chargeDuration);
    icon->color({1, 1, 1, isAvailable ? 1 : 0.35f});
}

void SkillButton::ShowActivity(float remaining) {
    SetActive(*activityProgress, remaining > 0);
    activityProgress->fillAmount(remaining);
}

void HUDMastery::Init(std::shared_ptr<ILocalization> localization, const RunDataManager& run) {
    _localization = std::move(localization);
    _maxLevel = run.maxMasteryLevel();
    title->text(_localization->GetStringSafe(LocalizedStringId("LID_GAMEPLAY_MASTERY_TITLE")));
    UpdateFromRunData(run);
    SetActive(*panel, false);
}

void HUDMastery::Show() {
    constexpr float restSeconds = 1;
    _timeToHide = restSeconds;
    SetActive(*panel, true);
    panel->alpha(1);
}

void HUDMastery::UpdateFromValue(int32_t level, float fraction, float duration) {
    _from = std::exchange(_to, level >= _maxLevel ? _maxLevel : level + fraction);
    _time = 0;
    _duration = IsActive() && _to > _from ? duration : 0;
    if (_duration > 0 && std::floor(_to) > std::floor(_from)) flash->Play();
    Draw(_duration > 0 ? _from : _to);
}

void HUDMastery::UpdateFromRunData(const RunDataManager& run) {
    if (_time >= _duration) UpdateFromValue(run.currentMasteryLevel(), run.currentMasteryFractionToNextLevel(), 0);
}

void HUDMastery::Update() {
    const float elapsed = Application::Get().GetTime().unscaledDelta; // the choice of an ability pauses the match
    if (_time >= _duration) {
        constexpr float fadeSeconds = 0.3f;
        if (_timeToHide <= 0) return;
        _timeToHide -= elapsed;
        panel->alpha(Clamp01(_timeToHide / fadeSeconds));
        return SetActive(*panel, _timeToHide > 0);
    }
    _time += elapsed;
    // Each level is eased by itself.
    const float progress = std::lerp(_from, _to, Clamp01(_time / _duration));
    const float start = std::max(_from, std::floor(progress)), end = std::min(_to, std::floor(progress) + 1);
    const float fraction = end > start ? (progress - start) / (end - start) : 1;
    Draw(std::lerp(start, end, fraction * fraction * (3 - 2 * fraction)));
}

void HUDMastery::Draw(float progress) {
    const auto level = static_cast<int32_t>(progress);
    const bool isHighest = level >= _maxLevel;
    fill->GetRect().anchorMax({isHighest ? 1 : progress - level, 1});
    if (std::exchange(_shownLevel, level) == level) return;
    const LocalizedStringId pattern(isHighest ? "LID_GAMEPLAY_MASTERY_LVL_MAX" : "LID_GAMEPLAY_MASTERY_LVL");
    label->text(Format(_localization->GetStringSafe(pattern), level + 1));
}

void AbilitiesIcons::SetAbilities(const List<Ref<AbilityLevelRef>>& levels) {
    for (const Handle<Image>& icon : std::exchange(_icons, {})) icon->Object().Destroy();
    for (const Ref<AbilityLevelRef> level : levels)
        _icons.emplace_back(&CloneSample(*sample))->sprite(LoadSprite(level->ability->image));
}

void HUDElementsList::Hide() {
    for (const Handle<SceneObject>& element : elements)
        if (element && element->activeSelf()) _hidden.emplace_back(element)->activeSelf(false);
}

void HUDElementsList::Show() {
    for (const Handle<SceneObject>& element : std::exchange(_hidden, {})) element->activeSelf(true);
}

void EdgeArrow::PointAt(const Camera& camera, Vector3 position) {
    const Vector3 seen = camera.WorldToViewport(position);
    const bool isInView = seen.z > 0 && seen.x >= 0 && seen.x <= 1;
    SetActive(*this, !isInView);
    if (isInView) return;
    const bool isRight = (seen.x > 0.5f) == (seen.z > 0); // what is behind the camera is mirrored
    auto& rect = Object().RequireComponent<RectTransform>();
    rect.anchorMin({isRight ? 1.f : 0.f, 0.5f});
    rect.anchorMax({isRight ? 1.f : 0.f, 0.5f});
    rect.anchoredPosition({isRight ? -margin : margin, 0});
    SetClockwiseAngle(*this, isRight ? 90 : -90);
}

} // namespace Gameplay::HUD
