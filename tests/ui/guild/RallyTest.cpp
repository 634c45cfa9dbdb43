// A rally gathers: what its leader and its members see and do until it leaves.
#include "app/StageManager.h"
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "events/ClientEvents.h"
#include "handlers/Receive.h"
#include "model/chat/ChatUIHelper.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskDetailData.h"
#include "model/guild/GuildPlayer.h"
#include "net/Error.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/chat/GUI_ChatPopup.h"
#include "ui/guild/GUI_GuildDefenseSupportPopup.h"
#include "ui/guild/GUI_GuildJointAttackInfoWindow.h"
#include "ui/guild/GUI_GuildJointAttackSquadPopup.h"
#include "ui/guild/GUI_GuildMemberBattleWindow.h"
#include "ui/system/HistoryManager.h"
#include "world/field/FieldRoot.h"
#include "world/field/WOFViewCellCluster.h"

namespace game {
namespace {
using enum EnumFieldTaskState;
using Window = GUI_GuildJointAttackInfoWindow;
using Block = Window::Block;

// The client learns of a rally in two ways, and both are built from Record: Tell puts a march on
// the field map, and AnswerMembers answers the window's question about who takes part.
struct Rally : GameFixture {  // the player is 7; a march has the number of the user who sent it
    // A member waits at the rally point unless a test says otherwise. `order` is his place in the
    // fight, the smallest first.
    struct Member {
        int user;
        EnumFieldTaskState state = WaitRally;
        int order = 0;
    };
    // Record reads the leader and the target when it is called, so a test has to set them before
    // it tells of a march.
    int leader = 8;
    ObjID target{EnumCategory::IsleUser, 0, 99};

    // The container of marches is shared by the whole game, so those of an earlier test have to go
    // first.
    Rally() {
        JoinGuild(50, {game::Member(7, Rank::R4), game::Member(8, Rank::R1), game::Member(9, Rank::R1)});
        Field::FieldTaskContainer().Clear();
    }
    static ObjID March(int user) { return ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, user); }
    // Builds a march as the server would send it. User 99 stands for the enemy: his march has
    // guild 60 attack guild 50, and that of anyone else the other way round.
    answer::INFO_FIELD_TASK Record(const Member& member) const {
        // The description travels as bytes within the record. It names the leader's march, which
        // links a member's march to its rally.
        const answer::INFO_FIELD_TASK_BASE_CLIENT description{
            .Attacker = {{.GuildID = Guild(member.user == 99 ? 60 : 50)}},
            .Defender = {{.GuildID = Guild(member.user == 99 ? 50 : 60)}},
            .RallyInfo = {{.LeaderID = Player(leader), .LeaderFieldTaskID = March(leader)}}};
        // Whether the march leads or follows depends on `leader` alone. It began a second ago and
        // ends in a minute, so it is under way during a short test.
        return {.GameObjID = March(member.user),
                .OwnerID = Player(member.user),
                .RallyType = member.user == leader ? EnumFieldTaskRally::RallyLeader : EnumFieldTaskRally::RallyMember,
                .State = member.state,
                .AttackerID = ObjID(EnumCategory::IsleUser, 0, member.user),
                .DefenderID = target,
                .BeginTime = GameTimer::Now().count() - 1000,
                .EndTime = GameTimer::Now().count() + 60'000,
                .Path = answer::INFO_PATH{},
                .AttackerSquads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, member.user),
                                    .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 1, member.user), .LV = 1}}}},
                .Description = ToBytes(description)};
    }
    void Tell(const Member& member) {  // the field map learns of the member's march
        Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(ToBytes(Record(member))));
        step();
    }
    // Each member brings one squad and a power of 1000, with room for five. Two of them at the
    // rally therefore show as "2 / 5" and "2,000".
    void AnswerMembers(const std::vector<Member>& members) {
        answer::GS_FIELD_TASK_RALLY_INFO_ACK answer{.EnemyName = "Eve"};
        for (const Member& member : members) {
            answer.Members.push_back({.UserID = member.user,
                                      .Name = "P" + std::to_string(member.user),
                                      .BattlePower = 1000,
                                      .Capacity = 5,
                                      .RallyCombatOrder = member.order,
                                      .FieldTaskInfo = Record(member)});
        }
        Answer(answer);
        step();
    }
    // The leader is set first because Record needs him, and his march is told before the window
    // opens on it. The window's question is taken out here, so later checks see just the requests
    // that a test itself causes.
    void Begin(int leads, const std::vector<Member>& members) {
        leader = leads;
        Tell({leads});
        Open<Window>({March(leads)});
        EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_RALLY_INFO_REQ>()->FieldTaskID()), March(leads));
        AnswerMembers(members);
    }
    static const Block& Row(const Ref<Window>& window, int row) {
        return *window->sheetSquad->GetSheetBlockHandler<Block>(row);
    }
};

