/*
 * Reads the compressed static data from the content folder, and wraps a standard exception in a
 * DamagedGameException that names the path and keeps the cause.
 */
#include "Files/ByteSource.h"
#include "Files/Folders.h"
#include "ReferenceFactory/IReferenceFactory.h"

namespace Kvd::Features::ReferenceFactory {

std::shared_ptr<IReference> GetOfflineReference() {
    const String path = Folders::Current().content + "/StaticData.dfl";
    try {
        return IReference::CreateFromCompressedStream(std::make_unique<FileSource>(path));
    } catch (const std::exception&) {
        throw DamagedGameException(path, std::current_exception());
    }
}

} // namespace Kvd::Features::ReferenceFactory
