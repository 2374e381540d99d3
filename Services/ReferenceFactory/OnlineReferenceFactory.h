/*
 * Declares the factory that takes the address from the variables, brings the local copy up to date
 * and loads it, with no older data to fall back on.
 */
#pragma once
#include "ReferenceFactory/DownloadedReference.h"
#include "ReferenceFactory/IReferenceFactory.h"

namespace Kvd::Features::ReferenceFactory {

// Takes the data that the server has now, or fails with a LoadReferenceException.
class OnlineReferenceFactory : public IReferenceFactory, public std::enable_shared_from_this<OnlineReferenceFactory> {
public:
    OnlineReferenceFactory(std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> dfFactory,
        std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> urlQueryMixer)
        : _dfFactory(std::move(dfFactory)), _urlQueryMixer(std::move(urlQueryMixer)) {}

    Async<std::shared_ptr<IReference>> Create(const Map<String, String>& abTestVariables) override;

private:
    // Takes the address by value, because a coroutine may outlive the caller's string.
    Async<std::shared_ptr<IReference>> CreateFrom(String address);

    std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> _dfFactory;
    std::shared_ptr<Meta::Fabrication::IUrlQueryMixer> _urlQueryMixer;
};

} // namespace Kvd::Features::ReferenceFactory
