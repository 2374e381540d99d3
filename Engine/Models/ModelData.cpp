#include "Models/ModelData.h"

#include "Animation/Bone.h"
#include "Text/Format.h"

namespace Engine {

namespace {

#define COPY_OPTIONS "turn scale mirror row fan ring"
#define SHAPE_OPTIONS COPY_OPTIONS " bevel taper sides pleat flat open cell ink noink noshadow glow gloss solid bends"
constexpr int32_t Unlimited = StatementForm::Any;
constexpr StatementForm ModelForms[] = {{"box", 1, 6, 6, SHAPE_OPTIONS}, {"ball", 1, 6, 6, SHAPE_OPTIONS},
    {"lathe", 1, 7, Unlimited, SHAPE_OPTIONS}, {"limb", 1, 8, Unlimited, SHAPE_OPTIONS},
    {"slab", 1, 10, Unlimited, SHAPE_OPTIONS}, {"side", 1, 10, Unlimited, SHAPE_OPTIONS},
    {"panel", 1, 5, 5, SHAPE_OPTIONS}, {"put", 1, 0, 3, COPY_OPTIONS}, {"bone", 2, 3, 3, "mirror"}, {"on", 1},
    {"mark", 1, 3, 3, COPY_OPTIONS}, {"solid", 1, 6, 6, COPY_OPTIONS " radius layer"}, {"swap", 2},
    {"blend", 1, 0, Unlimited, "turn scale bevel taper"}, {"light", 1, 5, 5, COPY_OPTIONS}, {"wear", 1},
    {"halo", 1, 5, 5, COPY_OPTIONS}, {"crystals", 1, 5, 5, COPY_OPTIONS}, {"beam", 1, 8, 9, COPY_OPTIONS " volume"}};
constexpr StatementForm LookForms[] = {{"swap", 2}};
#undef SHAPE_OPTIONS
#undef COPY_OPTIONS

Matrix Moved(Vector3 offset) { return Matrix::Place(offset, {}, {1, 1, 1}); }
Matrix Turned(Vector3 degrees) { return Matrix::Place({}, Quaternion::Euler(degrees), {1, 1, 1}); }
Matrix Scaled(Vector3 scale) { return Matrix::Place({}, {}, scale); }

// Returns the place of each copy that the options "row", "ring" and "fan" ask for.
std::vector<Matrix> PlacesOf(const Statement& line) {
    const bool hasPosition = line.verb != "limb" && !line.numbers.empty();
    if (hasPosition && line.numbers.size() < 3) line.Fail("A place needs x, y and z.");
    const Vector3 position = hasPosition ? line.Vector(0) : Vector3();
    const Matrix own = Turned(line.Vector("turn", 0)) * Scaled(line.Vector("scale", line.Number("scale", 1)));
    const float rows = line.Number("row", 1), rings = line.Number("ring", 1), fans = line.Number("fan", 1);
    if (std::min({rows, rings, fans}) < 1 || rows * rings * fans > 1000) line.Fail("A line has 1 to 1000 copies.");
    std::vector<Matrix> places;
    for (int32_t row = 0; row < rows; row++)
        for (int32_t ring = 0; ring < rings; ring++)
            for (int32_t fan = 0; fan < fans; fan++)
                places.push_back(Turned({0, ring * 360 / rings, 0}) * Moved(position + line.Vector("row", 0, 1) * row) *
                                 Turned(line.Vector("fan", 0, 1) * fan) * own);
    return places;
}

class ModelReader {
public:
    // What the lines of a model inherit from the line that puts it, and from the lines before.
    struct Context {
        Matrix place;
        String bone = "root";
        bool isMirrored = false;
        std::vector<std::pair<String, String>> swaps; // of the names of colours and models, outermost first
        int32_t depth = 0;

        String Sided(const String& name) const { return isMirrored ? MirroredBoneName(name) : name; }
        String Swapped(String name) const {
            for (auto swap = swaps.rbegin(); swap != swaps.rend(); ++swap)
                if (swap->first == name) name = swap->second;
            return name;
        }
    };

    explicit ModelReader(const BlockLibrary& library) : _library(library) {}

    ModelData data;

