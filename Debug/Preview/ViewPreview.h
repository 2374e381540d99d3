#pragma once
#include "Bindings/BindingHandle.h"
#include "Mvvm/BindingContext.h"
#include "Preview/SampleViewModel.h"
#include "Scene/SceneObject.h"

namespace Roomfall {

// Shows views without the game, bound to sample view models, on a canvas of its own in the active scene.
class ViewPreview {
public:
    explicit ViewPreview(SampleFlags flags = SampleFlags::Likely);
    ~ViewPreview();

    // Returns the paths of the views that a name stands for: "all", a folder below Views, or the name of a file there.
    static List<String> FindViews(const String& name);

    // One view fills the screen; several make a contact sheet. Throws when a template is faulty or does not bind.
    void Show(const List<String>& paths);

    // Returns what is wrong with the shown views now: unknown text ids, and texts that do not fit their rectangles.
    List<String> FindFaults() const;

private:
    class Texts;

    void AddView(const String& path, SceneObject& screen);
    SceneObject& AddCell(const String& path, int32_t index, int32_t columns);

    std::shared_ptr<SampleWorld> _world = std::make_shared<SampleWorld>();
    std::shared_ptr<Texts> _texts;
    Kvd::Mvvm::BindingContext _context;
    Handle<SceneObject> _canvas;
    std::vector<Disposable> _bound;
};

} // namespace Roomfall
