#pragma once
#include "Render/Texture.h"
#include "Scene/Component.h"
#include "Types/Color.h"
#include "Types/Matrix.h"
#include "Types/Rect.h"

namespace Engine {

// A base camera draws a picture, an overlay camera draws into one, after the cameras before it in the base's stack.
enum class CameraType : int32_t { Base, Overlay };
DESCRIBED(CameraType)

// What a camera does with the picture before it draws. Below a skybox it is the background colour.
enum class ClearMode : int32_t { Skybox = 1, Color, Depth, Nothing };
DESCRIBED(ClearMode)

// Shows the scene from the place of its object, along the Z axis.
class Camera final : public Component {
public:
    CameraType type = CameraType::Base;
    List<Handle<Camera>> stack; // of a base camera
    float depth = 0;            // base cameras with a higher one draw later

    ClearMode clearMode = ClearMode::Color;
    Color backgroundColor{0, 0, 0, 0};
    int32_t cullingMask = -1; // a bit for each layer that it shows

    float fieldOfView = 60; // from the lower to the upper edge, in degrees
    bool isOrthographic = false;
    float orthographicSize = 5; // half the height of what it shows
    float nearClipPlane = 0.3f, farClipPlane = 1000;
    // Distance of the focus in metres; 0 has no focus. Pipelines with depth of field blur what is nearer or farther.
    float focusDistance = 0;

    // Whether each figure that it shows stands on the ground. Then the place of its shadow is known, and only that is
    // drawn again when it moves.
    bool showsStandingFigures = false;

    // The render target; without one, the screen.
    Handle<Texture> targetTexture, targetDepth;

    // All that are active, in the order in which they were enabled.
    static const std::vector<Camera*>& All();

    bool DrawsOnScreen() const { return !targetTexture && !targetDepth; }
    // Returns the size of its target in pixels.
    Vector2 PixelSize() const;
    float Aspect() const { return PixelSize().x / PixelSize().y; }
    Matrix View() const;
    Matrix Projection() const;

    // Converts points between the world and the picture. In the picture a point goes from 0, 0 at the lower left corner
    // to 1, 1 (viewport), or is in pixels (screen); Z is its distance along the camera's axis.
    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    Vector3 WorldToScreen(Vector3 point) const;
    Vector3 ScreenToWorld(Vector3 point) const;

private:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(Camera)

} // namespace Engine
