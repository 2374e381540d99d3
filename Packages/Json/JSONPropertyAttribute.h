#pragma once
#include "Types/Type.h"

namespace Kvd::JSON {

// Gives a member of a class another name in JSON. It stands below the description of the class:
//
//     static const JSONPropertyAttribute legs(&TypeOf<Beast>, "legs", "leg-count");
class JSONPropertyAttribute {
public:
    JSONPropertyAttribute(TypeFunction type, std::string_view member, std::string_view name)
        : _type(type), _member(member), _name(name), _next(std::exchange(_first, this)) {}

    // How a member of this class, or of one of its bases, is called.
    static std::string_view NameOf(const Type& type, const Member& member) {
        for (const JSONPropertyAttribute* own = _first; own; own = own->_next)
            if (own->_member == member.name && type.Is(own->_type())) return own->_name;
        return member.name;
    }

private:
    static inline constinit const JSONPropertyAttribute* _first = nullptr;

    TypeFunction _type;
    std::string_view _member, _name;
    const JSONPropertyAttribute* _next;
};

} // namespace Kvd::JSON
