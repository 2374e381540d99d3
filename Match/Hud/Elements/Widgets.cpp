#include "Hud/Elements/Widgets.h"

#include "Hud/Elements/ActionButtonWithTapDuration.h"
#include "Input/Input.h"
#include "Render/Sprite.h"
#include "Scene/Assets.h"

namespace Gameplay::HUD {

DESCRIBE(TimedFade, BASE(Component) FIELDS(alphaAnimation, scaleAnimation, volume, effectDuration, restarts))
DESCRIBE(HealthSlider, BASE(Component) FIELDS(fill, echo, icon, healthChangingAnimationSpeed))
DESCRIBE(ActionButtonWithTapDuration, BASE(Component) FIELDS(longTapDuration))

// Returns what the player's layout prints on the key of a letter; other keys have the same name in all layouts.
static String CapOf(const String& key) {
    const bool isLetter = key.Length() == 1 && key.View()[0] >= 'A' && key.View()[0] <= 'Z';
    return isLetter ? Input::Get().GetCap(Letter(key.View()[0])) : key;
}

// Writes the name of a key into its label.
struct KeyName final : Component, IUpdate {
    void OnEnable() override { Update(); }
    void Update() override { Object().RequireComponent<Label>().text(CapOf(key)); }

    String key;
};
DESCRIBED(KeyName)
DESCRIBE(KeyName, BASE(Component) FIELDS(key))

// Puts what the player's layout prints there for each key in its label's text, such as "[E]". Played by touch, the text
// goes without them.
struct KeyNames final : Component, IUpdate {
    void OnEnable() override { Update(); }
    void Update() override {
        Label& label = Object().RequireComponent<Label>();
        if (label.text() != _shown) _text = label.text();
        label.text(_shown = NameKeys(_text.View()));
    }

private:
    static String NameKeys(std::string_view text) {
        std::string named;
        for (size_t i = 0; i < text.size(); i++)
            if (text[i] != '[' || i + 2 >= text.size() || text[i + 2] != ']')
                named += text[i];
            else if (Input::Get().isPlayedByTouch())
                named.erase(named.find_last_not_of(' ') + 1), i += 2;
            else
                named.append("[").append(CapOf(text.substr(i + 1, 1)).View()).append("]"), i += 2;
        return named;
    }

    String _text, _shown;
};
DESCRIBED(KeyNames)
DESCRIBE(KeyNames, BASE(Component))

Handle<Sprite> LoadSprite(const String& path) {
    return path.IsNullOrEmpty() ? nullptr : &Application::Get().GetAssets().Get<Sprite>(path);
}

String FormatMinutes(int32_t seconds) { return Format("{0:00}:{1:00}", seconds / 60, seconds % 60); }

void TimedFade::Play() {
    if (IsPlaying() && !restarts) return;
    _time = 0;
    Object().activeSelf(true);
    Draw();
}

void TimedFade::Update() {
    _time += FrameTime();
    if (_time >= effectDuration) return Stop();
    Draw();
}

void TimedFade::Draw() {
    const float progress = Clamp01(_time / effectDuration);
    const float alpha = alphaAnimation.Evaluate(progress);
    Object().RequireComponent<CanvasGroup>().alpha(alpha);
    if (volume) volume->weight = alpha;
    if (scaleAnimation.keys.Count() > 0) SetScale(*this, scaleAnimation.Evaluate(progress));
}

void HealthSlider::value(float fraction) {
    _target = Clamp01(fraction);
    if (_growSpeed == 0 || _target < _value) _value = _target;
}

void HealthSlider::Reset(float fraction) { _value = _target = _echo = Clamp01(fraction); }

void HealthSlider::Update() {
    if (_value < _target) _value = std::min(_target, _value + FrameTime() * _growSpeed);
    _echo = std::max(_value, _echo - FrameTime() * healthChangingAnimationSpeed);
    fill->GetRect().anchorMax({_value, 1});
    echo->GetRect().anchorMax({_echo, 1});
}

} // namespace Gameplay::HUD
