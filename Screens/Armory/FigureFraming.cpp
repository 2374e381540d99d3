#include "Models/Figure.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Features::Armory::Presentation {

// Centres its object's figure on the parent and scales its longest side to `size`, so that one camera suits any model.
class FigureFraming final : public Component {
public:
    float size = 1;

private:
    void Awake() override {
        const Aabb& bounds = Object().GetComponent<Engine::Figure>()->model->data.bounds;
        const Vector3 sides = bounds.max - bounds.min;
        const float scale = size / std::max({sides.x, sides.y, sides.z});
        Object().transform.localScale(Vector3{scale, scale, scale});
        Object().transform.localPosition((bounds.min + bounds.max) * (-scale / 2));
    }
};
DESCRIBE(FigureFraming, BASE(Component) FIELDS(size))

} // namespace Kvd::Features::Armory::Presentation
