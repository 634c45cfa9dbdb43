/*
 * Turns the progress of marches into messages for the client, and books what they bring while it
 * builds them. TellMarches drives this: it asks the trips for each one that is due, and TellTrip
 * books iron and food, takes in wounded heroes and damaged machines, and calls TellEnd once the
 * target has been dealt with. TellEnd hands out spoils, outcomes and battle reports. The state
 * lies in the parts of Player, so the order matters: things are given first, and the message with
 * the new totals is built after that. See and Describe show the map with the player's own
 * gathering marked on it.
 */
#include "peer/field/FieldNews.h"

#include <map>
#include <set>

#include "core/Enums.h"
#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_FIRST.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/messages/Request.h"
#include "peer/Clock.h"
#include "peer/Life.h"
#include "peer/People.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/Words.h"
#include "peer/base/Buildings.h"
#include "peer/events/EventNews.h"
#include "peer/field/Allies.h"
#include "peer/field/FieldMap.h"
#include "peer/field/Reports.h"
#include "peer/field/Revenge.h"
#include "peer/field/Siege.h"
#include "peer/field/SiegeAnswers.h"
#include "peer/field/Trips.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/GuildYard.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/heroes/Infirmary.h"
#include "peer/items/Purse.h"
#include "peer/mail/FieldReports.h"
#include "peer/mail/Mailbox.h"
#include "peer/missions/Chronicle.h"
#include "peer/player/Career.h"
#include "peer/player/Strength.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"
#include "peer/troops/TroopAnswers.h"

namespace peer {

using namespace game;

// Puts supplies from allies first, then the player's own trips, then the marches of revenge and of
// the caller, if there are any.
std::vector<answer::INFO_FIELD_TASK> MarchesNow(Player& me) {
    std::vector<answer::INFO_FIELD_TASK> marches = me.allies->Supplies();
    for (auto& march : me.trips->Marches()) marches.push_back(std::move(march));
    // Both are held by pointer, so nothing is copied until one is known to be there. An empty one
    // is skipped.
    for (const auto* const other : {&me.revenge->March(), &me.allies->Caller().March()}) {
        if (*other) marches.push_back(**other);
    }
    return marches;
}

// Sends all that is in sight, whatever position was asked for; position, zoom and sector numbers
// are only echoed. The map's list is a copy, so marking the fields that are being gathered leaves
// the map itself as it was.
answer::GS_FIELD_EYESIGHT_UPDATE_ACK See(Player& me, const proto::GS_FIELD_EYESIGHT_UPDATE_REQ& asked) {
    answer::INFO_SIMPLE_GAMEOBJECTS objects{me.map->InSight()};
    for (auto& object : objects.SimpleGameObjects) {
        auto* const field = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_RESOURCE>(&object.Description);
        if (field && me.trips->IsGatheredAt(object.GameObjID))
            field->Status = static_cast<int>(EnumIsleResourceState::StatusUser);
    }
    answer::GS_FIELD_EYESIGHT_UPDATE_ACK seen{.ServerID = asked.ServerID(),
                                              .OnOff = asked.OnOff(),
                                              .PosX = asked.PosX(),
                                              .PosY = asked.PosY(),
                                              .EyesightLOD = asked.EyesightLOD(),
                                              .CompSimpleGameObjects = ToBytes(objects),
                                              .FieldTasks = MarchesNow(me)};
    // The numbers come signed and go back unsigned with the same 64 bits, so -1 would return as
    // 18446744073709551615.
    for (const std::int64_t id : asked.FieldObjectSectorIDs())
        seen.FieldObjectSectorIDs.push_back(static_cast<std::uint64_t>(id));
    for (const std::int64_t id : asked.FieldTaskSectorIDs())
        seen.FieldTaskSectorIDs.push_back(static_cast<std::uint64_t>(id));
    return seen;
}

// Lays the same gathering mark over the full descriptions as See does over the short ones. Change
// both together, or a field would look taken in one and free in the other.
std::vector<answer::INFO_GAMEOBJECT> Describe(Player& me, std::span<const ObjID> places) {
    std::vector<answer::INFO_GAMEOBJECT> told = me.map->Describe(places);
    for (auto& object : told) {
        auto* const field = std::get_if<answer::INFO_GAMEOBJECT_DESC_ISLE_RESOURCE>(&object.Description);
        if (field && me.trips->IsGatheredAt(object.GameObjID))
            field->FieldResourceStatus = static_cast<int>(EnumIsleResourceState::StatusUser);
    }
    return told;
}

bool IsFought(const answer::INFO_FIELD_TASK& march) {
    return march.State == static_cast<int>(EnumFieldTaskState::BattleThreadWait);
}

Answer Tell(const answer::INFO_FIELD_TASK& march) {
    return Make(answer::GS_FIELD_TASK_UPDATE_NFY{.CompFieldTaskInfos = ToBytes(march)});
}

// The span covers the caller's own ID without a copy, which is enough because Describe reads it
// before this returns.
Answer TellPlace(Player& me, const ObjID& place) {
    return Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(me), .FieldObjects = Describe(me, {&place, 1})});
}

