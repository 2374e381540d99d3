#include "Scene/Event.h"

#include "Tasks/MainThread.h"
#include "Types/Describe.h"

#include <gtest/gtest.h>

namespace {

struct Lamp : Component {
    String calls = "";

    void Toggle() { calls = calls + "toggle "; }
    void SetLight(float light) { calls = calls + (light > 0 ? "on " : "off "); }
};
DESCRIBED(Lamp)
DESCRIBE(Lamp, BASE(Component) ACTIONS(Toggle, SetLight))

} // namespace

TEST(Event, CallsWhomContentNamesFirst) {
    SceneObject object("lamp");
    auto& lamp = object.AddComponent<Lamp>();
    std::vector<String> errors;
    const auto before =
        SetUnhandledErrorHandler([&](const std::exception_ptr& error) { errors.push_back(ErrorText(error)); });

    Event<float> dimmed;
    for (const char* action : {"Toggle", "Explode", "SetLight"}) dimmed.calls.Add({&object, action});
    const auto listening = dimmed.Subscribe([&](float) { lamp.calls = lamp.calls + "heard "; });
    dimmed.OnNext(1);
    EXPECT_EQ(lamp.calls, "toggle on heard ");
    EXPECT_EQ(errors.size(), 1u);

    Event<> pressed;
    pressed.calls.Add({&object, "SetLight"});
    pressed.OnNext();
    EXPECT_EQ(errors.size(), 2u) << "it has no light to tell";
    SetUnhandledErrorHandler(before);
}
