/*
 * Fills the teams in BattleManager::Info() with the people and monsters that the battle screens
 * show, and answers questions about them. A replay brings records of both sides, from which
 * leaders and users are built. In other battles the player becomes the leader of the attackers,
 * and the defender is looked up among the arena matches or in the data tables. The queries at the
 * end read the same shared Info, so they give useful answers only after one of the Set functions
 * has run and the player's id and team id are in place.
 */
#include "world/battle/BattleUsers.h"

#include <algorithm>

#include "core/QDebug.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_COMMANDER_PORTRAIT_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/UserBaseData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_COMBAT.h"
#include "world/battle/BattleManager.h"

namespace game {
using enum TeamSide;

static std::int64_t Kind(const ObjID& id) {
    return static_cast<std::int64_t>(id.KIND());
}

// Name and portraits of an enemy that isn't a player.
struct Portrait {
    // Holds copies of the texts, so it doesn't depend on the table row it was made from.
    std::string name, round, big;
};
// A template because the tables have separate row types that merely share these field names. A
// null row gives an empty optional, so the lookups below need no checks of their own.
template <class Row>
static std::optional<Portrait> PortraitOf(const Row* row) {
    if (!row) return {};
    return Portrait{Util::Text(row->Name), std::string(row->PortraitSpriteKey), std::string(row->PortraitBIGSpriteKey)};
}
// An empty result covers two cases, a category not listed here and a row that isn't found; the
// replay code then treats the member as a player. The level matters only for IsleResource, whose
// rows are found by KIND and level together.
static std::optional<Portrait> GetPortraitInfo(const ObjID& object, std::int32_t level) {
    switch (object.Category()) {
        case EnumCategory::IsleInvaderEvent:
            return PortraitOf(COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetINVADER(Kind(object)));
        case EnumCategory::IsleResource:
            return PortraitOf(COMMON_ISLE_RESOURCE_INFO::Instance().GetTABLE(Kind(object), level));
        case EnumCategory::Monster:
            return PortraitOf(COMMON_MONSTER_INFO::Instance().GetTABLE(Kind(object)));
        default:
            return {};
    }
}
static std::string CommanderPortrait(std::uint64_t heroModel) {
    const auto* const row = CLIENT_COMMANDER_PORTRAIT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(heroModel));
    // A model without a row gives an empty key instead of an error.
    return row ? std::string(row->PortraitTexKey) : std::string();
}

// Replays, which know all players

static BattleUserInfo UserOf(const proto::INFO_COMBAT_MEMBER_BASE_DATA& member, const std::string& guildNick) {
    // The guild name comes from the team's record, so all users of one team get the same.
    BattleUserInfo user{.UserID = ObjID(member.MemberID()), .GuildNick = guildNick};
    const auto portrait = GetPortraitInfo(ObjID(member.ObjectID()), member.Level());
    // For an enemy from the tables, the name there wins over the one in the replay. Only such
    // enemies get a PortraitRound; for players it stays empty, and ImageID stands for their
    // picture.
    user.Name = portrait ? portrait->name : Taken<std::string>(member.Name());
    if (portrait) user.PortraitRound = portrait->round;
    user.Level = member.Level();
    user.ImageID = member.ImageID();
    user.BeforeBattlePower = member.BeforeBattlePower();
    user.AfterBattlePower = member.AfterBattlePower();
    Take(user.OwnHeroes, member.Heroes());
    user.Rank = member.CommanderRank();
    return user;
}
// Adds the big portrait, which UserOf leaves empty, as only leaders get one.
static BattleUserInfo LeaderOf(const proto::INFO_COMBAT_MEMBER_BASE_DATA& member, const std::string& guildNick) {
    BattleUserInfo leader = UserOf(member, guildNick);
    const auto portrait = GetPortraitInfo(ObjID(member.ObjectID()), member.Level());
    // The flag and the key have to change together: a commander's key names a texture, a table's
    // key names a sprite.
    leader.PortraitBigIsTexture = !portrait;
    leader.PortraitBig = portrait ? portrait->big : CommanderPortrait(member.HeroModelID());
    return leader;
}
bool BattleUsers::SetReplay(const Nested<proto::INFO_COMBAT_REPLAY_DATA>& replay) {
    // Returns before anything is touched, so the teams stay as they were.
    if (!replay) return false;
    for (const auto& record : replay->TeamBaseData()) {
        BattleTeam& team = BattleManager::Info().Teams[static_cast<TeamSide>(record.TeamSide())];
        const auto guildNick = Taken<std::string>(record.GuildNick());
        // The leader is stored apart from the users. BattleTeam::IsRally and BattlePower look only
        // at users and so depend on MemberData alone.
        if (record.LeaderData()) team.leader = LeaderOf(*record.LeaderData(), guildNick);
        for (const auto& member : record.MemberData()) {
            team.users.emplace(ObjID(member.MemberID()).DatabaseID(), UserOf(member, guildNick));
        }
    }
    return true;
}

// Other battles, in which the player attacks

