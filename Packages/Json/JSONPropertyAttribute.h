#pragma once
#include "Types/Registered.h"
#include "Types/Type.h"

namespace Kvd::JSON {

// Gives a member of a class another name in JSON. It stands below the description of the class:
//
//     static const JSONPropertyAttribute legs(&TypeOf<Beast>, "legs", "leg-count");
class JSONPropertyAttribute : public Registered<JSONPropertyAttribute> {
public:
    JSONPropertyAttribute(TypeFunction type, std::string_view member, std::string_view name,
        std::source_location location = std::source_location::current())
        : Registered(location), _type(type), _member(member), _name(name) {}

    // How a member of this class, or of one of its bases, is called.
    static std::string_view NameOf(const Type& type, const Member& member) {
        for (const JSONPropertyAttribute* own : All())
            if (own->_member == member.name && type.Is(own->_type())) return own->_name;
        return member.name;
    }

private:
    TypeFunction _type;
    std::string_view _member, _name;
};

} // namespace Kvd::JSON
