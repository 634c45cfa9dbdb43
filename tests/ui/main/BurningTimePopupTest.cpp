// Hot times: the popup that lists them, and the bubble that tells of a new one.
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_EVENT_HOT_TIME.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "model/Holdings.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/main/GUI_BurningTimePopup.h"
#include "ui/main/GUI_MainTopMenuBar.h"

namespace game {
namespace {

// The tables are loaded before a test opens its windows. Hot times 10 and 11 name buffs 10 and 12,
// whose rows take their text from CLIENT_BUFF_CONTENT_INFO.
struct HotTimePopups : GameFixture {
    HotTimePopups() {
        LoadSample<CLIENT_BUFF_CONTENT_INFO>(R"(
            [BUFFINFO]
            KIND  BuffEffectID       BuffTarget  Type     Recipient  Textkey
            1     (BaseDamage)       (Soldier)   Passive  Own       ATTACK
            2     (ExistReceiveAll)  -           Passive  Own       ALL)")
            .PostLoad();
        // The 1500 counts ten-thousandths, so it is listed as +15%.
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            10    Passive  Own        (Soldier)   (BaseDamage.0:MUL:1500)
            12    Passive  Own        -           (ExistReceiveAll.0:ADD:1))");
        // TextParam fills the {0} of the name: kind 10 is listed as Hot7.
        LoadSample<COMMON_EVENT_HOT_TIME>(R"(
            [TABLE]
            KIND  Type  lstBuffs            NameTextKey  TextParam
            10    1     (Buff.10)(Buff.12)  Hot{0}       7
            11    2     (Buff.10)           Mine         0)");
        LoadSample<COMMON_MISSION_EVENT_INFO>("[TABLE]\nGroupID  KIND\n23       1").PostLoad();
        LoadSample<COMMON_PASS_SEASON_INFO>("[SEASONINFO]\nSEASON  lstBuffs\n4       (Buff.12)");
    }
    // Joins the sheet's rows as text=value. Four characters keep +15% whole but drop the last
    // digit of a clock, so 09:58 and 09:57 both read 09:5. The empty row after each buff gives =|.
    static std::string Rows(const GUI_BurningTimePopup& popup) {
        std::string rows;
        for (const auto* row : popup.m_Sheet->GetAllItemDatas<GUI_BurningTimePopup::ItemData>()) {
            rows += row->text + "=" + row->value.substr(0, 4) + "|";
        }
        return rows;
    }
};

TEST_F(HotTimePopups, ListWhatRunsAndTellOfWhatBegins) {
    const auto& top = *Open<GUI_MainTopMenuBar>();
    const auto& popup = *Open<GUI_BurningTimePopup>();
    EXPECT_EQ(Rows(popup), "");
    // The schedule counts in seconds, the timed task below in milliseconds. Ten minutes less a
    // moment read 09:5.
    const std::int64_t end = RealTimer::Now().time_since_epoch().count() / 1000 + 600;
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .MissionSchedule = {{.GroupID = 23, .KIND = 10, .Serial = 1, .DataBaseID = 1, .EndTime = end}}});
    step();
    EXPECT_EQ(Rows(popup), "Hot7=09:5|ATTACK=+15%|=|ALL=COMM|=|");
    EXPECT_TRUE(top.m_btnHotTimeBubble->active());

    const std::int64_t now = GameTimer::Now().count();
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {{.TaskUID = 1,
                                                            .GameObjID = ObjID(EnumEventCategory::Event_Hot_Time, 11),
                                                            .BeginTime = now - 1000,
                                                            .EndTime = now + 300'000,
                                                            .Acceleration = 15}}});
    // Season 4 has buff 12 in its table. No message comes with these two calls, so the open popup
    // gets a little over a second to list the season. The test gives it no end time, and it reads
    // 00:0.
    User::SeasonPassHistoryContainer().SetSeason(4);
    User::SeasonPassHistoryContainer().SetBuffState(true);
    pass(1.1);
    EXPECT_EQ(Rows(popup),
              "Hot7=09:5|ATTACK=+15%|=|ALL=COMM|=|Mine=04:5|ATTACK=+15%|=|"
              "COMMON_UI_SEASON_PASS_ELITE_PLUS_TITLE=00:0|ALL=COMM|=|");
    // Kind 11 has five minutes left and kind 10 has ten; the bubble counts down to the nearer end.
    EXPECT_EQ(top.m_LblDropEventTime->text.substr(0, 4), "04:5") << "the first that ends";
    // This goes past the 300 seconds of kind 11, so less than five of kind 10's ten minutes are
    // left.
    pass(301, 10);
    EXPECT_EQ(top.m_LblDropEventTime->text.substr(0, 3), "04:") << "the next one";
    // Together the waits exceed 600 seconds, so both have ended, though no message took either
    // away.
    pass(300, 10);
    EXPECT_EQ(top.m_LblDropEventTime->text, "") << "the server still lists what is over";
}

}  // namespace
}  // namespace game
