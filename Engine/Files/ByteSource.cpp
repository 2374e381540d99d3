#include "Files/ByteSource.h"

#include "Files/SystemError.h"

#include <fcntl.h>
#include <unistd.h>

namespace Engine {

void ByteSource::ReadFully(std::span<char> buffer) {
    while (!buffer.empty()) {
        const size_t count = Read(buffer);
        if (count == 0) throw InvalidDataException("The data ends too early.");
        buffer = buffer.subspan(count);
    }
}

Bytes ByteSource::ReadToEnd(size_t limit, size_t expected) {
    if (expected > limit / 2) expected = limit; // growing later would copy all that was read
    Bytes bytes;
    size_t count = 0;
    for (;;) {
        // Always room for one byte more, which shows whether this is the end.
        if (count == bytes.size()) bytes.resize(std::min(limit, std::max({expected, count * 2, size_t{4096}})) + 1);
        const size_t read = Read({bytes.data() + count, bytes.size() - count});
        if (read == 0) break;
        count += read;
        if (count > limit) throw InvalidDataException("There are more than " + std::to_string(limit) + " bytes.");
    }
    bytes.resize(count);
    return bytes;
}

FileSource::FileSource(String path) : _path(std::move(path)), _file(open(_path.CString(), O_RDONLY | O_CLOEXEC)) {
    if (_file < 0) ThrowSystemError("open", _path);
}

FileSource::~FileSource() { close(_file); }

size_t FileSource::Read(std::span<char> buffer) {
    ssize_t count;
    do count = read(_file, buffer.data(), buffer.size());
    while (count < 0 && errno == EINTR);
    if (count < 0) ThrowSystemError("read", _path);
    return count;
}

size_t MemorySource::Read(std::span<char> buffer) {
    const size_t count = _left.copy(buffer.data(), buffer.size());
    _left.remove_prefix(count);
    return count;
}

} // namespace Engine
