/*
 * Checks the developers' tools: how they are opened, what their commands do and what each window
 * shows or sends. Chat lines and the cheat popup lead to DebugTools, which acts on a command in
 * the client, sends it to the server as a system chat message, or does both. The tests work the
 * real windows, then look at the requests that were asked for and give the server's answers
 * themselves. Many tools keep their settings in static fields, so the fixture and several tests
 * put these back at the end.
 */
#include "app/StagePerformanceTest.h"
#include "core/InputBlock.h"
#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Log.h"
#include "events/ClientEvents.h"
#include "model/CheatManager.h"
#include "model/chat/ChatUIHelper.h"
#include "model/player/AdHistoryContainer.h"
#include "net/answer/GS_DEVELOP.h"
#include "net/answer/GS_FIELD.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_DEVELOP.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_LOG.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/debug/DebugTools.h"
#include "ui/debug/GUIFPS.h"
#include "ui/debug/GUI_DebugCheatPopup.h"
#include "ui/debug/GUI_DebugConsole.h"
#include "ui/debug/GUI_DebugFieldSearchPopup.h"
#include "ui/debug/GUI_DebugFrameTrackWindow.h"
#include "ui/debug/GUI_DebugPopup.h"
#include "ui/debug/GUI_DebugTestBotPopup.h"
#include "ui/debug/GUI_SeamlessZoomPopup.h"
#include "ui/debug/GUI_StatusPopup.h"
#include "world/battle/BattleManager.h"
#include "world/field/SeamlessManager.h"

