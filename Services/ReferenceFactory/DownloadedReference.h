#pragma once
#include "Assets/ETaggedFiles.h"
#include "Reference/Reference.h"
#include "ReferenceFactory/IUrlQueryMixer.h"

namespace Kvd::Features::ReferenceFactory {

// The variable that has the address of the player's static data.
constexpr const char* AddressVariable = "reference_binary";

// Static data on a server, and its local copy in the folder for what can be fetched again.
struct DownloadedReference {
    String url, localPath;

    DownloadedReference(const String& address, const Meta::Fabrication::IUrlQueryMixer& mixer);

    // Reads the local copy. A damaged one is downloaded afresh next time.
    std::shared_ptr<IReference> Load() const;
    // What was loaded last.
    std::shared_ptr<IReference> LoadFormer() const { return Read(FormerPath()); }

private:
    String FormerPath() const { return localPath + ".former"; }
    std::shared_ptr<IReference> Read(const String& path) const;
};

} // namespace Kvd::Features::ReferenceFactory
