// The skins that the player shows to others, and the way to those that the player lacks.
#include "core/EnumNames.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_CDR_BUFF_INFO.h"
#include "data/tables/CLIENT_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "engine/Renderer.h"
#include "events/ClientEvents.h"
#include "model/Holdings.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/heroes/CustomizingContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_CUSTOMIZING.h"
#include "net/proto/INFO_CUSTOMIZING.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/player/CustomizingSource.h"
#include "ui/player/GUI_CustomizingWindow.h"
#include "ui/system/HistoryManager.h"
#include "world/graphics/GraphicSetting.h"

namespace game {
namespace {

using Window = GUI_CustomizingWindow;
using enum EnumCustomizingType;

// Every test starts with these tables in place and kind 4 owned and worn before a window is
// opened. Tests then add what they need, with Own for the holdings and with server messages for
// the rest.
struct CustomizingWindow : GameFixture {  // the player owns and wears the fourth of five base skins
    CustomizingWindow() {
        // TALK and BASE share the sort number 2, so that a tie has to be settled. NAMES is
        // invisible and gets no tab. BUFFS has another UI_Type and leads to the view of the buffs
        // instead of the list of skins.
        LoadSample<CLIENT_CUSTOMIZING_INFO>(R"(
            [TAB]
            CustomizingType  UI_Type  Tab_TitleText  Tab_Visible  Tab_SortNum
            SkinBuff         2        BUFFS          true         9
            TalkBoxSkin      1        TALK           true         2
            NameSkin         1        NAMES          false        1
            IsleSkin         1        BASE           true         2)");
        // JUNK is invisible and BOX belongs to another type, so neither may turn up among the base
        // skins. SNOW and SHIP differ in Link: one can be sought in the inventory, the other
        // nowhere. Only CASTLE brings a buff. PLAIN is the default, which is why the tests can put
        // it on without owning it.
        LoadSample<COMMON_CUSTOMIZING_INFO>(R"(
            [TABLE]
            KIND  Name   CustomizingType  Visible  Link       PassiveBuff
            1     PLAIN  IsleSkin         true     None       -
            2     SNOW   IsleSkin         true     Inventory  -
            3     JUNK   IsleSkin         false    None       -
            4     CASTLE IsleSkin         true     Inventory  (Buff.1)
            5     SHIP   IsleSkin         true     None       -
            7     BOX    TalkBoxSkin      true     None       -
            [CONST]
            DEFAULT_ISLE_SKIN_KIND  1)");
        // Both buffs act on the same effect, so that a sum with one too many is noticed: 1000 is
        // shown as 10, 3000 as 30.
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:1000)
            2     Passive  Own        (Building)  (TimeUpgrade.101:MUL:3000))");
        Own({.KIND = 4});
        Wear(4);
    }
    // Puts a record into the holdings as if the server had sent it. The bytes stay in a local
    // because the record is read from them until Upsert returns. Without an EndTime the skin is
    // his for good.
    static void Own(const answer::INFO_CUSTOMIZING& skin) {
        const auto record = ToBytes(skin);
        User::CustomizingContainer().Upsert(*static_cast<const proto::INFO_CUSTOMIZING*>(Root(record)));
    }
    // Goes through the server's message rather than the model, so that what is worn changes by the
    // same path as in play.
    static void Wear(int kind) {
        Receive(answer::GS_COMMANDER_SKIN_SELECT_ACK{
            .CommanderSkin = {{.SkinType = static_cast<std::int16_t>(IsleSkin), .KIND = kind}}});
    }
    // Reads the data of the sheet and not its cells, so rows that are scrolled out of view are
    // listed too. Each kind is followed by a space, the last one as well, as in "4* 1 2 5 ".
    static std::string Shown(Window& window) {  // * for the chosen one
        std::string all;
        for (const auto* const skin : window.skins->m_sheetCustomizing->GetAllItemDatas<Window::Skin>()) {
            all += std::to_string(skin->kind) + (skin->isChosen ? "* " : " ");
        }
        return all;
    }
    // The row must be in view, as only then it has an object to tap. The step afterwards lets the
    // window react before the test reads it.
    static void Tap(Window& window, int row) {
        EXPECT_TRUE(tap(*window.skins->m_sheetCustomizing->FindBlockGameObjectAt(row)));
        step();
    }
};

