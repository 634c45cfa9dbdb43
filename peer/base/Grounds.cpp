/*
 * Works out the open districts and the present find from sample rows, the headquarters' level and
 * the time. Only the districts won in battle, the starting time and the number of the last find
 * taken are stored. Free adds a won district, which Districts then includes, while Take accepts
 * only what Found would return at that same moment.
 */
#include "peer/base/Grounds.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/proto/INFO_OBJID.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static const SampleRow* FightFor(std::int64_t district) {
    return SampleRowOf("COMMON_DISTRICT_INFO", "[DISTRICTBATTLE]", {{"KIND", district}});
}

// A district with a battle row opens only by being won, whatever the level. The others open once
// the level reaches their requirement.
bool Grounds::IsOpen(const SampleRow& row, int level) const {
    const std::int64_t kind = row.Number("KIND");
    return FightFor(kind) ? m_freed.contains(kind) : level >= row.Value("Requirement", "Building.1");
}
std::vector<answer::INFO_DISTRICT> Grounds::Districts(int level) const {
    std::vector<answer::INFO_DISTRICT> districts;
    for (const SampleRow& row : SampleRows("COMMON_DISTRICT_INFO", "[DISTRICT]")) {
        if (!IsOpen(row, level)) continue;
        districts.push_back({.KIND = static_cast<std::int32_t>(row.Number("KIND")),
                             .State = static_cast<int>(EnumDistrictState::DistrictCompleted)});
    }
    return districts;
}
std::vector<ObjID> Grounds::Free(std::int64_t district, int level) {
    const auto fight = FightFor(district);
    const auto& rows = SampleRows("COMMON_DISTRICT_INFO", "[DISTRICT]");
    const bool isNext = std::ranges::all_of(rows, [&](const SampleRow& row) {
        return row.Number("KIND") >= district || IsOpen(row, level);  // districts open one after the other
    });
    // The insert stands last because it is what frees the district, so it must not run while an
    // earlier one is closed. It fails on a second win, so nothing is rewarded twice.
    if (!fight || !isNext || !m_freed.insert(district).second) return {};
    std::vector<ObjID> won = fight->Things("Reward");
    for (const ObjID& experience : fight->Things("HeroEXP")) won.push_back(experience);
    return won;
}

// Every half-hour an animal or a bomb appears for ten minutes. The first one comes twenty minutes after the player.
std::vector<answer::INFO_EMOTION> Grounds::Found(std::int64_t now) const {
    constexpr std::int64_t kMinute = 60'000, kBetween = 30 * kMinute, kStay = 10 * kMinute, kBombs = 3;
    // Twenty minutes after m_begin, since is 30 minutes: number 1, remainder 0. Ten minutes later
    // the remainder reaches kStay and the find is gone. At 80 minutes number is 3, the first bomb.
    // Number 0 never shows, as m_taken starts at 0.
    const std::int64_t since = now - m_begin + 10 * kMinute, number = since / kBetween;
    if (number <= m_taken || since % kBetween >= kStay) return {};
    const auto type = number % kBombs == 0 ? EnumEmotionType::Bomb : EnumEmotionType::Animal;
    return {{.ObjID = ObjID(EnumCategory::Emotion, type, number), .Type = static_cast<int>(type), .UnitIndex = 1}};
}
bool Grounds::Take(const ObjID& found, std::int64_t now) {
    const auto there = Found(now);
    if (there.empty() || ObjID(there.front().ObjID) != found) return false;
    // The database ID is the find's number, so Found stays empty until the next number is due.
    m_taken = static_cast<std::int64_t>(found.DatabaseID());
    return true;
}
answer::INFO_EMOTION Grounds::Gone(const ObjID& found) {
    return {.ObjID = found, .Type = static_cast<int>(found.KIND()), .RemoveFlag = true};
}
std::vector<ObjID> Grounds::RewardFor(EnumEmotionType found) {
    const auto row =
        SampleRowOf("COMMON_TERRITORY_EMOTION", "[REWARD]", {{"EmotionType", static_cast<std::int64_t>(found)}});
    return row ? row->Things("Reward") : std::vector<ObjID>();
}

}  // namespace peer
