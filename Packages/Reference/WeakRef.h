#pragma once
#include "Reference/EntityRef.h"
#include "Types/DescribeValues.h"

namespace Kvd::Features::WeakReference {

// A link to a record that later data may lack. It is kept as the record's id and nothing else; callers find the record
// by that.
template<class T> struct WeakRef : TextId<WeakRef<T>> {
    using TextId<WeakRef>::TextId;
    explicit WeakRef(Ref<T> record) : TextId<WeakRef>(record->id) {}

    const String& GetId() const { return this->id; }
};

} // namespace Kvd::Features::WeakReference

using Kvd::Features::WeakReference::WeakRef;
