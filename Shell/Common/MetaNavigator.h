#pragma once
#include "Mvvm/Versioned.h"
#include "Shell/Common/UIElementId.h"
#include "Streams/ReactiveProperty.h"

namespace Kvd::Ibo::UI::Meta {

// Marks by which screens, bars, popups and the tutorial share their states without depending on each other. A state
// lasts as long as one of its marks is held.
class MetaNavigator final : public Mvvm::IVersioned {
public:
    MetaNavigator();

    // The tutorial points at an element, or hides it; a screen shows it, or has it selected.
    Disposable HighlightElement(const UIElementId& id) { return Mark(UIMarker::Highlighted, id); }
    Disposable HideElement(const UIElementId& id) { return Mark(UIMarker::Hidden, id); }
    Disposable OnElementVisible(const UIElementId& id) { return Mark(UIMarker::Visible, id); }
    Disposable SelectElement(const UIElementId& id) { return Mark(UIMarker::Selected, id); }
    bool IsElementHighlighted(const UIElementId& id) const { return IsMarked(UIMarker::Highlighted, id); }
    bool IsAnyElementHighlighted() const;
    bool IsElementHidden(const UIElementId& id) const { return IsMarked(UIMarker::Hidden, id); }
    bool IsElementVisible(const UIElementId& id) const { return IsMarked(UIMarker::Visible, id); }
    bool IsElementSelected(const UIElementId& id) const { return IsMarked(UIMarker::Selected, id); }

    // A run is started from its loading screen until its result is closed. A window over its match pauses it.
    Disposable SetGameplayStarted() { return Mark(UIMarker::GameplayStarted); }
    Disposable SetGameplayPaused() { return Mark(UIMarker::GameplayPaused); }
    bool isGameplayStarted() const { return IsMarked(UIMarker::GameplayStarted); }
    bool isGameplayPaused() const { return IsMarked(UIMarker::GameplayPaused); }
    bool isGameplayStartedAndNotPaused() const { return isGameplayStarted() && !isGameplayPaused(); }

    Disposable SetOfferPopupShown() { return Mark(UIMarker::OfferPopupShown); }
    Disposable SetSubscriptionPopupShown() { return Mark(UIMarker::SubscriptionPopupShown); }
    bool isOfferPopupShown() const { return IsMarked(UIMarker::OfferPopupShown); }
    bool isSubscriptionPopupShown() const { return IsMarked(UIMarker::SubscriptionPopupShown); }

    // Changes with each mark that comes or goes.
    int32_t version() const override { return _marks->version; }
    // Emits at the end of a frame in which a mark came or went, and at once to a new subscriber.
    const Observable<>& changed() const { return _changed; }

    // How often the player was led somewhere else instead of into a match.
    int32_t redirectsBeforeGameplay = 0;
    const Subject<> toggleMetaCheatsVisibility;

private:
    enum class UIMarker {
        Highlighted,
        Visible,
        Selected,
        Hidden,
        GameplayStarted,
        GameplayPaused,
        OfferPopupShown,
        SubscriptionPopupShown,
    };
    struct Marked {
        UIMarker marker;
        UIElementId id;

        friend bool operator==(const Marked&, const Marked&) = default;
        uint32_t Hash() const { return HashCombine(static_cast<uint32_t>(marker), id.Hash()); }
    };
    // Outlives the navigator as long as there are marks.
    struct Marks {
        Map<Marked, int32_t> counts;
        int32_t version = 0;
    };

    Disposable Mark(UIMarker marker, const UIElementId& id = {});
    bool IsMarked(UIMarker marker, const UIElementId& id = {}) const;

    std::shared_ptr<Marks> _marks = std::make_shared<Marks>();
    ReactiveProperty<int32_t> _published;
    Observable<> _changed;
    Disposable _frames;
};

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::MetaNavigator;
