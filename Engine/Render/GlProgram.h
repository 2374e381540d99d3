#pragma once
#include "Render/Material.h"

namespace Engine {

// An object of OpenGL, which is deleted with this.
class GlObject {
public:
    GlObject() = default;
    GlObject(uint32_t id, void (*destroy)(uint32_t id)) : _id(id), _destroy(destroy) {}
    GlObject(GlObject&& other) noexcept : _id(std::exchange(other._id, 0)), _destroy(other._destroy) {}
    GlObject& operator=(GlObject&& other) noexcept {
        std::swap(_id, other._id);
        std::swap(_destroy, other._destroy);
        return *this;
    }
    ~GlObject() {
        if (_id) _destroy(_id);
    }

    uint32_t Id() const { return _id; }

private:
    uint32_t _id = 0;
    void (*_destroy)(uint32_t id) = nullptr;
};

// A pass of a shader, compiled with some of its keywords.
class GlProgram {
public:
    // What the source asks for.
    struct Uniform {
        String name;
        uint32_t type;
        int32_t location, count;
        int32_t unit; // that a texture is bound to; -1 for others
    };

    // An error has the compiler's words.
    GlProgram(const Shader& shader, const ShaderPass& pass, const std::vector<String>& keywords);

    uint32_t Id() const { return _program.Id(); }
    const std::vector<Uniform>& Uniforms() const { return _uniforms; }
    // An error when the shader takes another kind of value there. Without a value it is zero.
    void Set(const Uniform& uniform, const ShaderValue* value) const;

private:
    GlObject _program;
    std::vector<Uniform> _uniforms;
};

} // namespace Engine
