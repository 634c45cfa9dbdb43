/*
 * Answers requests about belonging to a guild: finding, joining, founding, changing and leaving
 * one. All ways in end in Join, which needs me.guilds to name the new guild already; it puts away
 * the state of the previous guild in me.leftGuilds and restores or builds that of the new one.
 * Both ways out end in LeaveGuild, which does not put that state away itself but leaves this to
 * the next Join. TellWhoJoins answers no request: it adds what has come due by the clock. Handlers
 * that change a guild go through me.guilds->Own() and stay silent when it gives null.
 */
#include "peer/guild/GuildAnswers.h"

#include <tuple>

#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "data/shown/GuildMark.h"
#include "net/Error.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_GUILD.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "peer/Clock.h"
#include "peer/Life.h"
#include "peer/OnRequest.h"
#include "peer/People.h"
#include "peer/Player.h"
#include "peer/Told.h"
#include "peer/Words.h"
#include "peer/chat/ChatRooms.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Siege.h"
#include "peer/field/SiegeAnswers.h"
#include "peer/field/Trips.h"
#include "peer/guild/GuildBoard.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/GuildFriends.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/GuildYard.h"
#include "peer/guild/LeftGuilds.h"
#include "peer/guild/Membership.h"
#include "peer/items/Purse.h"
#include "peer/mail/Mailbox.h"
#include "peer/missions/MissionBook.h"

namespace peer {

using namespace game;

// Settles the player in the guild that me.guilds already holds, so GuildHall::Join or Found must
// have run before. The caller passes the answer that fits its request; any type with GuildInfo and
// GuildMember will do, and both are filled in here.
template <class Joined>
static Answers Join(Player& me, Joined joined) {
    const ObjID guild = me.guilds->Guild().GuildBase.Get()->GuildID;
    const bool isNew = me.guilds->IsNew();
    const std::string name = Name(me, me.id);
    // The fair still names the guild whose state the four objects hold, even if the player has
    // left it since. It is saved before anything below overwrites it. An empty ID means that there
    // was no guild before. Whoever leaves guild A and joins A again has its state saved here and
    // found again on the next line.
    if (!me.fair->Guild().IsEmpty()) (*me.leftGuilds)[me.fair->Guild()] = {*me.friends, *me.fair, *me.board, *me.yard};
    // A guild that has just been founded is always set up from scratch, even if its ID were among
    // those left.
    if (const auto known = me.leftGuilds->find(guild); known != me.leftGuilds->end() && !isNew) {
        // The order in std::tie must be the same as in the braces above, where the state was
        // stored. The entry stays in the map and is overwritten the next time the player moves on.
        std::tie(*me.friends, *me.fair, *me.board, *me.yard) = known->second;
        me.board->Log(GuildBoard::kJoined, {name}, NowMS() / 1000);
    } else {
        *me.yard = {};
        // The yard was emptied first, so that nothing of the previous guild's land stays among the
        // new buildings.
        me.yard->Furnish(guild, isNew);
        me.board->Begin(guild, MemberNow(me), name, NowMS() / 1000, me.language);
        me.friends->Meet(guild, me.id, NowMS() / 1000);
        me.fair->Open(guild, MemberNow(me), Time(me), me.language);
    }
    // From here on the yard is the right one in both cases, restored or furnished, so the map can
    // take over its objects and harvests.
    me.map->Show(me.yard->OnTheMap());
    me.map->Harvest(me.yard->Harvested());
    // The guild and its members are described only now, since board, friends, fair and yard must
    // belong to the new guild first.
    joined.GuildInfo = GuildNow(me);
    joined.GuildMember = MeetMembers(me);
    // Joining counts as having heard of guilds, just like the client's confirmation in
    // GS_USER_CONFIRM_RECOMMEND_GUILD_REQ.
    me.told->hasHeardOfGuild = true;
    const auto missions = me.missions->Do(EnumMissionCategory::GuildJoin, 0);
    Answers answers{Make(joined),
                    Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = missions}),
                    Make(answer::GS_GUILD_FESTIVAL_ASSET_NFY{.Assets = me.fair->Assets()}),
                    Make(me.yard->RebuildPoints(GameTimeMS(me) / 1000)),
                    Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(me), .FieldObjects = me.yard->OnTheMap()}),
                    TellPlace(me, GuildYard::kMine),
                    Changed(me, {.Assets = Supplies(me)})};  // one asset tells whether this guild has offered its land
    // The raid of the guild that the player has left goes on without him.
    if (const auto gone = me.map->Vanish(); !gone.empty()) answers.push_back(TellGone(me, gone));
    return answers;
}

