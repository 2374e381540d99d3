#pragma once
#include "Ui/Button.h"

// Buttons of which each shows its own objects, and hides those of the others. Not used by the game.
class TabSwitcher : public Component {
public:
    struct TabConfig {
        Handle<Button> button;
        List<Handle<SceneObject>> gameObjects;
    };
    List<TabConfig> _tabs;

    // Shows the content of the tab; nullptr hides all.
    void OnTabClicked(const TabConfig* selected);

protected:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override { _subscribtions.Clear(); }

private:
    CompositeDisposable _subscribtions;
};
DESCRIBED(TabSwitcher)
DESCRIBED(TabSwitcher::TabConfig)
