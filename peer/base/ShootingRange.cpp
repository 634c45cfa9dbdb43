/*
 * Runs a sniper's targets and a machine gun that supplies him with bullets. These go from
 * m_reserve through Load into m_loaded, where Shoot spends them, and Reward turns kills at the gun
 * into new reserve. Shoot updates the combo, the target and the points in that order, then lets
 * Rise raise the level before it builds the answer. Once the targets are gone, a call of Renew has
 * to bring others.
 */
#include "peer/base/ShootingRange.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/content/Defines.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/messages/Protocol.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static ObjID Bullets(std::int64_t count) {
    return ObjID(EnumCategory::Item, Defines::SNIPER_RIFLE_BULLET_KIND, count);
}
// Value1 holds the hit points and Value2 the way. Shoot tells targets apart by content and way,
// since the hit points change.
ObjID ShootingRange::Target(int kind, int hitPoints, int way) {
    constexpr auto kWays = static_cast<EnumCategory>(1);
    return ObjID(ObjID::MakeContentID(kWays, kind), hitPoints, way);
}

std::vector<answer::INFO_BUILDING> ShootingRange::Buildings() const {
    const auto building = [](eBuildingKind kind, int level, std::vector<std::uint8_t> details) {
        return answer::INFO_BUILDING{.BuildingID = ObjID(EnumCategory::Building, kind, static_cast<int>(kind)),
                                     .LV = level,
                                     .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                                     .Description = std::move(details)};
    };
    const answer::INFO_BUILDING_DESC_SNIPERMODE tower{.ComboCnt = m_combo,
                                                      .SniperModes = {{.GroupKIND = 1, .Units = m_targets}}};
    const answer::INFO_BUILDING_DESC_NANOMODE gun{.KIND = 1, .State = m_canBeManned};
    // The tower has to come first, since Shoot sends just the front one.
    return {building(eBuildingKind::SNIPERMODE, m_level, ToBytes(tower)),
            building(eBuildingKind::MACHINEGUNMODE, 1, ToBytes(gun))};
}
std::vector<answer::INFO_ASSET> ShootingRange::Assets() const {
    using enum EnumResourcePoint;
    return {{.KIND = static_cast<std::int64_t>(CommanderRifleBullet), .Value = m_loaded},
            {.KIND = static_cast<std::int64_t>(CommanderSniperPoint), .Value = m_sniperPoints},
            {.KIND = static_cast<std::int64_t>(CommanderNaNoModePoint), .Value = m_gunPoints}};
}
std::vector<answer::INFO_ITEM> ShootingRange::Items() const {
    return {{.ItemID = Bullets(1), .Count = m_reserve}};
}

std::vector<ObjID> ShootingRange::Rise() {
    const auto row = SampleRowOf("COMMON_SNIPER_LV_INFO", "[TABLE]", {{"LV", m_level}});
    const std::int64_t needed = row ? row->Number("ExperiencePointMAX") : 0;
    // Without a row needed is 0 and the method ends here, so row can be read below.
    if (needed < 1 || m_sniperPoints < needed || m_isAtEnd) return {};
    // On the last level the reward is paid this once, while level and points stay. After that
    // m_isAtEnd ends the method early.
    m_isAtEnd = !SampleRowOf("COMMON_SNIPER_LV_INFO", "[TABLE]", {{"LV", m_level + 1}});
    if (!m_isAtEnd) {
        m_sniperPoints -= needed;
        ++m_level;
    }
    std::vector<ObjID> won;
    // row is still that of the level just filled, although m_level may have risen.
    for (const ObjID& package : row->Things("Reward")) {
        for (const ObjID& each : ContentsOfPackage(static_cast<std::int64_t>(package.KIND()))) won.push_back(each);
    }
    return won;
}

