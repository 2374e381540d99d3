#include "Downloads/Urls.h"

#include "Types/Exception.h"

namespace Kvd::DownloadableFiles {

String JoinUrl(const String& baseUrl, const String& fileName) {
    const std::string_view base = baseUrl;
    return String(base.substr(0, base.find_last_not_of('/') + 1)) + "/" + fileName;
}

String FileNameOf(const String& url) {
    const std::string_view path = url.View().substr(0, url.View().find_first_of("?#"));
    const String name = path.substr(path.rfind('/') + 1);
    CheckPlainFileName(name);
    return name;
}

void CheckPlainFileName(const String& name) {
    const auto isForbidden = [](char c) { return c == '/' || c == '\\' || static_cast<uint8_t>(c) < ' '; };
    if (name.IsNullOrEmpty() || name == "." || name == ".." || std::ranges::any_of(name.View(), isForbidden))
        throw InvalidDataException("\"" + name + "\" is not a plain file name.");
}

} // namespace Kvd::DownloadableFiles
