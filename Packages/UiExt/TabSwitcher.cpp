#include "UiExt/TabSwitcher.h"

#include "Text/Format.h"
#include "Types/Describe.h"

DESCRIBE(TabSwitcher::TabConfig, FIELDS(button, gameObjects))
DESCRIBE(TabSwitcher, BASE(Component) FIELDS(_tabs))

void TabSwitcher::Awake() {
    if (_tabs.IsEmpty()) throw Exception("_tabs property is empty");
    for (int32_t i = 0; i < _tabs.Count(); i++) {
        const auto fail = [&](const char* member, const String& index = "") {
            throw Exception(
                Format("{0}:{1}.{2}[{3}].{4}{5} is empty", Object().name, "TabSwitcher", "_tabs", i, member, index));
        };
        if (!_tabs[i].button) fail("button");
        if (_tabs[i].gameObjects.IsEmpty()) fail("gameObjects");
        const int32_t missing = _tabs[i].gameObjects.IndexOf(Handle<SceneObject>());
        if (missing >= 0) fail("gameObjects", Format("[{0}]", missing));
    }
}

void TabSwitcher::OnEnable() {
    for (const TabConfig& tab : _tabs)
        tab.button->clicked.Subscribe([this, &tab] { OnTabClicked(&tab); }).AddTo(_subscribtions);
    OnTabClicked(_tabs.begin());
}

void TabSwitcher::OnTabClicked(const TabConfig* selected) {
    for (const TabConfig& tab : _tabs)
        for (const Handle<SceneObject>& object : tab.gameObjects)
            if (object) object->activeSelf(&tab == selected);
}
