/*
 * Ties an address to its local file and reads that file; a successful read also keeps the file as
 * the former copy, and a failed one forgets its ETag before the exception goes on.
 */
#include "ReferenceFactory/DownloadedReference.h"

#include "Files/Digest.h"
#include "Files/Files.h"
#include "Files/Folders.h"

namespace Kvd::Features::ReferenceFactory {

DownloadedReference::DownloadedReference(const String& address, const Meta::Fabrication::IUrlQueryMixer& mixer)
    : url(mixer.Mix(address)) {
    // Without a slash, rfind gives npos, and npos + 1 is 0: the whole address is the name.
    const std::string_view name = address.View().substr(address.View().rfind('/') + 1);
    localPath = Files::PathBelow(Folders::Current().cache, Md5::Of(address) + "_" + name);
}

std::shared_ptr<IReference> DownloadedReference::Load() const {
    try {
        auto reference = Read(localPath);
        Guard([this] { Files::Link(localPath, FormerPath()); });
        return reference;
    } catch (...) {
        DownloadableFiles::ForgetETag(localPath);
        throw;
    }
}

std::shared_ptr<IReference> DownloadedReference::Read(const String& path) const {
    auto file = std::make_unique<FileSource>(path);
    // Tests localPath, because the path of a former copy ends in ".former".
    if (localPath.EndsWith(".dfl")) return IReference::CreateFromCompressedStream(std::move(file));
    return IReference::CreateFromStream(*file);
}

} // namespace Kvd::Features::ReferenceFactory
