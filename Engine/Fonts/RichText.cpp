#include "Fonts/RichText.h"

#include "Render/Sprite.h"
#include "Scene/Application.h"
#include "Scene/ThemeColors.h"
#include "Text/Parse.h"

namespace Engine {

namespace {

// What holds from a tag to its end tag, or to the end of the text; tags of one kind can lie in each other.
template<class T> class Nested {
public:
    explicit Nested(T outermost) : _values{std::move(outermost)} {}

    T Current() const { return _values.back(); }
    void Open(T value) { _values.push_back(std::move(value)); }
    void Close() {
        if (_values.size() > 1) _values.pop_back();
    }

private:
    std::vector<T> _values;
};

class TagReader {
public:
    TagReader(const TextStyle& style, List<String>& links)
        : _style(style), _size(style.size), _color(style.color), _isBold(style.isBold), _links(links) {}

    // False when it is no tag, but text.
    bool Read(std::string_view tag) {
        const bool isEnd = tag.starts_with('/');
        if (isEnd) tag.remove_prefix(1);
        const size_t equals = std::min(tag.find('='), tag.size());
        std::string_view value = tag.substr(std::min(equals + 1, tag.size()));
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
        const String name = String(tag.substr(0, equals)).ToLower();

        if (name == "b") return Apply(_isBold, isEnd, std::optional(true));
        if (name == "color") return Apply(_color, isEnd, ReadColor(value));
        if (name == "size") return Apply(_size, isEnd, ReadSize(value));
        if (name != "link") return false;
        if (!isEnd) _links.Add(value);
        return Apply(_link, isEnd, std::optional(_links.Count() - 1));
    }

    TextRun Run(std::string_view text) const {
        return {text, _size.Current(), _color.Current(), _isBold.Current(), _link.Current()};
    }

private:
    template<class T> static bool Apply(Nested<T>& nested, bool isEnd, const std::optional<T>& value) {
        if (isEnd)
            nested.Close();
        else if (value)
            nested.Open(*value);
        return isEnd || value;
    }

    // A text that fades takes its colours along.
    std::optional<Color32> ReadColor(std::string_view text) const {
        std::optional<Color> color = ThemeColors::TryParseColor(text);
        if (color) color->a *= _style.color.a;
        return color;
    }

    std::optional<float> ReadSize(std::string_view text) const {
        const bool isPart = text.ends_with('%'), isChange = text.starts_with('+') || text.starts_with('-');
        if (isPart) text.remove_suffix(1);
        const std::optional<float> number = TryParse<float>(text);
        if (!number) return {};
        const float size = isPart ? _style.size * *number / 100 : isChange ? _style.size + *number : *number;
        constexpr float largest = 10000;
        return size >= 0 && size <= largest ? std::optional(size) : std::nullopt;
    }

    const TextStyle& _style;
    Nested<float> _size;
    Nested<Color32> _color;
    Nested<bool> _isBold;
    Nested<int32_t> _link{-1};
    List<String>& _links;
};

// Returns nullptr when the tag is not a sprite tag.
const Sprite* ReadIcon(std::string_view tag) {
    constexpr std::string_view start = "sprite=";
    if (!tag.starts_with(start) || !Application::IsThere()) return nullptr;
    return &Application::Get().GetAssets().Get<Sprite>(tag.substr(start.size()));
}

} // namespace

std::vector<TextRun> ReadRichText(std::string_view text, const TextStyle& style, List<String>& links) {
    std::vector<TextRun> runs;
    TagReader tags(style, links);
    size_t start = 0; // of the text since the last tag
    for (size_t open = text.find('<'); style.isRich && open < text.size(); open = text.find('<', open + 1)) {
        const size_t close = text.find_first_of("<>", open + 1);
        if (close >= text.size()) break;
        const TextRun before = tags.Run(text.substr(start, open - start));
        if (text[close] == '<') continue;
        const std::string_view tag = text.substr(open + 1, close - open - 1);
        const Sprite* icon = ReadIcon(tag);
        if (!icon && !tags.Read(tag)) continue;
        if (!before.text.empty()) runs.push_back(before);
        if (icon) runs.emplace_back(tags.Run(text.substr(close, 1))).icon = icon;
        start = close + 1;
    }
    if (start < text.size()) runs.push_back(tags.Run(text.substr(start)));
    return runs;
}

} // namespace Engine
