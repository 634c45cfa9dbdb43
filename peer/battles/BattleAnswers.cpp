/*
 * Answers requests to start, enter, finish or leave a battle, and to collect what battles bring.
 * The march's id alone tells whose battle it is: the arena's, the campaign's, the laboratory's, a
 * trip's on the field map or, if none of them claims it, practice. Starting a battle stores its
 * squads with the owner, and Enter then turns them into the data that the client shows. WillWin
 * settles the winner here, not the client, both for the picture and for the report. Result writes
 * that report and has to run before a trip or the laboratory is told that the fight is over.
 */
#include "peer/battles/BattleAnswers.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "core/content/BuffValue.h"
#include "net/Error.h"
#include "net/answer/BT_BATTLE.h"
#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_EXPLORE.h"
#include "net/answer/GS_FORGOTTENLAB.h"
#include "net/answer/GS_OPERATIONCENTER.h"
#include "net/answer/GS_SUPPRESSION.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_FIRST.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_FORGOTTENLAB.h"
#include "net/proto/GS_SUPPRESSION.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/battles/Arena.h"
#include "peer/battles/Campaign.h"
#include "peer/battles/ForgottenLab.h"
#include "peer/battles/SampleBattle.h"
#include "peer/events/FirstWeek.h"
#include "peer/events/SeasonHall.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Fights.h"
#include "peer/field/Lairs.h"
#include "peer/field/Muster.h"
#include "peer/field/Reports.h"
#include "peer/field/Trips.h"
#include "peer/items/Price.h"
#include "peer/items/Purse.h"
#include "peer/mail/FieldReports.h"
#include "peer/missions/MissionAnswers.h"
#include "peer/missions/MissionBook.h"
#include "peer/missions/Tutorials.h"
#include "peer/player/Power.h"
#include "peer/player/RankingAnswers.h"
#include "peer/player/Strength.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

// The laboratory has no branch of its own, so its fights end in victory, as practice does. The
// answer depends on the fight still being open: once the arena or the trip has closed it, the same
// id would fall through to true.
static bool WillWin(Player& me, const ObjID& march) {
    const Trip* const trip = me.trips->Fighting(march);
    return me.arena->IsFighting(march)  ? me.arena->IsStronger()
           : march == Campaign::kBattle ? me.campaign->IsStronger()
           : trip                       ? me.fights->WillWin(*trip)
                                        : true;
}

