#pragma once
#include "Json/TextBuffer.h"
#include "Json/TypePlan.h"

namespace Engine {
class Any;
}

namespace Kvd::JSON {

// Writes one JSON text. Converters put their values into it.
class Writer {
public:
    // Appends to the text.
    Writer(TypePlans& plans, TextBuffer& text) : _plans(plans), _text(text) {}

    // One value. An object names its class when that is not its declared one.
    template<class T> void Write(const T& value) { Write(TypeOf<T>(), &value); }
    void Write(const Type& type, const void* value) { WriteObject(_plans.Of(type), value); }
    void Write(const String& text);
    void Write(int64_t number) { _text.AppendNumber(number); }

    // The text in quotes, as it stands in JSON.
    static std::string Quote(std::string_view text);
    // Appends the content in quotes to the text.
    static void Quote(std::string_view content, TextBuffer& text);

private:
    void WriteValue(const TypePlan& plan, const void* value);
    void WriteObject(const TypePlan& declared, const void* object);
    void WriteFields(const TypePlan& plan, const void* object, bool isNamed);
    void WriteItems(const TypePlan& plan, const void* container);
    void WriteAny(const Any& value);

    void Open(char bracket);
    void Separate() {
        _text.Append(',');
        if (_plans.options.beautify) BreakLine();
    }
    void Close(char bracket);
    void BreakLine();

    TypePlans& _plans;
    TextBuffer& _text;
    int _depth = 0;
};

} // namespace Kvd::JSON
