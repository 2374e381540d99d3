#include "Preview/SampleViewModel.h"

#include "Bindings/TemplateSelectors.h"
#include "Mvvm/Command.h"
#include "Mvvm/Conversion.h"
#include "Mvvm/ViewModelCollection.h"
#include "Reference/EntityRef.h"
#include "Shell/Tooltips/ModifiersDescriptionData.h"
#include "Types/Color.h"

namespace Roomfall {

using namespace Kvd::Mvvm;

namespace {

constexpr int32_t SampleItemCount = 3;
constexpr int32_t DeepestSample = 4; // view models that contain their own kind end here

bool Mentions(const String& name, std::initializer_list<std::string_view> words) {
    const String lower = name.ToLower();
    return std::ranges::any_of(words, [&](std::string_view word) { return lower.Contains(word); });
}

String PathOf(std::span<const Member* const> members) {
    List<String> names;
    for (const Member* member : members)
        if (member->name != "value" || names.IsEmpty())
            names.Add(member->name); // that of a reactive property is implied
    return String::Join(".", names);
}

// Returns the type of the items of a list or of a collection of view models, or nullptr.
const Type* ItemTypeOf(const Type& type) {
    if (type.container) return &type.element();
    if (type.holder) return ItemTypeOf(type.element());
    if (!type.Is(TypeOf<CollectionAdapter>())) return nullptr;
    for (const BaseType& base : type.bases)
        if (base.type->element) return &base.type->element();
    return type.element ? &type.element() : nullptr;
}

String MakeText(const String& name, int32_t index) {
    constexpr std::array icons = {"Sprites/BrassHeap", "Sprites/Amber", "Sprites/LampOil", "Sprites/Suitcase"};
    constexpr std::array words = {"Night porter", "Linen room", "Brass key"};
    if (Mentions(name, {"background", "picture", "portrait"})) return "Pictures/Hotel";
    if (Mentions(name, {"icon", "sprite", "image"})) return icons[index % icons.size()];
    if (Mentions(name, {"color"})) return "#A06BE0";
    if (Mentions(name, {"descr", "body", "message"})) return "The lift stops between the floors after midnight.";
    if (Mentions(name, {"count", "price", "amount", "value", "level", "str"})) return "25";
    if (Mentions(name, {"time"})) return "5 h 12 min";
    return words[index % words.size()];
}

double MakeNumber(const Type& type, const String& name, int32_t index) {
    if (type.kind == Kind::Floating) return 0.6;
    if (Mentions(name, {"index"})) return index;
    if (Mentions(name, {"max", "total", "limit", "target"})) return 30;
    return type.size == sizeof(int64_t) ? 250 * (index + 1) : 12 + index;
}

} // namespace

Any SampleViewModel::Create(const Type& type, std::shared_ptr<const SampleWorld> world, int32_t index, int32_t depth) {
    return std::shared_ptr<IStandIn>(std::make_shared<SampleViewModel>(type, std::move(world), index, depth));
}

Any SampleViewModel::Read(const BindingPath& path) {
    if (const Any* known = _values.Find(&path)) return *known;
    return _values.Add(&path, Make(path.members()));
}

Any SampleViewModel::Make(Members members) const {
    if (Any written = ReadWritten(members); !written.IsNull()) return written;
    for (size_t i = 0; i + 1 < members.size(); i++)
        if (members[i]->type().kind == Kind::Link)
            if (Any read = ReadFromRecord(members[i]->type(), members.subspan(i + 1), _index); !read.IsNull())
                return read;
    return MakeValue(members.back()->type(), PathOf(members).Split(".").Last(), _index);
}

Any SampleViewModel::ReadWritten(Members members) const {
    const Type& type = members.back()->type();
    if (type.kind == Kind::Bool && _world->flags != SampleFlags::Likely) return {};
    const String path = PathOf(members);
    for (const auto& [shown, file] : _world->writtenSamples) {
        const AuthoredValue* written = _type.Is(*shown) ? file.Root().Find("sample")->Find(path) : nullptr;
        if (!written) continue;
        if (const Type* item = ItemTypeOf(type))
            return MakeItems(*item, path, AuthoredReader(file).Read<int32_t>(*written));
        const OwnedValue value = type.Create();
        AuthoredReader(file).ReadInto(*written, type, value.get());
        return Any(type, value.get());
    }
    return {};
}

Any SampleViewModel::ReadFromRecord(const Type& link, Members rest, int32_t index) const {
    std::vector<Any> found;
    for (const Ref<EntityRef> record : _world->records->GetAll<EntityRef>()) {
        const ExactObject exact = ExactOf(const_cast<EntityRef&>(*record));
        void* part = exact.type->Cast(exact.object, link.element());
        if (!part) continue;
        const OwnedValue holder = link.Create();
        link.Refer(holder.get(), part);
        const BindingSource source = Any(link, holder.get());
        try {
            Any value;
            BindingPath::Find(source.type(), PathOf(rest)).Read(source, value);
            if (!IsNothing(value)) found.push_back(value);
        } catch (const ArgumentNullException&) { // a link on the way is empty in this record
        }
    }
    return found.empty() ? Any() : found[index % found.size()];
}

Any SampleViewModel::MakeValue(const Type& type, const String& name, int32_t index) const {
    if (const Type* item = ItemTypeOf(type))
        return MakeItems(*item, name, _depth < DeepestSample ? SampleItemCount : 0);
    const Type& object = type.holder ? type.element() : type;
    if (object.Is(TypeOf<ICommand>()) || object.FindMember("CanExecute"))
        return std::shared_ptr<ICommand>(std::make_shared<Command>([] {}));
    switch (type.kind) {
    case Kind::Bool: return MakeFlag(name, index);
    case Kind::Integer:
    case Kind::Floating:
    case Kind::Decimal: return Convert(MakeNumber(type, name, index), type);
    case Kind::Text: return Convert(MakeText(name, index), type);
    case Kind::TimeSpan: return 5 * TimeSpan::Hour + 12 * TimeSpan::Minute;
    case Kind::DateTime: return _world->now + 2 * TimeSpan::Day;
    case Kind::Optional: return Convert(MakeValue(type.element(), name, index), type);
    case Kind::Enum: {
        const OwnedValue value = type.Create();
        type.WriteInteger(value.get(), type.values.at(index % type.values.size()).value);
        return Any(type, value.get());
    }
    case Kind::Link:
        if (Any record = ReadFromRecord(type, {}, index); !record.IsNull()) return record;
        return type.Create();
    case Kind::Owner:
    case Kind::Shared:
        if (object.fullName.StartsWith("Engine.")) break;
        return MakeObject(object, index);
    case Kind::Object:
        if (type == TypeOf<Color>()) return Color{1, 1, 1};
        if (type == TypeOf<ModifiersDescriptionData>()) return ModifiersDescriptionData{"Health +15%"};
        if (type.fullName.StartsWith("Engine.")) break;
        return MakeObject(type, index);
    default: break;
    }
    const OwnedValue empty = type.Create();
    return Any(type, empty.get());
}

// Of a class that has a view, where the declared one or its derived classes have any.
Any SampleViewModel::MakeObject(const Type& declared, int32_t index) const {
    if (_depth >= DeepestSample) return std::shared_ptr<IStandIn>();
    std::vector<const Type*> shown;
    for (const Type* type : AllTypes())
        if (type->Is(declared) && !LoadingAssetsTemplateSelector::FindTemplatePath(*type).IsNull())
            shown.push_back(type);
    std::ranges::sort(shown, std::greater(), &Type::name);
    return Create(shown.empty() ? declared : *shown[index % shown.size()], _world, index, _depth + 1);
}

Any SampleViewModel::MakeItems(const Type& item, const String& name, int32_t count) const {
    std::vector<Any> items;
    for (int32_t i = 0; i < count; i++) items.push_back(MakeValue(item, name, i));
    return std::shared_ptr<CollectionAdapter>(
        ViewModelCollection<Any>::Create([items]() -> const auto& { return items; }, Versioned::immutable));
}

bool SampleViewModel::MakeFlag(const String& name, int32_t index) const {
    if (_world->flags != SampleFlags::Likely) return _world->flags == SampleFlags::AllTrue;
    if (Mentions(name, {"unlocked", "visible", "available", "enabled"})) return true;
    if (Mentions(name, {"locked", "claimed", "completed", "hidden", "loading", "error", "empty", "sold"}))
        return index == 2;
    return index == 0;
}

} // namespace Roomfall
