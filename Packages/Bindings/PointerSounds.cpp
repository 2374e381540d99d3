#include "Bindings/PointerSounds.h"

#include "Mvvm/ValueConverter.h"
#include "Scene/Application.h"
#include "Ui/Button.h"
#include "Ui/Slider.h"

namespace Kvd::Mvvm {

DESCRIBE(PlaySfxOnEventBase, BASE(StaticBindingBehaviour) FIELDS(sfxId, _soundEffect))
DESCRIBE(PlaySfxOnPointerDown, BASE(PlaySfxOnEventBase))
DESCRIBE(PlaySfxOnPointerUp, BASE(PlaySfxOnEventBase))

void PlaySfxOnEventBase::Play() {
    if (const auto* control = Object().GetComponent<Selectable>(); control && !control->interactable()) return;
    if (_soundEffect) _player.Play(*_soundEffect);
    const auto sounds = bindingContext() && !sfxId.IsNull() ? bindingContext()->Get<IUISoundProvider>() : nullptr;
    if (const auto sound = sounds ? sounds->GetSound(sfxId) : nullptr) sound->Play();
}

// Not used by the game.
class PlaySfxOnButtonClick final : public PlaySfxOnEventBase {
    void OnEnable() override {
        PlaySfxOnEventBase::OnEnable();
        if (auto* const button = Object().GetComponent<Button>())
            _clicks = button->clicked.Subscribe([this] { Play(); });
    }
    void OnDisable() override {
        _clicks.Dispose();
        PlaySfxOnEventBase::OnDisable();
    }

    Disposable _clicks;
};
DESCRIBE(PlaySfxOnButtonClick, BASE(PlaySfxOnEventBase))

// Not used by the game.
class PlaySfxOnToggle final : public PlaySfxOnEventBase, public IPointerClickHandler, public ISubmitHandler {
    void OnPointerClick(const PointerEvent&) override { OnSubmit(); }
    void OnSubmit() override {
        if (const auto* toggle = Object().GetComponent<Toggle>();
            toggle && toggle->IsActive() && toggle->IsInteractable())
            Play();
    }
};
DESCRIBE(PlaySfxOnToggle, BASE(PlaySfxOnEventBase))

// Ticks while the player, not the view model, moves the slider. It must come after the slider among the components.
class PlaySfxOnSliderValueChange final : public PlaySfxOnEventBase, public IPointerDownHandler, public IDragHandler {
public:
    float _timeInterval = 0.2f; // the least time between two sounds, in seconds

private:
    void OnEnable() override {
        PlaySfxOnEventBase::OnEnable();
        _nextPlayTime = 0;
        if (auto* const slider = Object().GetComponent<Slider>())
            _changes =
                slider->valueChanged.Subscribe([this] { _valueChangeFrame = Application::Get().GetTime().frame; });
    }
    void OnDisable() override {
        _changes.Dispose();
        PlaySfxOnEventBase::OnDisable();
    }
    void OnPointerDown(const PointerEvent& event) override { OnDrag(event); }
    void OnDrag(const PointerEvent&) override {
        const Time& time = Application::Get().GetTime();
        if (_valueChangeFrame != time.frame || time.unscaled < _nextPlayTime) return;
        _nextPlayTime = time.unscaled + _timeInterval;
        Play();
    }

    double _nextPlayTime = 0;
    int64_t _valueChangeFrame = -1;
    Disposable _changes;
};
DESCRIBE(PlaySfxOnSliderValueChange, BASE(PlaySfxOnEventBase) FIELDS(_timeInterval))

// Not used by the game.
struct BoolToSoundEffectContainerMappingConverter final
    : FromBoolMappingConverter<Handle<UiExt::SoundEffectContainer>> {};
DESCRIBE(BoolToSoundEffectContainerMappingConverter, BASE(ValueConverter) FIELDS(valueOnTrue, valueOnFalse))

namespace Bindings {

struct PlaySfxOnEventBaseSoundEffectBinding final
    : ControlBinding<PlaySfxOnEventBase, Handle<UiExt::SoundEffectContainer>> {
    void Set(const Handle<UiExt::SoundEffectContainer>& value) override { target->_soundEffect = value; }
};
DESCRIBE(PlaySfxOnEventBaseSoundEffectBinding, BASE(BindingElement) FIELDS(target))

template<class TControl> struct SfxIdBinding : ControlBinding<TControl, String> {
    void Set(const String& value) override { this->target->sfxId = value; }
};
struct PlaySfxOnPointerDownSfxIdBinding final : SfxIdBinding<PlaySfxOnPointerDown> {};
DESCRIBE(PlaySfxOnPointerDownSfxIdBinding, BASE(BindingElement) FIELDS(target))
struct PlaySfxOnPointerUpSfxIdBinding final : SfxIdBinding<PlaySfxOnPointerUp> {};
DESCRIBE(PlaySfxOnPointerUpSfxIdBinding, BASE(BindingElement) FIELDS(target))

} // namespace Bindings
} // namespace Kvd::Mvvm
