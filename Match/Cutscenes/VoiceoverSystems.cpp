#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Events/RoomEvents.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Cutscenes/Cutscene.h"
#include "Records/Voiceovers.h"

// The hero comments on the match.
namespace Kvd::Features::Gameplay::Voiceover::Systems {

namespace {

// Gives the match the voice of its hero, if he has one.
void CreateHeroVoiceover(Contexts& contexts, GameEntity player) {
    for (const auto voice : contexts.singleton.services().reference->GetAll<HeroVoiceoverRef>()) {
        if (voice->heroRef != contexts.singleton.options().heroInfo.heroRef) continue;
        contexts.game.Set<HeroVoiceoverComponent>(voice, player.Get<EntityIdComponent>().id);
        return;
    }
}

void Say(Contexts& contexts, Ref<VoiceoverRef> line) {
    if (line) ::Gameplay::CreateVoiceoverEventEntity(contexts, *contexts.singleton.services().random, line);
}

class TriggerVoiceoverDeathSystem final : public ReactiveSystem<GameContext> {
public:
    explicit TriggerVoiceoverDeathSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<PlayerDeathReviveProcessComponent>>().Added()}),
          _contexts(contexts) {}

private:
    void React(const std::vector<GameEntity>&) override {
        if (_contexts.game.Has<HeroVoiceoverComponent>())
            Say(_contexts, _contexts.game.Get<HeroVoiceoverComponent>().heroVoiceoverRef->voDeath);
    }

    Contexts& _contexts;
};
const MatchSystem<TriggerVoiceoverDeathSystem> triggerVoiceoverDeathSystem;

struct TriggerVoiceoverSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Initialize() override {
        if (const GameEntity player = ::Gameplay::GetActiveCharacter(_contexts.game))
            CreateHeroVoiceover(_contexts, player);
    }

    void Execute() override {
        if (!_contexts.game.Has<HeroVoiceoverComponent>()) return;
        const auto [voice, heroId] = _contexts.game.Get<HeroVoiceoverComponent>();
        for (const EventsEntity hit : _hits)
            if (voice->voDamageReceive && hit.Get<DamageEventComponent>().targetId == heroId &&
                hit.Get<AppliedDamageComponent>().damageResult.damage >= voice->voDamageReceive->damageReceiveAmountMin)
                Say(_contexts, voice->voDamageReceive);
        SayForEach(_starts, voice->voStart);
        SayForEach(_medkits, voice->voPickupMedkit);
        SayForEach(_levels, voice->voLevelUp);
    }

private:
    void SayForEach(const EventsGroup& events, Ref<VoiceoverRef> line) const {
        for (int32_t remaining = events.Count(); remaining > 0; remaining--) Say(_contexts, line);
    }

    const EventsGroup _hits = _contexts.events.GetGroup<AllOf<DamageEventComponent, AppliedDamageComponent>>();
    const EventsGroup _starts = _contexts.events.GetGroup<AllOf<MatchStartedEventComponent>>();
    const EventsGroup _medkits = _contexts.events.GetGroup<AllOf<MedkitTakenEventComponent>>();
    const EventsGroup _levels =
        _contexts.events.GetGroup<AllOf<AbilityLevelAddedEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<TriggerVoiceoverSystem> triggerVoiceoverSystem;

// A line is spoken in the frame in which it is due, or never.
struct HandleVoiceoverSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (_lines.IsEmpty() || _contexts.game.Has<TutorialComponent>() ||
            _conversations.Any(Cutscenes::IsCutscenePlaying))
            return;
        const float now = _contexts.game.Get<TimeComponent>().time;
        float& last = _contexts.singleton.runData().lastPlayingVoiceoverTime;
        bool maySpeak =
            now - last >= _contexts.game.Get<HeroVoiceoverComponent>().heroVoiceoverRef->minPeriodBetweenVOSec;
        for (const EventsEntity event : _lines) {
            const VoiceoverRef& line = *event.Get<VoiceoverEventComponent>().voiceoverRef;
            if (!std::exchange(maySpeak, false) && !line.isInstant) continue;
            SFX::Context::CreatePlaySfxAndForget(_contexts.sfx, line.sfx.id);
            last = now;
        }
    }

private:
    const EventsGroup _lines =
        _contexts.events.GetGroup<AllOf<VoiceoverEventComponent>, NoneOf<DelayedInactiveComponent>>();
    const GameGroup _conversations = _contexts.game.GetGroup<AllOf<CutsceneSpeechBubbleComponent>>();
};
const MatchSystem<HandleVoiceoverSystem> handleVoiceoverSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Voiceover::Systems