    void Put(const Block& block, Context context) {
        for (const SourceLine& source : block.lines) {
            const auto line = std::make_shared<const Statement>(source, ModelForms);
            if (line->verb == "on")
                context.bone = line->names[0];
            else if (line->verb == "swap")
                context.swaps.emplace_back(line->names[0], line->names[1]);
            else if (line->verb == "wear")
                AddLook(_library.Get("look", line->names[0], *line), context);
            else if (line->verb == "blend")
                AddBlend(*line, context);
            else {
                const size_t first = data.shapes.size();
                AddCopies(line, context);
                _blendedLine = line;
                _firstBlended = first;
            }
        }
    }

    static void AddLook(const Block& look, Context& context) {
        for (const SourceLine& source : look.lines) {
            const Statement line(source, LookForms);
            context.swaps.emplace_back(line.names[0], line.names[1]);
        }
    }

private:
    using Line = std::shared_ptr<const Statement>;

    void AddCopies(const Line& line, const Context& outer) {
        const std::vector<Matrix> places = PlacesOf(*line);
        for (int32_t side = 0; side <= line->Has("mirror"); side++)
            for (const Matrix& place : places) {
                Context context = outer;
                context.place = outer.place * Scaled({side ? -1.0f : 1.0f, 1, 1}) * place;
                context.isMirrored ^= side;
                Add(line, context);
            }
    }

    // The line says only what differs from the shape above it.
    void AddBlend(const Statement& line, const Context& outer) {
        if (_firstBlended == data.shapes.size() || _blendedLine->verb == "put")
            line.Fail("A blend needs a shape above it.");
        if (!std::ranges::count(data.blendShapes, line.names[0])) data.blendShapes.push_back(line.names[0]);
        if (data.blendShapes.size() > ModelData::MostBlendShapes)
            line.Fail(Format("A model has at most {0} blend shapes.", ModelData::MostBlendShapes));

        const auto target = std::make_shared<Statement>(*_blendedLine);
        if (!line.numbers.empty()) target->numbers = line.numbers;
        for (const Statement::Option& option : line.options) {
            std::erase_if(target->options, [&](const Statement::Option& old) { return old.name == option.name; });
            target->options.push_back(option);
        }
        const auto countPoints = [](const Statement& shape) { return Modelling::MakeShape(shape, {}).points.size(); };
        if (target->numbers.size() != _blendedLine->numbers.size() ||
            countPoints(*target) != countPoints(*_blendedLine))
            line.Fail("A blend needs as many points as the shape above it.");

        auto piece = data.shapes.begin() + _firstBlended;
        for (int32_t side = 0; side <= target->Has("mirror"); side++)
            for (const Matrix& place : PlacesOf(*target))
                (piece++)->blends.push_back(
                    {line.names[0], target, outer.place * Scaled({side ? -1.0f : 1.0f, 1, 1}) * place});
    }

    void Add(const Line& line, Context& context) {
        const String& verb = line->verb;
        if (verb == "put") {
            if (++context.depth > 16) line->Fail("A model can't contain itself.");
            const String name = context.Swapped(line->names[0]);
            // What takes the place of a model can put that model.
            std::erase_if(context.swaps, [&](const auto& swap) { return swap.second == name; });
            Put(_library.Get("model", name, *line), context);
        } else if (verb == "bone") {
            AddBone(*line, context);
        } else if (verb == "mark") {
            data.marks.push_back(MakeAnchor(*line, context.Sided(line->names[0]), context));
            data.marks.back().scale = line->Number("scale", 1);
        } else if (verb == "solid") {
            AddSolid(*line, context.Sided(line->names[0]), context, line->Vector(3), line->Number("radius", 0));
        } else if (verb == "light" || verb == "halo" || verb == "crystals" || verb == "beam") {
            (verb == "light"         ? data.lights
                : verb == "halo"     ? data.halos
                : verb == "crystals" ? data.crystals
                                     : data.beams)
                .push_back(MakePiece(line, context));
        } else {
            AddShape(line, context);
        }
    }

    int32_t FindBone(const Statement& line, const String& name) const {
        const auto found = std::ranges::find(data.bones, name, &ModelData::Joint::name);
        if (found == data.bones.end()) line.Fail("There is no bone " + name + ".");
        return found - data.bones.begin();
    }

    void AddBone(const Statement& line, const Context& context) {
        const String name = context.Sided(line.names[0]);
        if (std::ranges::count(data.bones, name, &ModelData::Joint::name))
            line.Fail("There is already a bone " + name + ".");
        if (data.bones.size() == ModelData::MostBones)
            line.Fail(Format("A model has at most {0} bones.", ModelData::MostBones));
        data.bones.push_back({name, FindBone(line, context.Sided(line.names[1])), context.place.Column(3)});
    }

