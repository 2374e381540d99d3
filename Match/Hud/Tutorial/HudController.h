#pragma once
#include "Streams/BehaviorSubject.h"
#include "Streams/CompositeDisposable.h"
#include "Streams/ReactiveProperty.h"
#include "Streams/Subject.h"
#include "Types/Map.h"

// A model through which tutorial code hides and highlights groups of HUD elements, and which HUD views observe.
namespace Kvd::Ibo::UI::Game {

enum class TutorialHudElements : int32_t {
    None = 0,
    Summon = 1,
    Coins = 2,
    Powerups = 4,
    Settings = 8,
    Ability = 16,
    Conditions = 32,
    CustomerCount = 64,
    EnchantCharges = 128,
};
constexpr TutorialHudElements operator|(TutorialHudElements a, TutorialHudElements b) {
    return TutorialHudElements(int32_t(a) | int32_t(b));
}

// Not used by the game.
struct IHudController {
    virtual ~IHudController() = default;

    virtual void SetElementsHidden(TutorialHudElements elements, bool hidden) = 0;
    virtual void SetElementsHighlighted(TutorialHudElements elements, bool value) = 0;
    // Throws: the HUD can't highlight units.
    virtual void HighlightUnits(std::span<const int32_t> unitIds) = 0;
    virtual void SetTutorialMessagePrefab(const String& name) = 0;
    virtual void SetDebugInfoEnabled(bool isEnabled) = 0;
};

struct IHudModel {
    virtual ~IHudModel() = default;

    virtual Observable<TutorialHudElements> hiddenElements() const = 0;
    virtual Observable<TutorialHudElements> highlightedElements() const = 0;
    virtual const String& tutorialMessagePrefab() const = 0;
    virtual Observable<bool> debugInfoEnabled() const = 0;
    // A new subscriber is notified at once.
    virtual Observable<> changed() const = 0;
    virtual int32_t GetCoinsInHold(int32_t playerIndex) const = 0;
    virtual bool isTimeFreezed() const = 0;
    // Time counts as frozen until every result is disposed.
    virtual Disposable FreezeTime() = 0;
};

// Not used by the game.
struct IHudCallbacks {
    virtual ~IHudCallbacks() = default;
    virtual const Subject<>& onTapToContinuePressed() const = 0;
};

// Not used by the game.
class HudController final : public IHudController, public IHudModel, public IHudCallbacks {
public:
    // Highlights nothing while `dialogExists` is true.
    explicit HudController(const Observable<bool>& dialogExists);

    void SetElementsHidden(TutorialHudElements elements, bool hidden) override;
    void SetElementsHighlighted(TutorialHudElements elements, bool value) override;
    void HighlightUnits(std::span<const int32_t> unitIds) override;
    void SetTutorialMessagePrefab(const String& name) override;
    void SetDebugInfoEnabled(bool isEnabled) override { _debugInfoEnabled.value(isEnabled); }

    Observable<TutorialHudElements> hiddenElements() const override { return _hiddenElements; }
    Observable<TutorialHudElements> highlightedElements() const override { return _highlightedElements; }
    const String& tutorialMessagePrefab() const override { return _messagePrefab; }
    Observable<bool> debugInfoEnabled() const override { return _debugInfoEnabled; }
    Observable<> changed() const override { return _changed; }
    int32_t GetCoinsInHold(int32_t playerIndex) const override;
    bool isTimeFreezed() const override { return *_freeTimeCounter > 0; }
    Disposable FreezeTime() override;

    const Subject<>& onTapToContinuePressed() const override { return _onTapToContinuePressed; }

private:
    const ReactiveProperty<TutorialHudElements> _hiddenElements{TutorialHudElements::None},
        _highlightedElements{TutorialHudElements::None};
    std::optional<TutorialHudElements> _highlightedBeforeDialog;
    String _messagePrefab = "";
    const ReactiveProperty<bool> _debugInfoEnabled{false};
    Map<int32_t, int32_t> _coinsInHold;
    const BehaviorSubject<> _changed{Unit()};
    const Subject<> _onTapToContinuePressed;
    const std::shared_ptr<int32_t> _freeTimeCounter = std::make_shared<int32_t>(0);
    Disposable _dialogs;
};

namespace HUDModelExtensions {

// Emits whether all of the elements are highlighted.
Observable<bool> ObserveElementsHighlighted(const IHudModel& model, TutorialHudElements elements);
// Emits whether none of the elements is hidden.
Observable<bool> ObserveElementsVisible(const IHudModel& model, TutorialHudElements elements);

} // namespace HUDModelExtensions
} // namespace Kvd::Ibo::UI::Game
