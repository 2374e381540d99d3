#pragma once
#include "Cameras/VirtualCamera.h"
#include "Streams/CompositeDisposable.h"
#include "Types/Quaternion.h"
#include "Types/Vector.h"

namespace Engine {

class Camera;

// Drives the camera of its object after the late updates: it takes pose and lens from the highest VirtualCamera, and
// adds the shakes of ImpulseSources. A shake moves only this object, never the virtual camera that aims.
class CameraBrain final : public Component {
public:
    // Replaces the choice by priority, for timelines. A missing camera stands for the highest one.
    struct Blend {
        Handle<VirtualCamera> from, to;
        float weight = 1; // of `to`
    };
    std::optional<Blend> blend;
    // How long it takes to move over to another highest camera, in seconds of real time; 0 is a cut.
    float blendTime = 0;

private:
    friend class ImpulseSource;

    struct View {
        Vector3 position;
        Quaternion rotation;
        float fieldOfView = 0;
    };
    struct Impulse {
        Vector3 offset; // at its peak, in metres
        float tilt;     // degrees for each metre
        float duration, age = 0;
    };

    void OnEnable() override;
    void OnDisable() override;
    void Follow(float deltaTime);
    // Holds the camera back toward the view that it had when the highest camera changed.
    void Ease(Camera& camera, const View& before);
    void Shake(float deltaTime);

    static std::vector<CameraBrain*>& Active();

    std::vector<Impulse> _impulses;
    Handle<VirtualCamera> _followed;
    View _easeStart;
    float _easeTimeLeft = 0;
    Disposable _frames;
};
DESCRIBED(CameraBrain)

// Kicks the cameras of all brains; they swing back by themselves.
class ImpulseSource final : public Component {
public:
    float amplitude = 0.05f; // metres for each unit of velocity
    float tilt = 20;         // degrees for each metre of the kick
    float duration = 0.25f;  // seconds

    void Fire(Vector3 velocity) const;
};
DESCRIBED(ImpulseSource)

} // namespace Engine
