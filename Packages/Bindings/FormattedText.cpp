#include "Bindings/FormattedText.h"

#include "Bindings/BindingElement.h"
#include "Bindings/NamedFormat.h"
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

    const NamedFormat parsed = NamedFormat::Parse(format);
    for (const String& name : parsed.names) addValue(name.View());
    _pattern = parsed.pattern;
    if (const auto texts = _values.empty() ? nullptr : context.Get<ILocalization>())
        _textChanges = texts->stringsChanged().Subscribe([this] { _isOld = true; });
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
