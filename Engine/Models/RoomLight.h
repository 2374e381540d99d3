#pragma once
#include "Models/CrystalLight.h"
#include "Models/RoomLamps.h"
#include "Render/Renderer.h"
#include "Tasks/Async.h"

namespace Engine {

// How a pipeline with colour grading changes the picture of a room.
struct RoomGrading {
    float exposure = 0;                 // in stops
    float contrast = 0, saturation = 0; // in percent
    Color filter{1, 1, 1};              // multiplies it
    float fog = 0;   // how much of it lamps light up and lies on the floor, beside what hides the distance
    float shine = 1; // how much polished floors mirror
    float rain = 0;  // how wet they and the windows are, from 0 to 1
};
DESCRIBED(RoomGrading)

// Bakes the light of all active Scenery on and below its object, and draws it. The newest active one also gives the
// scene its fog, and figures their palette and the colour of their light. The room must not move after baking.
class RoomLight final : public Renderer {
public:
    Handle<Palette> palette; // without one, the default
    // Bake before the first frame, and block meanwhile? For small scenes that are written as one template.
    bool bakesOnStart = false;
    float fogStart = 7, fogDepth = 42, densestFog = 0.6f; // in metres, and from 0 to 1
    Color fogColor{0, 0, 0, 0};                           // transparent: that of the palette
    RoomGrading grading;
    float ambientScale = 1; // multiplies the light that comes from no lamp
    float lampScale = 1;    // multiplies that of the lamps

    // Returns nullptr if none is active.
    static RoomLight* Current();

    // Bakes on workers, and again when the scenery has changed. Both finish at once if the program draws nothing.
    Async<> Bake();
    void BakeNow();
    // Bakes the named model on workers, unless that was asked for already. The next room that bakes now, and has only
    // this scenery, at the origin and in the default palette, takes over the result.
    static Async<> BakeAhead(const String& modelName);

    const Palette& PaletteInUse() const { return palette ? *palette : Palette::Default(); }
    // Returns the colour of the light on a figure, which follows the lamps around it.
    Vector3 KeyLightAt(Vector3 point) const;
    // Returns the height of the scenery's colliders below a point.
    std::optional<float> FloorBelow(Vector3 point) const;

    void Submit(CullingResults& results) override;

private:
    struct Chunk {
        Mesh near{"Scenery"}, far{"Far scenery"};
        ShaderValues values;
    };

    void Start() override;
    void OnEnable() override;
    void OnDisable() override;
    std::vector<BakedRoom::Source> CollectSources();
    void Show(BakedRoom room);
    void SubmitLamps(CullingResults& results) const;

    BakedRoom _room;
    RoomLamps _lamps;
    CrystalLight _crystals;
    std::vector<std::unique_ptr<Chunk>> _chunks; // the meshes of the room's chunks
    int32_t _solidLayers = 0;
};
DESCRIBED(RoomLight)

// Gives a room's root a RoomLight with the named palette, or updates the one it has, and bakes.
Async<> BakeRoom(SceneObject& root, const String& paletteName);

} // namespace Engine
