// Shows the client's log as it is written. Meanwhile nothing below the window can be touched.
#pragma once
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_DebugConsole final : public DebugWindow {
public:
    struct ItemData {
        std::string line;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lblLine{"lblLine"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override { lblLine->text = item.line; }
    };
    Bound<UISheet> sheetLog{"sheetLog"};
    Bound<Button> btnClose{"btnClose"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowLog();
    std::vector<std::string> m_lines;
};

}  // namespace game
