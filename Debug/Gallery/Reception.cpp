#include "Gallery/Reception.h"

#include "Text/Format.h"
#include "Types/Hash.h"

namespace Roomfall {

DESCRIBE(RoomViewModel, FIELDS(number, color))
DESCRIBE(GuestViewModel, FIELDS(entry, name, stay))
DESCRIBE(ReceptionViewModel,
    FIELDS(floors, name, floor, nights, rooms, greeting, bill, checkIn, guests) IMMUTABLE(floors) ACTIONS(Leave))

using RoomHandle = std::shared_ptr<RoomViewModel>;

static List<int32_t> GetRoomNumbers(int32_t floor) {
    List<int32_t> numbers;
    for (int32_t i = 1; i <= 24; i++) numbers.Add(floor * 100 + i);
    return numbers;
}

static std::shared_ptr<GuestViewModel> MakeGuest(int32_t entry, const String& name, int32_t room, int32_t nights) {
    return std::make_shared<GuestViewModel>(
        entry, name, Format(nights == 1 ? "Room {0}, one night" : "Room {0}, {1} nights", room, nights));
}

// The same people each time.
static std::shared_ptr<GuestViewModel> MakeFormerGuest(int32_t entry) {
    constexpr std::array names = {"Ada", "Bruno", "Clara", "Edgar", "Ida", "Jonas", "Mira", "Otto"};
    constexpr std::array surnames = {"Ash", "Crane", "Dusk", "Finch", "Grey", "Hollow", "Marsh", "Vale"};
    const uint32_t chance = HashNumber(entry);
    return MakeGuest(entry, Format("{0} {1}", names[chance % 8], surnames[chance / 8 % 8]),
        (chance / 64 % 4 + 1) * 100 + chance / 256 % 24 + 1, chance / 8192 % 9 + 1);
}

RoomViewModel::RoomViewModel(int32_t number, bool isTaken)
    : number(number), isTaken(isTaken), color(CombineLatest([](bool isTaken, bool isChosen) {
          return isChosen  ? Color{0.23f, 0.48f, 0.78f}
                 : isTaken ? Color{0.2f, 0.16f, 0.2f}
                           : Color{0.18f, 0.24f, 0.32f};
      }, this->isTaken, isChosen)) {}

ReceptionViewModel::ReceptionViewModel()
    : rooms(Jub::RxMvvm::ToSelectionCollection(floor.Select([](int32_t floor) { return GetRoomNumbers(floor + 1); }),
          [this](int32_t number) {
              return std::make_shared<RoomViewModel>(
                  number, _newlyTaken.Contains(number) || HashNumber(number) % 3 == 0);
          })),
      greeting(name.Select(
          [](const String& name) { return name == "" ? String("Who is there?") : "Good evening, " + name + "."; })),
      bill(CombineLatest(
          [](const RoomHandle& room, int32_t nights) {
              if (!room) return String("Choose a room.");
              if (room->isTaken.value()) return Format("Somebody sleeps in room {0}.", room->number);
              return Format("Room {0} for {1} keys", room->number, nights * (room->number / 100 + 1));
          }, rooms.ObserveSelectedElement(), nights)),
      checkIn(CombineLatest([](const String& name, const RoomHandle& room) {
          return name != "" && room && !room->isTaken.value();
      }, name, rooms.ObserveSelectedElement())) {
    for (const char* text : {"First floor", "Second floor", "Third floor", "Fourth floor"}) floors.Add(text);
    for (int32_t entry = 10'000; entry > 0; entry--) _guests.Add(MakeFormerGuest(entry));

    floor.Subscribe([this] { rooms.selectionIndex().value(-1); }).AddTo(_subscriptions);
    rooms.ObserveSelectedElement()
        .Subscribe([before = RoomHandle()](const RoomHandle& room) mutable {
        if (before) before->isChosen.value(false);
        if (room) room->isChosen.value(true);
        before = room;
    }).AddTo(_subscriptions);
    checkIn
        .Subscribe([this] {
        const RoomHandle room = rooms[rooms.selectionIndex().value()];
        room->isTaken.value(true);
        _newlyTaken.Add(room->number);
        _guests.Insert(0, MakeGuest(_guests.Count() + 1, name.value(), room->number, nights.value()));
        Leave();
    }).AddTo(_subscriptions);
}

void ReceptionViewModel::Leave() {
    name.value("");
    rooms.selectionIndex().value(-1);
}

} // namespace Roomfall