TEST_F(Rally, StartsOnceSomebodyHasCome) {
    // One member for each case: the player leads and waits, 8 is still on his way, and 9 has
    // turned back. 8 already counts in the list and the power, but not yet as someone to start
    // with.
    Begin(7, {{7}, {8, GoToRallyPoint}, {9, ComebackHome}});
    const auto window = Opened<Window>();
    EXPECT_EQ(window->sheetSquad->ItemCount(), 2) << "who turned back isn't there";
    EXPECT_EQ(window->lbl_SquadCount->text + " " + window->lbl_BattlePower->text, "2 / 5 2,000");
    EXPECT_NE(window->lbl_EnemyName->text.find("Eve"), std::string::npos);
    window->btn_JointStart->click();
    EXPECT_EQ(Toast(), "COMMON_MESSAGE_CANNOT_RALLY_ALONE");

    Tell({8});  // the window asks who has arrived, and then the rally can start
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_RALLY_INFO_REQ>()->FieldTaskID()), March(7));
    AnswerMembers({{7}, {8}});
    // The second click comes before any answer and must not send the start twice.
    window->btn_JointStart->click();
    window->btn_JointStart->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_RALLY_START_REQ>()->FieldTaskID()), March(7));
    EXPECT_TRUE(HasAskedNothing());
    // The leader's march now heads for the target, which means that the rally has left, and its
    // window closes.
    Tell({7, GoToTarget});
    EXPECT_FALSE(window->IsOpened());
}

TEST_F(Rally, AsksFirstWhereManyWaitForACity) {
    // One march may wait at a city, and the one told below already does, so the limit is reached
    // before the player starts.
    LoadSample<COMMON_SIEGE_INFO>("[CONST]\nCITY_RALLY_CAPACITY_MAX 1");
    target = ObjID(EnumCategory::City, 1, 1);
    answer::INFO_FIELD_TASK there = Record({8, CityWait});
    // Record gives a march of the kind Move. A waiting one has the kind City, so its ID is
    // replaced before it goes into the container.
    there.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::City, 8);
    Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(ToBytes(there)));
    Begin(7, {{7}, {9}});
    Opened<Window>()->btn_JointStart->click();
    EXPECT_EQ(Box(), "COMMON_SIEGEWAR_SEIZE_CAPACITY_MAX");
    EXPECT_TRUE(HasAskedNothing());
    // The limit is a warning and doesn't forbid the start: the first button of the box sends the
    // request after all.
    Press(Buttons().front());
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_RALLY_START_REQ>()->FieldTaskID()), March(7));
}

TEST_F(Rally, ShowsTheHeroesOfAMemberAboveHisSquads) {
    // Kind 1 is the hero that Record puts into each squad, so the popup finds a row for him.
    LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND Name\n1 Ann");
    Begin(8, {{8}});
    tap(Row(Opened<Window>(), 0).object());
    step();
    const auto squads = Opened<GUI_GuildJointAttackSquadPopup>();
    tap((*squads->squadSlots[0].Slot_Hero)->btn_slotButton->object());
    EXPECT_TRUE(LedTo("GUI_HeroInfoPopup"));
    // Going back closes the hero's popup and leaves the squads below it open.
    Escape();
    EXPECT_FALSE(scene->IsDisplayOpened("GUI_HeroInfoPopup"));
    EXPECT_TRUE(squads->IsOpened());
    EXPECT_FALSE(HistoryManager::Instance().HasHistory()) << "it would come in place of the window before";
}

