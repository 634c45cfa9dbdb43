/*
 * Turns battle and scout mails into rows for one sheet and draws those rows. PlayerOf, SquadsOf
 * and InPairs bring both kinds of mail into the same structs, with numbers already formatted, so
 * the blocks needn't know where a row came from. ShowReport then hands the mixed list to the
 * sheet, with a key for each type of row. Blocks may be filled again with other rows, so each
 * update also hides or clears what its new row lacks.
 */
#include "ui/battles/ReportRows.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/loading/QdtManager.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_BUFF_REPORT_INFO.h"
#include "model/mail/BattleReport.h"
#include "model/mail/ScoutReport.h"
#include "ui/controls/Portraits.h"

namespace game {

static std::string Lost(std::int64_t amount) {
    return amount < 1 ? "0" : "-" + Util::WholeAmount(amount);
}
// Relies on Lost writing exactly "0" for no loss; with any other text for it, a zero would turn
// red.
static std::string InRed(const std::string& text) {
    return text == "0" ? text : Util::MakeLabelColorBBCodeText(text, FONT_COLOR::RED_1);
}

// Players

ReportPlayer PlayerOf(const BattleUserMailData& member, const BattleLeaderMailData& leader) {
    // The leader is also among the members. For that entry the leader's own data is used, whose
    // name goes through Util::Text, unlike the names of other members.
    if (member.objID != leader.objID) {
        return {member.objID,         Util::GetTextGuildName(member.guildNick, member.userName),
                member.castleLevel,   member.imageID,
                member.CommanderRank, InRed(Lost(member.lossPower))};
    }
    return {leader.objID,         Util::GetTextGuildName(leader.guildNick, Util::Text(leader.name)),
            leader.level,         leader.imageID,
            leader.CommanderRank, InRed(Lost(leader.lossBattlePower))};
}

ReportPlayer PlayerOf(const ScoutMemberMailData& member) {
    constexpr std::uint64_t kPlayedByNobody = 1;  // the user kind of monsters
    const ObjID& id = member.GameObjID;
    const bool isMonster = id.Category() == EnumCategory::User && id.KIND() == kPlayedByNobody;
    // Monsters come under a user's id. Theirs is rebuilt as a monster's id with the member's kind,
    // so that the portrait can be found by it, and keeps the database id, which still tells apart
    // monsters of one kind.
    return {isMonster ? ObjID(EnumCategory::Monster, member.kind, id.DatabaseID()) : id,
            Util::GetTextGuildName(member.guildNick, member.name),
            member.level,
            member.imageID,
            member.CommanderRank,
            Util::WholeAmount(member.battlePower)};
}

void ReportPlayerBlock::OnUpdatedBlock(const ReportPlayer& player) {
    Util::SetMailPortraitRound(spr_userIcon, customPortrait_userIcon, player.id, player.imageID);
    Util::SetCommanderRankUI(wrapper_Rank, player.rank);
    Util::SetLevelUI(lbl_userLevel, spr_userLevelBG, player.level,
                     player.isRed ? Util::LevelPlate::Red : Util::LevelPlate::Normal);
    lbl_userTitle->text = player.name;
    lbl_power->text = player.power;
    // Compared with both values, not negated: a row whose isFolded is unset shows neither sign.
    Show(go_Folded, player.isFolded == true);
    Show(go_Unfolded, player.isFolded == false);
}

// Squads

static bool HasCard(const ObjID& unit) {
    // Other categories, and units missing from the loaded tables, get no card.
    const EnumCategory kind = unit.Category();
    const bool isUsual =
        kind == EnumCategory::Soldier || kind == EnumCategory::Vehicle || kind == EnumCategory::Aircraft;
    return isUsual && QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
}
static ReportSquad SquadOf(const BattleSquadMailData& squad) {
    ReportSquad shown;
    if (const auto& hero = squad.heroData) {
        // Other states of the hero are masked out, so the report mentions just these two.
        constexpr std::uint64_t kTold =
            EnumHeroUseStateFlag::HeroState_Wounded | EnumHeroUseStateFlag::HeroState_Imprisoned;
        shown.hero =
            ShownHero(static_cast<std::int64_t>(hero->kind), hero->level, {hero->AwakenLevel, hero->AwakenPiece});
        shown.heroState = Util::MakeHeroUseState(hero->HeroState, kTold);
    }
    BattleUnitMailData sum;
    for (const BattleUnitMailData& unit : squad.unitList) {
        const ObjID id(unit.category, unit.kind);
        // Skipped before the sums, so that the totals cover exactly the units with cards.
        if (!HasCard(id)) continue;
        shown.units.push_back({id, unit.alliveCount, unit.enhanceValue});
        sum.alliveCount += unit.alliveCount;
        sum.preDeadCount += unit.preDeadCount;
        sum.deadCount += unit.deadCount;
        sum.slightCount += unit.slightCount;
        sum.injuryCount += unit.injuryCount;
    }
    // 30 dead, 5 dead before and 120 alive give "-30(-5)/120", with the first number in red.
    shown.count =
        *Format("{0}({1})/{2}", InRed(Lost(sum.deadCount)), Lost(sum.preDeadCount), Util::WholeAmount(sum.alliveCount));
    int line = 0;
    // The order is bound to the text keys, which end in 0 to 3: moving a count here would put it
    // under another's label. The line break goes before each line but the first.
    for (const std::int32_t count : {sum.preDeadCount, sum.deadCount, sum.slightCount, sum.injuryCount}) {
        shown.losses += (line ? "\n" : "") + Util::TextFormat("COMMON_TOOLTIP_BATTLE_DETAIL_" + std::to_string(line),
                                                              Util::WholeAmount(count));
        ++line;
    }
    return shown;
}
std::vector<ReportSquad> SquadsOf(const BattleUserMailData& member) {
    std::vector<ReportSquad> squads;
    for (const BattleSquadMailData& squad : member.squadList) squads.push_back(SquadOf(squad));
    return squads;
}
std::vector<ReportSquad> SquadsOf(const ScoutMemberMailData& member) {
    std::vector<ReportSquad> squads;
    for (const ScoutSquadMailData& squad : member.squadList) {
        ReportSquad& shown = squads.emplace_back();
        // 0 means a squad without a hero. The texts for count and losses aren't set for scouted
        // squads, which also keeps their tooltip closed in ShowSquad.
        if (squad.HeroContentID != 0) {
            shown.hero = ShownHero(static_cast<std::int64_t>(ObjID::GetKIND(squad.HeroContentID)), squad.HeroLevel,
                                   {squad.HeroAwakenLevel, squad.HeroAwakenPiece});
        }
        for (const ScoutUnitMailData& unit : squad.list_unit) {
            if (HasCard(ObjID(unit.contentID))) shown.units.push_back({ObjID(unit.contentID), unit.count, 0});
        }
    }
    return squads;
}
std::vector<ReportSquads> InPairs(std::vector<ReportSquad> squads) {
    std::vector<ReportSquads> pairs;
    for (ReportSquad& squad : squads) {
        // Starts a new row when the last is full: with two to a row, five squads give rows of two,
        // two and one. A row is created only when a squad is about to enter it, so none is empty,
        // and ShowReport relies on that for its key. No squads give no rows.
        if (pairs.empty() || pairs.back().squads.size() == ReportSquadsBlock::kSquads) pairs.emplace_back();
        pairs.back().squads.push_back(std::move(squad));
    }
    return pairs;
}

void ReportSquadsBlock::OnInitialized() {
    // The index sent with a click is the number that OnUpdatedBlock compares with explained, so
    // whoever handles the click can store it there unchanged.
    for (int i = 0; i < kSquads; ++i) NotifyOnClick(squads[static_cast<std::size_t>(i)].btn_joinCount, i);
}
static void ShowSquad(ReportSquadsBlock::Squad& place, const ReportSquad& squad, bool isExplained) {
    Show(&place.hero.object(), squad.hero.has_value());
    if (squad.hero) place.hero->Show(*squad.hero, {.use = squad.heroState});
    // Goes over the cards, not the units: spare cards are hidden, and units beyond the last card
    // aren't shown.
    for (std::size_t i = 0; i < place.units.size(); ++i) {
        if (i >= squad.units.size()) {
            place.units[i].Hide();
            continue;
        }
        const ReportSquad::Unit& unit = squad.units[i];
        place.units[i].Show(unit.id, {.count = unit.count, .enhanced = unit.enhanced});
    }
    place.lbl_joinCount->text = squad.count;
    place.lbl_tooltip->text = squad.losses;
    Show(place.lbl_tooltip, isExplained && !squad.losses.empty());
}
void ReportSquadsBlock::OnUpdatedBlock(const ReportSquads& item) {
    for (std::size_t i = 0; i < squads.size(); ++i) {
        // The last row may be short. Its spare places are hidden, and the size is checked again
        // below before the squad is read.
        squads.objectAt(i).setActive(i < item.squads.size());
        if (i < item.squads.size()) ShowSquad(squads[i], item.squads[i], item.explained == static_cast<int>(i));
    }
}

// Buffs

void ReportBuffBlock::OnUpdatedBlock(const ObjID& buff) {
    const auto* const row = COMMON_BUFF_REPORT_INFO::Instance().GetTABLE(buff.KIND());
    // Cleared before the row is checked, or an unknown buff would keep the texts of the one shown
    // here before.
    lbl_contents->text = lbl_value->text = "";
    if (!row) return;
    const bool isFactor = buff.GetOperator() == EnumBuffOperator::DIS;
    lbl_contents->text =
        Util::BuffTitleString(row->BuffContentID.ContentID(), row->BuffTarget.ContentID(), EnumBuffType::Passive,
                              row->Recipient, isFactor ? Util::BuffTitle::OfFactor : Util::BuffTitle::Usual);
    // The value is written by way of the content id in the report's row, the same one that chose
    // the title, so the two fit together.
    lbl_value->text = Util::BuffValueToString(buff.ModContentID(row->BuffContentID.ContentID()));
}

void ShowReport(UISheet& sheet, std::vector<ReportRow> rows) {
    const Overloaded key{[](const ReportPlayer& player) { return player.id; },
                         [](const ReportSquads& row) {
                             // A row of squads has no id of its own, so the kind of its first hero
                             // serves as its key, or 0 without a hero. The row must hold at least
                             // one squad.
                             const auto& hero = row.squads.front().hero;
                             return hero ? hero->kind : 0;
                         },
                         [](const ObjID& buff) { return buff; }};
    sheet.ShowItems<ReportPlayerBlock, ReportSquadsBlock, ReportBuffBlock>(std::move(rows), key);
}

}  // namespace game
