#include "Input/WindowInput.h"

#include <SDL2/SDL_events.h>
#include <SDL2/SDL_hints.h>
#include <gtest/gtest.h>

TEST(Input, NoTapIsTooShort) {
    Input input;
    input.TouchDown(3, {10, 20});
    input.TouchMove(3, {12, 20});
    input.TouchUp(3);
    input.TouchDown(3, {50, 50});
    std::vector<TouchPhase> phases;
    std::vector<Vector2> positions;
    for (int i = 0; i < 4; i++) {
        input.Update(0.1f);
        phases.push_back(input.Touches().at(0).phase);
        positions.push_back(input.Touches()[0].position);
    }
    EXPECT_EQ(phases, (std::vector{TouchPhase::Began, TouchPhase::Ended, TouchPhase::Began, TouchPhase::Stationary}));
    EXPECT_EQ(positions, (std::vector<Vector2>{{10, 20}, {12, 20}, {50, 50}, {50, 50}}));

    input.KeyDown(Key::Escape);
    input.KeyUp(Key::Escape);
    input.Update(0.1f);
    EXPECT_TRUE(input.WentDown(Key::Escape));
    input.Update(0.1f);
    EXPECT_TRUE(input.WentUp(Key::Escape));
    input.Update(0.1f);
    EXPECT_FALSE(input.WentUp(Key::Escape) || input.IsDown(Key::Escape));
}

TEST(Input, SeveralPressesInAFrameAreOne) {
    Input input;
    for (const bool isHeld : {false, true}) { // at last
        for (int i = 0; i < 3; i++) {
            input.KeyDown(Key::Escape);
            if (i < 2 || !isHeld) input.KeyUp(Key::Escape);
        }
        int presses = 0;
        for (int i = 0; i < 8; i++) {
            input.Update(0.1f);
            presses += input.WentDown(Key::Escape);
        }
        EXPECT_EQ(presses, 1);
        EXPECT_EQ(input.IsDown(Key::Escape), isHeld);
    }
}

TEST(Input, AKeyThatRepeatedItselfCanBePressedAgainAtOnce) {
    Input input;
    input.KeyDown(Key::Escape);
    input.Update(0.1f);
    input.KeyDown(Key::Escape); // it repeats itself
    input.KeyUp(Key::Escape);
    input.KeyDown(Key::Escape);
    input.Update(0.1f);
    EXPECT_TRUE(input.WentUp(Key::Escape));
    input.Update(0.1f);
    EXPECT_TRUE(input.WentDown(Key::Escape));
}

TEST(Input, FollowsEachFinger) {
    Input input;
    input.MouseMove({5, 5});
    input.TouchDown(1, {100, 100});
    input.TouchDown(2, {200, 100});
    input.Update(0.1f);
    EXPECT_EQ(input.MousePosition(), (Vector2{5, 5}));
    input.TouchMove(2, {210, 100});
    input.TouchMove(2, {215, 90});
    input.TouchUp(1);
    input.Update(0.25f);
    ASSERT_EQ(input.Touches().size(), 2);
    EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Ended);
    const Touch& second = input.Touches()[1];
    EXPECT_EQ(second.phase, TouchPhase::Moved);
    EXPECT_EQ(second.deltaPosition, (Vector2{15, -10}));
    EXPECT_EQ(second.deltaTime, 0.25f);
    input.multiTouchEnabled = false;
    input.TouchDown(3, {1, 1});
    input.Update(0.1f);
    EXPECT_EQ(input.Touches().size(), 1u);
    input.multiTouchEnabled = true;
    input.TouchDown(4, {1, 1});
    input.KeyDown(Key::A);
    input.ReleaseAll();
    for (int i = 0; i < 3; i++) input.Update(0.1f);
    EXPECT_TRUE(input.Touches().empty());
    EXPECT_FALSE(input.IsDown(Key::A));
}

TEST(Input, KeepsTheOrderOfTyping) {
    Input input;
    input.Type("a");
    input.KeyDown(Key::Backspace);
    input.KeyDown(Key::Backspace);
    input.Type("b");
    input.KeyDown(Key::Control);
    input.KeyDown(Key::A);
    input.Update(0.1f);
    std::string typed;
    for (const Typed& each : input.GetTyped())
        typed += each.key == Key::Backspace ? "<" : each.key == Key::A && each.isControl ? "all" : each.text.View();
    EXPECT_EQ(typed, "a<<ball");
    input.Update(0.1f);
    EXPECT_TRUE(input.GetTyped().empty());
}