// Takes finished descriptions instead of IDs, because the callers have already removed the objects
// from the map and could not look them up there any more.
Answer TellGone(Player& me, const std::vector<answer::INFO_GAMEOBJECT>& objects) {
    return Make(answer::GS_FIELD_OBJECT_NFY{
        .ServerID = Server(me), .FieldObjects = objects, .Status = static_cast<int>(EnumFieldObjectStatus::Delete)});
}

Answer TellOutposts(Player& me) {
    return Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(me), .FieldObjects = me.map->Outposts()});
}

// A set, so a kind of troops that serves in several squads counts once.
std::set<EnumCategory> TroopsOf(const std::vector<answer::INFO_SQUAD>& squads) {
    std::set<EnumCategory> troops;
    for (const auto& squad : squads) {
        for (const auto& units : squad.Units) troops.insert(ObjID(units.ContentID).Category());
    }
    return troops;
}

// The first victory over a kind of monster brings more, and twice as much after an advert.
std::vector<ObjID> Rewards(std::int64_t rewards, std::string_view column) {
    // A number without a row gives an empty list, which the callers take as no reward.
    const auto row = SampleRowOf("COMMON_REWARDS_INFO", "[TABLE]", {{"KIND", rewards}});
    return row ? row->Things(column) : std::vector<ObjID>();
}

// Gives nothing for targets other than monsters; TellEnd relies on this to tell a hunt from other
// victories. The number of fights must not be negative, as it is cast to unsigned.
std::vector<ObjID> SpoilsOf(const ObjID& monster, int fights) {
    if (monster.Category() != EnumCategory::Monster) return {};
    auto spoils = Rewards(RewardsOf(monster), "Repeat");
    // ModValue1 returns the changed ID, so it has to be assigned. A thing with value 50 becomes
    // 150 after 3 fights.
    for (ObjID& thing : spoils) thing = thing.ModValue1(thing.Value1() * static_cast<std::uint64_t>(fights));
    return spoils;
}

// Does more than describe: a first victory is taken from the reports and its reward given here.
// TakeFirst is asked only after a win, so a defeat does not use up the first victory.
answer::INFO_FIELD_BATTLE_RESULT Outcome(Player& me, const ObjID& march, const ObjID& monster, bool isWon) {
    answer::INFO_FIELD_BATTLE_RESULT result{.FieldTaskID = march, .WinSide = isWon ? 1 : 2, .TeamSide = 1};
    if (isWon && me.reports->TakeFirst(monster)) {
        result.IsFirstKill = true;
        result.FirstReward = Rewards(RewardsOf(monster), "First");
        for (const ObjID& reward : result.FirstReward) Give(me, reward);
        me.reports->Bring(monster, result.FirstReward);  // for the report, as the player may be away
    }
    if (const auto known = me.reports->Of(monster)) result.FirstContents = *known;
    if (result.IsFirstKill && IsPast()) me.reports->victory = result;
    return result;
}

