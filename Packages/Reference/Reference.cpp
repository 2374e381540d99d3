#include "Reference/Reference.h"

#include "Files/Deflate.h"
#include "Text/Format.h"

namespace Kvd::Reference {

std::shared_ptr<Reference> Reference::CreateFromStream(ByteSource& blob) {
    String id;
    RecordMap records = ReadBlob(blob, id);
    const auto reference = std::make_shared<Reference>(std::move(records), id);
    for (const auto& [recordId, record] : reference->_records) record->CacheReference();
    return reference;
}

std::shared_ptr<Reference> Reference::CreateFromCompressedStream(std::unique_ptr<ByteSource> blob) {
    InflatingSource inflated(std::move(blob));
    return CreateFromStream(inflated);
}

const void* Reference::ListOf(const Type& type, std::shared_ptr<void> (*make)(const RecordMap& records)) const {
    const std::lock_guard lock(_mutex);
    std::shared_ptr<void>& list = _lists.GetOrAdd(&type);
    if (!list) list = make(_records);
    return list.get();
}

void Reference::ThrowMissing(const EntityRefId& id, const Type& type) const {
    try {
        throw InvalidCastException(ToText(*_records.Get(id)) + " is no " + type.name + ".");
    } catch (const Exception& error) {
        throw Exception(Format("Failed to get entity `{0}` of type {1}. Original exception: {2}", id.id, type.name,
                            error.Message()),
            std::current_exception());
    }
}

} // namespace Kvd::Reference
