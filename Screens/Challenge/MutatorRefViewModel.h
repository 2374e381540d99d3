#pragma once
#include "Mvvm/Versioned.h"
#include "Records/Challenges.h"
#include "Shell/Common/ViewModelLists.h"

namespace Kvd::Challenge::Presentation {

// A rule that changes a run. Challenges, trials, the horde event and the pause window show it.
class MutatorRefViewModel final : public Mvvm::IVersioned {
public:
    explicit MutatorRefViewModel(Ref<MutatorRef> mutator) : mutatorRef(mutator) {}

    int32_t version() const override { return 0; }
    // The text has placeholders for the modifiers' parameters; "{mutatorRef|MutatorRefToDescription}" fills them.
    LocalizedStringId description() const { return mutatorRef->lidDescription; }

    const Ref<MutatorRef> mutatorRef;
};
DESCRIBED(MutatorRefViewModel)

using MutatorRefViewModelFactory = ViewModelFactory<MutatorRefViewModel, Ref<MutatorRef>>;

} // namespace Kvd::Challenge::Presentation

using Kvd::Challenge::Presentation::MutatorRefViewModel;
using Kvd::Challenge::Presentation::MutatorRefViewModelFactory;
