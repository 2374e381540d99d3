#include "Render/Shader.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(BlendMode, VALUES(Replace, Alpha, Add, Premultiplied))
DESCRIBE(CullMode, VALUES(Off, Front, Back))
DESCRIBE(DepthTest, VALUES(LessEqual, Always))
DESCRIBE(ShaderPass, FIELDS(tag, source, blend, cull, depthTest, writesDepth, defines))
DESCRIBE(Shader, FIELDS(queue, keywords, passes))

static const AssetKind shaderKind{Tag<Shader>()};

// Replaces each line #include "Shaders/Name.glsl" by that file.
static std::string ReadShaderSource(const String& path, int32_t depth) {
    constexpr std::string_view directive = "#include \"";
    if (depth > 8) throw FormatException("The shader source " + path + " includes itself.");
    std::string source(Files::Read(ContentFile(path), 1 << 20));
    for (size_t at = 0; (at = source.find(directive, at)) != source.npos;) {
        const size_t start = at + directive.size(), end = std::min(source.find('"', start), source.size());
        source.replace(at, end + 1 - at, ReadShaderSource(source.substr(start, end - start), depth + 1));
    }
    return source;
}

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
    for (ShaderPass& pass : passes) {
        std::string source;
        for (const String& name : pass.defines.Split(" ", true)) source.append("#define ").append(name).append("\n");
        pass.source = source + ReadShaderSource(pass.source, 0);
    }
}

int32_t Shader::FindPass(std::string_view tag) const {
    const auto found = std::ranges::find_if(passes, [&](const ShaderPass& pass) { return pass.tag == tag; });
    return found == passes.end() ? -1 : found - passes.begin();
}

} // namespace Engine
