#pragma once
#include "Json/Reader.h"
#include "Json/Writer.h"

namespace Kvd::JSON {

// Gives the values of some types a form of their own. It reads and writes exactly one value, and is never called for an
// absent one.
class Converter {
public:
    virtual ~Converter() = default;

    virtual bool CanConvert(const Type& type) const = 0;
    virtual void Read(Reader& reader, const Type& type, void* to) const = 0;
    virtual void Write(Writer& writer, const Type& type, const void* value) const = 0;
};

// A converter for exactly one type.
template<class T> class ConverterOf : public Converter {
public:
    virtual T Read(Reader& reader) const = 0;
    virtual void Write(Writer& writer, const T& value) const = 0;

private:
    bool CanConvert(const Type& type) const final { return type == TypeOf<T>(); }
    void Read(Reader& reader, const Type&, void* to) const final { *static_cast<T*>(to) = Read(reader); }
    void Write(Writer& writer, const Type&, const void* value) const final {
        Write(writer, *static_cast<const T*>(value));
    }
};

} // namespace Kvd::JSON
