/*
 * Plays the server's messages about guilds and alliances to the client and checks what it keeps in
 * MyGuild, the player's buffs, the chat and the messages on screen. A test first joins a guild
 * through JoinGuild, since news is judged by the guild the player is in at that moment. Player 7
 * is the user himself, and guild 50 is his usual guild. Two sample tables link a post in the guild
 * to a buff, so the number of buffs shows whether the client thinks he holds the post.
 */
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "events/UIEvents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/chat/ChatManager.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/GuildAssetTaxContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBookmarkContainer.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildClientNudgeContainer.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/GuildGemMineContainer.h"
#include "model/guild/GuildGiftContainer.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildJoinApplyContainer.h"
#include "model/guild/GuildLogContainer.h"
#include "model/guild/GuildLoginMessages.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildPlayer.h"
#include "model/guild/GuildRankNameContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/GuildRoleContainer.h"
#include "model/guild/GuildSiegeWarReservationContainer.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "net/answer/GS_ALLIANCE.h"
#include "net/answer/GS_CHAT.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"
#include "ui/guild/GUI_GuildLoginToastMessageGadget.h"

namespace game {
namespace {

// The ID of the post in row 1 of the sample role table.
constexpr std::uint64_t kGeneral = ObjID::MakeContentID(EnumCategory::Role, 1);

// Loads two tables that depend on each other: post 1 rewards buff 10, and buff 10 works on the
// commander of whoever owns it. Holding the post therefore gives exactly one buff, and losing it
// gives none.
struct GuildAnswers : MessageFixture {
    GuildAnswers() {
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget   Properties
            10    Passive  Own        (Commander)  (Labor.0:ADD:1)
        )");
        LoadSample<COMMON_ROLE_INFO>(R"(
            [TABLE]
            KIND  BuffReward
            1     (Buff.10)
        )");
    }
    static std::size_t Buffs() {
        return User::CUserBuffManager().GetBuffs({.target = ObjID::MakeContentID(EnumCategory::Commander, 0)}).size();
    }
    static answer::INFO_ROLE_GUILD General(int userID) { return {.UserID = userID, .RoleID = kGeneral}; }
};

template <class Content>
int CountOf(const Content& content) {
    // Some guild contents have no Count and add nothing to the sum. What they hold has to be
    // checked separately, as the test of the last guild does for the gift box and the guild's
    // name.
    if constexpr (requires { content.Count(); }) return content.Count();
    return 0;
}
int CountOfAll() {  // objects in all containers of the guild together
    int count = 0;
// The list in the .def file turns into one addition for each entry, so a content that is added
// there is counted here without further work. The macro is removed at once so that the list can be
// used elsewhere with another meaning.
#define CONTENT(name) count += CountOf(MyGuild::name());
#include "model/guild/GuildContents.def"
#undef CONTENT
    return count;
}

// News of the player's last guild that may still come after he has left it.
void ReceiveLateNews() {
    Receive(answer::GS_GUILD_MEMBER_LOGIN_NFY{
        .GuildMember = answer::INFO_GUILD_MEMBER{.UserInfo = answer::INFO_USER{.UserID = 9, .GuildID = Guild(50)},
                                                 .LoginStatus = 1}});
    Receive(answer::GS_GUILD_MEMBER_NFY{.GuildID = Guild(50), .GuildMemberInfo = Member(9, Rank::R1)});
    Receive(answer::GS_GUILD_MEMBER_ACK{.GuildID = Guild(50), .GuildMemberInfo = {Member(9, Rank::R1)}});
    Receive(answer::GS_GUILD_INFO_ACK{
        .GuildInfo = answer::INFO_GUILD{.GuildBase = answer::INFO_GUILD_BASE{.GuildID = Guild(50), .Name = "old"}}});
    Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{
        .GuildBuildings = {{.BuildingID = ObjID(EnumCategory::GuildBuilding, 1, 1), .GuildID = Guild(50)}}});
    Receive(
        answer::GS_GUILD_MINE_UPDATE_NFY{.Mines = {{.MineID = ObjID(EnumCategory::Mine, 1, 1), .GuildID = Guild(50)}}});
    Receive(answer::GS_GUILD_CHANGE_NAME_NFY{.GuildID = Guild(50), .Name = "old"});
    // This message names no guild. Only the users 8 and 9 can show the client that it isn't about
    // his present one.
    Receive(answer::GS_GUILD_CHANGE_MASTER_NFY{.OldMasterUserID = Player(8), .NewMasterUserID = Player(9)});
    Receive(answer::GS_GUILD_NOTICE_NFY{.Notice = answer::INFO_GUILD_NOTICE{.NoticeID = ObjID(1, 2), .GuildID = 50}});
    Receive(answer::GS_GUILD_LOG_NFY{.Log = answer::INFO_GUILD_LOG{.LogID = ObjID(1, 3), .GuildID = 50}});
    Receive(answer::GS_GUILD_APPLY_INFO_NFY{
        .GuildApply =
            answer::INFO_GUILD_APPLY{.GuildID = Guild(50), .UserInfo = answer::INFO_USER{.UserID = 9, .Name = "Kim"}}});
    Receive(answer::GS_ALLIANCE_APPLY_NFY{
        .AllianceApply = answer::INFO_GUILD_ALLIANCE_APPLY{.RecvGuildID = Guild(50), .SendGuildID = Guild(70)}});
    Receive(answer::GS_GUILD_SUPPORT_ASSET_NFY{
        .SupportAsset = {{.SupportID = ObjID(1, 4), .GuildID = 50, .ReceiverID = 7, .SupportType = 1}}});
    Receive(answer::GS_GUILD_GIFTBOX_NFY{.GiftBox = answer::INFO_GUILD_GIFTBOX{.GuildID = 50, .Level = 9}});
    Receive(answer::GS_CHAT_GUILD_SET_ACK{
        .ChatInfo = answer::INFO_CHAT_BASE{.ChatType = 1, .ChatID = 2, .SenderGuildID = 50, .Message = "bye"}});
}

