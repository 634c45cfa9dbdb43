// What the game server answers about marches of the player's squads.
#include "core/Enums.h"
#include "net/Error.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_FIELD.h"
#include "net/messages/Request.h"
#include "net/proto/GS_FIELD.h"
#include "peer/Diary.h"
#include "peer/OnRequest.h"
#include "peer/People.h"
#include "peer/Player.h"
#include "peer/base/Buildings.h"
#include "peer/events/SeasonHall.h"
#include "peer/field/Allies.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Missiles.h"
#include "peer/field/Muster.h"
#include "peer/field/Neighbours.h"
#include "peer/field/Reports.h"
#include "peer/field/Revenge.h"
#include "peer/field/Trips.h"
#include "peer/items/Boosts.h"
#include "peer/items/ItemAnswers.h"
#include "peer/items/Purse.h"
#include "peer/mail/FieldReports.h"
#include "peer/missions/MissionAnswers.h"
#include "peer/player/Career.h"
#include "peer/player/Strength.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

// The commander's points that a fight on the map costs.
static ObjID PointsFor(const ObjID& target, bool isAlone, int castleLevel) {
    // Another player has a price of his own that doesn't depend on whether the squads go alone. If
    // the neighbour has level 5, a castle of level 9 pays 1 and one of level 10 pays 2.
    if (target.Category() == EnumCategory::IsleUser) {  // as COMMON_CONST_INFO has it
        constexpr int kMuchWeaker = 5;
        const bool isWeak = castleLevel - KnownPerson(kNeighbour).level >= kMuchWeaker;
        return ObjID(EnumCategory::Resource, EnumResourcePoint::CommanderPointSack, isWeak ? 2 : 1);
    }
    const auto row = MonsterRow(target);
    // Only the first thing in the column counts as the price. A target without a row, or with an
    // empty column, gives an empty ObjID.
    const auto prices = row ? row->Things(isAlone ? "Consumptions" : "ConsumptionsJoin") : std::vector<ObjID>();
    return prices.empty() ? ObjID() : prices[0];
}

// The reply to the request goes first, then one update for each march. With no marches, the reply
// is sent alone.
static Answers TellAll(Answer first, const std::vector<answer::INFO_FIELD_TASK>& marches) {
    Answers answers{std::move(first)};
    for (const auto& march : marches) {
        answers.push_back(Make(answer::GS_FIELD_TASK_UPDATE_NFY{.CompFieldTaskInfos = ToBytes(march)}));
    }
    return answers;
}

