#include "Files/Digest.h"
#include "Reference/Blob.h"
#include "Reference/BlobFormat.h"
#include "Reference/RecordClasses.h"
#include "Text/Format.h"
#include "Types/DateTime.h"
#include "Types/Decimal.h"
#include "Types/DescribeValues.h"

#include <future>

namespace Kvd::Reference {

namespace {

// The longest span that is stored, in seconds.
constexpr int64_t LongestSpan = 315'576'000'000;

// No count in the blob is believed further than this before the items are there.
constexpr int32_t LargestReserve = 1000;

// A small compressed file could inflate to gigabytes, and a small blob describe as many of records. These are the most
// bytes of a blob, and of what is made of it.
constexpr int64_t LargestBlob = 64 << 20, LargestResult = 100 << 20;

// What a value in memory of its own takes besides its size, in bytes.
constexpr int64_t AllocationSize = 32;

// So many bytes are hashed on another thread while the next ones are read.
constexpr int64_t HashedAtOnce = 1 << 20;

[[noreturn]] void ThrowDamaged() { throw InvalidDataException("The static data is cut or damaged."); }

// What is left of a part. Things that lie over each other would take more memory than the blob has bytes.
class Allowance {
public:
    explicit Allowance(int64_t size) : _left(size) {}

    void Use(int64_t size) {
        if ((_left -= size) < 0) ThrowDamaged();
    }

private:
    int64_t _left;
};

// Reads one thing after the other out of a part of the blob.
class Cursor {
public:
    explicit Cursor(std::string_view part, int64_t offset = 0) : _left(part) { TakeBytes(offset); }

    bool IsAtEnd() const { return _left.empty(); }
    int64_t Left() const { return _left.size(); }

    std::string_view TakeBytes(int64_t size) {
        if (size < 0 || size > std::ssize(_left)) ThrowDamaged();
        const std::string_view taken = _left.substr(0, size);
        _left.remove_prefix(size);
        return taken;
    }
    template<class T> T Take() {
        T number;
        memcpy(&number, TakeBytes(sizeof(T)).data(), sizeof(T));
        return number;
    }

private:
    std::string_view _left;
};

// The key of a map or the item of a set, made beside the container and then moved in.
class LooseKey {
public:
    explicit LooseKey(const Type& type) : _type(type) {
        if (type.size > sizeof(_place)) throw NotSupportedException(type.name + " can't be a key of static data.");
        type.value->construct(_place);
    }
    ~LooseKey() { _type.value->destroy(_place); }
    LooseKey(const LooseKey&) = delete;
    LooseKey& operator=(const LooseKey&) = delete;

    void* Get() { return _place; }
    bool IsAbsent() const {
        return (_type == TypeOf<String>() && reinterpret_cast<const String*>(_place)->IsNull()) ||
               (_type.kind == Kind::Link && !_type.holder->get(_place));
    }

private:
    const Type& _type;
    alignas(8) std::byte _place[8];
};

class BlobReader {
public:
    explicit BlobReader(ByteSource& blob) : _blob(blob) {}

    RecordMap Read(String& id) {
        if (const int64_t version = ReadNumber<int64_t>(); version != FormatVersion)
            throw InvalidDataException(
                Format("Binary serialied data version mismatch received {0}, expected {1}", version, FormatVersion));
        const std::string_view places = ReadTable();
        _data = ReadBlock(ReadNumber<int32_t>());
        id = ReadTextsAndHash();

        // All records are made before any is filled: each may link to any other.
        ReserveFor(places, _records);
        Allowance allowance(_data.size());
        for (Cursor offsets(places); !offsets.IsAtEnd();)
            _records.push_back(MakeRecord(offsets.Take<int32_t>(), allowance));
        Allowance filled(_data.size());
        for (const Record& record : _records) {
            Cursor at(_data, record.place + RecordHeaderSize);
            const int64_t remaining = at.Left();
            for (const Member* member : record.stored->members)
                ReadValue(at, member->type(), member->Find(record.object.get()));
            filled.Use(remaining - at.Left());
        }
        RecordMap records;
        records.Reserve(_records.size());
        for (Record& record : _records) records.Add(record.object->id, std::move(record.object));
        return records;
    }

private:
    struct Record {
        const RecordClass* stored;
        int64_t place;
        std::unique_ptr<EntityRef> object;
    };