TEST_F(GuildAnswers, LeaveNothingOfTheLastGuild) {
    // A notice and a post for the player give the guild something in its containers and a buff on
    // the commander, both of which must go when he leaves.
    const answer::INFO_GUILD rich{.Notices = {{.NoticeID = ObjID(1, 1), .Notice = "Hi"}}, .GuildRole = {General(7)}};
    const auto chats = [] { return ChatManager::ChatContainer().GetCurrentChatList(EnumChatType::Chat_GUILD).size(); };
    // CountOfAll can't see everything, so the buffs, the gift box, the guild's name and the chat
    // are asked one by one.
    const auto hasNothing = [&] {
        return !MyGuild::Exists() && User::GuildDBID() == 0 && Buffs() == 0 && !GuildMemberContainer::MyMember() &&
               CountOfAll() == 0 && !MyGuild::GuildGiftContainer().GiftBox() && MyGuild::BaseInfo().GuildName.empty() &&
               chats() == 0;
    };
    // The player quits, the guild is dissolved, or he is removed by others. The last way comes as
    // ordinary news about a member, and only the ID 7 shows that it is about himself.
    const std::function<void()> waysOut[] = {
        [] { Receive(answer::GS_GUILD_QUIT_ACK()); },
        [] { Receive(answer::GS_GUILD_DISMISS_ACK()); },
        [] {  // thrown out
            Receive(answer::GS_GUILD_MEMBER_NFY{
                .GuildID = Guild(50), .GuildMemberInfo = Member(7, Rank::R1), .Removed = 1});
        },
    };
    for (const auto& leave : waysOut) {
        JoinGuild(50, {Member(7, Rank::R1), Member(8, Rank::R5)}, rich);
        // Shows that there is something to lose. Without these checks, hasNothing would also hold
        // if joining had failed.
        EXPECT_EQ(Buffs(), 1u);
        EXPECT_EQ(MyGuild::GuildMemberContainer().Count(), 2);
        Receive(answer::GS_CHAT_GUILD_SET_ACK{
            .ChatInfo = answer::INFO_CHAT_BASE{.ChatType = 1, .ChatID = 1, .SenderGuildID = 50, .Message = "hi"}});
        EXPECT_EQ(chats(), 1);
        leave();
        EXPECT_TRUE(hasNothing());
        ReceiveLateNews();
        // These messages are sent without a guild's ID. They are kept out of ReceiveLateNews
        // because a player who has joined another guild could not tell them from news of his new
        // one.
        Receive(answer::GS_GUILD_ROLE_NFY{.RoleInfo = {General(7)}});
        Receive(answer::GS_GUILD_TAX_NFY{.Asset = {{.KIND = 1, .CurrTax = 5}}});
        Receive(answer::GS_GUILD_CHANGE_RANKNAME_NFY{.Rank = 1, .Name = "Recruit"});
        Receive(answer::GS_GUILD_BOOKMARK_UPDATE_NFY{.GuildBookmarks = {{.GameObjID = ObjID(1, 1), .Kind = 3}}});
        Receive(answer::GS_GUILD_MEMBER_WORKERS_NFY{.Workers = {{.TimedTask = {{.TaskUID = 4}}}}});
        EXPECT_TRUE(hasNothing());
    }

    JoinGuild(50, {Member(7, Rank::R1), Member(8, Rank::R5)}, rich);
    // He goes from one guild straight to the next without a message that he left. Guild 60 comes
    // without notices or posts, so whatever is found beyond its single member would be left over
    // from guild 50.
    JoinGuild(60, {Member(7, Rank::R1)});
    ReceiveLateNews();
    EXPECT_EQ(CountOfAll(), 1) << "only the player";
    EXPECT_EQ(chats(), 0);
    EXPECT_TRUE(MyGuild::BaseInfo().MasterID.IsEmpty());
    EXPECT_EQ(MyGuild::BaseInfo().GuildNick, "G60");
    // The late message brought the name "old" for guild 50, which must not be written into the
    // data of guild 60.
    EXPECT_EQ(MyGuild::BaseInfo().GuildName, "");
    EXPECT_EQ(Buffs(), 0u);
    // The same kind of message is taken when it carries the ID of the present guild, so the level
    // is 2 and not the 9 of the late one.
    Receive(answer::GS_GUILD_GIFTBOX_NFY{.GiftBox = answer::INFO_GUILD_GIFTBOX{.GuildID = 60, .Level = 2}});
    EXPECT_EQ(MyGuild::GuildGiftContainer().GiftBox()->Level, 2);
}

