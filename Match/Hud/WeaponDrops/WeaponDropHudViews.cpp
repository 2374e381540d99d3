#include "Bindings/ViewBinder.h"
#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Core/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/BindViewSystem.h"
#include "Core/Views/LinkedView.h"
#include "Hero/Controls/Controls.h"
#include "Hud/WeaponDrops/WeaponDropViewModel.h"
#include "Localization/Localization.h"
#include "Types/Describe.h"
#include "Ui/Label.h"

// The buttons and the card that offer the hero a weapon on the ground, or a VIP chest.
namespace Gameplay {

// Binds its object to the highlighted weapon drop.
struct WeaponDropHudView : LinkedView<GameEntity> {
    void Draw() override {
        GameContext& game = contexts().game;
        const GameEntity drop = GetHighlightedWeaponDrop(game);
        if (!drop) return;
        const Shown shown = {drop, GetCurrentWeapon(game, entity()), GetWeaponRefInEquipTargetWeaponSlot(game),
            NeedsSubscription(contexts().singleton, GetDroppedWeaponData(drop))};
        if (std::exchange(_shown, shown) != shown) {
            _binding.Dispose();
            _binding = Kvd::Mvvm::UpdateEveryFrame(
                Kvd::Mvvm::BindView(Object(), std::make_shared<WeaponDropViewModel>(contexts(), drop),
                    *contexts().singleton.services().Resolve<Kvd::Mvvm::BindingContext>()));
        }
    }

    void Deactivate() override {
        _binding.Dispose();
        _shown = {};
    }

private:
    struct Shown {
        GameEntity drop, inHand;
        Ref<WeaponRef> replaced;
        bool needsSubscription = false;

        friend bool operator==(const Shown&, const Shown&) = default;
    };

    Shown _shown;
    Disposable _binding;
};
DESCRIBED(WeaponDropHudView)
DESCRIBE(WeaponDropHudView, BASE(Component))

// The interaction key takes the weapon too.
struct WeaponDropTakeButtonView final : WeaponDropHudView {
    void Draw() override {
        WeaponDropHudView::Draw();
        const GameEntity drop = GetHighlightedWeaponDrop(contexts().game);
        if (drop && Controls::TakePress(Controls::Interact)) TryToTakeWeaponDrop(contexts(), drop);
    }
};
DESCRIBE(WeaponDropTakeButtonView, BASE(WeaponDropHudView))

struct WeaponDropButtonView final : WeaponDropHudView {};
DESCRIBE(WeaponDropButtonView, BASE(WeaponDropHudView))

struct WeaponDropTooltipStatsView final : WeaponDropHudView {};
DESCRIBE(WeaponDropTooltipStatsView, BASE(WeaponDropHudView))

struct OpenVIPChestButtonView final : LinkedView<GameEntity> {
    void Activate() override {
        // It has no view model, which bindings of texts need.
        label->text(contexts().singleton.services().Resolve<ILocalization>()->GetStringSafe(
            LocalizedStringId("LID_DROP_FOR_SUBSCRIBERS")));
    }
    void Draw() override {
        if (Controls::TakePress(Controls::Interact))
            CreateEvent<ShowVIPChestSubscriptionDialogEventComponent>(contexts().events);
    }

    Handle<Label> label;
};
DESCRIBED(OpenVIPChestButtonView)
DESCRIBE(OpenVIPChestButtonView, BASE(Component) FIELDS(label))

namespace {

// Shows a template below one of the HUD's roots while an entity has the flag.
template<class Flag, class Root> class BindOfferViewSystem : public BindViewSystem<GameContext> {
protected:
    BindOfferViewSystem(Contexts& contexts, String GameplayCommonRef::* path)
        : BindViewSystem(contexts, contexts.game.GetGroup<AllOf<Flag>>()), _contexts(contexts), _path(path) {}

    bool IsVisible(GameEntity entity) override { return entity.Has<Flag>(); }
    const GameplayCommonRef& Common() const { return *_contexts.singleton.services().gameplayCommonRef; }

    Contexts& _contexts;

private:
    Async<Handle<SceneObject>> FindPrefab(GameEntity, CancellationToken) final {
        return FindTemplate(FindParent() ? Common().*_path : String());
    }
    Handle<SceneObject> FindParent() final {
        const HUDEntity hud = _contexts.hUD.template GetUniqueEntity<HUDComponent>();
        return hud.Has<Root>() ? hud.Get<Root>().root : nullptr;
    }

    String GameplayCommonRef::* const _path;
};

struct BindWeaponDropTakeButtonViewSystem final
    : BindOfferViewSystem<HighlightedWeaponDropComponent, TakeContainerRootComponent> {
    explicit BindWeaponDropTakeButtonViewSystem(Contexts& contexts)
        : BindOfferViewSystem(contexts, &GameplayCommonRef::weaponDropTakeButtonPath) {}
};
const MatchSystem<BindWeaponDropTakeButtonViewSystem> bindWeaponDropTakeButtonViewSystem;

struct BindWeaponDropCenterButtonViewSystem final
    : BindOfferViewSystem<HighlightedWeaponDropComponent, WeaponDropCenterButtonContainerRootComponent> {
    explicit BindWeaponDropCenterButtonViewSystem(Contexts& contexts)
        : BindOfferViewSystem(contexts, &GameplayCommonRef::weaponDropCenterButtonPath) {}

    bool IsVisible(GameEntity hero) override {
        return BindOfferViewSystem::IsVisible(hero) && Common().weaponDropUseClickOnWeapon;
    }
};
const MatchSystem<BindWeaponDropCenterButtonViewSystem> bindWeaponDropCenterButtonViewSystem;

// The comparison waits for the end of the fight, and for a weapon that the drop would replace.
struct BindWeaponDropTooltipViewSystem final
    : BindOfferViewSystem<HighlightedWeaponDropComponent, WeaponDropTooltipRootComponent> {
    explicit BindWeaponDropTooltipViewSystem(Contexts& contexts)
        : BindOfferViewSystem(contexts, &GameplayCommonRef::weaponDropTooltipStatsPath) {}

    bool IsVisible(GameEntity hero) override {
        return BindOfferViewSystem::IsVisible(hero) && IsScenarioCompleteOrReadyToComplete(_contexts.singleton) &&
               GetWeaponRefInEquipTargetWeaponSlot(_contexts.game);
    }
};
const MatchSystem<BindWeaponDropTooltipViewSystem> bindWeaponDropTooltipViewSystem;

struct BindVIPChestButtonViewSystem final
    : BindOfferViewSystem<CurrentInteractiveObjectComponent, TakeContainerRootComponent> {
    explicit BindVIPChestButtonViewSystem(Contexts& contexts)
        : BindOfferViewSystem(contexts, &GameplayCommonRef::openVIPChestButtonPath) {}

    bool IsVisible(GameEntity object) override {
        return BindOfferViewSystem::IsVisible(object) && object.Get<InteractiveObjectComponent>().isVIP &&
               GetSubscriptionState(_contexts.singleton) == ISubscriptionInteractor::State::NotActive;
    }
};
const MatchSystem<BindVIPChestButtonViewSystem> bindVIPChestButtonViewSystem;

} // namespace
} // namespace Gameplay
