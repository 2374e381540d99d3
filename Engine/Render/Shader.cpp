#include "Render/Shader.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(BlendMode, VALUES(Replace, Alpha, Add, Premultiplied))
DESCRIBE(CullMode, VALUES(Off, Front, Back))
DESCRIBE(DepthTest, VALUES(LessEqual, Always))
DESCRIBE(ShaderPass, FIELDS(tag, source, blend, cull, depthTest, writesDepth))
DESCRIBE(Shader, FIELDS(queue, keywords, passes))

static const AssetKind shaderKind{Tag<Shader>()};

Shader::Shader() : name("Missing") {
    passes.Add({.source = R"(
#ifdef VERTEX
void main() { gl_Position = viewProjectionMatrix * objectMatrix * vec4(position, 1); }
#else
out vec4 result;
void main() { result = vec4(1, 0, 1, 1); }
#endif
)",
        .cull = CullMode::Off});
}

Shader::Shader(const String& path) : name(path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<Shader>(), this);
    if (keywords.Count() > MostKeywords) file.Fail(file.Root(), "A shader has 56 keywords at most.");
    for (ShaderPass& pass : passes)
        pass.source = Files::Read(Files::PathBelow(Folders::Current().content, pass.source), 1 << 20);
}

int32_t Shader::FindPass(std::string_view tag) const {
    const auto found = std::ranges::find_if(passes, [&](const ShaderPass& pass) { return pass.tag == tag; });
    return found == passes.end() ? -1 : found - passes.begin();
}

} // namespace Engine
