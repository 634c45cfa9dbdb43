// How the windows about cities show a siege.
#include "core/time/GameTimer.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Named.h"
#include "model/CheatManager.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SEIZE.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"
#include "ui/field/CityFixture.h"
#include "ui/field/GUI_CityInfomationWindow.h"
#include "ui/field/GUI_CityListWindow.h"
#include "ui/field/GUI_CitySeizeSituationPopup.h"
#include "ui/field/GUI_OccupationSelectPopup.h"

namespace game {
namespace {

struct CityWindows : CityFixture {  // two cities, of which the first has a tower
    CityWindows() {
        // PosIndex is the number of a city's marker on the map: 5 for Roma, 0 for Pisa. Pisa
        // brings no rewards. The tower belongs to Roma and takes Buff 1 for attack and Buff 2 for
        // defence.
        LoadSample<COMMON_SIEGE_INFO>(R"(
            [CONST]
            FIRST_REWARD_LIMIT_COUNT  3
            [TABLE]
            KIND  Grade  NameKey  PosIndex  FirstReward   DailyReward
            1     1      ROMA     5         (Item.1:1)    (Item.2:1)
            2     1      PISA     0         -             -
            [CITYGRADE]
            KIND  NameKey
            1     TOWN
            [TOWER]
            KIND  NameKey  LinkCity    Pos   AttackSkill  DefenceSkill
            1     EAST     (City.1:0)  LEFT  (Buff.1)     (Buff.2))");
    }
};

TEST_F(CityWindows, ListAllOfThemAndChooseByTheMap) {
    Stand(pisa, {}, false);
    Stand(roma, kOther, true);
    auto& window = *Open<GUI_CityListWindow>();
    step();
    EXPECT_EQ(window.sheetCity->ItemCount(), 2);
    EXPECT_EQ(window.lbl_CityName->text, "TOWN ROMA");
    // Stand puts the start 60 before now and the end 60 after, so half of the siege is over. The
    // tolerance covers the time that the test itself takes.
    EXPECT_NEAR(window.siege.bar->value, 0.5, 0.1);
    // Marker 0 is Pisa's, though Roma stands in the first row.
    window.map.btnCitys[0]->click();
    step();
    EXPECT_EQ(window.lbl_CityName->text, "TOWN PISA") << "the marker's number is the city's, not the row's";
    EXPECT_FALSE(window.siege.label->active());

    // Roma now has a named owner and is no longer given as under siege. Pisa stays the chosen
    // city, which the checks on rolling rewards depend on.
    Upsert({.GameObjID = roma,
            .Description = answer::INFO_GAMEOBJECT_DESC_CITY{.SiezeGuildID = kOther, .GuildName = "Bears"}});
    pass(1.5);
    // Returns a reference, as plain auto would copy the block, and looks the row up at each call.
    const auto row = [&](int index) -> auto& {
        return *window.sheetCity->GetSheetBlockHandler<GUI_CityListWindow::Block>(index);
    };
    EXPECT_FALSE(row(0).rolling->moves);
    EXPECT_TRUE(row(1).rolling->moves) << "only what the chosen one brings";
    EXPECT_EQ(row(0).ani_TimeSwitching->state().name, "gui_citylistwindow_timeswitching") << "it has an owner, too";
    EXPECT_EQ(row(1).ani_TimeSwitching->state().name, "gui_citylistwindow_time");
}

TEST_F(CityWindows, TellDevelopersWhenSiegesBegin) {
    Upsert({.GameObjID = roma,
            .Description = answer::INFO_GAMEOBJECT_DESC_CITY{.NextStartRealTime = 4'102'412'400}});  // 2099-12-31 15:00
    // The switch is static and outlives the test, so it goes off again as soon as the window has
    // been opened. The label stays until the rows are refreshed, which is why the text is read
    // before time passes.
    CheatManager::ShowCitySchedule = true;
    const auto& window = *Open<GUI_CityListWindow>();
    CheatManager::ShowCitySchedule = false;
    const Label& day = *window.sheetCity->GetSheetBlockHandler<GUI_CityListWindow::Block>(0)->lbl_CheatDay;
    // Korean time is nine hours ahead of UTC, so 15:00 on the last day of 2099 becomes midnight of
    // the new year.
    EXPECT_EQ(day.text, "KST 01/01(Fri). 00:00");
    pass(1.5);
    EXPECT_FALSE(day.active()) << "players don't see it";
}

TEST_F(CityWindows, TellHowASiegeStandsUntilItEnds) {
    Stand(roma, kOther, true);
    Upsert({.GameObjID = tower, .Description = answer::INFO_GAMEOBJECT_DESC_CITY_TOWER{.CityID = roma}});
    auto& invasion = ServerInvasionManager::Instance();
    // The match is running while its season is only Ready, which is the pause between two rounds.
    invasion.eMatchStatus = EnumServerMatchStatus::Processing;
    invasion.SeasonInfo = {.nRound = 1, .eStatus = EnumServerInvasionStatus::Ready};
    invasion.MatchInfo = {.nHomeServerID = 3, .nAwayServerID = 4};
    // Opened for a tower, the popup must ask about the city that the tower belongs to.
    GUI_CitySeizeSituationPopup::OpenFor(tower);
    const auto popup = Opened<GUI_CitySeizeSituationPopup>();
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ>()->GameObjID()), roma);
    // The guilds arrive with the second place first. The rows go by Rank, so row 0 is Bears with
    // 1500 points.
    Answer(answer::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK{
        .RankInfo = {{.Rank = 2, .GuildID = kMine, .GuildName = "Lions", .Point = 40, .SeizeTower = true},
                     {.Rank = 1, .GuildID = kOther, .GuildName = "Bears", .Point = 1500, .SeizeCity = true}}});
    step();
    EXPECT_TRUE(popup->go_ServerScore->active()) << "also between two rounds of an invasion";
    const auto row = [&](int index) -> auto& {
        return *popup->sheet_JoinGuilds->GetSheetBlockHandler<GUI_CitySeizeSituationPopup::Block>(index);
    };
    EXPECT_EQ(row(0).guild->lbl_Point->text, "[FFB700]1,500");
    // Bears hold the city and Lions only the tower, yet both show the first mark and leave the
    // second off.
    for (const int each : {0, 1}) {
        EXPECT_TRUE(row(each).spr_Seizes[0]->active()) << "a city, or only a tower";
        EXPECT_FALSE(row(each).spr_Seizes[1]->active());
    }
    EXPECT_EQ(popup->myGuild->lbl_Point->text, "40");
    // While the siege lasts, the popup asks again as time passes. The answer that follows lists no
    // guild, so the player's own falls back to 0.
    pass(1);
    EXPECT_TRUE(Asked<proto::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ>());
    Answer(answer::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK{});
    EXPECT_EQ(popup->myGuild->lbl_Point->text, "0") << "his guild has lost all";

    // The siege is over, and the popup closes by itself.
    Stand(roma, kOther, false);
    pass(1.5);
    EXPECT_FALSE(popup->IsOpened());
}

// An empty effect whose name is the AssetName in the table below. It only has to turn up as a
// child of the skill that is in use.
struct CityEffect : Component {};
const Named<CityEffect> s_effect;

TEST_F(CityWindows, LetLeadersChooseWhatATowerDoes) {
    // The two buffs that the tower's row names as its attack and defence skills.
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
        2     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10))");
    // The constant leads to the key FIRE, and that key to the asset CityEffect.
    LoadSample<CLIENT_EFFECT_UI_INFO>(R"(
        [CONST]
        FX_UI_CITY_TOWER_SKILL_ATK  FIRE
        [TABLE]
        EffectKey  AssetName
        FIRE       CityEffect)");
    JoinGuild(50, {Member(7, Rank::R4)});
    Stand(roma, kMine, true);
    const ObjID strange(EnumCategory::CityTower, 99);  // a tower that the tables don't know
    // Both towers are held by the player's guild and already use skill 1, the attack.
    for (const ObjID& each : {tower, strange}) {
        Upsert({.GameObjID = each,
                .Description =
                    answer::INFO_GAMEOBJECT_DESC_CITY_TOWER{.CityID = roma, .SiezeGuildID = kMine, .UseSkillType = 1}});
    }
    // Takes the request and gives back the tower and the skill together, so that one comparison
    // covers both.
    const auto asked = [&] {
        const auto* const choice = Asked<proto::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ>();
        return std::pair(ObjID(choice->GameObjID()), static_cast<EnumCityTowerSkill>(choice->UseSkill()));
    };
    for (const ObjID& each : {tower, strange}) {  // the popup that opens when a tower is taken
        const auto& popup = *Open<GUI_OccupationSelectPopup>({.tower = each});
        tap(*popup.btn_DefenceSkill);
        EXPECT_EQ(asked(), std::pair(each, EnumCityTowerSkill::Defence));
        // The choice closes the popup at once, before any answer from the server.
        EXPECT_FALSE(popup.IsOpened());
    }

