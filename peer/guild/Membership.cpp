/*
 * Puts together what the client is told about the player's guild and its members, from the parts
 * that the player object holds. Complete fills in one member and GuildNow the whole guild, both
 * afresh at each call. What the client already knows is remembered in me.told: MeetMembers sets
 * that starting point, and TellWhoComes and TellHelp compare it with the present and add notices
 * only for what has changed. TakeIn and RaiseGuild change the guild first and then send its new
 * state.
 */
#include "peer/guild/Membership.h"

#include <utility>

#include "core/Enums.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_GUILD.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/Player.h"
#include "peer/Told.h"
#include "peer/Words.h"
#include "peer/base/Buildings.h"
#include "peer/base/Grounds.h"
#include "peer/battles/Arena.h"
#include "peer/field/Allies.h"
#include "peer/field/FieldMap.h"
#include "peer/field/Muster.h"
#include "peer/guild/GuildBoard.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/GuildFriends.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/GuildMarket.h"
#include "peer/guild/GuildYard.h"

namespace peer {

using namespace game;

// Both clocks are needed: seconds are real time since 1970, gameMS is the player's game time.
GuildFair::Time Time(Player& me) {
    return {.seconds = NowMS() / 1000, .gameMS = GameTimeMS(me)};
}

// Works on a copy, so the stored guild keeps its own description. Only guilds for which MembersOf
// lists someone get the text in the player's language.
answer::INFO_GUILD_BASE Translated(Player& me, answer::INFO_GUILD_BASE guild) {
    const bool isOthers = !MembersOf(static_cast<int>(ObjID(guild.GuildID).DatabaseID())).empty();
    if (isOthers) guild.Description = InLanguage(me.language, "Be kind");
    return guild;
}

// Other members are offline for some minutes in each hour, one after the other.
static bool IsAway(std::int64_t userID, std::int64_t minute) {
    constexpr std::int64_t kApart = 25, kHour = 60, kAway = 10;
    // Each user ID shifts the hour by 25 minutes. User 1 is away in minutes 35 to 44, since (35 +
    // 25) % 60 = 0, user 2 in minutes 10 to 19 and user 3 in minutes 45 to 54.
    return (minute + userID * kApart) % kHour < kAway;
}

void Complete(Player& me, answer::INFO_GUILD_MEMBER& member) {
    me.fair->Complete(member);
    const std::int64_t userID = me.id, now = NowMS() / 1000;
    if (const std::int64_t other = member.UserInfo.Get()->UserID; other != userID) {
        const Muster& caller = me.allies->Caller();
        // The friend of the current caller stays online while there is a march, even if IsAway
        // says otherwise.
        const bool leads = other == caller.Friend() && caller.March();
        member.LoginStatus = leads || !IsAway(other, now / 60);
        return;
    }
    // From here on the member is the player himself, whose figures come from the yard and the
    // guild friends.
    member.UserInfo = Know(me, userID);
    const auto defense = me.yard->DefensePoints(userID, now);
    member.InvaderDefDaily = defense.InvaderDefDaily;
    member.InvaderDefBeginTime = defense.InvaderDefBeginTime;
    const auto raid = me.yard->Points(userID);
    member.SupportAssetPoint = me.friends->Given();
    member.RaidPoint = raid.RaidPoint;
    member.RaidReward = raid.RaidReward;
    member.RaidBeginTime = raid.RaidBeginTime;
    // The bonuses run on game time, unlike the raid and defence above, which use real seconds.
    const std::int64_t gameTime = GameTimeMS(me) / 1000;
    member.Properties = R"({"LabBonus":)" + me.friends->forResearch.Tell(gameTime) + R"(,"BuildBonus":)" +
                        me.friends->forBuildings.Tell(gameTime) + "}";
}

std::vector<answer::INFO_GUILD_MEMBER> MembersNow(Player& me) {
    auto members = me.guilds->Members();
    for (auto& member : members) Complete(me, member);
    return members;
}

answer::INFO_GUILD_MEMBER MemberNow(Player& me) {
    answer::INFO_GUILD_MEMBER member = me.guilds->Player();
    Complete(me, member);
    return member;
}

answer::INFO_GUILD GuildNow(Player& me) {
    answer::INFO_GUILD guild = me.guilds->Guild();
    me.yard->Describe(guild, NowMS() / 1000);
    // Has to come after Describe, which puts the mine in.
    if (me.map->IsAtWar()) guild.Mines.clear();
    const auto points = me.yard->RebuildPoints(GameTimeMS(me) / 1000);
    // The base is copied, changed and put back below; changes made to it after that would not
    // reach the guild.
    answer::INFO_GUILD_BASE base = Translated(me, *guild.GuildBase.Get());
    base.RebuildPoint = points.RebuildPoint;
    base.RebuildPointTime = points.RebuildPointTime;
    base.MasterName = Know(me, static_cast<std::int64_t>(ObjID(base.MasterID).DatabaseID())).Name;
    // Added up again from the completed members, so the sum includes the player's present power.
    base.BattlePower = 0;
    for (const auto& member : MembersNow(me)) {
        base.BattlePower = base.BattlePower + member.UserInfo.Get()->BattlePower;
    }
    guild.GuildBase = base;
    me.friends->Describe(guild, me.guilds->Members(), GameTimeMS(me), me.map->IsAtWar());
    me.board->Describe(guild);
    me.fair->Describe(guild);
    return guild;
}

std::vector<answer::INFO_GUILD_MEMBER> MeetMembers(Player& me) {
    auto members = MembersNow(me);
    // Sets the point from which TellHelp looks for a new period of work.
    me.told->works = GameTimeMS(me);
    // Members who are away now count as known, so TellWhoComes sends no logout for them, only a
    // login when they return.
    me.told->away.clear();
    for (const auto& member : members) {
        if (member.LoginStatus == 0) me.told->away.insert(member.UserInfo.Get()->UserID);
    }
    return members;
}

Answer TellMember(Player& me) {
    return Make(answer::GS_GUILD_MEMBER_NFY{.GuildID = me.fair->Guild(), .GuildMemberInfo = MemberNow(me)});
}

void TellWhoComes(Player& me, Answers& answers) {
    if (const std::int64_t now = NowMS() / 1000; me.arena->IsOfferOver(now))
        answers.push_back(Make(me.arena->Offer(now)));
    auto found = me.grounds->Found(GameTimeMS(me));
    // Only the first find is compared. An empty ID stands for nothing found.
    const ObjID isThere = found.empty() ? ObjID() : ObjID(found.front().ObjID);
    if (const ObjID before = std::exchange(me.told->found, isThere); before != isThere) {
        // The old find is added as gone, so that one message both removes it and shows the new
        // one. This must follow the reading of the first entry above.
        if (!before.IsEmpty()) found.push_back(Grounds::Gone(before));
        // The same list goes out once for each type.
        for (const auto type : {EnumEmotionType::Animal, EnumEmotionType::Bomb}) {
            answers.push_back(
                Make(answer::GS_USER_EMOTION_UPDATE_NFY{.EmotionType = static_cast<int>(type), .Emotion = found}));
        }
    }
    if (me.guilds->HasPlayer()) {
        for (const auto& member : MembersNow(me)) {
            const std::int64_t userID = member.UserInfo.Get()->UserID;
            // The set changes with the notice: insert succeeds only for a member not yet known to
            // be away, and erase only for one who was. So each change is told once, however often
            // this runs.
            if (member.LoginStatus == 0 && me.told->away.insert(userID).second)
                answers.push_back(Make(answer::GS_GUILD_MEMBER_LOGOUT_NFY{.GuildMember = member}));
            if (member.LoginStatus != 0 && me.told->away.erase(userID) > 0)
                answers.push_back(Make(answer::GS_GUILD_MEMBER_LOGIN_NFY{.GuildMember = member}));
        }
        return;
    }
    // A player who is still without a guild after an hour is told of one at each login, until he looks at it or
    // declines.
    constexpr std::int64_t kAlone = kHourMS;
    const bool isAlone = me.guilds->Applied().empty() && NowMS() - me.firstTime >= kAlone;
    // The exchange stands last, so the proposal is marked as made only if it is really sent.
    if (!isAlone || me.told->hasHeardOfGuild || std::exchange(me.told->isProposed, true)) return;
    const auto guild = Translated(me, me.guilds->Describe(ObjID(EnumCategory::Guild, 0, kOpenDoor)));
    answers.push_back(Make(answer::GS_USER_RECOMMEND_GUILD_NFY{.GuildID = guild.GuildID,
                                                               .Name = guild.Name,
                                                               .NickName = guild.NickName,
                                                               .Description = guild.Description,
                                                               .Mark = guild.Mark,
                                                               .MemberCount = guild.MemberCount,
                                                               .MemberCap = guild.MemberCap}));
}

void TellHelp(Player& me, Answers& answers) {
    if (!me.guilds->HasPlayer()) return;
    // The new time is stored even if nothing is sent, so the next call compares with this one.
    const std::int64_t before = std::exchange(me.told->works, GameTimeMS(me));
    // Dividing gives the number of the period. If kWorkMS were 1000, times 1900 and 2100 would lie
    // in periods 1 and 2, and the list would be exchanged.
    if (before / GuildFriends::kWorkMS != me.told->works / GuildFriends::kWorkMS) {
        answer::GS_GUILD_MEMBER_WORKERS_DELETE_NFY over;
        // The old list isn't stored: it is worked out again for the earlier time to get the IDs to
        // delete.
        for (const auto& work : me.friends->ToHelp(me.guilds->Members(), before))
            over.WorkerTaskID.push_back(work.TimedTask[0].TaskUID);
        answers.push_back(Make(over));
        answers.push_back(Make(
            answer::GS_GUILD_MEMBER_WORKERS_NFY{.Workers = me.friends->ToHelp(me.guilds->Members(), me.told->works)}));
    }
    // A copy, so that Forget in the loop below can't disturb the walk through the tasks.
    const std::vector<std::int64_t> works = me.friends->Asked();
    if (works.empty()) return;
    std::vector<std::int64_t> there;
    for (const auto& member : MembersNow(me)) {
        const std::int64_t userID = member.UserInfo.Get()->UserID;
        // Only members who are online can help, and the player doesn't help himself.
        if (member.LoginStatus != 0 && userID != me.id) there.push_back(userID);
    }
    for (const std::int64_t task : works) {
        answer::INFO_TIMEDTASK* const work = FindWork(me, task);
        // A task that is gone or has run out needs no more help. The null check must come first.
        if (!work || work->EndTime <= GameTimeMS(me)) {
            me.friends->Forget(task);
            answers.push_back(Make(answer::GS_GUILD_MEMBER_WORKERS_DELETE_NFY{.WorkerTaskID = {task}}));
        } else if (const auto helper = me.friends->NextHelper(task, there, GameTimeMS(me))) {
            const auto& told = me.friends->Help(*work, *helper, GameTimeMS(me));
            answers.push_back(Make(answer::GS_GUILD_MEMBER_WORKERS_NFY{.Workers = {told}}));
            answers.push_back(Make(answer::GS_GUILD_HELP_MEMBER_NFY{.UserID = *helper}));
            // Sent after Help, so the client gets the task as Help has left it.
            answers.push_back(Changed(me, {.TimedTask = {*work}}));
        }
    }
}

Answers TakeIn(Player& me, const Person& person) {
    // The member must join first, so that GuildNow at the end already counts him.
    const auto member = me.guilds->TakeIn(person.Tell());
    const auto log = me.board->Log(GuildBoard::kJoined, {std::string(person.name)}, NowMS() / 1000);
    return {Make(answer::GS_GUILD_MEMBER_NFY{.GuildID = me.guilds->OfPlayer(), .GuildMemberInfo = member}),
            Make(answer::GS_GUILD_LOG_NFY{.Log = log}), Make(answer::GS_GUILD_INFO_ACK{.GuildInfo = GuildNow(me)})};
}

Answer RaiseGuild(Player& me, std::int64_t given, EnumResourcePoint coins) {
    constexpr std::int64_t kForCoin = 20;
    me.guilds->Earn(given);
    // The guild gets the full amount, the player one coin for each 20: 50 given bring 2 coins and
    // 19 bring none. The market's daily limit may cut the coins further, but not what the guild
    // earns.
    me.guildMarket->Earn(coins, given / kForCoin, Today());
    return Make(answer::GS_GUILD_INFO_ACK{.GuildInfo = GuildNow(me)});
}

}  // namespace peer