// Takes the player out of his guild; told is the answer that fits the request. The yard keeps its
// objects here, which lets the last answers still name what disappears from the map.
template <class Ack>
static Answers LeaveGuild(Player& me, const Ack& told) {
    // Read before Leave, because the siege below must be compared with the guild that he was in.
    const ObjID guild = me.guilds->OfPlayer();
    // False means that the guild has ended with his leaving. Only then does it lose a city that it
    // had taken.
    const bool goesOn = me.guilds->Leave();
    me.chat->LeaveGuild();
    me.map->Show({});  // on this small map all guilds have the same land
    // These marches are put into me.news and not among the answers returned here.
    for (const auto& march : me.trips->LeaveCity(GameTimeMS(me))) me.news.push_back(Tell(march));
    if (!goesOn && me.siege->IsTakenBy(guild)) GiveUpCity(me);
    return {Make(told), TellGone(me, me.yard->OnTheMap()), TellPlace(me, GuildYard::kMine), TellPlace(me, Siege::kCity),
            TellPlace(me, Siege::kTower)};
}

// Someone's reply to the player's invitation, as a letter in the player's language. There are
// three outcomes: he is in this guild already, he declines because he has another guild or too
// high a level, or he joins.
static Answers AnswerInvitation(Player& me, const Person& person) {
    const auto write = [&](std::string_view english) {
        return Make(me.mail->BringFrom(person.id, person.name, InLanguage(me.language, english), NowMS() / 1000));
    };
    constexpr int kModest = 4;  // highest level of people who accept an invitation
    const auto member = me.guilds->Of(person.id);
    if (member && member->guild.GuildID == me.guilds->OfPlayer()) {
        return {write("Thank you, but I am in your guild already.")};
    }
    // Level 4 still accepts and level 5 declines. Members of the player's own guild have been
    // dealt with above, so member here means another guild.
    if (member || person.level > kModest) {
        return {write("Thank you for inviting me, but I have other plans.")};
    }
    Answers answers = TakeIn(me, person);
    // He may have applied as well. The application is then taken off the board, and Remove = 1
    // lets the client drop it from its list.
    if (const auto application = me.board->Settle(person.id)) {
        answers.push_back(Make(answer::GS_GUILD_APPLY_INFO_NFY{.GuildApply = *application, .Remove = 1}));
    }
    answers.push_back(write("Thank you for inviting me. I have joined your guild."));
    return answers;
}

// Adds up to three independent events to the answers: a guild admits the player, someone applies
// to his guild, or an invited person replies. Each is taken from its queue or timer when due, so
// calling this often is expected and mostly adds nothing.
void TellWhoJoins(Player& me, Answers& answers) {
    const std::int64_t now = NowMS() / 1000;
    if (const auto guild = me.guilds->TakesHimIn(now)) {
        const std::string name = me.guilds->NameOf(*guild);
        // Must come before Join below, which reads the new guild from me.guilds.
        me.guilds->Join(*guild, me.id);
        for (Answer& joined : Join(me, answer::GS_GUILD_APPLY_NFY())) answers.push_back(std::move(joined));
        answers.push_back(Make(me.mail->Bring({.category = EnumMailCategory::Notice,
                                               .type = EnumMail::Notice,
                                               .title = "MAIL_GUILD_JOINED",
                                               .contents = "MAIL_GUILD_JOINED_TEXT",
                                               .names = {name}},
                                              now)));
    }
    // Applications are looked at only while the player has a guild of his own. GoOn gives an
    // application out once, so it has to be dealt with now.
    const auto application = me.guilds->Own() ? me.board->GoOn(now) : std::nullopt;
    if (application && me.guilds->Of(application->UserInfo.Get()->UserID)) {  // has joined by invitation already
        // The application is removed without a word to the client, which has not been told of it.
        me.board->Settle(application->UserInfo.Get()->UserID);
    } else if (application) {
        answers.push_back(Make(answer::GS_GUILD_APPLY_INFO_NFY{.GuildApply = *application}));
    }
    // HasPlayer is asked after the admission above, so a guild joined in this same call counts.
    // TakeAnswered removes the invitation it returns, even if FindPerson then finds nobody.
    const auto invited = me.guilds->HasPlayer() ? me.board->TakeAnswered(now) : std::nullopt;
    if (const Person* const person = invited ? FindPerson(*invited) : nullptr) {
        for (Answer& each : AnswerInvitation(me, *person)) answers.push_back(std::move(each));
    }
}