TEST(WindowInput, TellsPlacesFromLetters) {
    WindowInput input;
    const auto send = [&](uint32_t type, SDL_Scancode place, SDL_Keycode code) {
        SDL_Event event{.key = {.type = type, .keysym = {.scancode = place, .sym = code}}};
        input.Take(event);
        input.Update(0.1f);
    };
    // On a French keyboard, Z is where America has W, and the 1 needs Shift.
    send(SDL_KEYDOWN, SDL_SCANCODE_W, SDLK_z);
    EXPECT_TRUE(input.IsDown(Letter('W')));
    EXPECT_EQ(input.GetTyped().at(0).key, Letter('Z'));
    send(SDL_KEYDOWN, SDL_SCANCODE_1, SDLK_AMPERSAND);
    EXPECT_TRUE(input.IsDown(Digit(1)));
    // He has changed to a Russian layout meanwhile.
    send(SDL_KEYUP, SDL_SCANCODE_W, 0x446);
    EXPECT_FALSE(input.IsDown(Letter('W')));
    send(SDL_KEYDOWN, SDL_SCANCODE_CAPSLOCK, SDLK_ESCAPE);
    EXPECT_TRUE(input.IsDown(Key::Escape));
}

TEST(WindowInput, AHeldKeyIsNoPress) {
    WindowInput input;
    for (const uint8_t repeat : {1, 0}) {
        input.Take({.key = {.type = SDL_KEYDOWN, .repeat = repeat, .keysym = {SDL_SCANCODE_RETURN, SDLK_RETURN}}});
        input.Update(0.1f);
        EXPECT_EQ(input.WentDown(Key::Return), repeat == 0);
    }
}

TEST(WindowInput, IgnoresHowAResizeMovesThePointer) {
    for (const int framesAtRest : {0, 10}) { // GNOME tells of it with the next movement at the latest
        WindowInput input;
        input.mouseCaptured(true);
        const auto move = [&](int32_t counts) {
            input.Take({.motion = {.type = SDL_MOUSEMOTION, .xrel = counts}});
            input.Update(0.1f);
            return input.MouseDelta().x;
        };
        EXPECT_EQ(move(5), 5);
        input.Take({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_SIZE_CHANGED}});
        for (int i = 0; i < framesAtRest; i++) input.Update(0.1f);
        EXPECT_EQ(move(300), 0);
        for (int i = 0; i < 5; i++) move(1);
        EXPECT_EQ(move(5), 5);
    }
}

TEST(WindowInput, IgnoresTheWayBackFromATouch) {
    WindowInput input;
    input.mouseCaptured(true);
    for (const uint32_t type : {SDL_FINGERDOWN, SDL_FINGERUP}) {
        input.Take({.tfinger = {.type = type}});
        for (const int32_t counts : {-200, 5}) input.Take({.motion = {.type = SDL_MOUSEMOTION, .xrel = counts}});
    }
    input.Update(0.1f);
    EXPECT_EQ(input.MouseDelta().x, 10);
}

TEST(WindowInput, TakesTheClickThatBringsTheFocus) {
    const WindowInput input;
    EXPECT_TRUE(SDL_GetHintBoolean(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, SDL_FALSE));
}

TEST(VirtualControls, KnowWhatIsRegistered) {
    VirtualControls controls;
    controls.SetAxis("Horizontal", 1);
    controls.SetPressed("Turn", true);
    EXPECT_EQ(controls.GetAxis("Horizontal"), 0);
    const auto axis = controls.RegisterAxis("Horizontal");
    controls.RegisterButton("Turn");
    axis->value = -0.5f;
    controls.SetPressed("Turn", true);
    EXPECT_EQ(controls.GetAxis("Horizontal"), -0.5f);
    EXPECT_TRUE(controls.IsPressed("Turn"));
    controls.UnregisterAxis("Horizontal");
    controls.UnregisterButton("Turn");
    EXPECT_FALSE(controls.HasAxis("Horizontal") || controls.IsPressed("Turn"));
    EXPECT_EQ(controls.GetAxis("Horizontal"), 0);
}
