#include "Hud/Feedback/BossHUD.h"

#include "Core/Components/Characters.h"
#include "Core/Components/Projectiles.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/ShieldAssetsProvider.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Render/Sprite.h"

namespace Gameplay::HUD {

DESCRIBE(CharacterBars, BASE(Component) FIELDS(healthBar, shieldBar))
DESCRIBE(BossHUDContainer, BASE(Component) FIELDS(bars, label, affixLabel, fall))
DESCRIBE(BossHUDContainers, BASE(Component) FIELDS(bossContainers))
DESCRIBE(EnragedPlateView, BASE(Component) FIELDS(label, timer))
DESCRIBE(EnragedTimerView, BASE(Component))

void CharacterBars::Reset() {
    healthBar->Reset(1);
    shieldBar->Reset(1);
}

void CharacterBars::Draw(Contexts& contexts, GameEntity bot) {
    const auto& health = bot.Get<HealthComponent>();
    healthBar->value(bot.Has<DeadComponent>() ? 0 : health.health / health.maxHealth);
    SetActive(*shieldBar, bot.Has<ElementalShieldComponent>());
    if (!bot.Has<ElementalShieldComponent>()) return;
    const auto& shield = bot.Get<ElementalShieldComponent>();
    const float restoreDuration = shield.shieldRef->restoreDuration;
    shieldBar->SetValueGrowSpeed(restoreDuration > 0 ? 1 / restoreDuration : 0);
    shieldBar->value(shield.hp / shield.maxHp);
    if (std::exchange(_shieldTag, shield.damageTagRef) == shield.damageTagRef) return;
    const auto assets = contexts.singleton.services().Resolve<ShieldAssetsProvider>()->GetUIAssets(_shieldTag);
    shieldBar->fill->color(assets.color);
    shieldBar->echo->color(assets.echoColor);
    shieldBar->icon->sprite(assets.icon);
}

void BossHUDContainer::Reset() {
    bars->Reset();
    _fallTime = 0;
    fall->Rewind();
    fall->Sample();
}

void BossHUDContainer::AdvanceFall(float seconds) {
    if (_fallTime >= fall->clip->length) return;
    _fallTime = std::min(_fallTime + seconds, fall->clip->length);
    fall->time = _fallTime;
    fall->Sample();
}

void EnragedPlateView::Show(const String& text, bool withTimer) {
    label->text(text);
    SetActive(*timer, withTimer);
    Object().activeSelf(true);
}

void EnragedTimerView::UpdateData(int32_t secondsLeft) {
    if (std::exchange(_lastSecondsLeft, secondsLeft) != secondsLeft)
        Object().RequireComponent<Label>().text(FormatMinutes(secondsLeft));
}

} // namespace Gameplay::HUD
