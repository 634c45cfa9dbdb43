// Lists all help topics, and shows the pages of the selected one.
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/messages/GUI_HelpInfoPopup.h"

namespace game {

// Two sheets work together: sheetGuideList holds one ItemData per topic, and picking one fills
// sheetGuideDetail through HelpSubUICopy.
class GUI_GuidebookWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct ItemData {
        std::int64_t kind = 0;
        // Only a view of the help table's text, so that text must outlive the row. The title is an
        // own copy.
        std::string_view spriteKey;
        std::string title;
        // Copied from the guide's LV list and handed to ShowPages together with the kind.
        std::vector<std::int64_t> pages;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Sprite> sprIcon{"sprIcon"};
        Bound<Label> lblTitle{"lblTitle"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Label> lbl_DetailTitle{"lbl_DetailTitle"};
    Bound<UISheet> sheetGuideList{"sheetGuideList"}, sheetGuideDetail{"sheetGuideDetail"};
    GUI_HelpInfoPopup::HelpSubUI HelpSubUICopy;

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void OnSelected(ItemData& guide);
};

}  // namespace game
