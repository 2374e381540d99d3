#pragma once
#include "Json/Lexer.h"
#include "Json/TypePlan.h"

namespace Engine {
class Any;
}

namespace Kvd::JSON {

// Reads values from one JSON text. Converters take theirs from it.
class Reader {
public:
    Reader(TypePlans& plans, std::string_view text) : _plans(plans), _lexer(text) {}

    // The next value.
    template<class T> T Read() {
        T value{};
        Read(TypeOf<T>(), &value);
        return value;
    }
    // Reads into an existing value. Members that the document doesn't name stay as they are.
    void Read(const Type& type, void* to) { ReadValue(_plans.Of(type), to); }
    // A text, or a word or number as it is written. Holds until something else is read.
    std::string_view ReadText() { return _lexer.Text(); }
    // The next value as it is written.
    std::string_view ReadJson();

    // The whole text.
    void ReadAll(const Type& type, void* to);

private:
    void ReadValue(const TypePlan& plan, void* to);
    void ReadId(const Type& type, void* to);
    void ReadHeld(const TypePlan& plan, void* holder);
    void ReadFields(const TypePlan& plan, void* object);
    // The field that is named next, or the end of the fields when it is to be passed over.
    const TypePlan::Field* TakeField(const TypePlan& plan);
    // Reads a field that only a setter reaches.
    void ReadProperty(const TypePlan::Field& field, void* object);
    void ReadItems(const TypePlan& plan, void* container);
    Any ReadAny();
    Any ReadAnyObject();
    Any ReadAnyWord();
    void Skip();

    // The class that the object just opened names, or nullptr.
    const Type* TakeClass();
    // Reads the class that the object just opened names. Throws if it isn't the base or, unless isExact, derived from
    // it.
    const Type* TakeClass(const Type& base, bool isExact);

    TypePlans& _plans;
    Lexer _lexer;
};

} // namespace Kvd::JSON
