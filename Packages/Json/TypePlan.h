#pragma once
#include "Types/DescribeValues.h"

namespace Kvd::JSON {

class Converter;

struct JSONOptions {
    std::vector<std::shared_ptr<const Converter>> converters; // the first that takes a type has it
    bool beautify = false;                                    // indented, a value a line
    bool ignoreUnknownIVars = false;                          // pass over what a type has no member for
    bool useShortTypeNames = false;                           // where only one class has it
    String polymorphicTypeKey = "@type";                      // the name before that of a class
    std::vector<Marker> nonSerializableAttributes;            // leave out members with such a mark
    std::vector<Marker> serializableAttributes;               // write those with such a mark, even if they can't be set
    std::function<bool(const Member&, const Member&)> typeMembersComparer; // whether one is written before the other
};

// How a codec treats the values of a type.
struct TypePlan {
    struct Field {
        const Member& member;
        const TypePlan& plan;
        std::string_view key;
        std::string name; // the key in quotes, with its colon
    };

    const Type& type;
    String name; // by which texts name a class
    const Converter* converter = nullptr;
    const TypePlan *element = nullptr, *key = nullptr; // of holders and containers
    std::vector<Field> fields;
};

// Links to records and engine objects have no form of their own: only a converter knows where they lead.
[[noreturn]] void ThrowReference();

// What a codec has found out so far.
class TypePlans {
public:
    explicit TypePlans(JSONOptions options);

    const TypePlan& Of(const Type& type) {
        const std::unique_ptr<TypePlan>* plan = _plans.Find(&type);
        return plan ? **plan : Make(type);
    }

    const JSONOptions options;
    const std::string_view colon;
    const std::string typeKey; // in quotes

private:
    const TypePlan& Make(const Type& type);
    // Members of the type that are written and read, in the order of writing.
    std::vector<const Member*> MembersOf(const Type& type) const;

    Map<const Type*, std::unique_ptr<TypePlan>> _plans;
};

} // namespace Kvd::JSON
