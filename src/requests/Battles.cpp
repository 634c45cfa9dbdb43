/*
 * Builds the requests for fighting: entering and running battles, special modes, rankings, the
 * arena and server invasions. Those that start or continue a battle attach the enter information
 * held by BattleManager and give false when there is none, so it has to be set up before they are
 * called. Messages of a running battle go out only in network mode. Small helpers reshape troops
 * and decks into the lists the requests carry. The invasion methods also read or set shared state,
 * which decides what is sent or records that a move was asked for.
 */
#include "requests/Battles.h"

#include <algorithm>
#include <iterator>

#include "core/PlayerMessage.h"
#include "core/system/Gzip.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "model/battles/PvpDeck.h"
#include "model/battles/ServerInvasionManager.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_DISTRICT.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_FORGOTTENLAB.h"
#include "net/request/GS_GLOBALPVP.h"
#include "net/request/GS_MACHINEGUN.h"
#include "net/request/GS_RANK.h"
#include "net/request/GS_SERVER.h"
#include "net/request/GS_SNIPERMODE.h"
#include "net/request/GS_SUPPRESSION.h"
#include "world/battle/BattleManager.h"

namespace game {

// The battle itself

bool SendHandle::SendGS_BATTLE_ENTER_REQ(const ObjID& fieldWorker, bool isAuto) {
    // The pointer is null when no battle has been prepared. The && then returns false before *info
    // is read, a pattern that the other battle starts repeat.
    const auto* const info = BattleManager::EnterInfo();
    return info &&
           Send(request::GS_BATTLE_ENTER_REQ{.FieldWorkerID = fieldWorker, .BattleEnterInfo = *info, .IsAuto = isAuto});
}
// Outside network mode this returns false and sends nothing, so false needn't mean a broken
// connection. The orders go out uncompressed, and Size is their length in bytes.
bool SendHandle::SendGS_BATTLE_ORDER_REQ(const ObjID& fieldWorker, std::int64_t turnFrame,
                                         std::span<const std::uint8_t> orders) {
    return BattleManager::IsNetworkMode() &&
           Send(request::GS_BATTLE_ORDER_REQ{.FieldWorkerID = fieldWorker,
                                             .TurnFrame = turnFrame,
                                             .Data = orders,
                                             .Size = static_cast<std::int32_t>(orders.size())});
}
// A state is sent only while combat is in its Update phase, which the other messages of a running
// battle don't require. Both tests come before the compression, so no work is spent on a state
// that won't be sent.
bool SendHandle::SendGS_BATTLE_SYNC_REQ(const ObjID& fieldWorker, std::int64_t turnFrame,
                                        std::span<const std::uint8_t> state) {
    return BattleManager::IsNetworkMode() && BattleManager::CombatState() == EnumCombatState::Update &&
           Send(request::GS_BATTLE_SYNC_REQ{.FieldWorkerID = fieldWorker,
                                            .TurnFrame = turnFrame,
                                            .Data = Util::GZipHelper::Compress(state),
                                            .Size = static_cast<std::int32_t>(state.size())});
}
// The combat state isn't tested, so cancelling also works before or after the Update phase, as
// long as the battle is in network mode.
bool SendHandle::SendGS_BATTLE_CANCEL_REQ(const ObjID& fieldWorker, std::int64_t turnFrame) {
    return BattleManager::IsNetworkMode() &&
           Send(request::GS_BATTLE_CANCEL_REQ{.FieldWorkerID = fieldWorker, .TurnFrame = turnFrame});
}
// The checksum is computed by the caller and passed on unchanged.
bool SendHandle::SendGS_BATTLE_FINISH_REQ(const ObjID& fieldWorker, std::int64_t checkSum) {
    return BattleManager::IsNetworkMode() &&
           Send(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = fieldWorker, .CheckSum = checkSum});
}

static std::vector<request::INFO_SQUAD_SET> SquadSets(const std::vector<std::vector<ObjID>>& troop) {
    std::vector<request::INFO_SQUAD_SET> sets;
    // Each squad is copied on purpose: the units are erased from the copy, and the caller's troop
    // stays as it was.
    for (auto squad : troop) {
        // Units whose Value1 is 0 are dropped. A squad that loses all of them is still added as an
        // empty set, so three squads in give three sets out and their order is kept.
        std::erase_if(squad, [](const ObjID& unit) { return unit.Value1() == 0; });
        sets.push_back({std::move(squad)});
    }
    return sets;
}
bool SendHandle::SendGS_BATTLE_TEST_REQ(const TestBattle& battle) {
    // A test battle needs the enter information as well, although the troops, stats and level all
    // come from `battle`.
    const auto* const info = BattleManager::EnterInfo();
    return info && Send(request::GS_BATTLE_TEST_REQ{.USER_TROOP = SquadSets(battle.userTroop),
                                                    .MONSTER_TROOP = SquadSets(battle.monsterTroop),
                                                    .UserStats = battle.userStats,
                                                    .MonsterStats = battle.monsterStats,
                                                    .Type = battle.type,
                                                    .KIND = battle.kind,
                                                    .LV = battle.level,
                                                    .RefreshQDT = battle.refreshQDT,
                                                    .ServerBattleOn = battle.serverBattleOn,
                                                    .MaxDeployCount = battle.maxDeployCount,
                                                    .BattleEnterInfo = *info});
}