// The worn skin stands on top, then what he has, then what he lacks: 4 is worn, 1 is everybody's,
// 2 and 5 are missing, and 3 is invisible.
TEST_F(CustomizingWindow, PutsOnWhatHeOwns) {
    Window& window = *Open<Window>();
    const auto tabs = window.m_sheetMenu->GetAllItemDatas<Window::TabRow>();
    ASSERT_EQ(tabs.size(), 3u);
    // The table names TALK before BASE, so the order of its rows doesn't settle the tie.
    EXPECT_EQ(tabs[0]->title, "BASE") << "of one number the first type comes first";
    EXPECT_EQ(Shown(window), "4* 1 2 5 ");
    // The chosen skin is the worn one, so there is nothing to confirm.
    EXPECT_FALSE(window.skins->m_btnConfirm->isEnabled());

    // Row 1 of "4* 1 2 5 " is kind 1, the default.
    Tap(window, 1);
    EXPECT_EQ(window.skins->m_lblCustomizingName->text, "PLAIN");
    window.skins->m_btnConfirm->click();
    window.skins->m_btnConfirm->click();  // before the answer
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_COMMANDER_SKIN_SELECT_REQ), 1) << "what everybody has, too";
    // Only the answer changes what he wears. Kind 1 then moves to the top, and 4 falls behind it
    // as merely owned.
    Answer(answer::GS_COMMANDER_SKIN_SELECT_ACK{
        .CommanderSkin = {{.SkinType = static_cast<std::int16_t>(IsleSkin), .KIND = 1}}});
    step();
    EXPECT_EQ(Shown(window), "1* 4 2 5 ");
    EXPECT_FALSE(window.skins->m_btnConfirm->isEnabled());
}

// With 40 skins the list is longer than its view. The window opens at the chosen skin, and when
// that one jumps to the first row, the view has to follow it.
TEST_F(CustomizingWindow, GoesWithASkinThatMovesToTheTop) {
    std::string table = "[TABLE]\nKIND CustomizingType Visible";
    for (int kind = 1; kind <= 40; ++kind) table += "\n" + std::to_string(kind) + " IsleSkin true";
    LoadSample<COMMON_CUSTOMIZING_INFO>(table);
    // He owns them all, so 40 can rise only by being worn.
    for (int kind = 1; kind <= 40; ++kind) Own({.KIND = kind});
    Window& window = *Open<Window>({.CustomizingType = IsleSkin, .KIND = 40});
    UISheet& list = *window.skins->m_sheetCustomizing;
    // A row out of view has no object, so null tells that the list has scrolled down to kind 40.
    EXPECT_FALSE(list.FindBlockGameObjectAt(0)) << "far down";
    Receive(answer::GS_COMMANDER_SKIN_SELECT_ACK{
        .CommanderSkin = {{.SkinType = static_cast<std::int16_t>(IsleSkin), .KIND = 40}}});
    step();
    // First the order of the data, then the view: a list that is sorted anew but not scrolled
    // would pass here and fail at the next line.
    ASSERT_EQ(list.GetItemData<Window::Skin>(0)->kind, 40);
    EXPECT_TRUE(list.FindBlockGameObjectAt(0)) << "he sees what he has put on";
}