// Starts from the defaults of SampleBattle and replaces what the owner of the battle knows better;
// practice keeps the defaults. It can be called again for a battle under way, as the request to
// continue the campaign does.
Answer Enter(Player& me, const ObjID& march) {
    SampleBattle battle{.player = ObjID(EnumCategory::User, 0, me.id), .march = march};
    // Stands for the player if no squads are sent. Its number, 13, is the one that the first
    // squad's hero would get below.
    battle.hero = ObjID(EnumCategory::Hero, 1, 13);
    auto type = EnumBattle::BATTLE_MONSTER;
    // Makes the first squad the player's own and the rest his companions. Every squad needs at
    // least one hero, since Heroes[0] is read unasked.
    const auto send = [&](const std::vector<answer::INFO_SQUAD>& squads) {
        std::vector<SampleBattle::Led> sent;
        for (const auto& squad : squads) {
            // Only the first kind of unit is shown, however many the squad has; a squad without
            // units borrows the default soldier.
            const ObjID units = squad.Units.empty() ? battle.soldier : ObjID(squad.Units[0].ContentID);
            // The first squad gets 13 for its hero and 14 for its soldier, the second 15 and 16,
            // the third 17 and 18.
            const std::uint64_t number = 2 * sent.size() + 13;  // an id that no other fighter has
            sent.push_back({.hero = ObjID(EnumCategory::Hero, squad.Heroes[0].HeroID.KIND(), number),
                            .soldier = ObjID(units.Category(), units.KIND(), number + 1)});
        }
        // Without squads the default hero and soldier stay, and sent[0] below isn't read from an
        // empty list.
        if (sent.empty()) return;
        battle.hero = sent[0].hero;
        battle.soldier = sent[0].soldier;
        battle.others.assign(sent.begin() + 1, sent.end());
    };
    // The campaign and the laboratory have one fixed id each, while the arena's id changes with
    // every battle and counts only as long as the fight is open.
    if (march == Campaign::kBattle) {
        battle.monster = ObjID(EnumCategory::ExploreBattle, me.campaign->Stage());
        type = EnumBattle::BATTLE_EXPLORE;
        send(me.campaign->Squads());
    } else if (march == ForgottenLab::kBattle) {
        battle.monster = ObjID(EnumCategory::ForgottenLab, me.forgottenLab->Stage());
        type = EnumBattle::BATTLE_FORGOTTON_LAB;
        send(me.forgottenLab->Squads());
    } else if (me.arena->IsFighting(march)) {
        type = EnumBattle::BATTLE_GLOBAL_PVP;
        send(me.arena->Squads());
        battle.others.clear();  // the player doesn't lead them there, and a replay shows only the first squad
    }
    // A trip keeps the type BATTLE_MONSTER from above and changes only the target and the squads.
    const Trip* const trip = me.trips->Fighting(march);
    if (trip) {
        battle.monster = Muster::kTarget;
        send(trip->march.AttackerSquads);
    }
    // The finish request asks WillWin again, so the battle that is shown ends as its report will
    // say.
    battle.isHopeless = !WillWin(me, march);
    if (me.arena->IsFighting(march)) {  // the shown losses have to match the reports
        battle.CostWinner(me.arena->LostByWinner());
    } else if (march == Campaign::kBattle) {
        battle.CostWinner(me.campaign->LostByWinner());
    } else if (march == ForgottenLab::kBattle) {
        // With 70 percent of the health left, 0.3 of it is shown as lost. Result reports the same
        // HealthLeft.
        battle.CostWinner(1 - me.forgottenLab->HealthLeft() / 100.0);
    } else if (trip) {
        battle.CostWinner(me.fights->LostByWinner(*trip));
    } else {
        // Only practice comes here: it has no reckoned losses to match, so the player's present
        // buffs shape health and damage instead.
        const Buffs buffs = BuffsNow(me);
        const auto troops = ObjID::MakeContentID(EnumCategory::Battle, battle.soldier.Category());
        battle.health = BuffValue::FLOOR(buffs.Of(battle.health, troops, EnumBuffCategory::MaxLife));
        // The scale is what the buffs add to the base: if they raise 100 to 120, it is 0.2, and
        // without buffs it is 0.
        battle.damageScale = static_cast<float>(buffs.Of(100, troops, EnumBuffCategory::BaseDamage) / 100 - 1);
    }
    return Make(answer::BT_BATTLE_ENTER_NFY{.EnterData = EnterData(battle.Data(SampleBattle::CombatOf(type)))});
}

