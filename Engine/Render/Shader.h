#pragma once
#include "Types/Handle.h"
#include "Types/Set.h"

namespace Engine {

// How a pass blends with the colours in the target.
enum class BlendMode : uint8_t {
    Replace,
    Alpha,
    Add,
    Premultiplied, // covers them by its opacity, and adds its own whatever that is
};
DESCRIBED(BlendMode)
// Which sides of triangles are not drawn.
enum class CullMode : uint8_t { Off, Front, Back };
DESCRIBED(CullMode)
// Which pixels are drawn: those that are not behind others, all, or those that are behind others.
enum class DepthTest : uint8_t { LessEqual, Always, Greater };
DESCRIBED(DepthTest)

// One way in which a shader draws.
struct ShaderPass {
    String tag;    // by which a pipeline finds it
    String source; // GLSL of both stages, which see VERTEX or FRAGMENT defined, and the keywords that are on
    BlendMode blend = BlendMode::Replace;
    CullMode cull = CullMode::Back;
    DepthTest depthTest = DepthTest::LessEqual;
    bool writesDepth = true;
    String defines = "";   // names, separated by blanks, by which passes that share a source differ
    List<String> keywords; // that only this pass tests, beside those of the shader
};
DESCRIBED(ShaderPass)

// How materials are drawn.
class Shader final : public EngineObject {
public:
    // Loads a JSON file of these members from the content folder. The sources are files, too.
    explicit Shader(const String& path);
    // The fallback for a shader that can't be read: it draws everything in a loud colour.
    Shader();

    String name;
    // The place of its materials in the order of drawing: from 2501 on they are transparent.
    int32_t queue = 2000;
    // The keywords that its source tests; others are ignored.
    List<String> keywords;
    // Most keywords of a shader and a pass together: devices cache a program for each set of them, as bits.
    static constexpr int32_t MostKeywords = 56;
    List<ShaderPass> passes;

    // The number of the first pass with this tag, or -1.
    int32_t FindPass(std::string_view tag) const;
};
DESCRIBED(Shader)

} // namespace Engine
