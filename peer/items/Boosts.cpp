/*
 * Keeps the counts of usable items, the timed effects that they start, and the points that fights
 * take. Callers ask PriceOf first, because Use starts the effect whether or not an item was there
 * to take. An effect stays in m_work after it has run out, so readers compare its EndTime with the
 * current time. Truces are also logged in m_truces, whose last entry has to agree with the one in
 * m_work.
 */
#include "peer/items/Boosts.h"

#include <algorithm>
#include <string_view>

#include "core/Enums.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

// The bar on truces lies in m_work beside the effects of items, so Work reports it with them.
static constexpr std::int64_t kTruce = 958'502, kManual = 958'503, kBan = 958'599;  // kBan is no item

static const SampleRow* RowOf(std::int64_t item) {
    return SampleRowOf("COMMON_ITEM_INFO", "[TABLE]", {{"KIND", item}});
}

std::vector<answer::INFO_ITEM> Boosts::Items() const {
    std::vector<answer::INFO_ITEM> items;
    for (const auto& [kind, count] : m_held) {
        items.push_back({.ItemID = ObjID(EnumCategory::Item, kind, kind), .Count = count});
    }
    return items;
}
std::vector<answer::INFO_LAB> Boosts::Learned() const {
    std::vector<answer::INFO_LAB> learned;
    for (const std::int64_t kind : m_read) learned.push_back({.KIND = static_cast<std::int32_t>(kind), .LV = 1});
    return learned;
}

bool Boosts::Add(const ObjID& things) {
    // m_held lists the kinds that are kept even when their count is zero, so a missing key means
    // that the things belong elsewhere.
    const auto held = m_held.find(static_cast<std::int64_t>(things.KIND()));
    if (things.Category() != EnumCategory::Item || held == m_held.end()) return false;
    held->second += static_cast<int>(things.Value1());
    return true;
}

