/*
 * Turns building work, gifts, mine harvests and fights against invaders into lists of answers for
 * the client. The state lives in `me.yard`: a handler asks it to make the change and, where it
 * declines, returns an empty list. Building changes then pass through TellBuilding, which also
 * brings `me.map` in line with the yard, while TellInvaders reports fights that move on with time
 * rather than by request. Fights and log entries are timed by NowMS; rebuilding, gifts and
 * harvests by GameTimeMS, so the two clocks mustn't be swapped.
 */
#include "peer/guild/YardAnswers.h"

#include <utility>

#include "core/Enums.h"
#include "core/content/GuildBuildingKind.h"
#include "core/text/Format.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_GEM.h"
#include "net/answer/GS_GUILD.h"
#include "net/proto/GS_GUILD.h"
#include "peer/Clock.h"
#include "peer/Life.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/guild/GuildBoard.h"
#include "peer/guild/GuildFriends.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/GuildYard.h"
#include "peer/guild/Membership.h"
#include "peer/items/Purse.h"
#include "peer/mail/Mailbox.h"
#include "peer/shop/Payments.h"

namespace peer {

using namespace game;

// Tells how one step of a defence went. The news itself goes first, then either a log entry for a
// finished round or a mail with rewards for any other notice, and last the state and the player's
// points as they stand after it.
static void TellDefence(Player& me, const answer::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY& news, Answers& answers) {
    const std::int64_t now = NowMS() / 1000;
    answers.push_back(Make(news));
    // Both branches need this row: the first takes the rank to show from it, the second the
    // rewards.
    const auto wave =
        SampleRowOf("COMMON_GUILD_INVADER_EVENT_INFO", "[RANK]", {{"KIND", std::int64_t{news.RoundKIND}}});
    if (news.NoticeType == static_cast<int>(EnumGuildInvaderEventNoticeType::RoundResult)) {
        const std::string number = std::to_string(wave->Number("UIRank"));
        answers.push_back(Make(answer::GS_GUILD_LOG_NFY{.Log = me.board->Log(GuildBoard::kDefended, {number}, now)}));
    } else {
        std::vector<ObjID> rewards = wave->Things("Rewards");
        // These points are those of a whole defence, not what this player has earned, so they
        // alone decide which member rewards are added.
        const std::int64_t points = GuildYard::PointsOfWholeDefense();
        for (const SampleRow& step : SampleRows("COMMON_GUILD_INVADER_EVENT_INFO", "[MEMBERREWARD]")) {
            // Both bounds belong to the step: one from 100 to 200 applies at 100 and at 200.
            // Rewards of each step that fits are added to those of the wave.
            if (step.Number("PointMin") > points || points > step.Number("PointMax")) continue;
            for (const ObjID& reward : step.Things("Rewards")) rewards.push_back(reward);
        }
        answers.push_back(Make(me.mail->Bring({.category = EnumMailCategory::Alarm,
                                               .type = EnumMail::SpecialEventReward,
                                               .title = "MAIL_DEFENDED",
                                               .contents = "MAIL_DEFENDED_TEXT",
                                               .rewards = rewards},
                                              now)));
    }
    answers.push_back(Make(answer::GS_GUILD_INVADER_EVENT_NFY{.InvaderEvent = me.yard->Defense(now)}));
    answers.push_back(
        Make(answer::GS_GUILD_MEMBER_INVADER_DEFENSE_NFY{.InvaderDefense = {me.yard->DefensePoints(me.id, now)}}));
}

// Has to be called again and again, since a fight goes on only when GoOn is asked about the
// present time. One call passes on at most one piece of news about a defence, and then looks
// whether an event has ended.
void TellInvaders(Player& me, Answers& answers) {
    if (const auto news = me.yard->GoOn(NowMS() / 1000)) TellDefence(me, *news, answers);
    // TakeEnd guards what follows: until it reports an end, the monsters stay on the map and no
    // closing state is sent.
    if (!me.yard->TakeEnd(NowMS() / 1000)) return;
    // Vanish both clears the monsters from the map and returns them, so its result has to be kept
    // for telling the client which are gone.
    if (const auto gone = me.map->Vanish(); !gone.empty()) answers.push_back(TellGone(me, gone));
    answers.push_back(Make(answer::GS_GUILD_INVADER_EVENT_NFY{.InvaderEvent = me.yard->Raid()}));
    answers.push_back(Make(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.RaidAsset = {me.yard->Points(me.id)}}));
}

// Empty: the change wasn't possible.
static Answers TellBuilding(Player& me, Answer answer, const GuildYard::Building* changed) {
    // The prepared answer is dropped too, so the client gets no acknowledgement of a change that
    // didn't happen.
    if (!changed) return {};
    // The map is given the yard's whole list again, not just the changed building, so this has to
    // come after the yard's own change.
    me.map->Show(me.yard->OnTheMap());
    // The status decides what the client does with the object: one that IsInField accepts is sent
    // as Normal, and any other as Delete, which is how a removed building leaves the map.
    const bool stands = Util::IsInField(static_cast<EnumGuildBuildingStatus>(int{changed->Status}));
    const auto status = stands ? EnumFieldObjectStatus::Normal : EnumFieldObjectStatus::Delete;
    return {std::move(answer), Make(answer::GS_GUILD_BUILDING_UPDATE_NFY{.GuildBuildings = {*changed}}),
            Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(me),
                                             .FieldObjects = {GuildYard::OnTheMap(*changed)},
                                             .Status = static_cast<int>(status)})};
}

