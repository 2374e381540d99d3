#pragma once
#include "Render/Material.h"

namespace Engine {

// Owns an OpenGL object.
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
    // A uniform that the source declares.
    struct Uniform {
        String name;
        uint32_t type;
        int32_t location, count;
        int32_t unit; // that a texture is bound to; -1 for others
    };

    // Throws with the compiler's log when the source is wrong.
    GlProgram(const Shader& shader, const ShaderPass& pass, const std::vector<String>& keywords);

    uint32_t Id() const { return _program.Id(); }
    const std::vector<Uniform>& Uniforms() const { return _uniforms; }
    // Throws when the value has the wrong type for the uniform. A missing value sets zero.
    void Set(const Uniform& uniform, const ShaderValue* value) const;

private:
    GlObject _program;
    std::vector<Uniform> _uniforms;
};

} // namespace Engine
