// What the game server answers about a player's possessions: what he tears down, uses, mixes, improves and sells.
#include <algorithm>

#include "GameAnswers.h"
#include "SampleRows.h"
#include "core/Enums.h"
#include "net/Error.h"
#include "net/answer/GS_ANIMAL.h"
#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_BOMB.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_CRAFT.h"
#include "net/answer/GS_DISTRICT.h"
#include "net/answer/GS_FORGOTTENLAB.h"
#include "net/answer/GS_GACHA.h"
#include "net/answer/GS_HERO.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/GS_PLUNDER.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_SQUAD.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/answer/GS_TRIGGEREVENT.h"
#include "net/answer/GS_USE.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_ANIMAL.h"
#include "net/proto/GS_BOMB.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_DISTRICT.h"
#include "net/proto/GS_FORGOTTENLAB.h"
#include "net/proto/GS_GACHA.h"
#include "net/proto/GS_HERO.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "net/proto/GS_TRIGGEREVENT.h"
#include "net/proto/GS_USE.h"
#include "net/proto/GS_USER.h"

namespace peer {

using namespace game;

// Hands a thing to whoever keeps its kind, and opens what nobody keeps, giving its contents one by
// one through this same method. The order of the tests decides: resources leave in the first
// block, and of the keepers below the first to accept a thing ends the search. The count travels
// in Value1 of the id, so callers multiply it in before they call.
void GameAnswers::Give(const ObjID& thing) {
    const int count = static_cast<int>(thing.Value1());
    if (thing.Category() == EnumCategory::Resource) {
        using enum EnumResourcePoint;
        if (thing.KIND() == static_cast<std::uint64_t>(MissionAchievementPoint)) return m_missions.AddPoints(count);
        if (MissionBook::IsOfDay(static_cast<std::int64_t>(thing.KIND()))) return;  // it counts them by his missions
        if (thing.KIND() == static_cast<std::uint64_t>(CommanderOfficerExpPoint)) return m_camp.AddPoints(count);
        if (thing.KIND() == static_cast<std::uint64_t>(CommanderExperiencePoint)) {
            // The career takes its time in seconds, so the milliseconds are divided here.
            return m_career.Learn(count, NowMS() / 1000);
        }
        return Bring(thing);
    }
    if (Profile::IsMedal(thing)) return m_profile.AddMedals(count);
    // Each keeper says whether it took the thing, and the || stops at the first yes, so nothing is
    // stored twice. A new keeper belongs in this line and in Belongings, or its items will not be
    // shown to him.
    if (m_bag.Put(thing) || m_camp.Add(thing) || m_boosts->Add(thing) || m_range.Put(thing)) return;
    if (thing.ContentID() == m_builder.Accelerators().ItemID.ContentID()) return m_builder.AddAccelerators(count);
    if (thing.Category() == EnumCategory::EquipmentReward) {
        // The id names a reward, not the piece itself: its row tells which piece it is and at what
        // level.
        const auto piece = SampleRowOf("COMMON_EQUIPMENT_REAWARD_INFO", "[TABLE]",
                                       {{"KIND", static_cast<std::int64_t>(thing.KIND())}});
        if (piece)
            m_bag.AddPiece(static_cast<int>(piece->Number("equipmentKIND")), static_cast<int>(piece->Number("LV")));
        return;
    }
    const auto kind = static_cast<std::int64_t>(thing.KIND());  // nobody keeps a sack of food: it is opened at once
    const auto contents =
        thing.Category() == EnumCategory::Package ? ContentsOfPackage(kind) : Boosts::ContentsOf(kind);
    // The contents are for one package, so they are multiplied by the number given: two sacks of
    // 1,000 food give 2,000. What lies inside may be a package again, and is then opened in the
    // next round. This ends as long as no package leads back to itself.
    for (const ObjID& each : contents) Give(each.ModValue1(static_cast<std::uint64_t>(each.Value1() * thing.Value1())));
    if (!contents.empty()) return;
    constexpr std::uint64_t kSecondPlane = 959'822;  // both work from the moment that he buys them
    if (thing.KIND() == kSecondPlane || thing.KIND() == kSecondBuilder) return;
    // IsPast keeps the log quiet for things given in the past.
    if (m_world.log && !IsPast()) m_world.log("lost: nobody keeps item " + std::to_string(thing.KIND()));
}
std::vector<answer::INFO_ITEM> GameAnswers::Belongings() const {
    // Accelerators and medals are single items, the other keepers return lists. Resources are not
    // among them; answers carry those as Supplies().
    std::vector<answer::INFO_ITEM> items{m_builder.Accelerators(), m_profile.Medals()};
    for (const auto& more : {m_bag.Items(), m_camp.Items(), m_boosts->Items(), m_range.Items()}) {
        items.insert(items.end(), more.begin(), more.end());
    }
    return items;
}

// Pays out the missions that he asks for and reports them with whatever they open up. Rewards are
// given before Supplies() and Belongings() are read for the answer, so both show the new sums.
std::vector<Answer> GameAnswers::RewardMissions(const proto::GS_MISSION_REWARD_REQ& asked) {
    answer::GS_MISSION_REWARD_ACK rewarded;
    for (const ObjID mission : asked.Mission()) {
        const auto rewards = m_missions.Reward(mission);
        for (const ObjID& reward : rewards) Give(reward);
        // No rewards means that there was nothing to pay, so the mission is skipped and the rest
        // still count. It also guards the next line, which relies on Find knowing the mission.
        if (rewards.empty()) continue;
        rewarded.Missions.push_back(*m_missions.Find(mission));
        for (const auto& next : m_missions.After(mission)) rewarded.Missions.push_back(next);
    }
    // Runs after the rewards, so that steps opened just now which his buildings already fulfil are
    // reported as done, and NextStep below then looks past them.
    for (const auto& done : m_missions.Build(Buildings())) rewarded.Missions.push_back(done);  // before he is asked to
    if (const auto* const next = m_missions.NextStep()) rewarded.Missions.push_back(*next);
    rewarded.Asset = Supplies();
    for (const auto& points : {m_missions.Points(), m_missions.DayPoints()}) rewarded.Asset.push_back(points);
    return {Changed({.Items = Belongings()}), Make(rewarded)};
}

// One body for the items that work as boosts; Ack is the message that the item's request expects.
// An empty result means refused, and BaseAnswers turns it into a refusal. The price is settled
// before Use, so nothing starts that he has not paid for.
template <class Ack>
std::vector<Answer> GameAnswers::UseBoost(std::int64_t item) {
    const auto price = m_boosts->PriceOf(item);
    // Without a price Pay is not called, so an item that he cannot use costs him nothing.
    if (!price || !Pay(*price)) return {};
    const auto used = m_boosts->Use(item, GameTimeMS());
    Ack answer{.Consumption = used.item, .Asset = Supplies(), .Item = m_boosts->Items()};
    // Not each Ack has these fields. The test is made at compile time and works because Ack is a
    // template parameter; where a field is missing, the assignment is dropped.
    if constexpr (requires { answer.TimedTask; }) answer.TimedTask = used.work;
    if constexpr (requires { answer.Lab; }) answer.Lab = LearnedForGood();
    return {Make(answer), Make(answer::GS_USER_SHIELD_LOG_NFY{.ShieldLog = ShieldLog()})};
}

// Works in two passes: the first finds the wounded and adds up the price, the second heals them.
// Between them he pays for all at once, so either all of them get well or nothing changes.
std::vector<Answer> GameAnswers::Heal(const proto::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ& asked) {
    const std::int64_t now = GameTimeMS();
    std::int64_t dollars = 0;
    std::vector<answer::INFO_TIMEDTASK*> healing;  // without those who have just got well by themselves
    for (const auto& wounded : asked.HealInfos()) {
        answer::INFO_TIMEDTASK* const task = m_infirmary.Find(wounded.TaskUID());
        // A task named twice in the request is charged once, since the pointer is already in the
        // list.
        if (!task || std::ranges::count(healing, task) > 0) continue;
        dollars += Infirmary::PriceOf(*m_field->HeroOf(task->GameObjID), *task, now);
        healing.push_back(task);
    }
    // Nothing has been altered up to here, so a refusal needs no undoing.
    if (!Pay({.dollars = dollars})) return {};
    answer::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK healed{.TimeStamp = now, .Asset = Supplies()};
    for (answer::INFO_TIMEDTASK* const task : healing) {
        // Ending the task now is what heals the hero; DischargeHealed below then finds it
        // finished. The answer gets a copy with the new end.
        task->EndTime = now;
        healed.TimedTask.push_back(*task);
    }
    if (asked.SetAutoRegistUnit()) {
        healed.SetAutoRegistUnit = healed.AutoRegistSuccessed = true;
        // Goes through all whom he named, also those who had got well by themselves and cost
        // nothing. One squad that cannot be refilled clears the flag, but the others are still
        // tried.
        for (const auto& wounded : asked.HealInfos()) {
            if (!m_field->Refill(wounded)) healed.AutoRegistSuccessed = false;
        }
        healed.Squads = m_field->Squads();
        healed.Units = m_field->Reserve();
    }
    // Comes after the last use of the pointers in healing, which need not outlive the discharge.
    DischargeHealed();
    return {Make(healed)};
}

// Answers one request: it opens the message as the type that belongs to the request, checks, pays,
// changes the player's things and reports them. In most cases the checks stand before the first
// change, and Supplies() is read after the last one, so that the client sees the final sums.
// Requests that are not named here go on to WorldAnswers and then to SocialAnswers.
std::vector<Answer> GameAnswers::BaseAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    constexpr int kExposed = static_cast<int>(proto::Error::E_ITEM_CANNOT_USE_SHIELD_PVP);
    const auto isExposed = [this] { return m_boosts->IsExposed(GameTimeMS()); };
    // The helpers return an empty list when they will not do what is asked. This makes a proper
    // refusal of it, and passes other answers on unchanged.
    const auto orRefuse = [&](std::vector<Answer> answers) {
        return answers.empty() ? Refuse(request, true) : std::move(answers);
    };
    switch (request) {
        case ePACKET_ID::GS_BUILDING_DESTROY_REQ: {
            const ObjID building(Open<proto::GS_BUILDING_DESTROY_REQ>(message)->BuildingID());
            const auto isAtIt = [&](const answer::INFO_TIMEDTASK& work) { return work.GameObjID == building; };
            // A building on which the builder is at work cannot be torn down, or that work would
            // end on a building that is gone.
            if (std::ranges::any_of(m_builder.Work(GameTimeMS()), isAtIt)) return Refuse(request, true);
            const auto begun = m_fields.TearDown(building, GameTimeMS());
            if (!begun) return Refuse(request, true);
            return {Make(answer::GS_BUILDING_DESTROY_ACK{.BuildingID = building, .TimedTask = {*begun}})};
        }
        case ePACKET_ID::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ:
            return orRefuse(Heal(*Open<proto::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ>(message)));
        case ePACKET_ID::GS_BUILDING_DESTROY_CANCEL_REQ: {
            const ObjID building(Open<proto::GS_BUILDING_DESTROY_CANCEL_REQ>(message)->BuildingID());
            const auto stopped = m_fields.Keep(building, GameTimeMS());
            if (!stopped) return Refuse(request, true);
            return {Make(answer::GS_BUILDING_DESTROY_CANCEL_ACK{.BuildingID = building, .TimedTask = {*stopped}})};
        }
        case ePACKET_ID::GS_BUILDING_PRODUCT_CANCEL_REQ: {
            const ObjID building(Open<proto::GS_BUILDING_PRODUCT_CANCEL_REQ>(message)->BuildingID());
            // Stop returns the order as it stands after the halt; without one there is nothing to
            // cancel, and he is refused.
            const auto stopped = m_arsenal.Stop(building);
            if (!stopped) return Refuse(request, true);
            return {Make(answer::GS_BUILDING_PRODUCT_CANCEL_ACK{.BuildingID = building, .TimedTask = {*stopped}})};
        }
        case ePACKET_ID::GS_BUILDING_REWARD_REQ: {
            const bool isBarrack = ObjID(Open<proto::GS_BUILDING_REWARD_REQ>(message)->BuildingID()).KIND() ==
                                   static_cast<std::uint64_t>(eBuildingKind::BARRACK);
            // Only the barrack has a reward to fetch here. For another building the list stays
            // empty and leads to the refusal below, as does a drill that is not due.
            const auto rewards =
                isBarrack ? m_barrack.Drill(LevelOf(eBuildingKind::BARRACK), GameTimeMS()) : std::vector<ObjID>();
            if (rewards.empty()) return Refuse(request, true);
            // The notice that his soldiers are idle may be sent again once the next drill is due.
            // BarrackNow is read after Drill, so it already shows the drill as done.
            m_isToldIdle = false;
            for (const ObjID& reward : rewards) Give(reward);
            return {Make(answer::GS_BUILDING_REWARD_ACK{
                .Buildings = {BarrackNow()}, .Asset = Supplies(), .Item = Belongings(), .Rewards = rewards})};
        }
        case ePACKET_ID::GS_TRIGGEREVENT_REWARD_REQ: {
            const ObjID story(Open<proto::GS_TRIGGEREVENT_REWARD_REQ>(message)->TriggerEvent());
            // The list of stories in the answer is built after this, so it shows what hearing this
            // one has changed.
            const auto rewards = m_stories.Hear(story, CastleLevel());
            if (rewards.empty()) return Refuse(request, true);
            for (const ObjID& reward : rewards) Give(reward);
            return {Make(answer::GS_TRIGGEREVENT_REWARD_ACK{
                .TriggerEvents = m_stories.All(CastleLevel()), .Asset = Supplies(), .Item = Belongings()})};
        }
        case ePACKET_ID::GS_BUILDING_SUPPLY_REWARD_REQ: {
            constexpr std::int64_t kInterval = 10 * 60 * 1'000;
            if (GameTimeMS() < m_nextSupply) return Refuse(request, true);
            // The next supply counts from the moment he fetches this one, not from when it was
            // due. Due at 600,000 ms and fetched at 700,000, it comes again at 1,300,000. AirStrip
            // sends this time, so it must be set before the answer is built.
            m_nextSupply = GameTimeMS() + kInterval;
            auto rewards = SampleRows("COMMON_BUILDING_SUPPLY_PLANE_INFO", "[TABLE]").front().Things("Rewards");
            const std::uint64_t planes = Has("plane") ? 2 : 1;
            // The increased reward is written back into the list, so the answer shows what he
            // really got. With the second plane, 500 becomes 1,000.
            for (ObjID& reward : rewards) Give(reward = reward.ModValue1(reward.Value1() * planes));
            return {Make(answer::GS_BUILDING_SUPPLY_REWARD_ACK{
                .Buildings = {AirStrip()}, .Asset = Supplies(), .Item = Belongings(), .Rewards = rewards})};
        }
        case ePACKET_ID::GS_INVEN_USE_BUFF_REQ:
            return orRefuse(
                UseBoost<answer::GS_INVEN_USE_BUFF_ACK>(Open<proto::GS_INVEN_USE_BUFF_REQ>(message)->ItemKIND()));
        case ePACKET_ID::GS_INVEN_USE_STATICBUFF_REQ:
            return orRefuse(UseBoost<answer::GS_INVEN_USE_STATICBUFF_ACK>(
                Open<proto::GS_INVEN_USE_STATICBUFF_REQ>(message)->ItemKIND()));
        case ePACKET_ID::GS_INVEN_USE_SHIELD_REQ:
            // Asked before UseBoost, so he is told the reason by its own error number and neither
            // pays nor loses the shield.
            if (isExposed()) return {Refusal(ePACKET_ID::GS_INVEN_USE_SHIELD_ACK, kExposed)};
            return orRefuse(
                UseBoost<answer::GS_INVEN_USE_SHIELD_ACK>(Open<proto::GS_INVEN_USE_SHIELD_REQ>(message)->ItemKIND()));
        case ePACKET_ID::GS_USE_SHIELD_AFTER_PAROLE_REQ: {
            const std::int64_t item = Open<proto::GS_USE_SHIELD_AFTER_PAROLE_REQ>(message)->KIND();
            if (isExposed()) return {Refusal(ePACKET_ID::GS_USE_SHIELD_AFTER_PAROLE_ACK, kExposed)};
            const auto price = m_boosts->PriceOf(item);
            // Paid before the prisoners go: who cannot pay for the shield keeps them. The release
            // then comes before the answer is built, so that AtkPlunders lists those who are left.
            if (!price || !Pay(*price)) return Refuse(request, true);
            m_prison.Release();
            const auto used = m_boosts->Use(item, GameTimeMS());
            return {Make(answer::GS_USE_SHIELD_AFTER_PAROLE_ACK{.AtkPlunders = m_prison.Prisoners(GameTimeMS()),
                                                                .Consumption = used.item,
                                                                .Asset = Supplies(),
                                                                .Item = m_boosts->Items(),
                                                                .TimedTask = used.work}),
                    Make(answer::GS_USER_SHIELD_LOG_NFY{.ShieldLog = ShieldLog()})};
        }
        case ePACKET_ID::GS_INVEN_USE_UNIT_REQ: {
            const auto& asked = *Open<proto::GS_INVEN_USE_UNIT_REQ>(message);
            const ObjID item(asked.ItemID());
            const auto contents = Boosts::ContentsOf(static_cast<std::int64_t>(item.KIND()));
            // Take returns how many it really took, and what follows is reckoned with that number,
            // not with the one asked for.
            const int used = m_boosts->Take(static_cast<std::int64_t>(item.KIND()), asked.Count());
            if (used < 1 || contents.empty()) return Refuse(request, true);
            // The contents are for one item: three items of 200 soldiers bring 600 into the
            // reserve.
            m_field->Join(contents[0].ModValue1(contents[0].Value1() * used));
            return {Make(answer::GS_INVEN_USE_UNIT_ACK{.Consumption = item.ModValue1(static_cast<std::uint64_t>(used)),
                                                       .Item = m_boosts->Items(),
                                                       .Unit = m_field->Reserve()})};
        }
        case ePACKET_ID::GS_INVEN_USE_SELECTITEM_REQ: {
            const auto& asked = *Open<proto::GS_INVEN_USE_SELECTITEM_REQ>(message);
            const ObjID box(asked.ItemID()), wanted(asked.SelectItemID());
            const auto contents = Boosts::ContentsOf(static_cast<std::int64_t>(box.KIND()));
            // Compared by ContentID, because the id that he sends need not carry the same count as
            // the table.
            const auto chosen = std::ranges::find(contents, wanted.ContentID(), &ObjID::ContentID);
            // The box is taken only when the choice is really in it, so a wrong choice costs him
            // nothing.
            const int used =
                chosen == contents.end() ? 0 : m_boosts->Take(static_cast<std::int64_t>(box.KIND()), asked.Count());
            if (used < 1) return Refuse(request, true);
            // The count comes from the table's entry, not from the id in the request. Five boxes
            // with 10 pieces each give 50.
            Give(chosen->ModValue1(chosen->Value1() * used));
            return {Changed({.Assets = Supplies(), .Items = Belongings()}),
                    Make(answer::GS_INVEN_USE_SELECTITEM_ACK{.Consumption =
                                                                 box.ModValue1(static_cast<std::uint64_t>(used))})};
        }
        case ePACKET_ID::GS_INVEN_USE_SEASON_PASS_REQ: {
            const auto& asked = *Open<proto::GS_INVEN_USE_SEASON_PASS_REQ>(message);
            const ObjID item(asked.ItemID());
            const auto contents = Boosts::ContentsOf(static_cast<std::int64_t>(item.KIND()));
            const int used = m_boosts->Take(static_cast<std::int64_t>(item.KIND()), asked.Count());
            if (used < 1 || contents.empty()) return Refuse(request, true);
            // Two items of 100 points each add 200 to the season, which the answer reads back
            // through Points().
            m_season.AddPoints(used * static_cast<int>(contents[0].Value1()));
            return {Make(
                answer::GS_INVEN_USE_SEASON_PASS_ACK{.Consumption = item.ModValue1(static_cast<std::uint64_t>(used)),
                                                     .Asset = {m_season.Points()},
                                                     .Item = m_boosts->Items()})};
        }
        case ePACKET_ID::GS_INVEN_USE_CUSTOMIZING_REQ: {
            const auto& asked = *Open<proto::GS_INVEN_USE_CUSTOMIZING_REQ>(message);
            const ObjID item(asked.ItemID());
            const auto contents = Boosts::ContentsOf(static_cast<std::int64_t>(item.KIND()));
            // The contents are looked at first, so an item that holds nothing is not used up. Then
            // exactly one is taken, whatever count the request may name.
            if (contents.empty() || m_boosts->Take(static_cast<std::int64_t>(item.KIND())) < 1) {
                return Refuse(request, true);
            }
            m_profile.Add(contents[0], NowMS());
            // Worn only after it has been added to his skins; the answer then shows both the new
            // list and what he wears.
            if (asked.ApplyCustomizing()) m_profile.Wear(static_cast<int>(contents[0].KIND()));
            return {Make(answer::GS_INVEN_USE_CUSTOMIZING_ACK{.Consumption = item.ModValue1(1),
                                                              .Item = m_boosts->Items(),
                                                              .Customizing = m_profile.Skins(),
                                                              .CommanderSkin = {m_profile.Worn()},
                                                              .ApplyCustomizing = asked.ApplyCustomizing()})};
        }
        case ePACKET_ID::GS_UNIT_STAT_ENHANCE_REQ: {
            const auto& asked = *Open<proto::GS_UNIT_STAT_ENHANCE_REQ>(message);
            const auto row = SampleRowOf("COMMON_UNIT_BUFF_INFO", "[REQUIREMENTTABLE]",
                                         {{"KIND", static_cast<std::int64_t>(Veterans::UnitsOf(asked))}});
            // Without a row for these units he may not improve them, and the price is not even
            // asked. The level of his castle must reach what the row demands.
            const bool mayImprove = row && CastleLevel() >= row->Value("Requirement", "Building.1");
            const auto price = mayImprove ? m_veterans.PriceOf(asked) : std::nullopt;
            // Two refusals in one: no price, when he may not improve them or nothing is left to
            // improve, and too little iron. The price is read before Improve, which moves on to
            // the next step.
            if (!price || !Pay({.iron = *price})) return Refuse(request, true);
            auto improved = m_veterans.Improve(asked);
            improved.Asset = Supplies();
            std::vector<Answer> answers{Make(improved)};
            // An improvement may open sockets. They go out in a second message, and only when
            // there are some.
            if (const auto opened = m_veterans.OpenSockets(); !opened.UnitSocket.empty())
                answers.push_back(Make(opened));
            return answers;
        }
        case ePACKET_ID::GS_UNIT_SOCKET_CHANGE_REQ:
            // Without sockets the || ends the test before Pay, so no iron is lost on an exchange
            // that cannot take place.
            if (m_veterans.Sockets().empty() || !Pay({.iron = m_veterans.PriceOfExchange()}))
                return Refuse(request, true);
            m_veterans.Exchange();
            return {Make(answer::GS_UNIT_SOCKET_CHANGE_ACK{.UnitSocket = m_veterans.Sockets()}),
                    Changed({.Assets = Supplies()})};
        case ePACKET_ID::GS_BUILDING_ADVANCE_REQ: {
            const auto& asked = *Open<proto::GS_BUILDING_ADVANCE_REQ>(message);
            const int kind = static_cast<int>(ObjID(static_cast<std::uint64_t>(asked.ContentID())).KIND());
            // Held to between 0 and a million before it is narrowed to int, so a huge number
            // cannot wrap round into a small or negative one.
            const auto count = static_cast<int>(std::clamp<std::int64_t>(asked.Count(), 0, 1'000'000));
            std::int64_t gold = 0;
            for (const SampleRow& row : SampleRows("COMMON_UNIT_SOLDIER_INFO", "[ADVANCE]")) {
                // gold is the price for one soldier. It stays 0 when no row has this kind, and the
                // check below takes 0 to mean that they cannot be promoted.
                if (row.Number("KIND") == kind) gold = row.Value("Consumptions", "Resource.5");
            }
            const bool isAble = gold > 0 && count > 0 && m_field->CountOf(kind) >= count;
            // Pay is reached only when the soldiers are there, so gold leaves him only for a
            // promotion that takes place: 50 soldiers at 3 gold cost 150.
            if (!isAble || !Pay({.gold = gold * count})) return Refuse(request, true);
            return {Make(answer::GS_BUILDING_ADVANCE_ACK{.Units = m_field->Promote(kind, count), .Asset = Supplies()})};
        }
        case ePACKET_ID::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ: {
            const auto& asked = *Open<proto::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ>(message);
            const ObjID unit(static_cast<std::uint64_t>(asked.ProductID()));
            const int count = asked.ProductCount();
            int savers = 0;
            // Each id carries its number of accelerators in Value1, so the sum counts pieces, not
            // kinds.
            for (const auto& item : asked.AccelItem()) savers += static_cast<int>(ObjID(item).Value1());
            const Price price = Barrack::PriceFor(unit, count);
            // All the conditions are tested without changing anything. The accelerators must save
            // at least the whole training time: if one saved 60 seconds, 300 seconds of training
            // would take five.
            const bool isAble = count > 0 && Barrack::CanTrain(unit, LevelOf(Barrack::FactoryOf(unit))) &&
                                CanPay(price) && savers * Builder::kSecondsSaved >= Barrack::SecondsFor(unit, count);
            // Accelerators are taken last of the tests, because this already uses them up. Pay
            // follows without a look at its result, since CanPay has just agreed and the supplies
            // have not changed since.
            if (!isAble || !m_builder.TakeAccelerators(savers)) return Refuse(request, true);
            Pay(price);
            const ObjID units = unit.ModValue1(static_cast<std::uint64_t>(count));
            m_field->Join(units);
            // The soldiers have joined the reserve at once, with no order in the barrack, so their
            // training is told here by TellTrained.
            return {Make(answer::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_ACK{.BuildingID = asked.BuildingID(),
                                                                                .Asset = Supplies(),
                                                                                .Item = {m_builder.Accelerators()},
                                                                                .Units = m_field->Reserve()}),
                    TellTrained(units)};
        }
        case ePACKET_ID::GS_COMMANDER_EQUIP_UPGRADE_REQ: {
            const auto& asked = *Open<proto::GS_COMMANDER_EQUIP_UPGRADE_REQ>(message);
            const auto& pieces = asked.Equipments();
            // The result holds the pieces that the improvement has changed; none means that it
            // failed, and he is refused.
            auto changed = m_bag.Improve(ObjID(asked.ItemID()), {pieces.begin(), pieces.end()});
            if (changed.empty()) return Refuse(request, true);
            return {Make(answer::GS_COMMANDER_EQUIP_UPGRADE_ACK{.Equipments = std::move(changed)})};
        }
        case ePACKET_ID::GS_INVEN_SELL_EQUIP_REQ: {
            const auto& pieces = Open<proto::GS_INVEN_SELL_EQUIP_REQ>(message)->Equipments();
            const auto sold = m_bag.Sell({pieces.begin(), pieces.end()});
            if (!sold) return Refuse(request, true);
            return {Make(*sold)};
        }
        case ePACKET_ID::GS_GACHA_TICKET_PURCHASE_REQ: {
            const auto& asked = *Open<proto::GS_GACHA_TICKET_PURCHASE_REQ>(message);
            for (const SampleRow& row : SampleRows("COMMON_GACHA_INFO", "[TICKETPRICE]")) {
                const bool isIt =
                    row.Number("GachaKIND") == asked.GachaKIND() && row.Number("ProductKIND") == asked.ProductKind();
                if (!isIt) continue;
                // The right row has been found, so too few coins end the search and lead to the
                // refusal after the loop. The price comes from the table, never from the request.
                if (!PayCoins("draw.coin", static_cast<int>(row.Number("Cost")))) break;
                for (const ObjID& tickets : row.Things("Product")) Give(tickets);
                return {Make(answer::GS_GACHA_TICKET_PURCHASE_ACK{
                    .Item = m_camp.Items(), .CurrCoin = m_world.payments.Coins(m_account->userID)})};
            }
            return Refuse(request, true);
        }
        case ePACKET_ID::GS_PASS_EXP_PURCHASE_REQ: {
            const int points = Open<proto::GS_PASS_EXP_PURCHASE_REQ>(message)->PurchaseExp();
            if (!PayCoins("challenge.point", points)) return Refuse(request, true);
            m_events.AddChallengePoints(points);
            return {Make(answer::GS_PASS_EXP_PURCHASE_ACK{.Asset = m_events.Points(),
                                                          .CurCoin = m_world.payments.Coins(m_account->userID)})};
        }
        case ePACKET_ID::GS_SQUAD_DEFENCE_REQ:
            return {Make(m_field->Defend(*Open<proto::GS_SQUAD_DEFENCE_REQ>(message)))};
        case ePACKET_ID::GS_HERO_INFO_REQ: {  // another player's
            const ObjID hero(Open<proto::GS_HERO_INFO_REQ>(message)->HeroID());
            return {Make(
                answer::GS_HERO_INFO_ACK{.HeroShow = answer::INFO_HERO_SHOW{.HeroID = hero, .LV = 4, .AwakenLV = 1}})};
        }
        case ePACKET_ID::GS_INVEN_SNIPER_USE_ITEM_REQ: {
            const auto& asked = *Open<proto::GS_INVEN_SNIPER_USE_ITEM_REQ>(message);
            const auto count = std::clamp<std::int64_t>(asked.Count(), 1, 100);
            if (!Pay({.gold = ShootingRange::kGoldForBullets})) return Refuse(request, true);
            m_range.AddBullets(count);
            answer::GS_INVEN_SNIPER_USE_ITEM_ACK bought{.Consumption = asked.ItemID(), .Asset = Supplies()};
            // Supplies() does not stand for the bullets, so the range's own assets are added
            // behind it.
            for (const auto& asset : m_range.Assets()) bought.Asset.push_back(asset);
            return {Make(bought)};
        }
        case ePACKET_ID::GS_USER_IMAGE_UPDATE_REQ:
            m_picture = Open<proto::GS_USER_IMAGE_UPDATE_REQ>(message)->ImageID();
            // In seconds, while game times here are in milliseconds.
            m_pictureTime = NowMS() / 1'000;
            return {Make(answer::GS_USER_IMAGE_UPDATE_ACK{
                .IsCustom = 1, .User = {{.ImageID = m_picture, .ImageUpdateTime = m_pictureTime}}})};
        case ePACKET_ID::GS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ:
            m_usesPicture = Open<proto::GS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ>(message)->Use() == 1;
            return {Make(answer::GS_COMMANDER_USE_CUSTOM_PORTRAIT_ACK{.Use = m_usesPicture})};
        case ePACKET_ID::GS_FORGOTTENLAB_BUILDING_INFO_REQ:
        case ePACKET_ID::GS_FORGOTTENLAB_FIRST_REWARD_REQ:
        case ePACKET_ID::GS_FORGOTTENLAB_DAILY_REWARD_REQ:
        case ePACKET_ID::GS_FORGOTTENLAB_POINT_REWARD_REQ:
            return orRefuse(LabAnswers(request, message));
        case ePACKET_ID::GS_ANIMAL_REWARD_REQ:
        case ePACKET_ID::GS_ANIMAL_SHOT_REQ:
        case ePACKET_ID::GS_BOMB_REMOVAL_RESULT_REQ:
        case ePACKET_ID::GS_DISTRICT_BATTLE_COMPLETE_REQ:
            return orRefuse(LandAnswers(request, message));
        case ePACKET_ID::GS_ADVERTISE_ACCEL_REWARD_REQ:
        case ePACKET_ID::GS_ADVERTISE_ITEM_REWARD_REQ:
        case ePACKET_ID::GS_ADVERTISE_LIMITED_REWARD_REQ:
        case ePACKET_ID::GS_ADVERTISE_MISSION_REWARD_REQ:
            return orRefuse(Advertise(request, message));
        default: {
            // WorldAnswers is asked first, and SocialAnswers only when it has nothing to say. What
            // the latter returns goes back as it is; if that is empty too, the request counts as
            // refused.
            auto answers = WorldAnswers(request, message);
            return answers.empty() ? SocialAnswers(request, message) : answers;
        }
    }
}

