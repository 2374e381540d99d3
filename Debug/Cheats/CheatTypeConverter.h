#pragma once
#include "Reference/Reference.h"
#include "Types/Any.h"

namespace Kvd::Cheats::Mvvm {

// Converts the values of parameters to texts and back: numbers, booleans, texts, enumerations by name, and records by
// id.
class CheatTypeConverter final {
public:
    explicit CheatTypeConverter(std::shared_ptr<const IReference> reference) : _reference(std::move(reference)) {}

    String ConvertToString(const Any& value) const;
    // Throws when the text denotes no value of the type.
    Any ConvertFromString(const Type& type, const String& text) const;
    // Returns all records that a link of this type can point to.
    std::vector<Any> GetAllRecords(const Type& link) const;

private:
    std::shared_ptr<const IReference> _reference;
};
using ICheatTypeConverter = CheatTypeConverter;

} // namespace Kvd::Cheats::Mvvm
