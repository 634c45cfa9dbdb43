// A sheet to play with: a hundred rows of two kinds. A tap expands a row or folds it again.
#pragma once
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {

class TestTestTestUI final : public DebugWindow {
public:
    struct ItemData {
        bool expanded = false;
    };
    class Block1 : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "testblock_01";
        Block1() { m_enableFixedBlockSize = false; }

    protected:
        void OnUpdatedBlock(const ItemData&) override {}
    };
    class Block2 final : public Block1 {
    public:
        static constexpr const char* OBJECTID = "testblock_02";
    };
    Bound<UISheet> m_sheetMainItems{"m_sheetMainItems"};
    Bound<Button> btnClose{"btnClose"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void OnClickItem(ItemData& item);
};

}  // namespace game