    // The size comes from outside: memory for it is taken only once the first piece is really there.
    std::string_view ReadBlock(int64_t size) {
        if (size < 0) throw InvalidDataException("The static data has a part of negative size.");
        if ((_sizeLeft -= size) < 0) throw InvalidDataException("The static data has a part that is too large.");
        int64_t read = std::min(size, HashedAtOnce);
        auto part = std::make_unique_for_overwrite<char[]>(read);
        _blob.ReadFully({part.get(), static_cast<size_t>(read)});
        if (read < size) {
            auto whole = std::make_unique_for_overwrite<char[]>(size);
            std::copy_n(part.get(), read, whole.get());
            part = std::move(whole);
        }
        char* const bytes = _parts.emplace_back(std::move(part)).get();
        _unhashed.emplace_back(bytes, read);
        while (read < size) {
            HashInBackground();
            const std::span piece(bytes + read, std::min(size - read, HashedAtOnce));
            _blob.ReadFully(piece);
            _unhashed.emplace_back(piece.data(), piece.size());
            read += std::ssize(piece);
        }
        return {bytes, static_cast<size_t>(size)};
    }
    void HashInBackground() {
        if (_hashing.valid()) _hashing.get();
        _hashing = std::async(std::launch::async, [this, pieces = std::exchange(_unhashed, {})] {
            for (const std::string_view piece : pieces) _md5.Add(piece);
        });
    }
    std::string_view ReadTable() { return ReadBlock(int64_t{ReadNumber<int32_t>()} * sizeof(int32_t)); }
    template<class T> T ReadNumber() { return Cursor(ReadBlock(sizeof(T))).Take<T>(); }

    // The texts' parts are freed before any record is made.
    String ReadTextsAndHash() {
        const size_t earlier = _parts.size();
        ReadTexts();
        _hashing.get();
        _parts.resize(earlier);
        return _md5.Finish();
    }

    void ReadTexts() {
        const std::string_view places = ReadTable();
        const std::string_view texts = ReadBlock(ReadNumber<int32_t>());
        HashInBackground();
        ReserveFor(places, _texts);
        Allowance allowance(texts.size());
        for (Cursor offsets(places); !offsets.IsAtEnd();) {
            Cursor at(texts, offsets.Take<int32_t>());
            const std::string_view text = at.TakeBytes(at.Take<int32_t>());
            allowance.Use(sizeof(int32_t) + text.size());
            UseMemory(text.size());
            _texts.push_back(text);
        }
    }

    // Room for one item for each number in a table.
    template<class T> void ReserveFor(std::string_view table, std::vector<T>& items) {
        const int64_t count = table.size() / sizeof(int32_t);
        UseMemory(count * (sizeof(T) + AllocationSize));
        items.reserve(count);
    }

    void UseMemory(int64_t size) {
        if ((_memoryLeft -= size) < 0) throw InvalidDataException("The static data takes too much memory.");
    }

    Record MakeRecord(int32_t offset, Allowance& allowance) {
        const auto index = Cursor(_data, offset).Take<uint32_t>();
        const std::vector<RecordClass>& classes = RecordClasses();
        if (index >= classes.size() || !classes[index].type->CanCreate())
            throw InvalidDataException(Format("The static data has a record of class {0}, which there isn't.", index));
        allowance.Use(RecordHeaderSize + classes[index].leastSize);
        UseMemory(classes[index].type->size);
        Record record{&classes[index], offset};
        TypeOf<std::unique_ptr<EntityRef>>().Make(&record.object, *record.stored->type);
        return record;
    }

    void ReadValue(Cursor& at, const Type& type, void* to) {
        switch (type.kind) {
        case Kind::Bool: *static_cast<bool*>(to) = at.Take<uint8_t>() != 0; return;
        case Kind::Integer:
        case Kind::Floating:
        case Kind::Enum: memcpy(to, at.TakeBytes(type.size).data(), type.size); return;
        case Kind::Decimal: *static_cast<Decimal*>(to) = ReadDecimal(at); return;
        case Kind::DateTime: *static_cast<DateTime*>(to) = ReadDateTime(at); return;
        case Kind::TimeSpan: *static_cast<TimeSpan*>(to) = ReadTimeSpan(at); return;
        case Kind::Text: {
            const String* text = Find(_texts, at.Take<int32_t>());
            *static_cast<String*>(to) = text ? *text : String();
            return;
        }
        case Kind::Link:
            if (const Record* record = Find(_records, at.Take<int32_t>())) Link(*record, type, to);
            return;
        case Kind::List:
        case Kind::Set:
        case Kind::Map: return ReadItems(at, type, to);
        case Kind::Object:
            for (const Member& member : type.members)
                if (member.CanBeSet()) ReadValue(at, member.type(), member.Find(to));
            return;
        default: throw NotSupportedException("A " + type.name + " can't be static data.");
        }
    }