// Nothing here checks that `leaderSquad` is also among `squads`; both are sent as given.
bool SendHandle::SendGS_EXPLORE_BATTLE_START_REQ(std::int64_t stageKind, const ObjID& leaderSquad,
                                                 const std::vector<ObjID>& squads) {
    const auto* const info = BattleManager::EnterInfo();
    return info &&
           Send(request::GS_EXPLORE_BATTLE_START_REQ{
               .KIND = stageKind, .LeaderSquadID = leaderSquad, .SquadIDs = squads, .BattleEnterOption = *info});
}
// The battle is found again through the field worker, so neither stage nor squads are repeated.
bool SendHandle::SendGS_EXPLORE_BATTLE_CONTINUE_REQ(const ObjID& fieldWorker) {
    const auto* const info = BattleManager::EnterInfo();
    return info &&
           Send(request::GS_EXPLORE_BATTLE_CONTINUE_REQ{.FieldWorkerID = fieldWorker, .BattleEnterInfo = *info});
}
// The stage is narrowed to 32 bits here, while the explore start above sends its stage kind
// without a cast.
bool SendHandle::SendGS_FORGOTTENLAB_BATTLE_START_REQ(std::int64_t stageKind, const std::vector<ObjID>& squads,
                                                      bool multipleReward) {
    const auto* const info = BattleManager::EnterInfo();
    return info && Send(request::GS_FORGOTTENLAB_BATTLE_START_REQ{.KIND = static_cast<std::int32_t>(stageKind),
                                                                  .Squads = squads,
                                                                  .MultipleReward = multipleReward,
                                                                  .BattleEnterOption = *info});
}
// It needs no enter information and no network mode: the outcome is decided by the caller and only
// reported here.
bool SendHandle::SendGS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_REQ(std::int32_t kind, bool win, std::int32_t clearGrade) {
    return Send(request::GS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_REQ{.KIND = kind, .IsWin = win, .ClearGrade = clearGrade});
}
bool SendHandle::SendGS_EXPLORE_MONSTER_CREATE_REQ(std::int64_t kind) {
    return Send(request::GS_EXPLORE_MONSTER_CREATE_REQ{.KIND = static_cast<std::int32_t>(kind)});
}

// Modes, rankings, the arena and invasions

