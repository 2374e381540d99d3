/*
 * Turns the text of changes into a full Schema for each version and looks versions up in the
 * result. The reader goes through the text once and keeps a running state of records and
 * enumerations, which is copied into a Schema when the next version starts or the text ends.
 * Member types stay text until then, as a name may mean something else in another version.
 */
#include "Versions/Schema.h"

#include "Text/Format.h"
#include "Text/Parse.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

// Some names share a form: "array" is read as a list, "weak" as an optional.
constexpr std::pair<std::string_view, SavedType::Form> Forms[] = {{"int32", SavedType::Int32},
    {"int64", SavedType::Int64}, {"bool", SavedType::Bool}, {"float32", SavedType::Float},
    {"decimal", SavedType::Decimal}, {"string", SavedType::Text}, {"EntityRefId", SavedType::Link},
    {"time", SavedType::Time}, {"duration", SavedType::Duration}, {"list", SavedType::List}, {"array", SavedType::List},
    {"set", SavedType::Set}, {"map", SavedType::Map}, {"table", SavedType::Table}, {"optional", SavedType::Optional},
    {"weak", SavedType::Optional}, {"single", SavedType::Single}};

// Takes the text up to one of the ends, which is passed, too.
std::string_view Take(std::string_view& text, std::string_view ends) {
    const size_t size = std::min(text.find_first_of(ends), text.size());
    const std::string_view taken = text.substr(0, size);
    text.remove_prefix(std::min(size + 1, text.size()));
    return taken;
}

class SchemaReader {
public:
    Map<String, Schema> ReadAll(std::string_view changes) {
        Map<String, Schema> schemas;
        String version;
        while (!changes.empty()) {
            std::string_view item = TakeItem(changes);
            const std::string_view kind = Take(item, " \n");
            if (kind != "=") {
                ReadItem(kind, item);
                continue;
            }
            // Only now are all changes of the version in. One without changes, such as 1.2.1, gets
            // the content of the one before.
            if (!version.IsNull()) schemas.Add(version, Build());
            version = item;
        }
        schemas.Add(version, Build());
        return schemas;
    }

private:
    struct Written {
        bool isValue = false;
        Map<String, std::string_view> members;
    };

    // What goes on in the next line starts with a blank there.
    static std::string_view TakeItem(std::string_view& changes) {
        size_t end = changes.find('\n');
        while (end + 1 < changes.size() && changes[end + 1] == ' ') end = changes.find('\n', end + 1);
        const std::string_view item = changes.substr(0, end);
        // The text must end with a newline: without one, end + 1 wraps to 0, nothing is taken off
        // and ReadAll would not finish.
        changes.remove_prefix(end + 1);
        return item;
    }

    void ReadItem(std::string_view kind, std::string_view words) {
        if (kind == "gone")
            EachWord(words, [&](std::string_view name) { _records.Remove(name); });
        else if (kind == "enum")
            ReadEnum(Take(words, " "), words);
        else if (kind == "value")
            ReadRecord(Take(words, " "), words).isValue = true;
        else
            ReadRecord(kind, words);
    }

    // The new list replaces the old one whole. A name without "=" follows the number before it:
    // Campaign=1 Challenge Tower=4 gives 1, 2 and 4.
    void ReadEnum(std::string_view name, std::string_view words) {
        EnumNames names;
        int64_t number = 0;
        EachWord(words, [&](std::string_view word) {
            const std::string_view own = Take(word, "=");
            if (!word.empty()) number = Parse<int64_t>(word);
            names.Add(number++, own);
        });
        _enums.Set(name, std::move(names));
    }

    // Adds to what earlier versions left of the record; a member named again takes the new type.
    Written& ReadRecord(std::string_view name, std::string_view words) {
        Written& record = _records.GetOrAdd(name);
        EachWord(words, [&](std::string_view type) {
            if (type[0] == '-') {
                if (!record.members.Remove(type.substr(1)))
                    throw InvalidDataException(Format("The saved state has no {0}.{1}.", name, type.substr(1)));
            } else {
                const std::string_view member = Take(type, ":");
                record.members.Set(member, type);
            }
        });
        return record;
    }

    // Blanks in a row, as where a line goes on, give empty words. They are skipped, so use may
    // look at the first character.
    template<class F> static void EachWord(std::string_view words, F use) {
        while (!words.empty())
            if (const std::string_view word = Take(words, " \n"); !word.empty()) use(word);
    }

    Schema Build() const {
        Schema schema;
        for (const auto& [name, names] : _enums) schema.enums.Add(name, std::make_unique<EnumNames>(names.Clone()));
        // All records go in without members first, so that a type can point to a later record or
        // to its own, as Task does in its children.
        for (const auto& [name, record] : _records)
            schema.records.Add(name, std::make_unique<SavedRecord>(name, record.isValue));
        for (const auto& [name, record] : _records)
            for (auto [member, type] : record.members)
                schema.records.Get(name)->members.Add(member, ReadType(schema, type));
        return schema;
    }

    // Takes one type off the front of the text. In map<EntityRefId,int32> the inner call stops at
    // the comma, as without arguments it goes on only at "<"; the outer call then takes the comma,
    // int32 and the ">".
    static SavedType ReadType(const Schema& schema, std::string_view& text) {
        const std::string_view name = text.substr(0, text.find_first_of("<,>"));
        text.remove_prefix(name.size());
        if (const auto* record = schema.records.Find(name))
            return {.form = SavedType::Record, .name = name, .record = record->get()};
        if (const auto* names = schema.enums.Find(name))
            return {.form = SavedType::Enum, .name = name, .names = names->get()};
        const auto known = std::ranges::find(Forms, name, &std::pair<std::string_view, SavedType::Form>::first);
        // An unlisted name is a link if it ends with "Ref", like HeroRef, and otherwise Int32,
        // like HeroId, so a misspelled type gives no error here.
        SavedType type{.form = known != std::end(Forms) ? known->second
                               : name.ends_with("Ref")  ? SavedType::Link
                                                        : SavedType::Int32,
            .name = name};
        while (!text.empty() && text[0] == (type.arguments.empty() ? '<' : ',')) {
            text.remove_prefix(1);
            type.arguments.push_back(ReadType(schema, text));
        }
        if (!type.arguments.empty()) text.remove_prefix(1);
        return type;
    }

    Map<String, Written> _records;
    Map<String, EnumNames> _enums;
};

} // namespace

const Schema& Schema::Of(std::string_view version) {
    // Built once, at the first call, and kept, so the returned reference stays valid.
    static const Map<String, Schema> schemas = SchemaReader().ReadAll(SchemaChanges);
    return schemas.Get(version);
}

} // namespace Kvd::GameStateConversionSystem::Conversion
