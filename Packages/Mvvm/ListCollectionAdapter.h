#pragma once
#include "Mvvm/BindingPath.h"
#include "Mvvm/CollectionAdapter.h"
#include "Mvvm/Versioned.h"

namespace Kvd::Mvvm {

// Adapts a list, set or map that a path leads to. It shows the items as of the last update, and follows the path anew
// at each one.
class ListCollectionAdapter : public CollectionAdapter {
public:
    ListCollectionAdapter(BindingSource source, const BindingPath& path);

    bool IsOf(const BindingSource& source, const BindingPath& path) const {
        return _source == source && &_path == &path;
    }

    int32_t Count() const override { return _items.Count(); }
    Any GetItem(int32_t index) const override { return _items[index]; }
    int32_t IndexOf(const Any& item) const override { return _items.IndexOf(item); }
    void Update() override;

private:
    void Take(const void* container);

    BindingSource _source;
    const BindingPath& _path;
    std::optional<VersionTracker> _versions;
    List<Any> _items;
};

} // namespace Kvd::Mvvm
