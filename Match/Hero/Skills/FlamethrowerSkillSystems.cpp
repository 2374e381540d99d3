// The flamethrower: a run-up, a stream of flame balls, and a fading.
#include "Combat/Characters/CharacterBody.h"
#include "Combat/Skills/SkillHands.h"
#include "Combat/Skills/StartAndEndSkillSystem.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/ReadConfig.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/MatchState.h"
#include "Core/PlayTime.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Views/ActionHands.h"
#include "Core/Views/IFirstPersonView.h"
#include "Hero/Skills/FlameBallController.h"
#include "Physics/Casts.h"
#include "Records/Weapons.h"
#include "Scene/Application.h"
#include "Types/Numbers.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

// A missing or broken file fails here, when the room loads, and not in the middle of a fight.
struct InitFlamethrowerSkillSystem final : InitSkillSystem<FlamethrowerSkillRef> {
    using InitSkillSystem::InitSkillSystem;

    void Prepare(GameEntity character, const FlamethrowerSkillRef& record) override {
        CreateSkillHands(character, record.skillHandsRef);
        ReadConfig<FlameBallConfig>(record.flameBallConfig);
        if (!record.attackRef ||
            !Application::Get().GetTemplates().Get(record.flameBall).GetComponent<FlameBallController>())
            throw InvalidDataException("It needs an attack and a FlameBallController.");
    }
};
const MatchSystem<InitFlamethrowerSkillSystem> initFlamethrowerSkillSystem;

struct StartAndEndFlamethrowerSkillSystem final : StartAndEndSkillSystem<FlamethrowerSkillRef> {
    using StartAndEndSkillSystem::StartAndEndSkillSystem;

    void Start(GameEntity character, Ref<FlamethrowerSkillRef> record) override {
        const GameEntity skill = FindSkill(_contexts.game, record);
        if (!skill) return;
        const float duration = skill.Get<SkillProgressionComponent>().activityDuration;
        character.Replace<FlamethrowerSkillComponent>(FlamethrowerSkillComponent{.state = FlamethrowerState::Init,
            .workingDuration = duration - record->fadingDuration - record->runUpDuration,
            .flameBallMaxRange = record->flameBallMaxRange,
            .flameBallSpawnInterval = record->flameBallSpawnInterval,
            .flameBallMoveCollisionRadius = record->flameBallMoveCollisionRadius,
            .skillRef = record,
            .attackRef = record->attackRef,
            .effectOverTimeRefs = record->effectOverTimeRefs.Clone()});
        TryCancelReload(_contexts.game, character);
    }
    bool IsRunning(GameEntity character, SkillComponent&) override {
        return character.Has<FlamethrowerSkillComponent>();
    }
};
const MatchSystem<StartAndEndFlamethrowerSkillSystem> startAndEndFlamethrowerSkillSystem;

class UpdateFlamethrowerSkillSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const auto& clock = _contexts.game.Get<TimeComponent>();
        for (const GameEntity character : _burners) {
            auto& skill = character.Get<FlamethrowerSkillComponent>();
            if (skill.state == FlamethrowerState::Working) {
                character.Replace<ChargeProgressComponent>(Clamp01(skill.stateTimeLeft / skill.workingDuration));
                if (clock.time - skill.lastFlameBallSpawnTime > skill.flameBallSpawnInterval) {
                    skill.lastFlameBallSpawnTime = clock.time;
                    CreateFlameBall(character, skill);
                }
            }
            if (skill.stateTimeLeft <= 0) EnterNextState(character);
            if (character.Has<FlamethrowerSkillComponent>())
                character.Get<FlamethrowerSkillComponent>().stateTimeLeft -= GetPlayTime(_contexts);
        }
    }

