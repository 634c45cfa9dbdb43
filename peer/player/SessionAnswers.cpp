// What the game server answers when a player logs in, and while he is there.
#include <utility>

#include "net/answer/GS_BASE.h"
#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_BUFF.h"
#include "net/answer/GS_CHATROOM.h"
#include "net/answer/GS_DISTRICT.h"
#include "net/answer/GS_EXPLORE.h"
#include "net/answer/GS_FIRST.h"
#include "net/answer/GS_GLOBALPVP.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_LOG.h"
#include "net/answer/GS_LOGIN.h"
#include "net/answer/GS_PlUNDER.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_TUTORIAL.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_NOTICEINFO.h"
#include "net/messages/Request.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_BUFF.h"
#include "net/proto/GS_FIRST.h"
#include "net/proto/GS_LOG.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_TUTORIAL.h"
#include "net/proto/GS_USER.h"
#include "net/request/GS_USER.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/Life.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/Told.h"
#include "peer/Words.h"
#include "peer/base/Buildings.h"
#include "peer/base/Grounds.h"
#include "peer/base/PrisonCamp.h"
#include "peer/battles/Arena.h"
#include "peer/chat/ChatAnswers.h"
#include "peer/chat/ChatRooms.h"
#include "peer/field/Allies.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Lairs.h"
#include "peer/field/Reports.h"
#include "peer/field/Survey.h"
#include "peer/guild/GuildAnswers.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/Membership.h"
#include "peer/guild/YardAnswers.h"
#include "peer/items/Boosts.h"
#include "peer/items/Purse.h"
#include "peer/mail/Mailbox.h"
#include "peer/missions/Tutorials.h"
#include "peer/player/Accounts.h"
#include "peer/player/Career.h"

