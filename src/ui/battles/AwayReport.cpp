#include "ui/battles/AwayReport.h"

#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "ui/base/ReportManager.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScene.h"

namespace game {

static Routine OpenNext() {
    co_await nextFrame();  // the next report may use the same popup, which is still closing
    ReportManager::Next_Open_Report();
}
void AwayReportPopup::OnClosed(bool forced) {
    if (forced) return;  // the game has closed it, and the player may not have read it
    Forget();
    GuiScene()->run(OpenNext());
}

void ShowOutcome(Label& label, std::string_view textKey, bool isGood) {
    label.text = Util::Text(textKey);
    label.color = Util::MakeRGBAToColor(isGood ? 0xffb700ff : 0xd7433eff);
}
void LostUnit::Show(const ObjID& lost) {
    unitSlot->Show(lost, {.onlyPortrait = true});
    ShowText(lblDamage, lost.Value1() < 1 ? "" : "-" + Util::MakeAmountString(lost.Value1()));
}

}  // namespace game
