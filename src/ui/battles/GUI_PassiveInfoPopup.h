// Lists the buffs that a side's heroes bring into the battle, and the heroes for whom each one counts. The battle is
// paused while the popup is open.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct IQDTBuff;

struct PassiveBuff {
    std::int64_t heroKind = 0;  // the hero who brings the buff
    const IQDTBuff* buff = nullptr;
    bool operator==(const PassiveBuff&) const = default;
};

class GUI_PassiveInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        bool b_IsPlayer = true;  // the buffs belong to the player's side
        std::vector<PassiveBuff> list_buffInfo;
        std::vector<ObjID> list_heroID;  // heroes who fight on that side
    };
    struct ItemData {
        PassiveBuff passive;
        std::vector<std::int64_t> heroKinds;  // heroes for whom the buff counts
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Desc{"lbl_Desc"};
        BoundGroups<HeroSlot> heroSlot{"heroSlot", 4};

    protected:
        void OnUpdatedBlock(const ItemData& row) override;
    };
    Bound<Label> lbl_Title{"lbl_Title"};
    Bound<UISheet> sheet_Passives{"sheet_Passives"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();

    PARAM m_param;
};

}  // namespace game