bool SendHandle::SendGS_DISTRICT_BATTLE_COMPLETE_REQ(std::int32_t kind, bool win) {
    return Send(request::GS_DISTRICT_BATTLE_COMPLETE_REQ{.KIND = kind, .Win = win});
}
// The stage comes first in the parameters but second in the request. Both are 64-bit numbers, so
// swapped arguments would compile.
bool SendHandle::SendGS_SUPPRESSION_SWEEP_REQ(std::int64_t stageKind, std::int64_t count) {
    return Send(request::GS_SUPPRESSION_SWEEP_REQ{.Count = count, .Stage = stageKind});
}
bool SendHandle::SendGS_EXPLORE_CLEAR_POINT_REWARD_REQ(std::int32_t kind) {
    return Send(request::GS_EXPLORE_CLEAR_POINT_REWARD_REQ{.StepKind = kind});
}
bool SendHandle::SendGS_GLOBALPVP_ENTER_MAIN_REQ() {
    return Send(request::GS_GLOBALPVP_ENTER_MAIN_REQ{});
}
// `isAttack` selects one of two replay lists, so showing both takes two requests.
bool SendHandle::SendGS_GLOBALPVP_ENTER_REPLAY_REQ(bool isAttack, std::int32_t pageSize) {
    return Send(request::GS_GLOBALPVP_ENTER_REPLAY_REQ{.IsAttack = isAttack, .PageSize = pageSize});
}
bool SendHandle::SendGS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ() {
    return Send(request::GS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ{});
}
bool SendHandle::SendGS_GLOBALPVP_DECK_GET_REQ() {
    return Send(request::GS_GLOBALPVP_DECK_GET_REQ{});
}
bool SendHandle::SendGS_GLOBALPVP_MATCH_REFRESH_REQ() {
    return Send(request::GS_GLOBALPVP_MATCH_REFRESH_REQ{});
}
bool SendHandle::SendGS_GLOBALPVP_BATTLE_READY_REQ(std::int64_t targetUserID) {
    return Send(request::GS_GLOBALPVP_BATTLE_READY_REQ{.UserID = targetUserID});
}
bool SendHandle::SendGS_GLOBALPVP_MARKET_REFRESH_REQ() {
    return Send(request::GS_GLOBALPVP_MARKET_REFRESH_REQ{});
}
// Makes one entry for each part of the deck, numbered from 0 to kParts - 1. Parts aren't skipped,
// so the list has the same length whatever the deck holds.
static std::vector<request::INFO_PVP_DECK_SQUADS> DeckSquads(const PvpDeck& deck) {
    std::vector<request::INFO_PVP_DECK_SQUADS> parts;
    for (int part = 0; part < PvpDeck::kParts; ++part) {
        parts.push_back({.PartNum = part, .SquadIDs = deck.Squads(part)});
    }
    return parts;
}
// An empty deck is sent too; only starting a battle refuses it.
bool SendHandle::SendGS_GLOBALPVP_DECK_SET_REQ(const PvpDeck& deck) {
    return Send(request::GS_GLOBALPVP_DECK_SET_REQ{.DeckSquads = DeckSquads(deck)});
}
bool SendHandle::SendGS_GLOBALPVP_BATTLE_START_REQ(std::int64_t targetUserID, const PvpDeck& deck, std::int64_t replay,
                                                   bool revenge) {
    // An empty deck is treated like missing enter information, so the single test of `info` below
    // covers both. EnterInfo isn't even called in that case.
    const auto* const info = deck.IsEmpty() ? nullptr : BattleManager::EnterInfo();
    return info && Send(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = targetUserID,
                                                               .Revenge = revenge,
                                                               .TargetDBID = replay,
                                                               .DeckSquads = DeckSquads(deck),
                                                               .BattleEnterOption = *info});
}
bool SendHandle::SendGS_GLOBALPVP_MARKET_PURCHASE_REQ(const ObjID& itemObjID) {
    return Send(request::GS_GLOBALPVP_MARKET_PURCHASE_REQ{.SlotItem = itemObjID});
}
bool SendHandle::SendGS_GLOBALPVP_USER_INFO_REQ(std::int64_t targetUserID) {
    return Send(request::GS_GLOBALPVP_USER_INFO_REQ{.UserID = targetUserID});
}
bool SendHandle::SendGS_GLOBALPVP_REWARD_GET_REQ(std::int64_t userID, std::int32_t tier) {
    return Send(request::GS_GLOBALPVP_REWARD_GET_REQ{.UserID = userID, .Tier = tier});
}
bool SendHandle::SendGS_GLOBALPVP_SEASONREWARD_GET_REQ(std::int64_t userID) {
    return Send(request::GS_GLOBALPVP_SEASONREWARD_GET_REQ{.UserID = userID});
}
// The list is taken by value so that it can be filled in here and then moved into the request.
// Kinds that the caller names are sent untouched, without a look at the table.
bool SendHandle::SendGS_RANK_SIMPLE_REQ(std::vector<std::int32_t> rankingKINDs) {
    if (rankingKINDs.empty()) {
        const auto rankings = COMMON_RANKING_INFO::Instance().GetTABLE();
        for (const auto& ranking : rankings) {
            // By default only the rankings of group 1 are asked for. With kinds 5, 6 and 7 in
            // groups 1, 2 and 1, the request gets 5 and 7.
            if (ranking.GroupIndex == 1) rankingKINDs.push_back(static_cast<std::int32_t>(ranking.KIND));
        }
        // This tests the table and not the result: kind 0 stands in only when the table has no
        // rows. If it has rows but none in group 1, the list stays empty.
        if (rankings.empty()) rankingKINDs = {0};
    }
    return Send(request::GS_RANK_SIMPLE_REQ{.RankKIND = std::move(rankingKINDs)});
}
// Asks for exactly one ranking, and has no default like the simple request above.
bool SendHandle::SendGS_RANK_LIST_REQ(std::int32_t rankingKIND) {
    return Send(request::GS_RANK_LIST_REQ{.RankKIND = rankingKIND});
}
bool SendHandle::SendGS_RANK_SEASON_POINT_LIST_REQ(bool curSeason) {
    return Send(request::GS_RANK_SEASON_POINT_LIST_REQ{.CurSeason = curSeason});
}
bool SendHandle::SendGS_RANK_GROUP_SERVER_LIST_REQ() {
    return Send(request::GS_RANK_GROUP_SERVER_LIST_REQ{});
}
bool SendHandle::SendGS_RANK_GUILD_CITY_REQ() {
    return Send(request::GS_RANK_GUILD_CITY_REQ{});
}
bool SendHandle::SendGS_SERVER_INVASION_MOVE_REQ(std::int32_t serverID) {
    // Moving to the server the player is already on is refused here with a toast, so the caller
    // needn't show a message of its own for this case.
    if (serverID == RuntimeData::CurrServerID()) {
        PlayerMessage::Toast(Util::Text("E_SERVER_INVASION_MOVE_NO_MATCH_SERVER_TO"));
        return false;
    }
    const bool sent = Send(request::GS_SERVER_INVASION_MOVE_REQ{.TargetServerID = serverID});
    // The flag is raised only after a successful send. Neither a refusal nor a failed send changes
    // it, so an earlier true stays.
    if (sent) RuntimeData::RequestedServerInvade = true;
    return sent;
}
bool SendHandle::SendGS_SERVER_INVASION_USER_LIST_REQ() {
    return Send(request::GS_SERVER_INVASION_USER_LIST_REQ{});
}
bool SendHandle::SendGS_SERVER_INVASION_RANK_LIST_REQ(std::int32_t serverID, std::int32_t rankKind) {
    return Send(request::GS_SERVER_INVASION_RANK_LIST_REQ{.ServerID = serverID, .RankKind = rankKind});
}
bool SendHandle::SendGS_SERVER_INVASION_USER_LIST_AUTO_REQ(bool remove) {
    return Send(request::GS_SERVER_INVASION_USER_LIST_AUTO_REQ{.RemoveFlag = remove});
}
bool SendHandle::SendGS_SERVER_INVASION_USER_INCLUDE_REQ(std::int64_t userID) {
    return Send(request::GS_SERVER_INVASION_USER_INCLUDE_REQ{.UserID = userID});
}
bool SendHandle::SendGS_SERVER_INVASION_USER_EXCLUDE_REQ(std::int64_t userID) {
    return Send(request::GS_SERVER_INVASION_USER_EXCLUDE_REQ{.UserID = userID});
}
// Picks the request that fits the match status, so callers don't have to know which one applies.
bool SendHandle::SendInvasionInfo() {
    const auto& invasion = ServerInvasionManager::Instance();
    switch (invasion.eMatchStatus) {
        // From Fixed to End there is a match with a score, and it is asked for again on each call
        // because scores change.
        case EnumServerMatchStatus::Fixed:
        case EnumServerMatchStatus::Ready:
        case EnumServerMatchStatus::Processing:
        case EnumServerMatchStatus::End:
            return SendGS_SERVER_INVASION_SCORE_INFO_REQ();
        default:
            // In the remaining statuses the history is fetched only if it isn't there yet. False
            // can therefore also mean that it was loaded before, and shouldn't be shown as an
            // error.
            return !invasion.MatchInfo_History && SendGS_SERVER_INVASION_HISTORY_REQ();
    }
}
bool SendHandle::SendGS_SERVER_INVASION_SCORE_INFO_REQ() {
    return Send(request::GS_SERVER_INVASION_SCORE_INFO_REQ{});
}
bool SendHandle::SendGS_SERVER_INVASION_HISTORY_REQ() {
    return Send(request::GS_SERVER_INVASION_HISTORY_REQ{});
}
bool SendHandle::SendGS_SERVER_INVASION_SIEGEWAR_HISTORY_REQ(std::int64_t mailID) {
    return Send(request::GS_SERVER_INVASION_SIEGEWAR_HISTORY_REQ{.MailID = mailID});
}
// Whether the hit was critical is decided by the caller, as is the bullet count; neither is
// checked here.
bool SendHandle::SendGS_SNIPERMODE_SHOT_REQ(const ObjID& unitInfo, std::int32_t bulletCnt, std::int64_t targetUserID,
                                            bool critical) {
    return Send(request::GS_SNIPERMODE_SHOT_REQ{
        .TargetUnit = unitInfo, .BulletCnt = bulletCnt, .TargetUserID = targetUserID, .Critical = critical});
}
bool SendHandle::SendGS_MACHINEGUN_TUTORIAL_MODE_REWARD_REQ(std::int64_t kind) {
    return Send(request::GS_MACHINEGUN_TUTORIAL_MODE_REWARD_REQ{.KIND = kind});
}
// `point` and `bossPoint` have the same type and stand side by side, so keep their order. They are
// sent as two fields and not added up here.
bool SendHandle::SendGS_MACHINEGUN_MODE_REWARD_REQ(std::int64_t kind, std::int64_t point, std::int64_t bossPoint,
                                                   std::int32_t killCnt, float clearTime, std::int32_t bulletcnt) {
    return Send(request::GS_MACHINEGUN_MODE_REWARD_REQ{.KIND = kind,
                                                       .Point = point,
                                                       .BossPoint = bossPoint,
                                                       .KillCnt = killCnt,
                                                       .ClearTime = clearTime,
                                                       .BulletCnt = bulletcnt});
}

}  // namespace game
