#pragma once
#include "Streams/ReactiveCommand.h"
#include "Types/Describe.h"

// Lets described classes have reactive properties and commands as members.
namespace Engine {

// The type-erased view of a reactive property: a source of values, beside its member "value".
DESCRIBED(Source)

template<class P> requires std::derived_from<P, ReadOnlyReactiveProperty<typename P::Item>>
const Type& DescribeType(Tag<P>) {
    using Self = P;
    constexpr auto source = [](void* self) -> void* { return static_cast<P*>(self)->Origin().Get(); };
    static const Type& type = TypeBuilder(FullName<P>(), "ReactiveProperty", ClassShape<P>())
                                  .Base({&TypeOf<Source>(), 0, source, nullptr}) PROPERTIES(value) VOLATILE(value)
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
