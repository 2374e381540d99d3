// Effects over time as the player sees them: on the body of a bot, or over his own screen.
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/Components/Vfx.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/IThirdPersonView.h"
#include "Presentation/Effects/BodyScale.h"
#include "RecordHelpers/RefUtils.h"
#include "Records/Bots.h"
#include "Records/Projectiles.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

bool HasBodyForEffects(GameEntity character) {
    return character.Has<BotComponent>() && character.Has<ThirdPersonViewComponent>();
}

CharacterSizeType BodySizeOf(GameEntity bot) { return bot.Get<BotComponent>().config->botAssemblyRef->sizeType; }

// Returns none for an empty path.
VfxEntity PlayOnBody(VfxContext& vfx, GameEntity bot, const String& path) {
    const IThirdPersonView& view = *bot.Get<ThirdPersonViewComponent>().view;
    SceneObject* body = view.rootGameObject().FindChild("root"); // the bone by which clips move all of it
    if (!body) body = &view.rootGameObject();
    const VfxEntity effect = VfxEntityFactory(vfx).PlayScalable(path, {}, body, 1 / GetBodyScale(bot));
    if (effect) effect.Add<Kvd::Features::Gameplay::Vfx::Components::SkinnedMeshRendererComponent>(view.bodyRenderer());
    return effect;
}

struct EffectOverTimePresentationRemoveSystem final : ReactiveSystem<GameContext> {
    explicit EffectOverTimePresentationRemoveSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<EffectOverTimeComponent>>().Removed()}), _contexts(contexts) {}

    void React(const std::vector<GameEntity>& characters) override {
        for (const GameEntity character : characters) {
            if (character.Has<EffectOverTimeVFXComponent>()) {
                Delete(_contexts.vfx.Find<EntityIdComponent>(character.Get<EffectOverTimeVFXComponent>().effectId));
                character.Remove<EffectOverTimeVFXComponent>();
            }
            if (character.Has<PassiveHUDVFXIdComponent>()) {
                Delete(_contexts.hUD.Find<EntityIdComponent>(character.Get<PassiveHUDVFXIdComponent>().id));
                character.Remove<PassiveHUDVFXIdComponent>();
            }
        }
    }

private:
    static void Delete(auto entity) {
        if (entity) entity.template Set<ToDeleteComponent>(true);
    }

    Contexts& _contexts;
};
const MatchSystem<EffectOverTimePresentationRemoveSystem> effectOverTimePresentationRemoveSystem;

// Only the first of several effects is shown.
struct EffectOverTimePresentationAddSystem final : ReactiveSystem<GameContext> {
    explicit EffectOverTimePresentationAddSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<EffectOverTimeComponent>>().Added()}), _contexts(contexts) {}

    bool Filter(GameEntity character) override {
        return character.Has<EffectOverTimeComponent>() &&
               !character.Get<EffectOverTimeComponent>().effects.IsEmpty() &&
               !character.Has<EffectOverTimeVFXComponent>() && !character.Has<PassiveHUDVFXIdComponent>();
    }

    void React(const std::vector<GameEntity>& characters) override {
        for (const GameEntity character : characters) {
            const auto look = character.Get<EffectOverTimeComponent>().effects[0].effectOverTimeRef->presentationRef;
            if (look && HasBodyForEffects(character)) {
                ShowOnBot(character, look);
            } else if (look && character.Has<ActiveCharacterComponent>()) {
                const HUDEntity overlay = _contexts.hUD.CreateEntity();
                overlay.Add<PassiveHUDVFXComponent>(look->fpVfx);
                character.Add<PassiveHUDVFXIdComponent>(
                    overlay.Add<EntityIdComponent>(_contexts.hUD.entityIdFactory->Create()).id);
            }
        }
    }

private:
    void ShowOnBot(GameEntity bot, Ref<SizeDependablePresentationRef> look) {
        const VfxEntity effect =
            PlayOnBody(_contexts.vfx, bot, ::Utils::RefUtils::GetVfxPathByCharacterSizeName(*look, BodySizeOf(bot)));
        if (!effect) return;
        effect.Set<Kvd::Features::Gameplay::Vfx::Components::AutoDeleteComponent>(false);
        bot.Add<EffectOverTimeVFXComponent>(effect.Get<EntityIdComponent>().id);
        bot.Replace<VfxScaleComponent>(1.f);
    }

    Contexts& _contexts;
};
const MatchSystem<EffectOverTimePresentationAddSystem> effectOverTimePresentationAddSystem;

// A short burst on a bot each time an effect is applied or renewed.
struct ElementalEffectAppliedPresentationSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _applied) {
            const auto& [look, invokerId, targetId] = event.Get<ElementalEffectAppliedEventComponent>();
            const GameEntity bot = _contexts.game.Find<EntityIdComponent>(targetId);
            if (!look || !HasBodyForEffects(bot)) continue;
            if (const VfxEntity effect = PlayOnBody(_contexts.vfx, bot,
                    ::Utils::RefUtils::GetJustAppliedVfxPathByCharacterSizeName(*look, BodySizeOf(bot))))
                effect.Add<Kvd::Features::Gameplay::Vfx::Components::ElementalFxTransformComponent>(
                    bot.Get<ThirdPersonViewComponent>().view->elementalEffectFXTransform());
        }
    }

private:
    const EventsGroup _applied =
        _contexts.events.GetGroup<AllOf<ElementalEffectAppliedEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<ElementalEffectAppliedPresentationSystem> elementalEffectAppliedPresentationSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