TEST_F(Rally, ObeysItsLeader) {
    // The answer isn't sorted. By their orders 10, 20 and 30 the rows become 7, 8 and 9.
    Begin(7, {{9, WaitRally, 30}, {7, WaitRally, 10}, {8, WaitRally, 20}});
    const auto window = Opened<Window>();
    // Moving row 1 later swaps it with the row below, so the request names the marches of 8 and 9.
    // The first row can't go earlier nor the last one later, so those two buttons are missing.
    Row(window, 1).btn_Later->click();
    const auto& swap = *Asked<proto::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_REQ>();
    EXPECT_EQ(ObjID(swap.FirstTaskID()), March(8));
    EXPECT_EQ(ObjID(swap.SecondTaskID()), March(9));
    EXPECT_FALSE(Row(window, 0).btn_Earlier->active() || Row(window, 2).btn_Later->active());

    // The leader's own row doesn't offer to send him home; he leaves with a button of its own,
    // which ends the rally.
    EXPECT_FALSE(Row(window, 0).btn_JoinBreakOtherTroop->active());
    Row(window, 2).btn_JoinBreakOtherTroop->click();
    EXPECT_EQ(Box(), "COMMON_UI_RALLY_RETURN_DESC");
    Press(Buttons().front());
    // Sending a member home has its own request, and it names the member's march, not the
    // leader's.
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ>()->FieldTaskID()), March(9));

    pass(1);
    Row(window, 0).btn_JoinBreakMyTroop->click();
    EXPECT_EQ(Box(), "COMMON_ASSEMBLE_BREAK_TEXT") << "without him there is no rally";
    Press(Buttons().front());
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_CANCEL_REQ>()->FieldTaskID()), March(7));
    // The window closes as soon as the leader has confirmed, without waiting for an answer.
    EXPECT_FALSE(window->IsOpened());
}

TEST_F(Rally, IsJoinedAndLeftByMembers) {
    StageManager::ChangeStage(StageType::StageField);
    step();
    Begin(8, {{8}});
    const auto window = Opened<Window>();
    EXPECT_TRUE(window->btn_Join->active());
    // The player is now a member on his way: the window shows that he is moving and no longer
    // offers to join, and the leader's buttons stay hidden.
    AnswerMembers({{8}, {7, GoToRallyPoint}});
    EXPECT_TRUE(window->goMemberMoving->active());
    EXPECT_FALSE(window->btn_Join->active() || window->goMemberJoined->active() || window->goBtnLeader->active());
    Row(window, 1).btn_JoinBreakMyTroop->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_CANCEL_REQ>()->FieldTaskID()), March(7)) << "nobody asks him";
    // For a member the window closes with the server's answer.
    Answer(answer::GS_FIELD_TASK_CANCEL_ACK{});
    EXPECT_FALSE(window->IsOpened());

    // The rally is opened afresh without the player among its members, so he can join again.
    // Joining leads on to the battle popup and closes this window.
    Begin(8, {{8}});
    Opened<Window>()->btn_Join->click();
    EXPECT_TRUE(LedTo("GUI_BattleInfoPopup3"));
    EXPECT_FALSE(Opened<Window>());

    Begin(8, {{8}});
    // The one who is thrown out of the guild is the player himself, so he may no longer watch its
    // rally.
    Receive(answer::GS_GUILD_KICK_MEMBER_NFY{.KickedUserID = Player(7)});
    step(), step();
    EXPECT_FALSE(Opened<Window>());
}

TEST_F(Rally, ClosesForItsMembersWhenItStarts) {
    Begin(8, {{8}, {7}});
    // The cases share one open window, so their order matters: the first two must leave it open,
    // and the last closes it. A start that failed comes in the same notice as a successful one,
    // and just the error code tells them apart.
    const struct {
        const char* name;
        int leader;
        proto::Error error;
        bool isOpen;
    } cases[] = {
        {"another one", 9, {}, true},
        {"nobody came", 8, proto::Error::E_FIELD_TASK_RALLY_START_FAIL_ALONE, true},
        {"this one", 8, {}, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Answer(answer::GS_FIELD_TASK_RALLY_START_NFY{.FieldTaskID = March(c.leader),
                                                     .ErrorCode = static_cast<std::int32_t>(c.error)});
        step();
        EXPECT_EQ(static_cast<bool>(Opened<Window>()), c.isOpen);
    }
}

TEST_F(Rally, ShowsAnotherOneInItsPlace) {
    Begin(8, {{8}, {7}});
    // Record must see 9 as the leader, or his march would be that of a member in the rally of 8.
    leader = 9;
    Tell({9});
    Open<Window>({March(9)});
    step();
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_RALLY_INFO_REQ>()->FieldTaskID()), March(9));
    // The answer for the new rally hasn't come yet. The members of the one before must be gone by
    // now, or they would pass for members of this one.
    EXPECT_EQ(Opened<Window>()->sheetSquad->ItemCount(), 0);
}

