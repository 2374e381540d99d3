#pragma once
#include "Scene/Component.h"

namespace Engine {

// A base for components that are listed, in the order of enabling, while they are active.
template<class T> class ActiveComponents : public Component {
public:
    static const std::vector<T*>& All() { return Listed(); }

protected:
    void OnEnable() override { Listed().push_back(static_cast<T*>(this)); }
    void OnDisable() override { std::erase(Listed(), static_cast<T*>(this)); }

private:
    static std::vector<T*>& Listed() {
        static std::vector<T*> all;
        return all;
    }
};

} // namespace Engine
