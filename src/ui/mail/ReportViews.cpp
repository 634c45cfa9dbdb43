/*
 * Fills the parts of the mail box that show battles, scouting and marches without a target. A
 * mail's kind, from MailKindOf, decides what may be shown, while the detail object is parsed into
 * a report on the spot in each call and not kept. BattleReportView hands the two sides to
 * BattleSideView, which remembers whether its side is known; ToggleDead relies on that, so Show
 * has to come first. ReportTargetView uses the same widgets for scouts and for missing targets.
 * PlaceOf and ScoutMessage work without any view.
 */
#include "ui/mail/ReportViews.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "model/mail/MailDetailContainer.h"
#include "model/mail/MailObj.h"
#include "model/mail/OtherReports.h"
#include "model/mail/ScoutReport.h"
#include "ui/controls/Portraits.h"
#include "ui/mail/MailKinds.h"

namespace game {

static std::string InFull(std::int64_t amount) {
    return Util::MakeAmountString(amount, {.fullset = true});
}

// Battles

namespace {
struct Fate {  // what became of a side's units of one category
    int fallen = 0, dead = 0, alive = 0;
};
}  // namespace
// Adds up the units of all squads of all members. A category's place in kCategories is its place
// in the result, and Show uses that index for losses and kDead too, so the three orders must
// agree. Units of other categories are skipped, and a side without members gives zeros.
static std::array<Fate, 3> FatesOf(const std::vector<BattleUserMailData>& members) {
    static constexpr EnumCategory kCategories[] = {EnumCategory::Soldier, EnumCategory::Vehicle,
                                                   EnumCategory::Aircraft};
    std::array<Fate, 3> fates;
    for (const BattleUserMailData& member : members) {
        for (const BattleSquadMailData& squad : member.squadList) {
            for (const BattleUnitMailData& unit : squad.unitList) {
                const auto at = std::ranges::find(kCategories, unit.category) - std::begin(kCategories);
                if (at == std::ssize(kCategories)) continue;
                Fate& fate = fates[static_cast<std::size_t>(at)];
                fate.fallen += unit.preDeadCount;
                fate.dead += unit.deadCount;
                fate.alive += unit.alliveCount;
            }
        }
    }
    return fates;
}

void BattleSideView::Show(const BattleLeaderMailData& leader, const std::vector<BattleUserMailData>& members,
                          Known known) {
    // Kept for later calls of ShowDead, where it chooses between the numbers of the dead and
    // go_Failedroot.
    m_isKnown = known != Known::Nobody;
    // A new report starts with both closed, whatever the last one had left open.
    ShowDead(false);
    Util::SetMailPortraitRound(spr_Icon, customPortrait, leader.objID, leader.imageID);
    Util::SetCommanderRankUI(wrapper_Rank, leader.CommanderRank);
    lbl_Title->text = Util::GetTextGuildName(leader.guildNick, Util::Text(leader.name));
    lbl_Level->text = std::to_string(leader.level);
    lbl_Pos->text = Util::TextFormat("MAIL_UI_POSITION", leader.posX, leader.posY);

    std::int64_t lostPower = 0, wounded = 0;
    for (const BattleUserMailData& member : members) {
        lostPower += member.lossPower;
        // A squad can come without a hero, so heroData is checked before its state is read.
        wounded += std::ranges::count_if(member.squadList, [](const BattleSquadMailData& squad) {
            return squad.heroData && squad.heroData->HeroState == EnumHeroState::Wounded;
        });
    }
    lbl_Power->text = lostPower < 1 ? "0" : Util::MakeLabelColorBBCodeText("-" + InFull(lostPower), FONT_COLOR::RED_1);
    lbl_HeroCnt->text = wounded < 1 ? "0" : "-" + std::to_string(wounded);
    const auto fates = FatesOf(members);
    for (std::size_t i = 0; i < fates.size(); ++i) {
        static constexpr std::string_view kDead[] = {"COMMON_TOOLTIP_BATTLE_REPORT_1", "COMMON_TOOLTIP_BATTLE_REPORT_2",
                                                     "COMMON_TOOLTIP_BATTLE_REPORT_3"};
        // With 50 fallen, 20 dead and 100 alive, AllWithDead shows "20/100" and a bar at 0.8, the
        // other modes "50/100" and 0.5. The tooltip text below gives the dead in either case.
        const int lost = known == Known::AllWithDead ? fates[i].dead : fates[i].fallen, alive = fates[i].alive;
        // The bar stops at 0 when the losses exceed the alive count, and an alive count of 0 gives
        // an empty bar instead of a division by zero.
        losses[i].left->value =
            alive > 0 ? std::max(0.0f, 1 - static_cast<float>(lost) / static_cast<float>(alive)) : 0;
        losses[i].count->text = std::to_string(lost) + "/" + std::to_string(alive);
        losses[i].dead->text = Util::TextFormat(kDead[i], InFull(fates[i].dead));
    }
    // For an unknown side, the numbers written above are replaced by "?" and full bars. Name,
    // level, rank and position stay as the leader's data gives them.
    if (m_isKnown) return;
    lbl_Power->text = lbl_HeroCnt->text = "?";
    for (const Losses& each : losses) {
        each.left->value = 1;
        each.count->text = "?";
    }
}
// At most one of the two is visible: the dead of a known side, or the explanation for an unknown
// one.
void BattleSideView::ShowDead(bool shown) const {
    for (const Losses& each : losses) each.dead->object().setActive(shown && m_isKnown);
    go_Failedroot->setActive(shown && !m_isKnown);
}
// The first category stands for all three, since ShowDead switches them together. Checking
// go_Failedroot as well lets a second touch close the explanation too.
bool BattleSideView::ShowsDead() const {
    return go_Failedroot->active() || losses[0].dead->object().active();
}

void BattleReportView::Show(const MailObj& mail, const MailDetailObj& detail) const {
    using Known = BattleSideView::Known;
    const BattleReport report(detail);
    // A lost report counts as a defeat whatever WinFlag says, and its defender is shown as
    // unknown, while the attacker's numbers remain visible.
    const bool isLost = MailKindOf(mail.MailType).bar == MailBar::LostReport;
    go_battleWinnerInfo->setActive(!isLost && report.WinFlag());
    go_battleLoserInfo->setActive(isLost || !report.WinFlag());
    attacker->Show(report.attackerLeader, report.attackerMembers, Known::All);
    // Applies to BattleResource alone, not to the other types that share its row in the table of
    // kinds.
    const Known defence = detail.MailType == EnumMail::BattleResource ? Known::AllWithDead : Known::All;
    defender->Show(report.defenderLeader, report.defenderMembers, isLost ? Known::Nobody : defence);
}
void BattleReportView::ToggleDead(bool ofAttacker) const {
    const BattleSideView &side = ofAttacker ? *attacker : *defender, &other = ofAttacker ? *defender : *attacker;
    // The other side is closed first, so touching one side and then the other swaps them, and
    // touching the same side twice closes it.
    other.ShowDead(false);
    side.ShowDead(!side.ShowsDead());
}

// Scouting, and marches that didn't find their target

void ReportTargetView::ShowScout(const MailObj& mail, const MailDetailObj& detail) const {
    // False for a failed scout and for ScoutedByUser, whose kinds have no bar; the group with the
    // numbers is then hidden.
    const bool sawTarget = MailKindOf(mail.MailType).bar == MailBar::Scout;
    go_scoutTargetInfo->setActive(sawTarget);
    // Generic because the two reports use different types with the same field names. The name
    // comes separately: a scouting player's is used as it is, a target's goes through Util::Text
    // first.
    const auto show = [&](const auto& player, const std::string& name) {
        lbl_TargetName->text =
            player.guildName.empty() ? Util::MakeTextNameTagOnly(name) : Util::GetTextGuildName(player.guildNick, name);
        lbl_TargetLV->text = std::to_string(player.level);
        Util::SetCommanderRankUI(wrapper_Rank, player.CommanderRank);
    };
    // Here the widgets describe the player who sent the scout, not a target, and the numbers below
    // aren't filled.
    if (mail.MailType == EnumMail::ScoutedByUser) {
        const ScoutedByUser scout(detail);
        show(scout, scout.userName);
        lbl_TargetPos->text = Util::GetTextPosition(scout.posX, scout.posY);
        return Util::SetPortraitRound(spr_TargetIcon, customPortrait, scout.imageID);
    }
    const ScoutReport report(detail);
    show(report.target, Util::Text(report.target.name));
    lbl_TargetPos->text = Util::GetTextPosition(report.posX, report.posY);
    const std::uint64_t imageID = report.target.imageID;
    // The target's object ID goes into the portrait only if the scout saw the target; otherwise
    // the image ID alone decides.
    sawTarget ? Util::SetMailPortraitRound(spr_TargetIcon, customPortrait, report.target.GameObjID, imageID)
              : Util::SetPortraitRound(spr_TargetIcon, customPortrait, imageID);
    // Filled after a failed scout too, but invisible then, since these labels lie inside
    // go_scoutTargetInfo.
    lbl_BattlePower->text = InFull(report.GetTotalPower());
    lbl_Heroes->text = std::to_string(report.GetHeroCount());
    const auto [soldiers, vehicles, aircraft] = report.GetUnitCount();
    lbl_Units[0]->text = std::to_string(soldiers);
    lbl_Units[1]->text = std::to_string(vehicles);
    lbl_Units[2]->text = std::to_string(aircraft);
}
void ReportTargetView::ShowInvalid(const MailDetailObj& detail) const {
    const InvalidTarget target(detail);
    // ShowScout may have left the numbers visible in this same view.
    go_scoutTargetInfo->setActive(false);
    Util::SetCommanderRankUI(wrapper_Rank, 0);
    Util::SetMailPortraitRound(spr_TargetIcon, customPortrait, target.targetID, target.imageID);
    // Without existFlag, name, level and position all become "?", though the portrait is still set
    // from the IDs in the report.
    lbl_TargetName->text = target.existFlag ? Util::GetTextGuildName(target.guildNick, target.name) : "?";
    lbl_TargetLV->text = target.existFlag ? std::to_string(target.LV) : "?";
    lbl_TargetPos->text = target.existFlag ? Util::TextFormat("MAIL_UI_POSITION", target.posX, target.posY)
                                           : Util::TextFormat("MAIL_UI_POSITION", "?", "?");
}

std::optional<FieldCell> PlaceOf(const MailObj& mail, const MailDetailObj& detail, bool ofAttacker) {
    const auto cell = [](const auto& at) { return FieldCell{at.posX, at.posY}.Clipped(); };
    switch (MailKindOf(mail.MailType).view) {
        case MailView::Battle: {
            const BattleReport report(detail);
            // One side without members is enough to give no place, even when the other side's
            // place is wanted.
            if (report.attackerMembers.empty() || report.defenderMembers.empty()) return {};
            return cell(ofAttacker ? report.attackerLeader : report.defenderLeader);
        }
        case MailView::Scout:
            if (mail.MailType == EnumMail::ScoutedByUser) return cell(ScoutedByUser(detail));
            return cell(ScoutReport(detail));
        case MailView::Invalid: {
            const InvalidTarget target(detail);
            // The same flag makes ShowInvalid write "?", so a place is returned just when the view
            // shows coordinates.
            return target.existFlag ? std::optional(cell(target)) : std::nullopt;
        }
        default:
            return {};
    }
}
std::string ScoutMessage(const MailObj& mail, const MailDetailObj& detail) {
    const bool sawTarget = MailKindOf(mail.MailType).bar == MailBar::Scout;  // the report then shows numbers instead
    // An empty text leaves the room to the numbers; a failed scout falls back to the mail's own
    // contents.
    if (mail.MailType != EnumMail::ScoutedByUser) return sawTarget ? "" : mail.GetContents();
    const ScoutedByUser scout(detail);
    // Any other scout type gets the general text. All three texts receive the level first and the
    // name second.
    const std::string_view text = scout.ScoutType == EnumScoutType::ResourceUser ? "MAIL_UI_CONTENTS_06"
                                  : scout.ScoutType == EnumScoutType::OutPost    ? "MAIL_UI_CONTENTS_07"
                                                                                 : "MAIL_UI_CONTENTS_04";
    return Util::TextFormat(text, scout.level, Util::MakeTextNameTagOnly(scout.userName));
}

}  // namespace game
