#include "Preview/ViewPreview.h"

#include "Animation/Animator.h"
#include "Bindings/ResourcesAssetProvider.h"
#include "Bindings/UIBindings.h"
#include "Localization/Localization.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Rules/TimeContext.h"
#include "Scene/AssetReader.h"
#include "Scene/Instantiate.h"
#include "Shell/DialogViews/RootDialogView.h"
#include "Text/Format.h"
#include "Ui/Label.h"

namespace Roomfall {

using namespace Kvd;

// The game's texts. A sample text, which is no id, stands for itself; an unknown id is noted.
class ViewPreview::Texts final : public ILocalization {
public:
    const Localization::Locale& locale() const override { return _english.locale(); }
    Observable<> stringsChanged() const override { return _english.stringsChanged(); }
    String TryGetString(const LocalizedStringId& id) const override {
        if (!id.id.StartsWith("LID_")) return id.id;
        const String text = _english.TryGetString(id);
        if (text.IsNull()) unknown.Add(id.id);
        return text;
    }

    mutable Set<String> unknown;

private:
    Localization::Localization _english{
        {"en"}, std::make_shared<Localization::ResourcesLocalizationSource>("LocaleMap")};
};

namespace {

// A sample text in the place of a path is a sample sprite, or no template.
struct SampleAssets final : Mvvm::IAssetProvider, Mvvm::IAsyncAssetProvider {
    void* Load(const Type& type, const String& path) override {
        if (!path.Contains("/") && type == TypeOf<SceneObject>()) return nullptr;
        return Mvvm::ResourcesAssetProvider().Load(type, path.Contains("/") ? path : "Sprites/Gift");
    }
    Async<void*> LoadAsync(const Type* type, String path, CancellationToken) override { co_return Load(*type, path); }
};

struct SampleClock final : ITimeContext {
    DateTime utcTime() const override { return DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind::Utc); }
    void ResetValidTime() override {}
};

} // namespace

ViewPreview::ViewPreview(SampleFlags flags) : _texts(std::make_shared<Texts>()) {
    const auto clock = std::make_shared<SampleClock>();
    const auto assets = std::make_shared<SampleAssets>();
    _context.Register<ILocalization>(_texts);
    _context.Register<ITimeContext>(clock);
    _context.Register<Mvvm::IAssetProvider>(assets);
    _context.Register<Mvvm::IAsyncAssetProvider>(assets);
    *_world = {flags, Kvd::Features::ReferenceFactory::GetOfflineReference(), clock->utcTime()};
    for (const String& path : FindViews("all")) {
        AuthoredFile file = ReadContent(path);
        const AuthoredValue* name = file.Root().Find("sample") ? file.Root().Find("viewModel") : nullptr;
        if (const Type* type = name ? FindType(name->text) : nullptr)
            _world->writtenSamples.emplace_back(type, std::move(file));
    }
}

ViewPreview::~ViewPreview() {
    _bound.clear();
    if (_canvas) _canvas->DestroyNow();
}

List<String> ViewPreview::FindViews(const String& name) {
    List<String> named, inFolder;
    for (const String& path : ContentFilesBelow("Views")) {
        if (path == name || path.EndsWith("/" + name)) named.Add(path);
        if (name == "all" || path.StartsWith("Views/" + name + (name.EndsWith("/") ? "" : "/"))) inFolder.Add(path);
    }
    return named.IsEmpty() ? std::move(inFolder) : std::move(named);
}

void ViewPreview::Show(const List<String>& paths) {
    _bound.clear();
    _texts->unknown.Clear();
    if (_canvas) _canvas->DestroyNow();
    _canvas = &Instantiate(Application::Get().GetTemplates().Get("Debug/Preview"));
    if (paths.Count() == 1) return AddView(paths[0], *_canvas);
    const int32_t columns = std::ceil(std::sqrt(paths.Count()));
    for (int32_t i = 0; i < paths.Count(); i++) AddView(paths[i], AddCell(paths[i], i, columns));
}

// Returns a screen in miniature. It is enlarged for a view that takes only a small part of it.
SceneObject& ViewPreview::AddCell(const String& path, int32_t index, int32_t columns) {
    Templates& templates = Application::Get().GetTemplates();
    SceneObject& cell = Instantiate(templates.Get("Debug/PreviewCell"), _canvas.Get());
    auto& rect = *cell.GetComponent<RectTransform>();
    const Vector2 middle{(index % columns + 0.5f) / columns, 1 - (index / columns + 0.5f) / columns};
    rect.anchorMin(middle);
    rect.anchorMax(middle);
    cell.transform.localScale(Vector3{1, 1, 1} * (0.98f / columns));
    cell.FindChild("Name")->GetComponent<Label>()->text(path.Substring(path.LastIndexOf("/") + 1));

    SceneObject& screen = *cell.FindChild("Screen");
    const auto* view = templates.Get(path).GetComponent<RectTransform>();
    if (view && view->anchorMin() == Vector2{0.5f, 0.5f} && view->anchoredPosition() == Vector2()) {
        const Vector2 room = rect.Size() * 0.7f, size = Max(view->sizeDelta(), {1, 1});
        screen.transform.localScale(
            Vector3{1, 1, 1} * std::clamp(std::min(room.x / size.x, room.y / size.y), 1.0f, 4.0f));
    }
    return screen;
}

void ViewPreview::AddView(const String& path, SceneObject& screen) {
    std::unique_ptr<SceneObject> copy = Copy(Application::Get().GetTemplates().Get(path));
    // A dialog is shown at once, without waiting to be opened.
    if (auto* animator = copy->GetComponent<Animator>();
        animator && copy->GetComponent<Ibo::UI::Root::RootDialogView>())
        animator->enabled(false);
    SceneObject& view = screen.AddChild(std::move(copy));
    auto* bindings = view.GetComponent<Mvvm::UIBindings>();
    if (!bindings || bindings->typeHint.IsNullOrEmpty()) return;
    const Type* type = FindType(bindings->typeHint);
    if (!type) throw FormatException(path + " shows the unknown class " + bindings->typeHint + ".");
    _bound.push_back(Mvvm::UpdateEveryFrame(bindings->Bind(SampleViewModel::Create(*type, _world), _context)));
}

List<String> ViewPreview::FindFaults() const {
    List<String> faults;
    for (const String& id : _texts->unknown) faults.Add("There is no text " + id + ".");
    for (Label* label : _canvas->GetComponentsInChildren<Label>()) {
        if (!label->IsActive() || label->Fits()) continue;
        const Vector2 room = label->GetRect().Size();
        faults.Add(Format("\"{0}\" does not fit into {1} ({2:F0} by {3:F0}).", label->text(), label->Object().Path(),
            room.x, room.y));
    }
    return faults;
}

} // namespace Roomfall
