/*
 * Plays the steps of Nora's revenge and of the guild friend's joint attacks, and queues in me.news
 * what the player is to be told. SufferRevenge and FollowFriend each loop until no step is due, so
 * one call may catch up on several. Revenge and Allies keep the state; fights, letters and chat
 * are added here. Both stories share the friend's soldiers, who are called when Nora leaves, count
 * in Defence and are dismissed after the fight.
 */
#include "peer/field/Neighbours.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/Error.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_FIRST.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_GUILD.h"
#include "net/answer/INFO_SQUAD.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/Player.h"
#include "peer/Told.h"
#include "peer/Words.h"
#include "peer/base/Arsenal.h"
#include "peer/base/Buildings.h"
#include "peer/chat/ChatRooms.h"
#include "peer/field/Allies.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Missiles.h"
#include "peer/field/Muster.h"
#include "peer/field/Reports.h"
#include "peer/field/Revenge.h"
#include "peer/field/Trips.h"
#include "peer/guild/GuildHall.h"
#include "peer/items/Boosts.h"
#include "peer/items/Purse.h"
#include "peer/mail/FieldReports.h"
#include "peer/mail/Mailbox.h"
#include "peer/player/Power.h"
#include "peer/player/Strength.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"
#include "peer/troops/TroopAnswers.h"

