/*
 * Places the cells of a sheet and tells which of them a view shows or which is nearest to a point.
 * RepositionAllValidBlocks turns the cells' lengths into m_lineStarts, the running distances from
 * the start of the first line; RefreshAllBounds then derives m_offset, which shifts positions so
 * that they count from the middle of the view. GetBlock combines both, and the searches build on
 * it. The two have to run in this order, and again after the direction, column count or default
 * size changes.
 */
#include "ui/sheets/UIBlockGrid.h"

#include <algorithm>
#include <cstdio>

namespace game {

bool readSetting(BlockSize& size, std::string_view text) {
    BlockSize read;
    // Reads into a local, so size keeps its value when the text doesn't match. The copy to a
    // string adds the terminating zero that sscanf needs and a string_view may lack.
    if (std::sscanf(std::string(text).c_str(), " [%f ,%f ]", &read.width, &read.height) != 2) return false;
    size = read;
    return true;
}

// Cells run right and down unless `direction` or `inverseColumn` reverses them.
int UIBlockGrid::DirectionX() const {
    return (VerticalDirection() ? inverseColumn : direction == eDirection::RightToLeft) ? -1 : 1;
}
int UIBlockGrid::DirectionY() const {
    // With y pointing up, the normal downward course is -1.
    return (VerticalDirection() ? direction == eDirection::BottomToTop : inverseColumn) ? 1 : -1;
}
Vec2 UIBlockGrid::Growth() const {
    return VerticalDirection() ? Vec2{0, DirectionY()} : Vec2{DirectionX(), 0};
}
Pivot UIBlockGrid::StandardPivot() const {
    // Indexed by eDirection in its declared order: the edge where the first line lies.
    static constexpr Pivot kStarts[] = {Pivot::Top, Pivot::Bottom, Pivot::Left, Pivot::Right};
    return kStarts[static_cast<int>(direction)];
}

void UIBlockGrid::RepositionAllValidBlocks(std::vector<float> lengths) {
    m_lengths = std::move(lengths);
    const float shortest = Along(defaultBlockSize);
    // Holds one entry more than there are lines, so even an empty grid has the entry 0.
    m_lineStarts.assign(1, 0);
    // The inner loop moves i on, so columnCount must be at least 1 or this never ends. Two
    // columns, a default of 100 and lengths 100, 150 and 80 give line starts 0, 150 and 250, the
    // 80 being raised to 100.
    for (std::size_t i = 0; i < m_lengths.size();) {
        float longest = shortest;
        for (int column = 0; column < columnCount && i < m_lengths.size(); ++column, ++i) {
            m_lengths[i] = std::max(m_lengths[i], shortest);
            longest = std::max(longest, m_lengths[i]);
        }
        m_lineStarts.push_back(m_lineStarts.back() + longest);
    }
}

BlockSize UIBlockGrid::SizeOfLines(int lines) const {
    // Lines beyond the known ones add the default length: with starts 0, 150 and 250, four lines
    // take 250 + 2 * 100 = 450.
    const int known = std::min(lines, BlockLineCount());
    const float along =
        m_lineStarts[static_cast<std::size_t>(known)] + static_cast<float>(lines - known) * Along(defaultBlockSize);
    const float across = static_cast<float>(columnCount) * DefaultBlockColumnLength();
    return VerticalDirection() ? BlockSize{across, along} : BlockSize{along, across};
}

void UIBlockGrid::RefreshAllBounds(BlockSize view, Pivot pivot) {
    const BlockSize content = SizeOfLines(BlockLineCount());
    m_blocksBounds = {{}, {std::max(content.width, view.width), std::max(content.height, view.height), 0}};
    // Content that fills the view is centred. Smaller content slides between the view's edges by
    // the pivot: content 100 in a view of 300 with direction 1 has offset 150 at pivot 0, so it
    // covers -150 to -50, and offset -50 at pivot 1, so it covers 50 to 150.
    const auto middle = [](int direction, float content, float view, float pivot) {
        const float low = direction > 0 ? 0 : -content;
        return view <= content ? low + content / 2 : lerp(low + view / 2, low + content - view / 2, pivot);
    };
    const Vec2 at = pivotOffset(pivot);
    m_offset = {middle(DirectionX(), content.width, view.width, at.x),
                middle(DirectionY(), content.height, view.height, at.y)};
}

Rect UIBlockGrid::GetBlock(int index) const {
    if (index < 0 || index >= BlockCount()) return {};
    const float across = static_cast<float>(index % columnCount) * DefaultBlockColumnLength();
    const float along = m_lineStarts[static_cast<std::size_t>(index / columnCount)];
    const float length = m_lengths[static_cast<std::size_t>(index)];
    const Vec2 from = VerticalDirection() ? Vec2{across, along} : Vec2{along, across};
    const Vec2 size =
        VerticalDirection() ? Vec2{DefaultBlockColumnLength(), length} : Vec2{length, DefaultBlockColumnLength()};
    // A Rect starts at its low corner, so in a reversed direction the size is subtracted as well:
    // a cell at 150 with length 100 covers -250 to -150 before the offset.
    return {(DirectionX() > 0 ? from.x : -from.x - size.x) - m_offset.x,
            (DirectionY() > 0 ? from.y : -from.y - size.y) - m_offset.y, size.x, size.y};
}

int UIBlockGrid::GetBlockIndex(int lineIndex, int rowIndex) const {
    const int index = rowIndex + lineIndex * columnCount;
    return lineIndex < 0 || rowIndex < 0 || index >= BlockCount() ? -1 : index;
}

Vec2 UIBlockGrid::GetBlockPosRatio(int index) const {
    if (index < 0 || index >= BlockCount()) return {};
    const int lastLine = (BlockLineCount() - 1) * columnCount;
    Bounds centers{{GetBlock(0).center(), 0}, {}};
    // Measures between the centres of the corner cells; the end of an incomplete last line doesn't
    // exist and is skipped.
    for (const int corner : {columnCount - 1, lastLine, lastLine + columnCount - 1}) {
        if (corner < BlockCount()) centers.grow({GetBlock(corner).center(), 0});
    }
    const Vec2 center = GetBlock(index).center();
    // An extent of 0, as with a single cell, gives 0 instead of a division by zero.
    const auto part = [](float at, float size) { return size > 0 ? clamp01(at / size) : 0; };
    return {part(center.x - centers.min().x, centers.size.x), part(centers.max().y - center.y, centers.size.y)};
}

std::vector<int> UIBlockGrid::FindVisibleBlocks(const Rect& view) const {
    // Half of the extra on each side: a rate of 0.2 on a width of 300 adds 30 left and 30 right.
    const Vec2 more = Vec2{view.width, view.height} * AdditiveRateForViewport * 0.5f;
    const Rect seen{view.x - more.x, view.y - more.y, view.width + 2 * more.x, view.height + 2 * more.y};
    // The visible part along the direction, measured from the start of the first line.
    const bool vertical = VerticalDirection();
    const int direction = vertical ? DirectionY() : DirectionX();
    const float low = vertical ? seen.y + m_offset.y : seen.x + m_offset.x;
    const float high = vertical ? seen.top() + m_offset.y : seen.right() + m_offset.x;
    // In a reversed direction positions are negative, so the ends swap and change sign to compare
    // with the ascending line starts.
    const float from = direction > 0 ? low : -high, to = direction > 0 ? high : -low;

    const auto firstEnd = std::lower_bound(m_lineStarts.begin() + 1, m_lineStarts.end(), from);
    std::vector<int> visible;
    for (int line = static_cast<int>(firstEnd - m_lineStarts.begin()) - 1;
         line < BlockLineCount() && m_lineStarts[static_cast<std::size_t>(line)] <= to; ++line) {
        for (int index = line * columnCount; index < std::min((line + 1) * columnCount, BlockCount()); ++index) {
            const Rect block = GetBlock(index);
            // Cells are tested singly too, since one can be shorter than its line or lie outside
            // across it; touching edges count as visible.
            if (seen.x <= block.right() && seen.right() >= block.x && seen.y <= block.top() && seen.top() >= block.y) {
                visible.push_back(index);
            }
        }
    }
    return visible;
}

int UIBlockGrid::FindNearestBlock(Vec2 place) const {
    int nearest = -1;
    float least = 0;
    for (int index = 0; index < BlockCount(); ++index) {
        const float distance = length(GetBlock(index).center() - place);
        // The first cell is taken whatever its distance; on a tie the lower index stays.
        if (nearest >= 0 && distance >= least) continue;
        nearest = index;
        least = distance;
    }
    return nearest;
}

}  // namespace game
