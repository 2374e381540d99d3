#include "Shell/Dialogs/DialogsStack.h"

#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::UI::Root {

DESCRIBE(DialogStackOptions, VALUES(Unknown, ShowOnlyOneDialogInLayer, HideBackgroundStacks))
DESCRIBE(IDialogsStack)

using enum DialogsLayer;
using enum DialogStackOptions;

constinit const DialogsStack DialogsStack::common{underBottomBar, 0};
constinit const DialogsStack DialogsStack::bottomBar{DialogsLayer::bottomBar, 0};
constinit const DialogsStack DialogsStack::weaponUnlocks{DialogsLayer::bottomBar, 0, ShowOnlyOneDialogInLayer};
constinit const DialogsStack DialogsStack::dialogsWithTopBar{overBottomBar, 1};
constinit const DialogsStack DialogsStack::windowsWithTopBar{overBottomBar, 1, HideBackgroundStacks};
constinit const DialogsStack DialogsStack::topbar{topBar, 0};
constinit const DialogsStack DialogsStack::tutorialLowPriority{overTopBar, 0};
constinit const DialogsStack DialogsStack::dialogs{overTopBar, 1};
constinit const DialogsStack DialogsStack::pauseDialogs{overTopBar, 1, ShowOnlyOneDialogInLayer};
constinit const DialogsStack DialogsStack::offer{overTopBar, 2, ShowOnlyOneDialogInLayer};
constinit const DialogsStack DialogsStack::rateme{overTopBar, 3, ShowOnlyOneDialogInLayer};
constinit const DialogsStack DialogsStack::featureUnlocked{overTopBar, 4, ShowOnlyOneDialogInLayer};
constinit const DialogsStack DialogsStack::tutorialHightPriority{overTopBar, 5};
constinit const DialogsStack DialogsStack::regionUnlocked{overTopBar, 6, ShowOnlyOneDialogInLayer};
constinit const DialogsStack DialogsStack::levelUpFanfare{overTopBar, 7, ShowOnlyOneDialogInLayer};
constinit const DialogsStack DialogsStack::rewardsFanfare{overTopBar, 8, HideBackgroundStacks};
constinit const DialogsStack DialogsStack::screenLocker{overTopBar, 99, ShowOnlyOneDialogInLayer};
constinit const DialogsStack DialogsStack::tutorialOverScreenLocker{overTopBar, 100};
constinit const DialogsStack DialogsStack::pendingPurchase{loading, 0};
constinit const DialogsStack DialogsStack::loadingScreen{loading, 1};

String ToText(const DialogsStack& stack) {
    return Format("Layer:{0}; Priority:{1}; Single:{2}", int32_t(stack.layer), stack.priority,
        TypeOf<DialogStackOptions>().NameOf(int64_t(stack.restrictions)));
}

} // namespace Kvd::Ibo::UI::Root