// The window changes a shader value that the whole scene shares, so it has to put it back when it
// closes, or the territory would be drawn wrongly afterwards.
TEST_F(CustomizingWindow, ShowsItsModelsAsTheFieldDoes) {
    StageManager::ChangeStage(StageType::StageTerritory);
    pass(1, 0.1);
    GraphicSetting::RefreshStageSetting();
    // Lets a moment pass before it reads, so that each call sees the value after the change of
    // stage or window has taken effect.
    const auto isAtHome = [] {
        pass(0.1);
        return globalShaderValues["_G_InTerritory"] == ShaderValues::mapped_type(1.0f);
    };
    EXPECT_TRUE(isAtHome());
    const Ref window = Open<Window>();
    EXPECT_FALSE(isAtHome());
    window->Close();
    EXPECT_TRUE(isAtHome());
}

// A link that leads nowhere leaves the window open with a toast. One that leads somewhere closes
// it, and the way back must open it again with the same skin chosen.
TEST_F(CustomizingWindow, LeadsToWhatHeLacksAndBack) {
    Open<Window>({.CustomizingType = IsleSkin, .KIND = 5})->skins->m_btnHowToGet->click();
    EXPECT_EQ(Toast(), "E_SPECIAL_EVENT_NONE");
    EXPECT_TRUE(scene->IsDisplayOpened<Window>());
    // Row 2 is kind 2, whose link is the inventory.
    Tap(*Opened<Window>(), 2);
    Opened<Window>()->skins->m_btnHowToGet->click();
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<Window>());
    Opened<GUI_InventoryWindow>()->OnGoBackFromTitleMenu();
    step();
    // The star is on 2, which he had chosen, while 4 keeps the top because he still wears it.
    EXPECT_EQ(Shown(*Opened<Window>()), "4 1 2* 5 ");
}

TEST_F(CustomizingWindow, MarksWhatIsNewUntilHeLooksAtIt) {
    // The mark names kind 2 and its type, so the tab of that type can show it as well as the skin.
    const ObjID mark(EnumNewMark::Customizing, 2, static_cast<int>(IsleSkin));
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.NewMarks = {{.NewMarkID = mark, .Value = 1}}});
    Window& window = *Open<Window>();
    EXPECT_TRUE(window.m_sheetMenu->GetItemData<Window::TabRow>(0)->isNew);
    // Opening the window chooses the worn skin 4, and thus doesn't count as a look at 2.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_USER_NEWMARK_DELETE_REQ), 0);
    Tap(window, 2);
    // The second tap comes while the first request is still unanswered and must not send another.
    Tap(window, 2);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_USER_NEWMARK_DELETE_REQ), 1);
    // The mark goes with the answer, not with the tap.
    Answer(answer::GS_USER_NEWMARK_DELETE_ACK{.NewMarkID = {mark}});
    step();
    EXPECT_FALSE(window.m_sheetMenu->GetItemData<Window::TabRow>(0)->isNew);
}

