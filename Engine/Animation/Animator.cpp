#include "Animation/Animator.h"

#include "Animation/AnimatorPlayback.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Animator, BASE(Component) PROPERTIES(controller) FIELDS(speed, ignoresTimeScale, keepsState))

void Animator::controller(const Handle<AnimatorController>& value) {
    if (_controller == value) return;
    _controller = value;
    if (_playback || IsActive()) Rebind();
}

void Animator::OnEnable() {
    if (!_playback) StartAnew();
    _frames = Application::Get().Frames(Phase::Animations).Subscribe([this](float delta) {
        constexpr float longestStep = 0.1f; // a window that took long to load still arrives before the player's eyes
        Update(ignoresTimeScale ? std::min(Application::Get().GetTime().unscaledDelta, longestStep) : delta);
    });
}

void Animator::OnDisable() {
    _frames.Dispose();
    if (!keepsState && !Object().IsActive() && Object().LivesOn()) StartAnew();
}

void Animator::Rebind() {
    if (const std::shared_ptr<AnimatorPlayback> old = _playback) {
        old->End();
        old->RestorePose();
    }
    StartAnew();
}

void Animator::StartAnew() {
    const std::shared_ptr<AnimatorPlayback> old = _playback;
    if (old) old->End();
    _playback = _controller ? std::make_shared<AnimatorPlayback>(*this, *_controller, old.get()) : nullptr;
}

void Animator::Update(float seconds) {
    const float step = seconds * speed;
    // Calls that lead out of it may start another one.
    if (const std::shared_ptr<AnimatorPlayback> playback = _playback) playback->Update(std::isfinite(step) ? step : 0);
}

double Animator::Get(AnimatorName parameter) const { return _playback ? _playback->Get(parameter) : 0; }

void Animator::Set(AnimatorName parameter, double value) {
    if (_playback) _playback->Set(parameter, value);
}

const List<AnimatorParameter>& Animator::Parameters() const {
    static const List<AnimatorParameter> none;
    return _controller ? _controller->GetGraph().parameters : none;
}

int32_t Animator::LayerIndex(std::string_view name) const {
    if (!_controller) return -1;
    const List<AnimatorMachine>& layers = _controller->GetGraph().layers;
    const auto found = std::ranges::find_if(layers, [&](const AnimatorMachine& layer) { return layer.name == name; });
    return found == layers.end() ? -1 : static_cast<int32_t>(found - layers.begin());
}

float Animator::LayerWeight(int32_t layer) const {
    const auto* found = _playback ? _playback->FindLayer(layer) : nullptr;
    return found ? found->weight : 0;
}

void Animator::LayerWeight(int32_t layer, float weight) {
    if (_playback) _playback->LayerWeight(layer, weight);
}

void Animator::Play(AnimatorName state, int32_t layer, float time) {
    if (const std::shared_ptr<AnimatorPlayback> playback = _playback)
        playback->Play(state, layer, std::isfinite(time) ? time : 0);
}

AnimatorStateInfo Animator::CurrentState(int32_t layer) const {
    const auto* found = _playback ? _playback->FindLayer(layer) : nullptr;
    return found ? _playback->InfoOf(found->current) : AnimatorStateInfo();
}

std::optional<AnimatorStateInfo> Animator::NextState(int32_t layer) const {
    const auto* found = _playback ? _playback->FindLayer(layer) : nullptr;
    if (!found || !found->next.state) return std::nullopt;
    return _playback->InfoOf(found->next);
}

std::optional<float> Animator::TransitionProgress(int32_t layer) const {
    const auto* found = _playback ? _playback->FindLayer(layer) : nullptr;
    if (!found || !found->next.state) return std::nullopt;
    return std::min(found->progress, 1.0f);
}

void Animator::ForEachBehaviour(const std::function<void(StateBehaviour&)>& call) const {
    if (!_playback) return;
    for (const auto& behaviours : _playback->GetBehaviours())
        for (const auto& behaviour : behaviours) call(*behaviour);
}

} // namespace Engine
