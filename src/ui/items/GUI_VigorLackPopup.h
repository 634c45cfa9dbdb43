// Refills points that the player spends on actions: the commander's points for marches, points for looting, or tickets
// for the arena. All of them come from items, the first also from watching an advert.
#pragma once
#include "data/tables/COMMON_ITEM_INFO.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct DATA_BASE_INFO_RESOURCEPOINT;

class GUI_VigorLackPopup final : public PopupDisplay {
public:
    struct PARAM {
        EnumResourcePoint type{};  // CommanderHaviorPoint, CommanderPointNano or GlobalPVPTicket
    };
    struct PBar {
        Bound<Sprite> spr_Type{"spr_Type"};
        Bound<Label> lbl_Value{"lbl_Value"};
        Bound<ProgressBar> pbar_Curr{"pbar_Curr"};
    };
    struct ItemData {
        const ItemRow* qdtData = nullptr;
        std::int64_t Count = 0;
        std::string title, desc;
        bool isAdvert = false, canWatch = false;
        std::string coolTime;  // what the advert's button says
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Button> btn_useitem{"btn_useitem"}, btn_AdView{"btn_AdView"};
        Bound<Label> lbl_CoolTime{"btn_AdView/lbl_CoolTime"};
        Bound<SceneObject> go_AdButtonEffect{"btn_AdView/go_AdButtonEffect"};
        Bound<Label> lbl_itemtitle{"lbl_itemtitle"}, lbl_itemexplain{"lbl_itemexplain"};
        BoundGroup<ItemSlot> slot_item{"slot_item"};
        KeptUIEffect useEffect{"go_FXRoot"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;

    private:
        void OnUse();
    };

    Bound<Label> lbl_Title{"lbl_Title"};
    BoundGroups<PBar> _UIs{"_UIs", 3};
    Bound<UISheet> sheetItem{"sheetItem"};
    KeptUIEffect barEffect{"go_PrgFXroot"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void ShowPoints();
    void ShowItems();
    void AskForNewDay();
    std::optional<ItemData> Advert() const;
    void OnPointsChanged(const DATA_BASE_INFO_RESOURCEPOINT& changed);
    void OnUse(ItemData& item);
    void WatchAdvert();
    void OnAdvertAnswered();

    PARAM m_param;
    bool m_isAdvertAsked = false;
};

}  // namespace game
