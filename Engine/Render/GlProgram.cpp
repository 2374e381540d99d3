#include "Render/GlProgram.h"

#include <epoxy/gl.h>

namespace Engine {

namespace {

// What every shader gets of the mesh and the camera.
constexpr std::string_view VertexStart = R"(
#define VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec3 normal;
)";
constexpr std::string_view FragmentStart = R"(
#define FRAGMENT
)";
constexpr std::string_view BothStart = R"(
uniform mat4 objectMatrix, viewMatrix, projectionMatrix, viewProjectionMatrix;
#line 1
)";

// Puts the names of files in place of their numbers: "2:14(3): error" becomes "Shaders/Lights.glsl:14(3): error".
String NameFiles(std::string_view log, std::string_view source) {
    std::string named;
    for (const String& line : String(log).Split("\n")) {
        const std::string_view text = line, number = text.substr(0, text.find(':'));
        const std::string mark = "#line 1 " + std::string(number) + " // ";
        const size_t found = source.find(mark);
        if (found == source.npos) {
            named.append(text).append("\n");
            continue;
        }
        const std::string_view name = source.substr(found + mark.size());
        named.append(name.substr(0, name.find('\n'))).append(text.substr(number.size())).append("\n");
    }
    return named;
}

void Compile(const Shader& shader, uint32_t program, GLenum stage, const std::string& source) {
    const GlObject compiled(glCreateShader(stage), [](uint32_t id) { glDeleteShader(id); });
    const char* text = source.c_str();
    glShaderSource(compiled.Id(), 1, &text, nullptr);
    glCompileShader(compiled.Id());
    int32_t isGood = 0;
    glGetShaderiv(compiled.Id(), GL_COMPILE_STATUS, &isGood);
    if (!isGood) {
        char log[2000] = "";
        glGetShaderInfoLog(compiled.Id(), sizeof log, nullptr, log);
        throw InvalidDataException("The shader " + shader.name + " can't be compiled: " + NameFiles(log, source));
    }
    glAttachShader(program, compiled.Id());
}

// Of a single number, which is put in the place; none of a texture.
std::span<const float> NumbersOf(const ShaderValue& value, float& number) {
    return std::visit([&]<class T>(const T& typed) -> std::span<const float> {
        if constexpr (std::is_arithmetic_v<T>) {
            number = typed;
            return {&number, 1};
        } else if constexpr (std::same_as<T, Vector4>) {
            return {&typed.x, 4};
        } else if constexpr (std::same_as<T, Matrix>) {
            return typed.values;
        } else if constexpr (std::same_as<T, Handle<Texture>>) {
            return {};
        } else {
            return {reinterpret_cast<const float*>(typed.data()), typed.size() * sizeof(typed[0]) / sizeof(float)};
        }
    }, value);
}

bool IsTexture(uint32_t type) { return type == GL_SAMPLER_2D || type == GL_SAMPLER_2D_SHADOW; }

} // namespace

GlProgram::GlProgram(const Shader& shader, const ShaderPass& pass, const std::vector<String>& keywords)
    : _program(glCreateProgram(), [](uint32_t id) { glDeleteProgram(id); }) {
    std::string start = "#version 330 core\n";
    for (const String& keyword : keywords) start.append("#define ").append(keyword).append("\n");
    for (const auto& [stage, stageStart] :
        {std::pair(GL_VERTEX_SHADER, VertexStart), std::pair(GL_FRAGMENT_SHADER, FragmentStart)})
        Compile(
            shader, Id(), stage, start + std::string(stageStart) + std::string(BothStart) + std::string(pass.source));
    glLinkProgram(Id());
    int32_t isGood = 0;
    glGetProgramiv(Id(), GL_LINK_STATUS, &isGood);
    if (!isGood) {
        char log[2000] = "";
        glGetProgramInfoLog(Id(), sizeof log, nullptr, log);
        throw InvalidDataException("The shader " + shader.name + " can't be linked: " + log);
    }

    int32_t count = 0, units = 0;
    glGetProgramiv(Id(), GL_ACTIVE_UNIFORMS, &count);
    for (int32_t i = 0; i < count; i++) {
        char name[200];
        Uniform uniform{.unit = -1};
        glGetActiveUniform(Id(), i, sizeof name, nullptr, &uniform.count, &uniform.type, name);
        uniform.location = glGetUniformLocation(Id(), name);
        if (char* bracket = strchr(name, '[')) *bracket = 0; // an array's first item
        uniform.name = name;
        if (IsTexture(uniform.type)) glProgramUniform1i(Id(), uniform.location, uniform.unit = units++);
        _uniforms.push_back(uniform);
    }
}

void GlProgram::Set(const Uniform& uniform, const ShaderValue* value) const {
    const auto& [name, type, at, declared, unit] = uniform;
    const int32_t size = type == GL_FLOAT_MAT4   ? 16
                         : type == GL_FLOAT_VEC4 ? 4
                         : type == GL_FLOAT_VEC3 ? 3
                         : type == GL_FLOAT_VEC2 ? 2
                                                 : 1;
    static thread_local std::vector<float> zeros;
    if (!value) zeros.resize(std::max<size_t>(zeros.size(), size * declared));
    float single = 0;
    const std::span<const float> numbers = value ? NumbersOf(*value, single) : zeros;
    const int32_t count = std::min<int32_t>(declared, numbers.size() / size);
    if (declared > 1 ? size < 4 || numbers.size() % size != 0 : count == 0)
        throw InvalidOperationException("The shader's " + name + " takes another kind of value.");
    switch (type) {
    case GL_FLOAT: return glProgramUniform1fv(Id(), at, count, numbers.data());
    case GL_FLOAT_VEC2: return glProgramUniform2fv(Id(), at, count, numbers.data());
    case GL_FLOAT_VEC3: return glProgramUniform3fv(Id(), at, count, numbers.data());
    case GL_FLOAT_VEC4: return glProgramUniform4fv(Id(), at, count, numbers.data());
    case GL_FLOAT_MAT4: return glProgramUniformMatrix4fv(Id(), at, count, false, numbers.data());
    default: return glProgramUniform1i(Id(), at, static_cast<int32_t>(numbers[0]));
    }
}

} // namespace Engine
