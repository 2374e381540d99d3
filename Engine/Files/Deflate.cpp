#include "Files/Deflate.h"

#include "Types/Exception.h"

#include <zlib.h>

namespace Engine {

namespace {

// Returns the window bits, which also tell zlib what wraps the data.
int WindowBits(Wrapping wrapping) {
    switch (wrapping) {
    case Wrapping::None: return -MAX_WBITS;
    case Wrapping::Zlib: return MAX_WBITS;
    case Wrapping::Gzip: return MAX_WBITS + 16;
    }
    return 0;
}

} // namespace

Bytes Deflate(std::string_view bytes, Wrapping wrapping) {
    if (bytes.size() > UINT_MAX) throw ArgumentOutOfRangeException("bytes");
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, WindowBits(wrapping), 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    const std::unique_ptr<z_stream, int (*)(z_stream*)> owner(&stream, deflateEnd);
    Bytes result(deflateBound(&stream, bytes.size()), 0);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = bytes.size();
    stream.next_out = reinterpret_cast<Bytef*>(result.data());
    stream.avail_out = result.size();
    deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    return result;
}

Bytes Inflate(std::string_view bytes, size_t limit, Wrapping wrapping) {
    return InflatingSource(std::make_unique<MemorySource>(bytes), wrapping).ReadToEnd(limit, bytes.size() * 4);
}

InflatingSource::InflatingSource(std::unique_ptr<ByteSource> source, Wrapping wrapping)
    : _source(std::move(source)), _stream(new z_stream{}, [](z_stream* stream) {
          inflateEnd(stream);
          delete stream;
      }) {
    if (inflateInit2(_stream.get(), WindowBits(wrapping)) != Z_OK) throw std::bad_alloc();
}

size_t InflatingSource::Read(std::span<char> buffer) {
    const uint32_t size = std::min<size_t>(buffer.size(), UINT_MAX);
    _stream->next_out = reinterpret_cast<Bytef*>(buffer.data());
    _stream->avail_out = size;
    while (_stream->avail_out > 0 && !_isAtEnd) {
        if (_stream->avail_in == 0) {
            _stream->next_in = reinterpret_cast<Bytef*>(_input.data());
            _stream->avail_in = _source->Read(_input);
        }
        // Without input, when the data is cut, this fails as well.
        const int result = inflate(_stream.get(), Z_NO_FLUSH);
        _isAtEnd = result == Z_STREAM_END && _stream->avail_in == 0 && _source->Read(_input) == 0;
        if (result != Z_OK && !_isAtEnd) throw InvalidDataException("The compressed data is damaged.");
    }
    return size - _stream->avail_out;
}

} // namespace Engine
