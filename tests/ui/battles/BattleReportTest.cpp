// What the windows of battle and scout reports show.
#include <regex>

#include "data/TextFiles.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "handlers/Receive.h"
#include "net/answer/GS_MAIL.h"
#include "net/answer/INFO_BATTLE.h"
#include "net/answer/INFO_SCOUT.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"
#include "ui/battles/GUI_BattleBuffPopup.h"
#include "ui/battles/GUI_BattleReportDetailPopup.h"
#include "ui/battles/GUI_ScoutInfoPopup.h"

namespace game {
namespace {

// Brings battle and scout reports in as mail answers, opens their windows by mail ID and compares
// the sheets with short texts. The constructor delivers one battle as mail 8, with two attackers
// and one defender, so the tests of that battle only have to open it. The scout test receives its
// own result under the same ID, and the scrolling test uses mails 1 and 2. Rows() turns a sheet
// into one text and tells the rows apart by the type of their data. Taps change what a sheet holds
// or shows, so it is read again after them.
struct BattleReports : TextFiles, MessagePlace {
    static constexpr std::int64_t kMail = 8;
    const ObjID leader{EnumCategory::User, 0, 5}, friendly{EnumCategory::User, 0, 6}, enemy{EnumCategory::User, 0, 7};

    BattleReports() {
        // Kind 3 is the soldier in the battle's squads and kind 1 the one in the scout test, so
        // both have a row.
        LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND Tier\n1 1\n3 3");
        // Guild, castle level and buffs are the same for everyone; ID, name, loss and the number
        // of equal squads vary. With 0 squads the member still gets a row of his own, as Ann and
        // Lee show.
        const auto player = [&](const ObjID& id, const char* name, std::int64_t lost, int squads) {
            answer::INFO_SQUAD squad{.Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 12)}}, .Units = {{}}};
            squad.Units[0] = {.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, 3)),
                              .Count = 120,
                              .Properties = R"({"PreDeadUnit":30,"DeadUnit":10,"InjuryUnit":4})"};
            squad.Units.push_back(squad.Units[0]);  // a structure has no card, so it isn't counted
            squad.Units[1].ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Structure, 3));
            return answer::INFO_BATTLE_MEMBER{
                .MemberID = id,
                .LossBattlePower = lost,
                .UserInfo = answer::INFO_USER{.UserID = 5, .Name = name, .GuildNick = "FOX", .CastleLV = 3},
                .BuffReports = {ObjID(EnumCategory::Buff, 5), ObjID(EnumCategory::Buff, 30)},
                .Squads = std::vector<answer::INFO_SQUAD>(static_cast<std::size_t>(squads), squad)};
        };
        // A leader is shown with the name and level given here, not with those of his member
        // entry: "Kim 20", although the entry says "old name" and castle level 3. Ann leads
        // nobody, so her row comes from her UserInfo: "[FOX]Ann 3".
        const answer::INFO_BATTLE_DESC battle{
            .WinSide = 1,
            .AttackerLeader =
                answer::INFO_BATTLE_LEADER{.GameObjID = leader, .Level = 20, .Name = "Kim", .LossBattlePower = 5},
            .DefenderLeader = answer::INFO_BATTLE_LEADER{.GameObjID = enemy, .Level = 9, .Name = "Lee"},
            .Attacker = {player(leader, "old name", 5, 3), player(friendly, "Ann", 1234567, 0)},
            .Defender = {player(enemy, "Lee", 0, 0)}};
        Receive(answer::GS_MAIL_DETAIL_INFO_ACK{
            .MailDetails = {
                {.MailID = kMail, .Type = static_cast<int>(EnumMail::BattleUser), .Description = ToBytes(battle)}}});
    }
    static std::string Rows(const UISheet& sheet) {  // "Kim 20 -5 | 2 squads"
        std::string rows;
        for (int i = 0; i < sheet.ItemCount(); ++i) {
            if (i) rows += " | ";
            // GetItemData gives null for a row of another type, which is how the rows are told
            // apart. The last branch doesn't ask: a row that is neither a player nor squads has to
            // hold an ObjID.
            if (const auto* const player = sheet.GetItemData<ReportPlayer>(i)) {
                rows += player->name + " " + std::to_string(player->level) + " " + player->power;
            } else if (const auto* const pair = sheet.GetItemData<ReportSquads>(i)) {
                rows += std::to_string(pair->squads.size()) + " squads";
            } else {
                rows += "buff " + std::to_string(sheet.GetItemData<ObjID>(i)->KIND());
            }
        }
        // Takes out [c], [/c], [-] and tags of six hex digits such as [FF0000]. A guild tag like
        // [FOX] stays, because it has three letters.
        return std::regex_replace(rows, std::regex(R"(\[(/?c|-|[0-9A-F]{6})\])"), "");  // without colour codes
    }
};

