#pragma once
#include "Render/GlProgram.h"
#include "Render/RenderDevice.h"

namespace Engine {

// Draws with OpenGL 3.3 and a few extensions. Meshes, textures and shaders are uploaded when they are first drawn, and
// again when they change.
class GlDevice final : public RenderDevice {
public:
    explicit GlDevice(const Surface& surface);
    ~GlDevice() override;

    void Execute(const CommandBuffer& commands) override;

private:
    using Commands = CommandBuffer;
    struct GlMesh {
        GlObject vertices, indices, layout, blendShapes;
    };
    // By pass and keywords; empty where the source doesn't compile.
    using GlPrograms = Map<uint64_t, std::optional<GlProgram>>;
    // The device's copy of an engine object.
    template<class T> struct Twin {
        Handle<EngineObject> original;
        uint32_t version = 0;
        int32_t sampling = 0; // the quality settings that were applied to a texture
        T own;
    };
    template<class T> using Twins = Map<int32_t, Twin<T>>; // by instance id

    template<class T> static Twin<T>& FindTwin(Twins<T>& twins, EngineObject& original);
    // Frees the copies of objects that are gone, and returns whether there were any.
    template<class T> static bool FreeGone(Twins<T>& twins);
    void FreeGoneTextures();

    void Do(const Commands::SetTarget& target);
    void Do(const Commands::Clear& clear);
    void Do(const Commands::Copy& copy);
    void Do(const Commands::SetViewport& viewport);
    void Do(const Commands::SetClip& clip);
    void Do(const Commands::SetCamera& camera);
    void Do(const Commands::SetStencil& stencil);
    void Do(const Commands::SetKeyword& keyword);
    void Do(const Commands::SetValue& value);
    void Do(const Commands::DrawMesh& drawing);
    void Do(const Commands::BeginScope& scope);
    void Do(const Commands::EndScope& scope);

    void Bind(Mesh& mesh);
    // Uploads what has changed in the texture, and returns its id in OpenGL.
    uint32_t Uploaded(Texture& texture);
    const GlProgram& Compiled(Shader& shader, int32_t pass, const Set<String>& keywords);
    // Lets the software renderer start when at least so many triangles wait.
    void FlushAfter(int32_t triangles);
    // Both return a number that stands for the program and the kinds of its textures.
    uint32_t Use(const Commands::DrawMesh& drawing);
    uint32_t SetValues(const GlProgram& program, const Commands::DrawMesh& drawing);
    void CompileForOtherTarget(const Commands::DrawMesh& drawing);
    // Compiles its programs anew when they are drawn next.
    void Renew(Shader& shader);

    const Surface& _surface;
    uint32_t _bound = 0;                       // the framebuffer that is drawn on
    int32_t _width, _height;                   // of the target
    bool _isSoftware = false, _isMain = false; // of the main thread, and not of a rehearsal
    int32_t _unflushedTriangles = 0;
    bool _hasFlushed = false; // in this command buffer
    uint32_t _executions = 0;
    GlObject _target, _source;
    // The software renderer compiles shaders once for the surface and once for textures. Whatever is drawn on one for
    // the first time is compiled for the other, too. Otherwise a frame in which the screen begins to keep its picture,
    // or no longer does, would compile all shaders again.
    GlObject _unseen;
    Texture _unseenColor{"Unseen", 1, 1}, _unseenDepth{"Unseen", 1, 1, TextureFormat::Depth};
    bool _hasColorAndDepth = true; // the target
    Set<uint32_t> _compiled;       // the numbers that SetValues has returned
    Twins<GlMesh> _meshes;
    Twins<GlObject> _textures;
    Twins<GlPrograms> _shaders;
    std::vector<GlPrograms> _used; // by a rehearsal
    Set<String> _keywords;
    ShaderValues _values;
    Shader _missing;
    Texture _white{"White", Picture{1, 1, {255, 255, 255, 255}}}; // instead of a picture that is missing
};

} // namespace Engine
