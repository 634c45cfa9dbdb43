// Items that help the player for some time, by group: shields, quicker marches and so on.
//     Open<GUI_BuffPopup>({.SelectGroup = static_cast<std::int32_t>(EnumItemBuffGroup::Shield)});
#pragma once
#include "core/Ptr.h"
#include "ui/items/ItemUseRow.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct FieldObjectData;

class GUI_BuffPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t SelectGroup = 0;
        Ptr<const FieldObjectData> fieldObject = {};  // the base on the field map that opened the popup, if any
    };
    struct TabData {
        EnumItemBuffGroup group{};
        std::string_view name;
        std::int64_t beginTime = 0, endTime = 0;  // of the buff that works now
        bool isOfGuild = false;                   // a guild's shield, whose end time isn't shown
        bool operator==(const TabData&) const = default;
    };
    class TabBlock : public UISheetBlock<TabData> {
    public:
        Bound<Label> label_text1{"label_text1"}, label_Time{"groupTime/label_Time"};
        Bound<SceneObject> groupTime{"groupTime"};
        Bound<ProgressBar> prg_Time{"groupTime/prg_Time"};

    protected:
        void OnUpdatedBlock(const TabData& tab) override;
        void OnStateSelected() override { ShowSelected(true); }
        void OnStateUnselected() override { ShowSelected(false); }

    private:
        void ShowSelected(bool isSelected);
    };

    Bound<Label> lblTitle{"lblTitle"};
    // When the day's prices are reset.
    Bound<Label> lblPointResetDesc{"lblPointResetDesc"}, lblPointResetTime{"lblPointResetTime"};
    Bound<UISheet> sheetTabButtons{"sheetTabButtons"}, sheetBuffList{"sheetBuffList"};
    Bound<SceneObject> goLog{"goLog"}, goInfo{"goInfo"}, goDate{"goLog/goDate"};
    Bound<UIButtonEx> btnLog{"goLog/btnLog"};
    Bound<Label> lblLog{"goLog/lblLog"}, lblDate{"goLog/goDate/lblDate"};  // the last shield

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    EnumItemBuffGroup Group() const { return static_cast<EnumItemBuffGroup>(m_param.SelectGroup); }
    void ShowTabs();
    void ShowItems();
    void ShowLastShield();
    void PassTime();
    void AskForNewDay();
    void OnTab(TabData& tab);
    void OnUse(UsableItem& item);
    void OnClickLog();

    PARAM m_param;  // SelectGroup is that of the selected tab
    // The last count that was asked for on a new day, and that day. The server leaves out what was never bought.
    std::pair<EnumResourcePoint, std::chrono::sys_days> m_asked;
};

}  // namespace game