TEST_F(BattleReports, TellWhoFoughtWithWhatAndWhatItCost) {
    auto& popup = *Open<GUI_BattleReportDetailPopup>({kMail});
    UISheet& sheet = *popup.attacker->sheet;
    // Squads go two to a row, so Kim's three make "2 squads" and "1 squads". Ann has none and gets
    // no such row.
    EXPECT_EQ(Rows(sheet), "Kim 20 -5 | 2 squads | 1 squads | [FOX]Ann 3 -1,234,567");
    EXPECT_EQ(Rows(*popup.defender->sheet), "Lee 9 0");
    EXPECT_TRUE(popup.attacker->go_WinTitle->active());
    EXPECT_FALSE(popup.attacker->go_EmptyNotice->active());
    EXPECT_TRUE(popup.defender->go_LoseTitle->active());
    // Lee has a row, but the notice is on because he brought no squad.
    EXPECT_TRUE(popup.defender->go_EmptyNotice->active());

    // A touch on a squad shows its losses, one squad at a time.
    const auto squad = [&](int row, int place) -> ReportSquadsBlock::Squad& {
        return sheet.GetSheetBlockHandler<ReportSquadsBlock>(row)->squads[static_cast<std::size_t>(place)];
    };
    // Gives one mark per squad of Kim, x where the tooltip is open: "-x-" is the second squad of
    // row 1. Both rows are looked at, since a touch in one has to close the tooltip in the other.
    const auto explained = [&] {
        std::string places;
        // The first element gives the list its type, and the braced ones convert to it.
        for (const auto& [row, place] : {std::pair(1, 0), {1, 1}, {2, 0}}) {
            places += squad(row, place).lbl_tooltip->active() ? "x" : "-";
        }
        return places;
    };
    // DeadUnit 10, then PreDeadUnit 30 in brackets, out of a Count of 120. InjuryUnit 4 isn't part
    // of the text.
    EXPECT_EQ(squad(1, 0).lbl_joinCount->shownText(), "-10(-30)/120");
    // These touches build on each other, so their order matters: one opens a squad, the next opens
    // another and closes the first, the third closes that one by touching it again, and the last
    // starts with none open.
    for (const auto& [row, place, expected] : {std::tuple(1, 1, "-x-"), {2, 0, "--x"}, {2, 0, "---"}, {1, 0, "x--"}}) {
        EXPECT_TRUE(tap(*squad(row, place).btn_joinCount));
        step();
        EXPECT_EQ(explained(), expected);
    }
}

TEST_F(BattleReports, ListBuffsBelowEachPlayerUntilHeIsFolded) {
    EXPECT_TRUE(tap(*Open<GUI_BattleReportDetailPopup>({kMail})->btn_buffInfo));
    step();
    UISheet& sheet = *Opened<GUI_BattleBuffPopup>()->attacker->sheet;
    // This window leaves the squads out and puts the two BuffReports below each player.
    EXPECT_EQ(Rows(sheet), "Kim 20 -5 | buff 5 | buff 30 | [FOX]Ann 3 -1,234,567 | buff 5 | buff 30");
    EXPECT_TRUE(tap(*sheet.GetSheetBlockHandler<ReportPlayerBlock>(0)));
    step();
    // Folding takes Kim's buffs out of the sheet, so the rows after him move up: Ann goes from
    // index 3 to 1.
    EXPECT_EQ(Rows(sheet), "Kim 20 -5 | [FOX]Ann 3 -1,234,567 | buff 5 | buff 30");
}