TEST_F(GuildAnswers, GrantAPostsBuffsToWhoHoldsIt) {
    std::vector<std::pair<std::uint64_t, std::uint64_t>> heard;
    const auto listen = [&](std::string_view, const EventParam& param) {
        const auto* const changed = param.As<UI_GUILD_ROLE_CHANGED>();
        heard.emplace_back(changed->PrevUserID, changed->CurUserID);
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {UI_GUILD_ROLE_CHANGED::ID});
    JoinGuild(50, {Member(7, Rank::R1)});
    // Each pair is the new holder and the number of buffs the player must then have. Giving him
    // the post twice in a row must not add a second buff, and 0 stands for a post without a
    // holder.
    for (const auto [holder, buffs] : {std::pair{8, 0u}, {7, 1u}, {7, 1u}, {8, 0u}, {7, 1u}, {0, 0u}}) {
        Receive(answer::GS_GUILD_ROLE_NFY{.RoleInfo = {General(holder)}});
        EXPECT_EQ(Buffs(), buffs) << holder;
    }
    // Each event starts with the holder that the one before ended with, from nobody to 8, then to
    // 7, and so on. The repeated message is told as well, as 7 to 7.
    EXPECT_EQ(heard, (decltype(heard){{0, 8}, {8, 7}, {7, 7}, {7, 8}, {8, 7}, {7, 0}}));
    EXPECT_FALSE(MyGuild::GuildRoleContainer().GetRole_ByUserID(0)) << "a free post has no holder";
}

