#pragma once
#include "Mvvm/BoundValue.h"
#include "Mvvm/ValueConverter.h"

namespace Kvd::Mvvm {

// What a placeholder stands for instead of the member of its name.
struct FormattedTextPlaceholder {
    String placeholder, path;
    std::unique_ptr<ValueConverter> converter;
};
DESCRIBED(FormattedTextPlaceholder)

// A text with values of a view model: "{name} is on level {level:N0}". A brace that belongs to the text has a backslash
// in front. A value that is a LocalizedStringId shows its text.
class FormattedText {
public:
    // An error when a placeholder begins within another one, does not end, or leads nowhere or to an action. The
    // placeholders and the context must outlive this.
    FormattedText(const String& format, const List<FormattedTextPlaceholder>& placeholders, const BindingSource& source,
        const BindingContext& context);

    // Says whether it is another text now.
    bool Update();
    const String& text() const { return _text; }

private:
    struct Value {
        BoundValue value;
        ValueConverter* converter;
    };

    String _pattern, _text; // the pattern has numbers instead of names
    std::vector<Value> _values;
    const BindingContext& _context;
    Disposable _textChanges;
    bool _isOld = true;
};

} // namespace Kvd::Mvvm
