#pragma once
#include "Streams/ReactiveCommand.h"
#include "Types/Describe.h"

// For described classes with members that are reactive properties and commands.
namespace Engine {

// What every reactive property is, whatever its type: something with a member "value".
struct AnyReactiveProperty {};
DESCRIBED(AnyReactiveProperty)

template<class P> requires std::derived_from<P, ReadOnlyReactiveProperty<typename P::Item>>
const Type& DescribeType(Tag<P>) {
    using Self = P;
    static const Type& type = TypeBuilder(FullName<P>(), "ReactiveProperty", ClassShape<P>())
                                  .Base({&TypeOf<AnyReactiveProperty>(), 0, nullptr, nullptr}) PROPERTIES(value)
                                      VOLATILE(value)
                                  .Done();
    return type;
}

template<class T> const Type& DescribeType(Tag<ReactiveCommand<T>>) {
    using Self = ReactiveCommand<T>;
    static constexpr auto execute = [] {
        if constexpr (std::same_as<T, Unit>)
            return static_cast<void (Self::*)() const>(&Self::Execute);
        else
            return static_cast<void (Self::*)(T) const>(&Self::Execute);
    }();
    static const Type& type = TypeBuilder(FullName<Self>(), "ReactiveCommand", ClassShape<Self>())
                                  PROPERTIES(CanExecute)
                                      .Actions({ToAction<Self, execute>("Execute", decltype(SignatureOf(execute)){})})
                                      .Done();
    return type;
}

} // namespace Engine
