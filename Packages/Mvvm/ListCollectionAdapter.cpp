#include "Mvvm/ListCollectionAdapter.h"

namespace Kvd::Mvvm {

ListCollectionAdapter::ListCollectionAdapter(BindingSource source, const BindingPath& path)
    : _source(std::move(source)), _path(path) {
    const VersionSource versions = _source.As<const IVersioned>();
    if (versions && !path.isVolatile()) _versions.emplace(versions);
    Update();
}

void ListCollectionAdapter::Update() {
    if (IsReplaying()) return;
    const auto update = [this] { _path.Visit(_source, [this](const void* container) { Take(container); }); };
    if (_versions)
        _versions->Update(update);
    else
        update();
}

void ListCollectionAdapter::Take(const void* container) {
    const Type& item = _path.type().element();
    List<Any> items;
    items.Reserve(static_cast<const ContainerBase*>(container)->Count());
    for (ItemWalk walk(_path.type(), container); walk.Next();) items.Emplace(item, walk.Value());
    const auto edits =
        Diff(_items.Count(), items.Count(), [&](int32_t old, int32_t now) { return _items[old] == items[now]; });
    Replay(edits, [&](const EditOperation& edit, int32_t index) {
        if (edit.kind == EditOperation::Kind::Insert)
            _items.Insert(index, items[edit.modifiedIndex]);
        else
            _items.RemoveAt(index);
    });
}

} // namespace Kvd::Mvvm
