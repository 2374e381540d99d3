#include "Rooms/Generator/LevelGeneratorCore.h"

#include "Rooms/Generator/RandomChoice.h"
#include "Text/Format.h"

namespace Features::Gameplay::LevelGenerator::Core {

std::optional<LevelGrid> LevelGeneratorCore::Generate(const GridRequest& request, const std::vector<TileVariant>& tiles,
    const std::vector<int32_t>& outerTags, const LabelLimitMap& labelLimits, IRandomGenerator& rnd) {
    if (request.width < 1) throw ArgumentOutOfRangeException("width");
    if (request.height < 1) throw ArgumentOutOfRangeException("height");
    LevelGeneratorCore core(request, tiles, labelLimits, rnd);
    core.FillWithInitialTiles();
    core.FilterCellsNearBorder(TagsBitMask(outerTags));
    core.SetEnterAndExitCells(request);
    if (!core.Collapse()) return std::nullopt;
    return std::move(core._grid);
}

LevelGeneratorCore::LevelGeneratorCore(const GridRequest& request, const std::vector<TileVariant>& tiles,
    const LabelLimitMap& labelLimits, IRandomGenerator& rnd)
    : _rnd(rnd), _labelLimits(labelLimits), _grid(request.width, request.height) {
    for (const TileVariant& tile : tiles) {
        bool isForbidden = false;
        for (const auto& [label, limit] : labelLimits) isForbidden |= limit.max == 0 && tile.Labels.Contains(label);
        if (!isForbidden) _tiles.push_back(&tile);
    }
}

void LevelGeneratorCore::FillWithInitialTiles() {
    Cell initial{_tiles};
    std::erase_if(initial.tiles, [](const TileVariant* tile) { return tile->isEnterOrExit(); });
    std::ranges::fill(_grid.Cells(), initial);
}

void LevelGeneratorCore::FilterCellsNearBorder(const TagsBitMask& outerTags) {
    std::vector<std::pair<Vector2Int, Direction>> border;
    for (int32_t x = 0; x < _grid.Width; x++) {
        border.emplace_back(Vector2Int{x, 0}, Direction::North);
        border.emplace_back(Vector2Int{x, _grid.Height - 1}, Direction::South);
    }
    for (int32_t y = 0; y < _grid.Height; y++) {
        border.emplace_back(Vector2Int{0, y}, Direction::West);
        border.emplace_back(Vector2Int{_grid.Width - 1, y}, Direction::East);
    }
    for (const auto& [at, side] : border) _grid.At(at).Filter(side, outerTags, {});
    for (const auto& [at, side] : border) Propagate(at);
}

void LevelGeneratorCore::SetEnterAndExitCells(const GridRequest& request) {
    const EnterExitPosition position = EnterExitPosition::Calculate(request, _rnd);
    const TileVariant& enter = GetTileWithTag(position.enterFrom, StrToIntTag::Enter);
    const TileVariant& exit = GetTileWithTag(Opposite(position.enterFrom), StrToIntTag::Exit);
    SetTile(position.enter, enter);
    SetTile(position.exit, exit);
}

const TileVariant& LevelGeneratorCore::GetTileWithTag(Direction side, int32_t tag) {
    std::vector<const TileVariant*> found = _tiles;
    std::erase_if(found, [&](const TileVariant* tile) { return !tile->AllowedTags.Contains(side, tag); });
    if (found.empty())
        throw Exception(
            Format("Cannot find tiles with {0} = \"{1}\" and {2} = \"{3}\"", "direction", SideName(side), "tag", tag));
    return *found[_rnd.Next(static_cast<int32_t>(found.size()))];
}

bool LevelGeneratorCore::Collapse() {
    while (true) {
        const std::vector<Vector2Int> cells = FindCellsWithFewestTiles();
        if (cells.empty()) return CheckForMinLimits();
        const Vector2Int at = cells[_rnd.Next(static_cast<int32_t>(cells.size()))];
        const auto& candidates = _grid.At(at).tiles;
        if (candidates.empty()) return false;
        SetTile(at, **ChooseWeighted(candidates, &TileVariant::Weight, _rnd));
    }
}

std::vector<Vector2Int> LevelGeneratorCore::FindCellsWithFewestTiles() const {
    std::vector<Vector2Int> cells;
    int32_t fewest = std::numeric_limits<int32_t>::max();
    for (int32_t x = 0; x < _grid.Width; x++) {
        for (int32_t y = 0; y < _grid.Height; y++) {
            const int32_t count = _grid.At({x, y}).tilesCount();
            if (count == 1 || count > fewest) continue;
            if (count < fewest) cells.clear();
            fewest = count;
            cells.push_back({x, y});
        }
    }
    return cells;
}

void LevelGeneratorCore::SetTile(Vector2Int at, const TileVariant& tile) {
    _grid.At(at).tiles = {&tile};
    _grid.UpdateLabels(tile);
    ProcessLimits(tile.Labels);
    Propagate(at);
}

void LevelGeneratorCore::Propagate(Vector2Int from) {
    constexpr std::pair<Direction, Vector2Int> neighbours[] = {
        {Direction::West, {-1, 0}}, {Direction::East, {1, 0}}, {Direction::North, {0, -1}}, {Direction::South, {0, 1}}};
    for (const auto& [side, step] : neighbours) {
        const Vector2Int to = {from.x + step.x, from.y + step.y};
        if (!_grid.Contains(to)) continue;
        TagsBitMask allowed, denied = TagsBitMask::Full();
        for (const TileVariant* tile : _grid.At(from).tiles) {
            allowed.CombineAdd(tile->AllowedTags.GetTags(side));
            denied.CombineMul(tile->DeniedTags.GetTags(side));
        }
        Cell& neighbour = _grid.At(to);
        if (!neighbour.Filter(Opposite(side), allowed, denied)) continue;
        if (neighbour.tilesCount() == 1) _grid.UpdateLabels(neighbour.first());
        Propagate(to);
    }
}

// Undecided cells lose the variants of each label that has reached its maximum. The removal is not propagated.
void LevelGeneratorCore::ProcessLimits(const Set<String>& labels) {
    for (const String& label : labels) {
        const LabelRange* limit = _labelLimits.Find(label);
        if (!limit || limit->max <= 0 || _grid.GetLabelCount(label) < limit->max) continue;
        for (Cell& cell : _grid.Cells())
            if (cell.tilesCount() > 1)
                std::erase_if(cell.tiles, [&](const TileVariant* tile) { return tile->Labels.Contains(label); });
    }
}

bool LevelGeneratorCore::CheckForMinLimits() const {
    for (const auto& [label, limit] : _labelLimits) {
        const int32_t count = _grid.GetLabelCount(label);
        if (count < limit.min || (limit.max != 0 && count > limit.max)) return false;
    }
    return true;
}

} // namespace Features::Gameplay::LevelGenerator::Core