// Guilds that match the word, or the full list when no word is given. The stored entry of the
// player's own guild is brought up to date with its present power and number of members.
static std::vector<answer::INFO_GUILD_LIST> ListGuilds(Player& me, std::string_view word = {}) {
    auto list = me.guilds->List(word);
    for (answer::INFO_GUILD_LIST& each : list) {
        if (ObjID(each.GuildID) != me.guilds->OfPlayer()) continue;  // other guilds have no members but their own
        const answer::INFO_GUILD_BASE his = *GuildNow(me).GuildBase.Get();
        each.BattlePower = his.BattlePower;
        each.MemberCount = his.MemberCount;
    }
    return list;
}

// The list is not divided: everything goes out as page 1.
Answers OnRequest::GS_GUILD_LIST_REQ(Player& me, const proto::GS_GUILD_LIST_REQ&) {
    return {Make(answer::GS_GUILD_LIST_ACK{.Page = 1, .Guilds = ListGuilds(me)})};
}

Answers OnRequest::GS_GUILD_LIST_SEARCH_REQ(Player& me, const proto::GS_GUILD_LIST_SEARCH_REQ& asked) {
    const auto word = Util::GetString(asked.SearchWord());
    return {Make(answer::GS_GUILD_LIST_SEARCH_ACK{.GuildList = ListGuilds(me, word)})};
}

Answers OnRequest::GS_GUILD_APPLY_INFO_BY_USER_REQ(Player& me, const proto::GS_GUILD_APPLY_INFO_BY_USER_REQ&) {
    return {Make(answer::GS_GUILD_APPLY_INFO_BY_USER_ACK{
        .GuildApply = answer::INFO_GUILD_APPLY_BY_USER{.GuildID = me.guilds->Applied()}})};
}

// The player's own guild is described as it is now, from GuildNow. Another one comes from its
// stored description, with its texts translated for the player.
Answers OnRequest::GS_GUILD_BASE_INFO_REQ(Player& me, const proto::GS_GUILD_BASE_INFO_REQ& asked) {
    const ObjID guild(asked.GuildID());
    if (guild.IsEmpty()) {  // the request is about a player without a guild
        return {
            Refusal(ePACKET_ID::GS_GUILD_BASE_INFO_ACK, static_cast<int>(proto::Error::E_GUILD_ALLIANCE_NOT_FOUND))};
    }
    const bool isHis = guild == me.guilds->OfPlayer();
    const auto shown = isHis ? *GuildNow(me).GuildBase.Get() : Translated(me, me.guilds->Describe(guild));
    return {Make(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo = shown})};
}

Answers OnRequest::GS_GUILD_MEMBER_REQ(Player& me, const proto::GS_GUILD_MEMBER_REQ& asked) {
    const ObjID guild(asked.GuildID());
    auto members = me.guilds->Members(guild);
    for (auto& member : members) Complete(me, member);
    return {Make(answer::GS_GUILD_MEMBER_ACK{.GuildID = guild, .GuildMemberInfo = std::move(members)})};
}

// The two steps belong together: me.guilds records the membership, then Join above builds the
// state and the answers from it.
Answers OnRequest::GS_GUILD_JOIN_REQ(Player& me, const proto::GS_GUILD_JOIN_REQ& asked) {
    me.guilds->Join(ObjID(asked.GuildID()), me.id);
    return Join(me, answer::GS_GUILD_JOIN_ACK());
}