// Sends squads out. The checks come first, then the departure, then the payment, so a march that
// can't leave costs no points. The rest depends on the target: an attack on a player can draw his
// fire and ends the truce of the attacker.
Answers OnRequest::GS_FIELD_TASK_CREATE_REQ(Player& me, const proto::GS_FIELD_TASK_CREATE_REQ& asked) {
    IntroducePlayer(me);
    if (!me.reports->MayFight(ObjID(asked.TargetObjID()))) return {};
    // Kinds of march other than Move are no fights here and keep an empty price.
    const bool isFight = asked.Type() == static_cast<int>(EnumFieldTaskKind::Move);
    const bool isAlone = asked.RallyType() == static_cast<int>(EnumFieldTaskRally::Single);
    const ObjID price = isFight ? PointsFor(ObjID(asked.TargetObjID()), isAlone, CastleLevel(me)) : ObjID();
    // Adds the points that have come back until now. Pings usually do that, but not all are replayed at the next login.
    me.boosts->Rest(me.career->Level(), GameTimeMS(me) / 1000);
    if (!me.boosts->HasFor(price)) {
        return {Refusal(ePACKET_ID::GS_FIELD_TASK_CREATE_ACK,
                        static_cast<int>(proto::Error::E_FIELD_TASK_NOT_ENOUGH_AIPOINT))};
    }
    Trip* const trip = me.trips->Depart(asked, HelpInFight(me), GameTimeMS(me));
    if (!trip) return {};
    // If the points can't be taken after all, the march still leaves, but is marked as one for
    // nothing.
    trip->isForNothing = !me.boosts->Exert(price);
    const bool attacksPlayer = isFight && trip->march.DefenderID.Category() == EnumCategory::IsleUser;
    // Only a lone attack is shot at, and only while the enemy is wary. This happens before the
    // answers are put together, so that they describe the march as it is after the shots.
    if (attacksPlayer && isAlone && me.revenge->IsWary(GameTimeMS(me)))
        me.trips->Weaken(*trip, Fire(me, {kArrow}, trip->march));
    Answers answers{Make(answer::GS_FIELD_TASK_CREATE_ACK{.Asset = me.boosts->Points(), .Squads = me.squads->All()}),
                    Tell(trip->march)};
    // BreakTruce is asked only for an attack on a player; other marches leave a truce alone. If
    // there was one, a single change removes its timed task and brings in the one that Expose
    // returns.
    if (const auto truce = attacksPlayer ? me.boosts->BreakTruce(GameTimeMS(me)) : std::nullopt) {
        answers.push_back(
            Changed(me, {.TimedTask = {me.boosts->Expose(GameTimeMS(me))}, .DeletedTaskUID = {truce->TaskUID}}));
        answers.push_back(Make(answer::GS_USER_SHIELD_LOG_NFY{.ShieldLog = ShieldLog(me)}));
        // The protection must be off before Base is read for the next answer, or the client would
        // be sent the base as it was under truce.
        me.map->Protect(false);
        answers.push_back(Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(me), .FieldObjects = {me.map->Base()}}));
    }
    TellMoved(answers, me.season->Do(SeasonHall::Deed::March));
    return answers;
}

Answers OnRequest::GS_FIELD_TASK_INFO_REQ(Player& me, const proto::GS_FIELD_TASK_INFO_REQ& asked) {
    const ObjID march(asked.FieldTaskID());
    const auto rally = me.allies->Members(march, CastleLevel(me));
    // The emptiness test must come first, since the first member's march decides whether this is a
    // rally. A march that Allies doesn't know gives an empty list and no rally.
    const bool isRally = !rally.Members.empty() && rally.Members[0].FieldTaskInfo.Get()->RallyType != 0;
    return {Make(answer::GS_FIELD_TASK_INFO_ACK{.IsRally = isRally, .Infos = rally.Members})};
}

// The ID asked for is only sent back in the reply; the updates cover all marches that MarchesNow
// returns.
Answers OnRequest::GS_FIELD_TASK_UPDATE_REQ(Player& me, const proto::GS_FIELD_TASK_UPDATE_REQ& asked) {
    return TellAll(Make(answer::GS_FIELD_TASK_UPDATE_ACK{.GameObjID = ObjID(asked.GameObjID())}), MarchesNow(me));
}

