/*
 * Keeps two things going by the game time that the caller passes in: missions that heroes are away
 * on, and a weapon that works and then rests. Begin puts a mission into m_begun, Complete marks it
 * when its time is up, and Reward or CallBack takes it out. The offers aren't stored but worked
 * out from m_begun and m_firstOffer when they are needed. The two halves meet in AddPoints: the
 * elements that a mission brings raise the weapon's finds, and the lowest level among these picks
 * the weapon's row in its table.
 */
#include "peer/base/SecretService.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/messages/Record.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static constexpr std::size_t kOffers = 3;
// As in COMMON_BUILDING_OPERATIONCENTER_INFO.
static constexpr std::int64_t kFreeAfterMS = 300'000, kFreeOnes = 2, kGold = 10;
static const ObjID kWeapon(EnumCategory::Treasure, 9430, 943'000);

static const std::vector<SampleRow>& Missions() {
    static const std::vector<SampleRow> missions = SampleRows("COMMON_UNIT_MISSION_INFO", "[TABLE]");
    return missions;
}

// Missions

// The missions on offer. Those that are under way are among them.
static std::vector<ObjID> Offers(const std::vector<answer::INFO_UNIT_MISSION>& begun, std::size_t first) {
    std::vector<ObjID> offers;
    // Missions under way take the first places, so with three of them no row of the table is
    // added.
    for (const auto& mission : begun) offers.emplace_back(EnumCategory::UnitMission, std::int32_t{mission.KIND});
    // Goes round the table once at most. With 5 rows and first = 4 it looks at rows 4, 0, 1 and so
    // on until three missions are offered.
    for (std::size_t i = 0; i < Missions().size() && offers.size() < kOffers; ++i) {
        const SampleRow& row = Missions()[(i + first) % Missions().size()];
        const ObjID offer(EnumCategory::UnitMission, row.Number("KIND"));
        if (std::ranges::find(offers, offer) == offers.end()) offers.push_back(offer);
    }
    return offers;
}
answer::INFO_BUILDING SecretService::Center(int level) const {
    answer::INFO_BUILDING_DESC_OPERATIONCENTER center{.RefreshTime = m_renewTime,
                                                      .RefreshCount = m_renewals,
                                                      .OperationList = Offers(m_begun, m_firstOffer),
                                                      .UnitMissions = m_begun};
    for (const auto& mission : m_begun) {
        center.EntryList.insert(center.EntryList.end(), mission.Units.begin(), mission.Units.end());
    }
    constexpr auto kKind = eBuildingKind::OPERATIONCENTER;
    return {.BuildingID = ObjID(EnumCategory::Building, kKind, kKind),
            .LV = level,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(center)};
}
std::optional<answer::INFO_UNIT_MISSION> SecretService::Begin(const proto::GS_UNIT_MISSION_REQ& asked,
                                                              std::int64_t now) {
    const ObjID wanted(EnumCategory::UnitMission, asked.KIND());
    const std::vector<ObjID> offers = Offers(m_begun, m_firstOffer);
    // Offers lists the missions under way too, so being on offer isn't enough: without this check
    // one could begin twice.
    const bool isBegun = std::ranges::any_of(m_begun, [&](const auto& each) { return each.KIND == asked.KIND(); });
    const auto row = std::ranges::find(Missions(), asked.KIND(), [](const auto& each) { return each.Number("KIND"); });
    if (isBegun || row == Missions().end() || std::ranges::find(offers, wanted) == offers.end()) return {};
    // The counter goes into the ID, so a mission that is begun again later can be told from the
    // earlier one. PlayTime is in seconds: 600 of them put EndTime 600'000 ms after now.
    answer::INFO_UNIT_MISSION mission{.MissionObjID = wanted.ModDatabaseID(++m_missions),
                                      .KIND = asked.KIND(),
                                      .BeginTime = now,
                                      .EndTime = now + row->Number("PlayTime") * 1000,
                                      .State = static_cast<std::int8_t>(EnumMissionState::MissionProcessing)};
    for (const ObjID hero : asked.Units()) mission.Units.push_back(hero);
    return m_begun.emplace_back(std::move(mission));
}
bool SecretService::CallBack(const ObjID& mission) {
    return std::erase_if(m_begun, [&](const auto& each) { return each.MissionObjID == mission; }) > 0;
}
// A mission that is done stays in m_begun until it is rewarded or called back. Its state keeps it
// from being reported as new a second time.
bool SecretService::Complete(std::int64_t now) {
    bool isNew = false;
    for (auto& mission : m_begun) {
        constexpr auto kDone = static_cast<std::int8_t>(EnumMissionState::MissionCompleted);
        if (mission.State == kDone || mission.EndTime > now) continue;
        mission.State = kDone;
        isNew = true;
    }
    return isNew;
}
static std::vector<ObjID> Resources(const SampleRow& row, std::string_view column) {
    std::vector<ObjID> resources;
    for (const auto kind : {EnumResourcePoint::Food, EnumResourcePoint::Oil, EnumResourcePoint::Iron}) {
        const auto amount = row.Value(column, "Resource." + std::to_string(static_cast<int>(kind)));
        if (amount > 0) resources.emplace_back(EnumCategory::Resource, kind, amount);
    }
    return resources;
}
static std::vector<ObjID> Finds(const SampleRow& row) {
    std::vector<ObjID> finds = row.Things("Rewards");
    std::erase_if(finds, [](const ObjID& reward) { return reward.Category() != EnumCategory::Element; });
    return finds;
}
std::optional<SecretService::Spoils> SecretService::Reward(const ObjID& mission, std::int64_t now, const Buffs& buffs) {
    constexpr std::int64_t kClocksDiffer = 1'000;  // the client may ask for the reward a little early
    const auto done = std::ranges::find(m_begun, mission, &answer::INFO_UNIT_MISSION::MissionObjID);
    // With an EndTime of 60'000 the reward is given from 59'000 on, even if Complete hasn't marked
    // the mission yet.
    if (done == m_begun.end() || done->EndTime > now + kClocksDiffer) return {};
    const std::int64_t kind = done->KIND;
    // Begin accepts only missions with a row in the table, so this search finds one.
    const auto row = std::ranges::find(Missions(), kind, [](const auto& each) { return each.Number("KIND"); });
    const bool isRecommended = std::ranges::any_of(done->Units, [&](const ObjID& hero) {
        // The cell has to match as a whole: a hero of kind 7 is looked for as (Hero.7).
        return row->cells.at("AddLimitations") == "(Hero." + std::to_string(hero.KIND()) + ")";
    });
    // Erases the mission, so its reward can be had once. The iterator done is invalid from here
    // on, which is why kind and heroes were read before.
    CallBack(mission);
    std::vector<ObjID> rewards = Resources(*row, "Rewards");
    for (const ObjID& find : Finds(*row)) {
        // The buffs change the points first, so the reward that is returned and the points that
        // AddPoints counts are the same.
        const std::int64_t points = BuffValue::FLOOR(
            buffs.Of(find.Value1(), Buffs::kBuilding, EnumBuffCategory::Experience, EnumCategory::Treasure));
        rewards.push_back(find.ModValue1(static_cast<std::uint64_t>(points)));
        AddPoints(rewards.back());
    }
    return Spoils{std::move(rewards), isRecommended ? Resources(*row, "AddRewards") : std::vector<ObjID>()};
}
Price SecretService::PriceOfOthers(std::int64_t now) const {
    // Two renewals are free, and later ones when five minutes have passed since the last.
    // Otherwise the third costs 10 + 5 * 1 = 15 gold and the fourth 20. Ask before OfferOthers,
    // which changes both values used here.
    const bool isFree = m_renewals < kFreeOnes || now - m_renewTime >= kFreeAfterMS;
    return {.gold = isFree ? 0 : kGold + 5 * (m_renewals - kFreeOnes + 1)};
}
void SecretService::OfferOthers(std::int64_t now) {
    if (now / kDayMS != m_renewTime / kDayMS) m_renewals = 0;  // or they would get dearer for good
    ++m_renewals;
    m_renewTime = now;
    // One step may leave the list as it was, if the row that drops out is a mission under way. So
    // m_firstOffer moves on until the offers differ, or once round the table when three missions
    // are under way and nothing can change.
    const std::vector<ObjID> before = Offers(m_begun, m_firstOffer);
    for (std::size_t i = 0; i < Missions().size() && Offers(m_begun, m_firstOffer) == before; ++i) ++m_firstOffer;
}

// The weapon

std::vector<ObjID> SecretService::FirstFinds() {
    // Points 40 and 15, levels 1 and 2, so the weapon begins at level 1. Level and AddPoints rely
    // on the list not being empty.
    return {ObjID(EnumCategory::Element, 9431, 40, 1), ObjID(EnumCategory::Element, 9432, 15, 2)};
}
void SecretService::AddPoints(const ObjID& find) {
    const auto known = std::ranges::find(m_finds, find.KIND(), &ObjID::KIND);
    if (known == m_finds.end()) {
        const auto best = std::ranges::max(m_finds, {}, &ObjID::Value2);
        m_finds.push_back(find.ModValue2(best.Value2()));  // starts high enough not to hold the weapon back
        return;
    }
    const auto step = [&](std::int64_t level) {
        return SampleRowOf("COMMON_TREASURE_INFO", "[ELEMENT]",
                           {{"KIND", static_cast<std::int64_t>(find.KIND())}, {"LV", level}});
    };
    // A find rises by one level at most in a call, and what is left over counts towards the next.
    // If EXPMAX is 100, a find of level 1 with 40 points that gets 70 more becomes level 2 with
    // 10. On the highest level the points stop at EXPMAX.
    std::int64_t points = known->Value1() + find.Value1(), level = known->Value2();
    const std::int64_t most = step(level)->Number("EXPMAX");
    if (points >= most && step(level + 1)) {
        points -= most;
        ++level;
    }
    *known = ObjID(EnumCategory::Element, find.KIND(), std::min(points, step(level)->Number("EXPMAX")), level);
}
int SecretService::Level() const {  // the weapon is as good as its weakest find
    return static_cast<int>(std::ranges::min_element(m_finds, {}, &ObjID::Value2)->Value2());
}
answer::INFO_ITEM SecretService::Weapon() const {
    const bool isUsed = m_uses > 0;
    const answer::INFO_ITEM_DESC_TREASURE weapon{.LV = Level(),
                                                 .CoolTime = isUsed ? m_restUntil : 0,
                                                 .BeginTime = m_useTime,
                                                 .EndTime = isUsed ? m_worksUntil : 0,
                                                 .Elements = m_finds};
    return {.ItemID = kWeapon, .Count = 1, .Description = ToBytes(weapon)};
}
answer::INFO_TIMEDTASK SecretService::Task() const {
    return {.TaskUID = 943'000 + m_uses,
            .GameObjID = kWeapon,
            .BeginTime = m_useTime,
            .EndTime = m_worksUntil,
            .Acceleration = static_cast<std::int16_t>(EnumAcceleration::ItemBuff),
            .KIND = static_cast<std::int64_t>(kWeapon.KIND()),
            .Count = 1};
}
std::optional<answer::INFO_TIMEDTASK> SecretService::Use(const ObjID& weapon, std::int64_t now, const Buffs& buffs) {
    if (weapon != kWeapon || (m_uses > 0 && now < m_restUntil)) return {};
    const auto row = SampleRowOf("COMMON_TREASURE_INFO", "[TABLE]",
                                 {{"KIND", static_cast<std::int64_t>(weapon.KIND())}, {"LV", Level()}});
    // The table's times are in seconds. Both ends count from now, so the rest already runs while
    // the weapon works.
    const auto end = [&](EnumBuffCategory what, std::string_view name) {
        return now + 1'000 * BuffValue::REQUIREMENT(buffs.Of(row->Value("Properties", name), Buffs::kBuilding, what,
                                                             EnumCategory::Treasure));
    };
    m_useTime = now;
    m_worksUntil = end(EnumBuffCategory::TimeActivate, "TimeActivate.402");
    m_restUntil = end(EnumBuffCategory::TimeCool, "TimeCool.402");
    // Has to come before Task, which builds the task's number from it: the first use gets 943'001.
    ++m_uses;
    return Task();
}
std::vector<ObjID> SecretService::BuffsOfWeapon(std::int64_t now) const {
    // The row follows the weapon's present level, so a find that rises while the weapon works can
    // change its skills.
    const auto row = SampleRowOf("COMMON_TREASURE_INFO", "[TABLE]",
                                 {{"KIND", static_cast<std::int64_t>(kWeapon.KIND())}, {"LV", Level()}});
    return row && !Work(now).empty() ? row->Things("Skills") : std::vector<ObjID>();
}
std::vector<answer::INFO_TIMEDTASK> SecretService::Work(std::int64_t now) const {
    if (m_uses == 0 || now >= m_worksUntil) return {};
    return {Task()};
}

}  // namespace peer
