#pragma once
#include "Mvvm/BindingContext.h"
#include "Mvvm/Command.h"
#include "Mvvm/ValueConverter.h"

namespace Kvd::Mvvm {

// Converts the view model of a list's item into a command that passes it to the nearest view model around the list
// that is a `Parent`. Without such a parent, the command does nothing. A view binds it as "click": "{|Name}".
template<class Item, class Parent, void (*Action)(Parent& parent, const std::shared_ptr<Item>& item)>
class ParentCommandConverter : public SourceToTargetConverter<BindingSource, std::shared_ptr<ICommand>> {
    std::shared_ptr<ICommand> From(const BindingSource& source, const BindingContext& context) override {
        return std::make_shared<Command>([item = source.As<Item>(), parent = context.GetParent<Parent>()] {
            if (item && parent) Action(*parent, item);
        });
    }
};

} // namespace Kvd::Mvvm
