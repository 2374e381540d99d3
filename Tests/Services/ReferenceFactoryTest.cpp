#include "Files/Deflate.h"
#include "Files/Digest.h"
#include "Files/Folders.h"
#include "ReferenceFactory/CachedReferenceFactory.h"
#include "ReferenceFactory/LoadReferenceException.h"
#include "ReferenceFactory/OnlineReferenceFactory.h"
#include "Scene/Application.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

using namespace DownloadableFiles;
using namespace Features::ReferenceFactory;
using Root::LoadReferenceException;

// Static data that holds one record, named after its version.
Bytes Blob(const char* version) {
    EntityRef record;
    record.id = EntityRefId(version);
    const EntityRef* const records[] = {&record};
    return Deflate(Reference::WriteBlob(records));
}

String VersionOf(const IReference& reference) { return reference.GetAll<EntityRef>()[0]->id.id; }

struct Server : IDownloadableFilesFactory {
    FileStatus status = FileStatus::Available;
    String eTag = "\"1\"";
    Bytes content = Blob("first");
    std::exception_ptr failure;
    int32_t downloads = 0;

    Async<FileCheckResult> Check(String, CancellationToken) override { co_return FileCheckResult{status, eTag}; }
    Async<DownloadResult> DownloadToStream(String, DownloadStream, DownloadOptions) override {
        throw NotSupportedException("Static data is downloaded to a file.");
    }
    Async<DownloadResult> DownloadToFile(String url, String localPath, DownloadOptions) override {
        EXPECT_EQ(url, "http://server/data/static.dfl?now");
        downloads++;
        if (failure) std::rethrow_exception(failure);
        Files::Write(localPath, content);
        co_return DownloadResult{eTag};
    }
};

struct Mixer : Meta::Fabrication::IUrlQueryMixer {
    String Mix(const String& url) const override { return url + "?now"; }
};

class ReferenceFactoryTest : public testing::Test {
protected:
    ReferenceFactoryTest() {
        Folders::SetCurrent({_folder.Path(), _folder.Path(), _folder.Path(), _folder.Path()});
        _variables.Add("reference_binary", Address);
    }

    // Which version a start of the game gets.
    String Start(IReferenceFactory& factory) {
        const auto loading = factory.Create(_variables);
        if (!loading.IsCompleted()) _application.RunFrame(0.1);
        return VersionOf(*loading.Result());
    }
    String StartCached() { return Start(*_cached); }
    String StartOnline() {
        try {
            return Start(*_online);
        } catch (const LoadReferenceException& error) {
            _error = error.Message();
            return std::to_string(static_cast<int32_t>(error.type));
        }
    }

    static constexpr const char* Address = "http://server/data/static.dfl";

    Tests::TempFolder _folder;
    const String _path = _folder / (Md5::Of(Address) + "_static.dfl");
    Application _application;
    Map<String, String> _variables;
    String _error;
    const std::shared_ptr<Server> _server = std::make_shared<Server>();
    const Bytes _baked = Blob("baked");
    const std::shared_ptr<CachedReferenceFactory> _cached = std::make_shared<CachedReferenceFactory>(_server, [this] {
        return IReference::CreateFromCompressedStream(std::make_unique<MemorySource>(_baked));
    }, std::make_shared<Mixer>());
    const std::shared_ptr<OnlineReferenceFactory> _online =
        std::make_shared<OnlineReferenceFactory>(_server, std::make_shared<Mixer>());
};

} // namespace

TEST_F(ReferenceFactoryTest, CachedDownloadsWhatIsNew) {
    const Tests::ExpectedLog log{"Getting reference from baked file"};
    EXPECT_EQ(StartCached(), "first");
    EXPECT_EQ(StartCached(), "first");
    EXPECT_EQ(_server->downloads, 1);
    _server->eTag = "\"2\"";
    _server->content = Blob("second");
    EXPECT_EQ(StartCached(), "second");
    _server->status = FileStatus::NoConnection;
    EXPECT_EQ(StartCached(), "second");
    EXPECT_EQ(_server->downloads, 2);

    _variables.Clear();
    EXPECT_EQ(StartCached(), "baked");
}

TEST_F(ReferenceFactoryTest, CachedKeepsTheLastGoodCopyWhenADownloadFails) {
    const Tests::ExpectedLog log{"Something went wrong while downloading", "Getting reference from baked file"};
    _server->failure = std::make_exception_ptr(TimeoutException("late"));
    EXPECT_EQ(StartCached(), "baked");
    _server->failure = nullptr;
    EXPECT_EQ(StartCached(), "first");
    _server->failure = std::make_exception_ptr(TimeoutException("late"));
    _server->eTag = "\"2\"";
    EXPECT_EQ(StartCached(), "first");
}

TEST_F(ReferenceFactoryTest, ADamagedCopyIsDownloadedAfreshAtTheNextStart) {
    const Tests::ExpectedLog log{"The compressed data is damaged"};
    StartCached();
    Files::Write(_path, "damaged");
    EXPECT_EQ(StartCached(), "first") << "from the copy that was loaded last";
    EXPECT_EQ(_server->downloads, 1);
    EXPECT_EQ(StartCached(), "first");
    EXPECT_EQ(_server->downloads, 2);

    Files::Write(_path, "damaged");
    EXPECT_EQ(StartOnline(), "5");
    EXPECT_EQ(_error, "http://server/data/static.dfl?now\nThe compressed data is damaged.");
    EXPECT_EQ(StartOnline(), "first");
}

TEST_F(ReferenceFactoryTest, CachedKeepsTheLastGoodCopyWhenTheNewOneIsOfNoUse) {
    const Tests::ExpectedLog log{"The downloaded reference can't be used", "Something went wrong while downloading",
        "Getting reference from baked file"};
    _server->content = "nonsense";
    EXPECT_EQ(StartCached(), "baked");
    _server->content = Blob("first");
    EXPECT_EQ(StartCached(), "first");
    EXPECT_EQ(StartCached(), "first");
    _server->eTag = "\"2\"";
    _server->content = "nonsense";
    EXPECT_EQ(StartCached(), "first");
    EXPECT_EQ(StartCached(), "first");
}

TEST_F(ReferenceFactoryTest, OnlineFailsForWantOfTheNewestData) {
    EXPECT_EQ(StartOnline(), "first");
    EXPECT_EQ(StartOnline(), "first");
    EXPECT_EQ(_server->downloads, 1);

    _server->status = FileStatus::NotAvailable;
    EXPECT_EQ(StartOnline(), "1");
    EXPECT_EQ(_error, "OnlineReferenceFactory: check result isCachedLocally=True, isUpToDateLocally=False of reference "
                      "at http://server/data/static.dfl?now stored in " +
                          _path + ", status = NotAvailable");
    _server->status = FileStatus::NoConnection;
    EXPECT_EQ(StartOnline(), "3");

    const std::pair<std::exception_ptr, const char*> failures[] = {
        {std::make_exception_ptr(FileNotAvailableException(404)), "1"},
        {std::make_exception_ptr(NoFreeSpaceException("full")), "2"},
        {std::make_exception_ptr(TimeoutException("late")), "4"},
    };
    for (const auto& [failure, type] : failures) {
        _server->failure = failure;
        EXPECT_EQ(StartOnline(), type);
        EXPECT_TRUE(_error.StartsWith("Exception loading from \"http://server/data/static.dfl?now\": "));
    }

    _variables.Clear();
    EXPECT_THROW(StartOnline(), KeyNotFoundException);
}

} // namespace Kvd::Test