// Calls a march back. What the march was doing is noted before Recall, because Recall may change
// its state, and the horn is paid only after the recall has worked.
Answers OnRequest::GS_FIELD_TASK_CANCEL_REQ(Player& me, const proto::GS_FIELD_TASK_CANCEL_REQ& asked) {
    using enum EnumFieldTaskState;
    const ObjID id(asked.FieldTaskID());
    // Null if the player has no such march of his own; then no horn is used, though Recall is
    // still tried.
    const Trip* const trip = me.trips->Of(id);
    // Only then does it take a horn: squads that gather or wait somewhere hear the order at once.
    const bool wasOnItsWay =
        trip && (trip->Is(GoToTarget) || trip->Is(GoToRallyPoint)) && GameTimeMS(me) > trip->march.BeginTime;
    const auto changed = me.trips->Recall(id, GameTimeMS(me));
    // A march in battle gets its own reason for the refusal, and any other that Recall doesn't
    // change counts as not found.
    if (changed.empty()) {  // can't be recalled, but comes home by itself
        const auto why = me.trips->Fighting(id) ? proto::Error::E_FIELD_TASK_RALLY_CANCEL_BATTLE_NOT_EXIT
                                                : proto::Error::E_FIELD_TASK_NOT_FOUND;
        return {Refusal(ePACKET_ID::GS_FIELD_TASK_CANCEL_ACK, static_cast<int>(why))};
    }
    Answers answers{Make(answer::GS_FIELD_TASK_CANCEL_ACK{.FieldTaskID = id})};
    for (const auto& march : changed) answers.push_back(Tell(march));
    // Giving up a resource changes that place too, so the client is told about it along with the
    // march.
    if (changed[0].DefenderID.Category() == EnumCategory::IsleResource)
        answers.push_back(TellPlace(me, changed[0].DefenderID));
    // Spend runs only for a march that was on its way. If it fails, the recall stands and just the
    // update of supplies and items is left out.
    if (wasOnItsWay && Spend(me, Boosts::kHorn)) {
        answers.push_back(Changed(me, {.Assets = Supplies(me), .Items = me.boosts->Items()}));
    }
    return answers;
}

// Speeds up a march with an item. The price is checked before Hurry but paid after it, so an
// unknown item, too few supplies or a march that can't be hurried costs nothing and gets no
// answer.
Answers OnRequest::GS_FIELD_TASK_ACCELERATION_REQ(Player& me, const proto::GS_FIELD_TASK_ACCELERATION_REQ& asked) {
    const auto price = me.boosts->PriceOf(asked.ItemKind());
    if (!price || !CanPay(me, *price)) return {};
    const Trip* const trip = me.trips->Hurry(ObjID(asked.FieldTaskID()), GameTimeMS(me));
    if (!trip) return {};
    Pay(me, *price);
    me.boosts->Take(asked.ItemKind());
    return TellAll(Make(answer::GS_FIELD_TASK_ACCELERATION_ACK{.Asset = Supplies(me), .Item = me.boosts->Items()}),
                   {trip->march});
}

// Ends a series of fights early. FightOnce gives the number of fights still wanted, where zero
// means that nothing could be cancelled. The client gets its reply in both cases, but updates of
// the marches only after a success.
Answers OnRequest::GS_FIELD_TASK_RELAY_ACTION_CANCEL_REQ(Player& me,
                                                         const proto::GS_FIELD_TASK_RELAY_ACTION_CANCEL_REQ& asked) {
    const ObjID march(asked.FieldTaskID());
    const int wanted = me.trips->FightOnce(march);
    return TellAll(Make(answer::GS_FIELD_TASK_RELAY_ACTION_CANCEL_ACK{
                       .CancelSuccess = wanted > 0, .RelayActionMaxCount = wanted, .FieldTaskID = march}),
                   wanted > 0 ? MarchesNow(me) : std::vector<answer::INFO_FIELD_TASK>());
}

Answers OnRequest::GS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ(Player& me,
                                                         const proto::GS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ& asked) {
    const ObjID id(asked.FieldTaskID());
    // The same recall as for other marches, but without a horn, and only the first changed march
    // is reported. If nothing changes, there is no answer.
    const auto changed = me.trips->Recall(id, GameTimeMS(me));
    if (changed.empty()) return {};
    return {Make(answer::GS_FIELD_TASK_CITY_DEFENSE_RETURN_ACK{.FieldTaskID = id}), Tell(changed[0])};
}

Answers OnRequest::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ(Player& me,
                                                          const proto::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ& asked) {
    // Allies gets the player's current helpers passed in and builds the whole answer for the
    // object asked about.
    return {Make(me.allies->Helpers(ObjID(asked.GameObjID()), HelpInFight(me)))};
}

