#pragma once
#include "Input/Input.h"
#include "Scene/Application.h"
#include "Ui/Ui.h"

#include <gtest/gtest.h>

// A screen of 1000 by 500 pixels with an empty canvas.
struct UiTest : testing::Test {
    Input input;
    Application application;
    Disposable listening =
        application.Frames(Phase::Input).Subscribe([this] { input.Update(application.GetTime().unscaledDelta); });
    Ui ui;
    SceneObject& screen = [this]() -> SceneObject& {
        input.screen = {1000, 500, 160, {0, 0, 1000, 500}};
        SceneObject& root = application.ActiveScene().Add("screen");
        root.AddComponent<RectTransform>();
        root.AddComponent<Canvas>();
        return root;
    }();

    // A child with a rectangle around the middle of its parent.
    static RectTransform& AddRect(SceneObject& parent, Vector2 size, Vector2 position = {}, String name = "rect") {
        auto& rect = parent.AddChild(std::move(name)).AddComponent<RectTransform>();
        rect.sizeDelta(size);
        rect.anchoredPosition(position);
        return rect;
    }
    void RunFrame() { application.RunFrame(0.1); }

    // One finger, a frame for each step.
    void Press(Vector2 point) {
        input.TouchDown(1, point);
        RunFrame();
    }
    void Move(Vector2 point) {
        input.TouchMove(1, point);
        RunFrame();
    }
    void Release() {
        input.TouchUp(1);
        RunFrame();
    }
    void Click(Vector2 point) {
        Press(point);
        Release();
    }
};
