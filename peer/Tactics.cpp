/*
 * Keeps what a commander has learned as numbered slots, each a map from kind to level. A change
 * goes through Learn or Forget, Choose picks the current slot, and Slots lists them all for the
 * client. Spent points are stored nowhere: Spent derives them from a slot's levels, and Points
 * sums from the sample rows what a commander level grants, so the slots don't share points.
 */
#include "Tactics.h"

#include <algorithm>

#include "SampleRows.h"
#include "core/Enums.h"

namespace peer {

using namespace game;

static constexpr int kFirst = 957'000, kTactics = 3, kLevels = 3;  // in COMMON_LAB_INFO, for a point a level
// The point kinds run in step with the learned kinds: 957,001 is paid with kFirstPoint + 1.
static constexpr int kFirstPoint = static_cast<int>(EnumResourcePoint::CommanderBattleAttribute);

static std::vector<ObjID> Spent(const std::map<std::int32_t, std::int32_t>& learned) {
    std::vector<ObjID> spent;
    for (const auto& [kind, level] : learned) {
        spent.emplace_back(EnumCategory::Resource, kFirstPoint + kind - kFirst, level);
    }
    return spent;
}

// LearnLV is the level to reach, not a number of steps. A slot number below 1 means slot 1.
std::optional<answer::GS_COMMANDER_PRESET_LEARN_ACK> Tactics::Learn(const proto::GS_COMMANDER_PRESET_LEARN_REQ& asked,
                                                                    int commanderLevel) {
    const int kind = asked.LearnKIND(), level = asked.LearnLV();
    const auto slot = m_slots.find(std::max(asked.SlotNumb(), 1));
    if (slot == m_slots.end() || kind < kFirst || kind >= kFirst + kTactics || level > kLevels) return std::nullopt;
    const auto points = Points(commanderLevel);  // a kind of its own for each
    // A kind not yet learned counts as level 0, so a level below 1 is refused too. With 2 points
    // granted, level 2 passes and level 3 doesn't.
    if (level <= slot->second[kind] || level > points[static_cast<std::size_t>(kind - kFirst)].Value)
        return std::nullopt;
    slot->second[kind] = level;
    m_slot = slot->first;  // as the client takes it
    return answer::GS_COMMANDER_PRESET_LEARN_ACK{
        .SlotNumb = m_slot, .ConsumePoint = Spent(slot->second), .Learned = {{.KIND = kind, .LV = level}}};
}
answer::GS_COMMANDER_PRESET_INITIALIZE_ACK Tactics::Forget(int slot) {
    if (const auto found = m_slots.find(std::max(slot, 1)); found != m_slots.end()) found->second.clear();
    return {.SlotNumb = slot};
}
bool Tactics::Choose(int slot) {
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
// Adds up the rows from level 1 to commanderLevel and stops at the first level without a row.
// Below level 1 all the sums stay 0.
std::vector<answer::INFO_ASSET> Tactics::Points(int commanderLevel) {
    std::vector<answer::INFO_ASSET> points;
    for (int kind = kFirstPoint; kind < kFirstPoint + kTactics; ++kind) points.push_back({.KIND = kind, .Value = 0});
    for (int level = 1; level <= commanderLevel; ++level) {
        const auto row = SampleRowOf("COMMON_COMMANDER_INFO", "[TABLE]", {{"LV", level}});
        if (!row) break;
        for (auto& point : points) {
            point.Value = point.Value + row->Value("Properties", "Resource." + std::to_string(point.KIND));
        }
    }
    return points;
}

}  // namespace peer