// Runs through the links and checks for each the window it leads to, the toast that refuses it, or
// neither.
TEST_F(CustomizingWindow, KnowsWhereThingsAreToBeHad) {
    using enum EnumCustomizingLink;
    struct Case {
        EnumCustomizingLink link;
        // An empty window means that none is looked for, an empty refusal that no toast may
        // appear. Emoticon_Buy has both empty.
        const char *window, *refusal;
    };
    const Case cases[] = {
        {EnumCustomizingLink::None, "", "E_SPECIAL_EVENT_NONE"},
        {Ranking, "", "BASE_BUILDING_WORKSHOP_SALES_GUIDE_02"},
        {Shop, "", "SHOP_RECONNECT_MESSAGE2(-3)"},  // its goods aren't known yet
        {Rank, "GUI_CommanderWindow", ""},
        {Event, "", "E_SPECIAL_EVENT_NONE"},
        {Inventory, "GUI_InventoryWindow", ""},
        {HarborEvent, "", "E_SPECIAL_EVENT_NONE"},
        {Emoticon_Buy, "", ""},
        {GuildFestival, "", "E_SPECIAL_EVENT_NONE"},
        {NewbiePass, "", "E_SPECIAL_EVENT_NONE"},
        {SeasonPass, "", "COMMON_UI_SEASON_END_1"},
        {Honor, "GUI_CommanderHonorMainPopup", ""},
        {Skin_GlobalPVP, "", "E_SPECIAL_EVENT_NONE"},
        {ExchangeEvent, "", "E_SPECIAL_EVENT_NONE"},
        {TotalWar, "", "E_SPECIAL_EVENT_NONE"},
        {ServerInvasion, "", "E_SPECIAL_EVENT_NONE"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(EnumText(c.link));
        gen::COMMON_CUSTOMIZING_INFO_TABLE thing;
        thing.Link = c.link;
        // The function hands the opening over as a call, so its user can decide when it happens.
        // Here it is made at once.
        GotoCustomizingSource(thing, [](const OpenSource& open) { open(); });
        EXPECT_EQ(Toast(), c.refusal);
        if (*c.window) EXPECT_TRUE(LedTo(c.window));
        // Windows and toasts left over from one link would be taken for the result of the next.
        scene->CloseAllWindowExceptMainScreenWindows();
        ToastMessage::RemoveAll();
        pass(5);
    }
}

TEST_F(CustomizingWindow, LocksASkinWhoseTimeIsOver) {
    constexpr std::int64_t kNow = 1'700'000'000'000;
    RealTimer::Instance().Set(kNow);
    // The times are in milliseconds: the skin ends two seconds after kNow, and the clock is later
    // set to three.
    Own({.KIND = 2, .EndTime = kNow + 2'000});
    Window& window = *Open<Window>({.CustomizingType = IsleSkin, .KIND = 2});
    const auto isLocked = [&] {
        // The row is looked up on each call, since a skin whose time is over may move to another
        // place in the list.
        const int row = window.skins->m_sheetCustomizing->FindItemIndexByData<Window::Skin>(
            [](const Window::Skin& skin) { return skin.kind == 2; });
        return window.skins->m_sheetCustomizing->GetSheetBlockHandler<Window::SkinBlock>(row)->m_sprLock->active();
    };
    EXPECT_FALSE(isLocked());
    RealTimer::Instance().Set(kNow + 3'000);
    // No message tells of the end. The open window has to notice it by itself within this time.
    pass(0.6);
    EXPECT_TRUE(isLocked());
}

TEST_F(CustomizingWindow, SumsUpWhatItBrings) {
    // Only the first row may give a line: the second is kept out of this window, and no skin
    // brings the effect of the third.
    LoadSample<CLIENT_CDR_BUFF_INFO>(R"(
        [TABLE]
        Kind  NameKey   BuffTarget  BuffEffectID       Recipient  TargetOperator  UseCustomizingUI
        1     BUILDING  (Building)  (TimeUpgrade.101)  Own        MUL             true
        2     HIDDEN    (Building)  (TimeUpgrade.101)  Own        MUL             false
        3     NOTHING   (Building)  (BaseDamage)       Own        MUL             true)");
    const ObjID other(EnumCategory::Buff, 2);
    // Buff 2 comes from another contributor. If it were counted, the line would show 40 instead of
    // 10.
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, {&other, 1});
    Window& window = *Open<Window>({.CustomizingType = SkinBuff});
    EXPECT_FALSE(window.skins.object().active());
    const auto lines = window.buffs->m_sheetBuff->GetAllItemDatas<Window::BuffLine>();
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0]->name, "BUILDING");
    EXPECT_NE(lines[0]->value.find("10"), std::string::npos) << "without his honor's 30: " << lines[0]->value;
    // Switches from the sums to the list by skin, where CASTLE is the first row and has no end.
    window.buffs->m_btnSwitchList->click();
    step();
    const auto* const own = window.buffs->m_sheetBuffBySkin->GetSheetBlockHandler<Window::SkinBuffBlock>(0);
    ASSERT_TRUE(own);
    EXPECT_EQ(own->lblName->text + " " + own->lblPeriod->text, "CASTLE COMMON_UI_CUSTOMIZING_UNLIMITED");
}

}  // namespace
}  // namespace game
