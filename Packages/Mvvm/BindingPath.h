#pragma once
#include "Mvvm/BindingSource.h"
#include "Streams/Source.h"

namespace Kvd::Mvvm {

// The way from an object to one of its members, or on to a member of that one: "heroRef.visualRef.icon". What can be
// named is what a class says in its DESCRIBE. A reactive property stands for its value.
//
// The value of a path that ends in an action is an ActionValue, that of one that ends in a list, set or map is a
// std::shared_ptr<CollectionAdapter>.
class BindingPath {
public:
    // What a name stands for if both a member and an action have it.
    enum class Prefer : uint8_t { Member, Action };

    // The way through the declared types, made once; an empty one leads to the object itself. An error names the part
    // that does not exist.
    static const BindingPath& Find(const Type& type, const String& path, Prefer prefer = Prefer::Member);

    // Type of the value at the end of the path.
    const Type& type() const { return *_type; }
    // The members along the way, from the object on.
    std::span<const Member* const> members() const { return _members; }
    // Can the value at the end of the path be written? Records can't, nor what a read-only property returns by value.
    bool canWrite() const { return _canWrite; }
    // No part of it ever changes.
    bool isImmutable() const { return _isImmutable; }
    // May some part of the path change while the version of the object stays?
    bool isVolatile() const { return _isVolatile; }
    // Type of the argument that the action at the end of the path takes, or nullptr.
    const Type* argument() const { return _action && _action->argument ? &_action->argument() : nullptr; }

    // Reads the value, unless that is what is here already. Says whether there was another one.
    bool Read(const BindingSource& source, Any& value) const;
    // Takes a value of exactly this type.
    void Write(const BindingSource& source, const Any& value) const;
    // Calls the action at its end.
    void Call(const BindingSource& source, const void* argument) const;

    // Emits when the value has changed; nullptr when it is not that of a reactive property of the object.
    Held<Source> FindStream(const BindingSource& source) const;

    // Passes the visitor the value at its end, without a copy.
    void Visit(const BindingSource& source, const std::function<void(const void* value)>& visitor) const;

private:
    using Members = std::span<const Member* const>;

    BindingPath(const Type& type, const String& path, Prefer prefer);

    // The object that a value of this type leads to; there must be one.
    static void* Enter(const Type& type, const void* value);
    // Does this with the object that the last member leads to.
    template<class F> static void Walk(void* object, Members members, F visit);
    static void Write(void* object, Members members, const void* value);

    std::vector<const Member*> _members;
    const Action* _action = nullptr;
    const Type* _type;
    bool _canWrite = false, _isImmutable = true, _isVolatile = false;
};

} // namespace Kvd::Mvvm