    // What a number stands for, or nullptr when it says that there is nothing.
    template<class T> static const T* Find(const std::vector<T>& all, int32_t number) {
        if (number == None) return nullptr;
        if (number < 0 || number >= std::ssize(all))
            throw InvalidDataException(Format("The static data names record or text {0}, which there isn't.", number));
        return &all[number];
    }

    static void Link(const Record& record, const Type& type, void* to) {
        void* object = record.stored->type->Cast(record.object.get(), type.element());
        if (!object)
            throw InvalidDataException(Format(
                "The static data has a {0} where a {1} must be.", record.stored->type->name, type.element().name));
        type.Refer(to, object);
    }

    void ReadItems(Cursor& at, const Type& type, void* to) {
        const int32_t count = at.Take<int32_t>();
        if (count == None) return type.Clear(to);
        if (count < 0) throw InvalidDataException("The static data has a list of negative length.");
        type.Renew(to);
        type.container->reserve(to, std::min(count, LargestReserve));
        const Type& valueType = type.element();
        UseMemory(AllocationSize);
        if (type.kind == Kind::List) {
            for (int32_t i = 0; i < count; i++) {
                UseMemory(valueType.size);
                ReadValue(at, valueType, type.container->add(to, nullptr));
            }
            return;
        }
        const Type& keyType = type.kind == Kind::Map ? type.key() : valueType;
        for (int32_t i = 0; i < count; i++) {
            UseMemory(keyType.size + valueType.size + AllocationSize);
            LooseKey key(keyType);
            ReadValue(at, keyType, key.Get());
            if (type.kind == Kind::Map && key.IsAbsent())
                throw InvalidDataException("The static data has a map with an absent key.");
            if (void* value = type.container->add(to, key.Get())) ReadValue(at, valueType, value);
        }
    }

    static Decimal ReadDecimal(Cursor& at) {
        const auto [flags, high, low, middle] = at.Take<std::array<uint32_t, 4>>();
        const int scale = flags >> DecimalScaleShift & 0xFF;
        if (scale > Decimal::MaxScale)
            throw InvalidDataException("The static data has a decimal number of no known form.");
        return Decimal(Decimal::Wide{high} << 64 | Decimal::Wide{middle} << 32 | low, scale, flags & DecimalSign);
    }

    static DateTime ReadDateTime(Cursor& at) {
        const auto seconds = at.Take<int64_t>();
        const auto nanoseconds = at.Take<int32_t>();
        if (seconds < DateTime::Min.UnixSeconds() || seconds > DateTime::Max.UnixSeconds() || nanoseconds < 0 ||
            nanoseconds > 999'999'999)
            throw InvalidDataException(
                Format("Timestamp contains invalid values: Seconds={0}; Nanos={1}", seconds, nanoseconds));
        return DateTime::UnixEpoch + ToSpan(seconds, nanoseconds);
    }

    static TimeSpan ReadTimeSpan(Cursor& at) {
        const auto seconds = at.Take<int64_t>();
        const auto nanoseconds = at.Take<int32_t>();
        if (seconds < -LongestSpan || seconds > LongestSpan || nanoseconds < (seconds > 0 ? 0 : -999'999'999) ||
            nanoseconds > (seconds < 0 ? 0 : 999'999'999))
            throw InvalidDataException("Duration was not a valid normalized duration");
        return ToSpan(seconds, nanoseconds);
    }

    static TimeSpan ToSpan(int64_t seconds, int32_t nanoseconds) {
        return seconds * TimeSpan::Second + TimeSpan(nanoseconds / NanosecondsPerTick);
    }

    ByteSource& _blob;
    int64_t _sizeLeft = LargestBlob, _memoryLeft = LargestResult;
    std::vector<std::unique_ptr<char[]>> _parts; // all that was read
    std::vector<std::string_view> _unhashed;
    Md5 _md5;
    std::future<void> _hashing; // ends before the parts do
    std::string_view _data;
    std::vector<String> _texts;
    std::vector<Record> _records;
};

} // namespace

RecordMap ReadBlob(ByteSource& blob, String& id) {
    try {
        return BlobReader(blob).Read(id);
    } catch (const ArgumentException& error) {
        // Maps refuse a key that comes twice.
        throw InvalidDataException("The static data is damaged: " + error.Message(), std::current_exception());
    }
}

} // namespace Kvd::Reference
