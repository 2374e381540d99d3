#include "Render/GlDevice.h"

#include "Render/MipMaps.h"
#include "Render/RenderQuality.h"
#include "Render/SystemInfo.h"
#include "Scene/FrameCosts.h"
#include "Tasks/MainThread.h"
#include "Types/Hash.h"

#include <epoxy/gl.h>

namespace Engine {

namespace {

GlObject MakeBuffer() {
    uint32_t id;
    glCreateBuffers(1, &id);
    return {id, [](uint32_t id) { glDeleteBuffers(1, &id); }};
}

// How shaders find the members of a vertex in these buffers. Each mesh has its own: Mesa treats one that often changes
// in another way, and then compiles all vertex shaders again.
GlObject MakeLayout(uint32_t vertices, uint32_t indices) {
    uint32_t layout;
    glCreateVertexArrays(1, &layout);
    auto add = [&](uint32_t location, int32_t count, uint32_t type, size_t offset) {
        glEnableVertexArrayAttrib(layout, location);
        glVertexArrayAttribFormat(layout, location, count, type, type == GL_UNSIGNED_BYTE, offset);
        glVertexArrayAttribBinding(layout, location, 0);
    };
    add(0, 3, GL_FLOAT, offsetof(Vertex, position));
    add(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    add(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    add(3, 3, GL_FLOAT, offsetof(Vertex, normal));
    glVertexArrayVertexBuffer(layout, 0, vertices, 0, sizeof(Vertex));
    glVertexArrayElementBuffer(layout, indices);
    return {layout, [](uint32_t id) { glDeleteVertexArrays(1, &id); }};
}

// Gives the shader the moves of up to four blend shapes, in the order of their names. A layout without them has zeros.
void AddBlendShapes(const MeshSkin& skin, size_t vertexCount, uint32_t layout, uint32_t buffer) {
    constexpr size_t most = 4;
    constexpr uint32_t binding = 1, firstPlace = 4;
    std::vector<std::array<Vector3, most>> moves(vertexCount);
    size_t shape = 0;
    for (const auto& [name, offsets] : skin.blendShapes) {
        if (shape == most) break;
        for (size_t i = 0; i < std::min(offsets.size(), vertexCount); i++) moves[i][shape] = offsets[i];
        shape++;
    }
    glNamedBufferData(buffer, moves.size() * sizeof(moves[0]), moves.data(), GL_STATIC_DRAW);
    glVertexArrayVertexBuffer(layout, binding, buffer, 0, sizeof(moves[0]));
    for (uint32_t i = 0; i < most; i++) {
        glEnableVertexArrayAttrib(layout, firstPlace + i);
        glVertexArrayAttribFormat(layout, firstPlace + i, 3, GL_FLOAT, false, i * sizeof(Vector3));
        glVertexArrayAttribBinding(layout, firstPlace + i, binding);
    }
}

GlObject MakeTexture(const Texture& texture) {
    constexpr uint32_t formats[] = {GL_RGBA8, GL_R8, GL_DEPTH24_STENCIL8, GL_DEPTH_COMPONENT24};
    uint32_t id;
    glCreateTextures(GL_TEXTURE_2D, 1, &id);
    const int32_t levels = texture.hasMipMaps ? std::bit_width(uint32_t(std::max(texture.width, texture.height))) : 1;
    glTextureStorage2D(id, levels, formats[static_cast<size_t>(texture.format)], texture.width, texture.height);

    const uint32_t filter = texture.isSmooth ? GL_LINEAR : GL_NEAREST;
    const uint32_t edge = texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTextureParameteri(id, GL_TEXTURE_MAG_FILTER, filter);
    glTextureParameteri(id, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : filter);
    // Down to half its size the full picture is sharper than a smaller one, and no worse. At exactly half it depends on
    // how the driver rounds, so the limit lies a little below.
    glTextureParameterf(id, GL_TEXTURE_LOD_BIAS, -0.52f);
    glTextureParameteri(id, GL_TEXTURE_WRAP_S, edge);
    glTextureParameteri(id, GL_TEXTURE_WRAP_T, edge);
    if (texture.format == TextureFormat::Alpha) {
        constexpr int32_t whiteOfOpacity[] = {GL_ONE, GL_ONE, GL_ONE, GL_RED};
        glTextureParameteriv(id, GL_TEXTURE_SWIZZLE_RGBA, whiteOfOpacity);
    }
    if (texture.format == TextureFormat::ShadowMap)
        glTextureParameteri(id, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    return {id, [](uint32_t id) { glDeleteTextures(1, &id); }};
}

void Upload(const Texture& texture, uint32_t id) {
    const bool hasColor = texture.format == TextureFormat::Color;
    int32_t width = texture.width, height = texture.height;
    std::vector<uint8_t> smaller;
    std::span<const uint8_t> pixels = texture.Pixels();
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (int32_t level = 0;; level++) {
        glTextureSubImage2D(
            id, level, 0, 0, width, height, hasColor ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE, pixels.data());
        if (!texture.hasMipMaps || std::max(width, height) == 1) return;
        pixels = smaller = HalvePicture(pixels, width, height, hasColor ? 4 : 1);
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
    }
}

void SetSwitch(uint32_t what, bool isOn) { (isOn ? glEnable : glDisable)(what); }

void SetPassState(const ShaderPass& pass) {
    SetSwitch(GL_BLEND, pass.blend != BlendMode::Replace);
    // The opacity of what is drawn on adds up, so that a target can itself be drawn as a picture.
    glBlendFuncSeparate(pass.blend == BlendMode::Premultiplied ? GL_ONE : GL_SRC_ALPHA,
        pass.blend == BlendMode::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    SetSwitch(GL_CULL_FACE, pass.cull != CullMode::Off);
    glCullFace(pass.cull == CullMode::Front ? GL_FRONT : GL_BACK);
    // Without either there is less to do.
    SetSwitch(GL_DEPTH_TEST, pass.depthTest != DepthTest::Always || pass.writesDepth);
    glDepthFunc(pass.depthTest == DepthTest::Always    ? GL_ALWAYS
                : pass.depthTest == DepthTest::Greater ? GL_GREATER
                                                       : GL_LEQUAL);
    glDepthMask(pass.writesDepth);
}

struct PixelArea {
    int32_t x, y, width, height;

    explicit PixelArea(const Rect& area)
        : x(std::lround(area.x)), y(std::lround(area.y)), width(std::max<int32_t>(std::lround(area.XMax()) - x, 0)),
          height(std::max<int32_t>(std::lround(area.YMax()) - y, 0)) {}
};

// The software renderer compiles shaders anew for textures that differ in these.
uint32_t KindOf(const Texture& texture) {
    return std::has_single_bit(uint32_t(texture.width)) | std::has_single_bit(uint32_t(texture.height)) << 1 |
           texture.isSmooth << 2 | texture.repeats << 3 | texture.hasMipMaps << 4 | int32_t(texture.format) << 5;
}

std::atomic<int32_t> openDevices = 0;
bool compilesSlowly = false;
double timeOfCompiling = 0; // in milliseconds, since the start; what was compiled for the second target

// What the driver has in its cache on the disk takes a few milliseconds, and a fraction of one for the second target.
// The first shader of all takes longer in any case, as the compiler starts.
constexpr double ShortestCompilation = 6, ThatOfColdCache = 4; // milliseconds

// The software renderer transforms vertices on the calling thread, and its other threads fill pixels only after a
// flush. Flushing within a frame, and after each command buffer that has drawn more than a few, lets both work at the
// same time. The first flush comes early: until then those threads have nothing to do.
constexpr int32_t TrianglesBeforeFlush = 2'500, TrianglesBetweenFlushes = 10'000, FewTriangles = 1'000;

} // namespace

bool RenderDevice::IsAnyOpen() { return openDevices > 0; }
bool RenderDevice::CompilesSlowly() { return compilesSlowly; }
bool RenderDevice::HasColdCache() { return compilesSlowly && timeOfCompiling > ThatOfColdCache; }

std::unique_ptr<RenderDevice> RenderDevice::Open(const Surface& surface) { return std::make_unique<GlDevice>(surface); }

GlDevice::GlDevice(const Surface& surface) : _surface(surface) {
    for (GlObject* framebuffer : {&_target, &_source, &_unseen}) {
        uint32_t id;
        glCreateFramebuffers(1, &id);
        *framebuffer = {id, [](uint32_t id) { glDeleteFramebuffers(1, &id); }};
    }
    glNamedFramebufferTexture(_unseen.Id(), GL_COLOR_ATTACHMENT0, Uploaded(_unseenColor), 0);
    glNamedFramebufferTexture(_unseen.Id(), GL_DEPTH_STENCIL_ATTACHMENT, Uploaded(_unseenDepth), 0);
    glFrontFace(GL_CW);
    Do(Commands::SetTarget{});
    openDevices++;
    const auto text = [](uint32_t name) { return String(reinterpret_cast<const char*>(glGetString(name))); };
    _isMain = MainThread::IsCurrent();
    if (_isMain) SystemInfo::Current().SetGraphicsDevice(text(GL_VENDOR), text(GL_RENDERER), text(GL_VERSION));
    _isSoftware = SystemInfo::Current().HasSoftwareRenderer();
    const bool isWindow = surface.Target() == 0;
    if (_isMain) compilesSlowly = _isSoftware && isWindow;
}

GlDevice::~GlDevice() { openDevices--; }

void GlDevice::Execute(const CommandBuffer& commands) {
    for (const auto& command : commands.Commands())
        Guard([&] { std::visit([&](const auto& typed) { Do(typed); }, command); }); // one that fails leaves the others
    FlushAfter(FewTriangles);
    _hasFlushed = false;
    constexpr uint32_t executionsBetween = 256; // about a second
    if (++_executions % executionsBetween == 0) FreeGoneTextures();
}

void GlDevice::FlushAfter(int32_t triangles) {
    if (!_isSoftware || _unflushedTriangles < triangles) return;
    glFlush();
    _hasFlushed = true;
    _unflushedTriangles = 0;
}

template<class T> GlDevice::Twin<T>& GlDevice::FindTwin(Twins<T>& twins, EngineObject& original) {
    if (Twin<T>* known = twins.Find(original.InstanceId())) return *known;
    FreeGone(twins);
    return twins.Add(original.InstanceId(), Twin<T>{.original = &original});
}

template<class T> bool GlDevice::FreeGone(Twins<T>& twins) {
    std::vector<int32_t> gone;
    for (const auto& [id, twin] : twins)
        if (!twin.original) gone.push_back(id);
    for (const int32_t id : gone) twins.Remove(id);
    return !gone.empty();
}

// A fight may draw nothing new for minutes. OpenGL keeps a texture for as long as a framebuffer has it.
void GlDevice::FreeGoneTextures() {
    if (!FreeGone(_textures)) return;
    for (const GlObject* framebuffer : {&_target, &_source}) {
        if (framebuffer->Id() == _bound) continue;
        glNamedFramebufferTexture(framebuffer->Id(), GL_COLOR_ATTACHMENT0, 0, 0);
        glNamedFramebufferTexture(framebuffer->Id(), GL_DEPTH_STENCIL_ATTACHMENT, 0, 0);
    }
}

void GlDevice::Do(const Commands::SetTarget& wanted) {
    const Commands::SetTarget target = wanted.color || wanted.depth ? wanted : Commands::SetTarget{screen, screenDepth};
    const Texture* sized = target.color ? target.color.Get() : target.depth.Get();
    if (sized) {
        glNamedFramebufferTexture(_target.Id(), GL_COLOR_ATTACHMENT0, target.color ? Uploaded(*target.color) : 0, 0);
        glNamedFramebufferTexture(_target.Id(), GL_DEPTH_ATTACHMENT, target.depth ? Uploaded(*target.depth) : 0, 0);
        const bool hasStencil = target.depth && target.depth->format == TextureFormat::Depth;
        glNamedFramebufferTexture(_target.Id(), GL_STENCIL_ATTACHMENT, hasStencil ? Uploaded(*target.depth) : 0, 0);
        glNamedFramebufferDrawBuffer(_target.Id(), target.color ? GL_COLOR_ATTACHMENT0 : GL_NONE);
        if (target.color) target.color->drawings++;
        _hasColorAndDepth = target.color && hasStencil;
    }
    _bound = sized ? _target.Id() : _surface.Target();
    glBindFramebuffer(GL_FRAMEBUFFER, _bound);
    _width = sized ? sized->width : _surface.Width();
    _height = sized ? sized->height : _surface.Height();
    glViewport(0, 0, _width, _height);
    glDisable(GL_SCISSOR_TEST);
}

void GlDevice::Do(const Commands::Clear& clear) {
    // Whatever was drawn before, all channels are written.
    if (clear.color) glClearColor(clear.color->r, clear.color->g, clear.color->b, clear.color->a);
    if (clear.depth) {
        glClearDepth(*clear.depth);
        glDepthMask(true);
    }
    glClear((clear.color ? GL_COLOR_BUFFER_BIT : 0) | (clear.depth ? GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT : 0));
}

void GlDevice::Do(const Commands::Copy& copy) {
    if (!copy.from) return;
    const FrameCosts::Scope cost("copy", copy.from->name);
    const PixelArea area(copy.area.value_or(Rect{0, 0, float(_width), float(_height)}));
    const int32_t right = area.x + area.width, top = area.y + area.height;
    glNamedFramebufferTexture(_source.Id(), GL_COLOR_ATTACHMENT0, Uploaded(*copy.from), 0);
    glDisable(GL_SCISSOR_TEST);
    glBlitNamedFramebuffer(
        _source.Id(), _bound, area.x, area.y, right, top, area.x, area.y, right, top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void GlDevice::Do(const Commands::SetViewport& viewport) {
    const PixelArea area(viewport.area);
    glViewport(area.x, area.y, area.width, area.height);
}

void GlDevice::Do(const Commands::SetClip& clip) {
    SetSwitch(GL_SCISSOR_TEST, clip.area.has_value());
    if (!clip.area) return;
    const PixelArea area(*clip.area);
    glScissor(area.x, area.y, area.width, area.height);
}

void GlDevice::Do(const Commands::SetCamera& camera) {
    static const String view = "viewMatrix", projection = "projectionMatrix", both = "viewProjectionMatrix";
    _values.Set(view, camera.view);
    _values.Set(projection, camera.projection);
    _values.Set(both, camera.projection * camera.view);
}

void GlDevice::Do(const Commands::SetStencil& stencil) {
    const StencilState state = stencil.state.value_or(StencilState());
    SetSwitch(GL_STENCIL_TEST, state.compFunc != StencilCompare::Disabled);
    glStencilMask(state.writeMask);
    if (state.compFunc == StencilCompare::Disabled) return;
    const auto operation = [](StencilOperation value) {
        constexpr std::array<uint32_t, 8> all = {
            GL_KEEP, GL_ZERO, GL_REPLACE, GL_INCR, GL_DECR, GL_INVERT, GL_INCR_WRAP, GL_DECR_WRAP};
        return all.at(size_t(value));
    };
    glStencilFunc(GL_NEVER + int32_t(state.compFunc) - 1, state.referenceValue, state.readMask); // in the same order
    glStencilOp(operation(state.failOperation), operation(state.zFailOperation), operation(state.passOperation));
}

void GlDevice::Do(const Commands::SetKeyword& keyword) {
    if (keyword.isOn)
        _keywords.Add(keyword.name);
    else
        _keywords.Remove(keyword.name);
}

void GlDevice::Do(const Commands::SetValue& value) { _values.Set(value.name, value.value); }

void GlDevice::Do(const Commands::DrawMesh& drawing) {
    if (!drawing.mesh || !drawing.material || !drawing.material->shader) return;
    const auto [start, count] = drawing.mesh->Part(drawing.part);
    if (count == 0) return;
    Shader& shader = *drawing.material->shader;
    const FrameCosts::Scope cost("draw with", shader.name);
    SetPassState(shader.passes[drawing.pass]);
    const uint32_t kind = Use(drawing);
    Bind(*drawing.mesh);
    const bool isFirst = _isSoftware && _compiled.Add(kind);
    const double before = isFirst ? FrameCosts::ThreadTime() : 0;
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, reinterpret_cast<const void*>(start * sizeof(uint32_t)));
    if (isFirst && FrameCosts::ThreadTime() - before > ShortestCompilation) CompileForOtherTarget(drawing);
    _unflushedTriangles += count / 3;
    FlushAfter(_hasFlushed ? TrianglesBetweenFlushes : TrianglesBeforeFlush);
}

void GlDevice::Do(const Commands::BeginScope& scope) {
    glPushDebugGroup(GL_DEBUG_SOURCE_APPLICATION, 0, -1, scope.name.CString());
}

void GlDevice::Do(const Commands::EndScope&) { glPopDebugGroup(); }

void GlDevice::Bind(Mesh& mesh) {
    Twin<GlMesh>& twin = FindTwin(_meshes, mesh);
    auto& [vertices, indices, layout, blendShapes] = twin.own;
    if (twin.version != mesh.Version()) {
        if (!layout.Id()) {
            vertices = MakeBuffer();
            indices = MakeBuffer();
            layout = MakeLayout(vertices.Id(), indices.Id());
        }
        const MeshData& data = mesh.Data();
        glNamedBufferData(vertices.Id(), data.vertices.size() * sizeof(Vertex), data.vertices.data(), GL_DYNAMIC_DRAW);
        glNamedBufferData(indices.Id(), data.indices.size() * sizeof(uint32_t), data.indices.data(), GL_DYNAMIC_DRAW);
        if (!mesh.Skin().blendShapes.empty()) {
            if (!blendShapes.Id()) blendShapes = MakeBuffer();
            AddBlendShapes(mesh.Skin(), data.vertices.size(), layout.Id(), blendShapes.Id());
        }
        twin.version = mesh.Version();
    }
    glBindVertexArray(layout.Id());
}

uint32_t GlDevice::Uploaded(Texture& texture) {
    Twin<GlObject>& twin = FindTwin(_textures, texture);
    if (!twin.own.Id()) twin.own = MakeTexture(texture);
    if (twin.version != texture.Version()) {
        const FrameCosts::Scope cost("upload", texture.name);
        Upload(texture, twin.own.Id());
        twin.version = texture.Version();
        texture.FreePixels();
    }
    if (const int32_t sampling = QualityLevels::masterTextureLimit * 2 + QualityLevels::isAnisotropic;
        texture.hasMipMaps && std::exchange(twin.sampling, sampling) != sampling) {
        glTextureParameterf(twin.own.Id(), GL_TEXTURE_MIN_LOD, QualityLevels::masterTextureLimit);
        if (epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic"))
            glTextureParameterf(twin.own.Id(), GL_TEXTURE_MAX_ANISOTROPY_EXT, QualityLevels::isAnisotropic ? 8 : 1);
    }
    return twin.own.Id();
}

const GlProgram& GlDevice::Compiled(Shader& shader, int32_t pass, const Set<String>& keywords) {
    const std::array lists = {&shader.keywords, &shader.passes[pass].keywords};
    const auto isOn = [&](const String& keyword) { return keywords.Contains(keyword) || _keywords.Contains(keyword); };
    uint64_t key = pass;
    int32_t bit = 8;
    for (const List<String>* list : lists)
        for (const String& keyword : *list) key |= uint64_t{isOn(keyword)} << bit++;
    GlPrograms& programs = FindTwin(_shaders, shader).own;
    const std::optional<GlProgram>* program = programs.Find(key);
    if (!program) {
        std::vector<String> used;
        for (const List<String>* list : lists) std::ranges::copy_if(*list, std::back_inserter(used), isOn);
        const FrameCosts::Scope cost("compile", shader.name);
        std::optional<GlProgram>& compiled = programs.Add(key, {});
        Guard([&] { compiled.emplace(shader, shader.passes[pass], used); });
        program = &compiled;
    }
    if (*program) return **program;
    if (&shader == &_missing) throw NotSupportedException("OpenGL compiles no shader.");
    return Compiled(_missing, 0, {});
}

// Mesa names what it caches after the program, and changes the program when it compiles it for a kind of textures or
// targets. If the same program is then compiled for another kind, that gets a name that the next start doesn't look
// for. So a rehearsal, which fills the cache, uses each program once.
void GlDevice::CompileForOtherTarget(const Commands::DrawMesh& drawing) {
    const bool isOnSurface = _bound == _surface.Target();
    if (!_isMain) Renew(*drawing.material->shader);
    if (isOnSurface || _hasColorAndDepth) {
        Use(drawing);
        const double before = FrameCosts::ThreadTime();
        glBindFramebuffer(GL_FRAMEBUFFER, isOnSurface ? _unseen.Id() : _surface.Target());
        glDrawElements(GL_TRIANGLES, 1, GL_UNSIGNED_INT, nullptr); // a single vertex is no triangle
        glBindFramebuffer(GL_FRAMEBUFFER, _bound);
        if (_isMain) timeOfCompiling += FrameCosts::ThreadTime() - before;
    }
    if (!_isMain) Renew(*drawing.material->shader);
}

void GlDevice::Renew(Shader& shader) {
    GlPrograms& programs = FindTwin(_shaders, shader).own;
    _used.push_back(std::exchange(programs, {})); // or OpenGL would give their ids to others
}

uint32_t GlDevice::Use(const Commands::DrawMesh& drawing) {
    const GlProgram& program = Compiled(*drawing.material->shader, drawing.pass, drawing.material->keywords);
    glUseProgram(program.Id());
    return SetValues(program, drawing);
}

uint32_t GlDevice::SetValues(const GlProgram& program, const Commands::DrawMesh& drawing) {
    uint32_t kind = program.Id();
    const ShaderValue toWorld = drawing.toWorld;
    for (const GlProgram::Uniform& uniform : program.Uniforms()) {
        const ShaderValue* value = uniform.name == "objectMatrix" ? &toWorld : drawing.values.Find(uniform.name);
        if (!value) value = drawing.material->values.Find(uniform.name);
        if (!value) value = _values.Find(uniform.name);
        if (uniform.unit < 0) {
            program.Set(uniform, value);
        } else {
            const auto* given = value ? std::get_if<Handle<Texture>>(value) : nullptr;
            Texture& texture = given && *given ? **given : _white;
            glBindTextureUnit(uniform.unit, Uploaded(texture));
            kind = HashCombine(kind, KindOf(texture));
        }
    }
    return kind;
}

} // namespace Engine
