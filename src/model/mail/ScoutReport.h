// What the player's scout saw, and who scouted the player.
//     const ScoutReport report(*detail);
//     lblPower->text = Util::MakeAmountString(report.GetTotalPower());
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace game {
struct MailDetailObj;

struct ScoutUnitMailData {
    std::uint64_t contentID = 0;
    std::int32_t level = 0, count = 0;
};
struct ScoutSquadMailData {
    std::uint64_t HeroContentID = 0;  // 0 without a hero
    std::int32_t HeroLevel = 0, HeroAwakenLevel = 0, HeroAwakenPiece = 0;
    std::vector<ScoutUnitMailData> list_unit;
};
struct ScoutUnitCount {
    std::int32_t soldier = 0, vehicle = 0, aircraft = 0;
    bool operator==(const ScoutUnitCount&) const = default;
};

struct ScoutMemberMailData {
    int GetHeroCount() const;
    ScoutUnitCount GetUnitCount() const;

    ObjID GameObjID;
    std::int64_t kind = 0;  // of the monster, if this member isn't a real player
    std::int32_t level = 0;
    std::string name, guildNick, guildName;
    std::uint64_t imageID = 0;
    std::int64_t battlePower = 0;
    std::int32_t CommanderRank = 0;
    std::vector<ObjID> buffList;
    std::vector<ScoutSquadMailData> squadList;
};

struct ScoutPlunderMailData {
    EnumResourcePoint resourceType{};
    std::int64_t amount = 0;
};

struct ScoutReport {
    explicit ScoutReport(const MailDetailObj& detail);  // IsEmpty() if the scout saw nothing

    bool IsEmpty() const { return target.GameObjID.IsEmpty(); }
    std::int64_t GetPlunderAmount(EnumResourcePoint type) const;
    // Including those who support the target.
    std::int64_t GetTotalPower() const;
    int GetHeroCount() const;
    ScoutUnitCount GetUnitCount() const;

    ScoutMemberMailData target;  // buffs are sorted by kind; a guild building's name is a text key
    std::vector<ScoutMemberMailData> supportMembers;
    std::vector<ScoutPlunderMailData> plunderList;
    ObjID targetFieldObjID;
    std::int32_t posX = 0, posY = 0;
    std::int64_t targetCurrentHP = 0, targetMaxHP = 0;
};

struct ScoutedByUser {
    explicit ScoutedByUser(const MailDetailObj& detail);

    std::string userName, guildNick, guildName;
    std::int32_t level = 0, posX = 0, posY = 0;
    std::uint64_t imageID = 0;
    std::int64_t CommanderRank = 0;
    EnumScoutType ScoutType{};  // not known from older mails
};

}  // namespace game
