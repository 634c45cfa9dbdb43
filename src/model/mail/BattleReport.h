// A battle as its mail tells it: who fought on either side, with which squads, and what was left of them.
//     const BattleReport report(*detail);
//     if (report.MyTeamSide() == TeamSide::TEAM_SIDE_ATTACKER) ...
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace game {
struct MailDetailObj;

struct BattleLeaderMailData {
    ObjID objID, guildID;
    std::int32_t level = 0;
    std::string name, guildNick;
    std::uint64_t imageID = 0;
    std::int32_t posX = 0, posY = 0;
    std::int64_t lossBattlePower = 0, CommanderRank = 0;
};

struct BattleHeroMailData {
    EnumHeroState HeroState{};
    std::uint64_t kind = 0;
    std::int32_t level = 1, AwakenLevel = 0, AwakenPiece = 0;
};
struct BattleUnitMailData {
    EnumCategory category{};
    std::uint64_t kind = 0;
    std::int32_t alliveCount = 0;
    std::int32_t preDeadCount = 0;  // all losses: dead, slightly and badly wounded
    std::int32_t deadCount = 0, slightCount = 0, injuryCount = 0;
    std::int32_t enhanceValue = 0;
};
struct BattleSquadMailData {
    std::optional<BattleHeroMailData> heroData;
    std::vector<BattleUnitMailData> unitList;
};

struct BattleUserMailData {
    TeamSide teamSide{};
    ObjID objID;
    std::int64_t userID = 0;  // the monster's kind when no player controls it
    std::string userName, guildNick, guildName;
    std::int32_t userLevel = 0, castleLevel = 0, CommanderRank = 0;
    std::uint64_t imageID = 0;
    ObjID guildID;
    std::int32_t posX = 0, posY = 0;
    std::int64_t lossPower = 0;
    std::vector<ObjID> buffList;  // sorted by kind
    std::vector<BattleSquadMailData> squadList;
};

struct BattleReport {
    explicit BattleReport(const MailDetailObj& detail);  // empty when the mail is about something else

    bool ExistSquad() const;  // on both sides
    int GetTotalSquadCount() const;
    TeamSide MyTeamSide() const;
    bool WinFlag() const;  // whether the player's side won; true when the mail is gone

    const std::uint64_t detailID;
    TeamSide WinSide{};
    bool IsRally = false;
    BattleLeaderMailData attackerLeader, defenderLeader;
    std::vector<BattleUserMailData> attackerMembers, defenderMembers;
    ObjID captureUserID;
};

}  // namespace game
