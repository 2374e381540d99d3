// Invisibility: a gesture, then a time in which bots lose track of the hero. Most other skills end it.
#include "Combat/Skills/SkillHands.h"
#include "Combat/Skills/StartAndEndSkillSystem.h"
#include "Combat/Weapons/WeaponSlots.h"

namespace Gameplay::ECS::Systems {

namespace {

struct StartAndEndInvisibilitySkillSystem final : StartAndEndSkillSystem<InvisibilitySkillRef> {
    using StartAndEndSkillSystem::StartAndEndSkillSystem;

    void Start(GameEntity character, Ref<InvisibilitySkillRef> record) override {
        character.Replace<InvisibilitySkillComponent>(
            InvisibilitySkillComponent{.skillRef = record, .isFireDisabled = true});
        TryCancelReload(_contexts.game, character);
    }

    // It acts alone until the hero is invisible and his gesture is over.
    bool IsRunning(GameEntity character, SkillComponent& skill) override {
        if (!character.Has<InvisibilitySkillComponent>()) return false;
        skill.isExclusiveActivation =
            !character.Has<InvisibleComponent>() || !character.Get<InvisibilitySkillComponent>().animationComplete;
        return true;
    }
};
const MatchSystem<StartAndEndInvisibilitySkillSystem> startAndEndInvisibilitySkillSystem;

class UpdateInvisibilitySkillSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _hiding) {
            auto& state = character.Get<InvisibilitySkillComponent>();
            state.initComplete = true;
            const GameEntity skill = FindSkill(_contexts.game, state.skillRef);
            const auto progress = skill.Has<SkillProgressionComponent>() ? skill.Get<SkillProgressionComponent>()
                                                                         : SkillProgressionComponent();
            if (IsInterrupted(state) || progress.activityTimePassed >= progress.activityDuration) {
                character.Remove<InvisibilitySkillComponent>();
                character.Set<InvisibleComponent>(false);
                continue;
            }
            if (progress.activityTimePassed >= state.skillRef->delayEffective) character.Set<InvisibleComponent>(true);
            if (state.animationComplete || progress.activityTimePassed < state.skillRef->delayAnim) continue;
            state.animationComplete = true;
            character.Replace<InvisibilitySkillComponent>(InvisibilitySkillComponent(std::move(state)));
        }
    }

private:
    bool IsInterrupted(const InvisibilitySkillComponent& state) const {
        return _starts.Any([&](EventsEntity event) {
            const Ref<SkillRef> started = event.Get<StartSkillEventComponent>().skillRef;
            return started && !started.As<InvisibilitySkillRef>() && !state.allowedSkills.Contains(started->id);
        });
    }

    const GameGroup _hiding = _contexts.game.GetGroup<AllOf<InvisibilitySkillComponent>>();
    const EventsGroup _starts = _contexts.events.GetGroup<AllOf<StartSkillEventComponent>>();
};
const MatchSystem<UpdateInvisibilitySkillSystem> updateInvisibilitySkillSystem;

// Shows the gesture, then the weapon again; also when the skill is cut short during the gesture.
struct UpdateInvisibilitySkillViewSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (_gesturing && !IsGesturing(_gesturing)) {
            if (!_gesturing.Has<KatanaSkillComponent>() && !_gesturing.Has<FlamethrowerSkillComponent>())
                ShowWeaponHands(_contexts.game, _gesturing);
            _gesturing = nullptr;
        }
        for (const GameEntity character : _hiding)
            if (IsGesturing(character) && std::exchange(_gesturing, character) != character)
                ShowSkillHands(character, character.Get<InvisibilitySkillComponent>().skillRef->skillHandsRef);
    }

private:
    static bool IsGesturing(GameEntity character) {
        return character.Has<InvisibilitySkillComponent>() &&
               !character.Get<InvisibilitySkillComponent>().animationComplete;
    }

    const GameGroup _hiding = _contexts.game.GetGroup<AllOf<InvisibilitySkillComponent>>();
    GameEntity _gesturing;
};
const MatchSystem<UpdateInvisibilitySkillViewSystem> updateInvisibilitySkillViewSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
