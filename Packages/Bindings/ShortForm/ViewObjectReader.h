#pragma once
#include "Bindings/UIBindings.h"
#include "Scene/TemplateReader.h"

namespace Kvd::Mvvm {

class BindingExpression;

// Reads the short form of one object of a view, and adds or changes the components that it stands for. docs/views.md
// lists the members.
class ViewObjectReader {
public:
    ViewObjectReader(TemplateReader& reader, const AuthoredValue& written, SceneObject& object)
        : _reader(reader), _written(written), _object(object) {}

    void Read();

private:
    // Placement.cpp
    void ReadPlacement();
    void ReadGroup();
    // Graphics.cpp
    void ReadImage();
    void ReadText();
    void ReadColor();
    void ReadClick();
    // Contents.cpp
    void ReadList();
    void ReadContent();
    void ReadValues();
    void ReadOtherBindings();

    const AuthoredValue* Find(std::string_view member) const { return _written.Find(member); }
    [[noreturn]] void Fail(const AuthoredValue& at, const String& message) const { _reader.File().Fail(at, message); }
    template<class T> T& GetOrAdd() {
        T* known = _object.GetComponent<T>();
        return known ? *known : _object.AddComponent<T>();
    }
    // The point that a name such as "topLeft" stands for, from 0, 0 at the lower left to 1, 1.
    Vector2 ReadPoint(const AuthoredValue& name) const;

    // Binds this object by a binding of the class, in place of an inherited one. `members` are those of the binding.
    void Bind(const String& binding, AuthoredValue members);
    void Bind(const String& binding, const BindingExpression& expression);
    // Binds "{path}"; null only removes the inherited binding.
    void BindMember(std::string_view member, const String& binding);
    void Unbind(const String& binding);

    TemplateReader& _reader;
    const AuthoredValue& _written;
    SceneObject& _object;
};

} // namespace Kvd::Mvvm
