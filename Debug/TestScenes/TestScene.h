#pragma once
#include "DI/Scope.h"
#include "Scene/SceneObject.h"
#include "Tasks/Async.h"

namespace Roomfall {

// The base of a component that shows one thing in a scene of Content/Scenes/Tests.
class TestScene : public Component, public IUpdate {
public:
    static constexpr const char* LobbyName = "Lobby";

    // Returns the names of the test scenes, then the gallery's and the lobby's, then the paths of all views.
    static List<String> FindNames();
    // Replaces the open scenes with the named one, and completes when Escape has closed it. Throws FormatException for
    // an unknown name. The root scope must outlive the task.
    static Async<> Run(Jub::DI::IScope& root, String name);

protected:
    // Called once, when the scene has loaded.
    virtual void Begin() {}
    // Called in each frame in which a mouse button, a finger or any key but Escape went down.
    virtual void OnAnyKey() {}

    Jub::DI::IScope& root() const { return *_root; }

private:
    void Update() override;

    Jub::DI::IScope* _root = nullptr;
};
DESCRIBED(TestScene)

} // namespace Roomfall