    GUI_CityInfomationWindow::OpenFor(tower);
    step();
    const auto window = Opened<GUI_CityInfomationWindow>();
    const auto skill = [&](int index) -> auto& {
        return *window->sheet_TowerSkill->GetSheetBlockHandler<GUI_CityInfomationWindow::TowerSkillBlock>(index);
    };
    // Only the skill in use carries the effect.
    EXPECT_EQ(skill(0).effect.at->children().size(), 1u);
    EXPECT_TRUE(skill(1).effect.at->children().empty());
    // The first tap is on the skill in use and the second on the other one. The request found must
    // be for Defence.
    tap(*skill(0).btn_Use);  // the tower does this already
    tap(*skill(1).btn_Use);
    EXPECT_EQ(asked(), std::pair(tower, EnumCityTowerSkill::Defence));
}

TEST_F(CityWindows, GiveTheDaysRewardOnce) {
    JoinGuild(50, {Member(7, Rank::R1)});
    // The guild's own city at peace, with one siege counted so far, below the limit of 3 in the
    // table.
    Stand(roma, kMine, false);
    GUI_CityInfomationWindow::OpenFor(roma);
    // Opening the window asks the server whether the day's reward can be taken. Until the answer
    // comes, the button stays disabled.
    EXPECT_TRUE(Asked<proto::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ>());
    const auto window = Opened<GUI_CityInfomationWindow>();
    // Steps before it looks the row up, so the sheet has taken in the last change.
    const auto row = [&](int index) -> auto& {
        step();
        return *window->sheet_CityBenefit->GetSheetBlockHandler<GUI_CityInfomationWindow::BenefitBlock>(index);
    };
    EXPECT_EQ(window->sheet_CityBenefit->ItemCount(), 2) << "the next siege still brings one of its own";
    EXPECT_FALSE(row(1).btn_Receive->isEnabled()) << "the server hasn't told of it";
    EXPECT_EQ(row(1).btn_Receive->GetTitleText(), "CITY_REWARD_TEXT");

    Answer(answer::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_ACK{.Infos = {{.CityID = roma, .CanDailyReward = true}}});
    step();
    // Two clicks may send only one request. The refusal then must not bring another.
    row(1).btn_Receive->click();
    row(1).btn_Receive->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ>()->GameObjID()), roma);
    Refuse(ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_ACK, 31006);
    EXPECT_TRUE(HasAskedNothing());

    // Four sieges exceed the limit of 3, so the row for the next siege's reward goes. The day's
    // reward moves from row 1 to row 0.
    Stand(roma, kMine, true, 4);
    step();
    EXPECT_EQ(window->sheet_CityBenefit->ItemCount(), 1) << "the fourth siege is one too many";
    EXPECT_FALSE(row(0).btn_Receive->active()) << "nobody gets it while they fight";

    // No siege is given here, so the missing button now comes from the city's Disabled status and
    // not from the fighting.
    Upsert({.GameObjID = roma,
            .Description = answer::INFO_GAMEOBJECT_DESC_CITY{
                .CityStatus = static_cast<int>(EnumCityStatus::Disabled), .SiezeGuildID = kMine, .SiegeWarCnt = 4}});
    EXPECT_FALSE(row(0).btn_Receive->active());
    EXPECT_TRUE(row(0).itemSlot_Reward->wrapper->SLOT().Layout().goBan->active()) << "a destroyed city brings nothing";
}

}  // namespace
}  // namespace game
