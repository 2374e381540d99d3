#pragma once
#include "App/CampaignTest.h"
#include "Hud/Elements/HUDMain.h"

struct CampaignHudTest : CampaignTest {
    // Submits the button three times within one frame.
    void PressRepeatedly(std::string_view name) {
        const auto buttons = application.FindComponents<Button>();
        const auto button = std::ranges::find(buttons, name, [](Button* each) { return each->Object().name.View(); });
        ASSERT_NE(button, buttons.end()) << name;
        for (int i = 0; i < 3; i++) (*button)->As<ISubmitHandler>()->OnSubmit();
    }
    void FinishAdvert() {
        Play(10);
        Choose("Stay");
    }
};