// Does more than describe: it gives spoils and closes fights of the arena and the campaign, so it
// may run only once for each battle. Trips and the laboratory stay open, and the caller closes
// them afterwards.
static Answer Result(Player& me, const ObjID& march, bool isWon, std::int64_t checkSum) {
    if (me.arena->IsFighting(march)) return Make(me.arena->End(isWon, checkSum, NowMS() / 1000));
    const Trip* const trip = me.trips->Fighting(march);
    // The arena has returned already, so whatever no other owner claims is practice.
    const bool isPractice = !trip && march != Campaign::kBattle && march != ForgottenLab::kBattle;
    answer::INFO_FIELD_BATTLE_RESULT result{
        .FieldTaskID = march,
        .WinSide = isWon ? 1 : 2,
        .TeamSide = 1,
        .UserID = ObjID(0, me.id),
        .Squads = {{.Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 1), .LV = 3}},
                    .Units = {{.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, 1)),
                               .Count = 10}}}},  // not the player's own: shown battles cost him none
        .ClearGrade = isWon ? 3 : 0,
        .RemainHP = {0, 90}};
    // Asked while the laboratory's fight is still open, before the caller's Finish can count this
    // victory as the first one.
    const bool isRepeated = march == ForgottenLab::kBattle && me.forgottenLab->IsCleared(me.forgottenLab->Stage());
    if (trip) {
        // Outcome makes a new report for the march; the user, grade and remaining health are
        // copied over from the general one before it is replaced.
        auto outcome = Outcome(me, march, Muster::kTarget, isWon);
        outcome.UserID = result.UserID;
        outcome.Squads = trip->march.AttackerSquads;
        // A defeat always costs troops, a victory only if it was narrow.
        const bool costs = !isWon || me.fights->WillBeNarrow(*trip);
        for (auto& squad : outcome.Squads) {
            for (auto& unit : squad.Units) {
                // If Fallen gives 30 of 100 units, a defeat hands FateOf 100 and 30, and a narrow
                // victory 30 and 30. A clear victory hands it 0 and 0.
                const int lost = costs ? Fallen(unit.Count, isWon ? 1 : 0) : 0;
                unit.Properties = FateOf(unit, isWon ? lost : int{unit.Count}, lost);
            }
        }
        outcome.ClearGrade = result.ClearGrade;
        outcome.RemainHP = result.RemainHP;
        if (isWon) outcome.RepeatReward = SpoilsOf(Muster::kTarget, 1);  // the squads bring these home at once
        result = std::move(outcome);
    }
    // Trips are left out because their squads carry the spoils home, and giving them here would
    // pay twice. Practice has its own reward below. A laboratory stage pays only the first time,
    // but the campaign brings iron with each victory.
    if (isWon && !isPractice && !trip && !isRepeated) {
        result.RepeatReward = march == ForgottenLab::kBattle
                                  ? me.forgottenLab->Spoils()
                                  : std::vector{ObjID(EnumCategory::Resource, EnumResourcePoint::Iron,
                                                      Campaign::IronOf(me.campaign->Stage()))};
        for (const ObjID& thing : result.RepeatReward) Give(me, thing);
    }
    // The flag is set and its old value read in one step, so the reward comes once. A practice
    // that was broken off isn't won and leaves the flag alone.
    if (isPractice && isWon && !std::exchange(me.tutorials->hasPractised, true)) {
        const ObjID enemy = SampleBattle().monster;
        result.FirstContents = me.reports->Of(enemy).value_or(
            answer::INFO_FIRST_CONTENT{.ContentID = static_cast<std::int64_t>(enemy.ContentID())});
        result.IsFirstGrade = true;
        result.RatingReward = {ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 500)};
        for (const ObjID& thing : result.RatingReward) Give(me, thing);
        me.fights->Study(enemy);
    }
    if (march == Campaign::kBattle) {
        // Stage is read before Finish closes the fight. The lairs' message goes into the news
        // because Result can return only one answer.
        if (const auto beaten = isWon ? me.lairs->Beat(me.campaign->Stage()) : Lairs::Pawns(); !beaten.empty())
            me.news.push_back(Make(answer::GS_EXPLORE_MONSTER_UPDATE_NFY{.Pawns = beaten}));
        auto fought = me.campaign->Finish(isWon);
        // The sample squad from above stays in the report only if the campaign has no squads to
        // show.
        if (!fought.squads.empty()) result.Squads = std::move(fought.squads);
        result.IsFirstKill = fought.isFirst;
        // The client's sum is sent back as both sums, so the two agree whatever it was.
        return Make(answer::GS_EXPLORE_BATTLE_RESULT_NFY{
            .BattleResult = result, .ClientCheckSum = checkSum, .ServerCheckSum = checkSum});
    }
    // The laboratory's fight is still open here, so its squads and health are those of this
    // battle.
    if (march == ForgottenLab::kBattle) {
        if (!me.forgottenLab->Squads().empty()) result.Squads = me.forgottenLab->Squads();
        result.RemainHP = {0, static_cast<std::int16_t>(me.forgottenLab->HealthLeft())};
    }
    return Make(
        answer::GS_BATTLE_FINISH_NFY{.BattleResult = result, .ClientCheckSum = checkSum, .ServerCheckSum = checkSum});
}

// One victory can move both a mission and the first week's task; a sweep counts all its fights in
// one call.
static void CountExpeditions(Player& me, Answers& answers, int fights) {
    TellMoved(answers, me.missions->Do(EnumMissionCategory::KillSuppressionCount, 0, fights));
    TellMoved(answers, me.firstWeek->WinExpeditions(fights, NowMS() / 1000));
}

