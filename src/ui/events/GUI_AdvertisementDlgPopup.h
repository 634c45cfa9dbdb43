// Lists the adverts of the day. Each brings a reward, and they can only be watched in order, with a pause between them.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_AdvertisementDlgPopup final : public PopupDisplay {
public:
    enum class State { ToView, Viewed, Rewarded };
    struct ItemData {
        std::int64_t Kind = 0;
        int Index = 0;
        State state{};
        bool isNext = false;    // all before it have been watched
        bool isMarked = false;  // the first that the player hasn't watched
        bool isBusy = false;    // an advert is under way
        std::int64_t CoolEndTimeMS = 0;
        std::vector<ObjID> listRewards = {};

        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        enum { View, Receive };
        BoundGroups<ItemSlot> itemSlots{"itemSlot", 4};
        Bound<Label> lbl_Index{"lbl_Index"}, lbl_View{"btn_View/lbl_View"};
        Bound<UIButtonEx> btn_View{"btn_View"}, btn_Receive{"btn_Receive"};
        Bound<SceneObject> spr_Dimmed{"btn_View/spr_Dimmed"}, btn_Complete{"btn_Complete"}, go_Effect{"go_Effect"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<Label> lbl_Num{"lbl_Num"}, lbl_DailyRefreshTime{"lbl_DailyRefreshTime"};
    BoundGroups<ItemSlot> FinalRewars{"FinalRewars", 4};  // rewards of the last advert
    Bound<SceneObject> go_Character_Pos{"go_Character_Pos"};
    Bound<UISheet> sheet_List{"sheet_List"};
    Bound<Button> btn_Exit{"btn_Exit"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void ShowAdverts();
    void ShowLast();
    void Tick();
    void OnAdvert(ItemData& advert, int wish);
    void OnWatched();

    bool m_isBusy = false;
    std::uint64_t m_confirmed = 0;  // the advert that the server was last told isn't new any more
};

}  // namespace game