TEST_F(BattleReports, TellWhatAScoutSaw) {
    // A name that is a text key gets translated: "FORT" comes out as "The fort", while "Ann" has
    // no text here and stays as it is.
    LoadTexts("FORT\tThe fort\n");
    const auto player = [](int id, const char* name) {
        return answer::INFO_SCOUT_MEMBER_DATA{
            .GameObjID = ObjID(EnumCategory::User, 0, id),
            .Name = name,
            .BattlePower = 1000,
            .Buff = {ObjID(EnumCategory::Buff, 5)},
            .Squads = {
                {.UnitData = {{.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, 1)),
                               .Count = 5}}}}};
    };
    const answer::INFO_SCOUT_RESULT_DATA seen{
        .Result = answer::INFO_SCOUT_RESULT_TROOP_DATA{.ScoutTarget = player(5, "FORT"),
                                                       .SupportMember = {player(6, "Ann")}}};
    Receive(answer::GS_MAIL_DETAIL_INFO_ACK{
        .MailDetails = {
            {.MailID = kMail, .Type = static_cast<int>(EnumMail::ScoutUser), .Description = ToBytes(seen)}}});
    auto& popup = *Open<GUI_ScoutInfoPopup>({kMail});
    // The target comes before his supporters. The level is 0 because the sample gives none, and
    // the power has no minus, as it isn't a loss.
    EXPECT_EQ(Rows(*popup.sheet), "The fort 0 1,000 | 1 squads | Ann 0 1,000 | 1 squads");
    EXPECT_TRUE(tap(*popup.sheet->GetSheetBlockHandler<ReportPlayerBlock>(0)));
    // Read without a step in between, so folding has to change the sheet at once.
    EXPECT_EQ(Rows(*popup.sheet), "The fort 0 1,000 | Ann 0 1,000 | 1 squads");
    EXPECT_TRUE(tap(*popup.btnBuffInfo));
    step();
    // The target's buff is listed although his squads were folded in the window before: the fold
    // isn't carried over.
    EXPECT_EQ(Rows(*Opened<GUI_ScoutReportBuffPopup>()->sheet), "The fort 0 1,000 | buff 5 | Ann 0 1,000 | buff 5");
}

TEST_F(BattleReports, BeginAtTheTopAlsoAfterALongOne) {
    // Thirty of these on each side are meant to make the sheets longer than their view, so that
    // there is something to scroll.
    const answer::INFO_BATTLE_MEMBER fighter{.UserInfo = answer::INFO_USER{}};
    const answer::INFO_BATTLE_DESC battle{.AttackerLeader = answer::INFO_BATTLE_LEADER{},
                                          .DefenderLeader = answer::INFO_BATTLE_LEADER{},
                                          .Attacker = std::vector(30, fighter),
                                          .Defender = std::vector(30, fighter)};
    const answer::INFO_SCOUT_MEMBER_DATA found{.GameObjID = enemy};
    const answer::INFO_SCOUT_RESULT_DATA seen{
        .Result = answer::INFO_SCOUT_RESULT_TROOP_DATA{.ScoutTarget = found, .SupportMember = std::vector(30, found)}};
    Receive(answer::GS_MAIL_DETAIL_INFO_ACK{
        .MailDetails = {{.MailID = 1, .Type = static_cast<int>(EnumMail::BattleUser), .Description = ToBytes(battle)},
                        {.MailID = 2, .Type = static_cast<int>(EnumMail::ScoutUser), .Description = ToBytes(seen)}}});
    // Scrolls the sheets to their end, closes the window, opens the same report again and expects
    // them at 0, the top. Both arguments are functions because the second window has to be opened,
    // and its sheets asked for, anew.
    const auto expectTop = [](const auto& open, const auto& sheets) {
        auto& popup = *open();
        for (UISheet* const sheet : sheets(popup)) {
            sheet->SetViewPosition(0, 1);
            // Makes sure that the sheet really moved. If it couldn't scroll, the check for 0 below
            // would prove nothing.
            EXPECT_FLOAT_EQ(sheet->GetViewPositionVertical(), 1);
        }
        popup.Close();
        for (UISheet* const sheet : sheets(*open())) EXPECT_FLOAT_EQ(sheet->GetViewPositionVertical(), 0);
    };
    expectTop([] { return Open<GUI_BattleReportDetailPopup>({1}); },
              [](auto& popup) {
                  return std::vector{popup.attacker->sheet.get(), popup.defender->sheet.get()};
              });
    expectTop([] { return Open<GUI_ScoutInfoPopup>({2}); }, [](auto& popup) { return std::vector{popup.sheet.get()}; });
}

}  // namespace
}  // namespace game
