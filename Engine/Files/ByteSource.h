#pragma once
#include "Types/Bytes.h"
#include "Types/String.h"

namespace Engine {

// Bytes that are read piece by piece, for what is too large to hold twice.
class ByteSource {
public:
    virtual ~ByteSource() = default;

    // Fills the front of the buffer and answers how many bytes; none only at the end.
    virtual size_t Read(std::span<char> buffer) = 0;

    // Fills the whole buffer; an end before that is an error.
    void ReadFully(std::span<char> buffer);

    // All that is left; more than the limit is an error. Memory for the expected size is taken at once.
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

// Reads bytes that somebody else holds.
class MemorySource : public ByteSource {
public:
    explicit MemorySource(std::string_view bytes) : _left(bytes) {}

    size_t Read(std::span<char> buffer) override;

private:
    std::string_view _left;
};

} // namespace Engine
