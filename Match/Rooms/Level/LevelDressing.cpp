/*
 * Picks the templates that surround a solved grid: walls for its border slots, rows of background
 * pieces, and a roof of the same size. Walls and backgrounds are both drawn through
 * ChooseByLabels, which shares one GlobalLabels, so labels used by the tiles and by earlier draws
 * reduce what later draws may use. The order of the calls therefore affects the result, as does
 * the order of draws from the random generator. A choice that cannot be made throws, and nothing
 * is retried here.
 */
#include "Rooms/Level/LevelDressing.h"

#include "Diagnostics/Log.h"
#include "Rooms/Generator/RandomChoice.h"
#include "Rooms/Level/LevelGeneratorUtils.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// Tiles are counted without being checked, so a label can start at or above its maximum. Walls and
// backgrounds that carry it are then barred from the first draw.
GlobalLabels::GlobalLabels(const LevelGrid& grid, LabelLimitMap limits) : _limits(std::move(limits)) {
    for (const Cell& cell : grid.Cells()) IncreaseLabelCounts(cell.first().Labels);
}

// A set holds a label once, so one piece adds at most one to each count.
void GlobalLabels::IncreaseLabelCounts(const Set<String>& labels) {
    for (const String& label : labels) _labels.GetOrAdd(label)++;
}

// One exhausted label is enough to bar a piece. With a maximum of 2, the third use is refused; a
// maximum of 0 bars the label before it has a count. Labels without a limit don't bar anything.
bool GlobalLabels::IsAnyMaxed(const Set<String>& labels) const {
    for (const String& label : labels) {
        const LabelRange* limit = _limits.Find(label);
        const int32_t* count = _labels.Find(label);
        if (limit && (count ? *count : 0) >= limit->max) return true;
    }
    return false;
}

namespace {

// Offers the same Labels and Weight as a prepared wall, so that ChooseByLabels can draw from
// either. The labels are parsed once, not at each draw.
struct PreparedBack {
    const BackgroundTile* back;
    Set<String> Labels;

    int32_t Weight() const { return back->_weight; }
};

// Draws one of the pieces that carry no exhausted label, and counts its labels.
template<class Piece>
const Piece& ChooseByLabels(
    std::vector<const Piece*> pieces, const char* kind, IRandomGenerator& rnd, GlobalLabels& labels) {
    // `pieces` is a copy, so the caller's candidates survive the filtering. ChooseBacks relies on
    // this when it passes the same list for each draw.
    std::erase_if(pieces, [&](const Piece* piece) { return labels.IsAnyMaxed(piece->Labels); });
    if (pieces.empty()) throw Exception(Format("There is no {0} left after excluding already maxed labels", kind));
    const auto chosen = ChooseWeighted(pieces, &Piece::Weight, rnd);
    if (chosen == pieces.end()) {
        List<String> weights;
        for (const Piece* piece : pieces) weights.Add(ToText(piece->Weight()));
        throw Exception("Cannot choose random element from weighted list: (" + String::Join(", ", weights) + ")");
    }
    // Counted at once, so the next draw already sees these labels.
    labels.IncreaseLabelCounts((*chosen)->Labels);
    return **chosen;
}

// Compares the wall's South tags with the tile's tags on `side`, whichever side that is. A wall
// fits when the two share a tag and neither refuses a tag that the other shows: if the tile shows
// A and refuses B, a wall showing both A and B is left out.
std::vector<const PreparedWall*> GetAllowedWallsForTile(
    const std::vector<PreparedWall>& walls, const TileVariant& tile, Direction side) {
    const TagsBitMask &shown = tile.AllowedTags.GetTags(side), &refused = tile.DeniedTags.GetTags(side);
    std::vector<const PreparedWall*> allowed;
    for (const PreparedWall& wall : walls) {
        const TagsBitMask& inner = wall.GetTagsBitMask(Direction::South);
        if (wall.wall->CanBeOnSide(side) && inner.IntersectsWith(shown) && !inner.IntersectsWith(refused) &&
            !wall.GetDeniedTagsBitMask(Direction::South).IntersectsWith(shown))
            allowed.push_back(&wall);
    }
    if (allowed.empty())
        throw Exception(Format("Cannot find any walls for tile {0} with tile direction = {1} and wall direction = {2}",
            tile.TilePrefab->name, SideName(tile.Direction), SideName(side)));
    return allowed;
}

std::vector<PreparedBack> PrepareBacks(const std::vector<const SceneObject*>& prefabs) {
    std::vector<PreparedBack> backs;
    for (const SceneObject* prefab : prefabs) {
        const auto* back = prefab->GetComponent<BackgroundTile>();
        if (!back) {
            // Goes on to the next prefab so that the log names each one without the component; the
            // size check after the loop then throws.
            LOG_BY(*prefab, Error, "Prefab {0} have not {1} component", *prefab, "BackgroundTile");
            continue;
        }
        // ChooseBacks advances by this length, so a piece of length 0 would keep its loop from
        // ending.
        if (back->_length <= 0) throw Exception(Format("The length of {0} must be positive", *prefab));
        backs.push_back({back, ParseCommaSeparatedString(back->_labels)});
    }
    if (backs.size() < prefabs.size()) throw Exception("Some prefabs have not required BackgroundTile component");
    return backs;
}

// A row of background pieces along one side. Pieces reach clockwise, whichever way the row is laid.
struct BackRun {
    Direction side;
    bool isClockwise;
};

std::vector<BackRun> GetBackRuns(BacksOnSides backsOnSides, Direction enterFrom) {
    using enum Direction;
    // Gives the two sides next to `start`, both laid from the end that touches it. For North, the
    // east row runs clockwise from the north-east corner and the west row runs the other way from
    // the north-west corner. Overshoot thus falls at the far ends.
    const auto awayFrom = [](Direction start) -> std::vector<BackRun> {
        constexpr BackRun runs[4][2] = {{{East, true}, {West, false}}, {{North, false}, {South, true}},
            {{West, true}, {East, false}}, {{North, true}, {South, false}}};
        const auto& [first, second] = runs[SideIndex(start, "enterFrom")];
        return {first, second};
    };
    switch (backsOnSides) {
    case BacksOnSides::All: return {{North, true}, {East, true}, {South, true}, {West, true}};
    case BacksOnSides::LeftRight: return awayFrom(enterFrom);
    case BacksOnSides::NorthSouthFromWest: return awayFrom(West);
    case BacksOnSides::NorthSouthFromEast: return awayFrom(East);
    }
    throw ArgumentOutOfRangeException("backsOnSides");
}

} // namespace

