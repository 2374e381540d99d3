// The katana: a wind-up, a strike and a follow-through, once or twice, in which the hero neither fires nor aims.
#include "Combat/Skills/SkillHands.h"
#include "Combat/Skills/StartAndEndSkillSystem.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Weapons.h"
#include "Core/Views/ActionHands.h"
#include "Hero/Skills/KatanaStrike.h"
#include "Scene/Component.h"

namespace Gameplay::ECS::Systems {

namespace {

struct InitKatanaSkillSystem final : InitSkillSystem<KatanaSkillRef> {
    using InitSkillSystem::InitSkillSystem;

    void Prepare(GameEntity character, const KatanaSkillRef& record) override {
        CreateSkillHands(character, record.strikeHandsRef);
    }
};
const MatchSystem<InitKatanaSkillSystem> initKatanaSkillSystem;

struct StartAndEndKatanaSkillSystem final : StartAndEndSkillSystem<KatanaSkillRef> {
    using StartAndEndSkillSystem::StartAndEndSkillSystem;

    void Start(GameEntity character, Ref<KatanaSkillRef> record) override {
        character.Replace<KatanaSkillComponent>(KatanaSkillComponent{.skillRef = record,
            .damageData = {record->shieldCoef, record->critCoef},
            .beforeHitDuration = record->beforeHitDuration,
            .afterHitDuration = record->animatedPhaseDuration - record->beforeHitDuration,
            .overtimeDuration = record->activityDuration - record->animatedPhaseDuration,
            .singleTargetDamageCoef = record->singleTargetDamageCoef,
            .damageCoef = 1,
            .strikesLeft = 1});
        character.Replace<KatanaSkillStateComponent>(KatanaState::Init);
        TryCancelReload(_contexts.game, character);
    }
    bool IsRunning(GameEntity character, SkillComponent&) override { return character.Has<KatanaSkillComponent>(); }
};
const MatchSystem<StartAndEndKatanaSkillSystem> startAndEndKatanaSkillSystem;

class UpdateKatanaSkillSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _strikers) {
            if (character.Get<KatanaSkillComponent>().stateTimeLeft <= 0) EnterNextState(character);
            if (character.Has<KatanaSkillComponent>())
                character.Get<KatanaSkillComponent>().stateTimeLeft -= _contexts.game.Get<TimeComponent>().deltaTime;
        }
    }

private:
    void EnterNextState(GameEntity character) {
        auto& katana = character.Get<KatanaSkillComponent>();
        const KatanaState state = character.Get<KatanaSkillStateComponent>().state;
        const auto enter = [&](KatanaState next, float seconds) {
            katana.stateTimeLeft = seconds;
            character.Replace<KatanaSkillStateComponent>(next);
        };
        SetBusy(character, state != KatanaState::Overtime);
        if (state == KatanaState::Overtime) {
            character.Remove<KatanaSkillComponent>();
            character.Remove<KatanaSkillStateComponent>();
        } else if (state == KatanaState::BeforeHit) {
            PerformKatanaStrike(_contexts, character);
            enter(KatanaState::AfterHit, katana.afterHitDuration);
        } else if (state == KatanaState::AfterHit && katana.strikesLeft < 1) {
            enter(KatanaState::Overtime, katana.overtimeDuration);
        } else {
            katana.strikesLeft--;
            enter(KatanaState::BeforeHit, katana.beforeHitDuration);
        }
    }

    static void SetBusy(GameEntity character, bool isBusy) {
        character.Set<FireDisabledComponent>(isBusy);
        character.Set<AimingDisabledComponent>(isBusy);
        character.Set<TakingDropDisabledComponent>(isBusy);
    }

    const GameGroup _strikers = _contexts.game.GetGroup<AllOf<KatanaSkillComponent, KatanaSkillStateComponent>>();
};
const MatchSystem<UpdateKatanaSkillSystem> updateKatanaSkillSystem;

struct UpdateKatanaViewSkillSystem final : ReactiveSystem<GameContext> {
    explicit UpdateKatanaViewSkillSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<KatanaSkillComponent>>().AddedOrRemoved()}),
          _game(contexts.game) {}

    void React(const std::vector<GameEntity>& characters) override {
        for (const GameEntity character : characters) {
            if (!character.Has<KatanaSkillComponent>()) {
                ShowWeaponHands(_game, character);
                continue;
            }
            const auto& katana = character.Get<KatanaSkillComponent>();
            const Component* hands = ShowSkillHands(character, katana.skillRef->strikeHandsRef);
            if (auto* blade = hands ? hands->As<IKatanaHands>() : nullptr)
                blade->SetComboAttack(katana.strikesLeft > 0);
        }
    }

private:
    const GameContext& _game;
};
const MatchSystem<UpdateKatanaViewSkillSystem> updateKatanaViewSkillSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
