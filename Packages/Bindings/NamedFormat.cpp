#include "Bindings/NamedFormat.h"

namespace Kvd::Mvvm {

NamedFormat NamedFormat::Parse(const String& format) {
    std::vector<String> names;
    std::string pattern;
    std::string_view rest = format.View();
    while (!rest.empty()) {
        const char character = rest[0];
        rest.remove_prefix(1);
        if (character == '\\' && !rest.empty() && rest[0] == '{') {
            pattern += "{{";
            rest.remove_prefix(1);
        } else if (character == '}') {
            pattern += "}}";
        } else if (character == '{') {
            const size_t end = rest.find_first_of("{}");
            if (end == rest.npos || rest[end] == '{')
                throw FormatException("A placeholder does not end in the text: " + format);
            const size_t nameEnd = std::min(rest.find(':'), end);
            pattern += "{" + std::to_string(names.size()) + std::string(rest.substr(nameEnd, end - nameEnd)) + "}";
            names.emplace_back(rest.substr(0, nameEnd));
            rest.remove_prefix(end + 1);
        } else {
            pattern += character;
        }
    }
    return {String(pattern), std::move(names)};
}

} // namespace Kvd::Mvvm