std::vector<const SceneObject*> ChooseWalls(
    const std::vector<PreparedWall>& walls, IRandomGenerator& rnd, const LevelGrid& grid, GlobalLabels& labels) {
    // Each slot keeps its index because the slots are visited in random order, while the result
    // must follow the border order.
    std::vector<std::pair<size_t, std::vector<const PreparedWall*>>> slots;
    for (const auto& [cell, side] : GetBorderSlots(grid.Width, grid.Height))
        slots.emplace_back(slots.size(), GetAllowedWallsForTile(walls, grid.At(cell).first(), side));

    std::vector<const SceneObject*> chosen(slots.size());
    for (auto& [slot, candidates] : OrderByRandomKey(slots, rnd)) {
        // A limit of 0 means unlimited. Undecided slots are still null in `chosen`, so the count
        // covers just the walls placed so far.
        std::erase_if(candidates, [&](const PreparedWall* candidate) {
            const Wall& wall = *candidate->wall;
            return wall._limit != 0 && std::ranges::count(chosen, &wall.Object()) >= wall._limit;
        });
        if (candidates.empty()) throw Exception("There is no walls left after excluding already maxed wall limits");
        chosen[slot] = &ChooseByLabels(candidates, "walls", rnd, labels).wall->Object();
    }
    return chosen;
}

std::vector<LevelLayout::PlacedBack> ChooseBacks(Vector2Int size, const std::vector<const SceneObject*>& backs,
    IRandomGenerator& rnd, GlobalLabels& labels, BacksOnSides backsOnSides, Direction enterFrom) {
    const std::vector<PreparedBack> prepared = PrepareBacks(backs);
    // These point into `prepared`, which must stay unchanged while they are in use.
    std::vector<const PreparedBack*> candidates;
    for (const PreparedBack& back : prepared) candidates.push_back(&back);
    // The cells span from 0 to size.x tiles eastwards and from 0 to size.y tiles southwards. For
    // 3x2 cells the ring runs from -1 to 4 tiles in x and from 1 to -3 in z, so its sides are 5
    // and 4 tiles long.
    const float west = -Tile::Size, east = (size.x + 1) * Tile::Size;
    const float north = Tile::Size, south = (size.y + 1) * -Tile::Size;
    const Vector3 corners[] = {{west, 0, north}, {east, 0, north}, {east, 0, south}, {west, 0, south}};

    std::vector<LevelLayout::PlacedBack> placed;
    for (const auto& [side, isClockwise] : GetBackRuns(backsOnSides, enterFrom)) {
        const int32_t index = SideIndex(side), next = (index + 1) % 4;
        const float length = Distance(corners[index], corners[next]);
        float covered = 0;
        // A closed ring gets one more piece when a row ends exactly at the corner. With length 40
        // and pieces of 10, four pieces reach the corner and a fifth starts there; in the other
        // modes the row stops at four.
        while (covered < length || (covered == length && backsOnSides == BacksOnSides::All)) {
            const BackgroundTile& back = *ChooseByLabels(candidates, "backs", rnd, labels).back;
            // A piece reaches clockwise from its position, so a row laid the other way must step
            // back by the piece's own length. With length 50, 20 covered and a piece of 10, it is
            // placed at 20 and fills 20 to 30, touching the part already covered.
            const float along = isClockwise ? covered : length - covered - back._length;
            placed.push_back({&back.Object(), corners[index] + GetSideVector(Sides[next]) * along, 90.f * index});
            covered += back._length;
        }
    }
    return placed;
}

// The first roof with exactly these dimensions wins. Width and height aren't swapped, so a 3x2
// roof doesn't serve a 2x3 level, and prefabs without a Roof are passed over.
const SceneObject& ChooseRoof(Vector2Int size, const std::vector<const SceneObject*>& roofs) {
    for (const SceneObject* prefab : roofs)
        if (const Roof* roof = prefab->GetComponent<Roof>(); roof && size == Vector2Int{roof->_width, roof->_height})
            return *prefab;
    throw Exception(Format("Cannot find Roof for dimensions {0}x{1}", size.x, size.y));
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
