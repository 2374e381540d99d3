#include "Benchmarks/Support/Yardstick.h"

#include "Benchmarks/Support/Compare.h"

#include <epoxy/egl.h>
#include <epoxy/gl.h>

#include <random>

namespace Bench {

static double Median(std::vector<double> values) {
    std::ranges::nth_element(values, values.begin() + values.size() / 2);
    return values[values.size() / 2];
}

std::vector<Time> MeasureThrice(const std::function<std::vector<Time>()>& measure) {
    std::vector<Time> best = measure();
    for (int32_t i = 0; i < 2; i++) std::ranges::transform(best, measure(), best.begin(), std::ranges::min);
    std::ranges::sort(best);
    return best;
}

void Yardstick::Measure() {
    constexpr size_t kept = 9, atOnce = 3;
    for (size_t i = 0; i < atOnce; i++) {
        if (_lengths.size() == kept) {
            _lengths.erase(_lengths.begin());
            _processorTimes.erase(_processorTimes.begin());
        }
        const auto start = std::chrono::steady_clock::now();
        const double processorTime = ProcessorTime();
        Work();
        _processorTimes.push_back(ProcessorTime() - processorTime);
        _lengths.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    _length = Median(_lengths);
    _processorTime = Median(_processorTimes);
}

MemoryWalk::MemoryWalk() : _nodes(1 << 15) { // 2 MB
    std::vector<uint32_t> order(_nodes.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::shuffle(order, std::minstd_rand());
    for (size_t i = 0; i < order.size(); i++) {
        _nodes[order[i]].next = order[(i + 1) % order.size()];
        std::ranges::fill(_nodes[order[i]].values, 1 + i % 7);
    }
    Measure();
}

void MemoryWalk::Work() {
    uint32_t at = 0;
    for (int32_t i = 0; i < 20'000; i++) {
        const Node& node = _nodes[at];
        for (const float value : node.values) _sum = _sum * 0.5f + value;
        at = node.next;
    }
    Keep(_sum);
}

// While it lives, the picture's own context is the current one.
class BarePicture::OwnContext {
public:
    explicit OwnContext(EGLContext own = EGL_NO_CONTEXT) {
        if (own) eglMakeCurrent(_display, EGL_NO_SURFACE, EGL_NO_SURFACE, own);
    }
    ~OwnContext() { eglMakeCurrent(_display, EGL_NO_SURFACE, EGL_NO_SURFACE, _former); }

private:
    const EGLDisplay _display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    const EGLContext _former = eglGetCurrentContext();
};

static uint32_t CompileShader(GLenum kind, const char* source) {
    const uint32_t shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    return shader;
}

constexpr int32_t Columns = 48, Rows = 27; // of squares

BarePicture::BarePicture() {
    const OwnContext context;
    _surface = Surface::OpenInMemory(1280, 720);
    _context = eglGetCurrentContext();
    _program = glCreateProgram();
    // A wavy sheet of squares, once for each instance, further back each time.
    glAttachShader(_program, CompileShader(GL_VERTEX_SHADER, R"(#version 330
        layout(location = 0) in vec2 place;
        out vec2 at;
        out vec3 light;
        void main() {
            at = place * 4;
            float wave = sin(place.x * 9 + gl_InstanceID) * cos(place.y * 7);
            light = normalize(vec3(wave, 1, place.y)) * 0.5 + 0.5;
            gl_Position = vec4(place * 2 - 1 + wave * 0.02, 0.5 - 0.1 * gl_InstanceID, 1);
        })"));
    glAttachShader(_program, CompileShader(GL_FRAGMENT_SHADER, R"(#version 330
        in vec2 at;
        in vec3 light;
        uniform sampler2D pattern;
        out vec4 color;
        void main() { color = texture(pattern, at) * vec4(light, 1); })"));
    glLinkProgram(_program);

    std::vector<float> places;
    for (int32_t row = 0; row < Rows; row++)
        for (int32_t column = 0; column < Columns; column++)
            for (const auto& [x, y] : {std::pair{0, 0}, {1, 0}, {0, 1}, {0, 1}, {1, 0}, {1, 1}})
                places.insert(places.end(), {float(column + x) / Columns, float(row + y) / Rows});
    glCreateBuffers(1, &_buffer);
    glNamedBufferStorage(_buffer, places.size() * sizeof(float), places.data(), 0);
    glCreateVertexArrays(1, &_vertices);
    glVertexArrayVertexBuffer(_vertices, 0, _buffer, 0, 2 * sizeof(float));
    glVertexArrayAttribFormat(_vertices, 0, 2, GL_FLOAT, false, 0);
    glEnableVertexArrayAttrib(_vertices, 0);

    constexpr int32_t size = 256;
    std::vector<uint32_t> pixels(size * size);
    for (size_t i = 0; i < pixels.size(); i++) pixels[i] = 0xFF000000 | uint32_t(i * 2'654'435'761u) >> 8;
    glCreateTextures(GL_TEXTURE_2D, 1, &_texture);
    glTextureStorage2D(_texture, 9, GL_RGBA8, size, size);
    glTextureSubImage2D(_texture, 0, 0, 0, size, size, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glGenerateTextureMipmap(_texture);
    glTextureParameteri(_texture, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);

    glUseProgram(_program);
    glBindVertexArray(_vertices);
    glBindTextureUnit(0, _texture);
    glEnable(GL_DEPTH_TEST);
    Work(); // compiles the shaders
    Measure();
}

BarePicture::~BarePicture() {
    const OwnContext context(_context);
    _surface = nullptr; // and all that belongs to it
}

void BarePicture::Work() {
    constexpr int32_t sheets = 2;
    const OwnContext context(_context);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glDrawArraysInstanced(GL_TRIANGLES, 0, Columns * Rows * 6, sheets);
    glFinish();
}

} // namespace Bench
