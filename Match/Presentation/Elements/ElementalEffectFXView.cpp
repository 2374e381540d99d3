#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/Views/IThirdPersonView.h"
#include "Core/Views/SmallViews.h"
#include "Presentation/Deaths/FigureEffects.h"
#include "Presentation/Vfx/BindEffectViewSystem.h"
#include "Presentation/Vfx/ParticleShapeScales.h"
#include "RecordHelpers/RefUtils.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Elemental::Runtime::Presentation {

// Shows that a bot is stunned or slowed: particles that fit its body, and follow it until the last one has died.
class ElementalEffectFXView final : public LinkedView<GameEntity>, public Game::View::IDeactivateAsyncView {
public:
    List<Handle<ParticleSystem>> scaleParticleSystemsShape;
    Color tint{1, 1, 1, 0}; // of the body, as far as the alpha says

private:
    void Awake() override { _defaultScales.Record(scaleParticleSystemsShape); }
    void Activate() override {
        const IThirdPersonView& view = *entity().Get<ThirdPersonViewComponent>().view;
        _elementalEffectFXTransform =
            view.elementalEffectFXTransform() ? view.elementalEffectFXTransform() : &view.rootGameObject();
        _defaultScales.Apply(_elementalEffectFXTransform->transform.localScale());
        _body = &view.rootGameObject();
    }

    // Called in every frame, as another tinted effect on the same body clears the tint when it ends. A figure that has
    // a tint of its own keeps it.
    void TintBody() const {
        if (!_body || tint.a == 0) return;
        ::Gameplay::VFXs::ForEachFigure(*_body, [&](Figure& figure) {
            if (figure.tint.a == 0) figure.tint = tint;
        });
    }

    void ClearTint() {
        if (_body && tint.a > 0)
            ::Gameplay::VFXs::ForEachFigure(*_body, [](Figure& figure) { figure.tint = {1, 1, 1, 0}; });
        _body = nullptr;
    }

    void Deactivate() override { ClearTint(); }
    void Draw() override {
        TintBody();
        if (!_elementalEffectFXTransform) return;
        Object().transform.position(_elementalEffectFXTransform->transform.position());
        Object().transform.rotation(_elementalEffectFXTransform->transform.rotation());
    }
    Async<> DeactivateAsync() override {
        ClearTint();
        const Handle stop = Object().GetComponent<Kvd::Gameplay::View::StopParticleEffectOnDeactivateView>();
        while (hasContexts() && stop && stop->isPlaying()) {
            Draw();
            co_await Application::Get().NextFrame();
        }
        _elementalEffectFXTransform = nullptr;
    }

    Handle<SceneObject> _elementalEffectFXTransform, _body;
    ::Gameplay::VFXs::ParticleShapeScales _defaultScales;
};
DESCRIBED(ElementalEffectFXView)
DESCRIBE(ElementalEffectFXView, BASE(Component) FIELDS(scaleParticleSystemsShape, tint))

namespace {

template<class Status> struct BindStatusViewSystem : BindEffectViewSystem<GameContext> {
    explicit BindStatusViewSystem(Contexts& contexts)
        : BindEffectViewSystem(
              contexts, contexts.game.GetGroup<AllOf<Status, BotComponent, ThirdPersonViewComponent>>()) {}

    String FindPath(GameEntity bot) override {
        const Ref<ElementalEffectVisualRef> visual =
            bot.Has<Status>() ? bot.Get<Status>().elementalEffectVisualRef : nullptr;
        if (!visual) return {};
        return ::Utils::RefUtils::GetVfxPathByCharacterSizeName(
            *visual, bot.Get<BotComponent>().config->botAssemblyRef->sizeType);
    }
    bool IsVisible(GameEntity bot) override { return bot.Has<Status>() && !bot.Has<DeadComponent>(); }
};

struct BindStunViewSystem final : BindStatusViewSystem<StunnedComponent> {
    using BindStatusViewSystem::BindStatusViewSystem;
};
const MatchSystem<BindStunViewSystem> bindStunViewSystem;

struct BindSlowdownViewSystem final : BindStatusViewSystem<SlowdownComponent> {
    using BindStatusViewSystem::BindStatusViewSystem;
};
const MatchSystem<BindSlowdownViewSystem> bindSlowdownViewSystem;

// Shows the effect that a component of a living bot names.
template<class Mark> struct BindBotMarkViewSystem : BindEffectViewSystem<GameContext> {
    explicit BindBotMarkViewSystem(Contexts& contexts)
        : BindEffectViewSystem(contexts, contexts.game.GetGroup<AllOf<Mark, ThirdPersonViewComponent>>()) {}

    String FindPath(GameEntity bot) override { return bot.Has<Mark>() ? bot.Get<Mark>().fxName : String(); }
    bool IsVisible(GameEntity bot) override { return bot.Has<Mark>() && !bot.Has<DeadComponent>(); }
};

struct BindBuffedBotViewSystem final : BindBotMarkViewSystem<BuffedBotComponent> {
    using BindBotMarkViewSystem::BindBotMarkViewSystem;
};
const MatchSystem<BindBuffedBotViewSystem> bindBuffedBotViewSystem;

struct BindBufferBotViewSystem final : BindBotMarkViewSystem<BufferBotTargetingComponent> {
    using BindBotMarkViewSystem::BindBotMarkViewSystem;
};
const MatchSystem<BindBufferBotViewSystem> bindBufferBotViewSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Elemental::Runtime::Presentation
