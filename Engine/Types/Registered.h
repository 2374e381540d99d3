#pragma once
#include "Types/Exception.h"
#include "Types/String.h"

namespace Engine {

// The base of objects that register themselves, so that no central list has to name them. They are static objects in
// the sources of their features:
//
//     struct Fruit : Registered<Fruit> { explicit Fruit(String name) : Registered(name) {} };
//     const Fruit apple("apple");
//     for (const Fruit* fruit : Fruit::All()) …
template<class Entry> class Registered {
public:
    // Returns the entries sorted by name, whatever the order of linking. Throws if two have the same name.
    static const std::vector<const Entry*>& All() {
        if (const String& duplicate = Table().duplicate; duplicate != nullptr)
            throw InvalidOperationException(duplicate + " is registered twice.");
        return Table().entries;
    }
    // Returns nullptr if no entry has that name.
    static const Entry* Find(std::string_view name) {
        const auto& entries = All();
        const auto at = Position(name);
        return at != entries.end() && (*at)->name.View() == name ? *at : nullptr;
    }

    Registered(const Registered&) = delete;

    const String name;

protected:
    explicit Registered(String name) : name(std::move(name)) {
        // Static constructors can't report an exception, so a duplicate is reported when the entries are read.
        const auto at = Position(this->name.View());
        if (at != Table().entries.end() && (*at)->name == this->name) Table().duplicate = this->name;
        Table().entries.insert(at, static_cast<const Entry*>(this));
    }
    // Registers an entry without a name of its own: it is named by its file and line.
    explicit Registered(const std::source_location& location)
        : Registered(String(std::string(location.file_name()) + ":" + std::to_string(location.line()))) {}

private:
    struct Entries {
        std::vector<const Entry*> entries;
        String duplicate;
    };

    static Entries& Table() {
        static Entries table;
        return table;
    }
    static auto Position(std::string_view name) {
        return std::lower_bound(Table().entries.begin(), Table().entries.end(), name,
            [](const Entry* entry, std::string_view wanted) { return entry->name.View() < wanted; });
    }
};

} // namespace Engine
