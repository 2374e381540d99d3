#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Skills.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/RoomEvents.h"
#include "Core/GameplayGeometry.h"
#include "Core/IGameplayWindowProvider.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Cutscenes/Tutorial/TutorialCutScenesView.h"
#include "Cutscenes/Tutorial/TutorialStage.h"
#include "Hud/Elements/HUDMain.h"
#include "Hud/Tutorial/HUDTutorial.h"
#include "Records/Damage.h"
#include "Records/Drops.h"
#include "Records/Skills.h"
#include "Render/Camera.h"
#include "Settings/LocalClientPrefs.h"
#include "Types/Rotations.h"

namespace Gameplay::ECS::Systems::Tutorial {

namespace {

// The script of a new player's first match. It runs only where the scene loader has created the tutorial state.
class UpdateTutorialSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Initialize() override {
        if (!_game.Has<TutorialComponent>()) return;
        const auto& records = _contexts.singleton.services().reference->GetAll<GameplayTutorialRef>();
        if (records.IsEmpty()) throw InvalidDataException("The static data has no GameplayTutorialRef.");
        _record = records[0];
        _stage.emplace(_contexts, *_record).Prepare();
    }

    void Execute() override {
        if (!_stage || _controls.Count() != 1 || !Player()) return;
        float& health = Player().Get<HealthComponent>().health;
        health = std::max(health, _record->playerMinHealth);
        UpdateStep();
    }

private:
    using enum GameplayTutorialCommonStep;

    TutorialComponent& State() const { return _game.Get<TutorialComponent>(); }
    GameEntity Script() const { return _game.GetUniqueEntity<TutorialComponent>(); }
    GameEntity Player() const { return GetActiveCharacter(_game); }
    HUDEntity Hud() const { return _contexts.hUD.GetUniqueEntity<HUDComponent>(); }
    ITutorialCutScenesView& Scenes() const { return *State().cutScenesView; }

    void UpdateStep() {
        switch (State().currentTutorialStep) {
        case TUTORIAL_START: Scenes().StartIntro(); return ChangeStep(TUTORIAL_CUTSCENE_INTRO);
        case TUTORIAL_CUTSCENE_INTRO: return EnterIf(Scenes().IntroCompleted(), &UpdateTutorialSystem::EnterCamera);
        case TUTORIAL_CAMERA: return EnterIf(HasLookedAround(), &UpdateTutorialSystem::EnterMovement1);
        case TUTORIAL_MOVEMENT_1:
            _stage->ReturnPlayerToMarker(); // or the guest of the scene might appear right beside him
            return EnterIf(_stage->IsMarkerReached(), &UpdateTutorialSystem::EnterDashScene);
        case TUTORIAL_CUTSCENE_DASH: return EnterIf(Scenes().DashCompleted(), &UpdateTutorialSystem::StopTimeForDash);
        case TUTORIAL_DASH: return EnterIf(HasDashed(), &UpdateTutorialSystem::EnterFire);
        case TUTORIAL_FIRE: return EnterIf(IsFirstBotGone(), &UpdateTutorialSystem::EnterMovement2);
        case TUTORIAL_MOVEMENT_2: return EnterIf(_stage->IsMarkerReached(), &UpdateTutorialSystem::EnterGrenade);
        case TUTORIAL_GRENADE: return EnterIf(HaveGrenadesBurst(), &UpdateTutorialSystem::EnterWeapon);
        case TUTORIAL_WEAPON: return EnterIf(IsWeaponTaken(), &UpdateTutorialSystem::EnterMainTask);
        case TUTORIAL_MAIN_TASK: return EnterIf(_enemies.IsEmpty(), &UpdateTutorialSystem::FinishMainTask);
        case TUTORIAL_MASTERY: return EnterIf(CountDown(), &UpdateTutorialSystem::EnterAbilities);
        case TUTORIAL_ABILITIES:
            return EnterIf(Hud().Has<SelectAbilityDialogFinished>(), &UpdateTutorialSystem::EnterMovement3);
        case TUTORIAL_MOVEMENT_3: return EnterIf(_stage->IsMarkerReached(), &UpdateTutorialSystem::EnterFinalScene);
        case TUTORIAL_CUTSCENE_FINAL: return EnterIf(Scenes().FinalCompleted(), &UpdateTutorialSystem::Complete);
        default: return;
        }
    }

    void EnterIf(bool isDone, void (UpdateTutorialSystem::*enter)()) {
        if (isDone) (this->*enter)();
    }

    void ChangeStep(GameplayTutorialCommonStep step) const {
        if (const auto& report = _contexts.singleton.services().events.onTutorialCommonStepStarted)
            report(State().currentTutorialStep, step);
        State().currentTutorialStep = step;
        if (_hints.Count() == 1) _hints.Single().Get<HUDTutorialComponent>().hudTutorial->UpdateTutorialStep(step);
    }

