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

    const float remaining = _easeTimeLeft / blendTime, weight = remaining * remaining * (3 - 2 * remaining);
    Transform& transform = Object().transform;
    transform.position(transform.position() + (_easeStart.position - transform.position()) * weight);
    transform.rotation(Slerp(transform.rotation(), _easeStart.rotation, weight));
    camera.fieldOfView = std::lerp(camera.fieldOfView, _easeStart.fieldOfView, weight);
}

void CameraBrain::Shake(float deltaTime) {
    Transform& transform = Object().transform;
    for (Impulse& impulse : _impulses) {
        impulse.age += deltaTime;
        // One quick swing out and a small one back; the peak is about 1.
        const float t = std::min(impulse.age / impulse.duration, 1.0f);
        const Vector3 offset = impulse.offset * (1.6f * std::sin(t * 6.2832f) * (1 - t) * (1 - t));
        const Vector3 seen = transform.rotation().Inverse() * offset * impulse.tilt;
        transform.position(transform.position() + offset);
        transform.rotation(transform.rotation() * Quaternion::Euler({seen.z - seen.y, 0, -seen.x}));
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
