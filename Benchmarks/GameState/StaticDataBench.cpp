#include "Benchmarks/Support/Compare.h"
#include "Files/Deflate.h"
#include "Files/Digest.h"
#include "Files/Files.h"
#include "Reference/Reference.h"
#include "SampleData/RandomRecords.h"
#include "Text/Parse.h"

#include <absl/container/flat_hash_map.h>
#include <malloc.h>

#include <fstream>

namespace {

// A line of /proc/self/status in bytes.
int64_t ReadStatus(std::string_view name) {
    const Bytes status = Files::Read("/proc/self/status");
    return Parse<int64_t>(String(status.substr(status.find(name) + name.size(), 10))) * 1024;
}

// The most memory that the work takes at any time.
int64_t PeakMemory(const std::function<void()>& work) {
    malloc_trim(0);
    std::ofstream("/proc/self/clear_refs") << 5; // the peak begins anew
    const int64_t before = ReadStatus("VmRSS:");
    work();
    return ReadStatus("VmHWM:") - before;
}

} // namespace

BENCH(static_data, LoadingStaticData) {
    constexpr int32_t Count = 200'000;
    const Bytes blob = Kvd::Test::RandomBlob(Count, 1);
    const Bytes compressed = Deflate(blob);
    const auto load = [&] {
        InflatingSource source(std::make_unique<MemorySource>(compressed));
        String id;
        Kvd::Reference::RecordMap records = Kvd::Reference::ReadBlob(source, id);
        return std::make_unique<IReference>(std::move(records), id);
    };
    Bench::Compare("Load 200,000 records; inflate, hash, keep as texts", 2.1, Count, [&] { load(); }, [&] {
        const Bytes inflated = Inflate(compressed, blob.size());
        Bench::Keep(Md5::Of(inflated));
        std::vector<std::string> texts; // as many pieces of memory as there are in the records
        for (size_t i = 0; i < inflated.size(); i += 48) texts.emplace_back(inflated, i, 48);
        Bench::Keep(texts);
    });

    std::unique_ptr<IReference> reference;
    const int64_t peak = PeakMemory([&] { reference = load(); });
    Bench::Count("Memory while loading, in sizes of the blob", 1.0 * peak / blob.size(), 2.5);

    absl::flat_hash_map<std::string, const EntityRef*> theirs;
    std::vector<EntityRefId> ids;
    std::vector<std::string> sameIds;
    for (const Ref<EntityRef> record : reference->GetAll<EntityRef>()) theirs.emplace(record->id.id, record.Get());
    const auto& all = reference->GetAll<EntityRef>();
    for (int32_t i = 0; i < Count; i++) {
        const EntityRefId& id = all[int64_t{i} * 7919 % Count]->id;
        ids.push_back(id);
        sameIds.push_back(std::string(id.id.View()));
    }
    Bench::Compare("Get a record by id; find it in Abseil's map", 1, Count, [&] {
        for (const EntityRefId& id : ids) Bench::Keep(reference->Get<EntityRef>(id));
    }, [&] {
        for (const std::string& id : sameIds) Bench::Keep(theirs.find(id)->second);
    });
}
