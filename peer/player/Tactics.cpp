/*
 * Keeps what the commander has learned as a level for each tactic in each slot, and works out from
 * that what he can still learn. Neither the points he owns nor those he has spent are stored: both
 * are summed up anew, from the tables and from the learned levels. Clearing a slot therefore gives
 * its points back at once. Learning tries the new level on a copy of the slot, and the slot itself
 * changes only after all checks.
 */
#include "peer/player/Tactics.h"

#include <algorithm>

#include "core/Enums.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static constexpr int kFirstPoint = static_cast<int>(EnumResourcePoint::CommanderBattleAttribute), kPoints = 3;

static const SampleRow* RowOf(std::int64_t kind, std::int64_t level) {
    return SampleRowOf("COMMON_LAB_INFO", "[TABLE]", {{"KIND", kind}, {"LV", level}});
}
// One point for each level. Empty: the kind is no tactic.
static ObjID PriceOf(std::int64_t kind, std::int64_t level) {
    // The result is the price of all levels up to this one: level 3 costs 3 points in total, not 3
    // more than level 2.
    const auto row = RowOf(kind, level);
    const auto price = row ? row->Things("Consumptions") : std::vector<ObjID>();
    const int point = price.empty() ? 0 : static_cast<int>(price.front().KIND());
    const bool isTactic = kFirstPoint <= point && point < kFirstPoint + kPoints;
    return isTactic ? ObjID(EnumCategory::Resource, point, level) : ObjID();
}
static std::vector<ObjID> Spent(const std::map<std::int32_t, std::int32_t>& learned) {
    std::vector<ObjID> spent;
    for (int point = kFirstPoint; point < kFirstPoint + kPoints; ++point) {
        // Two tactics at levels 3 and 2 that take the same kind of point give one entry of 5.
        std::int64_t count = 0;
        for (const auto& [kind, level] : learned) {
            const ObjID price = PriceOf(kind, level);
            if (static_cast<int>(price.KIND()) == point) count += static_cast<std::int64_t>(price.Value1());
        }
        if (count > 0) spent.emplace_back(EnumCategory::Resource, point, count);
    }
    return spent;
}

std::optional<answer::GS_COMMANDER_PRESET_LEARN_ACK> Tactics::Learn(const proto::GS_COMMANDER_PRESET_LEARN_REQ& asked,
                                                                    int commanderLevel) {
    const int kind = asked.LearnKIND(), level = asked.LearnLV();
    const auto slot = m_slots.find(std::max(asked.SlotNumb(), 1));
    if (slot == m_slots.end() || PriceOf(kind, level).IsEmpty()) return std::nullopt;
    // The lookups with [] below add entries of level 0 for tactics that aren't learned. They stay
    // in this copy, so Slots() doesn't list them.
    auto learned = slot->second;
    const auto isLearned = [&learned](const ObjID& other) {
        return learned[static_cast<std::int32_t>(other.KIND())] >= static_cast<std::int32_t>(other.Value1());
    };
    // A request may skip levels, because the price counts from level 1. The requirements are those
    // of level 1, whichever level is asked for.
    if (level <= learned[kind] || !std::ranges::all_of(RowOf(kind, 1)->Things("Requirements"), isLearned))
        return std::nullopt;
    learned[kind] = level;
    const auto points = Points(commanderLevel);
    const auto isPaid = [&points](const ObjID& spent) {
        // Points() lists its kinds in ascending order without gaps, so the distance from
        // kFirstPoint is the index.
        return static_cast<std::int64_t>(spent.Value1()) <= points[spent.KIND() - kFirstPoint].Value;
    };
    const auto spent = Spent(learned);
    if (!std::ranges::all_of(spent, isPaid)) return std::nullopt;
    slot->second[kind] = level;
    m_slot = slot->first;  // the client switches to it, too
    return answer::GS_COMMANDER_PRESET_LEARN_ACK{
        .SlotNumb = m_slot, .ConsumePoint = spent, .Learned = {{.KIND = kind, .LV = level}}};
}
answer::GS_COMMANDER_PRESET_INITIALIZE_ACK Tactics::Forget(int slot) {
    if (const auto found = m_slots.find(std::max(slot, 1)); found != m_slots.end()) found->second.clear();
    return {.SlotNumb = slot};
}
bool Tactics::Choose(int slot) {
    // Unlike Learn and Forget, this doesn't take 0 for the first slot.
    if (!m_slots.contains(slot)) return false;
    m_slot = slot;
    return true;
}

std::vector<answer::INFO_COMMANDER_PRESET> Tactics::Slots() const {
    std::vector<answer::INFO_COMMANDER_PRESET> slots;
    for (const auto& [number, learned] : m_slots) {
        answer::INFO_COMMANDER_PRESET slot{.SlotNumb = number, .ConsumePoint = Spent(learned)};
        for (const auto& [kind, level] : learned) slot.Labs.push_back({.KIND = kind, .LV = level});
        slots.push_back(slot);
    }
    return slots;
}
std::vector<answer::INFO_ASSET> Tactics::Points(int commanderLevel) {
    std::vector<answer::INFO_ASSET> points;
    for (int kind = kFirstPoint; kind < kFirstPoint + kPoints; ++kind) points.push_back({.KIND = kind, .Value = 0});
    for (int level = 1; level <= commanderLevel; ++level) {
        const auto row = SampleRowOf("COMMON_COMMANDER_INFO", "[TABLE]", {{"LV", level}});
        // Levels beyond the end of the table bring no more points.
        if (!row) break;
        for (auto& point : points) {
            point.Value = point.Value + row->Value("Properties", "Resource." + std::to_string(point.KIND));
        }
    }
    return points;
}

}  // namespace peer