namespace peer {

using namespace game;

Answers OnRequest::GS_LOGIN_CREATE_REQ(Player& me, const proto::GS_LOGIN_CREATE_REQ&) {
    // Lets GS_TUTORIAL_START_REQ answer; the first tutorial reported afterwards, other than that
    // of the runway, clears the flag again.
    me.tutorials->isUntaught = true;
    return {Make(answer::GS_LOGIN_CREATE_ACK{.RealTimeMSEC = NowMS(),
                                             .GameTimeMSEC = GameTimeMS(me),
                                             .AuthKey = KeyBytes(me.world.accounts.Issue(me.account)),
                                             .ServerStartTime = me.world.startTime,
                                             .ServerCreateTime = kCreateTime,
                                             .HomeServerID = Server(me),
                                             .CurrServerID = Server(me),
                                             .NewbieServerID = Accounts::kFirstServer})};
}

// The greeting scrolls over the screen, but only soon after the start: later it would disturb the player.
static answer::INFO_NOTICEINFO Greeting(int language, bool beginsAnew) {
    constexpr std::int64_t kSoon = 45;
    // If this is 1'000, the notice runs from 940 to 1'045. The time is taken when the greeting is
    // built, so a later greeting gets a new span of its own.
    const std::int64_t now = NowMS() / 1000;
    return {
        .NoticeID = 1,
        .Type = 1,
        .BeginTime = now - 60,  // the client's clock may be a little behind
        .EndTime = now + kSoon,
        .Interval = 60,
        .Message = InLanguage(language, beginsAnew ? "Your server has changed: you begin anew. Your old game is kept"
                                                   : "Your server welcomes you, commander")};
}

Answers OnRequest::GS_BASE_GAMESTART_REQ(Player& me, const proto::GS_BASE_GAMESTART_REQ& asked) {
    // Must come before the rest, as the diary entry and the greeting below both use it.
    me.language = asked.LanguageType();
    // The entry has the form of a request to change the language, as if the player had sent one.
    // It is skipped when the diary already gives this language, so logging in again doesn't add
    // the same entry each time.
    if (LanguageIn(me.world.diary.Of(me.id)) != me.language) {  // the diary keeps the phone's language, too
        me.world.diary.Add(me.id, {.time = NowMS(),
                                   .request = ePACKET_ID::GS_USER_LANGUAGE_UPDATE_REQ,
                                   .message = ToBytes(request::GS_USER_LANGUAGE_UPDATE_REQ{me.language})});
    }
    // The acknowledgement opens the list, and the chat rooms come before their latest messages,
    // which are added next.
    Answers answers{Make(answer::GS_BASE_GAMESTART_ACK{.ServerStartTime = me.world.startTime,
                                                       .ServerCreateTime = kCreateTime,
                                                       .UserCreateTime = kCreateTime,
                                                       .NoticeInfos = {Greeting(me.language, me.beginsAnew)}}),
                    Changed(me, {}), Make(me.mail->Blocked()),
                    Make(answer::GS_CHATROOM_LIST_NFY{.ChatRooms = me.chat->Rooms()})};
    for (Answer& latest : LatestChats(me)) answers.push_back(std::move(latest));
    // Scouting reports, lairs and a victory are each sent only if there are some; otherwise the
    // client gets no message about them.
    if (auto scouted = me.mail->Scouted(NowMS() / 1000); !scouted.Mail.empty())
        answers.push_back(Make(std::move(scouted)));
    if (auto lairs = me.lairs->News(); !lairs.empty())
        answers.push_back(Make(answer::GS_EXPLORE_MONSTER_UPDATE_NFY{.Pawns = std::move(lairs)}));
    // Reading the victory also empties it, so it is told once and not again at the next start.
    if (const auto victory = std::exchange(me.reports->victory, std::nullopt))
        answers.push_back(Make(answer::GS_BATTLE_FINISH_NFY{.BattleResult = *victory}));
    // Other marches are passed over here.
    for (const auto& march : MarchesNow(me)) {
        if (IsFought(march)) answers.push_back(Tell(march));
    }
    if (me.arena->IsFighting(me.arena->Battle()))  // the client compares the fight's result with this record
        answers.push_back(Make(answer::GS_GLOBALPVP_UPDATE_INFO_NFY{.UserInfo = me.arena->Record()}));
    return answers;
}

// The ping is where passing time shows its effects: the steps below ask one part of the game after
// another whether something is new, and put the news behind the clocks.
Answers OnRequest::GS_USER_PING_REQ(Player& me, const proto::GS_USER_PING_REQ&) {
    // Two clocks are told: real time, and the player's game time, by which boosts, prison, survey
    // and allies go below.
    Answers answers{Make(answer::GS_USER_PING_ACK{.RealTimeMSEC = NowMS(), .GameTimeMSEC = GameTimeMS(me)})};
    TellMarches(me, answers);
    // told->districts is the number told last; while it is unset, nothing is sent. The new number
    // is stored at once, so the next ping stays silent: with 3 told and 4 there now, the fourth
    // goes out a single time.
    if (const auto districts = me.grounds->Districts(CastleLevel(me));
        me.told->districts && districts.size() > *me.told->districts) {
        me.told->districts = districts.size();
        answers.push_back(Make(answer::GS_DISTRICT_UPDATE_NFY{.District = {districts.back()}}));
    }
    TellHelp(me, answers);
    TellReady(me, answers);
    // Boosts and survey take game time in seconds, but prison and allies take it in milliseconds.
    // A mix-up would still compile and be wrong by a factor of 1000.
    if (me.boosts->Rest(me.career->Level(), GameTimeMS(me) / 1000))
        answers.push_back(Changed(me, {.Assets = me.boosts->Points()}));
    if (me.prison->Goes(GameTimeMS(me)))
        answers.push_back(Make(answer::GS_PlUNDER_UPSERT_NFY{.AtkPlunders = me.prison->Prisoners(GameTimeMS(me))}));
    if (me.survey->GoOn(GameTimeMS(me) / 1000)) answers.push_back(Changed(me, {.Assets = {me.survey->Searches()}}));
    // The result is both the test and the news: without a value there is nothing to tell.
    if (const auto joined = me.allies->Join(GameTimeMS(me))) answers.push_back(Tell(*joined));
    TellInvaders(me, answers);
    TellWhoJoins(me, answers);
    // GoOn gives back the missions to tell, and an empty list sends nothing.
    if (const auto missions = me.fair->GoOn(Time(me)); !missions.empty())
        answers.push_back(Make(answer::GS_GUILD_FESTIVAL_MISSION_NFY{.FestivalMission = missions}));
    return answers;
}

Answers OnRequest::GS_TUTORIAL_START_REQ(Player& me, const proto::GS_TUTORIAL_START_REQ&) {
    // Once the flag is cleared, the request gets no answer, not even an empty acknowledgement.
    if (!me.tutorials->isUntaught) return {};
    return {Make(answer::GS_TUTORIAL_START_ACK{})};
}

Answers OnRequest::GS_TUTORIAL_UPDATE_REQ(Player& me, const proto::GS_TUTORIAL_UPDATE_REQ& asked) {
    const std::int64_t tutorial = asked.KIND();
    const bool isOfRunway = tutorial == kRunwayTutorial;
    // The order of the tests counts: for the runway tutorial the exchange isn't reached, so that
    // tutorial neither needs the flag nor uses it up. Another tutorial passes while the flag is
    // set and clears it; the next such request gets no answer.
    if (!isOfRunway && !std::exchange(me.tutorials->isUntaught, false)) return {};
    // An earlier true stays when a different tutorial is reported.
    me.tutorials->isRunwayClean |= isOfRunway;
    return {Make(answer::GS_TUTORIAL_UPDATE_ACK{.Tutorial = {Learned(tutorial)}})};
}

Answers OnRequest::GS_LOG_FUNNEL_REQ(Player&, const proto::GS_LOG_FUNNEL_REQ&) {
    // Nothing is taken from the log; the client just gets its acknowledgement.
    return {Make(answer::GS_LOG_FUNNEL_ACK{})};
}

Answers OnRequest::GS_LOG_PROFILE_REQ(Player&, const proto::GS_LOG_PROFILE_REQ&) {
    // Acknowledged without a look at the content, like the funnel log.
    return {Make(answer::GS_LOG_PROFILE_ACK{})};
}

Answers OnRequest::GS_FIRST_TIME_RECORD_ADD_REQ(Player&, const proto::GS_FIRST_TIME_RECORD_ADD_REQ&) {
    // The record isn't stored here, so the answer carries no data.
    return {Make(answer::GS_FIRST_TIME_RECORD_ADD_ACK{})};
}

Answers OnRequest::GS_BUFF_LIST_BY_CLIENT_REQ(Player&, const proto::GS_BUFF_LIST_BY_CLIENT_REQ&) {
    // The list goes out as it is by default, with no buffs filled in.
    return {Make(answer::GS_BUFF_LIST_BY_CLIENT_ACK{})};
}

Answers OnRequest::GS_USER_NEWMARK_DELETE_REQ(Player&, const proto::GS_USER_NEWMARK_DELETE_REQ& asked) {
    // The same ids go back as they came, without a look at whether such marks exist, and no state
    // of the player changes.
    const auto& marks = asked.NewMarkID();
    return {Make(answer::GS_USER_NEWMARK_DELETE_ACK{.NewMarkID = {marks.begin(), marks.end()}})};
}

Answers OnRequest::GS_USER_LANGUAGE_UPDATE_REQ(Player& me, const proto::GS_USER_LANGUAGE_UPDATE_REQ& asked) {
    // Set before the greeting is built, which therefore comes in the new language and with a new
    // span of time.
    me.language = asked.Language();
    return {Make(answer::GS_USER_LANGUAGE_UPDATE_ACK{.Language = me.language}),
            Make(answer::GS_SERVER_NOTICE_UPDATE_NFY{.NoticeInfos = {Greeting(me.language, me.beginsAnew)}})};
}

Answers OnRequest::GS_USER_DAILYASSET_REFRESH_REQ(Player& me, const proto::GS_USER_DAILYASSET_REFRESH_REQ&) {
    // The amounts travel in the first answer; the acknowledgement behind it carries none.
    return {Changed(me, {.Assets = Supplies(me)}), Make(answer::GS_USER_DAILYASSET_REFRESH_ACK{})};
}

Answers OnRequest::GS_USER_PACKAGE_LOCALIZATION_REQ(Player&, const proto::GS_USER_PACKAGE_LOCALIZATION_REQ&) {
    // Neither the player nor the request is read.
    return {Make(answer::GS_USER_PACKAGE_LOCALIZATION_ACK{})};
}

}  // namespace peer
