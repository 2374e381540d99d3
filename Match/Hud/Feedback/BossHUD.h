#pragma once
#include "Animation/Animation.h"
#include "Core/Contexts.h"
#include "Hud/Elements/Widgets.h"
#include "Records/Forward/Combat.h"

namespace Gameplay::HUD {

// The health and the elemental shield of one bot.
struct CharacterBars final : Component {
    // Sets the bars full, for another bot.
    void Reset();
    void Draw(Contexts& contexts, GameEntity bot);

    Handle<HealthSlider> healthBar, shieldBar;

private:
    Ref<ElementalDamageTagRef> _shieldTag; // whose colours the shield bar has
};
DESCRIBED(CharacterBars)

struct BossHUDContainer final : Component {
    // Shows it full, for another boss.
    void Reset();
    // Plays the fall of a defeated boss this many seconds further. At its end nothing is left to see.
    void AdvanceFall(float seconds);

    Handle<CharacterBars> bars;
    Handle<Label> label, affixLabel;
    Handle<Animation> fall;

private:
    float _fallTime = 0; // seconds; kept here because an animation forgets its own time while the HUD is hidden
};
DESCRIBED(BossHUDContainer)

// The bars of one boss and of the bosses that it calls.
struct BossHUDContainers final : Component {
    List<Handle<BossHUDContainer>> bossContainers;
    EntityId parentBossCharacterId; // none while the group is free
};
DESCRIBED(BossHUDContainers)

// Warns that the boss is about to be enraged.
struct EnragedPlateView final : Component {
    void Show(const String& text, bool withTimer);
    void Hide() { Object().activeSelf(false); }

    Handle<Label> label, timer;
};
DESCRIBED(EnragedPlateView)

struct EnragedTimerView final : Component {
    void UpdateData(int32_t secondsLeft);

private:
    int32_t _lastSecondsLeft = 0;
};
DESCRIBED(EnragedTimerView)

} // namespace Gameplay::HUD
