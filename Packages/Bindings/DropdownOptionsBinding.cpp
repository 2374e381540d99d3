#include "Bindings/BindingElement.h"
#include "Localization/Localization.h"
#include "Mvvm/CollectionAdapter.h"
#include "Ui/Dropdown.h"

namespace Kvd::Mvvm::Bindings {

// The options of a drop-down, one for each item of a collection. The chosen item stays the same one while others come
// and go. Views bind the options before the choice.
class DropdownOptionsBinding final : public ControlBinding<Dropdown, std::shared_ptr<CollectionAdapter>> {
public:
    bool bindText = true, bindIcon = false;
    bool textLocalize = false; // the text is the id of one in the player's language
    // From the item to what its option shows.
    String textPath, iconPath;
    std::unique_ptr<ValueConverter> textConverter, iconConverter;

    DropdownOptionsBinding() { _hasChildren = true; }

private:
    void OnBind() override {
        if (!textLocalize) return;
        _localization = bindingContext().Get<ILocalization>();
        if (!_localization) throw InvalidOperationException("There are no texts around the view.");
        _textChanges = _localization->stringsChanged().Subscribe([this] { _isOld = true; });
    }

    struct Option {
        BoundValue text, icon;
    };

    void Set(const std::shared_ptr<CollectionAdapter>& value) override {
        Clear();
        _items = value;
        if (!_items) return ShowOptions();
        for (int32_t i = 0; i < _items->Count(); i++) AddOption(i);
        _changes = _items->ObserveChanges().Subscribe([this](const CollectionChange& change) { OnChange(change); });
        UpdateOptions();
    }
    void OnUpdateChildren() override {
        if (!_items) return;
        _items->Update();
        UpdateOptions();
    }
    void OnUnbind() override {
        _textChanges.Dispose();
        Clear();
    }

    void Clear() {
        _changes.Dispose();
        _items = nullptr;
        _options.clear();
        _isOld = true;
    }

    // One that can't be read has no text.
    void AddOption(int32_t index) {
        const auto option = std::make_shared<Option>();
        _options.insert(_options.begin() + index, option);
        Guard([&] { *option = MakeOption(index); });
    }
    Option MakeOption(int32_t index) const {
        const BindingSource item = _items->GetItem(index);
        const auto bind = [&](bool isBound, const String& path) {
            return isBound && item ? BoundValue(item, BindingPath::Find(item.type(), path)) : BoundValue();
        };
        return {bind(bindText, textPath), bind(bindIcon, iconPath)};
    }

    void OnChange(const CollectionChange& change) {
        using enum CollectionChange::Kind;
        if (change.kind == Started) _chosen = target->value();
        if (change.kind == ItemInserted) {
            AddOption(change.index);
            _chosen += _chosen >= change.index;
        }
        if (change.kind == ItemDeleted) {
            _options.erase(_options.begin() + change.index);
            _chosen -= _chosen > change.index;
        }
        if (change.kind != Completed) return;
        _isOld = true;
        UpdateOptions();
        target->value(_chosen);
    }

    void UpdateOptions() {
        std::exception_ptr error; // which doesn't stop the others
        for (size_t i = 0; i < _options.size(); i++) {
            const std::shared_ptr<Option> option = _options[i];
            try {
                _isOld |= option->text.Update();
                _isOld |= option->icon.Update();
            } catch (...) {
                error = std::current_exception();
            }
        }
        if (_isOld) ShowOptions();
        if (error) std::rethrow_exception(error);
    }

    void ShowOptions() {
        const auto show = [this]<class T>(const BoundValue& bound, const auto& converter, T& shown) {
            if (bound.value().IsNull()) return;
            shown = Convert<T>(converter ? converter->Convert(bound.value(), bindingContext()) : bound.value());
        };
        List<DropdownOption> options;
        for (const auto& each : _options) {
            const Option& option = *each;
            DropdownOption shown;
            show(option.text, textConverter, shown.text);
            if (textLocalize) shown.text = _localization->GetStringOrEmpty(shown.text);
            show(option.icon, iconConverter, shown.image);
            options.Add(std::move(shown));
        }
        _isOld = false;
        target->options(options);
    }

    std::shared_ptr<ILocalization> _localization;
    std::shared_ptr<CollectionAdapter> _items;
    Disposable _changes, _textChanges;
    std::vector<std::shared_ptr<Option>> _options; // reading one may change the list
    int32_t _chosen = -1;
    bool _isOld = true;
};
DESCRIBE(DropdownOptionsBinding, BASE(BindingElement) FIELDS(target, bindText, bindIcon, textLocalize, textPath,
                                     iconPath, textConverter, iconConverter))

} // namespace Kvd::Mvvm::Bindings
