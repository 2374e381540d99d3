#include "Render/Material.h"

namespace Engine {

std::unique_ptr<Material> Material::Clone() const {
    auto clone = std::make_unique<Material>(*shader);
    clone->values = values.Clone();
    clone->keywords = keywords.Clone();
    return clone;
}

} // namespace Engine