Answers OnRequest::GS_BATTLE_ENTER_REQ(Player& me, const proto::GS_BATTLE_ENTER_REQ& asked) {
    const ObjID march(asked.FieldWorkerID());
    Answers answers{Make(answer::GS_BATTLE_ENTER_ACK{.FieldWorkerID = march}), Enter(me, march)};
    if (Trip* const trip = me.trips->Fighting(march)) {
        // Enter has read the trip before it is taken over, and Tell comes last, so that the client
        // learns the march as it is afterwards.
        me.trips->TakeOver(*trip, GameTimeMS(me));
        answers.push_back(Tell(trip->march));
    }
    return answers;
}

// Orders are confirmed but not kept, as they have no part in who wins.
Answers OnRequest::GS_BATTLE_ORDER_REQ(Player&, const proto::GS_BATTLE_ORDER_REQ& order) {
    return {Make(answer::GS_BATTLE_ORDER_ACK{.FieldWorkerID = order.FieldWorkerID(), .TurnFrame = order.TurnFrame()})};
}

Answers OnRequest::GS_BATTLE_SYNC_REQ(Player&, const proto::GS_BATTLE_SYNC_REQ& turn) {
    return {Make(answer::GS_BATTLE_SYNC_ACK{.FieldWorkerID = turn.FieldWorkerID(), .TurnFrame = turn.TurnFrame()})};
}

// Refuses what is already settled, fixes the winner, lets Result report and pay, and then tells
// missions, season and rankings. No word of the client about the winner is used.
Answers OnRequest::GS_BATTLE_FINISH_REQ(Player& me, const proto::GS_BATTLE_FINISH_REQ& told) {
    const ObjID march(told.FieldWorkerID());
    if (march == Campaign::kBattle && !me.campaign->IsFighting()) return {};  // the player already has what it brings
    if (march == ForgottenLab::kBattle && !me.forgottenLab->IsFighting()) return {};
    // Kept for later, because Result ends the arena's fight and the question couldn't be asked
    // again below.
    const bool isOfArena = me.arena->IsFighting(march);
    // An arena battle that is over still has kind 0 and no owner, so without this line a repeated
    // request would pass for a won practice.
    if (march == me.arena->Battle() && !isOfArena) return {};
    Trip* const trip = me.trips->Fighting(march);
    const bool isOfMarch = march.KIND() != 0;  // practice and all other battles here have kind 0
    // A march whose trip no longer fights would otherwise be treated as practice too.
    if (isOfMarch && !trip)
        return {Refusal(ePACKET_ID::GS_BATTLE_FINISH_ACK, static_cast<int>(proto::Error::E_BATTLE_CANT_FIND_BATTLE))};
    const bool isWon = WillWin(me, march);
    // The list is worked out in order: Result gives the spoils first, so the supplies in Changed
    // already contain them.
    Answers answers{Make(answer::GS_BATTLE_FINISH_ACK{}), Result(me, march, isWon, told.CheckSum()),
                    Changed(me, {.Assets = Supplies(me), .Labs = LearnedForGood(me)})};
    if (trip) {  // the rewards come when the squads turn back, which is at once
        me.trips->EndFight(*trip, GameTimeMS(me));
        return answers;
    }
    // Every victory that isn't a trip's counts for the season, practice included.
    if (isWon) TellMoved(answers, me.season->Do(SeasonHall::Deed::Win));
    // Points can move after a defeat too, so the ranks are told either way.
    if (isOfArena) TellNewRanks(me, answers);
    if (isOfArena && isWon) TellMoved(answers, me.missions->Do(EnumMissionCategory::KillArena, 0));
    if (march == Campaign::kBattle) {
        if (isWon) CountExpeditions(me, answers, 1);
        answers.push_back(Make(answer::GS_OPERATIONCENTER_EXPLORE_UPDATE_NFY{.Building = me.campaign->Record()}));
    }
    if (march == ForgottenLab::kBattle) {
        answer::GS_FORGOTTENLAB_CLEAR_NFY cleared;
        // Finish tells whether this was the first clearing, and only then is the stage named.
        // Building is asked afterwards, to show the new state.
        if (me.forgottenLab->Finish(true)) cleared.FirstClearKinds = {me.forgottenLab->Stage()};
        cleared.Building = me.forgottenLab->Building(NowMS() / 1000);
        answers.push_back(Make(cleared));
    }
    return answers;
}

