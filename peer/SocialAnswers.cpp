// What the game server answers about others: what the player says to them, and what his guild keeps and agrees upon.
#include "GameAnswers.h"
#include "SampleRows.h"
#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "net/Error.h"
#include "net/answer/GS_ALLIANCE.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_CHATROOM.h"
#include "net/answer/GS_GEM.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_MAIL.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_CHATROOM.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MAIL.h"

namespace peer {

using namespace game;

// A line comes back to who has written it, and so do the answers.
template <class Ack, class Request>
static std::vector<Answer> Say(ChatPartner& partner, std::int64_t place, const Request& said, int language) {
    // The partner returns one or more lines for what was said, and each becomes a packet of its
    // own, in the same order. The time is passed in seconds.
    std::vector<Answer> answers;
    for (const auto& line :
         partner.Say(place, said.ChatType(), {Util::GetString(said.Message()), Util::GetString(said.Param())},
                     NowMS() / 1'000, language)) {
        Ack answer{.ChatInfo = line};
        // Some Ack types have a ChatRoomID and others don't. The test is made at compile time, so
        // one template serves both, and for a room the place is the room's ID.
        if constexpr (requires { answer.ChatRoomID; }) answer.ChatRoomID = place;
        answers.push_back(Make(answer));
    }
    return answers;
}

// What was said last in each channel, for who comes in: he would see nothing there until he drags the list.
std::vector<Answer> GameAnswers::LatestChats() const {
    constexpr int kPage = 20;
    // A chat ID of 0 stands for the end of the list, so this gives the newest 20 lines of a
    // channel.
    const auto latest = [&](std::int64_t place) { return m_partner->Before(place, 0, kPage); };
    std::vector<Answer> answers{
        Make(answer::GS_CHAT_SERVER_GET_ACK{.ServerID = 1, .ChatInfoList = latest(ChatPartner::kServer)}),
        Make(answer::GS_CHAT_GLOBAL_GET_NFY{.SVID = 1, .ChatInfoList = latest(ChatPartner::kGlobal)})};
    // A player without a guild gets two packets, for the server and for the world; the third would
    // be about a channel that he doesn't have.
    if (m_guilds.HasPlayer()) {
        answers.push_back(Make(answer::GS_CHAT_GUILD_GET_ACK{.ChatInfoList = latest(ChatPartner::kGuild)}));
    }
    return answers;
}

// Answers what belongs to chats and chat rooms. An empty result means either that the request
// isn't one of these or that it was dropped, for instance because the room doesn't exist.
// SocialAnswers can't tell the two apart and passes both on.
std::vector<Answer> GameAnswers::ChatAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    switch (request) {
        case ePACKET_ID::GS_CHAT_SERVER_SET_REQ:
            return Say<answer::GS_CHAT_SERVER_SET_ACK>(*m_partner, ChatPartner::kServer,
                                                       *Open<proto::GS_CHAT_SERVER_SET_REQ>(message), m_language);
        case ePACKET_ID::GS_CHAT_GLOBAL_SET_REQ:
            return Say<answer::GS_CHAT_GLOBAL_SET_ACK>(*m_partner, ChatPartner::kGlobal,
                                                       *Open<proto::GS_CHAT_GLOBAL_SET_REQ>(message), m_language);
        case ePACKET_ID::GS_CHAT_GUILD_SET_REQ:
            // This is the one chat request that is refused with a message for the player; the
            // other cases here that can't be fulfilled return nothing.
            if (!m_guilds.HasPlayer()) {
                constexpr int kIsInNoGuild = 18036;  // a key of text_guild
                return {Refusal(ePACKET_ID::GS_CHAT_GUILD_SET_ACK, kIsInNoGuild)};
            }
            // The partner gets the present members before the line is said, so that Say already
            // works with them.
            m_partner->Meet(MembersNow());
            return Say<answer::GS_CHAT_GUILD_SET_ACK>(*m_partner, ChatPartner::kGuild,
                                                      *Open<proto::GS_CHAT_GUILD_SET_REQ>(message), m_language);
        case ePACKET_ID::GS_CHAT_PERSONAL_SET_REQ: {
            const auto& said = *Open<proto::GS_CHAT_PERSONAL_SET_REQ>(message);
            if (said.UIDReceiver() <= 0) return {};
            // The request names a person, not a room. RoomWith turns the person into a room, and
            // its ID then serves as the place of the talk and goes back in the answer where the
            // packet has a field for it.
            const std::int64_t room = m_partner->RoomWith(said.UIDReceiver());
            return Say<answer::GS_CHAT_PERSONAL_SET_ACK>(*m_partner, room, said, m_language);
        }
        case ePACKET_ID::GS_CHAT_GROUP_SET_REQ: {
            const auto& said = *Open<proto::GS_CHAT_GROUP_SET_REQ>(message);
            // Here the request names the room itself, so it has to exist already.
            if (!m_partner->Room(said.ChatRoomID())) return {};
            return Say<answer::GS_CHAT_GROUP_SET_ACK>(*m_partner, said.ChatRoomID(), said, m_language);
        }
        case ePACKET_ID::GS_CHAT_SERVER_GET_REQ: {
            const auto& asked = *Open<proto::GS_CHAT_SERVER_GET_REQ>(message);
            // Pages backwards through the channel: ChatID is the line to start from and ReadCount
            // the length of the page. The other GET requests below work alike.
            return {Make(answer::GS_CHAT_SERVER_GET_ACK{
                .ServerID = 1,
                .ChatInfoList = m_partner->Before(ChatPartner::kServer, asked.ChatID(), asked.ReadCount())})};
        }
        case ePACKET_ID::GS_CHAT_GUILD_GET_REQ: {
            const auto& asked = *Open<proto::GS_CHAT_GUILD_GET_REQ>(message);
            return {Make(answer::GS_CHAT_GUILD_GET_ACK{
                .ChatInfoList = m_partner->Before(ChatPartner::kGuild, asked.ChatID(), asked.ReadCount())})};
        }
        case ePACKET_ID::GS_CHAT_GLOBAL_GET_REQ: {
            const auto& asked = *Open<proto::GS_CHAT_GLOBAL_GET_REQ>(message);
            return {Make(answer::GS_CHAT_GLOBAL_GET_ACK{
                .SVID = 1,
                .ChatInfoList = m_partner->Before(ChatPartner::kGlobal, asked.FromChatID(), asked.ReadCount())})};
        }
        case ePACKET_ID::GS_CHAT_PERSONAL_GET_REQ: {
            const auto& asked = *Open<proto::GS_CHAT_PERSONAL_GET_REQ>(message);
            // Rooms and channels share one range of places, so Before takes a room's ID just as it
            // takes kServer or kGuild.
            return {Make(answer::GS_CHAT_PERSONAL_GET_ACK{
                .ChatRoomID = asked.ChatRoomID(),
                .ChatInfoList = m_partner->Before(asked.ChatRoomID(), asked.StartChatID(), asked.ReadCount())})};
        }
        case ePACKET_ID::GS_CHAT_GROUP_GET_REQ: {
            const auto& asked = *Open<proto::GS_CHAT_GROUP_GET_REQ>(message);
            return {Make(answer::GS_CHAT_GROUP_GET_ACK{
                .ChatRoomID = asked.ChatRoomID(),
                .ChatInfoList = m_partner->Before(asked.ChatRoomID(), asked.StartChatID(), asked.ReadCount())})};
        }
        case ePACKET_ID::GS_CHAT_ALL_GET_REQ:
            // This and the two translation requests get an empty acknowledgement, without looking
            // at the message. Without these cases the requests would fall through to the end and
            // get no answer.
            return {Make(answer::GS_CHAT_ALL_GET_ACK{})};
        case ePACKET_ID::GS_CHAT_SERVER_TRANS_REQ:
            return {Make(answer::GS_CHAT_SERVER_TRANS_ACK{})};
        case ePACKET_ID::GS_CHAT_GUILD_TRANS_REQ:
            return {Make(answer::GS_CHAT_GUILD_TRANS_ACK{})};
        case ePACKET_ID::GS_USER_FIND_NAME_NEW_REQ:
            return {Make(m_partner->Find(Util::GetString(Open<proto::GS_USER_FIND_NAME_NEW_REQ>(message)->Name())))};
        case ePACKET_ID::GS_CHATROOM_GET_REQ: {
            const auto room = m_partner->Room(Open<proto::GS_CHATROOM_GET_REQ>(message)->ChatRoomID());
            // An unknown room gets no answer at all, not a refusal.
            if (!room) return {};
            return {Make(answer::GS_CHATROOM_GET_ACK{.ChatRoom = *room})};
        }
        case ePACKET_ID::GS_CHATROOM_READ_REQ: {
            const auto& read = *Open<proto::GS_CHATROOM_READ_REQ>(message);
            // The acknowledgement repeats what the client has sent. Nothing is noted here about
            // how far he has read.
            return {Make(answer::GS_CHATROOM_READ_ACK{
                .ChatRoomID = read.ChatRoomID(), .ChatID = read.ChatID(), .ChatRoomType = read.ChatRoomType()})};
        }
        case ePACKET_ID::GS_CHATROOM_CREATE_REQ: {
            // The message isn't opened: the partner founds the room in the player's language, and
            // ID, title and type come from what it has made.
            const auto& room = m_partner->Found(m_language);
            return {Make(answer::GS_CHATROOM_CREATE_ACK{
                .ChatRoomID = room.ChatRoomID, .Title = room.Title, .ChatRoomType = room.ChatRoomType})};
        }
        case ePACKET_ID::GS_CHATROOM_TITLE_SET_REQ: {
            const auto& asked = *Open<proto::GS_CHATROOM_TITLE_SET_REQ>(message);
            const std::string title = Util::GetString(asked.Title());
            if (!m_partner->Rename(asked.ChatRoomID(), title)) return {};
            return {Make(answer::GS_CHATROOM_TITLE_SET_ACK{.ChatRoomID = asked.ChatRoomID(), .Title = title})};
        }
        case ePACKET_ID::GS_CHATROOM_INVITE_REQ: {
            const auto& asked = *Open<proto::GS_CHATROOM_INVITE_REQ>(message);
            // Member may be missing in the message, so it is tested before it is used. Rename,
            // Invite and PutOut all report failure with false, and then there is no answer.
            if (!asked.Member() || !m_partner->Invite(asked.ChatRoomID(), *asked.Member())) return {};
            // Takes the last member for the one just invited, so Invite has to add new members at
            // the end. The room needs no test of its own, because Invite has just succeeded with
            // it.
            const auto member = m_partner->Room(asked.ChatRoomID())->Members.back();
            // The same member is sent twice: once as the answer to the invitation, and once as the
            // news that somebody has joined the room.
            return {Make(answer::GS_CHATROOM_INVITE_ACK{.ChatRoomID = asked.ChatRoomID(), .Member = member}),
                    Make(answer::GS_CHATROOM_NEWMEMBER_JOIN_NFY{
                        .ChatRoomID = asked.ChatRoomID(), .Member = member, .ChatRoomType = asked.ChatRoomType()})};
        }
        case ePACKET_ID::GS_CHATROOM_KICK_REQ: {
            const auto& asked = *Open<proto::GS_CHATROOM_KICK_REQ>(message);
            if (!asked.Member() || !m_partner->PutOut(asked.ChatRoomID(), asked.Member()->UID())) return {};
            // The acknowledgement names the member by UID alone; the other fields keep their
            // defaults.
            return {Make(
                answer::GS_CHATROOM_KICK_ACK{.ChatRoomID = asked.ChatRoomID(),
                                             .Member = answer::INFO_CHATROOM_MEMBER{.UID = asked.Member()->UID()}})};
        }
        case ePACKET_ID::GS_CHATROOM_LEAVE_REQ: {
            const auto& asked = *Open<proto::GS_CHATROOM_LEAVE_REQ>(message);
            // The result of leaving isn't looked at, so the acknowledgement goes out in any case.
            // Its UID is the player's own, as he is the one who goes.
            m_partner->Leave(asked.ChatRoomID());
            return {Make(answer::GS_CHATROOM_LEAVE_ACK{
                .ChatRoomID = asked.ChatRoomID(), .UID = m_account->userID, .ChatRoomType = asked.ChatRoomType()})};
        }
        case ePACKET_ID::GS_CHATROOM_GET_NICKNAME_REQ: {
            answer::GS_CHATROOM_GET_NICKNAME_ACK names;
            for (const auto& room : m_partner->Rooms()) {
                // Of each room the ID and the title are filled in; members and type stay at their
                // defaults.
                names.ChatRoom.push_back({.ChatRoomID = room.ChatRoomID, .Title = room.Title});
            }
            return {Make(names)};
        }
        case ePACKET_ID::GS_CHAT_BLOCK_SET_REQ: {
            const auto& asked = *Open<proto::GS_CHAT_BLOCK_SET_REQ>(message);
            const answer::INFO_CHAT_BLOCKUSER user{.BlockUserID = asked.BlockUID(),
                                                   .BlockUserName = Util::GetString(asked.BlockName())};
            // The list of blocked users is kept with the mail, not with the chat partner. The
            // record stored there is the same one that goes back to the client.
            m_post->Block(user);
            return {Make(answer::GS_CHAT_BLOCK_SET_ACK{.BlockUserInfo = user})};
        }
        case ePACKET_ID::GS_CHAT_BLOCK_DELETE_REQ: {
            const auto& asked = *Open<proto::GS_CHAT_BLOCK_DELETE_REQ>(message);
            const auto& users = asked.BlockUserID();
            for (const std::int64_t user : users) m_post->Unblock(user);
            // Returns all IDs that were asked for, whether or not they had been blocked.
            return {Make(answer::GS_CHAT_BLOCK_DELETE_ACK{.BlockUserID = {users.begin(), users.end()},
                                                          .BlockNameHead = Util::GetString(asked.BlockNameHead())})};
        }
        default:
            return {};
    }
}

// The price of one step of a donation. It is read from the first row alone, whichever building or
// research the gift is for. A table without rows gives 0, which both callers refuse as a price
// below 1.
static std::int64_t GoldForStep(std::string_view table) {
    const auto rows = SampleRows(table, "[TABLE]");
    return rows.empty() ? 0 : rows.front().Number("ConsumptionPerGoldDonation");
}
// Puts a message to the guild into the post and makes the packet that shows it to the player, so
// he gets his own letter back.
Answer GameAnswers::MailToGuild(const std::string& text) {
    return Make(m_post->Bring({.category = EnumMailCategory::Message,
                               .type = EnumMail::GuildMessage,
                               .title = "MAIL_TO_GUILD",
                               .contents = text},
                              NowMS() / 1'000));
}
// Tries its own cases first, then ChatAnswers, then AllianceAnswers. A refusal is an answer too,
// so a refused request goes no further. Most cases follow one order: test, change the state, then
// build the packets from the new state.
std::vector<Answer> GameAnswers::SocialAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    const std::int64_t now = NowMS() / 1'000;
    // A gift consists of 1 to 100 steps of 200 each, so at most 20,000 arrive at once. Three steps
    // bring 600 and cost three times the gold of GoldForStep.
    constexpr std::int64_t kStep = 200, kMostSteps = 100;  // of food, as the guild's tables say
    switch (request) {
        case ePACKET_ID::GS_GUILD_BOOKMARK_CREATE_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_BOOKMARK_CREATE_REQ>(message);
            // Sends back what the board returns, not what was asked, because the client needs the
            // bookmark as it is kept in order to rename or delete it later.
            return {Make(answer::GS_GUILD_BOOKMARK_CREATE_ACK{
                .GuildBookmarks = {m_board.Keep({.Kind = asked.Kind(),
                                                 .Name = Util::GetString(asked.Name()),
                                                 .PosX = asked.PosX(),
                                                 .PosY = asked.PosY(),
                                                 .TargetObjID = ObjID(asked.TargetObjID())})}})};
        }
        case ePACKET_ID::GS_GUILD_BOOKMARK_MODIFY_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_BOOKMARK_MODIFY_REQ>(message);
            const auto* const place = m_board.Rename(ObjID(asked.BookmarkID()), Util::GetString(asked.Name()));
            if (!place) return Refuse(request, true);
            return {Make(answer::GS_GUILD_BOOKMARK_MODIFY_ACK{.GuildBookmarks = {*place}})};
        }
        case ePACKET_ID::GS_GUILD_BOOKMARK_DELETE_REQ: {
            const ObjID place(Open<proto::GS_GUILD_BOOKMARK_DELETE_REQ>(message)->BookmarkID());
            if (!m_board.Forget(place)) return Refuse(request, true);
            return {Make(answer::GS_GUILD_BOOKMARK_DELETE_ACK{.BookmarkID = place})};
        }
        case ePACKET_ID::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ>(message);
            const std::int64_t steps = asked.ContributeCount(), gold = GoldForStep("COMMON_GUILD_BUILDING_INFO");
            // The range is tested before the price is multiplied, so the product stays within 100
            // times the price. A count of 0 or below would otherwise make the gift free or even
            // pay the player.
            if (steps < 1 || steps > kMostSteps || gold < 1 || !CanPay({.gold = gold * steps}))
                return Refuse(request, true);
            // Give comes before Pay: if there is no such building, the request is refused and no
            // gold is gone. CanPay has been asked before, so the price is known to be covered when
            // Give changes the building.
            const auto* const building = m_yard.Give(ObjID(asked.BuildingID()), kStep * steps);
            if (!building) return Refuse(request, true);
            Pay({.gold = gold * steps});
            // The packets are made from left to right, so Supplies() is asked after the payment
            // and after RaiseGuild, and shows what is left then.
            return {Make(answer::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_ACK{.Member = MemberNow(), .Building = *building}),
                    RaiseGuild(kStep * steps, EnumResourcePoint::GuildCoinAmountBuild),
                    Changed({.Assets = Supplies()})};
        }
        case ePACKET_ID::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ>(message);
            const std::int64_t steps = asked.ContributeCount(), gold = GoldForStep("COMMON_GUILD_RESEARCH_INFO");
            const bool isAble = steps > 0 && steps <= kMostSteps && gold > 0 && CanPay({.gold = gold * steps});
            // Give stands behind the test of isAble, so research isn't raised by a gift that can't
            // be paid. Whether there is war goes into both Give and Research, and the two have to
            // be asked alike.
            if (!isAble || !m_friends.Give(asked.Kind(), kStep * steps, m_field->IsAtWar()))
                return Refuse(request, true);
            Pay({.gold = gold * steps});
            return {Make(answer::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_ACK{
                        .GuildMember = MemberNow(), .GuildResearch = m_friends.Research(m_field->IsAtWar())}),
                    RaiseGuild(kStep * steps, EnumResourcePoint::GuildCoinAmountLab), Changed({.Assets = Supplies()})};
        }
        case ePACKET_ID::GS_GUILD_HELP_MEMBER_REQUEST_REQ: {
            if (!m_guilds.HasPlayer()) return Refuse(request, true);
            answer::GS_GUILD_HELP_MEMBER_REQUEST_ACK asked;
            answer::GS_GUILD_MEMBER_WORKERS_NFY works;
            // One request may name several tasks. Those that are unknown, finished or asked for
            // already are skipped, and the rest still go through: of three tasks with one
            // finished, two are asked for.
            for (const std::int64_t task : Open<proto::GS_GUILD_HELP_MEMBER_REQUEST_REQ>(message)->TaskUIDs()) {
                const answer::INFO_TIMEDTASK* const work = FindWork(task);
                // EndTime is game time in milliseconds. A task that ends at this very moment
                // counts as finished.
                const bool goesOn = work && work->EndTime > GameTimeMS();
                if (!goesOn || std::ranges::count(m_friends.Asked(), task) > 0) continue;
                asked.TaskUIDs.push_back(task);
                // Both lists grow together, so the acknowledgement and the news about the workers
                // name the same tasks in the same order.
                works.Workers.push_back(m_friends.Ask(*work, Know(m_account->userID), GameTimeMS()));
            }
            // It is a refusal only when nothing is left to ask for.
            if (asked.TaskUIDs.empty()) return Refuse(request, true);
            return {Make(asked), Make(works)};
        }
        case ePACKET_ID::GS_GUILD_MINE_HARVEST_REQ: {
            const ObjID mine(Open<proto::GS_GUILD_MINE_HARVEST_REQ>(message)->MineID());
            // Game time, unlike now, which comes from NowMS(). The yard, the field and the
            // acknowledgement get this same number, so they agree on when the mine was harvested.
            const std::int64_t gameSeconds = GameTimeMS() / 1'000;
            // If the yard says no, nothing else has been touched yet: neither supplies nor coins.
            if (!m_yard.Harvest(mine, gameSeconds)) return Refuse(request, true);
            m_field->Harvest(gameSeconds);
            // Coins are given only when IsPast() is false, while the yard and the field are
            // harvested in either case. They lie in the payments of the world, outside the
            // player's own field, so the new sum is sent in a packet of its own.
            if (!IsPast()) m_world.payments.GiveCoins(m_account->userID, "mine.coins");
            return {Changed({.Assets = Supplies()}), TellPlace(mine),
                    Make(answer::GS_GUILD_MINE_HARVEST_ACK{
                        .MineID = mine, .Amount = GuildYard::kGems, .HarvestTime = gameSeconds}),
                    Make(answer::GS_GEM_REFRESH_NFY{.CurCoin = m_world.payments.Coins(m_account->userID)})};
        }
        case ePACKET_ID::GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_REQ:
            // There must be something of the guild on the map to gather at. The place in the
            // answer is fixed and doesn't depend on the request.
            if (m_yard.OnTheMap().empty()) return Refuse(request, true);
            m_yard.hasInvited = true;
            return {Make(
                answer::GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_ACK{.PosX = 114, .PosY = 63, .Asset = Supplies()})};
        case ePACKET_ID::GS_GUILD_REFRESH_JOIN_MOVE_REQ:
            return {Make(answer::GS_GUILD_REFRESH_JOIN_MOVE_ACK{})};
        case ePACKET_ID::GS_GUILD_REFRESH_TIME_ATTEND_REQ:
            // This request and the next change nothing here; they return the member as he is now.
            return {Make(answer::GS_GUILD_REFRESH_TIME_ATTEND_ACK{.MemberInfo = MemberNow()})};
        case ePACKET_ID::GS_GUILD_REFRESH_TIME_DONATION_BONUS_REQ:
            return {Make(answer::GS_GUILD_REFRESH_TIME_DONATION_BONUS_ACK{.MemberInfo = MemberNow()})};
        case ePACKET_ID::GS_GUILD_MAIL_SEND_REQ:
            return {Make(answer::GS_GUILD_MAIL_SEND_ACK{}),
                    MailToGuild(Util::GetString(Open<proto::GS_GUILD_MAIL_SEND_REQ>(message)->Message()))};
        case ePACKET_ID::GS_MAIL_LOCK_STATE_UPSERT_REQ: {
            const auto& asked = *Open<proto::GS_MAIL_LOCK_STATE_UPSERT_REQ>(message);
            // Any number but 0 locks the mail. The acknowledgement repeats the number as it was
            // sent, not just 0 or 1.
            if (!m_post->Lock(asked.MailID(), asked.LockState() != 0)) return Refuse(request, true);
            return {
                Make(answer::GS_MAIL_LOCK_STATE_UPSERT_ACK{.MailID = asked.MailID(), .LockState = asked.LockState()})};
        }
        case ePACKET_ID::GS_MAIL_SHARE_REQ: {
            const auto& asked = *Open<proto::GS_MAIL_SHARE_REQ>(message);
            // Without a guild nothing is shared, as there is nobody to see it. Both reasons to
            // refuse end in the same empty value, so one test covers them.
            const auto type = m_guilds.HasPlayer() ? m_post->Share(asked.MailID()) : std::nullopt;
            if (!type) return Refuse(request, true);
            constexpr std::int64_t kDay = 24 * 60 * 60;
            // The order of the values is fixed by the text that they fill in: type, level, name,
            // mail and the end. The end is a day after the present game time in seconds, so 1,000
            // gives 87,400. The line itself is dated with now, the other clock.
            const auto line =
                m_partner->Notice(ChatPartner::kGuild, eChatSystemType::CHATTYPE_MAIL_SHARE, "CHAT_REPORT_SHARED",
                                  {std::to_string(*type), std::to_string(asked.LV()), Util::GetString(asked.Name()),
                                   std::to_string(asked.MailID()), std::to_string(GameTimeMS() / 1'000 + kDay)},
                                  now);
            // The notice travels in the same packet as an ordinary line in the guild's chat, so it
            // appears there without a packet of its own kind.
            return {Make(answer::GS_MAIL_SHARE_ACK{}), Make(answer::GS_CHAT_GUILD_SET_ACK{.ChatInfo = line})};
        }
        case ePACKET_ID::GS_MAIL_SHARE_GET_REQ: {
            const auto shared = m_post->Shared(Open<proto::GS_MAIL_SHARE_GET_REQ>(message)->MailID(), now);
            if (!shared) return Refuse(request, true);
            return {Make(*shared)};
        }
        default:
            break;
    }
    // An empty result sends the request on to the last group. A chat request that was dropped goes
    // there as well, finds no case and stays without an answer.
    auto answers = ChatAnswers(request, message);
    return answers.empty() ? AllianceAnswers(request, message) : answers;
}

