#include "Mvvm/ExpectedMember.h"

#include "Mvvm/Command.h"

namespace Kvd::Mvvm {

namespace {

String FaultOf(const ExpectedMember& expected) {
    const Type* type = FindType(expected.type);
    if (!type) return "there is no such type";
    try {
        const BindingPath& path = BindingPath::Find(*type, expected.path);
        if (expected.isAction != (path.type() == TypeOf<ActionValue>()))
            return expected.isAction ? "is no action" : "is an action";
        if (expected.isAction) return {};
        if (expected.isImmutable != path.isImmutable()) return expected.isImmutable ? "may change" : "never changes";
        if (expected.isVolatile != path.isVolatile()) return expected.isVolatile ? "is not volatile" : "is volatile";
        if (expected.canWrite && !path.canWrite()) return "can't be written";
    } catch (const Exception& error) {
        return error.Message();
    }
    return {};
}

} // namespace

std::vector<String> FindMissing(std::span<const ExpectedMember> expected) {
    std::vector<String> missing;
    for (const ExpectedMember& member : expected)
        if (const String fault = FaultOf(member); !fault.IsNull())
            missing.push_back(member.type + "." + member.path + ": " + fault);
    return missing;
}

} // namespace Kvd::Mvvm