private:
    static void EnterNextState(GameEntity character) {
        auto& skill = character.Get<FlamethrowerSkillComponent>();
        const auto enter = [&](FlamethrowerState next, float seconds) {
            skill.state = next;
            skill.stateTimeLeft = seconds;
            character.Replace<FlamethrowerSkillComponent>(FlamethrowerSkillComponent(std::move(skill)));
        };
        const bool isBusy = skill.state != FlamethrowerState::Fading;
        character.Set<FireDisabledComponent>(isBusy);
        character.Set<AutoAimingDisabledComponent>(isBusy);
        character.Set<TakingDropDisabledComponent>(isBusy);
        switch (skill.state) {
        case FlamethrowerState::Init:
            character.Replace<CharacterMoveSpeedSkillMultiplierComponent>(skill.skillRef->characterMoveSpeedMultiplier);
            character.Replace<OverriddenCrosshairComponent>(CrosshairType::Flamethrower);
            return enter(FlamethrowerState::RunUp, skill.skillRef->runUpDuration);
        case FlamethrowerState::RunUp:
            character.Replace<ChargeProgressComponent>(1.f);
            return enter(FlamethrowerState::Working, skill.workingDuration);
        case FlamethrowerState::Working:
            character.Remove<ChargeProgressComponent>();
            character.Remove<OverriddenCrosshairComponent>();
            return enter(FlamethrowerState::Fading, skill.skillRef->fadingDuration);
        case FlamethrowerState::Fading:
            character.Remove<CharacterMoveSpeedSkillMultiplierComponent>();
            character.Remove<FlamethrowerSkillComponent>();
        }
    }

    void CreateFlameBall(GameEntity character, const FlamethrowerSkillComponent& skill) {
        if (character.Has<PlayerDeathReviveProcessComponent>() || character.Has<DeadComponent>() ||
            AreHandsHidden(_contexts.game))
            return;
        std::shared_ptr<FlameBallConfig>& config = _configs.GetOrAdd(skill.skillRef);
        if (!config) config = ReadOptionalConfig<FlameBallConfig>(skill.skillRef->flameBallConfig);
        const IFirstPersonView& view = *character.Get<FirstPersonViewComponent>().firstPersonView;
        // The muzzle may reach into a wall.
        const bool isBlocked =
            bool(Physics::Linecast(view.viewPosition(), view.firePosition(), Common::LayerConsts::ShootMask).collider);
        const Vector3 origin = isBlocked ? view.viewPosition() : view.firePosition();

        const GameEntity ball = _contexts.game.CreateEntity();
        SceneObject& object = GetPooledObject(_contexts, ball, skill.skillRef->flameBall);
        auto& controller = *object.GetComponent<FlameBallController>();
        controller.Init(origin, Normalize(character.Get<AimPointComponent>().worldPosition - origin),
            skill.flameBallMoveCollisionRadius);
        controller.SetVelocity(config->moveSpeed.Evaluate(0));
        if (Collider* collider = controller.rigidBody->MainCollider())
            for (Collider* part : GetCharacterColliders(character)) Physics::IgnoreCollision(*collider, *part);
        ball.Add<GameObjectComponent>(&object);
        ball.Add<TransformComponent>(&object);
        ball.Add<FlameBallComponent>(FlameBallComponent{.controller = &controller,
            .config = config,
            .flamethrowerData = std::make_shared<FlamethrowerSkillData>(skill.skillRef,
                character.Get<EntityIdComponent>().id, skill.attackRef, skill.effectOverTimeRefs.Clone()),
            .maxDistanceTravelled = skill.flameBallMaxRange,
            .damageSphereRadius = config->damageSphereScale.Evaluate(0),
            .interactionTickInterval = skill.skillRef->interactionTickInterval,
            .interactionTickTimeLeft = FindTickPhase(skill.skillRef),
            .speedCollisionFactor = 1});
    }

    // All balls of a stream hurt at the same moments.
    float FindTickPhase(Ref<FlamethrowerSkillRef> record) const {
        for (const GameEntity entity : _balls)
            if (const auto& ball = entity.Get<FlameBallComponent>(); ball.flamethrowerData->skillRef == record)
                return ball.interactionTickTimeLeft;
        return record->interactionTickInterval;
    }

    const GameGroup _burners = _contexts.game.GetGroup<AllOf<FlamethrowerSkillComponent>>();
    const GameGroup _balls = _contexts.game.GetGroup<AllOf<FlameBallComponent>>();
    Map<Ref<FlamethrowerSkillRef>, std::shared_ptr<FlameBallConfig>> _configs;
};
const MatchSystem<UpdateFlamethrowerSkillSystem> updateFlamethrowerSkillSystem;

struct UpdateFlamethrowerViewSkillSystem final : ReactiveSystem<GameContext> {
    explicit UpdateFlamethrowerViewSkillSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<FlamethrowerSkillComponent>>().AddedOrRemoved()}),
          _contexts(contexts) {}

    void React(const std::vector<GameEntity>& characters) override {
        for (const GameEntity character : characters) {
            if (!character.Has<FlamethrowerSkillComponent>()) {
                ShowWeaponHands(_contexts.game, character);
                continue;
            }
            const auto& skill = character.Get<FlamethrowerSkillComponent>();
            if (skill.state == FlamethrowerState::RunUp) {
                const Component* hands = ShowSkillHands(character, skill.skillRef->skillHandsRef);
                _hands = hands ? hands->As<IFlamethrowerHands>() : nullptr;
                if (_hands) _hands->Init(skill.skillRef->runUpDuration, skill.skillRef->fadingDuration);
                CreatePlaySfx(_contexts.sfx, skill.skillRef->flamethrowerRunUpSfx.id);
            } else if (skill.state == FlamethrowerState::Fading) {
                if (_hands) _hands->Finish();
                CreatePlaySfx(_contexts.sfx, skill.skillRef->flamethrowerFadingSfx.id);
            }
        }
    }

private:
    Contexts& _contexts;
    Handle<IFlamethrowerHands> _hands;
};
const MatchSystem<UpdateFlamethrowerViewSkillSystem> updateFlamethrowerViewSkillSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
