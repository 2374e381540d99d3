#pragma once
#include "Json/TextBuffer.h"
#include "Json/TypePlan.h"

namespace Kvd::JSON {

// Values of any described type as JSON texts, and back.
class IJSON {
public:
    virtual ~IJSON() = default;

    // An object names its class when that is not T.
    template<class T> std::string Encode(const T& value) { return Encode(TypeOf<T>(), &value); }
    template<class T> T Decode(std::string_view text) {
        T value{};
        Decode(text, TypeOf<T>(), &value);
        return value;
    }

    virtual std::string Encode(const Type& type, const void* value) = 0;
    // Reads into an existing value: members that the text doesn't name stay as they are. After an error the value may
    // be half read.
    virtual void Decode(std::string_view text, const Type& type, void* to) = 0;
};

// Reads every text that it writes. The options say which members it leaves out, and whether it skips unknown ones. For
// one thread at a time.
class JSONCodec : public IJSON {
public:
    explicit JSONCodec(JSONOptions options = {}) : _plans(std::move(options)) {}

    using IJSON::Decode;
    using IJSON::Encode;
    std::string Encode(const Type& type, const void* value) override;
    void Decode(std::string_view text, const Type& type, void* to) override;

private:
    TypePlans _plans;
    TextBuffer _text;
};

} // namespace Kvd::JSON
