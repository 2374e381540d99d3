#include "App/RoomTest.h"
#include "Audio/AudioOutput.h"
#include "Audio/AudioSource.h"
#include "Settings/ICorePersistentSettings.h"
#include "SoundManager/ISoundManager.h"

namespace {

using VolumesTest = RoomTest;

float PeakOfNext(float seconds) {
    std::vector<float> samples(2 * std::lround(seconds * AudioOutput::Rate));
    AudioOutput::Render(samples);
    return std::ranges::max(samples);
}

TEST_F(VolumesTest, EachSettingSilencesItsOwnSoundsAndNoOthers) {
    const auto settings = game->GetRootScope().Resolve<Kvd::Ibo::UI::Root::ICorePersistentSettings>();
    const auto sounds = game->GetRootScope().Resolve<Kvd::SoundManager::ISoundManager>();
    const auto *sound = &settings->sound(), *music = &settings->music(), *voice = &settings->voiceover();
    auto& bare = application.ActiveScene().Add("Without an output").AddComponent<AudioSource>();
    bare.clip = &application.GetAssets().Get<AudioClip>("Recordings/Bell");

    const std::pair<String, decltype(sound)> cases[] = {{"Bell", sound}, {"Explosion", sound}, {"Rain", sound},
        {nullptr, sound}, {"Upstairs", music}, {"AdaDeath", voice}};
    for (const auto& [id, governing] : cases)
        for (const bool isOn : {true, false}) {
            for (const auto* setting : {sound, music, voice}) setting->value((setting == governing) == isOn);
            PeakOfNext(0.1f);
            const auto instance = id == nullptr ? nullptr : sounds->GetEffectInstance(id);
            instance ? instance->Play() : bare.Play();
            Play(2); // loops fade in
            EXPECT_EQ(PeakOfNext(0.3f) > 0.01f, isOn) << id.View();
            instance ? instance->Stop() : bare.Stop();
            Play(2);
        }
}

} // namespace
