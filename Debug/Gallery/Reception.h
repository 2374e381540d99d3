#pragma once
#include "RxMvvm/SelectionCollection.h"
#include "Types/Color.h"

namespace Roomfall {

class RoomViewModel {
public:
    RoomViewModel(int32_t number, bool isTaken);

    int32_t number;
    ReactiveProperty<bool> isTaken, isChosen;
    ReadOnlyReactiveProperty<Color> color;
};
DESCRIBED(RoomViewModel)

// An entry of the guest book.
struct GuestViewModel {
    int32_t entry;
    String name, stay;
};
DESCRIBED(GuestViewModel)

// What the gallery's second page is bound to: a guest chooses a room and signs the book.
class ReceptionViewModel {
    ReactiveCollection<std::shared_ptr<GuestViewModel>> _guests;
    Set<int32_t> _newlyTaken; // the numbers of rooms

public:
    ReceptionViewModel();

    List<String> floors;
    ReactiveProperty<String> name{""};
    ReactiveProperty<int32_t> floor, nights{3};
    Jub::RxMvvm::SelectionCollection<std::shared_ptr<RoomViewModel>> rooms; // of the floor

    ReadOnlyReactiveProperty<String> greeting, bill;
    ReactiveCommand<> checkIn;
    void Leave();

    Jub::RxMvvm::SelectionCollection<std::shared_ptr<GuestViewModel>> guests{_guests}; // the last one comes first

private:
    CompositeDisposable _subscriptions;
};
DESCRIBED(ReceptionViewModel)

} // namespace Roomfall