    // Returns whether the step's timer has run out.
    bool CountDown() const {
        return (Script().Get<TutorialTimerComponent>().time -= _game.Get<TimeComponent>().deltaTime) <= 0;
    }

    void EnterCamera() {
        ChangeStep(TUTORIAL_CAMERA);
        CreateGameElementActivityChangeEventEntity(_contexts, ElementType::Minimap, false);
        for (const GameEntity skill : _skills) {
            const Ref<SkillRef> record = skill.Get<SkillComponent>().skillRef;
            float& duration = skill.Get<ChargerComponent>().chargeDuration;
            if (record.As<GrenadeSkillRef>()) duration = _record->grenadeCooldown;
            if (record.As<DashSkillRef>()) duration = _record->dashCooldown;
        }
    }

    bool HasLookedAround() const {
        const Vector3 forward = ForwardOf(Player().Get<CameraComponent>().camera->Object().transform);
        if (const auto last = std::exchange(State().lastCameraForward, forward))
            State().angleSum += AngleBetween(*last, forward);
        return State().angleSum >= _record->cameraStepAngle;
    }

    void EnterMovement1() {
        _stage->PlaceMarker(_record->markerMovePoint1);
        ChangeStep(TUTORIAL_MOVEMENT_1);
    }

    void EnterDashScene() {
        _stage->RemoveMarker();
        if (const GameEntity bot = _stage->SpawnMovingBot(_record->enemy1_1, _record->mobRef1)) {
            const float health = _record->stepFireBotHealth;
            bot.Replace<HealthComponent>(health, health, health);
            State().botEntityId = bot.Get<EntityIdComponent>().id;
        }
        ChangeStep(TUTORIAL_CUTSCENE_DASH);
        Scenes().StartDash();
    }

    // The hint waits until the scene has given back the controls: before, the hero would ignore the key that it names.
    void StopTimeForDash() {
        Script().Replace<TimeScalingComponent>(0);
        EnterIf(!_contexts.singleton.services().windowProvider->HasCutscene(), &UpdateTutorialSystem::EnterDash);
    }

    void EnterDash() {
        AllowOtherSkills(false); // a grenade would wait in the air, and then take the guest of the next step
        ChangeStep(TUTORIAL_DASH);
    }

    // All but the dash.
    void AllowOtherSkills(bool areAllowed) const {
        for (const GameEntity skill : _skills)
            if (!skill.Get<SkillComponent>().skillRef.As<DashSkillRef>())
                skill.Set<SkillUnavailableComponent>(!areAllowed);
    }

    // Lets the player do at once what the hint says. Returns whether his hero has such a skill.
    template<typename Skill> bool GiveCharge() const {
        for (const GameEntity skill : _skills) {
            if (!skill.Get<SkillComponent>().skillRef.As<Skill>()) continue;
            int32_t& charges = skill.Get<ChargerComponent>().currentCharges;
            charges = std::max(charges, 1);
            return true;
        }
        return false;
    }

    // While time stands still nobody moves, so the player dashes where he wants to go, or else back from the guest
    // ahead. A hero who has no dash passes.
    bool HasDashed() const {
        if (!_dashing.IsEmpty()) return true;
        const Vector3 move = Player().Get<CommandInputComponent>().move;
        const Vector3 back = -ForwardOf(Player().Get<TransformComponent>().transform->transform);
        Player().Replace<LastCharacterMovementComponent>(move == Vector3() ? back : Normalize(move));
        return !GiveCharge<DashSkillRef>();
    }

    GameEntity FirstBot() const {
        const GameEntity bot = _game.Find<EntityIdComponent>(State().botEntityId);
        return bot && !bot.Has<DeadComponent>() ? bot : nullptr;
    }

    void EnterFire() {
        Script().Remove<TimeScalingComponent>();
        AllowOtherSkills(true);
        if (FirstBot()) _stage->AttachBotArrow(FirstBot());
        ChangeStep(TUTORIAL_FIRE);
    }

    bool IsFirstBotGone() const {
        if (Script().Has<TutorialTimerComponent>()) return CountDown();
        if (FirstBot()) return false;
        if (_record->dropItem) _stage->RaiseDropTrigger();
        Script().Add<TutorialTimerComponent>(_record->fireStepDelay);
        return false;
    }

    void EnterMovement2() {
        Script().Remove<TutorialTimerComponent>();
        _stage->PlaceMarker(_record->markerMovePoint2);
        for (const GameEntity enemy : _enemies) _stage->AttachBotArrow(enemy);
        ChangeStep(TUTORIAL_MOVEMENT_2);
    }

    void EnterGrenade() {
        _stage->RemoveMarker();
        ChangeStep(TUTORIAL_GRENADE);
    }

    // None may burst in the cutscene that follows.
    bool HaveGrenadesBurst() const {
        if (!_throwing.IsEmpty() || !_grenades.IsEmpty()) return false;
        GiveCharge<GrenadeSkillRef>();
        return _enemies.IsEmpty();
    }

