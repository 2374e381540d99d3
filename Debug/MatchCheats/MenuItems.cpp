#include "MatchCheats/MenuItems.h"

#include "Text/Parse.h"
#include "Types/Describe.h"

namespace Gameplay::Cheats::GameplayCheatsDialog {

DESCRIBE(MenuTreeItem, PROPERTIES(label, isDocked, isDockToggleVisible) ACTIONS(ToggleDocked))
DESCRIBE(FolderItem, BASE(MenuTreeItem) ACTIONS(Open))
DESCRIBE(BoolItem, BASE(MenuTreeItem) PROPERTIES(value))
DESCRIBE(NumberItem, BASE(MenuTreeItem) PROPERTIES(min, max, sliderPosition, text) ACTIONS(EndTyping))
DESCRIBE(StringItem, BASE(MenuTreeItem) PROPERTIES(Value))
DESCRIBE(MethodItem, BASE(MenuTreeItem) ACTIONS(Open))

String MenuTreeItem::DockKey() const {
    String key = pathLabel() + "_isDocked";
    for (const MenuTreeItem* above = parent; above; above = above->parent) key = above->pathLabel() + "/" + key;
    return key;
}

void FolderItem::AddChild(std::shared_ptr<MenuTreeItem> item) {
    item->parent = this;
    const auto lower =
        std::ranges::find_if(childs, [&](const auto& child) { return child->priority < item->priority; });
    childs.Insert(lower - childs.begin(), std::move(item));
}

void NumberItem::sliderPosition(float position) {
    if (position == sliderPosition()) return; // keeps a typed value outside the range
    const double number = std::lerp(min, max, double(position));
    value(isWhole ? std::nearbyint(number) : number);
}

void NumberItem::text(const String& typed) {
    _typed = typed;
    if (!isWhole) TakeTyped();
    _typedAt = value();
}

void NumberItem::EndTyping() {
    if (_typedAt == value()) TakeTyped();
    _typedAt.reset();
}

void NumberItem::TakeTyped() {
    constexpr double largest = 1e9;
    if (const auto number = TryParse<double>(_typed); number && std::abs(*number) <= largest)
        value(isWhole ? std::nearbyint(*number) : *number);
}

} // namespace Gameplay::Cheats::GameplayCheatsDialog
