// The bars with the places of builders and researchers, and with what the player has on the field map.
#include "data/tables/CLIENT_MONSTER_HUNTING_DIALOGUE.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/Holdings.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/events/PresentConditionManager.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/player/UserBaseData.h"
#include "model/troops/SquadContainer.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "net/proto/GS_USER.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/main/GUI_MainSquadStatusMenuBar.h"
#include "ui/main/GUI_MainTimedTaskMenuBar.h"

namespace game {
namespace {

// Feeds made-up tables and server messages into the game's shared model, then opens one of two
// bars and checks the places it shows, their texts and the requests it sends. SlotBars sets the
// tables, the clock and the player; WorkBar and SquadBar add a helper that turns the places of
// their bar into a short string, one letter a place. The model outlives a bar, so a test that
// opens a bar again first undoes or answers what it does not want carried over. Bars follow the
// model as frames pass, which is why messages are followed by step() or pass() before anything is
// read.
constexpr std::int64_t kHour = 3'600'000;

struct SlotBars : GameFixture {
    SlotBars() {
        // The expected strings rest on these numbers. Builders have 1 place of at most 3, giving
        // "fLL"; the laboratory has 1; squads have 3 of at most 4, giving "eeeL". Raising a
        // capacity here changes nearly every expectation below.
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            DEFAULT_CAPACITY_TASK_BUILDING  1
            CAPACITY_TASK_BUILDING_MAX      3
            DEFAULT_CAPACITY_TASK_LAB       1
            OPERATION_BOARD_OPEN_LEVEL      5
            DEFAULT_CAPACITY_TASK_TROOP     3
            CAPACITY_TASK_TROOP_MAX         4
            OUTPOST_DEFAULT_COUNT           1
            OUTPOST_SLOT_MAX_COUNT          1
            FIELD_SQUAD_UI_SPEECH_BUBBLE_BATTLE_START_TIME  5)");
        // Buff 1 adds one builder place, so 1 + 1 of 3 reads "ffL". Buff 2 concerns time: with it,
        // a task with 200 seconds left counts as free, while one with two hours left does not.
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            1     Passive  Own        (Building)  (CapacityTask.101:ADD:1)
            2     Passive  Own        (Building)  (TimeBonus.101:ADD:-300))");
        // The clock starts at one hour rather than zero, so that tasks and marches can begin in
        // the past and still have positive times.
        GameTimer::Instance().Set(kHour);
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
        User::Instance().IsleObjID = ObjID(EnumCategory::IsleUser, 0, 7);
    }
    static void Grant(std::initializer_list<int> kinds) {
        std::vector<ObjID> buffs;
        for (const int kind : kinds) buffs.emplace_back(EnumCategory::Buff, kind);
        User::CUserBuffManager().Grant({eBuffContributor::VIP}, buffs);
    }
    // EndTime is counted from the hour the fixture put on the clock, so left is the time that
    // remains as long as the clock has not moved. The building kind serves as both kind and number
    // of the object, so two tasks at once need two different kinds.
    static answer::INFO_TIMEDTASK Work(int id, eBuildingKind building, EnumAcceleration kind, std::int64_t left) {
        return {.TaskUID = id,
                .GameObjID = ObjID(EnumCategory::Building, building, building),
                .BeginTime = 1,
                .EndTime = kHour + left,
                .Acceleration = static_cast<std::int16_t>(kind)};
    }
    // A mark is known by its kind and id together, so a removal has to repeat the id the mark was
    // set with. Kind 2 concerns the builders' places, kind 1 those of squads and kind 3 those of
    // outposts.
    static void Mark(int kind, bool removed = false, int id = 1) {
        game::Receive(answer::GS_USER_NEWMARK_UPDATE_NFY{
            .NewMark = {{.NewMarkID = ObjID(EnumNewMark::Operation, kind, id), .Value = 1, .RemoveFlag = removed}}});
    }
};

struct WorkBar : SlotBars {
    using Bar = GUI_MainTimedTaskMenuBar;
    using Kind = Bar::Slot::Kind;

