// What happened to the player's things while he was away: popups that follow one another (base/ReportManager.h). What
// one has told is over once it closes.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class AwayReportPopup : public PopupDisplay {
protected:
    virtual void Forget() const = 0;  // tells the server that he has read it
    void OnClosed(bool forced) override;
};

void ShowOutcome(Label& label, std::string_view textKey, bool isGood);

struct LostUnit {  // how many of a kind a shot has cost
    BoundGroup<UnitSlot> unitSlot{"unitSlot"};
    Bound<Label> lblDamage{"lblDamage"};
    void Show(const ObjID& lost);  // in Value1
};

}  // namespace game
