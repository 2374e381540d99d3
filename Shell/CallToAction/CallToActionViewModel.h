#pragma once
#include "DI/Container.h"
#include "Mvvm/Versioned.h"
#include "Records/Store.h"
#include "Types/Registered.h"

namespace Kvd::Features::CallToAction::Presentation {

// A button whose effect is a record of the static data.
struct ICallToActionViewModel : Mvvm::IVersioned {
    virtual bool CanPerform() const = 0;
    virtual void Perform() = 0;
    virtual Ref<CallToActionRef> callToActionRef() const = 0;
};
DESCRIBED(ICallToActionViewModel)

// Throws an ArgumentException for a record of a class that no view model performs.
struct ICallToActionViewModelFactory : std::function<std::shared_ptr<ICallToActionViewModel>(Ref<CallToActionRef>)> {
    using function::function;
};

// Performs the records of a class by a view model, which is made of the record and of what else its constructor asks
// for:
//
//     static const PerformsAction<WatchAdActionRef, WatchAdActionViewModel> watchAdAction;
struct CallToActionEntry : Registered<CallToActionEntry> {
    using Make = ICallToActionViewModel* (*)(Jub::DI::IScope& scope, Ref<CallToActionRef> record);

    CallToActionEntry(std::string_view recordName, TypeFunction record, Make make)
        : Registered(String(recordName)), record(record), make(make) {}

    const TypeFunction record;
    const Make make;
};
template<class TRecord, class TViewModel> struct PerformsAction : CallToActionEntry {
    PerformsAction()
        : CallToActionEntry(FullName<TRecord>(), &TypeOf<TRecord>,
              [](Jub::DI::IScope& scope, Ref<CallToActionRef> record) -> ICallToActionViewModel* {
                  return Jub::DI::Construct<TViewModel>(scope, record.As<TRecord>());
              }) {}
};

} // namespace Kvd::Features::CallToAction::Presentation

using Kvd::Features::CallToAction::Presentation::ICallToActionViewModel;
using Kvd::Features::CallToAction::Presentation::ICallToActionViewModelFactory;
using Kvd::Features::CallToAction::Presentation::PerformsAction;
