#include "Render/Material.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Material)

std::unique_ptr<Material> Material::Clone() const {
    auto clone = std::make_unique<Material>(*shader);
    clone->values = values.Clone();
    clone->keywords = keywords.Clone();
    return clone;
}

} // namespace Engine