// Building this message runs Outcome with all its effects, so callers check trip.isSeen before
// they call it.
static Answer TellOutcome(Player& me, const answer::INFO_FIELD_TASK& march, bool isWon) {
    return Make(answer::GS_BATTLE_FINISH_NFY{.BattleResult = Outcome(me, march.GameObjID, march.DefenderID, isWon)});
}

// Brings one battle report for each fight of the trip. A trip that turned back, or whose target is
// no longer on the map, gives no report and thus no points either.
static Answers TellOfFight(Player& me, const Trip& trip) {
    const answer::INFO_FIELD_TASK& march = trip.march;
    const auto* const target = me.map->Neighbour(march.DefenderID);
    const bool isHunt = march.DefenderID.Category() == EnumCategory::Monster;
    // The armoury goes in only for hunts, just as Fights::PowerOf counts the arms only against
    // monsters.
    const Marcher player{.name = Name(me, me.id),
                         .castleLevel = CastleLevel(me),
                         .ally = FindPerson(trip.joined),
                         .buffs = BuffsInFight(me).InReport(TroopsOf(march.AttackerSquads)),
                         .hasLost = trip.hasLost,
                         .isForNothing = trip.isForNothing,
                         .armoury = isHunt ? &me.squads->Arms() : nullptr};
    const auto report = target && !trip.hasTurned ? ReportOf(march, *target, player) : std::nullopt;
    if (!report) return {};
    Answers answers;
    // Must be worked out before playersBeaten grows below. With 0 beaten so far this is true;
    // after the addition it never would be.
    const bool isFirst = report->type == EnumMail::BattleUser && !player.hasLost && me.reports->playersBeaten == 0;
    if (report->type == EnumMail::BattleUser && !player.hasLost) {
        // A victory for nothing earns no career points and rouses no revenge, but it still counts
        // among the players beaten.
        if (!player.isForNothing) {
            me.career->Win(trip.fights, NowMS() / 1000);
            me.revenge->Suffer(trip.fights, GameTimeMS(me));
        }
        me.reports->playersBeaten += trip.fights;
        answers.push_back(Changed(me, {.Assets = me.career->Points()}));
    }
    answers.push_back(Make(me.mail->Bring(*report, NowMS() / 1000)));
    // Starts at 1 because the first report has just been sent: 3 fights make 1 + 2 letters.
    for (int i = 1; i < trip.fights; ++i) {
        answers.push_back(Make(me.mail->Bring(*ReportOf(march, *target, player), NowMS() / 1000)));
    }
    if (isFirst && !player.isForNothing) {  // numbered 0, before Nora's threats, which have the number of their day
        answers.push_back(Make(me.mail->BringFrom(
            kNeighbour, KnownPerson(kNeighbour).name,
            InLanguage(me.language, "Well fought, neighbour. But that was my iron. Don't make a habit of it!"),
            NowMS() / 1000, Series::Threat, 0)));
    }
    return answers;
}

// Gives the player what his squads won from a monster, except the iron, which they still carry.
static void TellSpoils(Player& me, const Trip& trip, const std::vector<ObjID>& spoils, Answers& answers) {
    const ObjID& monster = trip.march.DefenderID;
    for (const ObjID& thing : spoils) {
        // Iron reaches the purse through trip.iron in TellTrip. Giving it here too would count it
        // twice.
        if (!IsOf(thing, EnumResourcePoint::Iron)) Give(me, thing);
    }
    if (me.guilds->HasPlayer())
        answers.push_back(Make(me.fair->Share(monster, Name(me, me.id), {NowMS() / 1000, GameTimeMS(me)})));
    answers.push_back(Changed(me, {.Assets = {me.camp->Points()}, .Items = Belongings(me)}));
    me.career->Win(trip.fights, NowMS() / 1000);
    me.chronicle->Beat(trip.fights, NowMS() / 1000);
    answers.push_back(Changed(me, {.Assets = me.career->Points()}));
    // Fights::Fight sets narrowWins to the number of fights when the victory cost soldiers, and to
    // 0 otherwise, so an easy win adds no fallen.
    if (trip.narrowWins > 0) me.reports->CountFallen(trip.march, trip.narrowWins);
    answers.push_back(Make(answer::GS_FIRST_CONTENTS_UPDATE_NFY{
        .FirstContents = me.reports->Add(monster, spoils, trip.fights, GameTimeMS(me))}));
}

