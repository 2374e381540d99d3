#pragma once
#include "Physics/CharacterController.h"
#include "Physics/Layers.h"
#include "Physics/Rigidbody.h"
#include "Scene/Application.h"

#include <gtest/gtest.h>

// A scene for physics tests, on layers that the game does not use.
struct PhysicsScene : testing::Test {
    static constexpr int32_t Level = 28, Character = 29, Loose = 30, Sensor = 31, AllLayers = -1;

    PhysicsScene() {
        Physics::Meets(Character, 1 << Level | 1 << Character | 1 << Sensor);
        Physics::Meets(Loose, 1 << Level | 1 << Loose);
    }

    SceneObject& AddObject(Vector3 position, int32_t layer) {
        SceneObject& object = application.ActiveScene().Add("Object");
        object.layer(layer);
        object.transform.position(position);
        return object;
    }

    Collider& Add(Vector3 position, Vector3 size, float radius = 0, int32_t layer = Level) {
        auto& collider = AddObject(position, layer).AddComponent<Collider>();
        collider.size(size);
        collider.radius(radius);
        return collider;
    }

    // 30 by 30 metres in boxes of 3 by 3, with its top at height 0.
    void AddTiledFloor() {
        for (int32_t x = 0; x < 10; x++)
            for (int32_t z = 0; z < 10; z++) Add({3 * x - 13.5f, -0.25f, 3 * z - 13.5f}, {3, 0.5f, 3});
    }

    CharacterController& AddCharacter(Vector3 position) {
        auto& controller = AddObject(position, Character).AddComponent<CharacterController>();
        controller.radius(0.4f);
        controller.height(1.8f);
        return controller;
    }

    Rigidbody& AddBall(Vector3 position, float radius = 0.1f) {
        return Add(position, {}, radius, Loose).Object().AddComponent<Rigidbody>();
    }

    static Vector3 PositionOf(const Component& component) { return component.Object().transform.position(); }

    void RunSteps(int32_t count) {
        for (int32_t i = 0; i < count; i++) application.RunFrame(0.02);
    }

    Application application;
};
