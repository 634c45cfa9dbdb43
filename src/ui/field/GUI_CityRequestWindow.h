// Reserves the cities that the player's guild will besiege, while reservations are open. Members of higher rank reserve
// and cancel; all others can look.
//     Open<GUI_CityRequestWindow>();
#pragma once
#include "core/FieldCell.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/FlipClock.h"

namespace game {

class GUI_CityRequestWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    enum class Reservation { Closed, NotAllowed, Nothing, CanRequest, CanCancel };
    struct ItemData {
        ObjID city;
        std::string name, benefits, time;
        FieldCell cell;
        bool isOpen = false;  // whether reservations are open
        bool isReserved = false, isChosen = false;
        bool isSieged = false, isLater = false;  // under siege now; not before the next reservations
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "SheetBlock";
        Bound<Sprite> spr_City{"spr_City"}, spr_Selected{"spr_Selected"};
        Bound<Label> lbl_CityName{"lbl_CityName"}, lbl_CityTime{"lbl_CityTime"}, lbl_CityInfo{"lbl_CityInfo"};
        Bound<Label> lbl_Coord{"lbl_Coord"}, lbl_Ing{"lbl_Ing"}, lbl_End{"lbl_End"};
        // Marks of a reserved city: the first while reservations are open, the second while they are closed.
        Bound<SceneObject> go_Completed{"go_Completed"}, go_Request{"go_Request"};
        Bound<Button> btn_Coord{"btn_Coord"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_Coord); }
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Label> lbl_CityList{"lbl_CityList"}, lbl_RemainTime{"lbl_RemainTime"};
    Bound<Label> lbl_Disabled{"btn_Disabled/lbl_Disabled"};
    Bound<FlipClock> mUi_FlipClock{"mUi_FlipClock"};
    Bound<UISheet> sheetCity{"sheetCity"};
    Bound<Button> btn_Rank{"btn_Rank"}, btn_Log{"btn_Log"}, btn_OwnCity{"btn_OwnCity"};
    // Only one of these four buttons is shown.
    Bound<UIButtonEx> btn_Request{"btn_Request"}, btn_Cancel{"btn_Cancel"};
    Bound<UIButtonEx> btn_CityList{"btn_CityList"}, btn_Disabled{"btn_Disabled"};

    std::string MainTitle() const override;
    Reservation State() const;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void ShowCities();
    void ShowButtons();
    void OnChoose(ItemData& city);
    void OnClickPlace(ItemData& city);
    void OnClickRequest();
    void OnClickCancel();
    void OnClickRank();
    void OnClickLog();
    void OnClickOwnCities() { LeaveFor("GUI_CityWindow"); }
    void OnClickAllCities() { LeaveFor("GUI_CityListWindow"); }

    std::vector<ObjID> m_chosen;  // either all reserved, or none
    bool m_cancels = false;       // m_chosen are reservations to cancel
};

}  // namespace game