// The outcome comes first because it may give a first reward, which the supplies and belongings
// sent next then include. The city and the tower also get messages about their new holder.
static void TellVictory(Player& me, const Trip& trip, Answers& answers) {
    const answer::INFO_FIELD_TASK& march = trip.march;
    if (!trip.isSeen) answers.push_back(TellOutcome(me, march, true));
    answers.push_back(Changed(me, {.Assets = Supplies(me), .Items = Belongings(me)}));
    if (march.DefenderID == Siege::kCity) {
        answers.push_back(TellFall(*me.siege));
        answers.push_back(TellPlace(me, Siege::kCity));
    }
    if (march.DefenderID == Siege::kTower) {
        answers.push_back(TellPlace(me, Siege::kTower));
        answers.push_back(Make(answer::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_TOWER_NFY{
            .LeaderID = march.OwnerID, .OccupyInfo = me.siege->Holder(Siege::kTower)}));
    }
}

// A defeat is noted in the reports only for monsters; at other targets the player just gets the
// outcome.
static void TellDefeat(Player& me, const Trip& trip, Answers& answers) {
    const answer::INFO_FIELD_TASK& march = trip.march;
    if (!trip.isSeen) answers.push_back(TellOutcome(me, march, false));
    if (march.DefenderID.Category() == EnumCategory::Monster)
        answers.push_back(
            Make(answer::GS_FIRST_CONTENTS_UPDATE_NFY{.FirstContents = me.reports->Lose(march, GameTimeMS(me))}));
}

static void TellEnd(Player& me, const Trip& trip, Answers& answers) {  // tells what the squads did at their target
    const ObjID& place = trip.march.DefenderID;
    // Stays empty unless a monster was beaten, so it also decides below whether spoils are told
    // and the hunt is counted.
    const auto spoils = trip.IsVictory() ? SpoilsOf(place, trip.fights) : std::vector<ObjID>();
    if (!spoils.empty()) TellSpoils(me, trip, spoils, answers);
    if (trip.IsVictory()) TellVictory(me, trip, answers);
    if (trip.hasLost) TellDefeat(me, trip, answers);
    const bool isLeft = trip.hasTurned || trip.hasLost;
    // Squads that turned back or lost leave the monster where it is. An empty place would mean all
    // monsters to Vanish.
    const auto beaten = isLeft ? std::vector<answer::INFO_GAMEOBJECT>() : me.map->Vanish(place);
    // Has to follow Vanish, so that HasSummoned speaks of those still left. With two monsters, the
    // first victory passes false and the second true. Score is not called if nothing vanished.
    if (!beaten.empty() && me.yard->Score(NowMS() / 1000, !me.map->HasSummoned()))
        answers.push_back(Make(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.RaidAsset = {me.yard->Points(me.id)}}));
    if (!beaten.empty()) answers.push_back(TellGone(me, beaten));
    for (auto& report : TellOfFight(me, trip)) answers.push_back(std::move(report));
    if (!spoils.empty()) CountHunt(me, place, trip.fights, answers);
}

