// The layout of a research tree: a grid of five columns, whose cells name a research and the cells that it depends on.
//     for (int row = 1; row <= tree.TotalRowCount(); ++row) ... tree.GetTREENODE(row, column) ...
#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "core/ObjID.h"
#include "core/containers/HashMap.h"
#include "data/loading/Rows.h"

namespace game {

struct TechTreeNode {
    static constexpr int COUNT_COLUMN = 5;
    struct Cell {
        int row = 0;  // row and column count from 1
        int column = 0;
        bool operator==(const Cell&) const = default;
        int Index() const { return (row - 1) * COUNT_COLUMN + column; }
    };

    Cell Position;
    std::uint64_t contentID = 0;  // the research; 0: the cell only connects others
    std::vector<Cell> parents;

    int Index() const { return Position.Index(); }
    EnumCategory Category() const { return ObjID::GetCategory(contentID); }
    std::uint64_t Kind() const { return ObjID::GetKIND(contentID); }
};

class IClientQDTTechTree {
public:
    using Nodes = HashMap<int, TechTreeNode>;  // by TechTreeNode::Index

    virtual ~IClientQDTTechTree() = default;
    int TotalRowCount() const { return m_rowCount; }
    const Nodes& GetTREENODE() const { return m_nodes; }
    const TechTreeNode* GetTREENODE(int row, int column) const;

protected:
    void Clear();
    void AddRow(std::int64_t row, const std::array<List<ObjID>, TechTreeNode::COUNT_COLUMN>& cells,
                EnumCategory category);

private:
    int m_rowCount = 0;
    Nodes m_nodes;
};

// `category` is the category of the research in the tree; other ids in a cell don't name one.
template <class Generated, EnumCategory category>
class TechTree : public Generated, public IClientQDTTechTree {
public:
    bool PostLoad() override {
        Clear();
        for (const auto& row : this->GetTABLE()) {
            AddRow(row.INDEX, {row.Slot01, row.Slot02, row.Slot03, row.Slot04, row.Slot05}, category);
        }
        return true;
    }
};

}  // namespace game