Answers OnRequest::GS_GUILD_JOIN_BY_INVITE_REQ(Player& me, const proto::GS_GUILD_JOIN_BY_INVITE_REQ& asked) {
    me.guilds->Join(ObjID(asked.GuildID()), me.id);
    return Join(me, answer::GS_GUILD_JOIN_BY_INVITE_ACK());
}

// Only confirms the application. The admission comes later through TellWhoJoins, once TakesHimIn
// names a guild.
Answers OnRequest::GS_GUILD_APPLY_REQ(Player& me, const proto::GS_GUILD_APPLY_REQ& asked) {
    me.guilds->Apply(ObjID(asked.GuildID()), NowMS() / 1000);
    return {Make(answer::GS_GUILD_APPLY_ACK{})};
}

static constexpr int kGuildIsCalledSo = 18035;  // a key of text_guild

// Founds a guild for 100 gold. Name and short name are both tested before the payment, so a name
// in use costs nothing.
Answers OnRequest::GS_GUILD_CREATE_REQ(Player& me, const proto::GS_GUILD_CREATE_REQ& asked) {
    constexpr std::int64_t kPrice = 100;  // GUILD_CREATE_COST
    if (IsGuildCalled(Util::GetString(asked.Name())) || IsGuildCalled(Util::GetString(asked.NickName())))
        return {Refusal(ePACKET_ID::GS_GUILD_CREATE_ACK, kGuildIsCalledSo)};
    if (!Pay(me, {.gold = kPrice})) return {};
    me.guilds->Found(asked, me.id);
    // Supplies is read after Pay, so the answer shows the gold already reduced. Found has to come
    // first because Join looks up the new guild.
    return Join(me, answer::GS_GUILD_CREATE_ACK{.Asset = Supplies(me)});
}

Answers OnRequest::GS_GUILD_QUIT_REQ(Player& me, const proto::GS_GUILD_QUIT_REQ&) {
    return LeaveGuild(me, answer::GS_GUILD_QUIT_ACK{});
}

// Runs the same course as quitting. Whether the guild goes on is decided by me.guilds->Leave(),
// not by which of the two requests came.
Answers OnRequest::GS_GUILD_DISMISS_REQ(Player& me, const proto::GS_GUILD_DISMISS_REQ&) {
    return LeaveGuild(me, answer::GS_GUILD_DISMISS_ACK{});
}

Answers OnRequest::GS_USER_CONFIRM_RECOMMEND_GUILD_REQ(Player& me, const proto::GS_USER_CONFIRM_RECOMMEND_GUILD_REQ&) {
    me.told->hasHeardOfGuild = true;
    return {Make(answer::GS_USER_CONFIRM_RECOMMEND_GUILD_ACK{})};
}

static constexpr std::int64_t kNamePrice = 50, kMarkPrice = 20;  // as COMMON_CONST_INFO has them

// Renames the player's guild for 50 gold. The tests for ownership and for a name in use come
// before the payment, so a refusal is free.
Answers OnRequest::GS_GUILD_CHANGE_NAME_REQ(Player& me, const proto::GS_GUILD_CHANGE_NAME_REQ& asked) {
    answer::INFO_GUILD_BASE* const guild = me.guilds->Own();
    if (!guild) return {};
    if (IsGuildCalled(Util::GetString(asked.Name())))
        return {Refusal(ePACKET_ID::GS_GUILD_CHANGE_NAME_ACK, kGuildIsCalledSo)};
    if (!Pay(me, {.gold = kNamePrice})) return {};
    // The name goes through me.guilds instead of being set on the guild directly, as the short
    // name is below. The answer then reads the stored name back.
    me.guilds->Rename(Util::GetString(asked.Name()));
    return {Make(answer::GS_GUILD_CHANGE_NAME_ACK{.Name = guild->Name}), Changed(me, {.Assets = Supplies(me)})};
}

