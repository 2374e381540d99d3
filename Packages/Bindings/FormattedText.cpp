#include "Bindings/FormattedText.h"

#include "Bindings/BindingElement.h"
#include "Localization/Localization.h"
#include "Text/AnyText.h"
#include "Ui/Label.h"

namespace Kvd::Mvvm {

DESCRIBE(FormattedTextPlaceholder, FIELDS(placeholder, path, converter))

FormattedText::FormattedText(const String& format, const List<FormattedTextPlaceholder>& placeholders,
    const BindingSource& source, const BindingContext& context)
    : _context(context) {
    const auto addValue = [&](std::string_view name) {
        const auto given = std::find_if(placeholders.begin(), placeholders.end(),
            [name](const FormattedTextPlaceholder& placeholder) { return placeholder.placeholder == name; });
        const bool isGiven = given != placeholders.end();
        const BindingPath& path = BindingPath::Find(source.type(), isGiven ? given->path : String(name));
        if (path.type() == TypeOf<ActionValue>())
            throw InvalidOperationException("The placeholder " + String(name) + " is an action.");
        _values.push_back({BoundValue(source, path), isGiven ? given->converter.get() : nullptr});
    };

    std::string pattern;
    std::string_view rest = format.View();
    while (!rest.empty()) {
        const char character = rest[0];
        rest.remove_prefix(1);
        if (character == '\\' && !rest.empty() && rest[0] == '{') {
            pattern += "{{";
            rest.remove_prefix(1);
        } else if (character == '}') {
            pattern += "}}";
        } else if (character == '{') {
            const size_t end = rest.find_first_of("{}");
            if (end == rest.npos || rest[end] == '{')
                throw FormatException("A placeholder does not end in the text: " + format);
            const size_t nameEnd = std::min(rest.find(':'), end);
            pattern += "{" + std::to_string(_values.size()) + std::string(rest.substr(nameEnd, end - nameEnd)) + "}";
            addValue(rest.substr(0, nameEnd));
            rest.remove_prefix(end + 1);
        } else {
            pattern += character;
        }
    }
    _pattern = String(pattern);
}

bool FormattedText::Update() {
    for (Value& value : _values) _isOld |= value.value.Update();
    if (!std::exchange(_isOld, false)) return false;
    std::vector<Any> values;
    for (const Value& value : _values) {
        Any& shown = values.emplace_back(
            value.converter ? value.converter->Convert(value.value.value(), _context) : value.value.value());
        const auto* id = shown.As<LocalizedStringId>();
        if (const auto texts = id ? _context.Get<ILocalization>() : nullptr) shown = texts->GetStringOrEmpty(*id);
    }
    std::vector<FormatArgument> arguments;
    for (const Any& value : values) arguments.push_back(ToArgument(value));
    String text = Format(_pattern.View(), std::span<const FormatArgument>(arguments));
    if (text == _text) return false;
    _text = std::move(text);
    return true;
}

namespace Bindings {

// Shows a text with values of what the path leads to.
class TextFormattedTextBinding final : public ControlBinding<Label, BindingSource> {
public:
    String formatString;
    List<FormattedTextPlaceholder> placeholders;

    TextFormattedTextBinding() { _hasChildren = true; }

private:
    void Set(const BindingSource& value) override {
        _text.reset();
        if (value) _text.emplace(formatString, placeholders, value, bindingContext());
        OnUpdateChildren();
    }
    void OnUpdateChildren() override {
        if (_text && _text->Update()) target->text(_text->text());
    }
    void OnUnbind() override { _text.reset(); }

    std::optional<FormattedText> _text;
};
DESCRIBE(TextFormattedTextBinding, BASE(BindingElement) FIELDS(target, formatString, placeholders))

} // namespace Bindings
} // namespace Kvd::Mvvm
