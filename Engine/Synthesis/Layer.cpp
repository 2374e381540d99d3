#include "Synthesis/Layer.h"

#include <numbers>

namespace Engine::Synthesis {

namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;
constexpr size_t ControlStep = 16; // samples between updates of pitch, cutoffs and envelope

#define LAYER_OPTIONS                                                                                                  \
    "at attack hold decay sustain sweep gain pan drive lowpass highpass band formant vibrato tremolo fm repeat "       \
    "scatter"
constexpr StatementForm Layers[] = {{"sine", 0, 1, 8, LAYER_OPTIONS}, {"triangle", 0, 1, 8, LAYER_OPTIONS},
    {"saw", 0, 1, 8, LAYER_OPTIONS}, {"square", 0, 1, 8, LAYER_OPTIONS}, {"bell", 0, 1, 8, LAYER_OPTIONS},
    {"noise", 0, 1, 8, LAYER_OPTIONS}};
#undef LAYER_OPTIONS

// Moves through the values evenly in pitch, as the part goes from 0 to 1.
float Glide(std::span<const float> values, float t) {
    const float position = std::min(t, 1.0f) * (values.size() - 1);
    const size_t from = position, to = std::min(from + 1, values.size() - 1);
    return values[from] * std::pow(values[to] / values[from], position - from);
}

// A state-variable filter, which stays stable while its cutoff moves.
class Filter {
public:
    struct Output {
        float low, band, high;
    };

    // The cutoff is a part of the sample rate.
    void Tune(float cutoff, float resonance) {
        _gain = std::tan(Turn / 2 * std::clamp(cutoff, 1e-4f, 0.45f));
        _damping = 1 / std::max(resonance, 0.1f);
        _scale = 1 / (1 + _gain * (_gain + _damping));
    }
    Output Apply(float input) {
        const float band = _scale * (_first + _gain * (input - _second)), low = _second + _gain * band;
        _first = 2 * band - _first;
        _second = 2 * low - _second;
        return {low, band * _damping, input - _damping * band - low};
    }

private:
    float _gain = 0, _damping = 1, _scale = 1, _first = 0, _second = 0;
};

// What a sudden step of a wave must be rounded by, so that it does not alias.
float StepCorrection(float phase, float step) {
    if (phase < step) return -(1 - phase / step) * (1 - phase / step);
    return phase > 1 - step ? (1 + (phase - 1) / step) * (1 + (phase - 1) / step) : 0;
}

float Wrapped(double phase) { return phase - std::floor(phase); }

class LayerRenderer {
public:
    LayerRenderer(const Statement& line, const Voicing& voicing, float rate, std::minstd_rand& random)
        : _line(line), _pitch(voicing.pitch), _rate(rate), _random(random),
          _wave(Wave(std::ranges::find(Layers, line.verb.View(), &StatementForm::verb) - Layers)),
          _attack(std::max(line.Number("attack", 0.001f), 0.0005f)),
          _hold(
              line.Has("sustain") ? std::max(voicing.noteLength.value_or(0) - _attack, 0.0f) : line.Number("hold", 0)),
          _decay(std::max(line.Number("decay", 0.2f) * voicing.stretch, 0.002f)),
          _sweep(std::max(line.Number("sweep", Length() - _decay / 2), 0.001f)), _drive(line.Number("drive", 0)),
          _lowpass(line.Numbers("lowpass")), _highpass(line.Numbers("highpass")), _formants(line.Numbers("formant")),
          _isBand(line.Has("band")) {
        for (const std::span<const float> frequencies : {std::span(line.numbers), _lowpass, _highpass, _formants})
            if (std::ranges::any_of(frequencies, [](float hertz) { return hertz <= 0; }))
                line.Fail("A frequency must be above 0.");
        if (_hold < 0 || Length() > 120) line.Fail("A layer lasts from 0 to 120 seconds.");
    }

    std::vector<float> Render() {
        std::vector<float> samples((size_t(Length() * _rate) / ControlStep + 1) * ControlStep);
        float level = 0;
        for (size_t start = 0; start < samples.size(); start += ControlStep) {
            Tune(start / _rate);
            const float rise = (LevelAt((start + ControlStep) / _rate) - level) / ControlStep;
            for (float& sample : std::span(samples).subspan(start, ControlStep))
                sample = Shape(NextWave()) * (level += rise);
        }
        return samples;
    }

private:
    enum class Wave { Sine, Triangle, Saw, Square, Bell, Noise }; // in the order of their forms

