#include "Timeline/Track.h"

#include "Scene/FindObject.h"
#include "Timeline/Director.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(TimelineClip, FIELDS(start, duration, blendIn, blendOut, clipIn, speed))
DESCRIBE(Track, FIELDS(name, target))

float TimelineClip::WeightAt(double time) const {
    if (time < start || time >= end()) return 0;
    const auto ease = [](double passed, double length) {
        const double t = passed < length ? passed / length : 1;
        return t * t * (3 - 2 * t);
    };
    return float(ease(time - start, blendIn) * ease(end() - time, blendOut));
}

SceneObject& Track::Resolve(const String& path) const {
    SceneObject* object = FindObject(_director->Object(), path.View());
    if (!object) throw InvalidDataException("There is no object " + path + ".");
    return *object;
}

} // namespace Engine
