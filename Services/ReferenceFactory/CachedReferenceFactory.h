#pragma once
#include "ReferenceFactory/DownloadedReference.h"
#include "ReferenceFactory/IReferenceFactory.h"

namespace Kvd::Features::ReferenceFactory {

// Never fails for want of a network: it takes the newest data that there is, which may be what the program came with.
class CachedReferenceFactory : public IReferenceFactory, public std::enable_shared_from_this<CachedReferenceFactory> {
public:
    CachedReferenceFactory(std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> dfFactory,
        std::function<std::shared_ptr<IReference>()> offlineReferenceFactory,
        std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> urlQueryMixer)
        : _dfFactory(std::move(dfFactory)), _offlineReferenceFactory(std::move(offlineReferenceFactory)),
          _urlQueryMixer(std::move(urlQueryMixer)) {}

    Async<std::shared_ptr<IReference>> Create(const Map<String, String>& abTestVariables) override;

private:
    Async<std::shared_ptr<IReference>> CreateFrom(String address);
    // Reads the local copy; returns none when there is no copy that can be read.
    Async<std::shared_ptr<IReference>> CreateCached(String address);
    Async<> Refresh(DownloadedReference downloaded);

    std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> _dfFactory;
    std::function<std::shared_ptr<IReference>()> _offlineReferenceFactory;
    std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> _urlQueryMixer;
};

} // namespace Kvd::Features::ReferenceFactory
