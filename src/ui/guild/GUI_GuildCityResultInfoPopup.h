// Announces that the player's guild has taken a city: which one, and what it brings.
//     co_await Closed(Open<GUI_GuildCityResultInfoPopup>({city, byCalledPoints}));
#pragma once
#include "core/ObjID.h"
#include "engine/Animator.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildCityResultInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID cCityID;
        bool bCalledWin = false;  // won by points, without a fight
    };
    class TitleBlock final : public UISheetBlock<std::string> {
    public:
        static constexpr const char* OBJECTID = "TitleBlock";
        Bound<Label> lbl_Title{"lbl_Title"};

    protected:
        void OnUpdatedBlock(const std::string& city) override { lbl_Title->text = city; }
    };
    class RewardBlock final : public UISheetBlock<ObjID> {  // a buff, an item or a package
    public:
        static constexpr const char* OBJECTID = "DataBlock";
        BoundGroup<ItemSlot> slot{"slot"};
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_Desc{"lbl_Desc"}, lbl_Count{"lbl_Count"};

    protected:
        void OnUpdatedBlock(const ObjID& reward) override;
    };
    Bound<UISheet> sheetReward{"sheetReward"};
    Bound<Label> lbl_ResultDesc{"lbl_ResultDesc"};
    Bound<Animator> animator{""};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    bool ConfirmToClose(const Button* pressed) override;

private:
    void ShowAll();
    std::string ResultText() const;
    Routine Appear();
    Routine Leave();

    PARAM m_param;
    RoutineHandle m_leaving;
};

}  // namespace game
