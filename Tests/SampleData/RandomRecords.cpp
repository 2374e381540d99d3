/*
 * Builds linked test records from a seed in two passes: the first creates the records and indexes
 * them by type, the second fills their settable members by walking the type descriptions.
 * Splitting the passes lets a link point to a record that comes later in the list. The random
 * numbers all come from one generator, so a changed order of draws changes what a given seed
 * yields.
 */
#include "SampleData/RandomRecords.h"

#include "Reference/RecordClasses.h"
#include "Types/DateTime.h"
#include "Types/Decimal.h"
#include "Types/DescribeValues.h"

#include <random>

namespace Kvd::Test {

namespace {

constexpr const char* Words[] = {"Assets", "Content", "Heroes", "weapon", "rifle", "golden", "event", "Icons", "summer",
    "effects", "offer", "Characters", "rewards", "level", "prefab", "tutorial"};

class Filler {
public:
    explicit Filler(uint32_t seed) : _random(seed) {}

    // Types are dealt out by turns: with three creatable types, record 4 gets type 1. The index
    // also goes into the id, which keeps records of one type apart.
    std::vector<std::unique_ptr<EntityRef>> Make(int32_t count) {
        std::vector<const Type*> types;
        for (const auto& own : Reference::RecordClasses())
            if (own.type->CanCreate()) types.push_back(own.type);
        std::vector<std::unique_ptr<EntityRef>> records(count);
        for (int32_t i = 0; i < count; i++) {
            const Type& type = *types[i % types.size()];
            TypeOf<std::unique_ptr<EntityRef>>().Make(&records[i], type);
            // Indexed under its own type and under those in bases, so that a link declared to a
            // base type finds it too.
            _byType[&type].push_back(records[i].get());
            for (const BaseType& base : type.bases) _byType[base.type].push_back(records[i].get());
        }
        // Must wait until _byType is complete, as Link picks its targets there.
        for (int32_t i = 0; i < count; i++) {
            const Type& type = *types[i % types.size()];
            for (const Member& member : type.members)
                if (member.CanBeSet()) Fill(member.type(), member.Find(records[i].get()));
            records[i]->id = EntityRefId(type.name + "_" + std::to_string(i));
        }
        return records;
    }

private:
    // The distribution includes both ends, hence end - 1: Below(2) gives 0 or 1. end must be at
    // least 1.
    int32_t Below(int32_t end) { return std::uniform_int_distribution(0, end - 1)(_random); }

    String Text() {
        std::string text = std::to_string(Below(1'000'000));
        for (int32_t words = Below(16); words > 0; words--) text.append("/").append(Words[Below(std::size(Words))]);
        return text;
    }

    void Fill(const Type& type, void* to) {
        switch (type.kind) {
        case Kind::Bool: *static_cast<bool*>(to) = Below(2); return;
        case Kind::Integer: type.WriteInteger(to, Below(1000) - 500); return;
        case Kind::Enum: type.WriteInteger(to, type.values[Below(type.values.size())].value); return;
        // Eighths are exact in both float and double, such as 999 / 8 = 124.875, so a comparison
        // after writing and reading needs no tolerance.
        case Kind::Floating:
            if (type.size == sizeof(float))
                *static_cast<float*>(to) = Below(1000) / 8.0f;
            else
                *static_cast<double*>(to) = Below(1000) / 8.0;
            return;
        // The number is below 2^20, so after the shift it stays below 2^90, yet reaches beyond the
        // low 64 bits.
        case Kind::Decimal:
            *static_cast<Decimal*>(to) = Decimal(Decimal::Wide(Below(1'000'000)) << 70, Below(20), Below(2));
            return;
        case Kind::DateTime: *static_cast<DateTime*>(to) = DateTime::Min + Below(3'000'000) * TimeSpan::Day; return;
        case Kind::TimeSpan: *static_cast<TimeSpan*>(to) = (Below(1000) - 500) * TimeSpan::Minute; return;
        case Kind::Text: *static_cast<String*>(to) = Text(); return;
        case Kind::Link: return Link(type, to);
        case Kind::Object:
            for (const Member& member : type.members)
                if (member.CanBeSet()) Fill(member.type(), member.Find(to));
            return;
        case Kind::List:
        case Kind::Set:
        case Kind::Map: return FillItems(type, to);
        default: throw NotSupportedException(type.name);
        }
    }

    // Leaves the member as it was if there is no record of the wanted type. A record may also be
    // linked to itself.
    void Link(const Type& type, void* to) {
        const std::vector<EntityRef*>& others = _byType[&type.element()];
        if (!others.empty()) type.Refer(to, type.element().Cast(others[Below(others.size())], type.element()));
    }

    void FillItems(const Type& type, void* to) {
        if (type.kind == Kind::List) {
            // Each new item is filled before the next one is added, so its address needn't survive
            // the growth of the list.
            for (int32_t count = Below(8); count > 0; count--) Fill(type.element(), type.container->add(to, nullptr));
            return;
        }
        const Type& keyType = type.kind == Kind::Map ? type.key() : type.element();
        // The key is filled before it is added, since its place in a set or map depends on its
        // value. If add returns null, there is no value to fill.
        const OwnedValue key = keyType.Create();
        Fill(keyType, key.get());
        if (void* value = type.container->add(to, key.get())) Fill(type.element(), value);
    }

    std::minstd_rand _random;
    // Borrowed pointers: the records belong to the vector that Make returns, and moving that
    // vector leaves them where they are.
    std::map<const Type*, std::vector<EntityRef*>> _byType;
};

} // namespace

std::vector<std::unique_ptr<EntityRef>> RandomRecords(int32_t count, uint32_t seed) { return Filler(seed).Make(count); }

Bytes RandomBlob(int32_t count, uint32_t seed) {
    // Has to live until the blob is written, as links holds bare pointers into it.
    const auto records = RandomRecords(count, seed);
    std::vector<const EntityRef*> links;
    for (const auto& record : records) links.push_back(record.get());
    return Reference::WriteBlob(links);
}

} // namespace Kvd::Test