// The request's content isn't used, as the helpers of the one caller leave together. Without
// helpers there is nothing to send back and no answer.
Answers OnRequest::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ(Player& me,
                                                         const proto::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ&) {
    if (me.allies->Caller().Helpers().empty()) return {};
    me.allies->BeHelped(false);
    return {Make(answer::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_ACK{})};
}

Answers OnRequest::GS_FIELD_TASK_RALLY_INFO_REQ(Player& me, const proto::GS_FIELD_TASK_RALLY_INFO_REQ& asked) {
    return {Make(me.allies->Members(ObjID(asked.FieldTaskID()), CastleLevel(me)))};
}

Answers OnRequest::GS_FIELD_TASK_RALLY_START_REQ(Player& me, const proto::GS_FIELD_TASK_RALLY_START_REQ& asked) {
    // Start has to return either nothing or at least two marches: just the empty case is tested,
    // and the first two are both sent. The first one also gives the reply its ID.
    const auto marches = me.allies->Start(ObjID(asked.FieldTaskID()), GameTimeMS(me));
    if (marches.empty()) return {};
    return {Make(answer::GS_FIELD_TASK_RALLY_START_ACK{.FieldTaskID = marches[0].GameObjID}), Tell(marches[0]),
            Tell(marches[1])};
}

// Joins the call of an ally. As with a march of the player's own, points that came back are added
// first, then the price is tested, and it is paid only once GoAlong has made a trip.
Answers OnRequest::GS_FIELD_TASK_RALLY_JOIN_REQ(Player& me, const proto::GS_FIELD_TASK_RALLY_JOIN_REQ& asked) {
    IntroducePlayer(me);
    const auto refuse = [](proto::Error why) {
        return std::vector{Refusal(ePACKET_ID::GS_FIELD_TASK_RALLY_JOIN_ACK, static_cast<int>(why))};
    };
    me.boosts->Rest(me.career->Level(), GameTimeMS(me) / 1000);
    // The target is the same for each call, so the price doesn't depend on the request. The false
    // picks the price for joint fights.
    const ObjID price = PointsFor(Muster::kTarget, false, CastleLevel(me));
    if (!me.boosts->HasFor(price)) return refuse(proto::Error::E_FIELD_TASK_NOT_ENOUGH_AIPOINT);
    const Trip* const trip = me.allies->GoAlong(asked, HelpInFight(me), GameTimeMS(me));
    if (!trip) return refuse(proto::Error::E_FIELD_TASK_RALLY_JOIN_FAIL);
    me.boosts->Exert(price);
    Answers answers{Make(answer::GS_FIELD_TASK_RALLY_JOIN_ACK{.FieldTaskID = trip->march.GameObjID}),
                    Changed(me, {.Assets = me.boosts->Points(), .Squads = me.squads->All()}), Tell(trip->march)};
    TellMoved(answers, me.season->Do(SeasonHall::Deed::March));
    return answers;
}

Answers OnRequest::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ(Player& me,
                                                         const proto::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ& asked) {
    const ObjID march(asked.FieldTaskID());
    // Returns the marches that changed, each of which gets an update. If nobody was sent home, the
    // request stays without an answer.
    const auto gone = me.allies->SendHome(march, GameTimeMS(me));
    if (gone.empty()) return {};
    return TellAll(Make(answer::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_ACK{.FieldTaskID = march}), gone);
}

Answers OnRequest::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_REQ(Player& me,
                                                         const proto::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_REQ& asked) {
    // The swap must come before Members is called below, so that the client gets the list in its
    // new order.
    const Trip* const trip = me.allies->SwapOrder(ObjID(asked.FirstTaskID()), ObjID(asked.SecondTaskID()));
    if (!trip) return {};
    return {Make(answer::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_ACK{
        .FirstTaskID = asked.FirstTaskID(),
        .SecondTaskID = asked.SecondTaskID(),
        .Members = me.allies->Members(trip->march.GameObjID, CastleLevel(me)).Members})};
}

}  // namespace peer
