#pragma once
#include "Json/Node.h"
#include "Reference/Reference.h"

namespace Kvd::Meta::Rules {

// Makes a state that was saved once fit today's static data, which may lack records.
class StateMender {
public:
    // The rows of a converted state may also lack a link that they need, and are removed then.
    StateMender(const IReference& reference, bool isConverted) : _reference(reference), _isConverted(isConverted) {}

    // Takes out the rows that need a missing record, themselves or for a task, and returns them by their tables.
    // Elsewhere such a link or task becomes none, and lists of items lose the entry. Of rows with the same unique value
    // the first stays.
    JSON::NodeMap Mend(JSON::Node& state) const;

private:
    JSON::NodeMap MendTable(const Type& rowType, JSON::Node& table) const;
    // Whether the value is a link to a missing record, or has such a link or task.
    bool IsOrphan(const Type& type, const JSON::Node& value) const;
    void MendValue(const Type& type, JSON::Node& value) const;

    const IReference& _reference;
    const bool _isConverted;
};

} // namespace Kvd::Meta::Rules
