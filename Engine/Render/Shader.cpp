#include "Render/Shader.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(BlendMode, VALUES(Replace, Alpha, Add, Premultiplied))
DESCRIBE(CullMode, VALUES(Off, Front, Back))
DESCRIBE(DepthTest, VALUES(LessEqual, Always, Greater))
DESCRIBE(ShaderPass, FIELDS(tag, source, blend, cull, depthTest, writesDepth, defines, keywords))
DESCRIBE(Shader, FIELDS(queue, keywords, passes))

static const AssetKind shaderKind{Tag<Shader>()};

// Appends a file, with other files in place of the lines #include "Shaders/Name.glsl". Each stretch of a file begins
// with
// "#line LINE NUMBER // FILE", by which errors of the compiler find the place. `count` is the number of the next file.
static void AppendShaderSource(std::string& to, const String& path, int32_t& count, int32_t depth = 0) {
    constexpr std::string_view directive = "#include \"";
    if (depth > 8) throw FormatException("The shader source " + path + " includes itself.");
    const Bytes source = Files::Read(ContentFile(path), 1 << 20);
    const int32_t number = count++;
    const auto markLine = [&](int32_t line) { to += Format("#line {0} {1} // {2}\n", line, number, path).View(); };
    markLine(1);
    int32_t line = 1;
    for (size_t at = 0; at < source.size(); line++) {
        const size_t end = std::min(source.find('\n', at), source.size());
        const std::string_view text = std::string_view(source).substr(at, end - at);
        at = end + 1;
        if (text.starts_with(directive)) {
            const std::string_view name = text.substr(directive.size());
            AppendShaderSource(to, name.substr(0, name.find('"')), count, depth + 1);
            markLine(line + 1);
        } else {
            to.append(text).append("\n");
        }
    }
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
    const auto checkCount = [&](int32_t count) {
        if (count > MostKeywords) file.Fail(file.Root(), "A shader has 56 keywords at most.");
    };
    checkCount(keywords.Count());
    for (ShaderPass& pass : passes) {
        checkCount(keywords.Count() + pass.keywords.Count());
        std::string source;
        for (const String& name : pass.defines.Split(" ", true)) source.append("#define ").append(name).append("\n");
        int32_t files = 0;
        AppendShaderSource(source, pass.source, files);
        pass.source = source;
    }
}

int32_t Shader::FindPass(std::string_view tag) const {
    const auto found = std::ranges::find_if(passes, [&](const ShaderPass& pass) { return pass.tag == tag; });
    return found == passes.end() ? -1 : found - passes.begin();
}

} // namespace Engine
