#pragma once
#include "Types/Bytes.h"
#include "Types/String.h"

namespace Engine {

// A stream of bytes, for data that is too large to hold twice.
class ByteSource {
public:
    virtual ~ByteSource() = default;

    // Fills the front of the buffer and returns the count; 0 only at the end.
    virtual size_t Read(std::span<char> buffer) = 0;

    // Fills the whole buffer; throws when the stream ends first.
    void ReadFully(std::span<char> buffer);

    // Returns the remaining bytes; throws beyond the limit. Memory for the expected size is allocated at once.
    Bytes ReadToEnd(size_t limit, size_t expected = 0);
};

class FileSource : public ByteSource {
public:
    explicit FileSource(String path);
    ~FileSource() override;
    FileSource(const FileSource&) = delete;
    FileSource& operator=(const FileSource&) = delete;

    size_t Read(std::span<char> buffer) override;

private:
    String _path;
    int _file;
};

// Reads from a buffer that it doesn't own.
class MemorySource : public ByteSource {
public:
    explicit MemorySource(std::string_view bytes) : _left(bytes) {}

    size_t Read(std::span<char> buffer) override;

private:
    std::string_view _left;
};

} // namespace Engine
