#pragma once
#include "Scene/Application.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Meta {

// Returns whether a window may open by itself: the player looks at a main page, with nothing open over it, and follows
// no lesson.
inline bool IsPlayerIdle(const Root::IRootViewModel& root, const MetaNavigator& navigator) {
    return Application::Get().focused.value() && !navigator.isGameplayStarted() &&
           !navigator.IsAnyElementHighlighted() &&
           root.GetDialogsCount(DialogsStack::common) > 0 && // or the lobby is loading
           !Root::RootViewModelExtensions::IsAnyDialogExistsExcept(
               root, {DialogsStack::common, DialogsStack::topbar, DialogsStack::bottomBar});
}

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::IsPlayerIdle;
