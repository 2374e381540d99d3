#pragma once
#include "Bindings/IAssetProvider.h"
#include "Bindings/ViewBinder.h"
#include "Records/Interface.h"
#include "Scene/Event.h"
#include "Screens/Lobby/LandingScreenViewModel.h"

namespace Kvd::LandingScreen {

// A place in the lobby. It holds the model of one hero, with the equipment that he wears. He rejoices when
// he has been trained.
class LandingHeroSlotView final : public Component, public Mvvm::IBindable<LandingScreenHeroViewModel> {
public:
    int32_t _slotId = 0; // tells the hero's animator where he stands
    String _slotIdParameter = "SlotId";
    Handle<SceneObject> _heroContainer;
    Event<Handle<SceneObject>> _onHeroUpdated; // raised with each new model

    // Throws without a hero.
    Mvvm::BindingHandle Bind(
        std::shared_ptr<LandingScreenHeroViewModel> heroViewModel, const Mvvm::BindingContext& context) override;
    // Sets a trigger of this and of each later hero's animator.
    void SetHeroAnimationParams(String trigger);

private:
    void UpdateHero();
    void UpdateEquipment();
    void DestroyHero();
    void ApplyAnimationParams() const;

    std::shared_ptr<LandingScreenHeroViewModel> _heroViewModel;
    const Mvvm::BindingContext* _bindingContext = nullptr;
    Mvvm::VersionTracker _versionTracker;
    Ref<HeroRef> _heroRef;
    int32_t _level = 0;
    Handle<SceneObject> _hero;
    Mvvm::BindingHandle _heroBindingHandle;
    Map<Ref<EquipmentItemRef>, Disposable> _equipmentViewDatas;
    String _heroAnimatorTrigger;
};
DESCRIBED(LandingHeroSlotView)

// Puts the heroes into their slots. A hero keeps his slot, and the one who leaves the front takes the slot that the
// new front hero has left.
class LandingHeroesView final : public Component {
public:
    Handle<LandingHeroSlotView> _foregroundHeroSlot;
    List<Handle<LandingHeroSlotView>> _backgroundHeroSlots;

    Mvvm::BindingHandle Bind(
        std::shared_ptr<LandingBackgroundViewModel> viewModel, const Mvvm::BindingContext& context);
    void SetupAnimations(const LandingScreenVariantRef& settings) const;

private:
    using Hero = std::shared_ptr<LandingScreenHeroViewModel>;

    struct HeroSlotBindingData {
        // Binds another hero, updates the same one, or cleans up without one.
        void Update(const LandingHeroSlotView& slot, const Hero& wanted, const Mvvm::BindingContext& context);

        Hero hero;
        Mvvm::BindingHandle bindingHandle;
    };
    // What exists while the view is bound.
    struct Binding;

    static void RebuildBackgroundHeroesList(Binding& binding);
    void OnUpdate(Binding& binding) const;
};
DESCRIBED(LandingHeroesView)

} // namespace Kvd::LandingScreen
