#include "Reference/EntityRefConverter.h"

namespace Kvd::JSON {

bool EntityRefConverter::CanConvert(const Type& type) const {
    return type.kind == Kind::Link && type.element().Is(TypeOf<EntityRef>());
}

void EntityRefConverter::Read(Reader& reader, const Type& type, void* to) const {
    const Ref<EntityRef> record = _reference->Get<EntityRef>(EntityRefId(reader.ReadText()));
    const auto [exact, object] = ExactOf(const_cast<EntityRef&>(*record)); // a link leads to it as to a constant
    void* part = exact->Cast(object, type.element());
    if (!part) throw InvalidCastException(ToText(*record) + " is no " + type.element().name + ".");
    type.Refer(to, part);
}

void EntityRefConverter::Write(Writer& writer, const Type& type, const void* value) const {
    const void* record = type.element().Cast(type.holder->get(value), TypeOf<EntityRef>());
    writer.Write(static_cast<const EntityRef*>(record)->id.id);
}

} // namespace Kvd::JSON
