#include "App/RoomTest.h"
#include "Audio/AudioSource.h"
#include "Settings/ICorePersistentSettings.h"
#include "SoundManager/ISoundManager.h"

namespace {

struct VolumesTest : RoomTest {
    float PeakOfNext(double seconds) {
        float peak = 0;
        for (; seconds > 0; seconds -= frameTime) {
            Step();
            peak = std::max(peak, std::ranges::max(heard));
        }
        return peak;
    }
};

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
            Play(0.1);
            const auto instance = id == nullptr ? nullptr : sounds->GetEffectInstance(id);
            instance ? instance->Play() : bare.Play();
            EXPECT_EQ(PeakOfNext(2) > 0.01f, isOn) << id.View(); // loops fade in
            instance ? instance->Stop() : bare.Stop();
            Play(2);
        }
}

} // namespace