Answers OnRequest::GS_GUILD_BUILDING_CONSTRUCT_REQ(Player& me, const proto::GS_GUILD_BUILDING_CONSTRUCT_REQ& asked) {
    // Construct returns a reference, so unlike the other building requests this one has no refusal
    // and is answered each time.
    return TellBuilding(me, Make(answer::GS_GUILD_BUILDING_CONSTRUCT_ACK{}), &me.yard->Construct(asked));
}

Answers OnRequest::GS_GUILD_BUILDING_REBUILD_REQ(Player& me, const proto::GS_GUILD_BUILDING_REBUILD_REQ& asked) {
    auto told =
        TellBuilding(me, Make(answer::GS_GUILD_BUILDING_REBUILD_ACK{}), me.yard->Rebuild(asked, GameTimeMS(me) / 1000));
    // An empty list means that the rebuild was refused; adding the points regardless would turn
    // the refusal into an answer.
    if (!told.empty()) told.push_back(Make(me.yard->RebuildPoints(GameTimeMS(me) / 1000)));
    return told;
}

Answers OnRequest::GS_GUILD_BUILDING_REMOVE_REQ(Player& me, const proto::GS_GUILD_BUILDING_REMOVE_REQ& asked) {
    return TellBuilding(me, Make(answer::GS_GUILD_BUILDING_REMOVE_ACK{}), me.yard->Remove(ObjID(asked.GameObjID())));
}

Answers OnRequest::GS_GUILD_BUILDING_UPGRADE_REQ(Player& me, const proto::GS_GUILD_BUILDING_UPGRADE_REQ& asked) {
    const auto* const building = me.yard->Upgrade(ObjID(asked.GameObjID()));
    // TellBuilding checks for null as well, but too late for this case: the acknowledgement copies
    // `*building` while the arguments are still being made. Cancel needs its own check for the
    // same reason.
    if (!building) return {};
    return TellBuilding(me, Make(answer::GS_GUILD_BUILDING_UPGRADE_ACK{.GuildBuilding = *building}), building);
}

Answers OnRequest::GS_GUILD_BUILDING_CANCEL_REQ(Player& me, const proto::GS_GUILD_BUILDING_CANCEL_REQ& asked) {
    const auto* const building = me.yard->Cancel(ObjID(asked.GameObjID()));
    if (!building) return {};
    return TellBuilding(me, Make(answer::GS_GUILD_BUILDING_CANCEL_ACK{.GuildBuilding = *building}), building);
}

// The building is a reference, so TellBuilding has something to tell and `first` stays at the head
// of the list. The caller must have taken the payment already, because the supplies sent here are
// read at this point.
Answers TellGift(Player& me, Answer first, const GuildYard::Building& building, std::int64_t given) {
    auto told = TellBuilding(me, std::move(first), &building);
    told.push_back(RaiseGuild(me, given, EnumResourcePoint::GuildCoinAmountBuild));
    told.push_back(Changed(me, {.Assets = Supplies(me)}));
    const bool isWall = building.BuildingID.KIND() == static_cast<std::uint64_t>(EnumGuildBuildingKind::Wall);
    // Only a wall that is Active after the gift gets a log entry, with the giver's name and its
    // place, such as "(12,34)". A gift that leaves it unfinished goes unlogged.
    if (isWall && building.Status == static_cast<int>(EnumGuildBuildingStatus::Active)) {
        const std::string place = *Format("({0},{1})", int{building.PosX}, int{building.PosY});
        const auto log = me.board->Log(GuildBoard::kBuilt, {Name(me, me.id), place}, NowMS() / 1000);
        told.push_back(Make(answer::GS_GUILD_LOG_NFY{.Log = log}));
    }
    return told;
}

Answers OnRequest::GS_GUILD_BUILDING_CONTRIBUTE_REQ(Player& me, const proto::GS_GUILD_BUILDING_CONTRIBUTE_REQ& asked) {
    const bool isFood = asked.Kind() == static_cast<std::int64_t>(EnumResourcePoint::Food);
    const bool hasChance = me.friends->forBuildings.Left(GameTimeMS(me) / 1000) > 0;
    // Everything that can be refused without touching the yard is checked here: only food is
    // accepted, a chance must be left, and the amount must be at least 1 and within the player's
    // means.
    if (!isFood || !hasChance || asked.Amount() < 1 || !CanPay(me, {.food = asked.Amount()})) {
        return {};
    }
    // The yard can still decline, so it is asked before the food and the chance are used up. A
    // declined gift therefore costs nothing.
    const auto* const building = me.yard->Give(ObjID(asked.BuildingID()), asked.Amount());
    if (!building) return {};
    Pay(me, {.food = asked.Amount()});
    me.friends->forBuildings.Take(GameTimeMS(me) / 1000);
    // MemberNow is called after the payment and the used chance, so the member in the answer
    // reflects both.
    return TellGift(me, Make(answer::GS_GUILD_BUILDING_CONTRIBUTE_ACK{.Member = MemberNow(me), .Building = *building}),
                    *building, asked.Amount());
}

