#pragma once

namespace Kvd::JSON {

// A text that grows by pieces of a few bytes. Its memory serves the next text, too.
class TextBuffer {
public:
    void Append(std::string_view text) {
        memcpy(Room(text.size()), text.data(), text.size());
        _size += text.size();
    }
    void Append(char c) {
        *Room(1) = c;
        _size++;
    }
    void Clear() { _size = 0; }

    std::string Text() const { return _memory.substr(0, _size); }

private:
    char* Room(size_t size) {
        if (_memory.size() - _size < size) Grow(size);
        return &_memory[_size];
    }
    [[gnu::noinline]] void Grow(size_t size) { _memory.resize(std::max(_memory.size() * 2, _size + size + 256)); }

    std::string _memory;
    size_t _size = 0;
};

} // namespace Kvd::JSON
