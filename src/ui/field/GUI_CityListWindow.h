// Lists all cities of the field map: what each brings, who holds it, and when its next siege begins.
//     Open<GUI_CityListWindow>();
#pragma once
#include "core/FieldCell.h"
#include "engine/Animator.h"
#include "ui/controls/RollingText.h"
#include "ui/field/CityMap.h"
#include "ui/field/SiegeClock.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct FODCity;

class GUI_CityListWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {};
    struct ItemData {
        ObjID city;
        std::string name, benefits, guild, time, day;
        std::int64_t mark = 0;  // of the guild that holds the city
        FieldCell cell;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Sprite> spr_City{"spr_City"}, spr_FlagBg{"spr_FlagBg"}, spr_FlagSymbol{"spr_FlagSymbol"};
        Bound<Label> lbl_CityName{"lbl_CityName"}, lbl_CityTime{"ani_TimeSwitching/lbl_CityTime"};
        Bound<Panel> pnl_CityInfo{"pnl_CityInfo"};
        Bound<Label> lbl_CityInfo{"pnl_CityInfo/lbl_CityInfo"};
        Bound<RollingText> rolling{"pnl_CityInfo/lbl_CityInfo"};  // rolls only in the chosen row
        Bound<Animator> ani_TimeSwitching{"ani_TimeSwitching"};   // shows time and owner in turn
        Bound<Label> lbl_GuildName{"ani_TimeSwitching/lbl_GuildName"}, lbl_Coord{"lbl_Coord"};
        Bound<Label> lbl_CheatDay{"lbl_CheatDay"};
        Bound<Button> btn_Coord{"btn_Coord"};

    protected:
        void OnInitialized() override;
        void OnStateSelected() override { rolling->moves = true; }
        void OnStateUnselected() override { rolling->moves = false; }
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheetCity{"sheetCity"};
    Bound<Button> btn_Guide{"btn_Guide"};
    Bound<Label> lbl_CityName{"lbl_CityName"};
    CityMap map;
    SiegeClock siege{"lbl_SeizeWarRemainTime", "prog_SeizeWarRemainTime"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowCities();
    void ShowChosen();
    void OnTouchMap(int place);
    void OnClickGo(ItemData& city);
};

}  // namespace game