TEST_F(GuildAnswers, MarkPlacesForAllMembers) {
    JoinGuild(50, {Member(7, Rank::R4)});
    const auto& marks = MyGuild::GuildBookmarkContainer();
    answer::INFO_GUILD_BOOKMARK rally{.GameObjID = ObjID(1, 1), .Kind = 3, .PosX = 100, .PosY = 200};
    // The same mark is sent twice. The first round creates it and shows a toast, the second finds
    // it already there and stays quiet.
    for (const int toasts : {1, 0}) {  // the second time, the mark only changes
        ToastMessage::RemoveAll();
        Receive(answer::GS_GUILD_BOOKMARK_CREATE_ACK{.GuildBookmarks = {rally}});
        EXPECT_EQ(ToastMessage::Count(), toasts);
    }
    EXPECT_EQ(marks.GetDataByBookmarkKind(EnumGuildBookmarkKind::Rally), marks.GetDataByPos(100, 200));
    // Flag 2 leaves the mark in the container and flag 1 takes it out, so only the value 1 may be
    // read as a removal.
    for (const auto [flag, count] : {std::pair{2, 1}, {1, 0}}) {
        rally.RemoveFlag = flag;
        Receive(answer::GS_GUILD_BOOKMARK_UPDATE_NFY{.GuildBookmarks = {rally}});
        EXPECT_EQ(marks.Count(), count);
    }
}

TEST_F(GuildAnswers, TellAllMembersOfTheGuildsNewShortName) {
    JoinGuild(50, {Member(7, Rank::R1)});
    Receive(answer::GS_GUILD_CHANGE_NICKNAME_NFY{.GuildID = Guild(60), .Name = "not ours"});
    Receive(answer::GS_GUILD_CHANGE_NICKNAME_NFY{.GuildID = Guild(50), .Name = "NEW"});
    EXPECT_EQ(MyGuild::BaseInfo().GuildNick, "NEW");
}

TEST_F(GuildAnswers, HandTheGuildOver) {
    JoinGuild(50, {Member(7, Rank::R5), Member(8, Rank::R3)});
    // A rank name chosen by the guild is set before the guild changes hands, to show that it is
    // kept.
    Receive(answer::GS_GUILD_CHANGE_RANKNAME_NFY{.Rank = 1, .Name = "Recruit"});
    LoadSample<COMMON_ROLE_INFO>("[TABLE]\nKIND  BuffReward\n1  -\n");
    Receive(answer::GS_GUILD_CHANGE_MASTER_ACK{.OldMasterUserID = Player(7), .NewMasterUserID = Player(8)});
    // The old master falls to the lowest rank rather than to the 3 of his successor, who becomes
    // the only R5. The master's ID and name must follow in the guild's base data as well.
    EXPECT_EQ(GuildMemberContainer::MyMember()->Rank, Rank::R1);
    EXPECT_EQ(MyGuild::GuildMemberContainer().GetMemberRankCount_Total(Rank::R5), 1);
    EXPECT_EQ(MyGuild::BaseInfo().MasterID, Player(8));
    EXPECT_EQ(MyGuild::BaseInfo().MasterName, "P8");
    EXPECT_EQ(MyGuild::GetRankName(Rank::R1), "Recruit");
    Receive(answer::GS_GUILD_CHANGE_RANKNAME_NFY{.Rank = 1, .Name = ""});
    EXPECT_EQ(MyGuild::GuildRankNameContainer().Count(), 0) << "an empty name gives the common one back";
}

