/*
 * Keeps the gifts, the box and the festival board of the player's guild, and builds the answers
 * about them. Open comes first, because it sets the player, guild and board that the rest relies
 * on. Taking a gift gives the box experience and the player bullets; bullets break the box, which
 * gives him one more to open. A board slot goes from ready to processing in Start, is done after a
 * while in GoOn, then is emptied to cool down until GoOn makes it ready again. Slots run on the
 * game's clock, the festival on seconds since 1970.
 */
#include "peer/guild/GuildFair.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/system/Gzip.h"
#include "core/text/Json.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/Words.h"
#include "peer/mail/FieldReports.h"

namespace peer {

using namespace game;
using enum EnumFestivalMissionState;
static constexpr std::int64_t kWork = 20, kRest = 30, kFestival = 72 * kHourSeconds;  // seconds
// There must be more missions than slots: Empty looks for one that no slot shows, and would loop
// forever if all were on the board.
static constexpr int kSlots = 6, kMissions = 8, kFirstMission = 949001, kMostTries = 3;
static constexpr std::int64_t kPointsOfMission = 60;

// Gifts

static const SampleRow* RowOf(const ObjID& gift, int value) {
    return SampleRowOf("COMMON_GUILD_GIFT_INFO", "[TABLE]",
                       {{"KIND", static_cast<std::int64_t>(gift.KIND())}, {"Value", value}});
}
void GuildFair::Open(const ObjID& guild, const answer::INFO_GUILD_MEMBER& me, const Time& now, int language) {
    using enum EnumGuildGiftKind;
    const auto others = MembersOf(static_cast<int>(guild.DatabaseID()));
    *this = {};
    m_me = me;
    m_guild = guild;
    // Add stamps m_guild on the record, so the guild is set before. The reference it returns holds
    // only until the next gift is added, hence the owner is written at once.
    Add(FirstJoin, "", "", now).record.OwnerID = std::int64_t{me.UserInfo.Get()->UserID};
    if (others.empty()) {  // nobody has done anything yet
        // The defaults in the class fit an older guild: one box, 300 bullets and rank 2, so that
        // the reward of rank 1 can be taken at once.
        m_boxes = m_bullets = 0, m_rank = 1;
    } else {
        Add(Kill_Monster, others.front().name, "5", now);
        Add(Kill_Monster, others.back().name, "7", now);
        Add(Product, others.front().name, "", now).record.PackageName = InLanguage(language, "a crate of barrels");
    }
    m_begin = now.seconds - kHourSeconds;
    FillBoard();
}
void GuildFair::FillBoard() {
    m_board.clear();
    for (int number = 1; number <= kSlots; ++number) {
        m_board.push_back({.SlotNumber = number,
                           .MissionKind = kFirstMission + number - 1,
                           .State = static_cast<std::int16_t>(FMReady)});
    }
}
bool GuildFair::Renew(std::int64_t now) {
    if (m_begin == 0 || now < m_begin + kFestival) return false;
    // Skips whole festivals and keeps their rhythm: 150 hours after m_begin, 150 / 72 = 2 of them
    // are over, so the begin moves by 144 hours and the present one is 6 hours old.
    m_begin += (now - m_begin) / kFestival * kFestival;
    m_points = m_guildPoints = 0, m_rank = 1, m_rewardRank = 0, m_tries = kMostTries, m_bought = 0;
    m_pointRewards.clear();
    FillBoard();
    return true;
}
GuildFair::Gift& GuildFair::Add(EnumGuildGiftKind kind, std::string_view from, std::string_view param,
                                const Time& now) {
    // Gifts are only marked as deleted, not erased from the vector, so its size plus one is a
    // number that no other gift has.
    const ObjID id(EnumCategory::GuildGift, kind, std::ssize(m_gifts) + 1);
    const Json text(Json::Object{{"Name", from}, {"Params", Json::Array{param}}, {"Value", 1}});
    return m_gifts.emplace_back(id, 1,
                                answer::INFO_GUILD_GIFT{.GiftID = id,
                                                        .GuildID = m_guild.Value1(),
                                                        .Date = now.gameMS / 1000,
                                                        .DateUTC = now.seconds,
                                                        .Gift = text.Write()});
}
answer::GS_GUILD_GIFT_NFY GuildFair::Share(const ObjID& monster, std::string_view hunter, const Time& now) {
    const auto row = MonsterRow(monster);
    const std::int64_t level = row ? row->Number("Level") : 1;
    const Gift& prey = Add(EnumGuildGiftKind::Kill_Monster, hunter, std::to_string(level), now);
    return {.Gift = Util::GZipHelper::Compress(ToBytes(answer::INFO_GUILD_GIFT_ARRAY{.Array = {prey.record}}))};
}
void GuildFair::Describe(answer::INFO_GUILD& guild) const {
    answer::INFO_GUILD_GIFT_ARRAY gifts;
    for (const Gift& gift : m_gifts) {
        if (gift.isDeleted) continue;
        gifts.Array.push_back(gift.record);
        gifts.Array.back().RewardFlag = gift.isTaken;
    }
    guild.NewGifts = Util::GZipHelper::Compress(ToBytes(gifts));
    guild.GiftBox = Box();
    guild.FestivalBase = Festival();
    guild.FestivalMission = m_board;
}
void GuildFair::Complete(answer::INFO_GUILD_MEMBER& member) const {
    if (!m_me.UserInfo.Get() || member.UserInfo.Get()->UserID != m_me.UserInfo.Get()->UserID) return;
    member.GiftBoxCount = m_boxes;
    member.GiftBoxBulletPoint = m_bullets;
    member.FestivalPoint = m_points;
    member.FestivalRewardRank = m_rewardRank;
}

answer::GS_GUILD_GIFT_REWARD_ACK GuildFair::Take(const proto::GS_GUILD_GIFT_REWARD_REQ& asked) {
    answer::GS_GUILD_GIFT_REWARD_ACK answer;
    for (const auto& id : asked.GiftID()) {
        const auto gift = std::ranges::find(m_gifts, ObjID(id), &Gift::id);
        if (gift == m_gifts.end() || gift->isTaken || gift->isDeleted) continue;
        const auto row = RowOf(gift->id, gift->value);
        if (!row) continue;
        // Marked within the loop, so an ID that stands twice in one request is rewarded once.
        gift->isTaken = true;
        answer.GiftID.push_back(gift->id);
        answer.RewardItem.push_back(row->Things("Rewards").front());  // the other rewards are for the box
        FillBox(row->Value("Rewards", "Resource.603"));
        m_bullets += row->Value("Rewards", "Resource.604");
    }
    answer.Rewards = answer.RewardItem;
    answer.GiftBoxCount = m_boxes;
    return answer;
}
answer::GS_GUILD_GIFT_DELETE_ACK GuildFair::Delete(std::int64_t tab) {
    answer::GS_GUILD_GIFT_DELETE_ACK answer;
    for (Gift& gift : m_gifts) {
        const auto row = RowOf(gift.id, gift.value);
        if (!row || row->Number("Type") != tab) continue;
        gift.isDeleted = true;
        answer.DeleteGiftID.push_back(gift.id);
    }
    return answer;
}

// The box

answer::INFO_GUILD_GIFTBOX GuildFair::Box() const {
    return {.GuildID = m_guild.Value1(), .KIND = 1, .Level = m_level, .Exp = m_exp, .DamagePoint = m_damage};
}
static const SampleRow* BoxRow(std::int64_t level) {
    return SampleRowOf("COMMON_GUILD_GIFT_INFO", "[BOX]", {{"Level", level}});
}
static std::int64_t OfBox(std::int64_t level, std::string_view column) {
    const auto row = BoxRow(level);
    return row ? row->Number(column) : 0;
}
// Raises the level as often as the experience allows and keeps the rest: with 250, and levels that
// need 100 and 120, the box rises twice and keeps 30.
void GuildFair::FillBox(std::int64_t exp) {
    const std::int64_t hits = OfBox(m_level, "MaxDamagePoint");
    m_exp += exp;
    // A level without a row gives 0 here and ends the loop; without that check the condition would
    // stay true forever.
    for (std::int64_t most = OfBox(m_level, "MaxExp"); most > 0 && m_exp >= most; most = OfBox(m_level, "MaxExp")) {
        m_exp -= most;
        ++m_level;
    }
    // Adds the growth of the maximum to the damage: 30 of 100 becomes 80 of 150, so 70 hits are
    // missing as before. A box that nobody has shot at stays at 0.
    if (m_damage > 0) m_damage += OfBox(m_level, "MaxDamagePoint") - hits;
}
std::optional<answer::GS_GUILD_GIFTBOX_REWARD_ACK> GuildFair::OpenBox() {
    const auto row = BoxRow(m_level);
    if (m_boxes < 1 || !row) return {};
    --m_boxes;
    return answer::GS_GUILD_GIFTBOX_REWARD_ACK{.Rewards = row->Things("Rewards"), .GiftBoxCount = m_boxes};
}
answer::GS_GUILD_USE_BULLET_POINT_ACK GuildFair::Shoot(std::int64_t points) {
    // A request for 500 with 300 bullets spends 300, and a negative one spends none, so spending
    // can't bring the bullets below 0.
    const std::int64_t spent = std::clamp<std::int64_t>(points, 0, m_bullets);
    m_bullets -= spent;
    m_damage += spent;
    if (m_damage >= OfBox(m_level, "MaxDamagePoint")) {  // the box bursts, and the player has one more to open
        m_damage = 0;
        ++m_boxes;
    }
    return {.GiftBox = Box(), .GiftBoxCount = m_boxes, .GiftBoxBulletPoint = m_bullets};
}

// The festival

answer::INFO_GUILD_FESTIVAL_BASE GuildFair::Festival() const {
    return {.Rank = m_rank,
            .Point = m_guildPoints,
            .BeginTime = m_begin,
            .ActiveEndTime = m_begin + 48 * kHourSeconds,
            .EndTime = m_begin + kFestival};
}
std::vector<answer::INFO_ASSET> GuildFair::Assets() const {
    using enum EnumResourcePoint;
    std::vector<answer::INFO_ASSET> assets;
    for (const auto& [kind, value] : {std::pair(GuildFestivalPoint, m_points),
                                      {GuildFestivalTryCount, m_tries},
                                      {GuildFestivalChargeCount, m_bought}}) {
        assets.push_back({.KIND = static_cast<std::int64_t>(kind), .Value = value});
    }
    return assets;
}
GuildFair::Slot* GuildFair::Find(int slot) {
    return slot >= 1 && slot <= std::ssize(m_board) ? &m_board[static_cast<std::size_t>(slot - 1)] : nullptr;
}
static EnumFestivalMissionState StateOf(const GuildFair::Slot& slot) {
    return static_cast<EnumFestivalMissionState>(std::int16_t{slot.State});
}
static answer::INFO_MISSION Own(const GuildFair::Slot& slot, EnumMissionState state) {
    // The ID joins mission and slot, and Reward finds the slot by it. CurrValue is 1 only for a
    // completed mission, which is what IsDone looks at.
    return {.MissionObjID = ObjID(EnumCategory::Mission, std::int64_t{slot.MissionKind}, std::int16_t{slot.SlotNumber}),
            .State = static_cast<std::int8_t>(state),
            .CurrValue = state == EnumMissionState::MissionCompleted};
}
void GuildFair::Empty(Slot& slot, const Time& now) {
    const std::int64_t begin = now.gameMS / 1000;
    const int number = std::int16_t{slot.SlotNumber};
    std::int64_t mission = slot.MissionKind;  // the next that isn't on the board
    // The slot still shows its old mission here, so the search moves on at least once. On a fresh
    // board with 949001 to 949006, emptying slot 1 passes all six and takes 949007; after 949008
    // it goes on with 949001.
    while (std::ranges::count(m_board, mission, [](const Slot& each) { return std::int64_t{each.MissionKind}; }) > 0) {
        mission = kFirstMission + (mission - kFirstMission + 1) % kMissions;
    }
    // Assigning the whole slot also clears its user and mission, so IsTaken is false from here on.
    slot = {.SlotNumber = number,
            .BeginTime = begin,
            .EndTime = begin + kRest,
            .MissionKind = mission,
            .State = static_cast<std::int16_t>(FMOnCooldown)};
}
static bool IsTaken(const GuildFair::Slot& slot) {
    return slot.UserID > 0;
}
static bool IsDone(const GuildFair::Slot& slot) {
    return IsTaken(slot) && slot.UserMission.Get()->CurrValue > 0;
}
bool GuildFair::HasDone() const {
    return std::ranges::any_of(m_board, IsDone);
}
void GuildFair::Pay() {
    m_points += kPointsOfMission;
    m_guildPoints += kPointsOfMission;
    const auto row = SampleRowOf("COMMON_GUILD_FESTIVAL_INFO", "[RANK]", {{"Rank", m_rank}});
    // Guild points count towards the present rank only, and the rest is carried over: if the rank
    // needs 100, a second mission makes 120, which leaves 20 in the next rank. Without a row they
    // just add up.
    if (row && m_guildPoints >= row->Number("Point")) {
        m_guildPoints -= row->Number("Point");
        ++m_rank;
    }
}

std::optional<std::vector<GuildFair::Slot>> GuildFair::Start(int number, const std::string& name, const Time& now) {
    Slot* const slot = Find(number);
    if (!slot || StateOf(*slot) != FMReady || m_tries < 1) return {};
    std::vector<Slot> changed;
    // The player holds one mission at a time. A done one is paid before Empty wipes the sign of
    // it; an unfinished one is lost. The chosen slot is ready, thus not taken, and this loop
    // passes it by.
    for (Slot& held : m_board) {
        if (!IsTaken(held)) continue;
        if (IsDone(held)) Pay();
        Empty(held, now);
        changed.push_back(held);
    }
    --m_tries;
    slot->UserID = m_me.UserInfo.Get()->UserID;
    slot->UserName = name;  // the player may have changed it since he joined
    slot->State = static_cast<std::int16_t>(FMProcessing);
    slot->BeginTime = now.gameMS / 1000;
    // The hour is only what the slot tells; GoOn completes the mission kWork seconds after
    // BeginTime.
    slot->EndTime = now.gameMS / 1000 + kHourSeconds;
    slot->UserMission = Own(*slot, EnumMissionState::MissionProcessing);
    changed.push_back(*slot);
    return changed;
}
std::optional<GuildFair::Slot> GuildFair::GiveUp(int number, const Time& now) {
    Slot* const slot = Find(number);
    if (!slot || !IsTaken(*slot)) return {};
    Empty(*slot, now);
    return *slot;
}
std::optional<GuildFair::Slot> GuildFair::Remove(int number, const Time& now) {
    Slot* const slot = Find(number);
    if (!slot || StateOf(*slot) != FMReady) return {};
    Empty(*slot, now);
    return *slot;
}
std::vector<GuildFair::Slot> GuildFair::GoOn(const Time& now) {
    const std::int64_t time = now.gameMS / 1000;
    std::vector<Slot> changed;
    for (Slot& slot : m_board) {
        // A done mission keeps the state FMProcessing and differs only in UserMission. Leaving it
        // out here makes GoOn return each change once and not at every call.
        const bool isWorking = IsTaken(slot) && !IsDone(slot);
        if (StateOf(slot) == FMOnCooldown && time >= slot.EndTime) {
            slot.State = static_cast<std::int16_t>(FMReady);
        } else if (isWorking && time >= slot.BeginTime + kWork) {
            slot.UserMission = Own(slot, EnumMissionState::MissionCompleted);
        } else {
            continue;
        }
        changed.push_back(slot);
    }
    return changed;
}
std::optional<answer::GS_MISSION_REWARD_ACK> GuildFair::Reward(const proto::GS_MISSION_REWARD_REQ& asked,
                                                               const Time& now) {
    for (Slot& slot : m_board) {
        const bool isIt = IsDone(slot) && !asked.Mission().empty() &&
                          ObjID(asked.Mission()[0]) == slot.UserMission.Get()->MissionObjID;
        if (!isIt) continue;
        // The mission leaves the slot with this, so a repeated request for the same reward finds
        // nothing and isn't paid.
        Empty(slot, now);
        Pay();
        return answer::GS_MISSION_REWARD_ACK{.Asset = Assets()};
    }
    return {};
}
std::map<int, ObjID> GuildFair::RewardsOf(int rank) {
    std::map<int, ObjID> rewards;
    const auto row = SampleRowOf("COMMON_GUILD_FESTIVAL_INFO", "[RANK]", {{"Rank", rank}});
    for (const ObjID& thing : row ? row->Things("Rewards") : std::vector<ObjID>()) {
        if (thing.Category() != EnumCategory::SelectReward) {
            // A plain reward leaves no choice and gets number 1. As emplace keeps what is there,
            // the first thing under a number wins.
            rewards.emplace(1, thing);
            continue;
        }
        for (const SampleRow& choice : SampleRows("COMMON_SELECTREWARD_INFO", "[TABLE]")) {
            if (choice.Number("KIND") != static_cast<std::int64_t>(thing.KIND())) continue;
            rewards.emplace(static_cast<int>(choice.Number("Index")), choice.Things("Properties").front());
        }
    }
    return rewards;
}
bool GuildFair::CanReward(int rank) const {
    // Ranks are rewarded in order, without gaps: at rank 4 with nothing rewarded yet, 1 comes
    // first, then 2 and 3.
    return rank == m_rewardRank + 1 && rank < m_rank;
}
bool GuildFair::RewardRank(int rank) {
    if (!CanReward(rank)) return false;
    m_rewardRank = rank;
    return true;
}
bool GuildFair::RewardPoints(std::int64_t kind) {
    const auto row = SampleRowOf("COMMON_GUILD_FESTIVAL_INFO", "[USER_REWARD]", {{"KIND", kind}});
    // The insertion comes last, so a kind is noted only if the points suffice, and it fails for a
    // kind already rewarded. The points aren't spent.
    return row && row->Number("Point") <= m_points && m_pointRewards.insert(kind).second;
}
bool GuildFair::CanCharge() const {
    return m_bought < kMostTries;
}
// Doesn't look at the limit itself, so CanCharge must be asked before. Renew resets both counts.
void GuildFair::Charge() {
    ++m_tries;
    ++m_bought;
}

}  // namespace peer
