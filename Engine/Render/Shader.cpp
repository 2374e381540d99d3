#include "Render/Shader.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(BlendMode, VALUES(Replace, Alpha, Add))
DESCRIBE(CullMode, VALUES(Off, Front, Back))
DESCRIBE(DepthTest, VALUES(LessEqual, Always))
DESCRIBE(ShaderPass, FIELDS(tag, source, blend, cull, depthTest, writesDepth))
DESCRIBE(Shader, FIELDS(queue, keywords, passes))

int32_t Shader::FindPass(std::string_view tag) const {
    const auto found = std::ranges::find_if(passes, [&](const ShaderPass& pass) { return pass.tag == tag; });
    return found == passes.end() ? -1 : found - passes.begin();
}

} // namespace Engine
