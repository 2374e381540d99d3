/*
 * Turns parameter values into text and back, choosing the route by the kind of the type. Records
 * are fetched from the reference as plain EntityRef and then cast to the class that a link wants;
 * the same cast picks the records offered for a link. A conversion from text that leaves the value
 * empty ends in one shared throw.
 */
#include "Cheats/CheatTypeConverter.h"

#include "Mvvm/Conversion.h"
#include "Text/AnyText.h"
#include "Text/Parse.h"

namespace Kvd::Cheats::Mvvm {

// Returns a link of the given type to the record; an empty value if the record is of another class.
static Any LinkTo(const Type& link, Ref<EntityRef> record) {
    // The cast starts from the record's exact class, because the static type EntityRef does not
    // tell which links it fits.
    const ExactObject exact = TypeOf<EntityRef>().Exact(const_cast<EntityRef*>(record.Get()));
    void* const object = exact.type->Cast(exact.object, link.element());
    if (!object) return {};
    const OwnedValue value = link.Create();
    link.Refer(value.get(), object);
    return Any(link, value.get());
}

String CheatTypeConverter::ConvertToString(const Any& value) const {
    if (Kvd::Mvvm::IsNothing(value)) return "";
    // A link is written as the record's id, which ConvertFromString looks up again.
    if (value.GetType().kind == Kind::Link) return Kvd::Mvvm::Convert<Ref<EntityRef>>(value)->id.id;
    return ToText(value);
}

Any CheatTypeConverter::ConvertFromString(const Type& type, const String& text) const {
    Any value;
    if (type.kind == Kind::Text) {
        value = text;
    } else if (type.kind == Kind::Bool) {
        value = Parse<bool>(text);
    } else if (type.kind == Kind::Link) {
        value = LinkTo(type, _reference->Get<EntityRef>(EntityRefId(text)));
    } else if (type.kind == Kind::Enum) {
        // An unknown name leaves the value empty and so reaches the throw below.
        const OwnedValue made = type.Create();
        if (const std::optional<int64_t> number = type.ValueOf(text)) {
            type.WriteInteger(made.get(), *number);
            value = Any(type, made.get());
        }
    } else if (!text.IsNullOrEmpty()) {
        // Empty text is a valid value only for the text kind above; here it skips the conversion
        // and is refused below.
        value = Kvd::Mvvm::Convert(text, type);
    }
    if (value.IsNull()) throw FormatException("\"" + text + "\" is no " + type.name + ".");
    return value;
}

std::vector<Any> CheatTypeConverter::GetAllRecords(const Type& link) const {
    std::vector<Any> records;
    for (const Ref<EntityRef> record : _reference->GetAll<EntityRef>())
        if (Any value = LinkTo(link, record); !value.IsNull()) records.push_back(std::move(value));
    return records;
}

} // namespace Kvd::Cheats::Mvvm
