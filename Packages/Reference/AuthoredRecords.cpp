#include "Reference/AuthoredRecords.h"

#include "Text/ToText.h"
#include "Types/DescribeValues.h"

namespace Kvd::Reference {

namespace {

// Reads the records of one file, one after the other.
class RecordReader : public AuthoredReader {
public:
    RecordReader(const AuthoredFile& file, RecordMap& records) : AuthoredReader(file), _records(records) {}

    // Makes an empty record, so that others can link to it.
    EntityRef& Create(const String& id, const AuthoredValue& value, const Type& declared) {
        Expect(value, AuthoredValue::Kind::Object, declared.name);
        const Type* type = &declared;
        if (const AuthoredValue* name = value.Find("@type")) {
            type = FindType(name->text);
            if (!type || !type->Is(declared)) _file.Fail(*name, "\"" + name->text + "\" is no " + declared.name + ".");
        }
        if (!type->CanCreate() || *type == TypeOf<EntityRef>())
            _file.Fail(value, "\"@type\" must say which " + type->name + " this is.");
        if (_records.Find(EntityRefId(id))) _file.Fail(value, "There is a second record \"" + id + "\".");
        std::unique_ptr<EntityRef>& record = _records.Add(EntityRefId(id), nullptr);
        TypeOf<std::unique_ptr<EntityRef>>().Make(&record, *type);
        record->id = EntityRefId(id);
        return *record;
    }

    void Fill(EntityRef& record, const AuthoredValue& value) {
        if (const AuthoredValue* id = value.Find("id")) _file.Fail(*id, "The id of a record is its name.");
        const Owner outer = std::exchange(_owner, {&record, &value});
        const auto [type, object] = ExactOf(record);
        ReadMembers(value, *type, object, {"@type"});
        _owner = outer;
    }

protected:
    void ReadReference(const AuthoredValue& value, const Type& type, void* to) override {
        EntityRef& record = value.kind == AuthoredValue::Kind::Object ? ReadInPlace(value, type.element())
                                                                      : Find(value, type.element());
        const auto [exact, object] = ExactOf(record);
        void* linked = exact->Cast(object, type.element());
        if (!linked) _file.Fail(value, "\"" + record.id.id + "\" is no " + type.element().name + ".");
        type.Refer(to, linked);
    }

private:
    // The record that is being read.
    struct Owner {
        const EntityRef* record;
        const AuthoredValue* value;
    };

    EntityRef& ReadInPlace(const AuthoredValue& value, const Type& declared) {
        EntityRef& record = Create(_owner.record->id.id + PathTo(value, *_owner.value), value, declared);
        Fill(record, value);
        return record;
    }

    EntityRef& Find(const AuthoredValue& value, const Type& declared) {
        Expect(value, AuthoredValue::Kind::Text, declared.name);
        const std::unique_ptr<EntityRef>* found = _records.Find(EntityRefId(value.text));
        if (!found) _file.Fail(value, "There is no record \"" + value.text + "\".");
        return **found;
    }

    // "_levels_2" is the second item of a member; absent when the value lies elsewhere.
    static String PathTo(const AuthoredValue& value, const AuthoredValue& from) {
        if (&value == &from) return "";
        for (const auto& [name, member] : from.members)
            if (const String rest = PathTo(value, member); rest != nullptr) return "_" + name + rest;
        for (size_t i = 0; i < from.items.size(); i++)
            if (const String rest = PathTo(value, from.items[i]); rest != nullptr)
                return "_" + Engine::ToText(i + 1) + rest;
        return {};
    }

    RecordMap& _records;
    Owner _owner{};
};

} // namespace

RecordMap ReadAuthoredRecords(std::span<const AuthoredFile> files) {
    RecordMap records;
    const auto forEach = [&](auto&& read) {
        for (const AuthoredFile& file : files) {
            if (file.Root().kind != AuthoredValue::Kind::Object)
                file.Fail(file.Root(), "Records stand in an object, by their ids.");
            RecordReader reader(file, records);
            for (const auto& [id, value] : file.Root().members) try {
                    read(reader, id, value);
                } catch (const FormatException& error) {
                    throw FormatException(error.Message() + " (" + id + ")");
                }
        }
    };
    forEach([](auto& reader, auto& id, auto& value) { reader.Create(id, value, TypeOf<EntityRef>()); });
    forEach([&](auto& reader, auto& id, auto& value) { reader.Fill(*records.Get(EntityRefId(id)), value); });
    return records;
}

} // namespace Kvd::Reference
