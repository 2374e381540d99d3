#pragma once
#include "Json/Converter.h"
#include "Reference/Reference.h"

namespace Kvd::JSON {

// Writes links to records as the records' ids.
class EntityRefConverter : public Converter {
public:
    explicit EntityRefConverter(std::shared_ptr<const IReference> reference) : _reference(std::move(reference)) {}

    bool CanConvert(const Type& type) const override;
    void Read(Reader& reader, const Type& type, void* to) const override;
    void Write(Writer& writer, const Type& type, const void* value) const override;

private:
    std::shared_ptr<const IReference> _reference;
};

} // namespace Kvd::JSON