TEST_F(Rally, OpensFromTheChatOnTheFieldToo) {
    // Moving on the field depends on a mission, which the table names as 33. The notice below
    // reports it as finished.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nOPEN_MISSIONKIND_FIELDMOVE 33");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    Tell({8});
    StageManager::ChangeStage(StageType::StageField);
    pass(5);
    // No real map is loaded in the test, so the field gets the data of one by hand.
    FieldRoot::Instance()->Map->FieldMapData = FieldMapData(1024, 1024, 16);
    answer::INFO_CHAT_BASE shared{.ChatID = 1, .SenderUID = 8};
    shared.ChatType = static_cast<std::uint8_t>(eChatSystemType::CHATTYPE_RALLY_SHARE);
    // Six parameters are numbered from 0, so Param5 is the last. It holds 8, the number of the
    // march told above.
    shared.Message = R"({"TextKey":"RALLY","ParamCount":6,"Param5":"8"})";
    Answer(answer::GS_CHAT_GUILD_SET_ACK{.ChatInfo = shared});
    // The guild's tab is chosen before the popup opens so that its first line is the shared rally.
    ChatUIHelper::Instance().ChangeTab(ChatTab::GUILD);
    const auto& lines = *Open<GUI_ChatPopup>()->sheetChatWindow;
    EXPECT_TRUE(tap(lines.GetSheetBlockHandler<ChatLineBlock>(0)->object()));
    step();
    // The chosen tab belongs to a shared instance, so it is set back for the tests that follow.
    ChatUIHelper::Instance().ChangeTab(ChatTab::NORMAL);
    EXPECT_TRUE(Opened<Window>());
    pass(12);
    EXPECT_FALSE(WOFViewCellCluster::Current()) << "nobody wants to move his base there";
}

TEST_F(Rally, IsListedWithTheGuildsOtherBattles) {
    using List = GUI_GuildMemberBattleWindow;
    Tell({8});
    answer::INFO_FIELD_TASK attack = Record({99, GoToTarget});
    // For Record whoever isn't the leader is a member of a rally, and the target is the base of 99
    // himself. Both are replaced to make a lone attack on the base of 9, a guild member.
    attack.RallyType = EnumFieldTaskRally::Single;
    attack.DefenderID = ObjID(EnumCategory::IsleUser, 0, 9);
    Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(ToBytes(attack)));
    Open<List>();
    step();
    const auto list = Opened<List>();
    // Looks the row up at every use, since the sheet may fill it anew after a notice or a change
    // of tab.
    const auto row = [&] { return list->sheetMemberBattle->GetSheetBlockHandler<List::Block>(0); };
    EXPECT_TRUE(list->marks[0].go_Badge->active() && list->marks[2].go_Badge->active());
    EXPECT_FALSE(list->marks[1].go_Badge->active()) << "nobody attacks alone";
    EXPECT_TRUE(row()->ways->IsOn(static_cast<int>(List::Block::Way::Join)));
    // Once the player has a march of his own in the rally and it sets out, the row no longer
    // offers to join but shows that he takes part.
    Tell({7});
    Tell({8, GoToTarget});
    EXPECT_TRUE(row()->ways->IsOn(static_cast<int>(List::Block::Way::Participating)));

    // The third tab holds the attacks on the guild, and there the row offers support.
    list->tabs.Tab(2)->click();
    step();
    EXPECT_TRUE(row()->ways->IsOn(static_cast<int>(List::Block::Way::Support)));
    EXPECT_TRUE(row()->go_Warning->active());
    EXPECT_FALSE(row()->enemy->lbl_RallyMemberCount->active()) << "he comes alone";
    // The marches vanish without a notice, and the open list has to become empty by itself.
    Field::FieldTaskContainer().Clear();
    step(), step();
    EXPECT_EQ(list->sheetMemberBattle->ItemCount(), 0);
}

TEST_F(Rally, BringsHomeOnlyAPartOfWhatItCouldCarry) {
    // The rates count in ten-thousandths: 3000 is 30 percent and 5000 is half.
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        LOOTING_BPRATE_PLUNDER_PVP_LOADAGE    3000
        LOOTING_BPRATE_PLUNDER_CORPS_LOADAGE  5000)");
    const struct {
        const char* name;
        EnumCategory target;
        // A squad that can carry 10001 brings 5000 from a monster, and two bring 10000; rounding
        // their sum of 20002 instead would give 10001. What is gathered isn't reduced, so 7 and 7
        // make 14.
        int load;
    } cases[] = {
        {"from a player", EnumCategory::IsleUser, 6000},  // rounded down for each squad
        {"from a monster", EnumCategory::Monster, 10000},
        {"all that they gather", EnumCategory::IsleResource, 14},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        answer::INFO_FIELD_TASK march = Record({7});
        march.DefenderID = march.FinalTargetID = ObjID(c.target, 1, 99);
        const answer::INFO_SQUAD squad{
            .GameObjID = ObjID(EnumCategory::Squad, 0, 1), .CollectionLoadage = 7, .PlunderLoadage = 10001};
        march.AttackerSquads = {squad, squad};
        // The bytes have a name of their own because the next line still reads the message from
        // them.
        const auto bytes = ToBytes(answer::INFO_FIELD_TASK_DETAIL{.UserID = 7, .FieldTaskInfo = march});
        const FieldTaskDetailData member(*static_cast<const proto::INFO_FIELD_TASK_DETAIL*>(Root(bytes)));
        EXPECT_EQ(GUI_GuildJointAttackSquadPopup::PARAM(member).load, c.load);
    }
}

