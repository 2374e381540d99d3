#pragma once
#include "Files/ByteSource.h"

struct z_stream_s;

namespace Engine {

// The container format around DEFLATE data.
enum class Wrapping { None, Zlib, Gzip };

Bytes Deflate(std::string_view bytes, Wrapping wrapping = Wrapping::None);

// Throws when the data is truncated, has trailing bytes or exceeds the limit.
Bytes Inflate(std::string_view bytes, size_t limit, Wrapping wrapping = Wrapping::None);

// Inflates what another source gives, piece by piece.
class InflatingSource : public ByteSource {
public:
    explicit InflatingSource(std::unique_ptr<ByteSource> source, Wrapping wrapping = Wrapping::None);

    size_t Read(std::span<char> buffer) override;

private:
    std::unique_ptr<ByteSource> _source;
    std::unique_ptr<z_stream_s, void (*)(z_stream_s*)> _stream;
    std::array<char, 65536> _input; // large, as each new piece costs the library a copy of its window
    bool _isAtEnd = false;
};

} // namespace Engine
