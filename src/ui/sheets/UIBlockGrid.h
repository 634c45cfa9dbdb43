// Computes where the cells of a sheet lie: in lines that follow each other in the sheet's direction, around the middle
// of the view. Positions are those of the view's panel: x to the right, y up.
#pragma once
#include <string_view>
#include <vector>

#include "engine/Widgets.h"

namespace game {

enum class eDirection { TopToBottom, BottomToTop, LeftToRight, RightToLeft };

// The size of a cell or a view. Layout files write it as [100, 40].
struct BlockSize {
    float width = 0;
    float height = 0;
    bool operator==(const BlockSize&) const = default;
};
bool readSetting(BlockSize& size, std::string_view text);

class UIBlockGrid {
public:
    eDirection direction = eDirection::TopToBottom;
    bool inverseColumn = false;  // each line begins at its other end
    int columnCount = 1;         // cells in a line
    BlockSize defaultBlockSize{100, 100};
    Vec2 AdditiveRateForViewport;  // extra part of the view's size that counts as visible, half of it on each side

    bool VerticalDirection() const { return direction < eDirection::LeftToRight; }
    float DefaultBlockColumnLength() const { return Across(defaultBlockSize); }
    float Across(BlockSize size) const { return VerticalDirection() ? size.width : size.height; }
    float Along(BlockSize size) const { return VerticalDirection() ? size.height : size.width; }
    Vec2 Growth() const;  // of length 1, towards the later lines
    Pivot StandardPivot() const;

    // One length along the direction for each cell; none is shorter than the default.
    void RepositionAllValidBlocks(std::vector<float> lengths);
    BlockSize SizeOfLines(int lines) const;              // lines that don't exist count with the default length
    void RefreshAllBounds(BlockSize view, Pivot pivot);  // pivot: where content lies that is smaller than the view

    int BlockCount() const { return static_cast<int>(m_lengths.size()); }
    int BlockRowCount() const { return BlockCount() > 0 ? columnCount : 0; }
    int BlockLineCount() const { return static_cast<int>(m_lineStarts.size()) - 1; }
    const Bounds& BlocksBounds() const { return m_blocksBounds; }  // never smaller than the view
    Rect GetBlock(int index) const;                                // empty when there is none
    int GetBlockIndex(int lineIndex, int rowIndex) const;          // -1 when there is none
    Vec2 GetBlockPosRatio(int index) const;                        // 0, 0: top left; 1, 1: bottom right
    std::vector<int> FindVisibleBlocks(const Rect& view) const;    // ascending
    int FindNearestBlock(Vec2 place) const;                        // -1 without cells

private:
    int DirectionX() const;
    int DirectionY() const;

    std::vector<float> m_lengths;
    std::vector<float> m_lineStarts{0};  // along the direction; the last entry is the end of the last line
    Vec2 m_offset;                       // from the corner where the first line begins to the middle
    Bounds m_blocksBounds;
};

}  // namespace game
