#include "Scene/Instantiate.h"

#include "Scene/FrameCosts.h"
#include "Types/Describe.h"

namespace Engine {

namespace {

// How many objects one frame may copy in the background.
constexpr int32_t ObjectsPerFrame = 100;

class Copier {
public:
    std::unique_ptr<SceneObject> CopyTree(const SceneObject& original) {
        int32_t count = 0;
        original.ForEach([&](const SceneObject& object) { count += 1 + object.Components().size(); });
        _copies.Reserve(count);
        _components.reserve(count);
        std::unique_ptr<SceneObject> copy = CopyObjects(original);
        // Members come last, when every object that they may refer to is there.
        for (const auto& [from, to, type] : _components) CopyMembers(*type, from, to);
        return copy;
    }

    // Both are living values of the type.
    void CopyValue(const Type& type, const void* from, void* to) {
        switch (type.kind) {
        case Kind::Object:
            if (type.members.empty() && type.value->copy) break;
            return CopyMembers(type, from, to);
        case Kind::Optional: {
            const void* value = type.holder->get(from);
            return value ? CopyValue(type.element(), value, type.Make(to, type.element())) : type.Clear(to);
        }
        case Kind::Owner: return CopyOwned(type, from, to);
        case Kind::List:
        case Kind::Set:
        case Kind::Map: return CopyItems(type, from, to);
        case Kind::Handle: return CopyHandle(*static_cast<const HandleBase*>(from), *static_cast<HandleBase*>(to));
        default: break;
        }
        type.value->destroy(to);
        type.value->copy(to, from);
    }

private:
    struct ComponentCopy {
        const void* from;
        void* to;
        const Type* type;
    };

    std::unique_ptr<SceneObject> CopyObjects(const SceneObject& original) {
        auto copy = std::make_unique<SceneObject>(original.name);
        copy->tag = original.tag;
        copy->layer(original.layer());
        copy->activeSelf(original.activeSelf());
        copy->transform.localPosition(original.transform.localPosition());
        copy->transform.localRotation(original.transform.localRotation());
        copy->transform.localScale(original.transform.localScale());
        _copies.Add(&original, copy.get());
        for (const auto& component : original.Components()) {
            const ExactObject exact = ExactOf(*component);
            void* made = exact.type->Create().release();
            auto* typed = static_cast<Component*>(exact.type->Cast(made, TypeOf<Component>()));
            copy->AddComponent(std::unique_ptr<Component>(typed));
            _copies.Add(component.get(), typed);
            _components.push_back({exact.object, made, exact.type});
        }
        for (const auto& child : original.Children()) copy->AddChild(CopyObjects(*child));
        return copy;
    }

    void CopyMembers(const Type& type, const void* from, void* to) {
        for (const Member& member : type.members) {
            if (!member.CanBeSet()) continue;
            const MemberValue value(member, from);
            if (void* data = member.Find(to))
                CopyValue(member.type(), value.Get(), data);
            else
                member.Set(to, value.Get());
        }
    }

    void CopyHandle(const HandleBase& from, HandleBase& to) {
        EngineObject* const* copy = _copies.Find(from.Object());
        to = copy ? from.Redirect(**copy) : from;
    }

    void CopyOwned(const Type& type, const void* from, void* to) {
        void* object = type.holder->get(from);
        if (!object) return type.Clear(to);
        const ExactObject original = type.element().Exact(object);
        CopyMembers(*original.type, original.object, type.Make(to, *original.type));
    }

    void CopyItems(const Type& type, const void* from, void* to) {
        if (static_cast<const ContainerBase*>(from)->IsNull()) return type.Clear(to);
        type.Renew(to);
        for (ItemWalk item(type, from); item.Next();) {
            if (type.kind == Kind::List) {
                CopyValue(type.element(), item.Value(), type.container->add(to, nullptr));
                continue;
            }
            // Keys and the items of sets are moved in.
            const Type& moved = type.kind == Kind::Map ? type.key() : type.element();
            const OwnedValue key = moved.Create();
            CopyValue(moved, item.Key(), key.get());
            if (void* added = type.container->add(to, key.get())) CopyValue(type.element(), item.Value(), added);
        }
    }

    Map<const EngineObject*, EngineObject*> _copies;
    std::vector<ComponentCopy> _components;
};

} // namespace

std::unique_ptr<SceneObject> Copy(const SceneObject& original) {
    const FrameCosts::Scope cost("copy", original.name);
    return Copier().CopyTree(original);
}

void CopyValue(const Type& type, const void* from, void* to) { Copier().CopyValue(type, from, to); }

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent) {
    std::unique_ptr<SceneObject> copy = Copy(original);
    return parent ? parent->AddChild(std::move(copy)) : Application::Get().ActiveScene().Add(std::move(copy));
}

Async<> InstantiateEachAsync(Handle<const SceneObject> original, int32_t count, Handle<SceneObject> parent,
    std::function<void(SceneObject&)> onCopy, CancellationToken token) {
    int32_t size = 0;
    original->ForEach([&](const SceneObject&) { size++; });
    const bool hasParent = static_cast<bool>(parent);
    for (int32_t made = 0, objectsInFrame = 0; made < count; made++, objectsInFrame += size) {
        if (objectsInFrame >= ObjectsPerFrame) {
            co_await Application::Get().NextFrame(token);
            objectsInFrame = 0;
        }
        token.ThrowIfCancellationRequested();
        if (!original || (hasParent && !parent)) throw OperationCanceledException();
        onCopy(Instantiate(*original, parent.Get()));
    }
}

Async<std::vector<Handle<SceneObject>>> InstantiateAsync(
    Handle<const SceneObject> original, int32_t count, Handle<SceneObject> parent, CancellationToken token) {
    std::vector<Handle<SceneObject>> copies;
    const std::function collect = [&copies](SceneObject& copy) { copies.push_back(&copy); };
    try {
        co_await InstantiateEachAsync(original, count, parent, collect, token);
    } catch (...) {
        // The caller will never get these.
        for (const Handle<SceneObject>& copy : copies)
            if (copy) copy->Destroy();
        throw;
    }
    co_return copies;
}

} // namespace Engine