// Same price and same test as for the full name: a short name is compared through IsGuildCalled
// too.
Answers OnRequest::GS_GUILD_CHANGE_NICKNAME_REQ(Player& me, const proto::GS_GUILD_CHANGE_NICKNAME_REQ& asked) {
    answer::INFO_GUILD_BASE* const guild = me.guilds->Own();
    if (!guild) return {};
    if (IsGuildCalled(Util::GetString(asked.NickName())))
        return {Refusal(ePACKET_ID::GS_GUILD_CHANGE_NICKNAME_ACK, kGuildIsCalledSo)};
    if (!Pay(me, {.gold = kNamePrice})) return {};
    guild->NickName = Util::GetString(asked.NickName());
    return {Make(answer::GS_GUILD_CHANGE_NICKNAME_ACK{.Name = guild->NickName}), Changed(me, {.Assets = Supplies(me)})};
}

Answers OnRequest::GS_GUILD_CHANGE_DESC_REQ(Player& me, const proto::GS_GUILD_CHANGE_DESC_REQ& asked) {
    answer::INFO_GUILD_BASE* const guild = me.guilds->Own();
    if (!guild) return {};
    guild->Description = Util::GetString(asked.Desc());
    return {Make(answer::GS_GUILD_CHANGE_DESC_ACK{.Desc = guild->Description})};
}

Answers OnRequest::GS_GUILD_CHANGE_JOIN_OPTION_REQ(Player& me, const proto::GS_GUILD_CHANGE_JOIN_OPTION_REQ& asked) {
    answer::INFO_GUILD_BASE* const guild = me.guilds->Own();
    if (!guild) return {};
    // All three conditions are overwritten together, so a client that changes one must send the
    // other two as they were.
    guild->JoinType = asked.JoinType();
    guild->JoinLevel = asked.CastleLevel();
    guild->JoinPower = asked.BattlePower();
    return {Make(answer::GS_GUILD_CHANGE_JOIN_OPTION_ACK{
        .JoinType = guild->JoinType, .CastleLevel = guild->JoinLevel, .BattlePower = guild->JoinPower})};
}

Answers OnRequest::GS_GUILD_CHANGE_LANGUAGE_REQ(Player& me, const proto::GS_GUILD_CHANGE_LANGUAGE_REQ& asked) {
    answer::INFO_GUILD_BASE* const guild = me.guilds->Own();
    if (!guild) return {};
    guild->Language = asked.Language();
    return {Make(answer::GS_GUILD_CHANGE_LANGUAGE_ACK{.Language = guild->Language})};
}

Answers OnRequest::GS_GUILD_CHANGE_NATIONALITY_REQ(Player& me, const proto::GS_GUILD_CHANGE_NATIONALITY_REQ& asked) {
    answer::INFO_GUILD_BASE* const guild = me.guilds->Own();
    if (!guild) return {};
    guild->Nationality = asked.Nationality();
    return {Make(answer::GS_GUILD_CHANGE_NATIONALITY_ACK{.Nationality = guild->Nationality})};
}

// Own serves only as a test here, since names of ranks are set through me.guilds and not on the
// guild's base data.
Answers OnRequest::GS_GUILD_CHANGE_RANKNAME_REQ(Player& me, const proto::GS_GUILD_CHANGE_RANKNAME_REQ& asked) {
    if (!me.guilds->Own()) return {};
    const std::string name = Util::GetString(asked.Name());
    me.guilds->NameRank(asked.Rank(), name);
    return {Make(answer::GS_GUILD_CHANGE_RANKNAME_ACK{.Rank = asked.Rank(), .Name = name})};
}

Answers OnRequest::GS_GUILD_CHANGE_MARK_REQ(Player& me, const proto::GS_GUILD_CHANGE_MARK_REQ& asked) {
    answer::INFO_GUILD_BASE* const guild = me.guilds->Own();
    if (!guild) return {};
    if (!Pay(me, {.gold = kMarkPrice})) return {};
    // Background and mark are packed into a single value, while the colour is kept in a field of
    // its own.
    guild->Mark = Util::MakeGuildMarkValue(asked.MarkBackground(), asked.Mark());
    guild->SymbolColor = asked.SymbolColor();
    return {Make(answer::GS_GUILD_CHANGE_MARK_ACK{.Mark = guild->Mark, .SymbolColor = guild->SymbolColor}),
            Changed(me, {.Assets = Supplies(me)})};
}

}  // namespace peer
