/*
 * Turns the server's arena records into plain values and derives from them what the game shows or
 * charges. The record constructors copy one message each, PvpMatchList tracks opponents together
 * with hidden users and defeats, and the manager holds the season, the player's own record and the
 * defence deck. Tiers are computed on demand from points and ranking, using the table. The order
 * of updates matters after a battle, because the old tier is worked out from the points that the
 * update then replaces.
 */
#include "model/battles/GlobalPvpBattleManager.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/Requirements.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_PVP.h"

namespace game {

// What the server tells

DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK::DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK(
    const proto::INFO_PVP_DEF_DECK& record) {
    for (const auto& part : record.HeroParts()) {
        battlePower.emplace(part.PartNum(), part.BattlePower());  // a part may come in pieces: the first counts
        // Unlike the battle power, heroes of a later piece are appended: pieces with 3 and 2
        // squads for the same part give 5 heroes.
        auto& heroes = deck[part.PartNum()];
        for (const auto& squad : part.Squads()) {
            heroes.push_back({squad.HeroID(), squad.LV(), squad.GradeLV(), squad.GradePiece()});
        }
    }
}

PvpUser::PvpUser(const proto::INFO_PVP_USER* record) {
    // Without a record the fields keep their defaults. A userID of 0 then marks an unknown user,
    // which Upsert drops and UpdateUserWinningPoint checks for.
    if (!record) return;
    Take(serverID, record->ServerID());
    Take(userID, record->UserID());
    Take(name, record->Name());
    Take(guildNick, record->GuildNick());
    Take(guildMark, record->GuildMark());
    Take(imageID, record->ImageID());
    Take(castleLV, record->CastleLV());
    Take(rank, record->Rank());
    Take(battlePower, record->BattlePower());
    Take(winningPoint, record->WinningPoint());
    Take(pvpRanking, record->PVP_Rank());
}
PvpRecord::PvpRecord(const proto::INFO_PVP_USER_EXT& record)
    : user(record.BaseInfo()),
      season(record.Season()),
      winningStreak(record.WinningStreak()),
      offenseBattleCount(record.ABattleCount()),
      offenseWinCount(record.AWinCount()),
      defenseBattleCount(record.DBattleCount()),
      defenseWinCount(record.DWinCount()) {}
PvpReplay::PvpReplay(const proto::INFO_PVP_BATTLE_LOG& record)
    : MyObjID(static_cast<std::uint64_t>(record.ReplayID()), record.DatabaseID()),
      IsAttack(record.IsAttack()),
      regDate(record.RegDate()),
      MyAddPoint(record.AddPoint()),
      MyWinningPoint(record.WinningPoint()),
      TargetAddPoint(record.TargetAddPoint()),
      TargetWinningPoint(record.TargetWinningPoint()),
      Target(record.TargetInfo()),
      ClearGrade(record.ClearGrade()),
      qdtID(record.QdtID()),
      replayID(record.ReplayID()),
      replayVersion(record.ReplayVersion()),
      Revenge(record.Revenge()) {
    Take(BattleUnitResult, record.BattleResult());
}

bool PvpReplay::IsTimeToAvenge() const {
    // The timer takes milliseconds, and the span to a past moment is negative: a battle 23 hours
    // ago gives -23 hours, which is above -24, while one 25 hours ago fails.
    return RealTimer::GetTimeSpanFrom(regDate * 1000) > -std::chrono::days(1);
}
bool PvpReplay::CanAvenge() const {
    // Revenge needs a defence that cost points, so a battle the player started or a defence
    // without loss doesn't qualify.
    return !IsAttack && MyAddPoint < 0 && !Revenge && IsTimeToAvenge();
}

// Opponents

PvpMatchList::Opponent::Opponent(const proto::INFO_PVP_MATCH_USER& record)
    : PvpUser(record.BaseInfo()), userRetryCount(record.DefeatCount()) {}

// The new list is built from nextRefreshTime before the assignment overwrites it. The refresh
// count, hidden users and recorded defeats are reset along with the opponents.
void PvpMatchList::Clear() {
    *this = PvpMatchList(nextRefreshTime);
}
void PvpMatchList::Upsert(const proto::INFO_PVP_MATCH_USER& record) {
    const Opponent opponent(record);
    if (opponent.userID == 0) return;
    // Server and user id must both agree for a match. A known opponent keeps its position in the
    // list, but the whole record is replaced, including the retry count.
    const auto known = std::ranges::find_if(m_opponents, [&](const Opponent& other) {
        return other.serverID == opponent.serverID && other.userID == opponent.userID;
    });
    if (known != m_opponents.end()) {
        *known = opponent;
    } else {
        m_opponents.push_back(opponent);
    }
}
std::vector<PvpMatchList::Opponent> PvpMatchList::GetSortedList() const {
    auto opponents = m_opponents;
    std::ranges::sort(opponents, [](const Opponent& left, const Opponent& right) {
        // The ids are swapped between the sides, so equal battle power puts the higher userID
        // first: of users 7 and 9 with 500 each, 9 leads. This gives ties a fixed order.
        return std::tie(left.battlePower, right.userID) < std::tie(right.battlePower, left.userID);
    });
    return opponents;
}
std::string PvpMatchList::GetRefreshRemainTimeString() const {
    // No refresh time is set yet, so there is nothing to count down to.
    if (nextRefreshTime < 1) return {};
    return Util::RealTimeSpanToDigitalString(nextRefreshTime * 1000, {.absolutely = true});
}
void PvpMatchList::UpdateWinningPoint(std::int64_t userID, std::int64_t point) {
    const auto opponent = std::ranges::find(m_opponents, userID, &Opponent::userID);
    if (opponent != m_opponents.end()) opponent->winningPoint = point;
}
void PvpMatchList::AddInvisibleUser(std::int64_t userID) {
    if (!CheckInvisibleUser(userID)) m_invisible.push_back(userID);
}
bool PvpMatchList::CheckInvisibleUser(std::int64_t userID) const {
    return std::ranges::find(m_invisible, userID) != m_invisible.end();
}
void PvpMatchList::AddDefeatedUser(std::int64_t userID, std::int32_t ranking, std::int64_t point) {
    // A further defeat by the same user replaces the stored ranking and points, so the getters
    // report the latest one.
    m_defeatedBy.insert_or_assign(userID, Result{ranking, point});
    // The comparison adds 1 for a match and 0 otherwise. If the user isn't among the opponents,
    // the defeat is still recorded above, but GetRetryCount stays at 0.
    for (Opponent& opponent : m_opponents) opponent.userRetryCount += opponent.userID == userID;
}
std::int32_t PvpMatchList::GetDefeatUserRanking(std::int64_t userID) const {
    const auto result = m_defeatedBy.find(userID);
    return result == m_defeatedBy.end() ? 3000 : result->second.ranking;
}
std::int64_t PvpMatchList::GetDefeateUserWinninPoint(std::int64_t userID) const {
    const auto result = m_defeatedBy.find(userID);
    return result == m_defeatedBy.end() ? 0 : result->second.point;
}
std::int32_t PvpMatchList::GetRetryCount(std::int64_t userID) const {
    const auto opponent = std::ranges::find(m_opponents, userID, &Opponent::userID);
    return opponent == m_opponents.end() ? 0 : opponent->userRetryCount;
}
bool PvpMatchList::Contains(std::int64_t userID) const {
    return std::ranges::find(m_opponents, userID, &Opponent::userID) != m_opponents.end();
}
int PvpMatchList::GetPenalty(std::int64_t userID) const {
    const auto attempts = COMMON_GLOBAL_PVP_INFO::Instance().GetRETRY();
    const COMMON_GLOBAL_PVP_INFO::tagRETRY* counted = nullptr;  // the last one stands for all further attempts
    for (const auto& attempt : attempts) {
        counted = &attempt;
        // KIND is the number of the coming attempt, hence the + 1. With rows 1, 2 and 3, one
        // defeat stops at row 2, while five defeats match none and leave row 3.
        if (attempt.KIND == GetRetryCount(userID) + 1) break;
    }
    // Point is in hundredths of a percent of the full reward: 7000 means 70 percent, so the
    // penalty is 30. An empty table means no penalty.
    return counted ? 100 - counted->Point / 100 : 0;
}
ObjID PvpMatchList::RefreshPrice() const {
    const auto* const row = COMMON_GLOBAL_PVP_INFO::Instance().GetMATCHREFRESH(1);
    if (!row || row->UpdateConsumptions.empty()) return {};
    const ObjID first = row->UpdateConsumptions[0];
    // Up to FreeMaxCount refreshes the exponent stays 0 and the price is the base amount. With 3
    // such refreshes, a base of 100 and a scale of 2, a refreshCount of 5 gives 100 * 2^2 = 400.
    const int dearer = std::max(refreshCount - row->FreeMaxCount, 0);
    const double price = static_cast<double>(first.Value1()) * std::pow(row->UpdateScale, dearer);
    // The cap is applied while the price is still a double, because converting one too large for
    // the integer type is undefined.
    return ObjID(first.Category(), first.KIND(), static_cast<std::int64_t>(std::min(price, 2e9)));
}

std::vector<ObjID> PvpMarket::GetItemList() const {
    std::vector<ObjID> items;
    for (const auto& [slot, item] : m_slots) items.push_back(item);
    return items;
}

// The season and the player in it

void GlobalPvpBattleManager::UpdateSeasonInfo(const proto::INFO_PVP_SEASON& season) {
    StartTime = season.StartTime();
    CompleteTime = season.CompleteTime();
    // This is a snapshot of the moment of the update: the flag doesn't change by itself when
    // StartTime or CompleteTime passes.
    seasonActive = !RealTimer::IsPastTime(CompleteTime * 1000) && !RealTimer::IsFutureTime(StartTime * 1000);
    // A record for season 5 gives 5 while it runs and 4 when it isn't active.
    Season = seasonActive ? season.Season() : season.Season() - 1;
}
void GlobalPvpBattleManager::UpdateUserInfo(const proto::INFO_PVP_USER_EXT& record) {
    me = PvpRecord(record);
    myDefenceDeckBattlePower = me.user.battlePower;
    // The record carries the whole list of tiers, so entries from an earlier one must not linger.
    TierAcheiveInfo.clear();
    for (const auto& tier : record.AcheiveTier()) SetTierAcheveInfo(tier);
    // The last entry wins. If the list is empty, SeasonRankInfo keeps its previous value.
    for (const auto& rank : record.SeasonRanking()) {
        SeasonRankInfo = {rank.Season(), rank.Ranking(), rank.UserID(), rank.Point(), rank.Rewareded() != 0};
    }
}
void GlobalPvpBattleManager::SetTierAcheveInfo(const proto::INFO_PVP_TIER_REWARD& record) {
    TierAcheiveInfo[record.TierKIND()] = {record.Completed() != 0, record.Rewareded() != 0};
}
// Sets both tiers so that they can be compared after a battle. The old tier comes from the stored
// points and MyRanking, the new one from the arguments; newRank itself isn't stored. For an
// unknown player both are equal, so no rise or fall appears.
void GlobalPvpBattleManager::UpdateUserWinningPoint(std::int64_t point, std::int32_t newRank) {
    newTier = GetTireByBASEPOINT(point, newRank);
    const bool isKnown = me.user.userID != 0;  // not after a restart in the middle of a battle
    currentTier = isKnown ? GetTireByBASEPOINT(me.user.winningPoint, MyRanking()) : newTier;
    // This must come last, since currentTier is computed from the old total.
    me.user.winningPoint = point;
}

void GlobalPvpBattleManager::SetMyDefenceDeck(proto::Bytes packed, std::int32_t originalSize) {
    const Nested<proto::INFO_PVP_DEF_DECK> deck(packed, originalSize);
    if (!deck) return;
    // Clearing waits until the new deck has been read. Parts that it doesn't mention end up
    // without squads.
    myDefenceDeck.clear();
    for (const auto& part : deck->HeroParts()) {
        auto& squads = myDefenceDeck[part.PartNum()];
        for (const auto& squad : part.Squads()) squads.emplace_back(squad.SquadID());
    }
    myDefenceDeckBattlePower = deck->BattlePower();
    isDefenceOld = false;
}
bool GlobalPvpBattleManager::IsMyDefenceDeckEmpty() const {
    // A squad whose hero is gone counts as empty, and so does a deck without parts, as none_of is
    // true for an empty map.
    return std::ranges::none_of(myDefenceDeck, [](const auto& part) {
        return std::ranges::any_of(part.second, [](const ObjID& squad) {
            return !squad.IsEmpty() && User::HeroContainer().GetHeroBySquadID(squad) != nullptr;
        });
    });
}

std::int64_t GlobalPvpBattleManager::RankingKind() {
    return COMMON_RANKING_INFO::Instance().GetRankingKind(EnumRankingTargetKind::User,
                                                          EnumRankingPointType::Season_Ranking_GlobalPvpBattle);
}
std::int32_t GlobalPvpBattleManager::MyRanking() {
    return Global::RankingManager().GetMyRankingInfo(static_cast<std::int32_t>(RankingKind()));
}
std::string GlobalPvpBattleManager::GetMyRankingString() const {
    if (!seasonActive) return std::string(Util::Text("COMMON_UI_COMBAT_FAME_RANKING"));
    constexpr std::int32_t kShown = 3000;
    const std::int32_t ranking = MyRanking();
    // 2999 is the last place shown as a number; from 3000 on the text says that the player is
    // beyond the limit.
    return ranking < kShown ? Util::TextFormat("COMMON_RANKING_MY_RANKING", ranking)
                            : Util::TextFormat("COMMON_RANKING_OVER", kShown);
}
int GlobalPvpBattleManager::GetActiveHeroSlotCount() const {
    int count = 0;
    for (const auto& slot : COMMON_GLOBAL_PVP_INFO::Instance().GetSLOT()) {
        // The result is the KIND of the last row whose requirements are met, not a tally: if rows
        // 1, 2 and 4 pass, it is 4.
        if (Util::VerifyRequirements(slot.Requirements)) count = static_cast<int>(slot.KIND);
    }
    return count;
}

// Tiers are numbered by hundreds: the best ones are 1xx.

std::int64_t GlobalPvpBattleManager::GetTireByBASEPOINT(std::int64_t point, std::int32_t ranking) {
    std::vector<const COMMON_GLOBAL_PVP_INFO::tagBASEPOINT*> tiers;
    for (const auto& tier : COMMON_GLOBAL_PVP_INFO::Instance().GetBASEPOINT()) tiers.push_back(&tier);
    // Pointers are sorted, so the table keeps its own order, and rows with equal thresholds stay
    // as the table lists them.
    std::ranges::stable_sort(tiers, {}, &COMMON_GLOBAL_PVP_INFO::tagBASEPOINT::UpgradePoint);
    std::int64_t reached = 0;
    for (const auto* const tier : tiers) {
        // With successive thresholds of 3000, 4000 and 5000, 4500 points return the tier of the
        // 4000 row.
        if (point < tier->UpgradePoint) return reached;
        reached = tier->KIND;
    }
    // The points suffice for every tier. For the best ones, UpgradePoint is the last ranking that the tier admits.
    std::ranges::reverse(tiers);
    // Going from the widest ranking limit to the narrowest, each admitted tier replaces the one
    // before. With limits 1000, 100 and 10 for tiers 103, 102 and 101, ranking 80 passes the first
    // two and ends at 102. Without a ranking the tier reached by points stands.
    for (const auto* const tier : tiers) {
        if (tier->KIND / 100 != 1) continue;
        if (ranking < 1 || tier->UpgradePoint < ranking) break;
        reached = tier->KIND;
    }
    return reached;
}
std::uint32_t GlobalPvpBattleManager::GetTierColor(std::int64_t tier) {
    constexpr std::uint32_t kColors[] = {0xE0849BFF, 0xB58FF6FF, 0x83C5BBFF, 0xE0BC62FF, 0xB9BFDEFF, 0xC8A191FF};
    const std::int64_t group = tier / 100 - 1;
    // The hundreds choose the colour: 203 gives index 1. The lower bound keeps tiers below 100
    // from producing a negative index, and tiers from 700 up fall outside the array; both get 0,
    // which is fully transparent.
    return tier >= 100 && group < std::ssize(kColors) ? kColors[group] : 0;
}

}  // namespace game