std::optional<Price> Boosts::PriceOf(std::int64_t item) const {
    const auto held = m_held.find(item);
    if (held == m_held.end() || std::ranges::count(m_read, item) > 0) return {};
    // An empty price means that the item is free because one is in stock. That differs from none,
    // which refuses the use.
    if (held->second > 0) return Price();
    const auto row = RowOf(item);
    const std::int64_t gold = row ? row->Value("Consumptions", "Resource.5") : 0;
    // A missing row or a gold price of zero means that the item isn't sold, not that it costs
    // nothing.
    return gold > 0 ? std::optional(Price{.gold = gold}) : std::nullopt;
}
int Boosts::Take(std::int64_t item, std::int64_t count) {
    const auto held = m_held.find(item);
    if (held == m_held.end()) return 0;
    // A negative count takes nothing, and a count beyond the stock takes what is left: asking for
    // 5 of 2 takes and returns 2.
    const int taken = static_cast<int>(std::clamp<std::int64_t>(count, 0, held->second));
    held->second -= taken;
    return taken;
}
std::vector<ObjID> Boosts::ContentsOf(std::int64_t item) {
    const auto row = RowOf(item);
    return row ? row->Things("Properties") : std::vector<ObjID>();
}
Boosts::Used Boosts::Use(std::int64_t item, std::int64_t now) {
    // The ID carries the number taken from stock: 1, or 0 if the player had none and paid the
    // price instead.
    Used used{.item = ObjID(EnumCategory::Item, item, Take(item))};
    if (item == kManual) {
        // A manual has no end time. Once it is in m_read, PriceOf returns none for it.
        m_read.push_back(item);
        return used;
    }
    const bool isTruce = item == kTruce;
    // The first content of the item gives the duration in seconds. The item needs a row with
    // contents, since front on an empty vector is undefined.
    const auto seconds = static_cast<std::int64_t>(ContentsOf(item).front().Value1());
    m_work[item] = {
        .TaskUID = item,                                  // using the item again replaces the task
        .GameObjID = ObjID(EnumCategory::Item, item, 1),  // not its id in the bag, or the client counts one less
        .OwnerID = m_owner,
        .BeginTime = now,
        .EndTime = now + seconds * 1'000,
        .Acceleration = static_cast<std::int16_t>(isTruce ? EnumAcceleration::Shield : EnumAcceleration::ItemBuff),
        .SubType = static_cast<std::int16_t>(isTruce ? EnumShieldType::User : EnumShieldType::None),
        .Count = 1};
    used.work = {m_work[item]};
    // A truce that is still running is cut short in the log when a new one replaces it. At 4,000,
    // an end at 9,000 becomes 4,000, while an end at 3,000 stays.
    if (isTruce && !m_truces.empty()) m_truces.back().EndTime = std::min<std::int64_t>(m_truces.back().EndTime, now);
    if (isTruce) m_truces.push_back(m_work[item]);
    return used;
}
std::vector<answer::INFO_TIMEDTASK> Boosts::Work(std::int64_t now) const {
    std::vector<answer::INFO_TIMEDTASK> going;
    for (const auto& [item, work] : m_work) {
        if (now < work.EndTime) going.push_back(work);
    }
    return going;
}
int Boosts::Builders(std::int64_t now) const {
    const auto isHired = [](const answer::INFO_TIMEDTASK& work) {
        return work.GameObjID.KIND() == 959'808 || work.GameObjID.KIND() == 959'809;
    };
    // Work leaves out hires that have run out. Both kinds of hire at once still give two builders,
    // not three.
    const auto works = Work(now);
    return std::ranges::any_of(works, isHired) ? 2 : 1;
}
std::vector<answer::INFO_ASSET> Boosts::Points() const {
    std::vector<answer::INFO_ASSET> points;
    for (const auto& [kind, left] : m_points) {
        points.push_back({.KIND = static_cast<std::int64_t>(kind), .Value = left.amount, .CurrEndTime = left.since});
    }
    return points;
}
void Boosts::Refresh(std::int64_t item) {
    for (const ObjID& gain : ContentsOf(item)) {
        const auto points = m_points.find(static_cast<EnumResourcePoint>(gain.KIND()));
        // No maximum applies here. Points above it remain, and Rest adds no more until they have
        // dropped below it.
        if (points != m_points.end()) points->second.amount += static_cast<std::int64_t>(gain.Value1());
    }
}
bool Boosts::Rest(int commanderLevel, std::int64_t now) {
    using enum EnumResourcePoint;
    static const std::map<EnumResourcePoint, std::string_view> kMost = {{CommanderHaviorPoint, "HaviorPointMAX"},
                                                                        {CommanderPointNano, "NanoPointMAX"},
                                                                        {CommanderPointSack, "SackPointMAX"}};
    const auto room = SampleRowOf("COMMON_COMMANDER_INFO", "[TABLE]", {{"LV", commanderLevel}});
    bool hasRested = false;
    for (auto& [kind, left] : m_points) {
        const auto row = SampleRowOf("COMMON_COMMANDER_POINT", "[TABLE]", {{"KIND", static_cast<std::int64_t>(kind)}});
        const std::int64_t period = row ? row->Number("RegenTime") : 0;
        // With a period of zero, the loop below would fill the points at once.
        if (!room || period == 0) continue;
        // A kind that is added to m_points needs an entry in kMost too, or at throws.
        const std::int64_t most = room->Number(kMost.at(kind));
        // The clock starts at the first call and restarts while the points are full, so that time
        // spent at the maximum isn't saved up for later.
        if (left.since == 0 || left.amount >= most) left.since = now;
        // Moves since by whole periods and keeps the remainder. With a period of 300, since at
        // 1,000 and now at 1,700, two points return and since becomes 1,600, so 100 seconds
        // already count towards the next.
        for (; left.amount < most && now >= left.since + period; left.since += period) {
            ++left.amount;
            hasRested = true;
        }
    }
    return hasRested;
}
// With too few raid points the player can still attack other players, but without a reward.
bool Boosts::HasFor(const ObjID& price) const {
    const auto kind = static_cast<EnumResourcePoint>(price.KIND());
    return price.IsEmpty() || kind == EnumResourcePoint::CommanderPointSack ||
           m_points.at(kind).amount >= static_cast<std::int64_t>(price.Value1());
}
bool Boosts::Exert(const ObjID& price) {
    if (price.IsEmpty()) return true;
    std::int64_t& amount = m_points[static_cast<EnumResourcePoint>(price.KIND())].amount;
    const auto wanted = static_cast<std::int64_t>(price.Value1());
    // Compared before the points are taken. With 3 left and a price of 5, the amount drops to 0
    // and the result is false.
    const bool isEnough = amount >= wanted;
    amount -= std::min(amount, wanted);
    return isEnough;
}

bool Boosts::HasTruce(std::int64_t now) const {
    const auto truce = m_work.find(kTruce);
    return truce != m_work.end() && now < truce->second.EndTime;
}
std::optional<answer::INFO_TIMEDTASK> Boosts::BreakTruce(std::int64_t now) {
    if (!HasTruce(now)) return {};
    const auto truce = m_work.find(kTruce);
    // Both copies must end together. The log can't be empty here, because Use adds to it whenever
    // it starts a truce.
    truce->second.EndTime = m_truces.back().EndTime = now;
    return truce->second;
}
answer::INFO_TIMEDTASK Boosts::Expose(std::int64_t now) {
    constexpr std::int64_t kMinutes = 5;
    return m_work[kBan] = {.TaskUID = kBan,
                           .GameObjID = m_owner,
                           .OwnerID = m_owner,
                           .BeginTime = now,
                           .EndTime = now + kMinutes * 60 * 1'000,
                           .Acceleration = static_cast<std::int16_t>(EnumAcceleration::ShieldRestriction),
                           .Count = 1};
}
bool Boosts::IsExposed(std::int64_t now) const {
    // Neither PriceOf nor Use looks at the bar, so a caller has to ask here before it lets a
    // player use a truce.
    const auto ban = m_work.find(kBan);
    return ban != m_work.end() && now < ban->second.EndTime;
}

}  // namespace peer
