#include "Reference/Blob.h"
#include "Reference/BlobFormat.h"
#include "Reference/RecordClasses.h"
#include "Types/DateTime.h"
#include "Types/Decimal.h"

namespace Kvd::Reference {

namespace {

template<class T> void Append(Bytes& bytes, const T& number) {
    bytes.append(reinterpret_cast<const char*>(&number), sizeof(T));
}

// Things one after the other, and where each begins.
struct Part {
    Bytes places, data;

    void Begin() { Append<int32_t>(places, data.size()); }
    void AppendTo(Bytes& blob) const {
        Append<int32_t>(blob, places.size() / sizeof(int32_t));
        Append<int32_t>(blob.append(places), data.size());
        blob.append(data);
    }
};

class BlobWriter {
public:
    Bytes Write(std::span<const EntityRef* const> records) {
        for (const EntityRef* record : records) _recordNumbers.Add(record, _recordNumbers.Count());
        for (const EntityRef* record : records) WriteRecord(*record);
        Bytes blob;
        Append(blob, FormatVersion);
        _records.AppendTo(blob);
        _texts.AppendTo(blob);
        return blob;
    }

private:
    void WriteRecord(const EntityRef& record) {
        const Type& type = TypeOf(record);
        const std::vector<RecordClass>& classes = RecordClasses();
        const auto stored = std::find_if(classes.begin(), classes.end(), [&](auto& own) { return own.type == &type; });
        _records.Begin();
        Append<int64_t>(_records.data, stored - classes.begin());
        for (const Member* member : stored->members) WriteValue(member->type(), MemberValue(*member, &record).Get());
    }

    void WriteValue(const Type& type, const void* value) {
        Bytes& data = _records.data;
        switch (type.kind) {
        case Kind::Bool:
        case Kind::Integer:
        case Kind::Floating:
        case Kind::Enum: data.append(static_cast<const char*>(value), type.size); return;
        case Kind::Decimal: return WriteDecimal(*static_cast<const Decimal*>(value));
        case Kind::DateTime: {
            const TimeSpan time = *static_cast<const DateTime*>(value) - DateTime::Min;
            return WriteTime(time / TimeSpan::Second + DateTime::Min.UnixSeconds(), time % TimeSpan::Second);
        }
        case Kind::TimeSpan: {
            const TimeSpan span = *static_cast<const TimeSpan*>(value);
            return WriteTime(span / TimeSpan::Second, span % TimeSpan::Second);
        }
        case Kind::Text: return Append(data, NumberOf(*static_cast<const String*>(value)));
        case Kind::Link: return Append(data, NumberOf(type.element(), type.holder->get(value)));
        case Kind::List:
        case Kind::Set:
        case Kind::Map: return WriteItems(type, value);
        case Kind::Object:
            for (const Member& member : type.members)
                if (member.CanBeSet()) WriteValue(member.type(), MemberValue(member, value).Get());
            return;
        default: throw NotSupportedException("A " + type.name + " can't be static data.");
        }
    }

    void WriteItems(const Type& type, const void* container) {
        const auto& items = *static_cast<const ContainerBase*>(container);
        Append(_records.data, items.IsNull() ? None : items.Count());
        for (ItemWalk item(type, container); item.Next();) {
            if (type.kind == Kind::Map) WriteValue(type.key(), item.Key());
            WriteValue(type.element(), item.Value());
        }
    }

    void WriteDecimal(const Decimal& number) {
        const unsigned __int128 digits = number.Coefficient();
        const uint32_t flags = number.Scale() << DecimalScaleShift | (number.IsNegative() ? DecimalSign : 0);
        Append(_records.data,
            std::array<uint32_t, 4>{flags, uint32_t(digits >> 64), uint32_t(digits), uint32_t(digits >> 32)});
    }

    void WriteTime(int64_t seconds, TimeSpan rest) {
        Append(_records.data, seconds);
        Append<int32_t>(_records.data, rest.Ticks() * NanosecondsPerTick);
    }

    int32_t NumberOf(const String& text) {
        if (text.IsNull()) return None;
        if (const int32_t* number = _textNumbers.Find(text)) return *number;
        _texts.Begin();
        Append<int32_t>(_texts.data, text.View().size());
        _texts.data.append(text);
        return _textNumbers.Add(text, _textNumbers.Count());
    }

    int32_t NumberOf(const Type& type, void* record) const {
        if (!record) return None;
        const auto* linked = static_cast<const EntityRef*>(type.Cast(record, TypeOf<EntityRef>()));
        if (const int32_t* number = _recordNumbers.Find(linked)) return *number;
        throw InvalidOperationException("A record links to " + ToText(*linked) + ", which is not written.");
    }

    Map<const EntityRef*, int32_t> _recordNumbers;
    Map<String, int32_t> _textNumbers;
    Part _records, _texts;
};

} // namespace

Bytes WriteBlob(std::span<const EntityRef* const> records) { return BlobWriter().Write(records); }

} // namespace Kvd::Reference
