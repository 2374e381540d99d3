#pragma once
#include "Mvvm/BindingPath.h"
#include "Mvvm/IStandIn.h"
#include "Reference/Reference.h"
#include "Text/Authored.h"
#include "Types/DateTime.h"

namespace Roomfall {

// What the flags of sample view models say.
enum class SampleFlags { Likely, AllTrue, AllFalse };

// What all sample view models of a preview share.
struct SampleWorld {
    SampleFlags flags = SampleFlags::Likely;
    std::shared_ptr<IReference> records;
    DateTime now;
    // The files of the views that have a "sample", by the class of their view model.
    std::vector<std::pair<const Type*, AuthoredFile>> writtenSamples;
};

// Answers for any described view model with values that suit the type and name of each member. Links lead to real
// records. A view can give values of its own by path: "sample": { "isLocked": true, "rewards": 8 } (a count of items).
class SampleViewModel final : public Kvd::Mvvm::IStandIn {
public:
    // `index` tells the items of a list apart; `depth` counts the view models around it.
    static Any Create(const Type& type, std::shared_ptr<const SampleWorld> world, int32_t index = 0, int32_t depth = 0);
    SampleViewModel(const Type& type, std::shared_ptr<const SampleWorld> world, int32_t index, int32_t depth)
        : _type(type), _world(std::move(world)), _index(index), _depth(depth) {}

    const Type& type() const override { return _type; }
    Any Read(const Kvd::Mvvm::BindingPath& path) override;
    Kvd::Mvvm::BindingSource As(const Type& other) override { return Create(other, _world, _index, _depth); }

private:
    using Members = std::span<const Member* const>;

    Any Make(Members members) const;
    // Returns nothing when the view gives no value for the path.
    Any ReadWritten(Members members) const;
    // Returns the value of `rest` from a record that has one, or nothing.
    Any ReadFromRecord(const Type& link, Members rest, int32_t index) const;
    Any MakeValue(const Type& type, const String& name, int32_t index) const;
    Any MakeObject(const Type& declared, int32_t index) const;
    Any MakeItems(const Type& item, const String& name, int32_t count) const;
    bool MakeFlag(const String& name, int32_t index) const;

    const Type& _type;
    std::shared_ptr<const SampleWorld> _world;
    int32_t _index, _depth;
    Map<const Kvd::Mvvm::BindingPath*, Any> _values;
};

} // namespace Roomfall