int GameAnswers::LevelOf(eBuildingKind building) const {
    // The kind stands in the id twice, as BarrackNow and AirStrip write it too. The three must
    // agree, or the level is looked up for another building than the one shown.
    return m_builder.Level(ObjID(EnumCategory::Building, building, building), GameTimeMS());
}
int GameAnswers::CastleLevel() const {
    return LevelOf(eBuildingKind::HEAD_QUARTER);
}
// What happens on his land
std::vector<Answer> GameAnswers::LandAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    // Takes an animal or a bomb off his land. The callers do this before they give anything, so
    // the same find cannot be claimed twice. m_toldFound is cleared only on success, so that what
    // is left is told anew.
    const auto take = [this](const ObjID& found) {
        if (!m_grounds.Take(found, GameTimeMS())) return false;
        m_toldFound = {};
        return true;
    };
    switch (request) {
        case ePACKET_ID::GS_DISTRICT_BATTLE_COMPLETE_REQ: {
            const auto& asked = *Open<proto::GS_DISTRICT_BATTLE_COMPLETE_REQ>(message);
            // A lost battle is a valid answer, not a refusal: it changes nothing, and he may try
            // again.
            if (!asked.Win()) return {Make(answer::GS_DISTRICT_BATTLE_COMPLETE_ACK())};
            const auto rewards = m_grounds.Free(asked.KIND(), CastleLevel());
            if (rewards.empty()) return {};
            for (const ObjID& reward : rewards) Give(reward);
            // Read after Free, so the list includes the district just won, and its last entry is
            // the one sent. Keeping the size in m_districts tells later comparisons that he knows
            // of this one.
            const auto districts = m_grounds.Districts(CastleLevel());
            m_districts = districts.size();
            std::vector<Answer> answers{Changed({.Assets = {m_camp.Points()}}), Changed({.Assets = m_career.Points()}),
                                        Make(answer::GS_DISTRICT_BATTLE_COMPLETE_ACK{.Win = true, .Asset = Supplies()}),
                                        Make(answer::GS_DISTRICT_UPDATE_NFY{.District = {districts.back()}})};
            // Put behind the other messages, so that the client knows the district before the
            // missions that it moves.
            TellMoved(answers, m_missions.Do(EnumMissionCategory::DistrictUnlock, asked.KIND()));
            return answers;
        }
        case ePACKET_ID::GS_ANIMAL_REWARD_REQ: {
            const ObjID animal(Open<proto::GS_ANIMAL_REWARD_REQ>(message)->ObjID());
            if (!take(animal)) return {};
            const auto rewards = Grounds::RewardFor(EnumEmotionType::Animal);
            for (const ObjID& reward : rewards) Give(reward);
            return {Make(answer::GS_ANIMAL_REWARD_ACK{
                .ObjID = animal, .Rewards = rewards, .Asset = Supplies(), .Emotion = {Grounds::Gone(animal)}})};
        }
        case ePACKET_ID::GS_BOMB_REMOVAL_RESULT_REQ: {
            const ObjID bomb(Open<proto::GS_BOMB_REMOVAL_RESULT_REQ>(message)->ObjID());
            // Who asks for a bomb that is no longer there gets no reward, and BaseAnswers refuses
            // the request.
            if (!take(bomb)) return {};
            const auto rewards = Grounds::RewardFor(EnumEmotionType::Bomb);
            for (const ObjID& reward : rewards) Give(reward);
            return {Make(answer::GS_BOMB_REMOVAL_RESULT_ACK{.ObjID = bomb,
                                                            .Result = true,  // whichever wire he has cut
                                                            .Rewards = rewards,
                                                            .Asset = Supplies(),
                                                            .Emotion = {Grounds::Gone(bomb)}})};
        }
        // GS_ANIMAL_SHOT_REQ comes here; it removes the animal but gives no reward. The message is
        // opened as that type, so another request sent to this method needs a case of its own
        // above.
        default: {
            const ObjID animal(Open<proto::GS_ANIMAL_SHOT_REQ>(message)->ObjID());
            if (!take(animal)) return {};
            return {Make(answer::GS_ANIMAL_SHOT_ACK{.ObjID = animal, .Emotion = {Grounds::Gone(animal)}})};
        }
    }
}
answer::INFO_BUILDING GameAnswers::BarrackNow() const {
    constexpr auto kKind = eBuildingKind::BARRACK;
    const int level = LevelOf(kKind);
    return {.BuildingID = ObjID(EnumCategory::Building, kKind, kKind),
            .LV = level,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description =
                ToBytes(answer::INFO_BUILDING_DESC_BARRACK{.ReceiveFlag = !m_barrack.IsIdle(level, GameTimeMS())})};
}
answer::INFO_BUILDING GameAnswers::AirStrip() const {
    constexpr auto kKind = eBuildingKind::SUPPLY_PLANE;
    return {.BuildingID = ObjID(EnumCategory::Building, kKind, kKind),
            .LV = 1,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(answer::INFO_BUILDING_DESC_SUPPLYPLANE{.NextSupplyTime = m_nextSupply})};
}

