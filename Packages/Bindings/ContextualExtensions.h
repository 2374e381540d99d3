#pragma once
#include "Mvvm/BindingContext.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm {

// Members that a view model gains where it is shown, such as whether it is the one that the screen around it has
// selected. An extension is a described class that is made of the view model and the context:
//
//     static const Extends<IRegionViewModel, SelectableRegionExtension> entry;
namespace ContextualExtensions {

using Make = BindingSource (*)(const BindingSource& source, const BindingContext& context);

void Register(TypeFunction target, TypeFunction extension, Make make);

// Makes the extension of the source that has this full class name. Throws when there is none for this source.
BindingSource Extend(const BindingSource& source, const String& name, const BindingContext& context);

} // namespace ContextualExtensions

template<class TTarget, class TExtension> struct Extends {
    Extends() {
        ContextualExtensions::Register(&TypeOf<TTarget>, &TypeOf<TExtension>,
            [](const BindingSource& source, const BindingContext& context) -> BindingSource {
            return std::make_shared<TExtension>(source.As<TTarget>(), context);
        });
    }
};

} // namespace Kvd::Mvvm
