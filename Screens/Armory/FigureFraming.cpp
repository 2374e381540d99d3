#include "Models/Figure.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Features::Armory::Presentation {

// Centres its object's figure on the parent and scales it to fit a box, so that one camera suits any model.
class FigureFraming final : public Component {
public:
    float length = 1, height = 0.55f;

private:
    void Awake() override {
        const Aabb& bounds = Object().RequireComponent<Engine::Figure>().model->data.bounds;
        const Vector3 sides = bounds.max - bounds.min;
        const float scale = std::min(length / std::max(sides.x, sides.z), height / sides.y);
        Object().transform.localScale(Vector3{scale, scale, scale});
        Object().transform.localPosition((bounds.min + bounds.max) * (-scale / 2));
    }
};
DESCRIBE(FigureFraming, BASE(Component) FIELDS(length, height))

} // namespace Kvd::Features::Armory::Presentation
