#pragma once
#include "Types/Type.h"

namespace Kvd::Ibo::UI::Root {

// Where a dialog lies among the bars of the screens between matches; the last one lies above all others.
enum class DialogsLayer : int32_t { underBottomBar, bottomBar, overBottomBar, topBar, overTopBar, loading };

// What an open dialog hides, once it has faded in.
enum class DialogStackOptions : int32_t {
    Unknown = 0,
    ShowOnlyOneDialogInLayer = 2, // all others of its layer, while it is the topmost there
    HideBackgroundStacks = 4,     // everything below it
};
DESCRIBED(DialogStackOptions)

// The place of a dialog among all others. Those with the same place lie in the order in which they were shown.
struct DialogsStack {
    DialogsLayer layer;
    int32_t priority; // within the layer, higher ones above
    DialogStackOptions restrictions = DialogStackOptions::Unknown;

    bool Has(DialogStackOptions option) const { return int32_t(restrictions) & int32_t(option); }

    // Compares two places: the result is below zero when this one lies below the other. Two stacks in the same place
    // need not be equal.
    int32_t CompareTo(const DialogsStack& other) const {
        return layer != other.layer ? int32_t(layer) - int32_t(other.layer) : priority - other.priority;
    }
    friend bool operator==(const DialogsStack&, const DialogsStack&) = default;

    // All that there are, from below to above.
    static const DialogsStack common, bottomBar, weaponUnlocks, dialogsWithTopBar, windowsWithTopBar, topbar,
        tutorialLowPriority, dialogs, pauseDialogs, offer, rateme, featureUnlocked, tutorialHightPriority,
        regionUnlocked, levelUpFanfare, rewardsFanfare, screenLocker, tutorialOverScreenLocker, pendingPurchase,
        loadingScreen;
};
String ToText(const DialogsStack& stack);

// Whatever can be shown over the screens; it always lies in the same stack.
struct IDialogsStack {
    virtual ~IDialogsStack() = default;
    virtual DialogsStack dialogsStack() const = 0;
};
DESCRIBED(IDialogsStack)

} // namespace Kvd::Ibo::UI::Root