namespace peer {

using namespace game;

// SufferRevenge shows this sum in Nora's march and Defend decides the fight by it, so both must go
// on using the same one.
static std::int64_t Defence(Player& me) {
    constexpr std::int64_t kMostOfWalls = 1'000;  // walls alone never hold Nora off
    const auto squads = me.trips->Defenders(GameTimeMS(me));
    // Walls are capped: a headquarters worth 1,500 adds 1,000, one worth 700 adds 700.
    return PowerInFight(squads, HelpInFight(me)) + TroopPower(me.allies->Caller().Helpers()) +
           std::min(Power({.commanderLevel = 0, .buildings = {Headquarters(me)}}).All(), kMostOfWalls);
}

// Serves both sides: the march's defender shoots, either Nora or the player. The squad is a copy,
// so the march stays as it was and the caller has to put the result back, as Defend does. The
// march needs at least one attacker squad.
answer::INFO_SQUAD Fire(Player& me, const std::vector<ObjID>& missiles, const answer::INFO_FIELD_TASK& march) {
    answer::INFO_SQUAD squad = march.AttackerSquads[0];
    const bool isAtHim = march.DefenderID != me.map->BaseID();
    const Person& nora = KnownPerson(kNeighbour);
    const auto shots = FireAt(squad, missiles, me.reports->shots);
    for (const Letter& letter : LettersOf(shots, nora.name, isAtHim, me.reports->shots))
        me.news.push_back(Make(me.mail->Bring(letter, NowMS() / 1000)));
    const auto reports = me.reports->Strike({.TargetUserID = static_cast<std::int64_t>(march.OwnerID.DatabaseID()),
                                             .Level = nora.level,
                                             .Time = GameTimeMS(me),
                                             .Name = nora.name,
                                             .MissileAttacks = shots},
                                            isAtHim);
    // Counted only after FireAt and LettersOf have got the old number: with 4 shots so far and 3
    // missiles both see 4, and the next call sees 7.
    me.reports->shots += static_cast<int>(missiles.size());
    answer::GS_FIELD_MISSILE_ATTACK_NFY fired;
    for (const ObjID& missile : missiles) {
        fired.MissileInfo.push_back({.ShooterID = march.DefenderID,
                                     .OwnerID = static_cast<std::int64_t>(march.DefenderID.DatabaseID()),
                                     .FieldTaskID = march.GameObjID,
                                     .KIND = static_cast<std::int64_t>(missile.KIND())});
    }
    me.news.push_back(Make(fired));
    me.news.push_back(Make(answer::GS_FIRST_CONTENTS_UPDATE_NFY{.FirstContents = reports}));
    return squad;
}

// Settles Nora's arrival. `march` is a copy, so missiles can weaken her squad for the fight and
// the report while the march kept by Revenge stays whole.
static void Defend(Player& me, answer::INFO_FIELD_TASK march) {
    const std::int64_t now = NowMS() / 1000;
    const answer::INFO_GAMEOBJECT base = me.map->Base();
    // The target was fixed when she left, so a base that has moved since is not where she arrives.
    // If there is a truce too, the letter names the move.
    const bool hasMoved = march.PosTarget.Get()->X != base.Pos_X || march.PosTarget.Get()->Y != base.Pos_Y;
    if (hasMoved || me.boosts->HasTruce(GameTimeMS(me))) {
        me.news.push_back(Make(me.mail->Bring({.category = EnumMailCategory::Notice,
                                               .type = EnumMail::Notice,
                                               .title = "MAIL_SPARED",
                                               .contents = hasMoved ? "MAIL_SPARED_MOVED" : "MAIL_SPARED_TRUCE",
                                               .names = {std::string(KnownPerson(kNeighbour).name)},
                                               .series = Series::Revenge,
                                               .number = now / kDaySeconds,
                                               .staysLong = true},
                                              now)));
        return;
    }
    JoinRepaired(me);  // before more machines are damaged, or the repaired ones would wait for them
    const int center = LevelOf(me, eBuildingKind::MISSILE_CENTER);
    const auto missiles = me.arsenal->Launch(center, GameTimeMS(me));
    if (!missiles.empty()) {
        march.AttackerSquads[0] = Fire(me, missiles, march);
        me.news.push_back(Changed(me, {.Buildings = {me.arsenal->MissileCenter(center)}}));
    }
    const auto squads = me.trips->Defenders(GameTimeMS(me));
    const Muster& caller = me.allies->Caller();
    // The ally is named only if he has soldiers here, not merely because there is a friend.
    // hasLost is judged by what the missiles have left of Nora's squad.
    Marcher player{.name = Name(me, me.id),
                   .castleLevel = CastleLevel(me),
                   .ally = caller.Helpers().empty() ? nullptr : FindPerson(caller.Friend()),
                   .buffs = BuffsInFight(me).InReport(TroopsOf(squads)),
                   .hasLost = !Wins(Defence(me), 1, TroopPower(march.AttackerSquads))};
    // A defeat costs kPlunder, or all the iron if there is less, so the purse stops at zero. A
    // victory brings kPlunder. The report gets the same signed amount.
    const std::int64_t iron = player.hasLost ? -std::min(kPlunder, me.purse->iron) : kPlunder;
    me.purse->iron += iron;
    if (player.hasLost) me.squads->Bury(squads);
    if (const auto damaged = me.squads->TakeDamaged(); !damaged.empty()) me.barrack->Repair(damaged, GameTimeMS(me));
    me.told->haveSquadsChanged = true;
    Letter report = ReportOfDefence(march, squads, player, iron);
    report.series = Series::Revenge;
    report.number = now / kDaySeconds;
    me.news.push_back(Make(me.mail->Bring(report, now)));
}

static Answer HearFriend(Player& me, std::string_view english) {
    return Make(answer::GS_CHAT_GUILD_SET_ACK{
        .ChatInfo = me.chat->Hear(me.allies->Caller().Friend(), InLanguage(me.language, english), NowMS() / 1000)});
}

static void CallFriend(Player& me) {
    if (me.allies->Caller().Friend() == 0) return;
    me.allies->BeHelped(true);
    me.news.push_back(HearFriend(me, "Somebody marches to your base. My soldiers help you there."));
}

// Each pass plays one step, chosen by the state of Revenge. Every branch must move that state on,
// by TurnBack, Rest or Leave, or Due would return the same time again and the loop would not end.
// After an hour's absence, departure, fight and return can all happen in one call.
void SufferRevenge(Player& me) {
    Revenge& revenge = *me.revenge;
    const auto face = [&] {
        IntroducePlayer(me);
        auto player = me.map->Self();
        player.BattlePower = Defence(me);
        return revenge.Face(player);
    };
    while (const auto time = revenge.Due(GameTimeMS(me))) {
        // The moment of the step, not of the request, in milliseconds: a start at 2,000 s and a
        // step at 720,000 ms give 2,720,000. `then` lives until the end of the pass.
        const Then then(me.world.startTime * 1000 + *time);
        if (revenge.IsComing()) {
            Defend(me, *revenge.March());
            // Must follow Defend, because the fight and its report both ask for the friend's
            // soldiers.
            me.allies->BeHelped(false);
            revenge.TurnBack();
            me.news.push_back(Tell(*revenge.March()));
        } else if (revenge.March()) {
            auto march = *revenge.March();
            march.State = static_cast<int>(EnumFieldTaskState::Finish);
            me.news.push_back(Tell(march));
            revenge.Rest();
        } else if (me.boosts->HasTruce(*time)) {
            // A truce at the planned time cancels the visit instead of delaying it, since Rest
            // clears the time of departure.
            revenge.Rest();
        } else {
            // Leave comes first because `face` writes into the march, and CallFriend comes before
            // `face` so that the shown power includes the friend's soldiers. The five minutes in
            // the letter are kWay in Revenge::Leave; change them together.
            revenge.Leave(*me.map->Neighbour(ObjID(EnumCategory::IsleUser, 1, kNeighbour)), me.map->Base());
            CallFriend(me);
            face();
            me.news.push_back(Tell(*revenge.March()));
            me.news.push_back(Make(me.mail->BringFrom(
                kNeighbour, KnownPerson(kNeighbour).name,
                InLanguage(me.language,
                           "You have plundered me too often. I come for my iron, with big carts: in five minutes!"),
                NowMS() / 1000, Series::Threat, NowMS() / kDayMS)));
        }
    }
    // The player's power may change while she is on her way. The march is sent again only if it
    // has, so a departure told just above isn't repeated for the same power.
    if (revenge.IsComing() && face()) me.news.push_back(Tell(*revenge.March()));
}

void FollowFriend(Player& me) {
    const Muster& caller = me.allies->Caller();
    while (const auto time = me.allies->CallersNext(GameTimeMS(me))) {
        const Then then(me.world.startTime * 1000 + *time);
        // Read before FollowCaller, which changes the state behind `caller`; the values before and
        // after together show whether a call has begun or ended.
        const bool wasCalling = caller.IsCalling();
        const auto changed = me.allies->FollowCaller(*time);
        for (const auto& march : changed) me.news.push_back(Tell(march));
        // The first changed march stands for the rally in the chat and in the answer below, so
        // FollowCaller must put it first.
        const ObjID rally = changed[0].GameObjID;
        if (caller.IsCalling()) {
            const auto row = MonsterRow(Muster::kTarget);
            me.news.push_back(Make(answer::GS_CHAT_GUILD_SET_ACK{
                .ChatInfo = me.chat->Notice(
                    ChatRooms::kGuild, eChatSystemType::CHATTYPE_RALLY_SHARE, "CHAT_RALLY_SHARED",
                    {std::to_string(row->Number("Level")), "", row->cells.at("Name"), std::to_string(Muster::kTargetX),
                     std::to_string(Muster::kTargetY), std::to_string(rally.DatabaseID())},
                    NowMS() / 1000, caller.Friend())}));
            me.news.push_back(HearFriend(me, "I wait ten minutes at most, and start as soon as you are here."));
        } else if (wasCalling && changed.size() > 1) {  // the player has come, or would come too late
            constexpr auto kAlone = static_cast<int>(proto::Error::E_FIELD_TASK_RALLY_START_FAIL_ALONE);
            me.news.push_back(Make(
                answer::GS_FIELD_TASK_RALLY_START_NFY{.FieldTaskID = rally, .ErrorCode = caller.March() ? 0 : kAlone}));
        }
    }
}

// Called right after each request of the player's, so that the friend settles at the same time in a replay.
void MeetFriend(Player& me) {
    // Keeps the friend while he is in the guild, or else takes the last member other than the
    // player. With the player, 11 and 12 as members and no friend, 12 is chosen, and later calls
    // return on reaching 12. Without a guild `last` stays 0, which removes the friend.
    const Muster& caller = me.allies->Caller();
    std::int64_t last = 0;  // the last member; the first one joins the player's own attacks
    for (const auto& member :
         me.guilds->HasPlayer() ? me.guilds->Members() : std::vector<answer::INFO_GUILD_MEMBER>()) {
        const std::int64_t userID = member.UserInfo.Get()->UserID;
        if (userID == caller.Friend()) return;
        if (userID != me.id) last = userID;
    }
    // True only if both are 0, since a friend who is still a member has ended the call in the
    // loop.
    if (last == caller.Friend()) return;
    // The old base has to be noted and described before Meet puts another in its place.
    const ObjID before = caller.Home();
    if (caller.Friend() != 0) me.news.push_back(TellGone(me, Describe(me, {&before, 1})));
    IntroducePlayer(me);
    for (const auto& march : me.allies->Meet(last, GameTimeMS(me))) me.news.push_back(Tell(march));
    me.news.push_back(Changed(me, {.Squads = me.squads->All()}));  // those that defended the former friend are home
    if (last != 0) me.news.push_back(TellPlace(me, caller.Home()));
}

// The order matters: Nora counts as wary from her departure on, so without the first check her
// march would show as Even.
Quarrel QuarrelNow(Player& me) {
    const Revenge& nora = *me.revenge;
    if (nora.IsComing()) return Quarrel::Marching;
    if (nora.IsWary(GameTimeMS(me))) return Quarrel::Even;
    return me.reports->playersBeaten > 0 ? Quarrel::Plundered : Quarrel::None;
}

}  // namespace peer
