// Lists the cities of the player's guild: what each brings, when its next siege begins, and today's reward. On a server
// of the world war it includes those of the guild's alliance; on an invaded server it lists all destroyed cities
// instead.
//     Open<GUI_CityWindow>();
#pragma once
#include "ui/field/SiegeClock.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

class GUI_CityWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct ItemData {
        ObjID city;
        int grade = 0;  // 0: not in the tables
        bool isLost = false;
        ObjID reward;  // the daily reward; empty for none
        bool canReceive = false, canAbandon = false;
        bool isCapital = false, isSieged = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        enum { kReceive, kInfo, kGo, kAbandon, kTitles };  // what a tap on one of its buttons means
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_Coord{"lbl_Coord"}, lbl_BuffReward{"lbl_BuffReward"};
        Bound<Sprite> spr_City{"spr_City"};
        BoundGroup<ItemSlot> itemSlot_DailyReward{"itemSlot_DailyReward"};
        SiegeClock siege{"lbl_RemainTime"};
        Bound<Button> btn_Coord{"btn_Coord"}, btn_Info{"btn_Info"};
        Bound<UIButtonEx> btn_Discard{"btn_Discard"}, btn_AssignRole{"btn_AssignRole"};
        void ShowTime();

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheet_City{"sheet_City"};
    Bound<Button> btn_Chronicle{"btn_Chronicle"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowCities();
    void PassTime();
    void OnClickButton(ItemData& city, int button);
    void Receive(const ItemData& city);
    void GoTo(const ObjID& city);
    void AskToAbandon(const ObjID& city);
    void Abandon(ObjID city);
    void OnClickChronicle();
};

}  // namespace game