std::vector<Answer> GameAnswers::AllianceAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    // Adds a letter when a guild has lost its leader or got another one through what was just
    // done. It compares with the leader from before, so the caller has to read him before changing
    // anything. A guild that had no leader causes no letter.
    const auto tellWhoIsLeft = [&](std::vector<Answer> answers, const ObjID& guild, const ObjID& leader) {
        if (leader.IsEmpty() || m_guilds.Leader(guild) == leader) return answers;
        answers.push_back(Make(m_post->Bring({.category = EnumMailCategory::Notice,
                                              .type = EnumMail::Notice,
                                              .title = "MAIL_GUILD_FOLLOWS",
                                              .contents = "MAIL_GUILD_FOLLOWS_TEXT",
                                              .names = {m_guilds.NameOf(guild), m_guilds.NameOf(leader)}},
                                             NowMS() / 1'000)));
        return answers;
    };
    const auto ally = [&](auto asked, const ObjID& guild, GuildHall::Place place) {
        // Both are noted before Ally is called, since they are needed below to see what it has
        // changed.
        const ObjID leader = m_guilds.Leader(guild);
        const auto applications = m_guilds.Applications();
        // Own() is asked first, so Ally isn't called for a player without a guild.
        if (!m_guilds.Own() || !m_guilds.Ally(guild, place)) {
            return std::vector{Refusal(asked.kProtocol, static_cast<int>(proto::Error::E_GUILD_ALLIANCE_APPLY_FAIL))};
        }
        std::vector answers{Make(asked), Make(answer::GS_ALLIANCE_NFY{.AllianceGroup = m_guilds.Alliance()})};
        // Fewer applications than before mean that this alliance has settled one, and the client
        // is told to remove it. With one before and none after, the news goes out; with one before
        // and after, it doesn't. The comparison also ensures that there is a first one to take.
        if (m_guilds.Applications().size() < applications.size()) {
            answers.push_back(Make(answer::GS_ALLIANCE_APPLY_NFY{.AllianceApply = applications.front(), .Remove = 1}));
        }
        return tellWhoIsLeft(std::move(answers), guild, leader);
    };
    const auto part = [&](auto told, const ObjID& guild) {
        // Serves both leaving and putting out. An empty result stands for no guild of his own or
        // for a failed parting, and both are refused.
        const auto name = m_guilds.Own() ? m_guilds.Part(guild) : std::nullopt;
        if (!name) return Refuse(request, true);
        // Asked after Part, so the client gets the alliance as it is without the guild that has
        // gone.
        told.AllianceGroup = m_guilds.Alliance();
        told.GuildNick = *name;
        return std::vector{Make(told)};
    };
    switch (request) {
        case ePACKET_ID::GS_ALLIANCE_INFO_REFRESH_REQ:
            return {Make(answer::GS_ALLIANCE_INFO_REFRESH_ACK{.AllianceGroup = m_guilds.Alliance()})};
        case ePACKET_ID::GS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ:
            // Place is where the other guild will stand, seen from the player's: the parent is
            // above and the child below. The empty packet handed over decides the type of the
            // answer.
            return ally(answer::GS_ALLIANCE_APPLY_SEND_TO_PARENT_ACK(),
                        ObjID(Open<proto::GS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ>(message)->RecvGuildID()),
                        GuildHall::Place::Above);
        case ePACKET_ID::GS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ:
            return ally(answer::GS_ALLIANCE_APPLY_SEND_TO_CHILD_ACK(),
                        ObjID(Open<proto::GS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ>(message)->RecvGuildID()),
                        GuildHall::Place::Below);
        case ePACKET_ID::GS_ALLIANCE_APPLY_ASSIGN_REQ:
        case ePACKET_ID::GS_ALLIANCE_REFUSE_APPLY_REQ: {
            const bool isWelcome = request == ePACKET_ID::GS_ALLIANCE_APPLY_ASSIGN_REQ;
            const auto applications = m_guilds.Applications();
            // The two requests are different messages, so each must be opened as its own type,
            // although the same field is read from both.
            const ObjID guild(isWelcome ? Open<proto::GS_ALLIANCE_APPLY_ASSIGN_REQ>(message)->SendID()
                                        : Open<proto::GS_ALLIANCE_REFUSE_APPLY_REQ>(message)->SendID());
            const ObjID leader = m_guilds.Leader(guild);
            // Applications and leader have been read before this, because settling may change
            // them. After a success the first application is reported as removed, whether the
            // guild was accepted or refused, so Settle may succeed only if there was one.
            if (!m_guilds.Settle(guild, isWelcome)) return Refuse(request, true);
            const auto group = m_guilds.Alliance();
            return tellWhoIsLeft(
                {isWelcome ? Make(answer::GS_ALLIANCE_APPLY_ASSIGN_ACK{.AllianceGroup = group})
                           : Make(answer::GS_ALLIANCE_REFUSE_APPLY_ACK{.AllianceGroup = group}),
                 Make(answer::GS_ALLIANCE_APPLY_NFY{.AllianceApply = applications.front(), .Remove = 1})},
                guild, leader);
        }
        case ePACKET_ID::GS_ALLIANCE_QUIT_REQ:
            // An empty ID stands for the player's own guild; to put another one out, its ID is
            // passed.
            return part(answer::GS_ALLIANCE_QUIT_ACK(), ObjID());
        case ePACKET_ID::GS_ALLIANCE_KICK_REQ:
            return part(answer::GS_ALLIANCE_KICK_ACK(),
                        ObjID(Open<proto::GS_ALLIANCE_KICK_REQ>(message)->kickGuildID()));
        default:
            // This is the last group that is tried, so an unknown request ends here without an
            // answer.
            return {};
    }
}

}  // namespace peer
