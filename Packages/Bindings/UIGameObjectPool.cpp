#include "Bindings/UIGameObjectPool.h"

#include "Pooling/GameObjectPool.h"
#include "Scene/Application.h"

namespace Kvd::Mvvm {

std::shared_ptr<Pooling::IGameObjectPool> UIGameObjectPool::GetSharedPool() {
    static std::shared_ptr<Pooling::GameObjectPool> pool;
    static Handle<SceneObject> root;
    if (!root) { // also when another application has begun
        root = &Application::Get().LastingScene().Add("Prefabs Pool");
        pool = std::make_shared<Pooling::GameObjectPool>(*root);
    }
    return pool;
}

} // namespace Kvd::Mvvm