    // T a task, f free, L locked, N new, B the board, x the locked board; those of the laboratory after a dash.
    std::string Places() {
        // One frame lets the bar take in what was received since the last one, so callers need no
        // step() of their own.
        step();
        std::string places;
        bool lab = false;
        for (const Bar::Slot* slot : bar->sheet->GetAllItemDatas<Bar::Slot>()) {
            // exchange returns the old flag and sets it, so the dash is written before the first
            // laboratory place and not before later ones.
            if (slot->isLab && !std::exchange(lab, true)) places += '-';
            // The letters are picked by the value of the enum, so their order has to match that of
            // Slot::Kind.
            places += "TfLNBx"[static_cast<int>(slot->kind)];
        }
        return places;
    }
    // The index counts places straight across both groups, without the dash: in "fLL-fB" the
    // laboratory's place is 3 and the board is 4.
    Bar::Block& Place(int index) { return *bar->sheet->GetSheetBlockHandler<Bar::Block>(index); }
    void Tap(int index) { Place(index).object().get<UIButtonBase>()->click(); }
    Ref<Bar> bar;
};

TEST_F(WorkBar, ShowsAPlaceForEachTaskAndWhatIsLeft) {
    struct Case {
        const char* name;
        std::initializer_list<int> buffs;
        int upgrades, researches;
        bool isOpened;  // a new place has just opened
        int castle;
        const char* places;
    };
    // In the fourth case capacity is 2 and both places have a task, yet the second reads N: the
    // unlocking place is shown instead of its task, and the locked third place is left out too. In
    // the last one castle level 5 meets OPERATION_BOARD_OPEN_LEVEL, which adds the x.
    const Case cases[] = {
        {"nothing to do", {}, 0, 0, false, 1, "fLL-f"},
        {"one place, one task", {}, 1, 0, false, 1, "TLL-f"},
        {"a second place", {1}, 1, 1, false, 1, "TfL-T"},
        {"a new place hides a task", {1}, 2, 0, true, 1, "TN-f"},
        {"the board can be opened", {1}, 0, 0, false, 5, "ffL-fx"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Grant(c.buffs);
        // Tasks stay in the model from one case to the next, so the three ids that cases use are
        // deleted first. The message is then emptied, or the second sending would delete the same
        // ids it adds.
        answer::GS_BASE_ASSET_UPDATE_NFY tasks{.DeletedTaskUID = {1, 2, 3}};
        game::Receive(tasks);
        tasks = {};
        for (int i = 0; i < c.upgrades; ++i) {
            tasks.TimedTask.push_back(
                Work(i + 1, i ? eBuildingKind::BARRACK : eBuildingKind::FARM, EnumAcceleration::Upgrade, kHour));
        }
        if (c.researches) tasks.TimedTask.push_back(Work(3, eBuildingKind::LAB, EnumAcceleration::Learn_Hero, kHour));
        game::Receive(tasks);
        Build(eBuildingKind::HEAD_QUARTER, c.castle);
        if (c.isOpened) Mark(2);
        bar = Open<Bar>();
        EXPECT_EQ(Places(), c.places);
        bar->Close();
        // Takes back the new place, which would otherwise show as N in the following case.
        Mark(2, true);
    }
}

TEST_F(WorkBar, EndsATaskWhoseRestIsFree) {
    Grant({1, 2});
    // Two hours are left on the first task and 200 seconds on the second, which is below the 300
    // of buff 2, so one shows a time and the other the free text.
    game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .TimedTask = {Work(1, eBuildingKind::FARM, EnumAcceleration::Upgrade, 2 * kHour),
                      Work(2, eBuildingKind::BARRACK, EnumAcceleration::Upgrade, 200'000)}});
    bar = Open<Bar>();
    step();
    EXPECT_EQ(Place(0).lbl_Time->text, "02:00:00");
    EXPECT_EQ(Place(1).lbl_Time->text, "COMMON_UI_TEXT_ACCELERATOR_FREE");
    // The tap on the long task and the second tap on the free one must send nothing: once the
    // request for task 2 is taken, none may be left.
    Tap(0);
    Tap(1);
    Tap(1);
    EXPECT_EQ(Asked<proto::GS_TIMEDTASK_FINISH_REQ>()->TaskUID(), 2);
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(WorkBar, TellsOnceThatANewPlaceWasSeen) {
    Grant({1});
    Mark(2);
    bar = Open<Bar>();
    // Half a second is too short for the unlocking to end, so the place is still marked and no
    // request has gone out yet. Closing the bar at this point has to send it at once.
    pass(0.5);
    EXPECT_TRUE(bar->sheet->GetItemData<Bar::Slot>(1)->unlocks);
    EXPECT_TRUE(HasAskedNothing());
    bar->Close();  // while the new place still unlocks
    EXPECT_TRUE(Asked<proto::GS_USER_NEWMARK_DELETE_REQ>());
    Answer(answer::GS_USER_NEWMARK_DELETE_ACK());
    // Removing the mark and setting it again gives a fresh new place, this time watched to its
    // end: five seconds bring exactly one request.
    Mark(2, true);
    Mark(2);
    bar = Open<Bar>();
    pass(5);
    EXPECT_TRUE(Asked<proto::GS_USER_NEWMARK_DELETE_REQ>());
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_USER_NEWMARK_DELETE_ACK());
    Mark(2, true);
    EXPECT_EQ(Places(), "ffL-f");

    // The second mark arrives one second into the unlocking of the first. The request sent for the
    // first must name one mark, not both; the second gets its own unlocking and request after the
    // first is answered and removed.
    Mark(2);
    pass(1);
    Mark(2, false, 2);  // while the first one still unlocks
    pass(3);
    EXPECT_EQ(Asked<proto::GS_USER_NEWMARK_DELETE_REQ>()->NewMarkID().size(), 1u);
    Answer(answer::GS_USER_NEWMARK_DELETE_ACK());
    Mark(2, true);
    pass(4);
    EXPECT_TRUE(Asked<proto::GS_USER_NEWMARK_DELETE_REQ>());
}

TEST_F(WorkBar, SaysWhatHasHappenedToSquadsOneAfterTheOther) {
    Build(eBuildingKind::HEAD_QUARTER, 5);
    game::Receive(answer::GS_USER_PRESENTCONDITION_STATE_UPDATE_ACK{.State = 2});
    bar = Open<Bar>();
    // Stops here if the board is not the fifth place, since the loop below reads its speech
    // through index 4.
    ASSERT_EQ(Places(), "fLL-fB");
    using enum SquadNoticeQueueData::State;
    // The victory is added last but is expected to be said first. Both returns carry the same
    // text, so the list below shows them as one entry.
    for (const auto& notice :
         {SquadNoticeQueueData{IsArrivedAtHome, 3}, {IsArrivedAtHome, 4}, {IsBattleResultWin, 3}}) {
        User::SquadContainer().AddSquadNoticeQueueData(notice);
    }
    // Starting with an empty text keeps the silence before the first notice from being added.
    // After that a text is recorded when it differs from the last, sampled every 0.1 seconds over
    // 9 seconds, long enough for the speech to fall silent again.
    std::vector<std::string> said{""};
    for (int i = 0; i < 90; ++i) {
        pass(0.1);
        const std::string text = Place(4).lbl_Speech->text;
        if (said.back() != text) said.push_back(text);
    }
    EXPECT_EQ(said, (std::vector<std::string>{"", "COMMON_UI_NUDGE_VICTORY", "COMMON_UI_NUDGE_RETURN", ""}))
        << "two of them read the same";
}

struct SquadBar : SlotBars {
    using Bar = GUI_MainSquadStatusMenuBar;
    const ObjID outpost{EnumCategory::IsleOutpost, 1, 5}, friendly{EnumCategory::IsleUser, 0, 9};

    SquadBar() {
        // The field is a shared instance, so it is dropped before the outpost is put in and again
        // in the destructor; otherwise marches and outposts would pass from one test to another.
        Field::DestroyInstance();
        const auto bytes = ToBytes(
            answer::INFO_GAMEOBJECT{.GameObjID = outpost,
                                    .OwnerID = User::ObjID(),
                                    .Pos_X = 3,
                                    .Pos_Y = 4,
                                    .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST{.LV = 2, .Status = 10}});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
    }
    ~SquadBar() override { Field::DestroyInstance(); }
    static void March(int id, EnumFieldTaskKind kind, EnumFieldTaskState state, const ObjID& target = {},
                      std::int64_t begin = 0) {
        // The march ends 900 milliseconds past a full hour from now. A few frames can therefore
        // pass and the time still reads "01:00:00" instead of "00:59:59". Calling this again with
        // the same kind and id updates the march, as later tests do to change its state.
        const auto bytes = ToBytes(answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, kind, id),
                                                           .OwnerID = User::ObjID(),
                                                           .State = static_cast<int>(state),
                                                           .DefenderID = target,
                                                           .BeginTime = begin,
                                                           .EndTime = 2 * kHour + 900});
        Field::FieldTaskContainer().Upsert(*static_cast<const proto::INFO_FIELD_TASK*>(Root(bytes)));
    }
    // e free, U used, L locked, N new.
    std::string Places() {
        step();
        std::string places;
        for (const Bar::Slot* slot : bar->sheetSquadStatus->GetAllItemDatas<Bar::Slot>()) {
            places += "eULN-"[static_cast<int>(slot->state)];
        }
        return places;
    }
    Bar::Block& Place(int index) { return *bar->sheetSquadStatus->GetSheetBlockHandler<Bar::Block>(index); }
    Ref<Bar> bar;
};

TEST_F(SquadBar, ShowsMarchesAndStationedSquadsThenOutposts) {
    // The scout takes one place, the two squads at the friendly isle share another, and the squad
    // at home takes none. That is 2 used of 3, with the fourth locked: "UUeL".
    March(1, EnumFieldTaskKind::Scout, EnumFieldTaskState::Scout);
    game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, 1), .HostID = friendly},
                   {.GameObjID = ObjID(EnumCategory::Squad, 0, 2), .HostID = friendly},
                   {.GameObjID = ObjID(EnumCategory::Squad, 0, 3), .HostID = User::Instance().IsleObjID}}});
    bar = Open<Bar>();
    EXPECT_EQ(Places(), "UUeL");
    EXPECT_EQ(Place(0).lblSquadState->text, "GUILD_UI_STRING_04");
    EXPECT_EQ(Place(0).lblSquadTime->text, "01:00:00");
    EXPECT_EQ(Place(1).lblSquadState->text, "GUILD_UI_STRING_14");
    EXPECT_EQ(bar->listToggleNudge[1].lblCount->text, "1");

    bar->btn_SheetToggle->click();
    // The switch runs through the places one after another: after 0.15 seconds the first shows
    // both of its sides while the last has not begun.
    pass(0.15);
    EXPECT_TRUE(Place(0).goParentOutpostSlot->active() && Place(0).goParentSquadSlot->active()) << "one closes";
    EXPECT_TRUE(Place(3).goParentSquadSlot->active() && !Place(3).goParentOutpostSlot->active()) << "it waits";
    pass(1);
    EXPECT_EQ(Places(), "U");
    EXPECT_FALSE(Place(0).goParentSquadSlot->active());
    EXPECT_EQ(bar->listToggleNudge[0].lblCount->text, "2");
    EXPECT_FALSE(Place(0).barOutpostTime->active()) << "nothing is built there";
    // Closing halfway through the switch must leave nothing behind: the reopened bar starts with
    // squads, and its first place has the outpost side hidden.
    bar->btn_SheetToggle->click();
    bar->Close();  // while it switches
    bar = Open<Bar>();
    EXPECT_EQ(Places(), "UUeL");
    EXPECT_FALSE(Place(0).goParentOutpostSlot->active());
}

