/*
 * Plays one player's side of an arena against made-up rivals, whose names, ranks and decks follow
 * from their number. Attack remembers the opponent and counts the battle; End must come after it,
 * since it takes that opponent and then moves points, wins, coins and records on. Invite fills the
 * defence from his squads until Defend stores his own choice. The coins that End pays are spent by
 * Buy, on a market whose goods shift with m_marketRefreshed. Times come from the caller, in
 * seconds.
 */
#include "Arena.h"

#include <algorithm>

#include "Bag.h"
#include "HeroCamp.h"
#include "SampleRows.h"
#include "core/Enums.h"
#include "core/system/Gzip.h"
#include "net/messages/Request.h"

namespace peer {

using namespace game;

static constexpr int kFirstTier = 201;  // of COMMON_GLOBAL_PVP_INFO

// A rival's user id is 9,000 plus his number, and callers that hold an id subtract it again.
// Number 4 is user 9004 with castle level 6, power 1,600, 1,100 points and rank 20.
static answer::INFO_PVP_USER Opponent(std::int64_t number) {
    return {.ServerID = 1,
            .UserID = 9'000 + number,
            .Name = "Rival " + std::to_string(number),
            .CastleLV = static_cast<std::int32_t>(number + 2),
            .BattlePower = 400 * number,
            .WinningPoint = 900 + 50 * number,
            .PVP_Rank = static_cast<std::int32_t>(60 - 10 * number)};
}
// size receives the length before compression, so it must be read after the call.
static std::vector<std::uint8_t> Pack(const answer::INFO_PVP_DEF_DECK& deck, std::int32_t& size) {
    const auto bytes = ToBytes(deck);
    size = static_cast<std::int32_t>(bytes.size());
    return Util::GZipHelper::Compress(bytes);
}

// The rank improves by one with each win: 55 without any, 52 after three. Id and name stay unset
// here.
answer::INFO_PVP_USER Arena::Me() const {
    return {.BattlePower = m_defence.BattlePower, .WinningPoint = m_points, .PVP_Rank = 55 - m_won};
}
answer::GS_GLOBALPVP_ENTER_MAIN_ACK Arena::Enter(std::int64_t now) const {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    // The season is laid around now: it began a day ago and ends in six days whenever he asks, so
    // it never runs out.
    return {.SeasonInfo = answer::INFO_PVP_SEASON{.Season = 1, .StartTime = now - kDay, .CompleteTime = now + 6 * kDay},
            .UserInfo = answer::INFO_PVP_USER_EXT{.Season = 1,
                                                  .BaseInfo = Me(),
                                                  .AWinCount = m_won,
                                                  .ABattleCount = m_battles,
                                                  .AcheiveTier = {{kFirstTier, 1, m_isRewarded}}},
            .RankUserCnt = 60};
}

std::vector<answer::INFO_PVP_MATCH_USER> Arena::Opponents() const {
    std::vector<answer::INFO_PVP_MATCH_USER> opponents;
    for (std::int64_t number = 1; number <= 4; ++number) opponents.push_back({.BaseInfo = Opponent(number)});
    return opponents;
}
answer::GS_GLOBALPVP_MATCH_REFRESH_NFY Arena::Offer(std::int64_t now) const {
    return {.RefreshCount = m_refreshed, .NextRefreshTime = now + 60 * 60, .MatchList = Opponents()};
}
answer::GS_GLOBALPVP_MATCH_REFRESH_ACK Arena::Refresh() {
    // Only the count moves; the same four rivals, 9001 to 9004, are offered again.
    return {.RefreshCount = ++m_refreshed, .MatchList = Opponents()};
}
answer::GS_GLOBALPVP_ENTER_REPLAY_ACK Arena::Records(bool isAttack) const {
    answer::GS_GLOBALPVP_ENTER_REPLAY_ACK records{.IsAttack = isAttack};
    // End records nothing but his own attacks, so the list of defences stays empty.
    if (isAttack) records.BattleLog = m_records;
    return records;
}

answer::GS_GLOBALPVP_REWARD_GET_ACK Arena::Reward(int tier) {
    // Once set, the flag stays set. Other tiers get the same kind of answer but leave it as it
    // was.
    m_isRewarded = m_isRewarded || tier == kFirstTier;
    return {.Tier = tier};
}

static std::int64_t PowerOf(const answer::INFO_HERO& hero) {
    const auto row = HeroRow(hero.HeroID, hero.LV);
    return row ? row->Number("BattlePower") : 0;
}
// The defence until he picks one himself: all his squads in one part, with the power of their
// first heroes added up. Calling it again brings that up to date; after Defend it does nothing.
// Each squad needs at least one hero.
void Arena::Invite(std::span<const answer::INFO_SQUAD> squads) {
    if (m_hasChosen) return;
    answer::INFO_PVP_DEF_PART part{.PartNum = 0};
    std::int64_t power = 0;
    for (const auto& squad : squads) {
        part.Squads.push_back({.SquadID = squad.GameObjID, .HeroID = squad.Heroes[0].HeroID});
        power += PowerOf(squad.Heroes[0]);
    }
    m_defence = {.BattlePower = power, .HeroParts = {part}};
}
answer::GS_GLOBALPVP_DECK_SET_ACK Arena::Defend(const proto::GS_GLOBALPVP_DECK_SET_REQ& asked,
                                                std::span<const answer::INFO_SQUAD> squads) {
    // The old defence goes first, so parts and power are built up from nothing and do not add to
    // the last choice.
    m_defence = {};
    m_hasChosen = true;
    for (const auto& part : asked.DeckSquads()) {
        auto& kept = m_defence.HeroParts.emplace_back(answer::INFO_PVP_DEF_PART{.PartNum = part.PartNum()});
        for (const auto& id : part.SquadIDs()) {
            // Heroes and power come from his own squads, not from the request. An id that is not
            // among them is left out and adds no power.
            const auto squad = std::ranges::find(squads, ObjID(id), &answer::INFO_SQUAD::GameObjID);
            if (squad == squads.end()) continue;
            kept.Squads.push_back({.SquadID = squad->GameObjID, .HeroID = squad->Heroes[0].HeroID});
            m_defence.BattlePower = m_defence.BattlePower + PowerOf(squad->Heroes[0]);
        }
    }
    answer::GS_GLOBALPVP_DECK_SET_ACK answer{.BattlePower = m_defence.BattlePower};
    std::int32_t size = 0;
    answer.BattleData = Pack(m_defence, size);
    answer.OriginalSize = size;
    return answer;
}
answer::GS_GLOBALPVP_DECK_GET_ACK Arena::Defence() const {
    std::int32_t size = 0;
    const auto packed = Pack(m_defence, size);
    return {.BattleData = packed, .OriginalSize = size};
}

answer::GS_GLOBALPVP_BATTLE_READY_ACK Arena::Show(std::int64_t opponent) const {
    // Opponent 9003 gets two heroes of level 3 and a deck with a power of 1,200.
    const auto level = static_cast<std::int32_t>(opponent - 9'000);
    const auto hero = [&](int kind) {
        return answer::INFO_PVP_DEF_SQUAD{.HeroID = ObjID(EnumCategory::Hero, kind), .LV = level};
    };
    std::int32_t size = 0;
    const auto packed = Pack({.BattlePower = 400 * level,
                              .HeroParts = {{.PartNum = 0, .BattlePower = 400 * level, .Squads = {hero(1), hero(2)}}}},
                             size);
    return {.TargetDeckData = packed, .OriginalSize = size};
}
static std::int64_t DayOf(std::int64_t time) {
    // Whole days, counted from time 0: 86,399 is still day 0 and 86,400 is day 1.
    return time / (24 * 60 * 60);
}
answer::INFO_ASSET Arena::Tickets(std::int64_t now) const {
    // m_foughtThen belongs to m_day alone, so on another day all tickets are back although nothing
    // has been reset yet.
    const int used = DayOf(now) == m_day ? m_foughtThen : 0;
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::GlobalPVPTicket),
            .Value = std::max(kTickets - used, 0)};
}
void Arena::AddTicket(std::int64_t now) {
    // The day is set and its count cleared before the ticket is added, or the ticket would vanish
    // with the old day's count. The count may fall to -1, which Tickets shows as kTickets + 1.
    if (std::exchange(m_day, DayOf(now)) != DayOf(now)) m_foughtThen = 0;
    --m_foughtThen;
}
answer::GS_GLOBALPVP_BATTLE_START_ACK Arena::Attack(const proto::GS_GLOBALPVP_BATTLE_START_REQ& asked,
                                                    std::int64_t now) {
    // Kept for End, which has no other way to know whom he fought, so there is one battle at a
    // time.
    m_opponent = asked.TargetUserID();
    ++m_battles;
    if (std::exchange(m_day, DayOf(now)) != DayOf(now)) m_foughtThen = 0;
    ++m_foughtThen;
    return {.Success = true, .FieldTaskID = Battle(), .Asset = {Tickets(now)}};
}
// A win brings 20 points and 30 coins, a defeat costs 10 points. All is booked before the answer
// is built, so that Me and Coins show the new sums: 900 points become 920 or 890.
answer::GS_GLOBALPVP_BATTLE_RESULT_NFY Arena::End(bool isWon, std::int64_t checkSum, std::int64_t now) {
    const std::int64_t gain = isWon ? 20 : -10;
    const int coins = isWon ? 30 : 0;
    m_coins += coins;
    // The opponent is cleared as he is read; user 9002 becomes number 2.
    const auto opponent = Opponent(std::exchange(m_opponent, 0) - 9'000);
    m_points += gain;
    m_won += isWon;
    // The newest record stands first. Attack has raised m_battles, so battles get different ids.
    m_records.insert(m_records.begin(), {.DatabaseID = m_battles,
                                         .IsAttack = true,
                                         .AddPoint = gain,
                                         .WinningPoint = m_points,
                                         .TargetInfo = opponent,
                                         .TargetAddPoint = -gain,
                                         .RegDate = now});
    return {.FieldTaskID = Battle(),
            .WinSide = isWon ? 1 : 2,
            .AttackerPVPUser = Me(),
            .DefenderPVPUser = opponent,
            .ADeltaPoint = gain,
            .DDeltaPoint = -gain,
            .UnitResult = answer::INFO_PVP_UNIT_RESULT{.AttackerResult = {{.SoldierCount = 60, .SoldierDead = 12}},
                                                       .DefenderResult = {{.SoldierCount = 40, .SoldierDead = 40}}},
            .ResultCoin = coins,
            .Asset = {Coins()},
            .ClientCheckSum = checkSum,
            .ServerCheckSum = checkSum};
}

// Players, as others see them

answer::GS_GLOBALPVP_USER_INFO_ACK Arena::Describe(std::int64_t userID) const {
    if (userID < 9'000) {  // the player himself
        auto me = Me();
        me.UserID = userID;
        me.Name = "Player" + std::to_string(userID);
        const auto deck = Defence();
        return {.PVPUserID = userID,
                .PVPUser = answer::INFO_PVP_USER_EXT{.BaseInfo = me, .AWinCount = m_won, .ABattleCount = m_battles},
                .DeckData = deck.BattleData,
                .OriginalSize = deck.OriginalSize};
    }
    const auto deck = Show(userID);
    return {.PVPUserID = userID,
            .PVPUser = answer::INFO_PVP_USER_EXT{.BaseInfo = Opponent(userID - 9'000),
                                                 .AWinCount = 7,
                                                 .ABattleCount = 12,
                                                 .DWinCount = 3,
                                                 .DBattleCount = 4},
            .DeckData = deck.TargetDeckData,
            .OriginalSize = deck.OriginalSize};
}
answer::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK Arena::Winners() const {
    return {.UserInfoExt = {{.Season = 1, .BaseInfo = Opponent(4)}}};
}

// The market: each refresh moves its goods on by one.

static const std::vector<SampleRow>& Offered() {
    // Read once, at the first call, and kept for the rest of the run.
    static const std::vector<SampleRow> goods = SampleRows("COMMON_GLOBAL_PVP_MARKET_INFO", "[GOODS]");
    return goods;
}
std::vector<ObjID> Arena::Goods() const {
    std::vector<ObjID> slots;
    for (std::size_t i = 0; i < Offered().size(); ++i) {
        // With three rows and one refresh, slots 1, 2 and 3 hold rows 2, 3 and 1. The remainder
        // brings the count back to the first row after the last.
        const auto& row = Offered()[(i + static_cast<std::size_t>(m_marketRefreshed)) % Offered().size()];
        slots.push_back(ObjID(EnumSlotCategory::Normal, i + 1, static_cast<std::uint64_t>(row.Number("KIND"))));
    }
    return slots;
}
answer::INFO_ASSET Arena::Coins() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::GlobalPVPCoin), .Value = m_coins};
}
answer::GS_GLOBALPVP_MARKET_REFRESH_NFY Arena::Market(std::int64_t now) const {
    return {.RefreshCount = m_marketRefreshed, .NextRefreshTime = now + 60 * 60, .Goods = Goods()};
}
std::int64_t Arena::GoldForOtherGoods() const {
    constexpr int kFree = 1, kGold = 10;  // as in the table; it doubles each time
    // Free before the first refresh, then 10, 20, 40 and so on. The shift stops at 20, so the
    // price ends at 10,485,760 and cannot overflow.
    return m_marketRefreshed < kFree ? 0 : std::int64_t{kGold} << std::min(m_marketRefreshed - kFree, 20);
}
answer::GS_GLOBALPVP_MARKET_REFRESH_ACK Arena::RefreshMarket() {
    // This raises what GoldForOtherGoods returns, so the price of a refresh has to be asked before
    // it.
    ++m_marketRefreshed;
    return {.RefreshCount = m_marketRefreshed, .Goods = Goods()};
}
std::optional<answer::GS_GLOBALPVP_MARKET_PURCHASE_ACK> Arena::Buy(const ObjID& slot, Bag& bag) {
    const auto slots = Goods();
    const auto row = std::ranges::find(Offered(), static_cast<std::int64_t>(slot.Value1()),
                                       [](const SampleRow& each) { return each.Number("KIND"); });
    // A slot whose goods have changed since he saw it is refused. Past this check row is valid,
    // because Goods takes its values from the same rows.
    if (std::ranges::find(slots, slot) == slots.end()) return std::nullopt;
    const auto price = static_cast<int>(row->Value("Price", "Resource.122"));
    if (price > m_coins) return std::nullopt;
    m_coins -= price;
    bag.AddBarrels(static_cast<int>(row->Value("Goods", "Item.201")));
    return answer::GS_GLOBALPVP_MARKET_PURCHASE_ACK{.SlotItem = slot, .Asset = {Coins()}, .Item = bag.Items()};
}

}  // namespace peer
