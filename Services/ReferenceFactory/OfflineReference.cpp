#include "Files/Files.h"
#include "Files/Folders.h"
#include "ReferenceFactory/IReferenceFactory.h"

namespace Kvd::Features::ReferenceFactory {

std::shared_ptr<IReference> GetOfflineReference() {
    const String path = Folders::Current().content + "/StaticData.dfl";
    if (!Files::Exists(path)) throw Exception("Missing offline config, check config Export for errors");
    return IReference::CreateFromCompressedStream(std::make_unique<FileSource>(path));
}

} // namespace Kvd::Features::ReferenceFactory