TEST_F(GuildAnswers, ShowLoginsOneAfterTheOther) {
    JoinGuild(50, {Member(7, Rank::R1)});
    // The two logins put messages into the same queue as the ones pushed by hand below, so "third"
    // has to wait for its turn. The empty message is not shown and must not hold up the queue.
    for (const int user : {8, 9})
        Receive(answer::GS_GUILD_MEMBER_LOGIN_NFY{.GuildMember = Member(user, Rank::R1, true)});
    auto& logins = MyGuild::GuildLoginMessages();
    logins.Push({.Message = "third", .UserLV = 3});
    logins.Push({.Message = ""});
    std::vector<std::string> shown;
    // Looks every half second for 20 seconds, long enough for the queue to run dry. A text that
    // stays for several looks is noted once for each.
    for (int half = 0; half < 40; ++half) {  // half seconds
        logins.Update();
        const auto toast = Opened<GUI_GuildLoginToastMessageGadget>();
        if (toast) shown.push_back(toast->lblContent->text);
        engine::step(0.5);
    }
    ASSERT_FALSE(shown.empty());
    EXPECT_EQ(shown.back(), "third");
    EXPECT_FALSE(Opened<GUI_GuildLoginToastMessageGadget>());
    // Four looks half a second apart make the two seconds.
    EXPECT_EQ(std::ranges::count(shown, "third"), 4) << "two seconds at least";
}

TEST_F(GuildAnswers, CountTheLevelsBelowInAnAlliance) {
    struct Case {
        const char* name;
        std::vector<std::pair<int, std::vector<int>>> guilds;  // each with the guilds directly below it
        int depth;
    };
    // In the third case the way 50, 51, 53, 54 goes down three levels while 52 ends after one, so
    // 3 counts. In the last, 52 points back to 51, which has been visited, so the count stops at 2
    // instead of running for ever.
    const Case cases[] = {
        {"none", {}, 0},
        {"three children", {{50, {51, 52, 53}}, {51, {}}, {52, {}}, {53, {}}}, 1},
        {"the longest branch counts", {{50, {51, 52}}, {51, {53}}, {52, {}}, {53, {54}}, {54, {}}}, 3},
        {"a circle ends", {{50, {51}}, {51, {52}}, {52, {51}}}, 2},
    };
    JoinGuild(50, {Member(7, Rank::R1)});
    for (const Case& c : cases) {
        answer::INFO_GUILD_ALLIANCE_GROUP group;
        for (const auto& [guild, below] : c.guilds) {
            std::vector<ObjID> children;
            for (const int child : below) children.push_back(Guild(child));
            // The children of the player's own guild are needed twice: in the group itself and, as
            // for the other guilds, in its entry in the list.
            if (guild == 50) {
                for (const ObjID& child : children) group.ChildID.push_back({.AllianceGuildID = child});
            }
            group.GuildList.push_back({.GuildID = Guild(guild), .ChildID = children});
        }
        Receive(answer::GS_ALLIANCE_NFY{.AllianceGroup = group});
        EXPECT_EQ(MyGuild::GuildAllianceGroupContainer().GetMyDepth(), c.depth) << c.name;
        // Guild 51 is a child of the player's guild in each case but the first, where there is no
        // alliance. The ID 0 stands for no guild and must not count as related.
        EXPECT_EQ(MyGuild::BaseInfo().IsGuildRelation(51), c.depth > 0) << c.name;
        EXPECT_FALSE(MyGuild::BaseInfo().IsGuildRelation(0)) << c.name;
    }
}

TEST_F(GuildAnswers, TellOnceThatTaxesWereHandedOut) {
    JoinGuild(50, {Member(7, Rank::R1)});
    // Sends one message with the given taxes, numbered as kinds 1, 2, 3 in their order, and counts
    // the toasts it causes. Older toasts are removed first, so the result belongs to this message
    // alone.
    const auto toasts = [](std::vector<std::int64_t> taxes) {
        answer::GS_GUILD_TAX_NFY message;
        for (const std::int64_t tax : taxes)
            message.Asset.push_back({.KIND = std::ssize(message.Asset) + 1, .CurrTax = tax});
        ToastMessage::RemoveAll();
        Receive(message);
        return ToastMessage::Count();
    };
    EXPECT_EQ(toasts({0, 5, 6}), 0);
    // Kinds 2 and 3 fall from 5 and 6 to 0, which means they were handed out, and both together
    // give one toast. The same message again changes nothing and shows none.
    EXPECT_EQ(toasts({3, 0, 0}), 1);
    EXPECT_EQ(toasts({3, 0, 0}), 0);
}

}  // namespace
}  // namespace game