namespace game {
namespace {

std::string Text(proto::Bytes utf16) {  // for plain letters with a zero at the end
    std::string text;
    // Takes the low byte of each two-byte unit and stops before the last unit, the closing zero.
    // For "Hi" the six bytes give i = 0 and 2, and at 4 the condition 4 + 2 < 6 ends the loop. An
    // empty message gives an empty text.
    for (std::size_t i = 0; i + 2 < utf16.size(); i += 2) text += static_cast<char>(utf16[i]);
    return text;
}

struct DebugTool : GameFixture {
    DebugTool() { DebugWindow::isTestBuild = true; }
    // The order matters: chat commands are refused unless the build is a test build, so both
    // windows have to be switched off before the flag is cleared. Switching them off also keeps
    // them from opening at the next start, in the tests that follow.
    ~DebugTool() override {
        DebugTools::HearChat("/DebugOff");
        DebugTools::HearChat("/StatusOff");
        DebugWindow::isTestBuild = false;
        CheatManager::IsOnOffTouched = false;
    }
};

// In a live build every way in has to fail: the chat command, opening a window directly and the
// opening at the start.
TEST_F(DebugTool, StaysShutInALiveBuild) {
    DebugWindow::isTestBuild = false;
    EXPECT_FALSE(DebugTools::HearChat("/DebugOn"));
    EXPECT_FALSE(Open<GUI_DebugPopup>());
    EXPECT_FALSE(Open<GUI_StatusPopup>());
    DebugTools::OpenAtStart();
    EXPECT_FALSE(Opened<GUI_DebugPopup>());
    // The live build comes first, while nothing is open. The second round shows that the same
    // windows do open in a test build, so the first result is not due to a wrong window name. It
    // also leaves the flag on, as the fixture's destructor needs it.
    for (const bool isTestBuild : {false, true}) {
        DebugWindow::isTestBuild = isTestBuild;
        for (const DebugWindowEntry& tool : DebugWindowEntries()) {
            SCOPED_TRACE(tool.window);
            scene->OpenDisplay(tool.window);
            EXPECT_EQ(scene->IsDisplayOpened(tool.window), isTestBuild);
        }
    }
}

// A command has to be complete, but upper and lower case don't matter: "/Debug" is refused and
// "/debugON" works. The chat reports such a line as sent although nothing goes to the server.
// Closing a window by hand doesn't switch it off, so it returns at the next start; "/DebugOff"
// does.
TEST_F(DebugTool, OpensByTheChatAndAtTheNextStart) {
    EXPECT_FALSE(DebugTools::HearChat("/Debug"));
    for (const char* line : {"/debugON", "/StatusOn"}) {
        EXPECT_TRUE(ChatUIHelper::Instance().SendChat(line, ChatUIHelper::Emoticons::Allowed));
    }
    EXPECT_TRUE(HasAskedNothing());
    ASSERT_TRUE(Opened<GUI_DebugPopup>());
    ASSERT_TRUE(Opened<GUI_StatusPopup>());
    scene->CloseDisplay<GUI_StatusPopup>();
    scene->CloseDisplay<GUI_DebugPopup>();
    DebugTools::OpenAtStart();
    EXPECT_TRUE(Opened<GUI_DebugPopup>());
    EXPECT_TRUE(Opened<GUI_StatusPopup>());
    EXPECT_TRUE(DebugTools::HearChat("/DebugOff"));
    pass(1);
    EXPECT_FALSE(Opened<GUI_DebugPopup>());
}

// An empty second value means that the line must not reach the server. "/adtutocool" needs a
// number: "soon" is dropped, while 30 is kept in the client and sent as well. A line with two
// commands is sent whole, as one message.
TEST_F(DebugTool, CommandsActHereOrGoToTheServer) {
    const struct {
        std::string_view line, sent;
    } kLines[] = {
        {"/GOLD 1000", "/GOLD 1000"},
        {"/touched 0 1", ""},
        {"/supmonster", ""},
        {"/adtutocool soon", ""},
        {"/adtutocool 30", "/adtutocool 30"},
        {"/adcool 1 /gflagon", "/adcool 1 /gflagon"},
        {"", ""},
    };
    for (const auto& [line, sent] : kLines) {
        SCOPED_TRACE(line);
        DebugTools::Run(line);
        if (sent.empty()) {
            EXPECT_TRUE(HasAskedNothing());
        } else {
            const auto* const chat = Asked<proto::GS_CHAT_SERVER_SET_REQ>();
            ASSERT_TRUE(chat);
            EXPECT_EQ(Text(chat->Message()), sent);
            EXPECT_EQ(chat->ChatType(), static_cast<int>(EnumChatType::Chat_SYSTEM));
        }
    }
    // What the lines above have left in the client, checked after the loop because it comes from
    // different lines.
    EXPECT_TRUE(CheatManager::IsOnOffTouched);
    EXPECT_TRUE(User::AdHistoryContainer().bIsRemoveCooltime);
    EXPECT_EQ(User::AdHistoryContainer().nSpecialRewardIntervalTime, 30);
}

// A click has to change both the text and the mark of an entry, and a second click has to bring
// the old state back. This also leaves the switches as they were for later tests.
TEST_F(DebugTool, EntriesShowTheirStateAndChangeIt) {
    auto& menu = *Open<GUI_DebugPopup>({.strCommand = "/GNATIONAL 7", .bShowMenu = true});
    EXPECT_EQ(*menu.iptGmCommand->value, "/GNATIONAL 7");
    EXPECT_TRUE(menu.goPannelMenu->active());
    step();
    EXPECT_EQ(menu.sheetList_DebugPopup->ItemCount(), 27);
    constexpr int kTutorials = 0, kMissions = 8;
    for (const int entry : {kTutorials, kMissions}) {
        // The row is looked up anew at each use instead of being kept, since a frame passes after
        // every click and the sheet may fill its rows again.
        const auto row = [&] { return menu.sheetList_DebugPopup->GetSheetBlockHandler<GUI_DebugPopup::Block>(entry); };
        ASSERT_TRUE(row());
        const std::string before = row()->lbl_menu->text;
        // The mark is active when the entry is off, so its state is compared with a text ending in
        // "OFF".
        const bool wasOff = row()->spr_menu->object().activeSelf();
        EXPECT_EQ(wasOff, before.ends_with("OFF"));
        row()->btn_menu->click();
        step();
        EXPECT_NE(row()->lbl_menu->text, before);
        EXPECT_NE(row()->spr_menu->object().activeSelf(), wasOff);
        row()->btn_menu->click();
        step();
        EXPECT_EQ(row()->lbl_menu->text, before);
    }
    EXPECT_TRUE(CheatManager::AllowTutorials);
}

// The status window may tell that there is a key, but shows four stars in its place.
TEST_F(DebugTool, StatusTellsOfAKeyButNeverTheKey) {
    LocalData::AuthEncryptKey = "secret-key";
    auto& status = *Open<GUI_StatusPopup>();
    pass(0.5);
    const std::string info = status.lbl_ext_info->text;
    EXPECT_NE(info.find("AuthKey: ****\n"), info.npos) << info;
    EXPECT_EQ(info.find("secret"), info.npos);
    EXPECT_NE(info.find("NetState: Open\n"), info.npos) << info;
    EXPECT_TRUE(status.lbl_fps->text.starts_with("FPS:"));
    // The key is a static field and would otherwise stay set for the next test.
    LocalData::AuthEncryptKey = "";
}

// Without timings from the device the frame time comes from the clock, 1000 / 60 = 16.7 ms, and
// the line for the GPU stays empty. With them the GPU times of 15 and 25 ms average 20 ms, which
// is 50 frames a second.
TEST_F(DebugTool, FrameTimesComeFromThePhoneOrTheClock) {
    auto& window = *Open<GUI_DebugFrameTrackWindow>();
    pass(0.5);  // 60 frames a second
    EXPECT_EQ(window.lbl_CPUframe->text, "CPU: 60 fps (16.7 ms)");
    EXPECT_EQ(window.lbl_GPUframe->text, "");
    GUI_DebugFrameTrackWindow::latestTimings = [](int) {
        return std::vector<GUI_DebugFrameTrackWindow::FrameTiming>{{1, 15}, {2, 25}};
    };
    pass(0.5);
    // The source of timings is static, so it is taken out as soon as the window has used it.
    GUI_DebugFrameTrackWindow::latestTimings = {};
    EXPECT_EQ(window.lbl_CPUframe->text, "CPU: 120 fps (8.3 ms)");
    EXPECT_EQ(window.lbl_GPUframe->text, "GPU: 50 fps (20.0 ms)");
}

// The menu and its panel replace each other: choosing the first row hides the menu, and closing
// the panel shows it again.
TEST_F(DebugTool, CheatMenuLeadsToItsPanelAndBack) {
    auto& cheats = *Open<GUI_DebugCheatPopup>();
    step();
    auto* const row = cheats.sheet_Menu->GetSheetBlockHandler<GUI_DebugCheatPopup::Block>(0);
    ASSERT_TRUE(row);
    row->btn->click();
    EXPECT_FALSE(cheats.go_Menu->active());
    EXPECT_TRUE(cheats.go_Battle.object().active());
    // With empty inputs the click must not start a replay, which is seen from the host's ID
    // staying 0.
    cheats.go_Battle->btn_Replay->click();  // no numbers are entered
    EXPECT_EQ(BattleManager::Info().ReplayHostUserID, 0);
    for (const auto& input :
         {cheats.go_Battle->input_UserID, cheats.go_Battle->input_ReplayID, cheats.go_Battle->input_ReplayQDTID}) {
        input->value = "12";
    }
    pass(1);
    cheats.go_Battle->btn_Replay->click();
    EXPECT_EQ(BattleManager::Info().ReplayHostUserID, 12);
    cheats.go_Battle->btn_Close->click();
    EXPECT_TRUE(cheats.go_Menu->active());
}

// Opening the popup already asks for the list of bots. An order needs both a text and a chosen
// row, so the first click on the send button asks for nothing although the text is filled in.
TEST_F(DebugTool, BotsGetTheirOrdersOnceOneIsChosen) {
    auto& popup = *Open<GUI_DebugTestBotPopup>();
    EXPECT_TRUE(Asked<proto::GS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_REQ>());
    answer::GS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_ACK bots;
    for (const std::uint64_t user : {7, 8}) {
        bots.IsleUsers.push_back({.GameObjID = ObjID(EnumCategory::IsleUser, 1, user), .PosX = 3, .PosY = 4});
    }
    Answer(bots);
    step();
    popup.inputProperties->value = "march";
    popup.btnSend->click();
    EXPECT_TRUE(HasAskedNothing());
    // The second row, so the order has to carry user 8 and not simply the first bot of the answer.
    auto* const row = popup.sheetUser->GetSheetBlockHandler<GUI_DebugTestBotPopup::Block>(1);
    ASSERT_TRUE(row);
    EXPECT_NE(row->lblText->text.find("x:3 y:4"), std::string::npos);
    EXPECT_TRUE(tap(*row));
    EXPECT_TRUE(row->goSelect->active());
    popup.btnSend->click();
    const auto* const order = Asked<proto::GS_DEVELOP_GM_BOT_SEQUENCE_SET_REQ>();
    EXPECT_EQ(order->UserID(), 8);
    EXPECT_EQ(Text(order->Properties()), "march");
}

TEST_F(DebugTool, FrameCounterMeasuresAlsoWhileTheGameIsPaused) {
    FPSCounter::SetEnable(true);
    setTimeScale(0);
    // A step of 1/32 second has an exact binary value, so no rounding builds up and the result is
    // exactly 32.00. The time scale is 0 meanwhile, so the counter has to use real time.
    pass(2.5, 1.0 / 32);
    setTimeScale(1);
    ASSERT_TRUE(FPSCounter::counter);
    EXPECT_EQ(FPSCounter::counter->GetFPSString(), "32.00 fps");
    FPSCounter::SetEnable(false);
    step();
    // Switching off hides the text but keeps the counter, which is why it can still be reached
    // here.
    EXPECT_FALSE(FPSCounter::counter->m_FPSText->object().active());
}

// While the console is open it holds a block on the game's input, and closing it has to give that
// block back.
TEST_F(DebugTool, ConsoleFollowsTheLogAndHoldsTheGameBack) {
    auto& console = *Open<GUI_DebugConsole>();
    engine::log("one more line");
    // The list takes in new log lines as time passes and not within the call to log.
    pass(1);
    const auto lines = console.sheetLog->GetAllItemDatas<GUI_DebugConsole::ItemData>();
    ASSERT_FALSE(lines.empty());
    EXPECT_EQ(lines.back()->line, "one more line");
    EXPECT_TRUE(Util::IsBlockedInput());
    EXPECT_TRUE(tap(*console.btnClose));
    EXPECT_FALSE(Util::IsBlockedInput());
}

// Each of the two parts of the test sends its figures. Both answers are errors here, and the stage
// still has to go on, return to the territory and release the input that it blocks.
TEST_F(DebugTool, PerformanceTestEndsAlsoWhenTheServerRefusesItsFigures) {
    StageManager::ChangeStage<StagePerformanceTest>();
    // Inside this loop the name step means the part of the test and hides the function that runs a
    // frame.
    for (const int step : {0, 1}) {
        pass(1);
        const auto* const figures = Asked<proto::GS_LOG_PROFILE_REQ>();
        // An ASSERT, because the figures are read right below and a part that sent none would
        // leave a null pointer.
        ASSERT_TRUE(figures);
        EXPECT_EQ(figures->ProfilePos(), step);
        Refuse(ePACKET_ID::GS_LOG_PROFILE_ACK, 1);
    }
    EXPECT_TRUE(Util::IsBlockedInput());
    pass(32);
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageTerritory));
    EXPECT_FALSE(Util::IsBlockedInput());
}

