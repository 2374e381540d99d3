#pragma once
#include "Json/TypePlan.h"

namespace Engine {
class Any;
}

namespace Kvd::JSON {

// Writes one JSON text. Converters put their values into it.
class Writer {
public:
    explicit Writer(TypePlans& plans) : _plans(plans) {}

    // One value. An object names its class when that is not its declared one.
    template<class T> void Write(const T& value) { Write(TypeOf<T>(), &value); }
    void Write(const Type& type, const void* value) { WriteObject(_plans.Of(type), value); }
    void Write(const String& text);
    void Write(int64_t number);

    std::string TakeText() { return std::move(_text); }

    // The text in quotes, as it stands in JSON.
    static std::string Quote(std::string_view text);

private:
    void WriteValue(const TypePlan& plan, const void* value);
    void WriteObject(const TypePlan& declared, const void* object);
    void WriteFields(const TypePlan& plan, const void* object, bool isNamed);
    void WriteItems(const TypePlan& plan, const void* container);
    void WriteAny(const Any& value);
    void WriteLiteral(std::string_view literal) { _text.append(literal); }

    void Open(char bracket);
    void Separate();
    void Close(char bracket);
    void BreakLine() {
        if (_plans.options.beautify) _text.append("\n").append(_depth, '\t');
    }

    TypePlans& _plans;
    std::string _text;
    int _depth = 0;
};

} // namespace Kvd::JSON
