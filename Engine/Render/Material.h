#pragma once
#include "Render/Shader.h"
#include "Render/Texture.h"
#include "Types/Map.h"
#include "Types/Matrix.h"
#include "Types/Vector.h"

namespace Engine {

// What a shader can be given. An array that is shorter than declared leaves the other items undefined.
using ShaderValue =
    std::variant<int32_t, float, Vector4, Matrix, Handle<Texture>, std::vector<Vector4>, std::vector<Matrix>>;
// Shader values by uniform name.
using ShaderValues = Map<String, ShaderValue>;

// A shader with its values: how a thing looks.
class Material final : public EngineObject {
public:
    explicit Material(Shader& shader) : shader(&shader) {}
    // Loads a material from the content folder. Values are numbers, colours, lists of four numbers, or paths of
    // textures: { "shader": "Shaders/Ghost", "keywords": ["SOFT"], "values": { "speed": 2, "color": "#7CC0FF" } }
    explicit Material(const String& path);
    // Stands in for one that can't be read.
    Material();

    // Returns an independent copy.
    std::unique_ptr<Material> Clone() const;

    Handle<Shader> shader;
    ShaderValues values;
    Set<String> keywords;
};
DESCRIBED(Material)

} // namespace Engine