// What the forgotten laboratory pays

std::vector<Answer> GameAnswers::LabAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    const std::int64_t now = NowMS() / 1'000;
    // Shared by the three rewards. The caller passes the answer with its own fields and the
    // rewards that were taken; an empty list means refused. Building is filled in here, in the
    // body, so it already shows the reward as taken. auto lets one lambda serve three types of
    // message.
    const auto give = [&](auto answer, const std::vector<ObjID>& rewards) -> std::vector<Answer> {
        if (rewards.empty()) return {};
        for (const ObjID& reward : rewards) Give(reward);
        answer.Building = m_forgotten.Building(now);
        return {Changed({.Assets = Supplies(), .Items = Belongings()}), Make(answer)};
    };
    switch (request) {
        case ePACKET_ID::GS_FORGOTTENLAB_FIRST_REWARD_REQ: {
            const std::int64_t stage = Open<proto::GS_FORGOTTENLAB_FIRST_REWARD_REQ>(message)->KIND();
            return give(answer::GS_FORGOTTENLAB_FIRST_REWARD_ACK{.Success = true, .RewardStageKIND = stage},
                        m_forgotten.TakeFirst(stage));
        }
        case ePACKET_ID::GS_FORGOTTENLAB_DAILY_REWARD_REQ:
            return give(answer::GS_FORGOTTENLAB_DAILY_REWARD_ACK{.DailyRewardKind = m_forgotten.DailyStep()},
                        m_forgotten.TakeDaily(now));
        case ePACKET_ID::GS_FORGOTTENLAB_POINT_REWARD_REQ: {
            const std::int64_t step = Open<proto::GS_FORGOTTENLAB_POINT_REWARD_REQ>(message)->RewardKIND();
            return give(answer::GS_FORGOTTENLAB_POINT_REWARD_ACK{.RewardKind = step}, m_forgotten.TakePoints(step));
        }
        // GS_FORGOTTENLAB_BUILDING_INFO_REQ comes here. It only looks, so it needs no rewards and
        // cannot be refused.
        default:
            return {Make(answer::GS_FORGOTTENLAB_BUILDING_INFO_ACK{.Building = m_forgotten.Building(now)})};
    }
}

