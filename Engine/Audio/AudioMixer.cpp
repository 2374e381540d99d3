#include "Audio/AudioMixer.h"

#include "Audio/AudioOutput.h"
#include "Audio/AudioReverb.h"
#include "Audio/AudioVoice.h"
#include "Files/Files.h"
#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Describe.h"

namespace Engine {

// As it is written.
struct AudioGroupData {
    String name, output, volume, lowPass, highPass;
    bool reverb = false;
};
DESCRIBED(AudioGroupData)
struct AudioMixerData {
    Map<String, float> parameters;
    List<AudioGroupData> groups;
    Map<String, Map<String, float>> snapshots;
};
DESCRIBED(AudioMixerData)

DESCRIBE(AudioGroupData, FIELDS(name, output, volume, lowPass, highPass, reverb))
DESCRIBE(AudioMixerData, FIELDS(parameters, groups, snapshots))
DESCRIBE(AudioMixer)
DESCRIBE(AudioMixerGroup)
DESCRIBE(AudioMixerSnapshot)
static const AssetKind mixers{Tag<AudioMixer>()}, groups{Tag<AudioMixerGroup>()}, snapshots{Tag<AudioMixerSnapshot>()};

namespace {

float FromDecibels(float decibels) {
    constexpr float silence = -80;
    return decibels > silence ? std::pow(10.0f, decibels / 20) : 0;
}

struct Parameter {
    float value, from = value, to = value;
    bool isSet = false; // by the program
};

// What becomes of the sounds of a group.
struct Group {
    std::shared_ptr<AudioBus> bus = std::make_shared<AudioBus>();
    AudioBus* output = nullptr; // of a group before it
    const Parameter *volume = nullptr, *lowPass = nullptr, *highPass = nullptr;
    AudioGain gain;
    AudioFilterState lowFilter, highFilter;
    std::unique_ptr<AudioReverb> reverb;

    void Render(std::span<float> end) {
        const std::span<float> samples = std::span(bus->block).first(end.size());
        if (reverb) {
            reverb->Render(std::span(bus->reverb).first(end.size()), samples);
            bus->reverb.fill(0);
        }
        if (lowPass) lowFilter.Apply({.cutoff = lowPass->value, .resonance = 0.7f}, samples);
        if (highPass) highFilter.Apply({.isHighPass = true, .cutoff = highPass->value, .resonance = 0.7f}, samples);
        const float loudness = volume ? FromDecibels(volume->value) : 1;
        gain.MoveTo({loudness, loudness}, samples, output ? std::span(output->block) : end);
        std::ranges::fill(samples, 0);
    }
};

} // namespace

struct AudioMixer::State final : AudioPart {
    bool Render(std::span<float> output) override {
        elapsed = std::min(elapsed + output.size() / 2.0f / AudioOutput::Rate, length);
        for (auto& [name, parameter] : parameters)
            if (!parameter.isSet)
                parameter.value = std::lerp(parameter.from, parameter.to, length > 0 ? elapsed / length : 1);
        for (auto group = groups.rbegin(); group != groups.rend(); ++group) group->Render(output);
        return !isOver;
    }

    AudioMixerData data;
    Map<String, Parameter> parameters;
    std::vector<Group> groups;     // as in the data
    float elapsed = 0, length = 0; // of the transition, in seconds
    bool isOver = false;
};

AudioMixer::AudioMixer() : _state(std::make_shared<State>()) {}

AudioMixer::AudioMixer(const String& path) : AudioMixer() {
    const AuthoredFile file = ReadContent(path);
    AudioMixerData& data = _state->data;
    data = AuthoredReader(file).Read<AudioMixerData>(file.Root());
    for (const auto& [name, value] : data.parameters) _state->parameters.Add(name, {value});

    const auto find = [&](const String& parameter) -> const Parameter* {
        if (parameter.IsNullOrEmpty()) return nullptr;
        if (const Parameter* found = _state->parameters.Find(parameter)) return found;
        file.Fail(file.Root(), "There is no parameter " + parameter + ".");
    };
    for (const AudioGroupData& group : data.groups) {
        const std::shared_ptr<AudioBus> output = FindGroup(group.output);
        if (!output && !group.output.IsNullOrEmpty())
            file.Fail(file.Root(), "There is no group " + group.output + " before " + group.name + ".");
        _state->groups.push_back({.output = output.get(),
            .volume = find(group.volume),
            .lowPass = find(group.lowPass),
            .highPass = find(group.highPass),
            .reverb = group.reverb ? std::make_unique<AudioReverb>() : nullptr});
        _state->groups.back().bus->hasReverb = group.reverb;
    }
    for (const auto& [name, values] : data.snapshots)
        for (const auto& [parameter, value] : values) find(parameter);
    AddAudioPart(AudioStage::Mixers, _state);
}

AudioMixer::~AudioMixer() {
    const auto locked = LockAudio();
    _state->isOver = true;
}

float AudioMixer::Get(const String& parameter) const {
    const auto locked = LockAudio();
    return _state->parameters.Get(parameter).value;
}

void AudioMixer::Set(const String& parameter, float value) {
    const auto locked = LockAudio();
    Parameter& set = _state->parameters.Get(parameter);
    set.value = value;
    set.isSet = true;
}

bool AudioMixer::HasSnapshot(const String& name) const { return _state->data.snapshots.Contains(name); }

void AudioMixer::TransitionTo(const String& snapshot, float seconds) {
    const auto locked = LockAudio();
    const Map<String, float>& values = _state->data.snapshots.Get(snapshot);
    for (auto& [name, parameter] : _state->parameters) {
        const float* value = values.Find(name);
        parameter.from = parameter.value;
        parameter.to = value ? *value : _state->data.parameters.Get(name);
        if (seconds <= 0 && !parameter.isSet) parameter.value = parameter.to;
    }
    _state->elapsed = 0;
    _state->length = std::max(seconds, 0.0f);
}

std::shared_ptr<AudioBus> AudioMixer::FindGroup(const String& name) const {
    for (size_t i = 0; i < _state->groups.size(); i++)
        if (_state->data.groups[i].name == name) return _state->groups[i].bus;
    return nullptr;
}

bool AudioMixer::IsSilent(const String& group) const {
    const auto& groups = _state->data.groups;
    const auto found = std::ranges::find(groups, group, &AudioGroupData::name);
    if (found == groups.end()) return false;
    return (!found->volume.IsNullOrEmpty() && FromDecibels(Get(found->volume)) == 0) || IsSilent(found->output);
}

namespace {

// Of a group or snapshot: "Sounds/Game/Music" is Music of the mixer Sounds/Game.
AudioMixer& MixerOf(const String& path) {
    return Application::Get().GetAssets().Get<AudioMixer>(Files::FolderOf(path));
}
String NameOf(const String& path) { return path.Substring(path.LastIndexOf("/") + 1); }

} // namespace

AudioMixerGroup::AudioMixerGroup(const String& path)
    : bus(MixerOf(path).FindGroup(NameOf(path))), _mixer(&MixerOf(path)), _name(NameOf(path)) {
    if (!bus) throw InvalidDataException("There is no mixer group " + path + ".");
}

AudioMixerSnapshot::AudioMixerSnapshot(const String& path) : _mixer(&MixerOf(path)), _name(NameOf(path)) {
    if (!_mixer->HasSnapshot(_name)) throw InvalidDataException("There is no mixer snapshot " + path + ".");
}

void AudioMixerSnapshot::TransitionTo(float seconds) const {
    if (_mixer) _mixer->TransitionTo(_name, seconds);
}

} // namespace Engine
