#include "Audio/AudioMixer.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Room.h"
#include "Core/Components/Sfx.h"
#include "Core/Components/Skills.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Scene/Application.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Features::Gameplay::SFX::Systems {

namespace {

// What is heard for as long as a state of the match lasts: the heartbeat of a hero who is nearly dead, and the music of
// a boss in place of the run's. The room is muffled while the hero is nearly dead or hidden, and after a heavy blow.
// Cutscenes have no heartbeat, and are heard clearly.
class LastingSoundsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        Keep(_heartbeat, &SoundConfig::lowHealthSFX, IsHeroNearlyDead() && !AreHandsHidden(_contexts.game));
        Keep(_bossMusic, &SoundConfig::bossMusic, !_bosses.IsEmpty());
        FadeMusicOfRun(_bossMusic.id.IsValid() ? 0 : 1);
        MuffleRoom();
    }
    void TearDown() override { SetHearing(Clear); }

private:
    const SoundConfig& Sounds() const { return _contexts.singleton.services().config.soundConfig; }

    // Returns nullptr in a silent match.
    ISoundManager* FindSoundManager() const {
        SfxContext& sfx = _contexts.sfx;
        return sfx.Has<SfxServiceLocatorComponent>() ? sfx.Get<SfxServiceLocatorComponent>().soundManager.get()
                                                     : nullptr;
    }

    bool IsHeroNearlyDead() const {
        const GameEntity hero = ::Gameplay::GetActiveCharacter(_contexts.game);
        if (!hero.Has<HealthComponent>() || hero.Has<DeadComponent>()) return false;
        const auto& [health, maxHealth, baseMaxHealth] = hero.Get<HealthComponent>();
        return health > 0 && health < maxHealth && health < maxHealth * Sounds().lowHealthCoef;
    }

    void Keep(Context::SfxEntityId& playing, String SoundConfig::* id, bool isWanted) {
        if (isWanted == playing.id.IsValid()) return;
        if (!isWanted)
            Context::Stop(_contexts.sfx, std::exchange(playing, {}));
        else if (!(Sounds().*id).IsNullOrEmpty())
            playing = CreatePlaySfx(_contexts.sfx, Sounds().*id);
    }

    void FadeMusicOfRun(float target) {
        ISoundManager* const sounds = FindSoundManager();
        const float volume = sounds ? sounds->GetVolume("runMusic") : target;
        if (volume == target) return;
        constexpr float fadeSeconds = 0.8f;
        const float step = _contexts.game.Get<TimeComponent>().deltaTime / fadeSeconds;
        sounds->SetVolume(std::clamp(target, volume - step, volume + step), "runMusic");
    }

    // The hero is deafened at once, and then hears better and better.
    void MuffleRoom() {
        const GameEntity hero = ::Gameplay::GetActiveCharacter(_contexts.game);
        if (!hero.Has<HealthComponent>()) return;
        const auto& [health, maxHealth, baseMaxHealth] = hero.Get<HealthComponent>();
        constexpr float heavyBlow = 0.15f; // as a part of his health
        const bool isDazed = std::exchange(_health, health) - health > heavyBlow * maxHealth;
        const float inFight = hero.Has<InvisibleComponent>() ? 1200 : IsHeroNearlyDead() ? 4000 : Clear;
        const float wanted = AreHandsHidden(_contexts.game) ? Clear : inFight;
        constexpr float recoverySeconds = 0.5f;
        const float fraction = std::min(_contexts.game.Get<TimeComponent>().deltaTime / recoverySeconds, 1.0f);
        SetHearing(isDazed ? 500 : _cutoff * std::pow(wanted / _cutoff, fraction));
    }

    void SetHearing(float cutoff) {
        if (std::abs(cutoff - Clear) < 100) cutoff = Clear;
        if (std::exchange(_cutoff, cutoff) == cutoff || !FindSoundManager()) return;
        Application::Get().GetAssets().Get<AudioMixer>("Sounds/Game").Set("HearingCutoff", cutoff);
    }

    static constexpr float Clear = 22000; // the cutoff of the low-pass filter, in hertz

    const GameGroup _bosses = _contexts.game.GetGroup<AllOf<BossCharacterComponent>, NoneOf<DeadComponent>>();
    Context::SfxEntityId _heartbeat, _bossMusic;
    float _cutoff = Clear, _health = 0;
};
const MatchSystem<LastingSoundsSystem> lastingSoundsSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::SFX::Systems