// A player who leaves a battle has lost it, but his squads on the field map fight on without him.
Answers OnRequest::GS_BATTLE_CANCEL_REQ(Player& me, const proto::GS_BATTLE_CANCEL_REQ& told) {
    const ObjID march(told.FieldWorkerID());
    // The outcome is the one that WillWin gives, not a defeat, and EndFight waits until Result has
    // read the trip.
    if (Trip* const trip = me.trips->Fighting(march)) {
        Answers answers{Make(answer::GS_BATTLE_CANCEL_ACK{.TurnFrame = told.TurnFrame()}),
                        Result(me, march, WillWin(me, march), 0)};
        me.trips->EndFight(*trip, GameTimeMS(me));
        return answers;
    }
    // Only reports how the march ended; nothing is given again, since Result isn't called.
    if (march.KIND() != 0) {  // the fight ended before this request came
        const auto outcome = Outcome(me, march, Muster::kTarget, me.fights->HasWon(march));
        return {Make(answer::GS_BATTLE_CANCEL_ACK{.TurnFrame = told.TurnFrame()}),
                Make(answer::GS_BATTLE_FINISH_NFY{.BattleResult = outcome})};
    }
    // Asked before Result, which ends the arena's fight.
    const bool isOfArena = me.arena->IsFighting(told.FieldWorkerID());
    Answers answers{Make(answer::GS_BATTLE_CANCEL_ACK{.TurnFrame = told.TurnFrame()}),
                    Result(me, told.FieldWorkerID(), false, 0)};
    if (isOfArena) {
        // Changes the front record, so it has to wait until Result has ended the battle.
        me.arena->KeepNoReplay();
        TellNewRanks(me, answers);
    }
    // Comes after Result, which still needed the squads and the health of this fight.
    if (ObjID(told.FieldWorkerID()) == ForgottenLab::kBattle) me.forgottenLab->Finish(false);
    return answers;
}

Answers OnRequest::GS_EXPLORE_BATTLE_START_REQ(Player& me, const proto::GS_EXPLORE_BATTLE_START_REQ& asked) {
    // Oil is paid first, so without enough of it no battle begins. Enter comes last because it
    // reads the stage and squads that Begin stores.
    if (!Pay(me, {.oil = Campaign::OilFor(asked.KIND())})) return {};
    me.campaign->Begin(asked, me.squads->All(), HelpInFight(me));
    return {Make(answer::GS_EXPLORE_BATTLE_START_ACK{.Success = true, .Asset = Supplies(me)}),
            Enter(me, Campaign::kBattle)};
}

Answers OnRequest::GS_EXPLORE_BATTLE_CONTINUE_REQ(Player& me, const proto::GS_EXPLORE_BATTLE_CONTINUE_REQ&) {
    // Coming back costs no oil, but there has to be a fight to come back to.
    if (!me.campaign->IsFighting()) return {};
    return {Make(answer::GS_EXPLORE_BATTLE_CONTINUE_ACK{.Building = me.campaign->Record()}),
            Enter(me, Campaign::kBattle)};
}

Answers OnRequest::GS_EXPLORE_CLEAR_POINT_REWARD_REQ(Player& me,
                                                     const proto::GS_EXPLORE_CLEAR_POINT_REWARD_REQ& asked) {
    const int step = asked.StepKind();
    const auto rewards = me.campaign->TakeReward(step);
    if (rewards.empty()) return {};
    for (const ObjID& reward : rewards) Give(me, reward);
    return {Make(answer::GS_EXPLORE_CLEAR_POINT_REWARD_ACK{.StepKind = step}), Changed(me, {.Items = Belongings(me)})};
}

