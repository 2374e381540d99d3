#pragma once
#include "Environment/RuntimeGameProperties.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Types/Color.h"

namespace Kvd::Ibo {

struct NamedRuntimeGameProperties {
    String name; // of its content file
    RuntimeGameProperties properties;
};

// The button of one environment.
struct RuntimeGamePropertiesEnvironmentViewModel {
    // Returns a colour that warns of servers like the live one.
    static Color GetMarkerColor(const NamedRuntimeGameProperties& asset);

    void Choose() const { onClick(); }

    String title, text;
    Color color;
    std::function<void()> onClick;
};
DESCRIBED(RuntimeGamePropertiesEnvironmentViewModel)

// Lets a tester choose the environment before the game starts. It remembers the choice in a file, and continues with
// that after three seconds unless he opens the list.
class RuntimeGamePropertiesSelectorViewModel final : public UI::RootDialog<>, public UI::ICustomBackButtonHandler {
public:
    RuntimeGamePropertiesSelectorViewModel(
        std::vector<NamedRuntimeGameProperties> list, RuntimeGameProperties fallback);
    ~RuntimeGamePropertiesSelectorViewModel() override { _requests.Cancel(); }

    UI::DialogsStack dialogsStack() const override { return UI::DialogsStack::dialogs; }
    bool OnBackButtonPressed() override { return true; }

    const String buildTag;
    bool isListShown = false;
    List<std::shared_ptr<RuntimeGamePropertiesEnvironmentViewModel>> environments;
    RuntimeGameProperties chosen; // valid once it is closed

    void ClickShowEnvironmentScreen();

private:
    void CountDown(float seconds);
    void Choose(const NamedRuntimeGameProperties& asset);

    const std::vector<NamedRuntimeGameProperties> _list;
    float _autoFold = 3; // seconds until it continues by itself
    CancellationSource _requests;
    Disposable _frames;
};
DESCRIBED(RuntimeGamePropertiesSelectorViewModel)

} // namespace Kvd::Ibo
