#include "RxMvvm/TextFormatBinding.h"

#include "Bindings/NamedFormat.h"
#include "Text/AnyText.h"

namespace Jub::RxMvvm {

TextFormatBinding::TextFormatBinding(Handle<Label> label, BindingErrors errors, std::shared_ptr<ILocalization> texts)
    : _state(std::make_shared<State>(State{.label = std::move(label), .texts = std::move(texts)})),
      _errors(std::move(errors)) {
    if (!_state->label) throw ArgumentNullException("text");
}

const TextFormatBinding& TextFormatBinding::WithArg(const String& name, const Any& value) const {
    _state->arguments[name] = value;
    return Show(name);
}

const TextFormatBinding& TextFormatBinding::WithLocalizedArg(const String& name, const LocalizedStringId& id) const {
    _state->arguments.erase(name);
    _state->localizedArguments[name] = id;
    return Show(name);
}

const TextFormatBinding& TextFormatBinding::WithObservableLocalizedArg(
    const String& name, const Observable<LocalizedStringId>& ids, CompositeDisposable& container) const {
    container.Add(
        ids.Subscribe([self = *this, name](const LocalizedStringId& id) { self.WithLocalizedArg(name, id); }));
    return *this;
}

const TextFormatBinding& TextFormatBinding::Show(const String& changedArgument) const {
    const auto localize = [this](const LocalizedStringId& id) {
        return _state->texts ? _state->texts->GetStringOrEmpty(id) : ToText(id);
    };
    const String format = _state->formatId ? localize(*_state->formatId) : _state->format;
    if (!_state->label || format.IsNull()) return *this;
    const auto parsed = Kvd::Mvvm::NamedFormat::Parse(format);
    if (!_state->formatId && !changedArgument.IsNull() &&
        std::ranges::find(parsed.names, changedArgument) == parsed.names.end())
        throw ArgumentOutOfRangeException(changedArgument);
    std::vector<String> texts(parsed.names.size()); // the arguments only refer to them
    std::vector<FormatArgument> arguments(parsed.names.size());
    for (size_t i = 0; i < arguments.size(); i++) {
        if (const auto value = _state->arguments.find(parsed.names[i]); value != _state->arguments.end())
            arguments[i] = ToArgument(value->second);
        else if (const auto id = _state->localizedArguments.find(parsed.names[i]);
            id != _state->localizedArguments.end())
            arguments[i] = texts[i] = localize(id->second);
    }
    _state->label->text(Format(parsed.pattern.View(), std::span<const FormatArgument>(arguments)));
    return *this;
}

} // namespace Jub::RxMvvm
