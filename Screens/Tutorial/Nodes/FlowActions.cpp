/*
 * Gives behaviour trees the steps that drive a lesson: finishing and logging tutorial steps,
 * returning a fixed result, and showing, blocking or filtering dialogs. Instant actions do their
 * work in one Run, whose result is the outcome. Holding actions return from Acquire a Disposable
 * that undoes their effect. DialogAction builds on these with a flag that the dialog's closing
 * clears and the update reads.
 */
#include "Screens/Tutorial/Nodes/TutorialTasks.h"

namespace Kvd::Tutorial::BehaviourTree {

namespace {

enum class ExecuteResult : int32_t { Failure, Success };
DESCRIBE(ExecuteResult, VALUES(Failure, Success))

struct BtTutorialCompleteNode final : InstantAction {
    EntityRefId tutorialName;

    bool Run() override {
        game().tutorialModel->FinishMetaStep(Record<TutorialMetaStepRef>(tutorialName));
        return true;
    }
};
DESCRIBE(BtTutorialCompleteNode, BASE(ActionTask) FIELDS(tutorialName))

struct BtTutorialConstResult final : InstantAction {
    // Fails unless the tree sets it otherwise, while the analytics action below succeeds by
    // default.
    ExecuteResult executeResult = ExecuteResult::Failure;

    bool Run() override { return executeResult == ExecuteResult::Success; }
};
DESCRIBE(BtTutorialConstResult, BASE(ActionTask) FIELDS(executeResult))

struct BtTutorialLogAnalytics final : InstantAction {
    ExecuteResult executeResult = ExecuteResult::Success;
    String tutorial, stepId;

    bool Run() override {
        game().analytics->LogTutorialEvent(tutorial, stepId);
        // The outcome is the one set in the tree and says nothing about the logging.
        return executeResult == ExecuteResult::Success;
    }
};
DESCRIBE(BtTutorialLogAnalytics, BASE(ActionTask) FIELDS(executeResult, tutorial, stepId))

// Not used by the game.
struct BtTutorialShowStoreProduct final : InstantAction {
    std::optional<StoreProductId> cachedStoreProductId;

    bool Run() override {
        // A missing product is treated as an error in the tree and not as an ordinary failure, so
        // it throws instead of returning false.
        if (!cachedStoreProductId) Throw("cachedStoreProductId has no value");
        (*game().showStoreProduct)(*cachedStoreProductId, false, {}).Detach();
        return true;
    }
};
DESCRIBE(BtTutorialShowStoreProduct, BASE(ActionTask) FIELDS(cachedStoreProductId))

// Not used by the game.
struct BtTutorialDisableBackButton final : HoldingAction {
    Disposable Acquire() override { return game().backButtonHandler->DisableBackButton(); }
};
DESCRIBE(BtTutorialDisableBackButton, BASE(ActionTask))

// Hides every open dialog whose class is not exactly one of these. Not used by the game.
struct BtTutorialSetAllowedTutorialDialogs final : HoldingAction {
    struct DialogsFilter final : Ibo::UI::Root::IRootDialogsFilter {
        bool CanShow(const Ibo::UI::IDialogsStack& dialog) override {
            // A null list lets every dialog show, while an empty one lets none.
            return dialogTypes == nullptr || dialogTypes.Contains(TypeOf(dialog).name);
        }

        List<String> dialogTypes;
    };

    List<String> dialogTypes = {"MetaScreenLockerViewModel", "MetaTutorialMessageViewModel", "TopBarWindowViewModel",
        "BottomBarWindowViewModel", "LandingScreenContentViewModel"};

    Disposable Acquire() override {
        const auto filter = std::make_shared<DialogsFilter>();
        // The filter gets its own list, so later changes to the action's field don't reach it.
        filter->dialogTypes = dialogTypes.Clone();
        game().rootViewModel->SetDialogsFilter(filter);
        // Captures the root view model and not the action, so the reset doesn't depend on the
        // action still being there.
        return Disposable([root = game().rootViewModel] { root->ResetDialogsFilter(); });
    }
};
DESCRIBE(BtTutorialSetAllowedTutorialDialogs, BASE(ActionTask) FIELDS(dialogTypes))

// Shows a dialog, and succeeds when that has closed.
class DialogAction : public HoldingAction {
    // An implementation must see to it that onClosed is called when the dialog closes, or the
    // action never ends by itself.
    virtual Disposable Show(std::function<void()> onClosed) = 0;

    Disposable Acquire() final {
        // Set before Show, which may call onClosed at once. In the other order the flag would go
        // back to true after the closing, and the action would wait forever.
        _isDialogActive = true;
        return Show([this] { _isDialogActive = false; });
    }
    // The callback only clears the flag; the action ends here, within the tree's own update.
    void OnUpdate() final {
        if (!_isDialogActive) EndAction(true);
    }

    bool _isDialogActive = false;
};

// Not used by the game.
struct BtTutorialLockScreen final : DialogAction {
    bool fadeEnabled = false, isBackgroundBlured = false;

    Disposable Show(std::function<void()> onClosed) override {
        return game().showMetaTutorialLockScreen->ShowMetaScreenLocker(
            fadeEnabled, isBackgroundBlured, std::move(onClosed));
    }
};
DESCRIBE(BtTutorialLockScreen, BASE(ActionTask) FIELDS(fadeEnabled, isBackgroundBlured))

struct BtTutorialShowTutorialDialog final : DialogAction {
    EntityRefId tutorialDialogRef;
    UI::MetaTutorialMessagePriority priority{};

    Disposable Show(std::function<void()> onClosed) override {
        // Set as soon as the message is requested, whether or not the player closes it later.
        agent().hasTaught = true;
        return game().showTutorialMessage->ShowTutorialMessage(
            Record<TutorialDialogRef>(tutorialDialogRef), priority, [onClosed, agent = Handle(&agent())] {
            // Clears the flag first, so that the forced tick finds the dialog closed and can end
            // the action now instead of at the next regular update.
            onClosed();
            agent->ForceTick(); // before a window that waits for an idle player can open
        });
    }
};
DESCRIBE(BtTutorialShowTutorialDialog, BASE(ActionTask) FIELDS(tutorialDialogRef, priority))

} // namespace

} // namespace Kvd::Tutorial::BehaviourTree