// Who beats a kind of monster for the first time gets more, and twice as much for an advert

static std::vector<ObjID> Rewards(std::int64_t rewards, std::string_view column) {
    // column is "First" or "Repeat". A number without a row gives an empty list, which the callers
    // treat as no reward.
    const auto row = SampleRowOf("COMMON_REWARDS_INFO", "[TABLE]", {{"KIND", rewards}});
    return row ? row->Things(column) : std::vector<ObjID>();
}
std::vector<ObjID> GameAnswers::SpoilsOf(const ObjID& monster, int fights) {
    if (monster.Category() != EnumCategory::Monster) return {};
    auto spoils = Rewards(RewardsOf(monster), "Repeat");
    // The table holds the spoils of one fight: 200 food in three fights make 600. This only
    // reckons; giving is left to the caller.
    for (ObjID& thing : spoils) thing = thing.ModValue1(thing.Value1() * static_cast<std::uint64_t>(fights));
    return spoils;
}
// Settles a battle with a monster and does more than report: the first win over a kind gives its
// reward here. So it has to be called once for a battle, and so has TellOutcome, which calls it.
answer::INFO_FIELD_BATTLE_RESULT GameAnswers::Outcome(const ObjID& march, const ObjID& monster, bool isWon) {
    answer::INFO_FIELD_BATTLE_RESULT result{.FieldTaskID = march, .WinSide = isWon ? 1 : 2, .TeamSide = 1};
    // isWon is tested first, so a defeat does not use up the first kill.
    if (isWon && m_reports.TakeFirst(monster)) {
        result.IsFirstKill = true;
        result.FirstReward = Rewards(RewardsOf(monster), "First");
        for (const ObjID& reward : result.FirstReward) Give(reward);
        m_reports.Bring(monster, result.FirstReward);  // he may be away by now
    }
    // Filled in after later battles too, and after a defeat, as long as the reports know this
    // monster. IsFirstKill tells the client whether it is new.
    if (const auto known = m_reports.Of(monster)) result.FirstContents = *known;
    // A first win that falls in the past is kept, as this result would otherwise pass without his
    // seeing it.
    if (result.IsFirstKill && IsPast()) m_victory = result;
    return result;
}
Answer GameAnswers::TellOutcome(const answer::INFO_FIELD_TASK& march, bool isWon) {
    return Make(answer::GS_BATTLE_FINISH_NFY{.BattleResult = Outcome(march.GameObjID, march.DefenderID, isWon)});
}
std::vector<Answer> GameAnswers::DoubleFirstKill(const proto::GS_ADVERTISE_DOUBLE_REWARD_REQ& asked) {
    constexpr auto kType = EnumAdvertiseType::FirstKillReward;
    const bool isSeen = asked.Command() == static_cast<int>(EnumAdCommand::Complete);
    const auto rewards = Rewards(asked.KIND(), "First");
    // One advert for each kind: once HasWatched says yes, the reward cannot be doubled again. The
    // test comes before Watch, which may itself make it true.
    if (asked.Type() != static_cast<int>(kType) || rewards.empty() || m_events.HasWatched(kType, asked.KIND())) {
        return {};
    }
    const auto advert = m_events.Watch(kType, asked.KIND(), asked.OwnerContentID(), isSeen, NowMS() / 1'000);
    std::vector<Answer> answers{Make(answer::GS_ADVERTISE_DOUBLE_REWARD_ACK{
        .AdvertiseReward = advert, .Type = asked.Type(), .Command = asked.Command()})};
    // Other commands than Complete are noted and answered but give nothing. After Complete the
    // first reward is given once more, which makes it double.
    if (!isSeen) return answers;
    for (const ObjID& reward : rewards) Give(reward);
    answers.push_back(Changed({.Assets = Supplies(), .Items = Belongings()}));
    return answers;
}

// Adverts that shorten some work, load his rifle, or double a chapter's reward
std::vector<Answer> GameAnswers::Advertise(ePACKET_ID request, std::span<const std::uint8_t> message) {
    const std::int64_t now = NowMS() / 1'000;
    // The same rule holds for the four kinds of advert below: a request is answered for any
    // command, but only Complete brings the reward.
    const auto isSeen = [](int command) { return command == static_cast<int>(EnumAdCommand::Complete); };
    if (request == ePACKET_ID::GS_ADVERTISE_ACCEL_REWARD_REQ) {
        const auto& asked = *Open<proto::GS_ADVERTISE_ACCEL_REWARD_REQ>(message);
        constexpr std::int64_t kSaved = 5 * 60 * 1'000;  // as COMMON_ADVERTISE_INFO says
        answer::INFO_TIMEDTASK* const work = FindWork(asked.TaskUID());
        // Work that has ended meanwhile cannot be shortened, so he is refused before the advert is
        // counted.
        if (!work) return {};
        const auto advert = m_events.Watch(EnumAdvertiseType::Accelerator, asked.KIND(), asked.OwnerContentID(),
                                           isSeen(asked.Command()), now);
        std::vector<Answer> answers{Make(answer::GS_ADVERTISE_ACCEL_REWARD_ACK{
            .AdvertiseReward = advert, .Command = asked.Command(), .TaskUID = asked.TaskUID()})};
        if (!isSeen(asked.Command())) return answers;
        // Never earlier than now: with 12 minutes left 7 remain, with 3 left the work ends at
        // once. The change is made in the work itself, to which the pointer leads.
        work->EndTime = std::max<std::int64_t>(work->EndTime - kSaved, GameTimeMS());
        answers.push_back(Changed({.TimedTask = {*work}}));
        // Work that the advert has just finished is completed here and need not wait for the next
        // look. The message with its new end goes first, and work is not used after this.
        TellReady(answers);
        return answers;
    }
    if (request == ePACKET_ID::GS_ADVERTISE_ITEM_REWARD_REQ) {
        const auto& asked = *Open<proto::GS_ADVERTISE_ITEM_REWARD_REQ>(message);
        constexpr auto kType = EnumAdvertiseType::SniperBullet;
        if (asked.Type() != static_cast<int>(kType)) return {};
        const auto advert = m_events.Watch(kType, asked.KIND(), asked.OwnerContentID(), isSeen(asked.Command()), now);
        std::vector<Answer> answers{Make(answer::GS_ADVERTISE_ITEM_REWARD_ACK{
            .AdvertiseReward = advert, .Type = asked.Type(), .Command = asked.Command()})};
        if (!isSeen(asked.Command())) return answers;
        m_range.AddBullets(5);
        answers.push_back(Changed({.Assets = m_range.Assets()}));
        return answers;
    }
    if (request == ePACKET_ID::GS_ADVERTISE_LIMITED_REWARD_REQ) {
        const auto& asked = *Open<proto::GS_ADVERTISE_LIMITED_REWARD_REQ>(message);
        constexpr auto kType = EnumAdvertiseType::SpecialReward;
        const auto row = SampleRowOf("COMMON_ADVERTISE_INFO", "[ITEMTYPETABLE]",
                                     {{"KIND", asked.KIND()}, {"Type", static_cast<std::int64_t>(kType)}});
        // Watch is asked only when the table has this offer with this type, so an unknown one is
        // not noted. It may still decline. Once offer is set, row is valid too, on which the
        // reward below relies.
        const auto offer = row ? m_events.Watch(asked, now) : std::nullopt;
        if (!offer) return {};
        std::vector<Answer> answers{Make(answer::GS_ADVERTISE_LIMITED_REWARD_ACK{
            .AdvertiseReward = *offer, .Command = asked.Command(), .AdViewState = asked.AdViewState()})};
        if (!isSeen(asked.Command())) return answers;
        for (const ObjID& reward : row->Things("Rewards")) Give(reward);
        answers.push_back(Changed({.Items = m_bag.Pieces()}));
        return answers;
    }
    // The one request left over, GS_ADVERTISE_MISSION_REWARD_REQ. Another advert needs its own
    // branch above, or it would be opened as this type.
    const auto& asked = *Open<proto::GS_ADVERTISE_MISSION_REWARD_REQ>(message);
    const auto mission = static_cast<std::uint64_t>(asked.MissionID());
    if (isSeen(asked.Command())) {
        const auto rewards = m_missions.Reward(ObjID(mission), MissionBook::Choice::All);
        // Taken before the advert is noted: a chapter that has already been paid, or is not done,
        // ends here and leaves no trace in the events.
        if (rewards.empty()) return {};
        for (const ObjID& reward : rewards) Give(reward);
    }
    const auto advert =
        m_events.Watch(EnumAdvertiseType::ChapterMissionReward, static_cast<std::int64_t>(ObjID(mission).KIND()),
                       asked.OwnerContentID(), isSeen(asked.Command()), now);
    std::vector<Answer> answers{Make(answer::GS_ADVERTISE_MISSION_REWARD_ACK{
        .AdvertiseReward = advert, .Command = asked.Command(), .MissionID = asked.MissionID()})};
    if (!isSeen(asked.Command())) return answers;
    // The missions go to the front, so that the client has their new state when the answer to the
    // advert arrives; what he gained comes last.
    answers.insert(answers.begin(), Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = m_missions.All()}));
    answers.push_back(Changed({.Assets = Supplies(), .Items = Belongings()}));
    return answers;
}

}  // namespace peer
