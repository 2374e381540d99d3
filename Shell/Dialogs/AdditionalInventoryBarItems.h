#pragma once
#include "DI/Scope.h"
#include "Mvvm/VersionedList.h"
#include "Records/Inventory.h"

namespace Kvd::Ibo::UI::Root {

// Whether more of a currency can be had somewhere, and what leads the player there. Compared by identity.
struct InventoryBarRedirectAvailable : std::function<bool(Ref<InventoryRef> currency)> {
    using function::function;
};
struct InventoryBarRedirectDelegate : std::function<void(Ref<InventoryRef> currency)> {
    using function::function;
};

// A currency on the top bar; without a check, it has a way to more of it if it has a redirect.
struct AdditionalInventoryBarItem {
    Ref<InventoryRef> currency;
    std::shared_ptr<InventoryBarRedirectAvailable> redirectAvailableCheck;
    std::shared_ptr<InventoryBarRedirectDelegate> redirectDelegate;

    friend bool operator==(const AdditionalInventoryBarItem&, const AdditionalInventoryBarItem&) = default;
};

// Currencies that a dialog adds to the top bar while it lies right below.
struct IAdditionalInventoryBarItemsViewModel : Mvvm::IVersioned {
    virtual const Mvvm::VersionedList<AdditionalInventoryBarItem>& additionalTopBarItems() const = 0;

    // Where the check or the way is left out, the game's own takes its place.
    virtual void Add(Ref<InventoryRef> currency, std::shared_ptr<InventoryBarRedirectAvailable> available = nullptr,
        std::shared_ptr<InventoryBarRedirectDelegate> redirect = nullptr) = 0;
    virtual void AddWithoutRedirect(Ref<InventoryRef> currency) = 0;
    virtual void Clear() = 0;
};

// Makes one for a dialog.
struct AdditionalInventoryBarItemsViewModelProvider
    : std::function<std::shared_ptr<IAdditionalInventoryBarItemsViewModel>()> {
    using function::function;
};

// A dialog that has such currencies.
struct IAdditionalInventoryBarItemsSource {
    virtual ~IAdditionalInventoryBarItemsSource() = default;
    virtual std::shared_ptr<IAdditionalInventoryBarItemsViewModel> additionalInventoryBarItems() const = 0;
};

class AdditionalInventoryBarItemsViewModel final : public IAdditionalInventoryBarItemsViewModel {
public:
    AdditionalInventoryBarItemsViewModel(
        Jub::DI::Keyed<std::shared_ptr<InventoryBarRedirectAvailable>, "default"> available,
        Jub::DI::Keyed<std::shared_ptr<InventoryBarRedirectDelegate>, "default"> redirect)
        : _available(available.value), _redirect(redirect.value) {}

    int32_t version() const override { return _items.version(); }
    const Mvvm::VersionedList<AdditionalInventoryBarItem>& additionalTopBarItems() const override { return _items; }

    void Add(Ref<InventoryRef> currency, std::shared_ptr<InventoryBarRedirectAvailable> available,
        std::shared_ptr<InventoryBarRedirectDelegate> redirect) override {
        _items.Add({currency, available ? available : _available, redirect ? redirect : _redirect});
    }
    void AddWithoutRedirect(Ref<InventoryRef> currency) override { _items.Add({currency}); }
    void Clear() override { _items.Clear(); }

private:
    std::shared_ptr<InventoryBarRedirectAvailable> _available;
    std::shared_ptr<InventoryBarRedirectDelegate> _redirect;
    Mvvm::VersionedList<AdditionalInventoryBarItem> _items;
};

} // namespace Kvd::Ibo::UI::Root
