#include "Helion/Atlas/RectPacker.h"

#include "Diagnostics/Log.h"

namespace Kvd::Helion::RectPacker {

namespace {

// The size includes the border.
struct Block {
    int32_t index, w, h;
    std::optional<Vector2Int> fit;
};

// The free leaves of the tree in the order of its search, which takes `right` before `down`, and the blocks so far.
class Packing {
public:
    Packing(std::span<const Rect> rects, int32_t border) : _border(border) {
        for (const Rect& rect : rects)
            blocks.push_back({int32_t(blocks.size()), int32_t(rect.width) + border, int32_t(rect.height) + border});
        std::ranges::stable_sort(blocks, std::greater(), [](const Block& block) { return std::max(block.w, block.h); });
        if (!blocks.empty()) _free = {{0, 0, w = blocks[0].w, h = blocks[0].h}};
    }

    std::vector<Block> blocks;
    int32_t w = 0, h = 0;
    int32_t branch = INT32_MAX; // the number of the branch of FitV2; its trunk comes last

    // Puts the block into the first free area that holds it, and splits the rest of that.
    bool Place(Block& block) {
        const auto found =
            std::ranges::find_if(_free, [&](const Area& area) { return block.w <= area.w && block.h <= area.h; });
        if (found == _free.end()) return false;
        const Area area = *found;
        block.fit = {area.x, area.y};
        *found = {area.x, area.y + block.h, area.w, area.h - block.h};
        _free.insert(found, {area.x + block.w, area.y, area.w - block.w, block.h});
        return true;
    }
    void GrowDown(Block& block) {
        _free.push_back({0, std::exchange(h, h + block.h), w, block.h});
        Place(block);
    }
    void GrowRight(Block& block) {
        _free.insert(_free.begin(), {std::exchange(w, w + block.w), 0, block.w, h});
        Place(block);
    }

    // Places the blocks from `first` on. Where it could grow either way, choose(index of the block) must.
    void Fit(size_t first, const std::function<void(size_t)>& choose) {
        for (size_t i = first; i < blocks.size(); i++) {
            Block& block = blocks[i];
            if (Place(block)) continue;
            if (block.w <= w && block.h <= h)
                choose(i);
            else if (block.w <= w)
                GrowDown(block);
            else if (block.h <= h)
                GrowRight(block);
        }
    }

    Vector2Int WriteTo(std::span<Rect> rects) const {
        if (blocks.empty()) return {};
        const float width = w - _border, height = h - _border;
        for (const auto& [index, blockW, blockH, fit] : blocks) {
            if (fit)
                rects[index] = {
                    fit->x / width, fit->y / height, (blockW - _border) / width, (blockH - _border) / height};
            else
                LOG(Error, "RectPacker.Fit: block {0} ({1}x{2}) could not be placed", index, blockW - _border,
                    blockH - _border);
        }
        return {w - _border, h - _border};
    }

private:
    struct Area {
        int32_t x, y, w, h;
    };

    int32_t _border;
    std::vector<Area> _free;
};

// Keeps the smallest, and then the squarest, of all packings within the limits; the one that branched off first wins a
// tie.
void RecursiveFit(
    Packing packing, size_t first, int32_t maxHeight, int32_t& branchCount, std::optional<Packing>& best) {
    constexpr int32_t widestTexture = 16384;
    packing.Fit(first, [&](size_t i) {
        Packing branch = packing;
        branch.branch = branchCount++;
        branch.GrowDown(branch.blocks[i]);
        RecursiveFit(std::move(branch), i + 1, maxHeight, branchCount, best);
        packing.GrowRight(packing.blocks[i]);
    });
    const auto cost = [](const Packing& own) {
        return std::tuple(int64_t{own.w} * own.h, std::abs(own.w - own.h), own.branch);
    };
    if (packing.w <= widestTexture && packing.h <= maxHeight && (!best || cost(packing) < cost(*best)))
        best = std::move(packing);
}

} // namespace

Vector2Int FitV0(std::span<Rect> rects, int32_t border) {
    Packing packing(rects, border);
    packing.Fit(0, [&](size_t i) {
        Block& block = packing.blocks[i];
        if (packing.w < packing.h + block.h && packing.h >= packing.w + block.w)
            packing.GrowRight(block);
        else
            packing.GrowDown(block);
    });
    return packing.WriteTo(rects);
}

Vector2Int FitV1(std::span<Rect> rects, int32_t maxTextureSize, int32_t border) {
    Packing packing(rects, border);
    packing.Fit(0, [&](size_t i) {
        Block& block = packing.blocks[i];
        if (packing.h + block.h <= maxTextureSize)
            packing.GrowDown(block);
        else if (packing.w + block.w <= maxTextureSize)
            packing.GrowRight(block);
    });
    return packing.WriteTo(rects);
}

Vector2Int FitV2(std::span<Rect> rects, int32_t maxTextureSize, int32_t border) {
    std::optional<Packing> best;
    int32_t branchCount = 0;
    RecursiveFit({rects, border}, 0, maxTextureSize, branchCount, best);
    if (!best) throw Exception("Result size is more than allowable");
    return best->WriteTo(rects);
}

} // namespace Kvd::Helion::RectPacker
