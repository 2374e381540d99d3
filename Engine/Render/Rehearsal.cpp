#include "Render/Rehearsal.h"

#include "Tasks/WhenAll.h"
#include "Tasks/Workers.h"

#include <thread>

namespace Engine {

// The draws of some of the materials.
class Rehearsal::Part {
public:
    void Execute(const CommandBuffer& commands, size_t number, size_t count) {
        for (const auto& command : commands.Commands()) {
            const auto* drawing = std::get_if<CommandBuffer::DrawMesh>(&command);
            if (!drawing)
                std::visit([this](const auto& typed) { Add(typed); }, command);
            else if (drawing->material && (drawing->material->InstanceId() + drawing->pass) % count == number)
                Add(*drawing);
        }
    }

    void Draw() const {
        const auto surface = Surface::OpenLikeWindow();
        const auto device = RenderDevice::Open(*surface);
        device->Execute(_commands);
        surface->WaitUntilDrawn();
        // The driver writes its cache on a thread of its own.
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }

private:
    void Add(const CommandBuffer::SetTarget& target) {
        _commands.Add(CommandBuffer::SetTarget{StandIn(target.color), StandIn(target.depth)});
    }
    void Add(const CommandBuffer::SetKeyword& keyword) { _commands.Add(keyword); }
    void Add(const CommandBuffer::SetStencil& stencil) { _commands.Add(stencil); }
    void Add(const CommandBuffer::SetClip& clip) { _commands.Add(clip); }
    void Add(const CommandBuffer::Clear& clear) { _commands.Add(clear); }
    void Add(const CommandBuffer::SetValue& value) {
        if (const auto* texture = std::get_if<Handle<Texture>>(&value.value))
            _commands.Add(CommandBuffer::SetValue{value.name, StandIn(*texture)});
    }
    void Add(const CommandBuffer::DrawMesh& drawing) {
        if (drawing.mesh && drawing.material->shader)
            _commands.Add(CommandBuffer::DrawMesh{.mesh = StandIn(*drawing.mesh),
                .material = StandIn(*drawing.material),
                .pass = drawing.pass,
                .values = StandIn(drawing.values)});
    }
    void Add(const auto&) {} // the others change no shader

    Handle<Texture> StandIn(const Handle<Texture>& original);
    Handle<Shader> StandIn(const Shader& original);
    Handle<Material> StandIn(const Material& original);
    Handle<Mesh> StandIn(const Mesh& original);
    // Returns the textures among some values. The others are zero then.
    ShaderValues StandIn(const ShaderValues& originals);

    CommandBuffer _commands;
    Map<int32_t, std::shared_ptr<EngineObject>> _standIns; // by the original's instance id
    std::array<std::unique_ptr<Mesh>, 2> _triangles;       // without and with blend shapes
};

Rehearsal::Rehearsal() {
    constexpr size_t count = 4;
    for (size_t i = 0; i < count; i++) _parts.push_back(std::make_shared<Part>());
}

void Rehearsal::Execute(const CommandBuffer& commands) {
    for (size_t i = 0; i < _parts.size(); i++) _parts[i]->Execute(commands, i, _parts.size());
}

Async<> Rehearsal::Draw() {
    std::vector<Async<>> drawing;
    for (const auto& part : _parts) drawing.push_back(Workers::Run([part] { part->Draw(); }));
    try {
        co_await WhenAll(std::move(drawing));
    } catch (const IOException&) {
        // Without another context, the shaders are compiled when they are needed.
    }
}

// The software renderer distinguishes powers of two from other sizes, and a single pixel from more.
static int32_t SmallSizeLike(int32_t size) { return size < 3 ? size : std::has_single_bit(uint32_t(size)) ? 4 : 3; }

Handle<Texture> Rehearsal::Part::StandIn(const Handle<Texture>& original) {
    if (!original) return {};
    auto& known = _standIns.GetOrAdd(original->InstanceId());
    if (!known) {
        const auto made = std::make_shared<Texture>(
            original->name, SmallSizeLike(original->width), SmallSizeLike(original->height), original->format);
        made->isSmooth = original->isSmooth;
        made->repeats = original->repeats;
        made->hasMipMaps = original->hasMipMaps;
        known = made;
    }
    return static_cast<Texture*>(known.get());
}

Handle<Shader> Rehearsal::Part::StandIn(const Shader& original) {
    auto& known = _standIns.GetOrAdd(original.InstanceId());
    if (!known) {
        const auto made = std::make_shared<Shader>();
        made->name = original.name;
        made->keywords = original.keywords.Clone();
        made->passes.Clear();
        for (const ShaderPass& pass : original.passes)
            made->passes.Add({pass.tag, pass.source, pass.blend, pass.cull, pass.depthTest, pass.writesDepth,
                pass.defines, pass.keywords.Clone()});
        known = made;
    }
    return static_cast<Shader*>(known.get());
}

Handle<Material> Rehearsal::Part::StandIn(const Material& original) {
    const Handle<Shader> shader = StandIn(*original.shader);
    auto& known = _standIns.GetOrAdd(original.InstanceId());
    if (!known) {
        const auto made = std::make_shared<Material>(*shader);
        made->keywords = original.keywords.Clone();
        known = made;
    }
    auto* material = static_cast<Material*>(known.get());
    material->values = StandIn(original.values);
    return material;
}

Handle<Mesh> Rehearsal::Part::StandIn(const Mesh& original) {
    const bool hasBlendShapes = !original.Skin().blendShapes.empty();
    std::unique_ptr<Mesh>& known = _triangles[hasBlendShapes];
    if (!known) {
        known = std::make_unique<Mesh>("Hidden");
        const Vertex outside{{2, 2, 2}};
        MeshData data{{outside, outside, outside}, {0, 1, 2}};
        known->Swap(data);
        if (hasBlendShapes) known->Skin({.blendShapes = {{"", {}}}});
    }
    return known.get();
}

ShaderValues Rehearsal::Part::StandIn(const ShaderValues& originals) {
    ShaderValues textures;
    for (const auto& [name, value] : originals)
        if (const auto* texture = std::get_if<Handle<Texture>>(&value)) textures.Set(name, StandIn(*texture));
    return textures;
}

} // namespace Engine