    ModelData::Anchor MakeAnchor(const Statement& line, const String& name, const Context& context) const {
        const Matrix& place = context.place;
        return {name, FindBone(line, context.Sided(context.bone)), place.Column(3),
            Quaternion::LookRotation(place.Column(2), place.Column(1))};
    }

    // The size is that of the whole solid, with its rounded edges.
    void AddSolid(const Statement& line, const String& name, const Context& context, Vector3 size, float radius) {
        const Matrix& place = context.place;
        const Vector3 scale = {Length(place.Column(0)), Length(place.Column(1)), Length(place.Column(2))};
        size = size * scale;
        radius = std::min({radius * std::max({scale.x, scale.y, scale.z}), size.x / 2, size.y / 2, size.z / 2});
        const float layer = line.Number(line.verb == "solid" ? "layer" : "solid", -1);
        if (layer > 31) line.Fail("A layer is a number from 0 to 31.");
        data.solids.push_back({MakeAnchor(line, name, context), size - Vector3{radius, radius, radius} * 2, radius,
            layer < 0 ? std::nullopt : std::optional<int32_t>(layer)});
    }

    String ResolvePaint(const Statement& line, String name, const Context& context) const {
        name = context.Swapped(name);
        if (!_palette.Find(name)) line.Fail("There is no colour " + name + ".");
        return name;
    }

    ModelData::Piece MakePiece(const Line& line, const Context& context) const {
        const List<String> paints = line->names[0].Split(":");
        return {line, context.place, ResolvePaint(*line, paints[0], context),
            ResolvePaint(*line, paints.Last(), context), FindBone(*line, context.Sided(context.bone))};
    }

    void AddShape(const Line& line, Context& context) {
        data.shapes.push_back(MakePiece(line, context));
        const Modelling::Shape shape = Modelling::MakeShape(*line, {});
        for (const Vector3 point : shape.points) data.bounds.Add(context.place.TransformPoint(point));
        if (!line->Has("solid")) return;

        const String name = Format("solid{0}", data.solids.size() + 1);
        if (line->verb == "limb") return AddLimbSolid(*line, name, context);
        const Aabb bounds = shape.Bounds();
        context.place = context.place * Moved(bounds.center());
        AddSolid(*line, name, context, bounds.size(), line->verb == "ball" ? Length(bounds.size()) : 0);
    }

    // A capsule from the first point to the last, as thick as the limb's thickest place.
    void AddLimbSolid(const Statement& line, const String& name, Context& context) {
        const Vector3 from = line.Vector(0), to = line.Vector(line.numbers.size() - 4);
        float radius = 0;
        for (size_t i = 3; i < line.numbers.size(); i += 4) radius = std::max(radius, line.numbers[i]);
        const Quaternion along = Quaternion::LookRotation(to - from, Modelling::Perpendicular(Normalize(to - from)));
        context.place = context.place * Matrix::Place((from + to) / 2, along, {1, 1, 1});
        AddSolid(line, name, context, {2 * radius, 2 * radius, Distance(from, to) + 2 * radius}, radius);
    }

    Line _blendedLine;        // the last one that made copies
    size_t _firstBlended = 0; // its first shape
    const BlockLibrary& _library;
    const Palette& _palette = Palette::Default();
};

} // namespace

int32_t ModelData::BoneAt(const Piece& shape, Vector3 point) const {
    int32_t nearest = shape.bone;
    if (!shape.line->Has("bends")) return nearest;
    std::vector<bool> isBelow(bones.size());
    isBelow[shape.bone] = true;
    for (size_t i = shape.bone + 1; i < bones.size(); i++) {
        isBelow[i] = isBelow[bones[i].parent];
        if (isBelow[i] && Distance(bones[i].position, point) < Distance(bones[nearest].position, point)) nearest = i;
    }
    return nearest;
}

ModelData ModelData::Read(const BlockLibrary& library, const Block& block, std::span<const String> looks) {
    ModelReader reader(library);
    ModelReader::Context context;
    for (const String& look : looks) ModelReader::AddLook(library.Get("look", look), context);
    reader.Put(block, context);
    if (reader.data.bounds.IsEmpty()) reader.data.bounds = {};
    return std::move(reader.data);
}

} // namespace Engine
