#pragma once
#include "Reference/Blob.h"
#include "Types/List.h"
#include "Types/Ref.h"

namespace Kvd::Reference {

// The loaded static data. It never changes; links to its records hold as long as it is there.
class Reference {
public:
    Reference(RecordMap records, String id) : _id(std::move(id)), _records(std::move(records)) {}

    // Reads the records from the bytes of a blob, plain or compressed by DEFLATE.
    static std::shared_ptr<Reference> CreateFromStream(ByteSource& blob);
    static std::shared_ptr<Reference> CreateFromCompressedStream(std::unique_ptr<ByteSource> blob);

    // Names the data by its content.
    const String& id() const { return _id; }

    // The record of this id; an error when there is none, or one of another class.
    template<class T> Ref<T> Get(const EntityRefId& id) const {
        if (const Ref<T> found = Find<T>(id)) return found;
        ThrowMissing(id, TypeOf<T>());
    }
    // Returns the record with this id, or none when there is none of this class.
    template<class T> Ref<T> Find(const EntityRefId& id) const {
        const std::unique_ptr<EntityRef>* found = _records.Find(id);
        return found ? Ref<EntityRef>(found->get()).As<T>() : nullptr;
    }

    // All records of this class and of those derived from it, in the order of their ids.
    template<class T> const List<Ref<T>>& GetAll() const {
        return *static_cast<const List<Ref<T>>*>(ListOf(TypeOf<T>(), [](const RecordMap& records) {
            const auto list = std::make_shared<List<Ref<T>>>();
            for (const auto& [id, record] : records)
                if (const T* own = dynamic_cast<const T*>(record.get())) list->Add(own);
            list->Sort([](Ref<T> a, Ref<T> b) { return a->id.id < b->id.id; });
            return std::shared_ptr<void>(list);
        }));
    }

private:
    // Makes the list of a class when it is asked for first.
    const void* ListOf(const Type& type, std::shared_ptr<void> (*make)(const RecordMap& records)) const;
    [[noreturn]] void ThrowMissing(const EntityRefId& id, const Type& type) const;

    String _id;
    RecordMap _records;
    mutable std::mutex _mutex;
    mutable Map<const Type*, std::shared_ptr<void>> _lists;
};

// Inside Kvd, Reference alone would be the namespace.
using IReference = Reference;

} // namespace Kvd::Reference

using Kvd::Reference::IReference;
