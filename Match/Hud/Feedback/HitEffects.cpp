#include "Hud/Feedback/HitEffects.h"

#include "Diagnostics/Log.h"
#include "Types/Random.h"

namespace Gameplay::HUD {

DESCRIBE(HitIndicatorsView, BASE(Component) FIELDS(itemSample))
DESCRIBE(BottomHitEffectContainerView, BASE(Component))
DESCRIBE(HitBloodView, BASE(Component) FIELDS(effect, splashes, lowHealthAlpha, blinkingFrequency, blinkingAmplitude,
                           strengthByDamage) FIELDS(minIntervalForEffect, hitFadeSpeed, minBloodScale, maxBloodScale))
DESCRIBE(HUDVFXView, BASE(Component) FIELDS(vfxs, passiveVfxs))

void HitIndicatorsView::Init(int32_t count) {
    for (int32_t i = 0; i < count; i++) _arcs.emplace_back(Arc{&CloneSample(*itemSample)}).fade->Stop();
}

void HitIndicatorsView::SetLastEnemyFireAngle(EntityId enemyId, float angle) {
    auto found =
        std::ranges::find_if(_arcs, [&](const Arc& arc) { return arc.fade->IsPlaying() && arc.enemyId == enemyId; });
    if (found == _arcs.end())
        found = std::ranges::find_if(_arcs, [](const Arc& arc) { return !arc.fade->IsPlaying(); });
    if (found == _arcs.end()) return;
    found->enemyId = enemyId;
    found->fade->Play();
    SetClockwiseAngle(*found->fade, angle);
}

// A HUD that comes back, as after a second wind, shows no hits from before.
void HitIndicatorsView::OnEnable() {
    for (const Arc& arc : _arcs) arc.fade->Stop();
}
void HitBloodView::OnEnable() {
    for (const Handle<TimedFade>& splash : splashes) splash->Stop();
    _hitHealth = 0;
    Update();
}

void BottomHitEffectContainerView::Play(const String& id) {
    for (const auto& child : Object().Children())
        if (child->name == id) child->GetComponent<TimedFade>()->Play();
}

void HitBloodView::HandleFillCoefChanged(float health) {
    const float loss = std::exchange(_health, health) - health;
    if (loss <= 0) return;
    if (GameTime() > _lastFlareTime + minIntervalForEffect || loss > _lastHealthDelta) {
        _hitHealth = strengthByDamage.Evaluate(loss);
        _lastHealthDelta = loss;
        _lastFlareTime = GameTime();
    }
    PlaySplash();
}

void HitBloodView::PlaySplash() {
    for (int32_t i = 0; i < splashes.Count(); i++) {
        TimedFade& splash = *splashes[i];
        if (splash.IsPlaying()) continue;
        SetScale(splash, Random::Range(minBloodScale, maxBloodScale));
        SetClockwiseAngle(splash, Random::Range(0.f, 360.f));
        const Vector2 position = {Random::Range(0.25f, 0.75f), Random::Range(0.25f, 0.75f)};
        splash.Object().GetComponent<RectTransform>()->anchorMin(position);
        splash.Object().GetComponent<RectTransform>()->anchorMax(position);
        _youngestSplash = i;
        break;
    }
    if (splashes.Count() > 0) splashes[_youngestSplash]->Play();
}

void HitBloodView::Update() {
    const float strength = lowHealthAlpha.Evaluate(_health) + _hitHealth;
    const float pulse =
        blinkingAmplitude.Evaluate(_health) * std::sin(GameTime() * blinkingFrequency.Evaluate(_health));
    SetActive(*effect, strength > 0);
    if (strength > 0) effect->alpha(Clamp01(strength + pulse));
    _hitHealth = std::max(0.f, _hitHealth - FrameTime() * hitFadeSpeed);
}

void HUDVFXView::Play(HUDVFXType type) {
    const int32_t index = static_cast<int32_t>(type) - 1;
    if (index >= vfxs.Count())
        LOG_AS(AppLogger, Error, Format("HUD vfx {0} type out of bound", index + 1));
    else if (index >= 0)
        vfxs[index]->Play();
}

void HUDVFXView::HandlePassiveBuffVfxs(const HUDGroup& effects) {
    for (int32_t i = 0; i < passiveVfxs.Count(); i++) {
        bool isWanted = false;
        for (const HUDEntity entity : effects)
            isWanted |= int32_t(entity.Get<PassiveHUDVFXComponent>().effect) == i + 1;
        passiveVfxs[i]->activeSelf(isWanted);
    }
}

} // namespace Gameplay::HUD