static void TellTrip(Player& me, const Trip& trip, Answers& answers) {  // trip: one that has reached its next state
    const std::int64_t now = GameTimeMS(me);
    const answer::INFO_FIELD_TASK& march = trip.march;
    // This runs at each state the trip reaches, so trip.iron must hold only what this step brings.
    // It is added before the message below reads the total.
    me.purse->iron += trip.iron;
    // Food counts only when the squads are home, not while they are still on their way with it.
    if (const std::int64_t food = trip.gathered; trip.Is(EnumFieldTaskState::Finish) && food > 0) {
        const ObjID field = march.DefenderID;
        me.barrack->AddFood(food);
        answers.push_back(Make(answer::GS_FIRST_CONTENTS_UPDATE_NFY{
            .FirstContents = me.reports->Gather(Describe(me, {&field, 1}).front(), food, NowMS())}));
    }
    std::vector<answer::INFO_TIMEDTASK> healing;
    // Wounded heroes enter the infirmary before the message is built, so their healing tasks
    // arrive together with the squads' new state.
    for (const ObjID& hero : me.squads->TakeWounded())
        healing.push_back(me.infirmary->Receive(*me.squads->HeroOf(hero), now));
    answers.push_back(Changed(me, {.Assets = {Iron(me), me.barrack->Food()},
                                   .Squads = me.squads->All(),
                                   .Units = me.squads->Reserve(),
                                   .TimedTask = healing}));
    answers.push_back(Tell(march));
    if (const auto damaged = me.squads->TakeDamaged(); !damaged.empty())
        answers.push_back(Changed(me, {.TimedTask = {me.barrack->Repair(damaged, now)}}));
    // Whether a field is being gathered depends on the trips, so its description is sent anew
    // whenever one of them moves on.
    if (march.DefenderID.Category() == EnumCategory::IsleResource) answers.push_back(TellPlace(me, march.DefenderID));
    if (trip.Is(EnumFieldTaskState::ComebackHome) || trip.Is(EnumFieldTaskState::CityWait)) TellEnd(me, trip, answers);
    if (!me.map->Outposts().empty()) answers.push_back(TellOutposts(me));
}

void ForgetPlans(Player& me) {
    constexpr std::int64_t kPatience = 60'000;  // the squads are sent at once, unless the connection breaks
    // Goes through a copy, because GiveUp may change the map's own plans during the loop.
    for (const auto& [outpost, planned] : std::map(me.map->Plans())) {
        const auto goes = [&](const Trip& trip) { return trip.march.DefenderID == outpost && !trip.hasTurned; };
        const auto cameBack = [&](const Trip& trip) { return trip.march.DefenderID == outpost && trip.hasTurned; };
        // A plan made at 1,000,000 is old from 1,060,000 on.
        const bool isOld = GameTimeMS(me) >= planned + kPatience;
        const auto& trips = me.trips->All();
        // A plan stays as long as any squads are heading there, however old it is. Otherwise it
        // goes when squads have turned back from it, or when its time is up.
        if (std::ranges::any_of(trips, goes) || !(isOld || std::ranges::any_of(trips, cameBack))) continue;
        const auto gone = me.map->GiveUp(outpost);
        // A plan is still at level 1, so that is the price returned. The messages go to the
        // player's news, as there is no list of answers here.
        me.purse->iron += FieldMap::PriceOfOutpost(1);
        me.news.push_back(TellGone(me, {*gone}));
        me.news.push_back(Changed(me, {.Assets = Supplies(me)}));
    }
}

// Reads the time once, so all marches are measured against the same moment. Supplies are started
// before arrivals are checked.
void TellMarches(Player& me, Answers& answers) {
    const std::int64_t now = GameTimeMS(me);
    for (const auto& march : me.allies->StartDue(now)) answers.push_back(Tell(march));
    if (const auto supplies = me.allies->Arrive(now)) answers.push_back(Tell(*supplies));
    TellRepaired(me, answers);  // before more machines are damaged, or the repaired ones would wait for them
    // Several marches may be due at once. The loop ends at one that is due again at once; the next ping goes on with
    // it.
    const auto isDone = [now](const Trip& trip) {
        // At 5,000, a trip whose next state ends at 4,800 is not done: it is told, and then the
        // loop stops.
        return trip.march.EndTime > now || trip.Is(EnumFieldTaskState::Finish);
    };
    for (auto trip = me.trips->GoOn(now); trip; trip = isDone(*trip) ? me.trips->GoOn(now) : std::nullopt)
        TellTrip(me, *trip, answers);
}

}  // namespace peer
