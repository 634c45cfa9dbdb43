/*
 * Unpacks the battle in a mail's detail into plain values that a window can show. The constructor
 * does all the parsing: it checks the mail type, reads the message, then converts leaders and
 * members, and each member converts its own squads, heroes and units. The queries afterwards work
 * on these values, except that the player's id and the win flag are looked up in the user's data
 * at the time of the call.
 */
#include "model/mail/BattleReport.h"

#include <algorithm>

#include "core/text/JsonRecord.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/mail/MailContainer.h"
#include "model/mail/MailDetailContainer.h"
#include "model/player/UserBaseData.h"
#include "model/troops/UnitProperties.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_BATTLE.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/proto/INFO_UNIT.h"
#include "net/proto/INFO_USER.h"

namespace game {

static BattleLeaderMailData LeaderOf(const proto::INFO_BATTLE_LEADER& leader) {
    return {.objID = leader.GameObjID(),
            .guildID = leader.GuildID(),
            .level = leader.Level(),
            .name = Taken<std::string>(leader.Name()),
            .guildNick = Taken<std::string>(leader.GuildNickName()),
            .imageID = leader.ImageID(),
            .posX = leader.posX(),
            .posY = leader.posY(),
            .lossBattlePower = leader.LossBattlePower(),
            .CommanderRank = leader.CommanderRank()};
}

// The content id packs the unit's category and kind, and the losses come from the properties text.
// Slightly wounded units aren't sent but are what remains of the losses: 100 lost, 20 dead and 30
// badly wounded leave 50.
static BattleUnitMailData UnitOf(const proto::INFO_UNIT& record) {
    const ObjID id(static_cast<std::uint64_t>(record.ContentID()));
    const auto fate = UnitProperties::Of(Taken<std::string>(record.Properties()));
    return {.category = id.Category(),
            .kind = id.KIND(),
            .alliveCount = record.Count(),
            .preDeadCount = fate.PreDeadUnit,
            .deadCount = fate.DeadUnit,
            .slightCount = fate.PreDeadUnit - fate.DeadUnit - fate.InjuryUnit,
            .injuryCount = fate.InjuryUnit,
            .enhanceValue = fate.UnitEnhanceCount};
}
static BattleSquadMailData SquadOf(const proto::INFO_SQUAD& record) {
    BattleSquadMailData squad;
    // Only the first hero is taken. Without one, heroData stays empty, which differs from a hero
    // with default values.
    if (!record.Heroes().empty()) {
        const auto& hero = record.Heroes()[0];
        squad.heroData = {.HeroState = static_cast<EnumHeroState>(hero.OperationState()),
                          .kind = ObjID(hero.HeroID()).KIND(),
                          .level = std::max(hero.LV(), 1),
                          .AwakenLevel = hero.AwakenLV(),
                          .AwakenPiece = hero.AwakenPiece()};
    }
    for (const auto& unit : record.Units()) squad.unitList.push_back(UnitOf(unit));
    return squad;
}

// A monster that fights like a player: the user id holds the monster's kind.
static void TakeMonster(BattleUserMailData& member) {
    constexpr std::uint64_t kPlayedByNobody = 1;
    // Members that aren't users, and users of any other kind, stay as they are.
    if (member.objID.Category() != EnumCategory::User || member.objID.KIND() != kPlayedByNobody) return;
    const std::uint64_t kind = ObjID::GetKIND(static_cast<std::uint64_t>(member.userID));
    member.userID = static_cast<std::int64_t>(kind);
    // The id becomes that of a monster but keeps its database part, so members of the same kind
    // can still be told apart.
    member.objID = ObjID(EnumCategory::Monster, kind, member.objID.DatabaseID());
    const auto* const row = COMMON_MONSTER_INFO::Instance().GetTABLE(member.userID);
    // Replaces the name that was sent; a kind without a table row gets an empty name.
    member.userName = row ? Util::Text(row->Name) : "";
}
static BattleUserMailData MemberOf(const proto::INFO_BATTLE_MEMBER& record) {
    BattleUserMailData member{.teamSide = static_cast<TeamSide>(record.TeamSide()),
                              .objID = record.MemberID(),
                              .lossPower = record.LossBattlePower()};
    const EnumCategory category = member.objID.Category();
    const bool isPlace = category == EnumCategory::IsleResource || category == EnumCategory::IsleInvaderEvent;
    // Resource places and invader events take nothing from the user record, so their user id stays
    // 0 and their names empty.
    if (const auto* const user = isPlace ? nullptr : record.UserInfo()) {
        Take(member.userID, user->UserID());
        Take(member.userName, user->Name());
        Take(member.guildNick, user->GuildNick());
        Take(member.guildName, user->GuildName());
        Take(member.userLevel, user->LV());
        Take(member.castleLevel, user->CastleLV());
        Take(member.CommanderRank, user->CommanderRank());
        Take(member.guildID, user->GuildID());
        Take(member.posX, user->PosX());
        Take(member.posY, user->PosY());
        member.imageID = BASE_INFO_EX::GetUserPortrait(*user);
        // Has to come after the fields above, because it reads the user id and overwrites both the
        // id and the name.
        TakeMonster(member);
    }
    Take(member.buffList, record.BuffReports());
    // Empty ids are dropped before sorting. The sort is stable, so buffs of the same kind keep the
    // order in which they were sent.
    std::erase(member.buffList, ObjID());
    std::ranges::stable_sort(member.buffList, {}, &ObjID::KIND);
    for (const auto& squad : record.Squads()) member.squadList.push_back(SquadOf(squad));
    return member;
}

// Relies on the order of the enum: any type placed between the two ends counts as a battle, except
// BattleMonster.
static bool IsBattle(EnumMail type) {
    return EnumMail::BattleUser <= type && type <= EnumMail::BattleFail_SiegeWar && type != EnumMail::BattleMonster;
}

// Each early return leaves a report with only detailID set: no members, no leaders and a default
// winning side.
BattleReport::BattleReport(const MailDetailObj& detail) : detailID(detail.MyObjID) {
    if (!IsBattle(detail.MailType) || detail.description.empty()) return;
    const Nested<proto::INFO_BATTLE_DESC> battle(detail.description);
    if (!battle) return;
    Take(WinSide, battle->WinSide());
    Take(IsRally, battle->IsRally());
    // Leaders are taken as a pair. If one is missing, both keep their default values.
    if (battle->AttackerLeader() && battle->DefenderLeader()) {
        attackerLeader = LeaderOf(*battle->AttackerLeader());
        defenderLeader = LeaderOf(*battle->DefenderLeader());
    }
    for (const auto& member : battle->Attacker()) attackerMembers.push_back(MemberOf(member));
    for (const auto& member : battle->Defender()) defenderMembers.push_back(MemberOf(member));
    Take(captureUserID, battle->CaptureUserID());
}

// Adds up the squads of one side: members with 2, 0 and 1 squads give 3. If the other side has
// none, the total is still 3, but ExistSquad is false.
static int SquadsOf(const std::vector<BattleUserMailData>& members) {
    std::size_t count = 0;
    for (const auto& member : members) count += member.squadList.size();
    return static_cast<int>(count);
}
bool BattleReport::ExistSquad() const {
    return SquadsOf(attackerMembers) > 0 && SquadsOf(defenderMembers) > 0;
}
int BattleReport::GetTotalSquadCount() const {
    return SquadsOf(attackerMembers) + SquadsOf(defenderMembers);
}

// Neutral when the player is on neither side, which includes an empty report.
TeamSide BattleReport::MyTeamSide() const {
    const auto isMe = [me = User::UserID()](const BattleUserMailData& member) { return member.userID == me; };
    if (std::ranges::any_of(attackerMembers, isMe)) return TeamSide::TEAM_SIDE_ATTACKER;
    if (std::ranges::any_of(defenderMembers, isMe)) return TeamSide::TEAM_SIDE_DEFENDER;
    return TeamSide::TEAM_SIDE_NEUTRAL;
}
// The answer comes from the mail that refers to this detail, not from WinSide.
bool BattleReport::WinFlag() const {
    const auto mail = User::MailContainer().FindMailObjByReferenceID(detailID);
    return !mail || mail->WinFlag;
}

}  // namespace game
