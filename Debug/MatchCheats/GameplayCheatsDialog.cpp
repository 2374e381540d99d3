#include "MatchCheats/GameplayCheatsDialog.h"

#include "Overlays/OnScreenLog.h"
#include "Overlays/Overlays.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay::Cheats::GameplayCheatsDialog {

DESCRIBE(GameplayCheatsDialog,
    PROPERTIES(isShown, menuTitle, content, dockedContentRight, dockedContentLeft, popup, canGoBack, canPageLeft)
        PROPERTIES(canPageRight, isDocking, changeStateButtonText) ACTIONS(OnBack, GoToMenuRoot, PageLeft, PageRight)
            ACTIONS(OnChangeTreeMenuState, OnCloseDialog, ClearDocked, ChangeLogVisibility, Find))

std::shared_ptr<MethodItem> GameplayCheatsDialog::AddMethodItem(
    String label, const String& folderId, std::function<void()> onClick) {
    return AddItem(folderId, std::make_shared<MethodItem>(label, [=, this] {
        try {
            onClick();
        } catch (const Exception& error) {
            isShown = true;
            ShowGenericMsgBoxDialog(label, error.Message(), {{"OK"}});
        }
    }));
}

std::shared_ptr<StringItem> GameplayCheatsDialog::AddStringItem(String text, String label, const String& folderId) {
    return AddItem(folderId, std::make_shared<StringItem>(std::move(label), std::move(text)));
}

std::shared_ptr<BoolItem> GameplayCheatsDialog::AddToggleItem(
    String label, const String& folderId, std::function<bool()> read, std::function<void(bool)> write) {
    return AddItem(folderId, std::make_shared<BoolItem>(std::move(label), std::move(read), std::move(write)));
}

std::shared_ptr<NumberItem> GameplayCheatsDialog::AddNumberItem(String label, const String& folderId, double min,
    double max, bool isWhole, std::function<double()> read, std::function<void(double)> write) {
    const auto item = std::make_shared<NumberItem>(std::move(label), std::move(read), std::move(write));
    item->min = min;
    item->max = max;
    item->isWhole = isWhole;
    return AddItem(folderId, item);
}

GameplayCheatsDialog::Popup GameplayCheatsDialog::ShowStringRequestDialog(
    String title, String text, std::function<void(String)> onOk, std::function<void()> onCancel) {
    ShowGenericMsgBoxDialog(std::move(title), "", {{"Cancel", std::move(onCancel)}, {"OK"}});
    _popup->buttons.Last()->action = [onOk = std::move(onOk), popup = _popup.get()] { onOk(popup->fieldValue); };
    _popup->hasField = true;
    _popup->fieldValue = text.IsNull() ? "" : text;
    return _popup;
}

GameplayCheatsDialog::Popup GameplayCheatsDialog::ShowGenericMsgBoxDialog(
    String title, String msg, const std::vector<Dialogs::CheatPopup::Button>& buttons) {
    return _popup = std::make_shared<Dialogs::CheatPopup>(std::move(title), std::move(msg), buttons);
}

GameplayCheatsDialog::Items GameplayCheatsDialog::FindUndocked() const {
    Items items;
    for (const auto& item : menuTree.currentFolder().childs)
        if (!item->isDocked()) items.Add(item);
    return items;
}

const GameplayCheatsDialog::Items& GameplayCheatsDialog::content() const {
    _content.Clear();
    const Items all = isShown ? FindUndocked() : Items();
    for (int32_t i = CurrentPage() * RowsPerPage; i < all.Count() && _content.Count() < RowsPerPage; i++)
        _content.Add(all[i]);
    return _content;
}

void GameplayCheatsDialog::RefreshDockedPart() {
    _dockedRight.Clear();
    _dockedLeft.Clear();
    for (const auto& item : menuTree.GetAllMenuItems())
        if (item->isDocked()) (_dockedRight.Count() > _dockedLeft.Count() ? _dockedLeft : _dockedRight).Add(item);
}

void GameplayCheatsDialog::SetMenuState(TreeMenuState state) {
    _menuState = state;
    menuTree.SetDockToggleVisibility(isDocking());
    RefreshDockedPart();
}

void GameplayCheatsDialog::OnCloseDialog() {
    isShown = false;
    if (_popup) _popup->Dispose();
    SetMenuState(TreeMenuState::ShowAll);
}

void GameplayCheatsDialog::ClearDocked() {
    for (const auto& item : menuTree.GetAllMenuItems())
        if (item->isDocked()) item->isDocked(false);
    RefreshDockedPart();
}

void GameplayCheatsDialog::ChangeLogVisibility() {
    Roomfall::ShowMonitors(true);
    for (auto* log : Application::Get().FindComponents<Kvd::Diagnostics::OnScreenLog>()) log->Visible(!log->Visible());
}

void GameplayCheatsDialog::Find() {
    ShowStringRequestDialog("Find", _searchText, [this](String text) { OpenNextMatch(text); });
}

void GameplayCheatsDialog::OpenNextMatch(const String& text) {
    _searchRepeats = std::exchange(_searchText, text) == text ? _searchRepeats + 1 : 0;
    Items matches;
    for (const auto& item : menuTree.GetAllMenuItems())
        if (item->label.ToLower().Contains(text.ToLower())) matches.Add(item);
    if (matches.IsEmpty()) {
        ShowGenericMsgBoxDialog("Find", "No cheat has that name.", {{"OK"}});
        return;
    }
    const auto item = matches[_searchRepeats % matches.Count()];
    menuTree.SetCurrentFolder(*item->parent);
    SetPage(FindUndocked().IndexOf(item) / RowsPerPage);
}

} // namespace Gameplay::Cheats::GameplayCheatsDialog
