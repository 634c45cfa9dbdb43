// The details of mails about a guild, a march that found nothing to do, and a ranking.
//     for (const auto& member : RankingReport(*detail).rankMembers) ...
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace game {
struct MailDetailObj;

struct GuildSummaryInfo {  // for invitations and other mails about a guild
    GuildSummaryInfo() = default;
    explicit GuildSummaryInfo(const MailDetailObj& detail);

    ObjID GuildID;
    std::string GuildName, GuildNick;
    std::int64_t BattlePower = 0;
    std::int32_t MemberCount = 0, MemberCap = 0, Language = 0, JoinType = 0, JoinLevel = 0;
    std::int64_t JoinPower = 0, GuildMark = 0;
};

// A march or scout that found nothing to do, and what it found instead.
struct InvalidTarget {
    explicit InvalidTarget(const MailDetailObj& detail);

    bool existFlag = false;
    ObjID targetID;
    std::int32_t LV = -1;
    std::string name, guildNick;
    std::uint64_t imageID = 0;
    std::int32_t posX = -1, posY = -1;
};

struct RankMemberMailData {
    std::string userName, guildNick;
    std::int32_t level = 0, rank = 0;
    std::uint64_t imageID = 0, score = 0;
    std::int64_t CommanderRank = 0;
};
struct RankingReport {
    explicit RankingReport(const MailDetailObj& detail);
    std::vector<RankMemberMailData> rankMembers;
};

}  // namespace game