TEST_F(SquadBar, OrdersOutpostsByTheirNames) {
    int number = 5;
    // The numbers run 5 for Zoo, 6 for apple and 7 for Bar, so "675" means an order that ignores
    // case; comparing bytes would put apple last and give "756". Number 5 is the fixture's own
    // outpost, which gets its name here.
    for (const char* const name : {"Zoo", "apple", "Bar"}) {
        const auto bytes = ToBytes(answer::INFO_GAMEOBJECT{
            .GameObjID = ObjID(EnumCategory::IsleOutpost, 1, number++),
            .OwnerID = User::ObjID(),
            .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST{.Name = name, .LV = 2, .Status = 10}});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
    }
    bar = Open<Bar>();
    bar->btn_SheetToggle->click();
    pass(1);
    std::string order;
    for (const Bar::Slot* slot : bar->sheetSquadStatus->GetAllItemDatas<Bar::Slot>())
        order += std::to_string(slot->host.DatabaseID());
    // Cuts off whatever places may follow the three outposts.
    EXPECT_EQ(order.substr(0, 3), "675");
}

TEST_F(SquadBar, BringsANewPlaceToTheFront) {
    bar = Open<Bar>();
    EXPECT_EQ(Places(), "eeeL");
    bar->btn_SheetToggle->click();
    pass(1);
    EXPECT_EQ(Places(), "U");
    Mark(1);
    // The bar is showing outposts when the mark for a squad place arrives, so playing the effect
    // also has to bring the squads back. The last open place turns to N, and to free again once
    // the mark is removed.
    bar->PlayEffectSlotUnlock();
    EXPECT_EQ(Places(), "eeNL");
    pass(5);
    EXPECT_TRUE(Asked<proto::GS_USER_NEWMARK_DELETE_REQ>());
    Mark(1, true);
    EXPECT_EQ(Places(), "eeeL");
}

