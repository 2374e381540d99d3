#pragma once
#include <charconv>

namespace Kvd::JSON {

// A text that grows by pieces of a few bytes. Its memory serves the next text, too.
class TextBuffer {
public:
    TextBuffer() = default;
    TextBuffer(const TextBuffer&) = delete;
    TextBuffer& operator=(const TextBuffer&) = delete;

    void Append(std::string_view text) {
        memcpy(Room(text.size()), text.data(), text.size());
        _end += text.size();
    }
    void Append(char c) {
        *Room(1) = c;
        _end++;
    }
    template<std::integral T> void AppendNumber(T number) {
        constexpr size_t longest = 20;
        char* const start = Room(longest);
        _end = std::to_chars(start, start + longest, number).ptr;
    }
    void Clear() { _end = _memory.get(); }

    std::string Text() const { return {_memory.get(), _end}; }

private:
    char* Room(size_t size) {
        if (static_cast<size_t>(_limit - _end) < size) Grow(size);
        return _end;
    }
    [[gnu::noinline]] void Grow(size_t size) {
        const std::string_view text(_memory.get(), _end);
        const size_t capacity = text.size() * 2 + size + 256;
        auto memory = std::make_unique_for_overwrite<char[]>(capacity);
        _end = std::copy(text.begin(), text.end(), memory.get());
        _limit = memory.get() + capacity;
        _memory = std::move(memory);
    }

    std::unique_ptr<char[]> _memory;
    char *_end = nullptr, *_limit = nullptr; // of the text, and of the memory
};

} // namespace Kvd::JSON
