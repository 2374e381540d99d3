// How the player sees that he is invisible: an effect over the screen, and a material on his hands.
#include "Combat/Skills/SkillHands.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Events.h"
#include "Core/Events/CreateEvent.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/MatchState.h"
#include "Core/Vfx/VFXHandlerAggregator.h"
#include "Records/Modifiers.h"
#include "Records/Presentation.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Skills::Presentation {

struct InvisibilityView final : Component {
    Handle<VFXHandlerAggregator> effect;

    void invisibility(bool value) const { effect->SetActive(value); }
    void ShowInvisibility() const { effect->Play(); }
    void HideInvisibility() const { effect->Stop(); }
};
DESCRIBED(InvisibilityView)
DESCRIBE(InvisibilityView, BASE(Component) FIELDS(effect))

namespace {

struct InitInvisibilitySkillSystem final : InitSkillSystem<InvisibilitySkillRef> {
    using InitSkillSystem::InitSkillSystem;

    void Prepare(GameEntity character, const InvisibilitySkillRef& record) override {
        CreateSkillHands(character, record.skillHandsRef);
        const Handle<InvisibilityView> view = InstantiatePrefab(record.view).GetComponent<InvisibilityView>();
        view->invisibility(false);
        Handle<VFXHandlerAggregator> killEffectView;
        if (!record.killView.IsNullOrEmpty()) {
            killEffectView = InstantiatePrefab(record.killView).GetComponent<VFXHandlerAggregator>();
            killEffectView->SetActive(false);
        }
        character.Replace<InvisibilitySkillViewComponent>(InvisibilitySkillViewComponent{.view = view,
            .killEffectView = killEffectView,
            .invokerId = _contexts.game.entityIdFactory->Create(),
            .playerVFXMaterialRef = record.playerVFXMaterialRef});
    }
};
const MatchSystem<InitInvisibilitySkillSystem> initInvisibilitySkillSystem;

struct UpdateInvisibilityViewSystem final : ReactiveSystem<GameContext> {
    explicit UpdateInvisibilityViewSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<InvisibleComponent>>().AddedOrRemoved()}),
          _events(contexts.events) {}

    bool Filter(GameEntity character) override { return character.Has<InvisibilitySkillViewComponent>(); }

    void React(const std::vector<GameEntity>& characters) override {
        for (const GameEntity character : characters) {
            const auto& look = character.Get<InvisibilitySkillViewComponent>();
            const Ref<MaterialReplacementRef> material = look.playerVFXMaterialRef;
            const EntityId id = character.Get<EntityIdComponent>().id;
            if (character.Has<InvisibleComponent>()) {
                look.view->ShowInvisibility();
                if (material)
                    CreateEvent<AddMaterialReplacementEventComponent>(
                        _events, look.invokerId, id, material->materialName, material->isRegular);
            } else {
                look.view->HideInvisibility();
                if (material)
                    CreateEvent<RemoveMaterialReplacementEventComponent>(
                        _events, look.invokerId, id, material->isRegular);
            }
        }
    }

private:
    EventsContext& _events;
};
const MatchSystem<UpdateInvisibilityViewSystem> updateInvisibilityViewSystem;

// Time stands still in a cutscene, and the effect would lie over all of it.
struct HideInvisibilityInCutsceneSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _characters)
            character.Get<InvisibilitySkillViewComponent>().view->Object().activeSelf(!AreHandsHidden(_contexts.game));
    }

private:
    const GameGroup _characters = _contexts.game.GetGroup<AllOf<InvisibilitySkillViewComponent>>();
};
const MatchSystem<HideInvisibilityInCutsceneSystem> hideInvisibilityInCutsceneSystem;

struct UpdateInvisibilityKillViewSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _kills) {
            const GameEntity killer = _contexts.game.Find<EntityIdComponent>(event.Get<KillEventComponent>().invokerId);
            if (!killer.Has<InvisibilitySkillComponent>() || !killer.Has<InvisibilitySkillViewComponent>()) continue;
            const auto& effect = killer.Get<InvisibilitySkillViewComponent>().killEffectView;
            if (!effect) continue;
            effect->Play();
            effect->Stop(); // its fading out is the flash
        }
    }

private:
    const EventsGroup _kills = _contexts.events.GetGroup<AllOf<KillEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<UpdateInvisibilityKillViewSystem> updateInvisibilityKillViewSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Skills::Presentation