// Typed values have no effect until they are applied, so the speed at zoom 60 is 1 before the
// click and 3 after it. The limit of 60.5 lies between the two zooms that are asked for, and 61
// keeps the speed of 1.
TEST_F(DebugTool, ZoomIsTunedOnceItIsApplied) {
    auto& popup = *Open<GUI_SeamlessZoomPopup>();
    constexpr int kLimit = 0, kSpeed = 4, kCityScale = 20;
    popup.ipt_Values[kLimit]->value = "60.5";
    popup.ipt_Values[kSpeed]->value = "3";
    popup.ipt_Values[kCityScale]->value = "2";
    const ObjID city(EnumCategory::City, 1);
    EXPECT_EQ(SeamlessManager::GetZoomSpeedData(60), 1);
    popup.btn_Apply->click();
    EXPECT_EQ(SeamlessManager::GetZoomSpeedData(60), 3);
    EXPECT_EQ(SeamlessManager::GetZoomSpeedData(61), 1);
    EXPECT_EQ(SeamlessManager::GetScale(city, 50), 1);  // at this zoom the city is a model, not an icon
    // At this zoom the scale is halfway between 1 and the 2 that was entered.
    EXPECT_EQ(SeamlessManager::GetScale(city, 85), 1.5f);
    popup.Close();
    // Applying writes into tables shared by the whole program, so the speeds and scales are set
    // back by hand.
    SeamlessManager::ZoomSpeeds = {};
    SeamlessManager::Scale_Data()[3].Scales.fill(1);
}

