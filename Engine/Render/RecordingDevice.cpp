#include "Render/RenderDevice.h"
#include "Text/Format.h"

namespace Engine {

namespace {

String NameOf(const Handle<Texture>& texture) { return texture ? texture->name : "-"; }
String ToText(const Rect& area) { return Format("{0} {1} {2} {3}", area.x, area.y, area.width, area.height); }

struct Describer {
    String operator()(const CommandBuffer::SetTarget& to) const {
        return to.color || to.depth ? "target " + NameOf(to.color) + " " + NameOf(to.depth) : "target screen";
    }
    String operator()(const CommandBuffer::Clear& to) const {
        return String("clear") + (to.color ? " color" : "") + (to.depth ? " depth" : "");
    }
    String operator()(const CommandBuffer::Copy& what) const { return "copy " + NameOf(what.from); }
    String operator()(const CommandBuffer::SetViewport& to) const { return "viewport " + ToText(to.area); }
    String operator()(const CommandBuffer::SetClip& to) const { return "clip " + (to.area ? ToText(*to.area) : "off"); }
    String operator()(const CommandBuffer::SetCamera&) const { return "camera"; }
    String operator()(const CommandBuffer::SetStencil& to) const { return to.state ? "stencil on" : "stencil off"; }
    String operator()(const CommandBuffer::SetKeyword& to) const {
        return "keyword " + to.name + (to.isOn ? " on" : " off");
    }
    String operator()(const CommandBuffer::SetValue& to) const { return "value " + to.name; }
    String operator()(const CommandBuffer::DrawMesh& what) const {
        if (!what.mesh || !what.material || !what.material->shader) return "draw nothing";
        return Format(
            "draw {0} {1} part {2} pass {3}", what.mesh->name, what.material->shader->name, what.part, what.pass);
    }
    String operator()(const CommandBuffer::BeginScope& scope) const { return "begin " + scope.name; }
    String operator()(const CommandBuffer::EndScope&) const { return "end"; }
};

} // namespace

void RecordingDevice::Execute(const CommandBuffer& commands) {
    for (const auto& command : commands.Commands()) lines.Add(std::visit(Describer(), command));
}

} // namespace Engine