static void SetLeaderMe() {
    // Sets the attackers' leader from the player's own data. Info().PlayerID has to be set before,
    // since it is copied here.
    const UserBaseData& me = User::UserBaseData();
    BattleUserInfo leader{.UserID = BattleManager::Info().PlayerID,
                          .GuildNick = MyGuild::BaseInfo().GuildNick,
                          .Name = User::UserName(),
                          .Level = User::GetCastleLevel(),
                          .ImageID = me.GetUsingPortraitID(),
                          .PortraitBig = CommanderPortrait(me.HeroModelID),
                          .PortraitBigIsTexture = true,
                          .Rank = me.Rank};
    // A test battle leaves OwnHeroes empty. Otherwise each hero's id is rebuilt from its content
    // id with the current grade and level.
    if (BattleManager::BattleType() != EnumBattle::BATTLE_TEST) {
        for (const auto& [id, hero] : User::HeroContainer().Repository()) {
            leader.OwnHeroes.emplace_back(id.ContentID(), hero->GradeLevel, hero->Level);
        }
    }
    BattleManager::Info().Teams[TEAM_SIDE_ATTACKER].leader = std::move(leader);
}
void BattleUsers::SetGlobalPVP(const ObjID& opponent) {
    SetLeaderMe();
    // The list is kept in a local variable because found points into it until the end of the
    // function.
    const auto opponents = GlobalPvpBattleManager::Instance().matches.GetSortedList();
    const auto found = std::ranges::find(opponents, opponent.Value1(), [](const PvpUser& user) { return user.userID; });
    // If the opponent isn't among the matches, the defender stays unchanged, though the attacker
    // has already been set.
    if (found == opponents.end()) return;
    // UserID is left at its default, as are the portrait keys; the picture comes from ImageID.
    BattleManager::Info().Teams[TEAM_SIDE_DEFENDER].leader = BattleUserInfo{.GuildNick = found->guildNick,
                                                                            .Name = found->name,
                                                                            .Level = found->castleLV,
                                                                            .ImageID = found->imageID,
                                                                            .Rank = found->rank};
}

// Only monsters bring a level; for a laboratory floor or a district it stays 0. If the row isn't
// found, the result is a blank enemy without a message, whereas an unexpected category is logged.
static BattleUserInfo EnemyOf(const ObjID& story) {
    BattleUserInfo enemy;
    switch (story.Category()) {
        case EnumCategory::Monster:
            if (const auto* const monster = COMMON_MONSTER_INFO::Instance().GetTABLE(Kind(story))) {
                enemy.Name = Util::Text(monster->Name);
                enemy.Level = monster->Level;
                enemy.PortraitRound = monster->PortraitSpriteKey;
            }
            break;
        case EnumCategory::ForgottenLab:
            if (const auto* const stage = COMMON_FORGOTTENLABORATORY_INFO::Instance().GetTABLE(Kind(story))) {
                enemy.Name = Util::TextFormat(COMMON_FORGOTTENLABORATORY_INFO::FLOOR_FORMAT_TEXT_KEY, stage->FloorNum);
                enemy.PortraitRound = stage->PortraitSpriteKey;
            }
            break;
        case EnumCategory::District:
            if (const auto* const district = COMMON_DISTRICT_INFO::Instance().GetDISTRICTBATTLE(Kind(story))) {
                enemy.Name = Util::TextFormat(district->Name, district->KIND);
                enemy.PortraitRound = district->PortraitSpriteKey;
            }
            break;
        default:
            QDebug::LogError("Can't Find Data, StoryID: {0}", story);
    }
    return enemy;
}
void BattleUsers::SetEngage(const ObjID& story) {
    SetLeaderMe();
    // The defender always gets a leader here, even a blank one, so the screens find an entry in
    // either case.
    BattleManager::Info().Teams[TEAM_SIDE_DEFENDER].leader = EnemyOf(story);
}

// Queries

std::pair<std::int64_t, std::int64_t> BattleTeam::BattlePower() const {
    // Sums over users, which only replays fill, so other battles give {0, 0}. Two users who went
    // from 100 to 80 and from 50 to 50 give {150, 130}.
    std::pair<std::int64_t, std::int64_t> sum{0, 0};
    for (const auto& [id, user] : users) {
        sum.first += user.BeforeBattlePower;
        sum.second += user.AfterBattlePower;
    }
    return sum;
}
TeamSide BattleManager::GetPlayerTeamSide() {
    // The side is stored in the Sx part of the team's id.
    return static_cast<TeamSide>(Info().PlayerTeamID.Sx());
}
const BattleTeam& BattleManager::GetTeam(TeamSide side) {
    // Static, so that the returned reference stays valid. Using find also means that asking for an
    // unknown side doesn't add a team to Info.
    static const BattleTeam nobody;
    const auto team = Info().Teams.find(side);
    return team == Info().Teams.end() ? nobody : team->second;
}
EnumNameTagTarget BattleManager::GetNameTagTarget(TeamSide side, const ObjID& user) {
    // The side is checked first, so everyone on the player's side is Me or Ally, even a monster.
    if (side == GetPlayerTeamSide()) return user == Info().PlayerID ? EnumNameTagTarget::Me : EnumNameTagTarget::Ally;
    constexpr int kLikeAPlayer = 3;
    // Other categories skip the lookup and end up as Enemy, as does a monster without a row. Only
    // a monster whose Type is 3 is tagged as AIUser.
    const auto* const monster =
        user.Category() == EnumCategory::Monster ? COMMON_MONSTER_INFO::Instance().GetTABLE(Kind(user)) : nullptr;
    return monster && monster->Type == kLikeAPlayer ? EnumNameTagTarget::AIUser : EnumNameTagTarget::Enemy;
}

}  // namespace game
