#include "Reference/AuthoredRecords.h"

#include "Text/ToText.h"
#include "Types/DescribeValues.h"

namespace Kvd::Reference {

namespace {

using Written = AuthoredValue::Kind;

// Where a record is written.
struct Place {
    const AuthoredFile* file;
    const AuthoredValue* value;
};

struct AllRecords {
    RecordMap records;
    Map<EntityRefId, Place> places;
    Map<const AuthoredValue*, EntityRef*> byValue;
    std::vector<std::unique_ptr<AuthoredValue>> repeated; // what "@each" has made
};

// Puts the name in the place of each "{}".
void InsertName(AuthoredValue& value, const String& name) {
    value.text = value.text.Replace("{}", name);
    for (AuthoredValue& item : value.items) InsertName(item, name);
    for (auto& [member, own] : value.members) {
        member = member.Replace("{}", name);
        InsertName(own, name);
    }
}

// An error also tells which record it is in.
template<class F> void NameInErrors(const String& id, F&& read) {
    try {
        read();
    } catch (const FormatException& error) {
        throw FormatException(error.Message() + " (" + id + ")");
    }
}

// Reads the records of one file into those of all.
class RecordReader : public AuthoredReader {
public:
    RecordReader(const AuthoredFile& file, AllRecords& all) : AuthoredReader(file), _all(all) {}

    // Creates the records of the file.
    void CreateAll() {
        const AuthoredValue& root = _file.Root();
        if (root.kind != Written::Object) _file.Fail(root, "Records stand in an object, by their ids.");
        const AuthoredValue* names = root.Find("@each");
        if (names) Expect(*names, Written::List, "names");
        for (const auto& [id, value] : root.members) {
            if (id == "@each") continue;
            if (!names || !id.Contains("{}")) {
                CreateNamed(id, value);
                continue;
            }
            for (const AuthoredValue& name : names->items) {
                const auto& own = _all.repeated.emplace_back(std::make_unique<AuthoredValue>(value));
                InsertName(*own, name.text);
                CreateNamed(id.Replace("{}", name.text), *own);
            }
        }
    }

    // Makes an empty record, and those that are written in the place of its links: any record can link to any other.
    void Create(const String& id, const AuthoredValue& value, const Type& declared) {
        Expect(value, Written::Object, declared.name);
        const Type* type = &declared;
        if (const AuthoredValue* name = value.Find("@type")) {
            type = FindType(name->text);
            if (!type || !type->Is(declared)) _file.Fail(*name, "\"" + name->text + "\" is no " + declared.name + ".");
        }
        if (!type->CanCreate() || *type == TypeOf<EntityRef>())
            _file.Fail(value, "\"@type\" must say which " + type->name + " this is.");
        if (_all.records.Find(EntityRefId(id))) _file.Fail(value, "There is a second record \"" + id + "\".");
        std::unique_ptr<EntityRef>& record = _all.records.Add(EntityRefId(id), nullptr);
        TypeOf<std::unique_ptr<EntityRef>>().Make(&record, *type);
        record->id = EntityRefId(id);
        _all.places.Add(record->id, {&_file, &value});
        _all.byValue.Add(&value, record.get());
        for (const auto& [name, written] : value.members)
            if (const Member* member = type->FindMember(name)) CreateLinked(id + "_" + name, written, member->type());
    }

    void Fill(EntityRef& record, const AuthoredValue& value) {
        if (const AuthoredValue* like = value.Find("@like")) {
            const EntityRef& other = Find(*like);
            if (!TypeOf(record).Is(TypeOf(other))) FailLink(*like, TypeOf(record));
            const Place& place = _all.places.Get(other.id);
            if (const AuthoredValue* next = place.value->Find("@like"))
                _file.Fail(*like, "\"" + like->text + "\" is like \"" + next->text + "\" itself, so name that one.");
            RecordReader(*place.file, _all).ReadRecord(record, *place.value);
            ReadRecord(record, value);
            return KeepEntries(record, value, *place.value);
        }
        ReadRecord(record, value);
    }

protected:
    void ReadReference(const AuthoredValue& value, const Type& type, void* to) override {
        EntityRef* const* inPlace = _all.byValue.Find(&value);
        const auto [exact, object] = ExactOf(inPlace ? **inPlace : Find(value));
        void* linked = exact->Cast(object, type.element());
        if (!linked) FailLink(value, type.element());
        type.Refer(to, linked);
    }

private:
    void CreateLinked(const String& id, const AuthoredValue& value, const Type& type) {
        if (type.kind == Kind::Link && value.kind == Written::Object) return Create(id, value, type.element());
        if (!type.container) return;
        for (size_t i = 0; i < value.items.size(); i++)
            CreateLinked(id + "_" + Engine::ToText(i + 1), value.items[i], type.element());
        for (const auto& [name, written] : value.members) CreateLinked(id + "_" + name, written, type.element());
    }

    void CreateNamed(const String& id, const AuthoredValue& value) {
        NameInErrors(id, [&] { Create(id, value, TypeOf<EntityRef>()); });
    }

    // Adds to the maps in the value the entries that only the other has in them, where an enumeration names the
    // entries: such a map is like an object, which may leave out members. Other maps, such as prices, are whole.
    void KeepEntries(EntityRef& record, const AuthoredValue& value, const AuthoredValue& other) {
        const auto [type, object] = ExactOf(record);
        for (const auto& [name, written] : value.members) {
            const Member* member = type->FindMember(name);
            const AuthoredValue* former = other.Find(name);
            if (!former || !member || member->type().kind != Kind::Map || member->type().key().kind != Kind::Enum)
                continue;
            AuthoredValue all{.kind = Written::Object, .line = value.line, .column = value.column};
            AuthoredValue& map = all.members.emplace_back(name, written).value;
            for (const auto& entry : former->members)
                if (!written.Find(entry.name)) map.members.push_back(entry);
            ReadMembers(all, *type, object);
        }
    }

    void ReadRecord(EntityRef& record, const AuthoredValue& value) {
        if (const AuthoredValue* id = value.Find("id")) _file.Fail(*id, "The id of a record is its name.");
        const auto [type, object] = ExactOf(record);
        ReadMembers(value, *type, object, {"@type", "@like"});
    }

    EntityRef& Find(const AuthoredValue& name) const {
        Expect(name, Written::Text, "record");
        const std::unique_ptr<EntityRef>* found = _all.records.Find(EntityRefId(name.text));
        if (!found) _file.Fail(name, "There is no record \"" + name.text + "\".");
        return **found;
    }

    [[noreturn]] void FailLink(const AuthoredValue& name, const Type& expected) const {
        _file.Fail(name, "\"" + name.text + "\" is no " + expected.name + ".");
    }

    AllRecords& _all;
};

} // namespace

RecordMap ReadAuthoredRecords(std::span<const AuthoredFile> files) {
    AllRecords all;
    for (const AuthoredFile& file : files) RecordReader(file, all).CreateAll();
    for (const auto& [id, place] : all.places)
        NameInErrors(id.id, [&] { RecordReader(*place.file, all).Fill(*all.records.Get(id), *place.value); });
    return std::move(all.records);
}

} // namespace Kvd::Reference
