#include "Cameras/CameraBrain.h"

#include "Render/Camera.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Rotations.h"

namespace Engine {

DESCRIBE(CameraBrain, BASE(Component) FIELDS(blendTime))
DESCRIBE(ImpulseSource, BASE(Component) FIELDS(amplitude, tilt, duration))

std::vector<CameraBrain*>& CameraBrain::Active() {
    static std::vector<CameraBrain*> brains;
    return brains;
}

void CameraBrain::OnEnable() {
    Active().push_back(this);
    _frames = Application::Get().Frames(Phase::Cameras).Subscribe([this](float deltaTime) { Follow(deltaTime); });
}

void CameraBrain::OnDisable() {
    std::erase(Active(), this);
    _impulses.clear();
    _frames = {};
}

void CameraBrain::Follow(float deltaTime) {
    const VirtualCamera* highest = VirtualCamera::Highest();
    const VirtualCamera* from = blend && blend->from ? blend->from.Get() : highest;
    const VirtualCamera* to = blend && blend->to ? blend->to.Get() : highest;
    Camera* camera = Object().GetComponent<Camera>();
    if (!from || !to || !camera) return _impulses.clear();

    const View before{Object().transform.position(), Object().transform.rotation(), camera->fieldOfView};
    const float weight = blend ? std::clamp(blend->weight, 0.0f, 1.0f) : 1;
    const Transform &start = from->Object().transform, &end = to->Object().transform;
    Object().transform.position(start.position() + (end.position() - start.position()) * weight);
    Object().transform.rotation(Slerp(start.rotation(), end.rotation(), weight));
    camera->fieldOfView = std::lerp(from->fieldOfView, to->fieldOfView, weight);
    camera->nearClipPlane = std::lerp(from->nearClipPlane, to->nearClipPlane, weight);
    camera->farClipPlane = std::lerp(from->farClipPlane, to->farClipPlane, weight);
    camera->focusDistance = (weight < 0.5f ? from : to)->focusDistance;
    Ease(*camera, before);
    Shake(deltaTime);
}

void CameraBrain::Ease(Camera& camera, const View& before) {
    if (const Handle<VirtualCamera> last = std::exchange(_followed, VirtualCamera::Highest());
        last && last != _followed) {
        _easeStart = before;
        _easeTimeLeft = blendTime;
    }
    _easeTimeLeft -= Application::Get().GetTime().unscaledDelta;
    if (_easeTimeLeft <= 0) return;

    const float left = _easeTimeLeft / blendTime, weight = left * left * (3 - 2 * left);
    Transform& own = Object().transform;
    own.position(own.position() + (_easeStart.position - own.position()) * weight);
    own.rotation(Slerp(own.rotation(), _easeStart.rotation, weight));
    camera.fieldOfView = std::lerp(camera.fieldOfView, _easeStart.fieldOfView, weight);
}

void CameraBrain::Shake(float deltaTime) {
    Transform& own = Object().transform;
    for (Impulse& impulse : _impulses) {
        impulse.age += deltaTime;
        // One quick swing out and a small one back; the peak is about 1.
        const float part = std::min(impulse.age / impulse.duration, 1.0f);
        const Vector3 offset = impulse.offset * (1.6f * std::sin(part * 6.2832f) * (1 - part) * (1 - part));
        const Vector3 seen = own.rotation().Inverse() * offset * impulse.tilt;
        own.position(own.position() + offset);
        own.rotation(own.rotation() * Quaternion::Euler({seen.z - seen.y, 0, -seen.x}));
    }
    std::erase_if(_impulses, [](const Impulse& impulse) { return impulse.age >= impulse.duration; });
}

void ImpulseSource::Fire(Vector3 velocity) const {
    constexpr size_t mostAtOnce = 4; // a volley of hits must not add up to a jump
    if (!(duration > 0)) return;
    for (CameraBrain* brain : CameraBrain::Active())
        if (brain->_impulses.size() < mostAtOnce) brain->_impulses.push_back({velocity * amplitude, tilt, duration});
}

} // namespace Engine
