#pragma once
#include "DI/OwnScope.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Meta {

// A hidden page of technical information for support and testing. It shows secrets only as asterisks.
class SecretPageViewModel final : public RootDialog<> {
public:
    explicit SecretPageViewModel(OwnScope scope);

    DialogsStack dialogsStack() const override { return DialogsStack::dialogs; }

    const String textSecret;
    const std::shared_ptr<Store::View::IStoreProductViewModel> testIapProduct; // may be null
};
DESCRIBED(SecretPageViewModel)

} // namespace Kvd::Ibo::UI::Meta
