#pragma once
#include "Render/Material.h"
#include "Render/Mesh.h"
#include "Render/StencilState.h"
#include "Types/Rect.h"

namespace Engine {

// A list of rendering commands. Meshes, materials and textures are read when it is executed; destroyed ones are
// skipped.
class CommandBuffer {
public:
    // Sets the colour and depth targets; the screen when both are absent. Their content is kept.
    struct SetTarget {
        Handle<Texture> color, depth;
    };
    struct Clear {
        std::optional<Color> color;
        std::optional<float> depth; // 1 is farthest
    };
    // Copies the colours of a texture, or of an area of it in pixels, to the same place of a target of the same size.
    struct Copy {
        Handle<Texture> from;
        std::optional<Rect> area;
    };
    // Sets the viewport in pixels of the target, from its lower left corner. A new target starts with all of it, and
    // nothing clipped.
    struct SetViewport {
        Rect area;
    };
    struct SetClip {
        std::optional<Rect> area;
    };
    // The camera looks along its negative Z axis.
    struct SetCamera {
        Matrix view, projection;
    };
    struct SetStencil {
        std::optional<StencilState> state;
    };
    struct SetKeyword {
        String name;
        bool isOn;
    };
    // Sets a global shader value; a material's own value overrides it.
    struct SetValue {
        String name;
        ShaderValue value;
    };
    struct DrawMesh {
        Handle<Mesh> mesh;
        Handle<Material> material;
        Matrix toWorld;
        int32_t part = 0, pass = 0;
        ShaderValues values; // of this drawing only; they come before the material's
    };
    // Names what happens until the end, for profilers.
    struct BeginScope {
        String name;
    };
    struct EndScope {};

    using Command = std::variant<SetTarget, Clear, Copy, SetViewport, SetClip, SetCamera, SetStencil, SetKeyword,
        SetValue, DrawMesh, BeginScope, EndScope>;

    void Add(Command command) { _commands.push_back(std::move(command)); }
    void Reset() { _commands.clear(); }
    const std::vector<Command>& Commands() const { return _commands; }

private:
    std::vector<Command> _commands;
};

} // namespace Engine
