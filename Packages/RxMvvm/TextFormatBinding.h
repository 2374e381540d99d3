#pragma once
#include "Localization/Localization.h"
#include "RxMvvm/BindingErrors.h"
#include "Types/Any.h"
#include "Ui/Label.h"

#include <map>

namespace Jub::RxMvvm {

// Fills the named placeholders of a label's format. Each argument rewrites the label; missing ones show as nothing.
// An argument that has no placeholder is an error, except in a localized format. Copies are the same binding.
class TextFormatBinding {
public:
    // Localized arguments show their ids when no texts are given.
    TextFormatBinding(Handle<Label> label, BindingErrors errors, std::shared_ptr<ILocalization> texts);

    const TextFormatBinding& WithArg(const String& name, const Any& value) const;
    const TextFormatBinding& WithLocalizedArg(const String& name, const LocalizedStringId& id) const;
    template<class T>
    const TextFormatBinding& WithObservableArg(
        const String& name, const Observable<T>& values, CompositeDisposable& container) const {
        container.Add(values.Subscribe([self = *this, name](const T& value) { self.WithArg(name, value); }));
        return *this;
    }
    const TextFormatBinding& WithObservableLocalizedArg(
        const String& name, const Observable<LocalizedStringId>& ids, CompositeDisposable& container) const;

    // Sets the format or an argument without writing the label.
    void SetFormat(const String& format) const { _state->format = format; }
    void SetFormatId(const LocalizedStringId& id) const { _state->formatId = id; }
    // Writes the label in the current language, once there is a format.
    void Refresh() const {
        _errors.Run([this] { Show(); });
    }

private:
    struct State {
        Handle<Label> label;
        std::shared_ptr<ILocalization> texts;
        String format;
        std::optional<LocalizedStringId> formatId;
        std::map<String, Any> arguments;
        std::map<String, LocalizedStringId> localizedArguments;
    };

    const TextFormatBinding& Show(const String& changedArgument = {}) const;

    std::shared_ptr<State> _state;
    BindingErrors _errors;
};

} // namespace Jub::RxMvvm