// Kills without a miss between them bring more and more points. After ten of them the count begins anew.
static constexpr int kLongestCombo = 10;
static std::int64_t PointsOf(int combo) {
    const auto row = SampleRowOf("COMMON_SNIPERMODE", "[COMBOTABLE]", {{"KIND", combo}});
    return 10 * (row ? row->Number("ExpPoint") : 1);
}
// The client says how many hit points the target has left. After a miss it names no target.
ShootingRange::Shot ShootingRange::Shoot(const proto::GS_SNIPERMODE_SHOT_REQ& asked, std::int64_t now) {
    const ObjID hit = asked.TargetUnit();
    const auto target = std::ranges::find_if(m_targets, [&](const ObjID& each) {
        return each.ContentID() == hit.ContentID() && each.Value2() == hit.Value2();
    });
    // Without a loaded bullet the shot changes nothing, but Rise below still runs and can raise a
    // level from points left over.
    if (m_loaded > 0) {
        --m_loaded;
        const bool isHit = target != m_targets.end(), isKilled = isHit && hit.Value1() < 1;
        if (!isHit) m_combo = 0;
        // The count goes 9, 10, 1, as 10 % 10 + 1 = 1. A hit that doesn't kill leaves it as it is.
        if (isKilled) m_combo = m_combo % kLongestCombo + 1;
        if (isHit) {
            *target = hit;
            if (isKilled && !m_isAtEnd) m_sniperPoints += PointsOf(m_combo);
            std::erase_if(m_targets, [](const ObjID& each) { return each.Value1() < 1; });
            // Set at each hit, so when the last target falls it holds that time, from which Renew
            // counts.
            m_clearedAt = now;
        }
    }
    const auto won = Rise();
    return {{.Buildings = {Buildings().front()}, .Asset = Assets(), .ComboCnt = m_combo}, won};
}
bool ShootingRange::Renew(std::int64_t now) {
    constexpr std::int64_t kRest = 5 * 60 * 1'000;
    if (!m_targets.empty() || now < m_clearedAt + kRest) return false;
    m_targets = Enemies();
    return true;
}
bool ShootingRange::Put(const ObjID& bullets) {
    if (bullets.ContentID() != Bullets(1).ContentID()) return false;
    m_reserve += static_cast<int>(bullets.Value1());
    return true;
}
answer::GS_INVEN_USE_RESOURCE_ACK ShootingRange::Load(const proto::GS_INVEN_USE_RESOURCE_REQ& asked) {
    const bool areBullets = ObjID(asked.ItemID()).ContentID() == Bullets(1).ContentID();
    // With 20 in reserve, a request for 50 loads 20, and a negative one or one for another item
    // loads none.
    const auto count = static_cast<int>(areBullets ? std::clamp<std::int64_t>(asked.Count(), 0, m_reserve) : 0);
    m_reserve -= count;
    m_loaded += count;
    return {.Consumption = Bullets(count), .Asset = Assets(), .Item = Items()};
}
answer::GS_MACHINEGUN_MODE_REWARD_ACK ShootingRange::Reward(const proto::GS_MACHINEGUN_MODE_REWARD_REQ& asked) {
    // One match brings at most 100 bullets, one for each kill, and 1'000 points before the bonus.
    const int won = std::clamp(asked.KillCnt(), 0, 100);
    const std::int64_t points = std::clamp<std::int64_t>(asked.Point(), 0, 1'000);
    // The bonus is one percent, rounded up: 250 points bring 250 + 3.
    m_gunPoints += points + (points + 99) / 100;  // with the bonus that the client shows
    const auto stage = SampleRowOf("COMMON_MACHINEGUNMODE", "[MODETABLE]", {{"KIND", 1}});  // the only one
    if (stage) m_gunPoints = std::min(m_gunPoints, stage->Number("ExpPoint"));
    m_reserve += won;
    m_shotWithGun += won;
    return {.Items = Items(), .Asset = Assets(), .Rewards = {Bullets(won)}, .KIND = asked.KIND()};
}

}  // namespace peer