// The owner of a defended base sends all helpers home. Other players call back the squads that they sent.
TEST_F(Rally, HasADefenceToo) {
    const ObjID mine(EnumCategory::IsleUser, 0, 7), theirs(EnumCategory::IsleUser, 0, 8);
    // Builds a helper with one squad, so the number of helpers is also the number of squads in the
    // capacity text.
    const auto helper = [](int user, int arrives) {
        return answer::INFO_SQUAD_OPERATION{.UserID = user,
                                            .EndTime = arrives,
                                            .StartObjID = ObjID(EnumCategory::IsleUser, 0, user),
                                            .SquadDatas = {{.GameObjID = ObjID(EnumCategory::Squad, 0, user)}}};
    };
    // The player can help at another's base while none of his squads is there. Calling back takes
    // one request per helper at his own base, and a new march home for his squad at another's.
    const struct {
        const char* name;
        ObjID place;
        std::vector<answer::INFO_SQUAD_OPERATION> helpers;
        bool canHelp, canReturn;
        int rowsToReturn;
        std::vector<ePACKET_ID> asked;  // what the button for all squads asks for
        // Stays empty where there is nothing to call back, as those cases end before a refusal is
        // sent.
        ePACKET_ID refused{};
    } cases[] = {
        {"nobody helps him", mine, {}, false, false, 0, {}},
        {"one is on his way",
         mine,
         {helper(8, 0), helper(9, 5)},
         false,
         true,
         1,
         {ePACKET_ID::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ, ePACKET_ID::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ},
         ePACKET_ID::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_ACK},
        {"others help", theirs, {helper(9, 0)}, true, false, 0, {}},
        {"he helps, too",
         theirs,
         {helper(9, 0), helper(7, 0)},
         false,
         true,
         1,
         {ePACKET_ID::GS_FIELD_TASK_CREATE_REQ},
         ePACKET_ID::GS_FIELD_TASK_CREATE_ACK},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The owner is taken from the number of the base, so the base of 7 belongs to the player.
        const auto bytes = ToBytes(
            answer::INFO_GAMEOBJECT{.GameObjID = c.place, .OwnerID = Player(static_cast<int>(c.place.DatabaseID()))});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
        Open<GUI_GuildDefenseSupportPopup>({c.place});
        EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ>()->GameObjID()), c.place);
        Answer(answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK{.TargetCapacity = 5, .Members = c.helpers});
        const auto popup = Opened<GUI_GuildDefenseSupportPopup>();
        EXPECT_EQ(popup->lbl_Capacity->text, std::to_string(c.helpers.size()) + "/5");
        EXPECT_EQ(popup->btn_Support->active(), c.canHelp);
        EXPECT_EQ(popup->lbl_SheetEmpty->active(), c.helpers.empty());
        EXPECT_EQ(popup->btn_SupportReturn->active(), c.canReturn);
        const auto rows = popup->sheetSquad->GetAllItemDatas<GUI_GuildDefenseSupportPopup::ItemData>();
        EXPECT_EQ(std::ranges::count_if(rows, [](const auto* row) { return row->canReturn; }), c.rowsToReturn);
        // Without a button to press, the case is complete here.
        if (!c.canReturn) continue;
        popup->btn_SupportReturn->click();
        std::vector<ePACKET_ID> asked;
        // The requests needn't all come in the same step, so they are gathered until there are as
        // many as expected. The comparison below then checks their kinds and order.
        Until([&] {
            for (const auto& request : server.TakeRequests()) asked.push_back(request.protocol);
            return asked.size() >= c.asked.size();
        });
        EXPECT_EQ(asked, c.asked);
        // The server turns the return down. The popup closes even so, but the message that the
        // troops are returning must not appear.
        Refuse(c.refused, 1);
        step();
        EXPECT_FALSE(popup && popup->IsOpened());
        EXPECT_NE(Toast(), "COMMON_MESSAGE_RETURN_TROOP");
    }
}

}  // namespace
}  // namespace game