    void EnterWeapon() {
        Scenes().StartGates();
        _stage->PutOnStand(_record->weaponVariantDrop).Set<ShowDropNavigationLineComponent>(true);
        ChangeStep(TUTORIAL_WEAPON);
    }

    // A weapon that the player puts down in exchange doesn't keep the step open.
    bool IsWeaponTaken() {
        if (_weaponDropId.IsValid()) return !_game.Find<EntityIdComponent>(_weaponDropId);
        for (const GameEntity drop : _weaponDrops) {
            _stage->AttachWeaponArrow(drop);
            _weaponDropId = drop.Get<EntityIdComponent>().id;
        }
        return _weaponDrops.IsEmpty();
    }

    void EnterMainTask() {
        _stage->RemoveWeaponArrow();
        Scenes().StartGarbage();
        CreateGameElementActivityChangeEventEntity(_contexts, ElementType::Minimap, true);
        for (const String& marker : _record->enemies3) {
            const GameEntity bot = _stage->SpawnMovingBot(marker, _record->mobRef3);
            if (!bot) continue;
            AI::BotAttacks& attacks = bot.Get<BotComponent>().config->attacks;
            if (const Ref<DamageRef> damage = attacks.currentAttackDamageRef(); damage && damage->damage > 0)
                attacks.damageMultiplier = _record->mainTaskStepBotAttackDamage / damage->damage;
        }
        ChangeStep(TUTORIAL_MAIN_TASK);
    }

    HUD::HUDMastery& MasteryBar() const {
        return static_cast<HUD::HUDMastery&>(*Hud().Get<MasteryElementsComponent>().mastery);
    }

    void FinishMainTask() {
        _stage->Drop(_record->ammoDrop);
        if (!_record->haveMasteryStep) return EnterMovement3();
        const RunDataManager& run = _contexts.singleton.runData();
        const auto [level, fraction] = run.GetLevelAndFractionForMastery(run.totalMastery + _record->tutorialMastery);
        MasteryBar().Show();
        MasteryBar().UpdateFromValue(level, fraction, _record->masteryStepDelay);
        Script().Replace<TutorialTimerComponent>(_record->masteryStepDelay);
        ChangeStep(TUTORIAL_MASTERY);
    }

    void EnterAbilities() {
        _contexts.singleton.runData().GiveTutorialMastery(_record->tutorialMastery);
        MasteryBar().UpdateFromRunData(_contexts.singleton.runData());
        Hud().Set<SelectAbilityDialogFinished>(false);
        CreateShowSelectAbilityDialogEventEntity(_contexts.events);
        ChangeStep(TUTORIAL_ABILITIES);
    }

    void EnterMovement3() {
        _stage->PlaceMarker(_record->markerMovePoint3);
        ChangeStep(TUTORIAL_MOVEMENT_3);
    }

    void EnterFinalScene() {
        _stage->RemoveMarker();
        Scenes().StartFinal();
        ChangeStep(TUTORIAL_CUTSCENE_FINAL);
    }

    void Complete() {
        _contexts.singleton.uniqueEntity().Set<ScenarioCompletedComponent>(true);
        CreateEvent<GiveMasterToPlayerEventComponent>(_contexts.events, 0);
        RequestMatchEnd(_contexts.singleton, RoomEndReasonTypes::Passed);
        if (const auto settings = _contexts.singleton.services().TryResolve<Kvd::Ibo::LocalClientPersistentSettings>())
            settings->IsGameplayTutorialPassed(true);
        ChangeStep(TUTORIAL_COMPLETE);
    }

    GameContext& _game = _contexts.game;
    const HUDGroup _controls = _contexts.hUD.GetGroup<AllOf<DualTouchControlsComponent>>();
    const HUDGroup _hints = _contexts.hUD.GetGroup<AllOf<HUDTutorialComponent>>();
    const GameGroup _enemies = _game.GetGroup<AllOf<CharacterComponent, EnemyComponent>, NoneOf<DeadComponent>>();
    const GameGroup _dashing = _game.GetGroup<AllOf<DashComponent>>();
    const GameGroup _skills = _game.GetGroup<AllOf<SkillComponent, ChargerComponent>>();
    const GameGroup _throwing = _game.GetGroup<AllOf<ProjectileClient1PThrowingComponent>>();
    const GameGroup _grenades = _game.GetGroup<AllOf<GrenadeBehaviourComponent>>();
    const GameGroup _weaponDrops = _game.GetGroup<AllOf<WeaponDropComponent>>();
    Ref<GameplayTutorialRef> _record;
    std::optional<TutorialStage> _stage;
    EntityId _weaponDropId; // of the weapon that has the arrow
};
const MatchSystem<UpdateTutorialSystem> updateTutorialSystem;

} // namespace

} // namespace Gameplay::ECS::Systems::Tutorial