Answers OnRequest::GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_REQ(
    Player& me, const proto::GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_REQ&) {
    // With nothing of the guild's on the map there is no place to lead members to, so the request
    // gets no answer and `hasInvited` stays as it was.
    if (me.yard->OnTheMap().empty()) return {};
    me.yard->hasInvited = true;
    return {
        Make(answer::GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_ACK{.PosX = 114, .PosY = 63, .Asset = Supplies(me)})};
}

Answers OnRequest::GS_GUILD_REFRESH_JOIN_MOVE_REQ(Player&, const proto::GS_GUILD_REFRESH_JOIN_MOVE_REQ&) {
    // Only acknowledges the request; no state changes.
    return {Make(answer::GS_GUILD_REFRESH_JOIN_MOVE_ACK{})};
}

Answers OnRequest::GS_GUILD_MINE_HARVEST_REQ(Player& me, const proto::GS_GUILD_MINE_HARVEST_REQ& asked) {
    const ObjID mine(asked.MineID());
    const std::int64_t gameSeconds = GameTimeMS(me) / 1'000;
    // The yard decides whether this mine can be harvested now. It has to come first, as the map,
    // the purse and the coins are changed without further checks.
    if (!me.yard->Harvest(mine, gameSeconds)) return {};
    me.map->Harvest(gameSeconds);
    me.purse->harvests.push_back(Today());
    // When IsPast() holds, the harvest is still noted in the yard, the map and the purse, but no
    // coins are added. The balance sent below is read after this step.
    if (!IsPast()) me.world.payments.GiveCoins(me.id, "mine.coins");
    return {
        Changed(me, {.Assets = Supplies(me)}), TellPlace(me, mine),
        Make(answer::GS_GUILD_MINE_HARVEST_ACK{.MineID = mine, .Amount = GuildYard::kGems, .HarvestTime = gameSeconds}),
        Make(answer::GS_GEM_REFRESH_NFY{.CurCoin = me.world.payments.Coins(me.id)})};
}

Answers OnRequest::GS_GUILD_INVADER_EVENT_START_REQ(Player& me, const proto::GS_GUILD_INVADER_EVENT_START_REQ& asked) {
    const std::int64_t now = NowMS() / 1000;
    const auto kind = static_cast<EnumGuildInvaderEventKind>(asked.EventKIND());
    // Start needs both clocks: `now` in seconds and the game's time in milliseconds.
    const auto event = me.yard->Start(kind, now, GameTimeMS(me));
    if (!event) return {};
    Answers answers{
        Make(answer::GS_GUILD_INVADER_EVENT_START_ACK{.InvaderEvent = *event}),
        Make(answer::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY{
            .NoticeType = static_cast<int>(EnumGuildInvaderEventNoticeType::EventStart), .EventID = event->EventID}),
        Make(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.RaidAsset = {me.yard->Points(me.id)}})};
    // Other kinds are complete here. A raid also puts monsters on the map, and the client is told
    // their IDs and the end time before it gets the objects themselves.
    if (kind != EnumGuildInvaderEventKind::Raid) return answers;
    const auto come = me.map->Summon(me.guilds->Guild().GuildBase.Get()->GuildID);
    answer::GS_GUILD_RAID_SUMMON_NFY summoned{.EndTime = std::int64_t{event->EndTime}};
    for (const auto& monster : come) summoned.MonsterID.push_back(monster.GameObjID);
    answers.push_back(Make(summoned));
    answers.push_back(Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(me), .FieldObjects = come}));
    return answers;
}

Answers OnRequest::GS_GUILD_INVADER_EVENT_REWARD_REQ(Player& me, const proto::GS_GUILD_INVADER_EVENT_REWARD_REQ&) {
    const std::int64_t now = NowMS() / 1000;
    auto reward = me.yard->Reward(now);
    if (!reward) return {};
    // Two rewards are handed out, each found by its own kind in its own section. A kind without a
    // row gives nothing and doesn't stop the other.
    for (const auto& [section, kind] : {std::pair("[RAID]", std::int64_t{reward->RaidRewardKIND}),
                                        {"[RAIDMEMBERREWARD]", std::int64_t{reward->RaidMemberRewardKIND}}}) {
        const auto row = SampleRowOf("COMMON_GUILD_INVADER_EVENT_INFO", section, {{"KIND", kind}});
        for (const ObjID& thing : row ? row->Things("Rewards") : std::vector<ObjID>()) Give(me, thing);
    }
    // Filled in only after the things were given, so that the answer shows the supplies with the
    // rewards in them.
    reward->Asset = Supplies(me);
    return {Make(*reward), Make(answer::GS_GUILD_INVADER_EVENT_NFY{.InvaderEvent = me.yard->Raid()}),
            Make(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.RaidAsset = {me.yard->Points(me.id)}})};
}

}  // namespace peer
