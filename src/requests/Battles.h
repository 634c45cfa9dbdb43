// Requests about battles, ranking, global PvP and invasions.
#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game {
// A forward declaration is enough because the functions below take a PvpDeck only by reference.
// Code that creates a deck or reads its members must include the full class.
class PvpDeck;
}
namespace game::SendHandle {

// Requests for the battle on screen. During a replay nothing is sent.
bool SendGS_BATTLE_ENTER_REQ(const ObjID& fieldWorker, bool isAuto);
// The span doesn't own its bytes, so the caller's buffer must stay alive until the call returns.
// The same holds for the state bytes of the sync request.
bool SendGS_BATTLE_ORDER_REQ(const ObjID& fieldWorker, std::int64_t turnFrame, std::span<const std::uint8_t> orders);
bool SendGS_BATTLE_SYNC_REQ(const ObjID& fieldWorker, std::int64_t turnFrame, std::span<const std::uint8_t> state);
bool SendGS_BATTLE_CANCEL_REQ(const ObjID& fieldWorker, std::int64_t turnFrame);
bool SendGS_BATTLE_FINISH_REQ(const ObjID& fieldWorker, std::int64_t checkSum);
// Every number and flag has a default, and lists start empty, so a caller sets just the members
// that its test needs.
struct TestBattle {                                           // for developers
    // The outer index is the squad and the inner one the unit: userTroop[1][0] is the first unit
    // of the second squad.
    std::vector<std::vector<ObjID>> userTroop, monsterTroop;  // by squad; units whose Value1 is 0 are left out
    std::vector<float> userStats, monsterStats;
    std::int32_t type = 0, kind = 0, level = 0;
    bool refreshQDT = false, serverBattleOn = false;
    std::int32_t maxDeployCount = 0;
};
bool SendGS_BATTLE_TEST_REQ(const TestBattle& battle);

bool SendGS_EXPLORE_BATTLE_START_REQ(std::int64_t stageKind, const ObjID& leaderSquad,
                                     const std::vector<ObjID>& squads);
bool SendGS_EXPLORE_BATTLE_CONTINUE_REQ(const ObjID& fieldWorker);
bool SendGS_FORGOTTENLAB_BATTLE_START_REQ(std::int64_t stageKind, const std::vector<ObjID>& squads,
                                          bool multipleReward);
bool SendGS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_REQ(std::int32_t kind, bool win, std::int32_t clearGrade);
bool SendGS_EXPLORE_MONSTER_CREATE_REQ(std::int64_t kind);
bool SendGS_DISTRICT_BATTLE_COMPLETE_REQ(std::int32_t kind, bool win);
// Both parameters have the same type, so the compiler accepts them in the wrong order. The stage
// comes first, then the count.
bool SendGS_SUPPRESSION_SWEEP_REQ(std::int64_t stageKind, std::int64_t count);
bool SendGS_EXPLORE_CLEAR_POINT_REWARD_REQ(std::int32_t kind);
bool SendGS_GLOBALPVP_ENTER_MAIN_REQ();
bool SendGS_GLOBALPVP_ENTER_REPLAY_REQ(bool isAttack, std::int32_t pageSize);
bool SendGS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ();
bool SendGS_GLOBALPVP_DECK_GET_REQ();
bool SendGS_GLOBALPVP_MATCH_REFRESH_REQ();
bool SendGS_GLOBALPVP_BATTLE_READY_REQ(std::int64_t targetUserID);
bool SendGS_GLOBALPVP_MARKET_REFRESH_REQ();
bool SendGS_GLOBALPVP_DECK_SET_REQ(const PvpDeck& deck);
// A plain match needs only the target and the deck. The last two arguments are positional, so a
// revenge must name its replay before the flag, as in (target, deck, 37, true).
bool SendGS_GLOBALPVP_BATTLE_START_REQ(std::int64_t targetUserID, const PvpDeck& deck, std::int64_t replay = 0,
                                       bool revenge = false);  // revenge: for the battle of that replay
bool SendGS_GLOBALPVP_MARKET_PURCHASE_REQ(const ObjID& itemObjID);
bool SendGS_GLOBALPVP_USER_INFO_REQ(std::int64_t targetUserID);
bool SendGS_GLOBALPVP_REWARD_GET_REQ(std::int64_t userID, std::int32_t tier);
bool SendGS_GLOBALPVP_SEASONREWARD_GET_REQ(std::int64_t userID);
// The list is taken by value, so the caller's own vector stays as it was. A call without arguments
// is the same as one with an empty list.
bool SendGS_RANK_SIMPLE_REQ(std::vector<std::int32_t> rankingKINDs = {});  // empty: all rankings of the first group
bool SendGS_RANK_LIST_REQ(std::int32_t rankingKIND);
bool SendGS_RANK_SEASON_POINT_LIST_REQ(bool curSeason);
bool SendGS_RANK_GROUP_SERVER_LIST_REQ();
bool SendGS_RANK_GUILD_CITY_REQ();
bool SendGS_SERVER_INVASION_MOVE_REQ(std::int32_t serverID);
bool SendGS_SERVER_INVASION_USER_LIST_REQ();
bool SendGS_SERVER_INVASION_RANK_LIST_REQ(std::int32_t serverID, std::int32_t rankKind);
bool SendGS_SERVER_INVASION_USER_LIST_AUTO_REQ(bool remove);
bool SendGS_SERVER_INVASION_USER_INCLUDE_REQ(std::int64_t userID);
bool SendGS_SERVER_INVASION_USER_EXCLUDE_REQ(std::int64_t userID);
// A false result alone is therefore no sign of a failed send and no reason to try again.
bool SendInvasionInfo();  // the current score, or else the last invasion's result; false also if that is known
bool SendGS_SERVER_INVASION_SCORE_INFO_REQ();
bool SendGS_SERVER_INVASION_HISTORY_REQ();
bool SendGS_SERVER_INVASION_SIEGEWAR_HISTORY_REQ(std::int64_t mailID);
bool SendGS_SNIPERMODE_SHOT_REQ(const ObjID& unitInfo, std::int32_t bulletCnt, std::int64_t targetUserID,
                                bool critical);
bool SendGS_MACHINEGUN_TUTORIAL_MODE_REWARD_REQ(std::int64_t kind);
// The first three parameters share one type, so swapped values compile without an error. Keep the
// order kind, point, bossPoint.
bool SendGS_MACHINEGUN_MODE_REWARD_REQ(std::int64_t kind, std::int64_t point, std::int64_t bossPoint,
                                       std::int32_t killCnt, float clearTime, std::int32_t bulletcnt);

}  // namespace game::SendHandle