// Follows a search from choosing its target to a second, wider one. The left list shows what was
// found; the other one also gives the outcome for each candidate.
TEST_F(DebugTool, FieldSearchListsWhatWasFoundAndWhatWasNot) {
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Level\n1 1 10\n2 2 11\n3 2 12");
    const auto texts = [](const UISheet& sheet) {
        std::vector<std::string> all;
        for (const auto* row : sheet.GetAllItemDatas<GUI_DebugFieldSearchPopup::ItemData>()) all.push_back(row->Text);
        return all;
    };
    const auto wait = [](double seconds) {  // waits longer each time, since a ping's answer sets the clock back
        pass(seconds);
        GameTimer::Instance().Update();
    };
    auto& popup = *Open<GUI_DebugFieldSearchPopup>();
    EXPECT_EQ(texts(*popup.sheetSelectTarget).size(), 1u);
    popup.btnNewSearch->click();
    EXPECT_TRUE(HasAskedNothing());  // there is nothing to search for yet
    // The wait gives the search its pause back, since an attempt that comes too soon asks for
    // nothing.
    wait(1);
    // Two of the three monsters in the table have type 2, so the list holds the entry for none and
    // then levels 11 and 12. Index 2 is therefore level 12, which is kind 3.
    popup.sheetSelectCategory->SelectItemAt(GUI_DebugFieldSearchPopup::ELITE);
    EXPECT_EQ(texts(*popup.sheetSelectTarget), (std::vector<std::string>{"없음", "LV:11", "LV:12"}));
    popup.sheetSelectTarget->SelectItemAt(2);
    popup.btnIncludeAlly->click();
    popup.btnNewSearch->click();
    const auto* asked = Asked<proto::GS_FIELD_DEBUG_SEARCH_REQ>();
    ASSERT_TRUE(asked);
    EXPECT_EQ(asked->Category(), static_cast<int>(EnumCategory::Monster));
    EXPECT_EQ(asked->Kind(), 3);
    EXPECT_TRUE(asked->IncludeAlly() && asked->IsNewSearch());

    answer::GS_FIELD_DEBUG_SEARCH_ACK found{.Layer = 2, .PosX = 0, .PosY = 0, .IsNewSearch = true};
    // The targets come unordered so that the sorting shows: the rows have to read 10, 20, 30. The
    // one at 30 carries a reason for failing, and the 0 of the others stands for success.
    for (const int x : {30, 10, 20}) {
        const ObjID id(EnumCategory::Monster, 3, static_cast<std::uint64_t>(x));
        found.SearchTarget.push_back({.GameObjID = id, .PosX = x});
        found.SearchDebugTarget.push_back({.GameObjID = id, .PosX = x, .FailedReason = x == 30 ? 105 : 0});
    }
    Answer(found);
    popup.btnNewSearch->click();
    EXPECT_TRUE(HasAskedNothing());  // too soon after the first search
    const auto isAt = [](const std::string& text, int x) { return text.find(*Format("({0},0)", x)) != text.npos; };
    auto rows = texts(*popup.sheetResult01);
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_TRUE(isAt(rows[0], 10) && isAt(rows[1], 20) && isAt(rows[2], 30));
    rows = texts(*popup.sheetResult02);
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_TRUE(rows[0].ends_with("검색성공"));
    EXPECT_TRUE(isAt(rows[2], 30));
    EXPECT_NE(rows[2].find("잠금영역 내부"), std::string::npos);

    // Long enough for the next search to be accepted, after the click above was ignored.
    wait(3);
    popup.btnSearchAgain->click();
    asked = Asked<proto::GS_FIELD_DEBUG_SEARCH_REQ>();
    ASSERT_TRUE(asked);
    EXPECT_FALSE(asked->IsNewSearch());
    // Searching again goes one layer beyond the last answer: it reported layer 2, so 3 is asked
    // for.
    EXPECT_EQ(asked->Layer(), 3u);
    // The answer brings no new targets. The first row, 10, leaves the list, so 20 now leads the
    // two that remain.
    Answer(answer::GS_FIELD_DEBUG_SEARCH_ACK{.Layer = 3});
    rows = texts(*popup.sheetResult01);
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_TRUE(isAt(rows[0], 20));
    EXPECT_EQ(texts(*popup.sheetResult02).size(), 3u);  // still the results of the last new search
}

}  // namespace
}  // namespace game
