#include "core/Enums.h"
#include "model/mail/BattleReport.h"
#include "model/mail/MailDetailContainer.h"
#include "terminal/Draft.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/mail/ReportViews.h"

namespace game {

// A mail lists its rewards, or what can be plundered where scouts were. This puts the title right above the list.
static void NameContents(const GUI_MailBoxWindow& mails, PartDraft& part) {
    const std::string title = OneLine(mails.lbl_sheetRewardTitle->text);
    std::string* const heading = part.HeadingOf(*mails.sheetMailRewardList);
    if (title.empty() || !heading) return;
    *heading = title + ":";
    part.Hide(*mails.lbl_sheetRewardTitle);
}

static void TellSide(const BattleSideView& side, PartDraft& part) {
    for (std::size_t i = 1; i < side.losses.size(); ++i) {  // vehicles and aircraft, which most sides don't have
        if (OneLine(side.losses[i].count->text) == "0/0") part.Hide(*side.losses[i].count);
    }
}
static void TellFight(const GUI_MailBoxWindow& mails, PartDraft& part) {
    TellTicks(part);
    TellSide(*mails.battle->attacker, part);
    TellSide(*mails.battle->defender, part);
    if (!mails.HasReplay()) part.Hide(*mails.btnReplay);  // the fight wasn't recorded
}

extern const std::vector<WindowTeller> kMailWindows = {Reads<GUI_MailBoxWindow>(&NameContents),
                                                       Reads<GUI_MailBoxWindow>(&TellFight)};

}  // namespace game