TEST_F(SquadBar, FollowsWhatSquadsDo) {
    const ObjID other{EnumCategory::IsleUser, 0, 8};
    March(1, EnumFieldTaskKind::Scout, EnumFieldTaskState::Scout);
    // The squad at friendly is listed first although the other host has the lower number, 8
    // against 9, so places follow the squads and not the numbers of their hosts.
    game::Receive(
        answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, 1), .HostID = friendly},
                                                    {.GameObjID = ObjID(EnumCategory::Squad, 0, 2), .HostID = other}}});
    bar = Open<Bar>();
    EXPECT_EQ(Places(), "UUUL");
    EXPECT_EQ(bar->sheetSquadStatus->GetItemData<Bar::Slot>(1)->host, friendly) << "whose squad comes first";
    EXPECT_EQ(Place(0).lblSquadState->text, "GUILD_UI_STRING_04");
    March(1, EnumFieldTaskKind::Scout, EnumFieldTaskState::ComebackHome);
    step();
    EXPECT_EQ(Place(0).lblSquadState->text, "COMMON_UNIT_SLOT_RETURN");
}

TEST_F(SquadBar, SaysHowItSeesAMonsterAsItSetsOut) {
    // The gap is the player's level minus the monster's. At level 10, the monster of level 2 gives
    // 8, which falls in 0 to 100 and reads WEAKER; the one of level 50 gives -40 and reads
    // STRONGER.
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Level\n1 2\n2 50");
    LoadSample<CLIENT_MONSTER_HUNTING_DIALOGUE>(R"(
        [TABLE]
        KIND  LevelGapMin  LevelGapMax  Result
        1     -100         -1           -1
        2     0            100          -1
        [DATA]
        KIND  Index  TextKey
        1     1      STRONGER
        2     1      WEAKER)");
    User::UserBaseData().UserLevel = 10;
    const ObjID weak(EnumCategory::Monster, 1, 1), strong(EnumCategory::Monster, 2, 2);
    constexpr auto kAttack = EnumFieldTaskKind::Move;
    using enum EnumFieldTaskState;
    // A hidden bubble counts as silence, whatever text its label still holds.
    const auto said = [&](int place) {
        const Label& bubble = *Place(place).lblSquadSpeechBubble;
        return bubble.object().active() ? std::string(bubble.text) : "";
    };
    bar = Open<Bar>();
    March(1, kAttack, GoToTarget, weak, kHour);
    March(2, kAttack, GoToTarget, strong, kHour);
    // This march set out 6 seconds ago, past the 5 seconds a bubble lasts, so it has nothing to
    // say from the start.
    March(3, kAttack, GoToTarget, strong, kHour - 6'000);
    answer::GS_BASE_ASSET_UPDATE_NFY sent;
    for (const int id : {1, 2, 3}) {
        // Each squad names its march and still has the home isle as host, so squad and march
        // together fill one place: three marches give "UUUL".
        sent.Squads.push_back({.GameObjID = ObjID(EnumCategory::Squad, 0, id),
                               .FieldTaskID = ObjID(EnumCategory::FieldTask, kAttack, id),
                               .HostID = User::Instance().IsleObjID});
    }
    game::Receive(sent);
    EXPECT_EQ(Places(), "UUUL");
    EXPECT_EQ(said(0), "WEAKER");
    EXPECT_EQ(said(1), "STRONGER");
    EXPECT_EQ(said(2), "") << "it left long ago";
    pass(4);
    EXPECT_EQ(said(0), "WEAKER");
    // Ending the first march after 4 seconds moves the second into place 0 while its own 5 seconds
    // still run, so the text has to change with it.
    March(1, kAttack, Finish);
    step();
    EXPECT_EQ(said(0), "STRONGER") << "it has moved up";
    pass(6);
    EXPECT_EQ(said(0), "");
    // The way home begins right now, so it is the state and not the age of the march that keeps
    // the bubble hidden.
    March(2, kAttack, ComebackHome, strong, GameTimer::Now().count());
    step();
    EXPECT_EQ(said(0), "");
}

TEST_F(SquadBar, ShowsNewPlacesOfBothKinds) {
    Mark(1);
    Mark(3, false, 2);
    bar = Open<Bar>();
    // The two kinds are shown in turn, squads before outposts. Answering the request and removing
    // the mark with its own id, 1 or 2, clears the way for the next kind.
    for (const int kind : {1, 3}) {
        SCOPED_TRACE(kind);
        pass(4);
        const auto asked = Asked<proto::GS_USER_NEWMARK_DELETE_REQ>();
        ASSERT_TRUE(asked);
        EXPECT_EQ(ObjID(asked->NewMarkID()[0]).KIND(), static_cast<std::uint64_t>(kind));
        Answer(answer::GS_USER_NEWMARK_DELETE_ACK());
        Mark(kind, true, kind == 1 ? 1 : 2);
    }
}

}  // namespace
}  // namespace game
