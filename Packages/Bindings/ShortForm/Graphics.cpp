#include "Bindings/PointerSounds.h"
#include "Bindings/RectTransformExtensions.h"
#include "Bindings/ShortForm/BindingExpression.h"
#include "Bindings/ShortForm/ViewObjectReader.h"
#include "Scene/Application.h"
#include "Ui/Button.h"
#include "Ui/Image.h"
#include "Ui/Label.h"
#include "Ui/LayoutElement.h"

// The members of the short form that show pictures and texts, and make an object a button.
namespace Kvd::Mvvm {

// The members of a Label by the name of a style.
class TextStyles final : public EngineObject {
public:
    TextStyles() : file("", "{}") {}
    explicit TextStyles(const String& path) : file(Engine::ReadContent(path)) {}

    // Returns false when there is no such style.
    static bool Apply(const String& name, Label& label);

    const AuthoredFile file;
};
DESCRIBED(TextStyles)
DESCRIBE(TextStyles)
static const AssetKind textStylesKind{Tag<TextStyles>()};

bool TextStyles::Apply(const String& name, Label& label) {
    const AuthoredFile& file = Application::Get().GetAssets().Get<TextStyles>("Theme/TextStyles").file;
    const AuthoredValue *body = file.Root().Find("Body"), *style = file.Root().Find(name);
    if (!body || !style) return false;
    for (const AuthoredValue* members : {body, style}) AssetReader(file).ReadMembers(*members, TypeOf<Label>(), &label);
    return true;
}

namespace {

constexpr const char *LocalizedBinding = "TextLocalizedTextBinding", *FormattedBinding = "TextFormattedTextBinding";

AuthoredValue ToPlaceholder(const AuthoredFile& file, const String& name, const AuthoredValue& expression) {
    AuthoredValue placeholder = BindingExpression(file, expression).ToMembers();
    placeholder.members.push_back({"placeholder", TextAt(expression, name)});
    return placeholder;
}

// A placeholder with converters, as in "{time|TimeSpanToTimerString}", is its own name.
void AddConvertedPlaceholders(const AuthoredFile& file, const AuthoredValue& text, AuthoredValue& placeholders) {
    std::string_view rest = text.text;
    for (size_t start; (start = rest.find('{')) != rest.npos;) {
        rest.remove_prefix(start + 1);
        const String name = rest.substr(0, rest.find_first_of(":}"));
        if (name.Contains("|")) placeholders.items.push_back(ToPlaceholder(file, name, TextAt(text, "{" + name + "}")));
    }
}

// Returns the overlay that lightens a button below the pointer and darkens it when it is pressed.
Graphic& AddHover(SceneObject& button) {
    SceneObject& hover = button.AddChild("Hover");
    RectTransformExtensions::FitParent(hover.AddComponent<RectTransform>());
    hover.AddComponent<LayoutElement>().ignoreLayout(true);
    auto& image = hover.AddComponent<Image>();
    const auto* face = button.GetComponent<Image>();
    const bool hasShape = face && face->sprite() && face->sprite()->border != Vector4(); // or it is a picture
    image.sprite(hasShape ? face->sprite() : &Application::Get().GetAssets().Get<Sprite>("Sprites/Plate"));
    image.type(hasShape ? face->type() : ImageType::Sliced);
    image.catchesPointer = false;
    return image;
}

} // namespace

void ViewObjectReader::ReadImage() {
    const AuthoredValue *sprite = Find("image"), *type = Find("imageType");
    if (!sprite && !type) return;
    if (_object.GetComponent<Label>() || Find("text")) Fail(_written, "An object shows an image or a text, not both.");
    if (!_object.GetComponent<Image>()) GetOrAdd<Image>().catchesPointer = false;
    Image& image = GetOrAdd<Image>();
    if (sprite && BindingExpression::IsOne(*sprite)) {
        Bind("ImageSpriteBinding", BindingExpression(_reader.File(), *sprite).Then("PathToSpriteConverter"));
        if (image.type() != ImageType::Covering) image.type(ImageType::Fitting);
    } else if (sprite) {
        Unbind("ImageSpriteBinding");
        image.sprite(_reader.Read<Handle<Sprite>>(*sprite));
        if (image.type() != ImageType::Covering)
            image.type(image.sprite() && image.sprite()->border != Vector4() ? ImageType::Sliced : ImageType::Fitting);
    }
    if (type) image.type(_reader.Read<ImageType>(*type));
}

void ViewObjectReader::ReadText() {
    const AuthoredValue *text = Find("text"), *id = Find("textId"), *style = Find("style");
    auto* label = _object.GetComponent<Label>();
    if (!label && (text || id || style)) {
        if (_object.GetComponent<Graphic>()) Fail(_written, "An object shows an image or a text, not both.");
        label = &GetOrAdd<Label>();
        label->catchesPointer = false;
        label->alignment({0.5f, 0.5f});
        label->overflow(TextOverflow::Shrink);
        TextStyles::Apply("Body", *label);
    }
    if (!label) return;
    if (style && !TextStyles::Apply(style->text, *label))
        Fail(*style, "No text style is named \"" + style->text + "\".");
    if (const AuthoredValue* align = Find("align")) label->alignment(ReadPoint(*align));
    if (const AuthoredValue* wraps = Find("wraps")) label->wraps(_reader.Read<bool>(*wraps));
    if (const AuthoredValue* overflow = Find("overflow")) label->overflow(_reader.Read<TextOverflow>(*overflow));
    if (!text && !id) return;

    Unbind(LocalizedBinding);
    Unbind(FormattedBinding);
    AuthoredValue placeholders{.kind = AuthoredValue::Kind::List};
    if (const AuthoredValue* values = Find("values"))
        for (const auto& [name, value] : values->members)
            placeholders.items.push_back(ToPlaceholder(_reader.File(), name, value));
    if (id) {
        AuthoredValue members = BindingExpression(_reader.File(), *id).ToMembers("lidBindingPath", "lidConverter");
        members.members.push_back({"placeholders", placeholders});
        Bind(LocalizedBinding, members);
    } else if (text->text.StartsWith("LID_")) {
        Bind(LocalizedBinding, ObjectAt(*text, {{"localizationId", *text}, {"placeholders", placeholders}}));
    } else if (text->text.Contains("{")) {
        AddConvertedPlaceholders(_reader.File(), *text, placeholders);
        Bind(FormattedBinding, ObjectAt(*text, {{"formatString", *text}, {"placeholders", placeholders}}));
    } else {
        label->text(_reader.Read<String>(*text));
    }
}

void ViewObjectReader::ReadColor() {
    const AuthoredValue *color = Find("color"), *blocks = Find("blocks"), *click = Find("click");
    auto* graphic = _object.GetComponent<Graphic>();
    if (!graphic && (color || blocks || click)) {
        graphic = &GetOrAdd<Image>();
        graphic->catchesPointer = false;
        if (!color) graphic->color({0, 0, 0, 0});
    }
    if (blocks || click) graphic->catchesPointer = !blocks || _reader.Read<bool>(*blocks);
    if (!color) return;
    if (BindingExpression::IsOne(*color))
        return Bind("GraphicColorBinding", BindingExpression(_reader.File(), *color, "BoolToColorMappingConverter"));
    Unbind("GraphicColorBinding");
    graphic->color(_reader.Read<Color>(*color));
}

void ViewObjectReader::ReadClick() {
    const AuthoredValue* click = Find("click");
    if (click && !GetOrAdd<Button>().targetGraphic) {
        constexpr Color clear{1, 1, 1, 0};
        Button& button = GetOrAdd<Button>();
        button.colors = {.normalColor = clear,
            .highlightedColor = {1, 1, 1, 0.08f}, // more would make pictures pale
            .pressedColor = {0, 0, 0, 0.3f},
            .selectedColor = clear,
            .disabledColor = clear};
        button.targetGraphic = &AddHover(_object);
        GetOrAdd<PlaySfxOnPointerDown>().sfxId = "Click";
        _reader.Defer(
            [&hover = button.targetGraphic->Object()] { hover.siblingIndex(hover.Parent()->Children().size()); });
    }
    if (click && click->kind != AuthoredValue::Kind::Bool) BindMember("click", "ButtonCommandBinding");
    if (const AuthoredValue* sound = Find("sound")) GetOrAdd<PlaySfxOnPointerDown>().sfxId = sound->text;
    BindMember("interactable", "SelectableInteractableBinding");
}

} // namespace Kvd::Mvvm
