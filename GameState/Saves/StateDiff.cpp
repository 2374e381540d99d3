#include "Saves/StateDiff.h"

#include "Text/Format.h"

namespace Kvd::StateSynchronizationChecker {

using JSON::Node;
using JSON::NodeList;
using JSON::NodeMap;

namespace {

String ValueText(const Node* value) {
    if (!value) return nullptr;
    return value->Is<String>() ? value->Text() : String(value->ToJson());
}

class Comparison {
public:
    List<StateDiff> differences;

    // Either side may lack the value.
    void Compare(const String& path, const Node* left, const Node* right) {
        if (left && right && left->Is<NodeMap>() && right->Is<NodeMap>()) {
            for (const auto& [name, own] : left->Members())
                Compare(Below(path, name), &own, right->Members().Find(name));
            for (const auto& [name, own] : right->Members())
                if (!left->Members().Contains(name)) Compare(Below(path, name), nullptr, &own);
        } else if (left && right && left->Is<NodeList>() && right->Is<NodeList>()) {
            const int32_t count = std::max(left->Items().Count(), right->Items().Count());
            for (int32_t i = 0; i < count; i++)
                Compare(Below(path, std::to_string(i)), ItemAt(*left, i), ItemAt(*right, i));
        } else if (!left || !right || *left != *right) {
            const auto operation = !right ? StateDiff::Add : !left ? StateDiff::Remove : StateDiff::Change;
            differences.Add({path, operation, ValueText(left), ValueText(right)});
        }
    }

private:
    static const Node* ItemAt(const Node& list, int32_t index) {
        return index < list.Items().Count() ? &list.Items()[index] : nullptr;
    }
    // As a JSON Pointer.
    static String Below(const String& path, const String& name) {
        return path + "/" + name.Replace("~", "~0").Replace("/", "~1");
    }
};

} // namespace

String ToText(const StateDiff& difference) {
    static constexpr const char* formats[] = {
        "Field {0} item has been added {1}", "Field {0} item has been removed {2}", "Field {0} left:{1} right:{2}"};
    return Format(formats[difference.operation], difference.fieldPath, difference.leftValue, difference.rightValue);
}

List<StateDiff> GetStateDiff(const Node& left, const Node& right) {
    Comparison comparison;
    comparison.Compare("", &left, &right);
    return std::move(comparison.differences);
}

} // namespace Kvd::StateSynchronizationChecker
