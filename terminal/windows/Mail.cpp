#include <algorithm>

#include "core/Enums.h"
#include "engine/Screen.h"
#include "model/mail/BattleReport.h"
#include "model/mail/MailDetailContainer.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/mail/GUI_MailBoxWindow.h"

namespace game {

// What can be taken where his scouts were, say.
static void NameContents(const GUI_MailBoxWindow& mails, SeenPart& part) {
    const std::string title = OneLine(mails.lbl_sheetRewardTitle->text);
    const auto heading = std::ranges::find(part.rows, Said("In the chosen mail:"), &SeenRow::text);
    if (title.empty() || heading == part.rows.end()) return;
    heading->text = title + ":";
    std::erase(part.texts, title);
}

// A player has a level of his own, too, which the main screen tells.
static void NameHeadquarters(const BattleSideView& side, const BattleLeaderMailData& leader, SeenPart& part) {
    if (leader.objID.Category() != EnumCategory::IsleUser) return;
    const auto name = std::ranges::find(part.texts, TextOf(*side.lbl_Title));
    const auto level = std::find(name, part.texts.end(), Said("Level") + " " + side.lbl_Level->text);
    if (level != part.texts.end()) *level = Said("Headquarters") + " " + side.lbl_Level->text;
}
static void TellFight(const GUI_MailBoxWindow& mails, SeenPart& part) {
    if (const auto detail = mails.Detail()) {
        const BattleReport report(*detail);
        NameHeadquarters(*mails.battle->attacker, report.attackerLeader, part);
        NameHeadquarters(*mails.battle->defender, report.defenderLeader, part);
    }
    std::erase_if(part.texts, [](const std::string& text) {  // neither side has any, mostly
        return text == Filled(Said("Vehicles out of the fight: {1}, left: {2}"), "0/0") ||
               text == Filled(Said("Aircraft out of the fight: {1}, left: {2}"), "0/0");
    });
    const auto isReplay = [&](const Thing& thing) { return thing.object == &mails.btnReplay->object(); };
    if (!mails.HasReplay()) std::erase_if(part.things, isReplay);  // nobody has recorded it
}

extern const std::vector<WindowTeller> kMailWindows = {Reads<GUI_MailBoxWindow>(&NameContents),
                                                       Reads<GUI_MailBoxWindow>(&TellFight)};

}  // namespace game
