#pragma once
#include "Core/Components/Modifiers.h"
#include "Core/ModifiersContext.h"
#include "Mathematics/MathUtil.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Reference/Reference.h"
#include "Text/Format.h"
#include "Text/Parse.h"
#include "Types/Numbers.h"

// How the components of triggers and buffs are made from the record of their modifier. A recipe names the component and
// what its fields come from; one field needs no name:
//
//     FILL(AmmoChangeBuffComponent, .ammoCoef = Percent<1>(from), .ammoMin = Whole<2>(from))
//     Add<WeaponSpeedBuffComponent, Percent<1>>
//
// Places count from 1, as the parameters of the record are named; the fields behind keep their first values. Records
// come from outside: one that makes no sense is an error.
namespace Gameplay::Recipes {

struct Source {
    const ModifierRef& record;
    std::array<float, 5> numbers;
    std::array<String, 2> texts;
    const List<Ref<EntityRef>>& refs;
    const List<Ref<DamageTagRef>>& tags;
    const IReference* reference = nullptr; // for records that are named by their id
};

// The recipe for a type of trigger or buff.
template<class Kind> struct Recipe {
    Kind type;
    void (*add)(ModifiersEntity entity, const Source& from);
};

template<class Component, auto... Fields> void Add(ModifiersEntity entity, const Source& from) {
    if constexpr (std::is_empty_v<Component>)
        entity.Set<Component>(true);
    else
        entity.Add<Component>(Fields(from)...);
}
#define FILL(Component, ...)                                                                                           \
    [](ModifiersEntity entity, const Source& from) { entity.Add<Component>(Component{__VA_ARGS__}); }
inline void Nothing(ModifiersEntity, const Source&) {}
template<auto First, auto Second> void Both(ModifiersEntity entity, const Source& from) {
    First(entity, from);
    Second(entity, from);
}

template<int32_t Place> float Number(const Source& from) { return from.numbers[Place - 1]; }
template<int32_t Place> float Square(const Source& from) { return Number<Place>(from) * Number<Place>(from); }
// The parameter at this place, a percentage, as a fraction of 1.
template<int32_t Place> float Percent(const Source& from) {
    return Number<Place>(from) * Utils::MathUtil::PercentToCoef;
}
// The parameter at this place as an integer, decimals cut off.
template<int32_t Place> int32_t Whole(const Source& from) { return ToIntegerLimited<int32_t>(Number<Place>(from)); }
template<int32_t Place> float WholePercent(const Source& from) {
    return Whole<Place>(from) * Utils::MathUtil::PercentToCoef;
}
template<int32_t Place> bool IsOne(const Source& from) { return Whole<Place>(from) == 1; }
// Seconds between two times; without any, they would never end.
template<int32_t Place> float Interval(const Source& from) {
    const float interval = Number<Place>(from);
    if (!(interval > 0))
        throw InvalidDataException(Format("modifierRef.buffParam{0} for {1} MUST be > 0", Place,
            TypeOf<BuffType>().NameOf(static_cast<int64_t>(from.record.buffType))));
    return interval;
}

template<int32_t Place> const String& Text(const Source& from) { return from.texts[Place - 1]; }
template<int32_t Place> bool IsTrue(const Source& from) { return TryParse<bool>(Text<Place>(from)).value_or(false); }

// The value of an enumeration by its name; none when it has no such value.
std::optional<int64_t> FindValue(const Type& type, std::string_view name);
// Returns the value of an enumeration by its name: 0 for an empty name. Throws for an unknown one.
int64_t ParseValue(const Type& type, const String& name);

[[noreturn]] void ThrowWrongRecord(std::string_view format, Ref<EntityRef> record, const Type& expected);

// Becomes whatever the field wants: an enumeration, a list or a link.
template<class Make> struct Wanted {
    Make make;

    template<class T> requires(std::is_enum_v<T> || requires { typename T::Item; } || requires { typename T::Target; })
    operator T() const {
        return make.template operator()<T>();
    }
};
template<class Make> Wanted(Make) -> Wanted<Make>;

// The value of an enumeration that is named at this place.
template<int32_t Place> auto Value(const Source& from) {
    return Wanted{[&]<class E>() { return static_cast<E>(ParseValue(TypeOf<E>(), Text<Place>(from))); }};
}
// Like Value, but 0 when there is no such value.
template<int32_t Place> auto ValueOrFirst(const Source& from) {
    return Wanted{[&]<class E>() { return static_cast<E>(FindValue(TypeOf<E>(), Text<Place>(from)).value_or(0)); }};
}
// Several values of an enumeration, with commas between their names.
template<int32_t Place> auto Values(const Source& from) {
    return Wanted{[&]<class Values>() {
        using E = Values::Item;
        Values values;
        if (Text<Place>(from).IsNullOrEmpty()) return values;
        for (const String& name : Text<Place>(from).Split(","))
            values.Add(static_cast<E>(ParseValue(TypeOf<E>(), name)));
        return values;
    }};
}

// All records that are linked, each of the class that the field wants.
inline auto AllRefs(const Source& from) {
    return Wanted{[&]<class Records>() {
        using T = Records::Item::Target;
        Records records;
        records.Reserve(from.refs.Count());
        for (const Ref<EntityRef> ref : from.refs) {
            records.Add(ref.As<T>());
            if (!records.Last()) ThrowWrongRecord("ParseRefs: {0} is not {1}", ref, TypeOf<T>());
        }
        return records;
    }};
}
// The linked record at this place, or none when there are fewer.
template<int32_t Place> auto RefAt(const Source& from) {
    return Wanted{[&]<class Record>() {
        using T = Record::Target;
        const Ref<EntityRef> ref = from.refs.Count() < Place ? nullptr : from.refs[Place - 1];
        const Record record = ref.As<T>();
        if (ref && !record) ThrowWrongRecord("ParseRef: {0} is not {1}", ref, TypeOf<T>());
        return record;
    }};
}
// The first linked record, which must be there, or none when it is of another class.
inline auto FirstRefIfFits(const Source& from) {
    return Wanted{[&]<class Record>() { return from.refs[0].As<typename Record::Target>(); }};
}
// The record whose id is named at this place.
template<int32_t Place> auto RefById(const Source& from) {
    return Wanted{
        [&]<class Record>() { return from.reference->Get<typename Record::Target>(EntityRefId(Text<Place>(from))); }};
}

// The damage that the modifier does.
inline auto Damage(const Source& from) {
    return Wanted{[&]<class Record>() {
        const Record damage = from.record.damageRef.As<typename Record::Target>();
        if (from.record.damageRef && !damage)
            ThrowWrongRecord("{0} is not {1}", from.record.damageRef, TypeOf<typename Record::Target>());
        return damage;
    }};
}
// Like Damage, but none when it is of another class.
inline auto DamageIfFits(const Source& from) {
    return Wanted{[&]<class Record>() { return from.record.damageRef.As<typename Record::Target>(); }};
}
inline List<Ref<DamageTagRef>> DamageTags(const Source& from) {
    return from.record.damageRef ? from.record.damageRef->tags.Clone() : List<Ref<DamageTagRef>>();
}

inline auto Tags(const Source& from) { return from.tags.Clone(); }
inline auto BotCategories(const Source& from) { return from.record.buffBotCategories.Clone(); }

} // namespace Gameplay::Recipes
