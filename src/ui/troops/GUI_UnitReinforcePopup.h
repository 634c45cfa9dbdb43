// Tries to enhance one stat of a unit by a grade.
//     Open<GUI_UnitReinforcePopup>({.unit = unit, .stat = EnumBuffCategory::Defense});
#pragma once
#include "ui/sheets/NeedSheet.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/system/PopupDisplay.h"
#include "ui/troops/Enhancement.h"

namespace game {
namespace proto {
// A declaration is enough here, since the header merely refers to the answer by reference; the
// source file includes the full message.
struct GS_UNIT_STAT_ENHANCE_ACK;
}

// Holds the unit and stat, not the step itself: the Enhancement is rebuilt from them whenever it
// is needed, so a changed grade or cost can't linger in a field.
class GUI_UnitReinforcePopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID unit;
        EnumBuffCategory stat{};  // BaseDamage, CriticalDamage, Defense or MaxLife
    };
    BoundGroup<UnitSlot> unitSlot_currentUnit{"unitSlot_currentUnit"}, unitSlot_nextUnit{"unitSlot_nextUnit"};
    Bound<Label> lbl_targetUnitTitle{"lbl_targetUnitTitle"};
    Bound<Label> lbl_currentEnhanceLevel{"lbl_currentEnhanceLevel"}, lbl_nextEnhanceLevel{"lbl_nextEnhanceLevel"};
    Bound<Label> lbl_unitBuffTitle{"lbl_unitBuffTitle"}, lbl_branchBuffTitle{"lbl_branchBuffTitle"};
    // Two lines for the unit's own figures; the list below has four for the buffs of its group.
    BoundGroups<EnhancementLine> list_unitBuffInfo{"list_unitBuffInfo", 2};
    BoundGroups<EnhancementLine> list_branchBuffInfo{"list_branchBuffInfo", 4};
    Bound<Label> lbl_SuccessProbability{"lbl_SuccessProbability"}, lbl_EnhanceConsumptions{"lbl_EnhanceConsumptions"};
    NeedSheet costs{"sheetEnhanceRequirement"};
    Bound<UIButtonEx> btn_Reinforce{"btn_Reinforce"}, btn_Cancel{"btn_Cancel"}, btn_Help{"btn_Help"};
    Bound<Label> lbl_Reinforce{"btn_Reinforce/lbl_Reinforce"}, lbl_Cancel{"btn_Cancel/lbl_Cancel"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void CheckStep();
    void ShowAll();
    // Takes the step that ShowAll has already built, so that costs, grade and chance on screen
    // come from the same reading.
    void ShowCosts(const Enhancement& step);
    void OnClickReinforce();
    void Enhance();
    void OnAnswered(const proto::GS_UNIT_STAT_ENHANCE_ACK& answer);

    // Read by the drawing, the request and the opening of the result popup, which gets the same
    // unit and stat.
    PARAM m_param;
    std::uint32_t m_grade = 0;  // before the attempt
    bool m_handsOver = false;   // the popup with the result follows
};

}  // namespace game
