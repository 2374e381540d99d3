#include "Json/TypePlan.h"

#include "Json/Converter.h"
#include "Json/JSONPropertyAttribute.h"

namespace Kvd::JSON {

void ThrowReference() {
    throw InvalidOperationException("EntityRef should not be used on the protocol level, it's not supported by the "
                                    "backend. Use EntityRefId instead");
}

TypePlans::TypePlans(JSONOptions options)
    : options(std::move(options)), colon(this->options.beautify ? " : " : ":"),
      typeKey(Writer::Quote(this->options.polymorphicTypeKey)) {}

const TypePlan& TypePlans::Make(const Type& type) {
    // Kept at once: a type may hold others of its own.
    TypePlan& plan = *_plans.Add(&type, std::make_unique<TypePlan>(type, type.fullName));
    if (options.useShortTypeNames && FindType(type.name) == &type) plan.name = type.name;
    for (const auto& converter : options.converters)
        if (converter->CanConvert(type)) {
            plan.converter = converter.get();
            return plan;
        }
    if (type.kind == Kind::Link || type.kind == Kind::Handle) return plan;
    if (type.element) plan.element = &Of(type.element());
    if (type.key) plan.key = &Of(type.key());
    for (const Member* member : MembersOf(type)) {
        const std::string_view key = JSONPropertyAttribute::NameOf(type, *member);
        plan.fields.emplace_back(*member, Of(member->type()), key, Writer::Quote(key).append(colon));
    }
    return plan;
}

std::vector<const Member*> TypePlans::MembersOf(const Type& type) const {
    const auto hasAny = [](const Member& member, const std::vector<Marker>& markers) {
        return std::ranges::any_of(markers, [&](Marker marker) { return member.Has(marker); });
    };
    std::vector<const Member*> members;
    for (const Member& member : type.members)
        if (!hasAny(member, options.nonSerializableAttributes) &&
            (member.CanBeSet() || hasAny(member, options.serializableAttributes)))
            members.push_back(&member);
    if (options.typeMembersComparer)
        std::ranges::stable_sort(
            members, [this](const Member* a, const Member* b) { return options.typeMembersComparer(*a, *b); });
    return members;
}

} // namespace Kvd::JSON
