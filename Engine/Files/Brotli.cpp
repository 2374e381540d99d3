#include "Files/Brotli.h"

#include "Files/ByteSource.h"
#include "Types/Exception.h"

#include <brotli/decode.h>
#include <brotli/encode.h>

namespace Engine {

namespace {

const uint8_t* Unsigned(const char* bytes) { return reinterpret_cast<const uint8_t*>(bytes); }

class BrotliSource : public ByteSource {
public:
    explicit BrotliSource(std::string_view bytes) : _next(Unsigned(bytes.data())), _left(bytes.size()) {
        if (!_decoder) throw std::bad_alloc();
    }

    size_t Read(std::span<char> buffer) override {
        uint8_t* next = reinterpret_cast<uint8_t*>(buffer.data());
        size_t space = buffer.size();
        const auto result = BrotliDecoderDecompressStream(_decoder.get(), &_left, &_next, &space, &next, nullptr);
        const size_t size = buffer.size() - space;
        const bool isSound = result == BROTLI_DECODER_RESULT_NEEDS_MORE_INPUT ? size > 0 || EndsAfterFlush()
                             : result == BROTLI_DECODER_RESULT_SUCCESS        ? _left == 0
                                                                              : result != BROTLI_DECODER_RESULT_ERROR;
        if (!isSound) throw InvalidDataException("The compressed data is damaged.");
        return size;
    }

private:
    // An empty last block ends the stream without further output only where its writer has flushed.
    bool EndsAfterFlush() {
        const uint8_t lastBlock = 3, *next = &lastBlock;
        size_t remaining = 1, space = 0;
        return BrotliDecoderDecompressStream(_decoder.get(), &remaining, &next, &space, nullptr, nullptr) ==
               BROTLI_DECODER_RESULT_SUCCESS;
    }

    std::unique_ptr<BrotliDecoderState, void (*)(BrotliDecoderState*)> _decoder{
        BrotliDecoderCreateInstance(nullptr, nullptr, nullptr), BrotliDecoderDestroyInstance};
    const uint8_t* _next;
    size_t _left;
};

} // namespace

Bytes CompressBrotli(std::string_view bytes) {
    // The best quality takes ten times as long for a few percent.
    constexpr int quality = 9;
    size_t size = BrotliEncoderMaxCompressedSize(bytes.size());
    Bytes result(size, 0);
    if (!BrotliEncoderCompress(quality, BROTLI_DEFAULT_WINDOW, BROTLI_DEFAULT_MODE, bytes.size(),
            Unsigned(bytes.data()), &size, reinterpret_cast<uint8_t*>(result.data())))
        throw std::bad_alloc();
    result.resize(size);
    return result;
}

Bytes DecompressBrotli(std::string_view bytes, size_t limit) {
    return BrotliSource(bytes).ReadToEnd(limit, bytes.size() * 4);
}

} // namespace Engine
