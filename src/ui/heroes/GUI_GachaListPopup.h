// Lists what the two draws of heroes can bring, heroes' pieces first.
//     Open<GUI_GachaListPopup>();
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GachaListPopup final : public PopupDisplay {
public:
    static constexpr int kInARow = 5;
    struct Title {
        std::string_view textKey;
    };
    class TitleBlock : public UISheetBlock<Title> {
    public:
        static constexpr const char* OBJECTID = "sheetTitleBlock";
        Bound<Label> titleLabel{"titleLabel"};

    protected:
        void OnUpdatedBlock(const Title& title) override;
    };
    using Contents = std::vector<ObjID>;  // with how many of each in Value1
    class ItemBlock : public UISheetBlock<Contents> {
    public:
        BoundGroups<ItemSlot> itemSlotList{"itemSlotList", kInARow};

    protected:
        void OnUpdatedBlock(const Contents& row) override;
    };
    static std::vector<Contents> RowsOf(std::int64_t package);
    Bound<UISheet> rewardSheet{"rewardSheet"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
};

}  // namespace game
