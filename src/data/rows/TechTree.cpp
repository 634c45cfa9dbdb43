/*
 * Fills the grid of a research tree row by row and finds its cells again by one number computed
 * from row and column; cells without ids get no node.
 */
#include "data/rows/TechTree.h"

namespace game {

const TechTreeNode* IClientQDTTechTree::GetTREENODE(int row, int column) const {
    // Row 2, column 0 would have index 5, which belongs to row 1, column 5.
    if (row < 1 || column < 1) return nullptr;
    const auto node = m_nodes.find(TechTreeNode::Cell{row, column}.Index());
    return node == m_nodes.end() ? nullptr : &node->second;
}

void IClientQDTTechTree::Clear() {
    m_rowCount = 0;
    m_nodes.clear();
}

void IClientQDTTechTree::AddRow(std::int64_t row, const std::array<List<ObjID>, TechTreeNode::COUNT_COLUMN>& cells,
                                EnumCategory category) {
    // Empty rows count too. Loops up to TotalRowCount reach every node only if rows are numbered
    // from 1 without gaps.
    ++m_rowCount;
    for (int column = 1; column <= TechTreeNode::COUNT_COLUMN; ++column) {
        const List<ObjID> ids = cells[column - 1];
        if (ids.empty()) continue;
        TechTreeNode node{.Position = {static_cast<int>(row), column}};
        for (const ObjID& id : ids) {
            if (id.Category() == category) {
                node.contentID = id.ContentID();
            } else if (id.Category() == EnumCategory::Parent) {
                node.parents.push_back({static_cast<int>(id.KIND()), static_cast<int>(id.Value1())});
            }
        }
        m_nodes.emplace(node.Index(), std::move(node));
    }
}

}  // namespace game