Answers OnRequest::GS_SUPPRESSION_SWEEP_REQ(Player& me, const proto::GS_SUPPRESSION_SWEEP_REQ& asked) {
    // A count of 0 becomes 1 and 500 becomes 99. Oil, iron and the missions all use this same
    // number.
    const std::int64_t times = std::clamp<std::int64_t>(asked.Count(), 1, 99);
    // Pay stands last, so a stage that may not be swept costs nothing.
    if (!me.campaign->MaySweep(asked.Stage()) || !Pay(me, {.oil = times * Campaign::OilFor(asked.Stage())})) return {};
    const std::int64_t iron = times * Campaign::IronOf(asked.Stage());
    me.purse->iron += iron;
    Answers answers{Make(answer::GS_SUPPRESSION_SWEEP_ACK{
                        .Rewards = {ObjID(EnumCategory::Resource, EnumResourcePoint::Iron, iron)}}),
                    Changed(me, {.Assets = Supplies(me)})};
    CountExpeditions(me, answers, static_cast<int>(times));
    return answers;
}

Answers OnRequest::GS_FORGOTTENLAB_BUILDING_INFO_REQ(Player& me, const proto::GS_FORGOTTENLAB_BUILDING_INFO_REQ&) {
    return {Make(answer::GS_FORGOTTENLAB_BUILDING_INFO_ACK{.Building = me.forgottenLab->Building(NowMS() / 1'000)})};
}

Answers OnRequest::GS_FORGOTTENLAB_BATTLE_START_REQ(Player& me, const proto::GS_FORGOTTENLAB_BATTLE_START_REQ& asked) {
    const std::int64_t stage = asked.KIND();
    const Price price{.oil = me.forgottenLab->OilFor(stage)};
    auto squads = InTheirPlaces(asked.Squads(), me.squads->All());
    for (auto& squad : squads) {
        // Only the units are replaced, by as many as the hero can lead; the hero and the squad's
        // place stay as asked.
        squad.Units = LedBy(squad.Heroes[0], FactoriesNow(me), squad.Units).Units;
    }
    // CanPay only looks, and the oil is taken after Begin has agreed, so a refused stage costs
    // nothing.
    if (!CanPay(me, price) || !me.forgottenLab->Begin(stage, std::move(squads))) return {};
    Pay(me, price);
    return {Make(answer::GS_FORGOTTENLAB_BATTLE_START_ACK{.Success = true, .Asset = Supplies(me)}),
            Enter(me, ForgottenLab::kBattle)};
}

// The rewards have already left the laboratory when this runs, as they come in as an argument. So
// the building, filled in here for each kind of answer, shows them as taken, and an empty list
// means no answer at all.
template <class Ack>
static Answers GiveOfLab(Player& me, Ack answer, const std::vector<ObjID>& rewards) {
    if (rewards.empty()) return {};
    for (const ObjID& reward : rewards) Give(me, reward);
    answer.Building = me.forgottenLab->Building(NowMS() / 1'000);
    return {Changed(me, {.Assets = Supplies(me), .Items = Belongings(me)}), Make(answer)};
}

Answers OnRequest::GS_FORGOTTENLAB_FIRST_REWARD_REQ(Player& me, const proto::GS_FORGOTTENLAB_FIRST_REWARD_REQ& asked) {
    const std::int64_t stage = asked.KIND();
    return GiveOfLab(me, answer::GS_FORGOTTENLAB_FIRST_REWARD_ACK{.Success = true, .RewardStageKIND = stage},
                     me.forgottenLab->TakeFirst(stage));
}

Answers OnRequest::GS_FORGOTTENLAB_DAILY_REWARD_REQ(Player& me, const proto::GS_FORGOTTENLAB_DAILY_REWARD_REQ&) {
    const std::int64_t now = NowMS() / 1'000;
    return GiveOfLab(me, answer::GS_FORGOTTENLAB_DAILY_REWARD_ACK{.DailyRewardKind = me.forgottenLab->DailyStep()},
                     me.forgottenLab->TakeDaily(now));
}

Answers OnRequest::GS_FORGOTTENLAB_POINT_REWARD_REQ(Player& me, const proto::GS_FORGOTTENLAB_POINT_REWARD_REQ& asked) {
    const std::int64_t step = asked.RewardKIND();
    // The step is sent back as it was asked, but only if TakePoints had something to give for it.
    return GiveOfLab(me, answer::GS_FORGOTTENLAB_POINT_REWARD_ACK{.RewardKind = step},
                     me.forgottenLab->TakePoints(step));
}

}  // namespace peer
