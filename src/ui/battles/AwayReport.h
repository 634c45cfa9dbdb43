// The base of the popups that tell what happened while the player was away. They open one after the other
// (base/ReportManager.h). When the player closes a popup, its report is discarded.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class AwayReportPopup : public PopupDisplay {
protected:
    virtual void Forget() const = 0;  // tells the server that the player has read the report
    void OnClosed(bool forced) override;
};

void ShowOutcome(Label& label, std::string_view textKey, bool isGood);

struct LostUnit {  // how many units of one kind a shot has cost
    BoundGroup<UnitSlot> unitSlot{"unitSlot"};
    Bound<Label> lblDamage{"lblDamage"};
    void Show(const ObjID& lost);  // the count is in Value1
};

}  // namespace game
