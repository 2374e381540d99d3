/*
 * Shows the lobby's heroes as models in their slots and keeps them in step with the view model.
 * The outer view decides which hero belongs in which slot and binds, updates or releases the slot
 * accordingly. A bound slot then builds the model, passes animation parameters to it and attaches
 * the equipment. An update replaces only what differs, so a hero who stays in his slot keeps his
 * model. What the outer view remembers between updates lives in one shared binding object.
 */
#include "Screens/Lobby/LandingHeroesView.h"

#include "Animation/Animator.h"
#include "Records/GameConfig.h"
#include "Scene/Instantiate.h"
#include "Screens/Lobby/EquipmentsHelper.h"

namespace Kvd::LandingScreen {

DESCRIBE(LandingHeroSlotView, BASE(Component) FIELDS(_slotId, _slotIdParameter, _heroContainer, _onHeroUpdated))
DESCRIBE(LandingHeroesView, BASE(Component) FIELDS(_foregroundHeroSlot, _backgroundHeroSlots))

Mvvm::BindingHandle LandingHeroSlotView::Bind(
    std::shared_ptr<LandingScreenHeroViewModel> heroViewModel, const Mvvm::BindingContext& context) {
    if (!heroViewModel) throw ArgumentNullException("heroViewModel", "Displayed hero cannot be null");
    // Only the address is kept, so the context has to outlive the binding. The outer view passes
    // one that lives in its shared binding object.
    _bindingContext = &context;
    _heroViewModel = std::move(heroViewModel);
    _versionTracker = Mvvm::VersionTracker(_heroViewModel);

    // The lobby's scene may be closed before the view is unbound.
    const Handle<LandingHeroSlotView> self = this;
    const auto update = [self] {
        if (!self) return;
        self->UpdateHero();
        self->UpdateEquipment();
    };
    Disposable unbind([self] {
        if (!self) return;
        self->_heroViewModel = nullptr;
        self->DestroyHero();
    });
    // The first update runs here, so the model and its equipment exist before the caller gets the
    // handle.
    update();
    return {update, std::move(unbind)};
}

void LandingHeroSlotView::SetHeroAnimationParams(String trigger) {
    // The trigger is stored first, because it may arrive before there is a model; UpdateHero
    // applies it again to each new one.
    _heroAnimatorTrigger = std::move(trigger);
    ApplyAnimationParams();
}

void LandingHeroSlotView::ApplyAnimationParams() const {
    Animator* animator = _hero ? _hero->GetComponent<Animator>() : nullptr;
    if (!animator) return;
    animator->Set(AnimatorName(_slotIdParameter), _slotId);
    if (!_heroAnimatorTrigger.IsNullOrEmpty()) animator->Set(AnimatorName(_heroAnimatorTrigger), true);
}

void LandingHeroSlotView::UpdateHero() {
    // The level is replaced before the heroes are compared, so a newly shown hero starts with his
    // own level and is not measured against his predecessor's.
    const int32_t formerLevel = std::exchange(_level, _heroViewModel->level());
    if (_heroRef == _heroViewModel->heroRef()) {
        Animator* animator = _hero ? _hero->GetComponent<Animator>() : nullptr;
        // Only a rise counts: from level 3 to 4 the hero rejoices, while an equal or lower level
        // changes nothing here.
        if (animator && formerLevel < _level) animator->Set("Rejoice", true);
        return _heroBindingHandle.Update();
    }
    DestroyHero();
    _heroRef = _heroViewModel->heroRef();
    const String& path = _heroRef->visualRef->hubCharacterAsset;
    const Handle<SceneObject> prefab = _bindingContext->Get<Mvvm::IAssetProvider>()->Load<SceneObject>(path);
    if (!prefab) throw KeyNotFoundException("There is no template " + path);
    _hero = &Instantiate(*prefab, _heroContainer.Get());
    ApplyAnimationParams();
    _heroBindingHandle = Mvvm::BindView(*_hero, _heroViewModel, *_bindingContext);
    // Comes after parameters and binding, so listeners get a bound model. Its equipment follows
    // later, in UpdateEquipment.
    _onHeroUpdated.OnNext(_hero);
}

void LandingHeroSlotView::UpdateEquipment() {
    // Without a model the version is not even asked for, so a pending change is not used up.
    if (!_hero || !_versionTracker.Update()) return;
    const List<EquipmentInfo> worn = _heroViewModel->equipment();
    // The items are collected first, because removing entries while walking the map would disturb
    // the loop.
    List<Ref<EquipmentItemRef>> takenOff;
    for (const auto& [item, piece] : _equipmentViewDatas)
        if (std::ranges::count(worn, item, &EquipmentInfo::equipmentItemRef) == 0) takenOff.Add(item);
    for (const Ref<EquipmentItemRef> item : takenOff) _equipmentViewDatas.Remove(item);

    const auto assets = _bindingContext->Get<Mvvm::IAssetProvider>();
    // A piece is recognized by its item. When A and B were worn and now B and C are, A is taken
    // off, B stays as it is and C is loaded.
    for (const EquipmentInfo& info : worn)
        if (!_equipmentViewDatas.Contains(info.equipmentItemRef))
            _equipmentViewDatas.Add(
                info.equipmentItemRef, EquipmentsHelper::LoadAndAttachEquipment(*_hero, info, *assets));
}

// Takes things down in the reverse order of their making: the equipment hangs on the model and the
// binding refers to it, so both go before the object. It does no harm without a hero, as on the
// first update.
void LandingHeroSlotView::DestroyHero() {
    _equipmentViewDatas.Clear();
    _heroBindingHandle.Dispose();
    if (const Handle<SceneObject> hero = std::exchange(_hero, {})) hero->DestroyNow();
    // Forgetting hero and version makes the next update build a model and attach all equipment
    // again, even for the same hero.
    _heroRef = nullptr;
    _versionTracker.Forget();
}

struct LandingHeroesView::Binding {
    std::shared_ptr<LandingBackgroundViewModel> viewModel;
    // Slots keep a pointer to this context, so it must stay at one address while they are bound;
    // the binding is therefore shared and never copied.
    Mvvm::BindingContext childContext;
    Mvvm::VersionTracker backgroundHeroesVersion;
    std::vector<Hero> backgroundHeroes; // by slot; nullptr for an empty one
    Hero prevForegroundHero;
    HeroSlotBindingData foreground;
    std::vector<HeroSlotBindingData> background;
};

void LandingHeroesView::HeroSlotBindingData::Update(
    const LandingHeroSlotView& slot, const Hero& wanted, const Mvvm::BindingContext& context) {
    if (wanted == hero) return bindingHandle.Update();
    // The old binding has to end before the new one begins. Its clean-up destroys whatever model
    // the slot holds, which would otherwise be the new hero's.
    bindingHandle.Dispose();
    hero = wanted;
    if (hero) bindingHandle = Mvvm::BindView(slot.Object(), hero, context);
}

Mvvm::BindingHandle LandingHeroesView::Bind(
    std::shared_ptr<LandingBackgroundViewModel> viewModel, const Mvvm::BindingContext& context) {
    const size_t slots = _backgroundHeroSlots.Count();
    const std::shared_ptr<Binding> binding(new Binding{viewModel, Mvvm::BindingContext(context, viewModel),
        Mvvm::VersionTracker(viewModel->backgroundHeroes), std::vector<Hero>(slots), viewModel->foregroundHero(), {},
        std::vector<HeroSlotBindingData>(slots)});
    OnUpdate(*binding);
    const auto update = [self = Handle<LandingHeroesView>(this), binding] {
        if (self) self->OnUpdate(*binding);
    };
    return {update, Disposable([binding] {
        // The update function shares the binding and may keep it alive, so the slots are released
        // here explicitly.
        binding->foreground = {};
        binding->background.clear();
    })};
}

void LandingHeroesView::SetupAnimations(const LandingScreenVariantRef& settings) const {
    const List<String>& triggers = settings.backgroundHeroAnimatorTriggers;
    // Surplus triggers or slots are ignored: three triggers for two slots set the first two.
    for (int32_t i = 0; i < std::min(triggers.Count(), _backgroundHeroSlots.Count()); i++)
        _backgroundHeroSlots[i]->SetHeroAnimationParams(triggers[i]);
}

void LandingHeroesView::OnUpdate(Binding& binding) const {
    if (binding.backgroundHeroesVersion.Update()) {
        RebuildBackgroundHeroesList(binding);
        // Set after the rebuild, which still needs the hero who was in front before.
        binding.prevForegroundHero = binding.viewModel->foregroundHero();
    }
    binding.foreground.Update(*_foregroundHeroSlot, binding.viewModel->foregroundHero(), binding.childContext);
    for (size_t i = 0; i < binding.background.size(); i++)
        binding.background[i].Update(*_backgroundHeroSlots[i], binding.backgroundHeroes[i], binding.childContext);
}

// Works out the slots anew. With B and C in the slots and A in front, moving B to the front makes
// A and C wait: C keeps his slot and A gets the one that B left. Heroes beyond the number of slots
// are not shown.
void LandingHeroesView::RebuildBackgroundHeroesList(Binding& binding) {
    List<Hero> waiting;
    waiting.AddRange(*binding.viewModel->backgroundHeroes);
    // Takes a hero off the waiting list and tells whether he was on it. Heroes are matched by
    // reference data, so a kept slot retains its old view model and is not bound again.
    const auto take = [&](const Hero& hero) {
        return hero && waiting.RemoveIf([&](const Hero& other) { return other->heroRef() == hero->heroRef(); }) > 0;
    };
    // All staying heroes are settled before gaps are filled; otherwise one who keeps a later slot
    // could also land in an earlier gap.
    for (Hero& hero : binding.backgroundHeroes)
        if (!take(hero)) hero = nullptr;
    for (Hero& hero : binding.backgroundHeroes) {
        if (hero || waiting.IsEmpty()) continue;
        if (take(binding.prevForegroundHero)) {
            hero = binding.prevForegroundHero;
        } else {
            hero = waiting[0];
            waiting.RemoveAt(0);
        }
    }
}

} // namespace Kvd::LandingScreen
