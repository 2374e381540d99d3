#include "Bindings/FormattedText.h"
#include "Bindings/UIBindings.h"
#include "Localization/Localization.h"
#include "Ui/Label.h"

namespace Kvd::Mvvm {

// On a label: shows a text as it is, without values in it. Not used by the game.
class TextLocalizer final : public StaticBindingBehaviour {
public:
    const LocalizedStringId& id() const { return _id; }
    void id(const LocalizedStringId& id) {
        _id = id;
        Show();
    }

private:
    void OnBind() override {
        _localization = bindingContext()->Get<ILocalization>();
        if (_localization) _changes = _localization->stringsChanged().Subscribe([this] { Show(); });
        Show();
    }
    void OnUnbind() override {
        _changes.Dispose();
        _localization = nullptr;
    }

    void Show() const {
        if (_localization) Object().RequireComponent<Label>().text(_localization->GetStringOrEmpty(_id));
    }

    LocalizedStringId _id;
    std::shared_ptr<ILocalization> _localization;
    Disposable _changes;
};
DESCRIBED(TextLocalizer)
DESCRIBE(TextLocalizer, BASE(StaticBindingBehaviour) PROPERTIES(id))

namespace Bindings {

// Shows a text in the player's language, with values of what the path leads to.
class TextLocalizedTextBinding final : public ControlBinding<Label, BindingSource> {
public:
    LocalizedStringId localizationId;
    // Where the view model has the id instead.
    String lidBindingPath;
    std::unique_ptr<ValueConverter> lidConverter;
    List<FormattedTextPlaceholder> placeholders;

    TextLocalizedTextBinding() { _hasChildren = true; }

private:
    void OnBind() override {
        _localization = bindingContext().Get<ILocalization>();
        if (!_localization) throw InvalidOperationException("There are no texts around the view.");
        _changes = _localization->stringsChanged().Subscribe([this] { _text.reset(); });
        _id = localizationId;
        if (!lidBindingPath.IsNullOrEmpty())
            _boundId = BoundValue(source(), BindingPath::Find(source().type(), lidBindingPath));
    }
    void OnUnbind() override {
        _changes.Dispose();
        _text.reset();
        _boundId = {};
        _values = {};
    }

    void Set(const BindingSource& value) override {
        _values = value;
        _text.reset();
        OnUpdateChildren();
    }
    void OnUpdateChildren() override {
        if (_boundId.source() && _boundId.Update()) {
            const Any& id = _boundId.value();
            _id = Convert<String>(lidConverter ? lidConverter->Convert(id, bindingContext()) : id);
            _text.reset();
        }
        if (!_text) _text.emplace(_localization->GetStringOrEmpty(_id), placeholders, _values, bindingContext());
        if (_text->Update()) target->text(_text->text());
    }

    std::shared_ptr<ILocalization> _localization;
    Disposable _changes;
    LocalizedStringId _id;
    BoundValue _boundId;
    BindingSource _values;
    std::optional<FormattedText> _text;
};
DESCRIBE(TextLocalizedTextBinding,
    BASE(BindingElement) FIELDS(target, localizationId, lidBindingPath, lidConverter, placeholders))

} // namespace Bindings
} // namespace Kvd::Mvvm