    float Length() const { return _attack + _hold + _decay; }
    // It falls by 40 decibels over the decay, and what is left then is taken off.
    float FallAt(float time) const {
        return std::max(std::exp(-4.6f * std::max(time - _attack - _hold, 0.0f) / _decay) - 0.01f, 0.0f);
    }
    float LevelAt(float time) const {
        const float tremolo = _tremolo.y * (0.5f - 0.5f * std::cos(Turn * _tremolo.x * time));
        return std::min(time / _attack, 1.0f) * FallAt(time) * (1 - tremolo);
    }

    void Tune(float time) {
        const float t = time / _sweep;
        const float vibrato = _vibrato.y * std::sin(Turn * _vibrato.x * time);
        _step = std::min(Glide(_line.numbers, t) * _pitch * (1 + vibrato) / _rate, 0.45f);
        _brightness = FallAt(time);
        if (_wave == Wave::Noise) _noiseFilter.Tune(_step, _resonance);
        if (!_lowpass.empty()) _lowFilter.Tune(Glide(_lowpass, t) / _rate, 0.9f);
        if (!_highpass.empty()) _highFilter.Tune(Glide(_highpass, t) / _rate, 0.7f);
        for (size_t i = 0; i < std::min<size_t>(_formants.size(), 2); i++) {
            const float target = _formants.size() > i + 2 ? _formants[i + 2] : _formants[i];
            _formantFilters[i].Tune(Glide(std::array{_formants[i], target}, t) / _rate, 5);
        }
    }

    float NextWave() {
        const auto sine = [&](float ratio) {
            return ratio * _step < 0.45f ? std::sin(Turn * Wrapped(_phase * ratio)) : 0;
        };
        _phase += _step;
        const float phase = Wrapped(_phase);
        switch (_wave) {
        case Wave::Sine: return std::sin(Turn * phase + (_fm.y > 0 ? _fm.y * _brightness * sine(_fm.x) : 0));
        case Wave::Triangle: return 4 * std::abs(Wrapped(_phase + 0.75) - 0.5f) - 1;
        case Wave::Saw: return 2 * phase - 1 - StepCorrection(phase, _step);
        case Wave::Square:
            return (phase < 0.5f ? 1 : -1) + StepCorrection(phase, _step) -
                   StepCorrection(Wrapped(_phase + 0.5), _step);
        case Wave::Bell: // the upper partials die first
            return 0.6f * sine(1) + _brightness * (0.35f * sine(2.76f) + _brightness * 0.2f * sine(5.4f));
        case Wave::Noise: break;
        }
        // Scaled to about the same loudness whatever part of the spectrum the filter keeps.
        const Filter::Output noise = _noiseFilter.Apply(NextFraction(_random) * 2 - 1);
        return (_isBand ? noise.band * 1.4f : noise.low) * 0.5f / std::sqrt(std::max(_step, 1e-4f));
    }

    float Shape(float sample) {
        if (_drive > 0) sample = std::tanh(sample * _drive);
        if (!_formants.empty())
            sample = 3 * (_formantFilters[0].Apply(sample).band + _formantFilters[1].Apply(sample).band);
        if (!_lowpass.empty()) sample = _lowFilter.Apply(sample).low;
        return _highpass.empty() ? sample : _highFilter.Apply(sample).high;
    }

    const Statement& _line;
    const float _pitch, _rate;
    std::minstd_rand& _random;
    const Wave _wave;
    const float _attack, _hold, _decay, _sweep, _drive;
    const std::span<const float> _lowpass, _highpass, _formants;
    const bool _isBand;
    const float _resonance = _line.Number("band", _isBand ? 2 : 0.7f);
    // Each has a rate or ratio in x, and a depth in y.
    const Vector3 _vibrato = _line.Vector("vibrato", 0), _tremolo = _line.Vector("tremolo", 0),
                  _fm = _line.Vector("fm", 0);

    double _phase = 0; // in turns
    float _step = 0, _brightness = 1;
    Filter _noiseFilter, _lowFilter, _highFilter, _formantFilters[2];
};

} // namespace

std::span<const StatementForm> LayerForms() { return Layers; }

std::vector<float> RenderLayer(const Statement& line, const Voicing& voicing, float rate, std::minstd_rand& random) {
    return LayerRenderer(line, voicing, rate, random).Render();
}

} // namespace Engine::Synthesis
