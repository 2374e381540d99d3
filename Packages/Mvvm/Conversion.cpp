#include "Mvvm/Conversion.h"

#include "Mvvm/BoundValue.h"
#include "Mvvm/Command.h"
#include "Text/AnyText.h"
#include "Text/Parse.h"
#include "Types/Numbers.h"

namespace Kvd::Mvvm {

namespace {

template<class To, class From> To Cast(const From& number) {
    if constexpr (std::same_as<From, Decimal> && std::integral<To>)
        return number.template ToInteger<To>();
    else if constexpr (std::same_as<From, Decimal> && std::floating_point<To>)
        return std::same_as<To, float> ? number.ToFloat() : number.ToDouble();
    else if constexpr (std::floating_point<From> && std::integral<To>)
        return CastToInteger<To>(number);
    else
        return static_cast<To>(number);
}

template<class To> std::optional<To> ToNumber(const Type& type, const void* value) {
    std::optional<To> number;
    if (type.kind == Kind::Text) {
        const auto& text = *static_cast<const String*>(value);
        return text.IsNullOrEmpty() ? To() : Parse<To>(text);
    }
    if (type.kind == Kind::Enum) return Cast<To>(type.ReadInteger(value));
    VisitNumber(type, [&]<class From>(Tag<From>) { number = Cast<To>(*static_cast<const From*>(value)); });
    return number;
}

// A pointer, link or handle to the same object; its owner is kept alive.
Any Refer(const BindingSource& object, const Type& to) {
    OwnedValue holder = to.Create();
    void* part = object ? object.type().Cast(object.object(), to.element()) : nullptr;
    if (object && !part) return {};
    if (part) to.holder->construct(holder.get(), part, {std::make_shared<BindingSource>(object), part});
    return Any(to, holder.get());
}

// Something else that can be executed and says whether it can now, as a ReactiveCommand does.
class ExecutableObject : public ICommand {
public:
    explicit ExecutableObject(const BindingSource& object)
        : _canExecute(object, BindingPath::Find(object.type(), "CanExecute")),
          _execute(Convert<ActionValue>(object.value())) {}

    bool CanExecute() override {
        _canExecute.Update();
        return _canExecute.value().Get<bool>();
    }
    void Execute() override { _execute.Invoke(); }

private:
    BoundValue _canExecute;
    ActionValue _execute;
};

Any TryConvert(const Any& value, const Type& to) {
    const Type& from = value.GetType();
    Any result;
    if (VisitNumber(to,
            [&]<class T>(Tag<T>) {
        if (const std::optional<T> number = ToNumber<T>(from, value.Data())) result = *number;
    }) &&
        !result.IsNull())
        return result;
    if (to.kind == Kind::Text) {
        const String text = ToText(value);
        return Any(to, &text);
    }
    if (from.kind == Kind::Optional) {
        const void* held = from.holder->get(value.Data());
        if (!held) throw NullReferenceException();
        return Convert(Any(from.element(), held), to);
    }
    if (to.kind == Kind::Optional && to.element() == from) {
        const OwnedValue optional = to.Create();
        to.holder->construct(optional.get(), nullptr, nullptr);
        void* held = to.holder->get(optional.get());
        from.value->destroy(held);
        from.value->copy(held, value.Data());
        return Any(to, optional.get());
    }
    if (to == TypeOf<CommandValue>()) {
        if (const auto* action = value.As<ActionValue>()) return CommandValue(*action);
        if (from.holder && from.element().Is(TypeOf<ICommand>()))
            return CommandValue(BindingSource(value).As<ICommand>());
        if (from.FindMember("CanExecute")) return CommandValue(std::make_shared<ExecutableObject>(value));
    }
    if (to == TypeOf<ActionValue>() && (from.holder ? from.element() : from).FindAction("Execute")) {
        const BindingSource command = value;
        return command ? ActionValue(command, BindingPath::Find(command.type(), "Execute")) : ActionValue();
    }
    if (to.holder && from.holder && to.value->copy) return Refer(value, to);
    return {};
}

} // namespace

Any Convert(const Any& value, const Type& to) {
    if (value.IsNull() && to.holder && to.kind != Kind::Optional) return to.Create();
    if (value.IsNull()) throw NullReferenceException();
    if (value.GetType() == to) return value;
    Any converted = TryConvert(value, to);
    if (converted.IsNull())
        throw InvalidCastException("Cannot cast `" + value.GetType().fullName + "` to `" + to.fullName + "`");
    return converted;
}

bool IsNothing(const Any& value) {
    if (value.IsNull()) return true;
    const Type& type = value.GetType();
    return type.kind == Kind::Text ? static_cast<const String*>(value.Data())->IsNull()
                                   : type.holder && !type.holder->get(value.Data());
}

} // namespace Kvd::Mvvm
