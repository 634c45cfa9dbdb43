/*
 * Keeps the levels of a player's buildings, begins their upgrades and shortens timed tasks.
 * Upgrade writes the new level into m_levels at once, and Level takes one off while the task runs,
 * so no step is needed when the time is over. PriceOf has to agree before Upgrade is called, since
 * Upgrade checks nothing itself. The stock of accelerators is held here too, and SpeedUp spends it
 * on tasks of its own or on one handed in by the caller.
 */
#include "peer/base/Builder.h"

#include <algorithm>

#include "net/proto/INFO_OBJID.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

// Null if the table has no such level, which is how PriceOf notices that a building can't rise
// further.
static const SampleRow* RowOf(const ObjID& building, int level) {
    return SampleRowOf("COMMON_BUILDING_INFO", "[TABLE]",
                       {{"KIND", static_cast<std::int64_t>(building.KIND())}, {"Level", level}});
}

static std::int64_t SecondsOf(const SampleRow& row, const Buffs& buffs) {
    return BuffValue::REQUIREMENT(
        buffs.Of(row.Number("TimeUpgrade"), Buffs::kBuilding, EnumBuffCategory::TimeUpgrade, EnumCategory::Building));
}

int Builder::Level(const ObjID& building, std::int64_t now) const {
    const auto known = m_levels.find(building);
    // The flag counts as 1: a building on its way from 2 to 3 is stored with 3 and reads 2 until
    // the task ends.
    return (known == m_levels.end() ? 1 : known->second) - IsRising(building, now);
}
bool Builder::IsRising(const ObjID& building, std::int64_t now) const {
    // At EndTime itself the task is over, the same limit that Work uses.
    return std::ranges::any_of(m_work,
                               [&](const auto& work) { return work.GameObjID == building && now < work.EndTime; });
}
// m_work can hold tasks that are already over, so a caller has to look at EndTime. The pointer is
// valid until the next Upgrade rebuilds the list.
answer::INFO_TIMEDTASK* Builder::Find(std::int64_t task) {
    const auto work = std::ranges::find_if(m_work, [task](const auto& each) { return each.TaskUID == task; });
    return work == m_work.end() ? nullptr : &*work;
}

std::optional<Price> Builder::PriceOf(const proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now, int builders,
                                      const Buffs& buffs) const {
    const ObjID building(asked.BuildingID());
    const auto row = RowOf(building, Level(building, now) + 1);
    // What is done at once needs no builder.
    const bool isAnyFree = asked.RightNow() || std::ssize(Work(now)) < builders;
    if (!row || IsRising(building, now) || !isAnyFree) return {};
    // Rounded up, so a started ten seconds costs a whole gold: 95 seconds give 104 / 10 = 10 gold.
    const std::int64_t gold = (SecondsOf(*row, buffs) + kSecondsForGold - 1) / kSecondsForGold;
    return Price{row->Number("Food"), row->Number("Oil"), row->Number("Iron"), asked.RightNow() ? gold : 0};
}
answer::GS_BUILDING_UPGRADE_ACK Builder::Upgrade(const proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now,
                                                 const Buffs& buffs) {
    answer::GS_BUILDING_UPGRADE_ACK answer{.BuildingID = asked.BuildingID(), .RightNow = asked.RightNow()};
    const ObjID building = answer.BuildingID;
    // The right side is evaluated first, so Level reads the old level before operator[] can create
    // an entry of 0. A building without an entry goes from 1 to 2.
    const int level = m_levels[building] = Level(building, now) + 1;
    // The row exists if PriceOf has found it for the same level.
    const std::int64_t time = SecondsOf(*RowOf(building, level), buffs) * 1'000;
    m_work = Work(now);
    // An upgrade done at once is listed as well, but ends now, so the new level counts
    // immediately.
    m_work.push_back({.TaskUID = ++m_works,
                      .GameObjID = answer.BuildingID,
                      .BeginTime = now,
                      .EndTime = asked.RightNow() ? now : now + time,
                      .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Upgrade),
                      .LV = level});
    answer.TimedTask = {m_work.back()};
    return answer;
}

answer::GS_TIMEDTASK_ACCELERATION_ACK Builder::SpeedUp(const proto::GS_TIMEDTASK_ACCELERATION_REQ& asked,
                                                       std::int64_t now, answer::INFO_TIMEDTASK* other) {
    answer::INFO_TIMEDTASK* const work = other ? other : Find(asked.TaskUID());
    constexpr std::int64_t kTime = kSecondsSaved * 1'000;
    answer::GS_TIMEDTASK_ACCELERATION_ACK answer{.TimeStamp = now, .Item = {Accelerators()}};
    // Without a task nothing is spent, and the answer just repeats the stock.
    if (!work) return answer;
    for (const auto& item : asked.AccelItem()) {
        if (ObjID(item).ContentID() != Accelerators().ItemID.ContentID()) continue;
        // No more than the stock is used: asking for 8 with 5 left uses 5 and takes 150 seconds
        // off.
        const int used = std::clamp(static_cast<int>(ObjID(item).Value1()), 0, m_accelerators);
        m_accelerators -= used;
        work->EndTime = work->EndTime - used * kTime;
    }
    // The gold is only turned into time here; the caller has to charge it before. EndTime may fall
    // before now, which simply means the task is over.
    work->EndTime = work->EndTime - GoldIn(asked) * kSecondsForGold * 1'000;
    answer.Item = {Accelerators()};
    answer.TimedTask = {*work};
    return answer;
}
// Used both for charging the player and for shortening the task, so the two amounts agree. The
// limits are applied to each item, and a negative amount counts as 0.
std::int64_t Builder::GoldIn(const proto::GS_TIMEDTASK_ACCELERATION_REQ& asked) {
    constexpr std::uint64_t kGold = ObjID::MakeContentID(EnumCategory::Item, 959'800);  // ACCELERATOR_GOLD_KIND
    std::int64_t gold = 0;
    for (const auto& item : asked.AccelItem()) {
        if (ObjID(item).ContentID() == kGold) gold += std::clamp<std::int64_t>(ObjID(item).Value1(), 0, 100'000);
    }
    return gold;
}
std::vector<answer::INFO_TIMEDTASK> Builder::Work(std::int64_t now) const {
    std::vector<answer::INFO_TIMEDTASK> running = m_work;
    std::erase_if(running, [now](const answer::INFO_TIMEDTASK& work) { return now >= work.EndTime; });
    return running;
}
bool Builder::TakeAccelerators(int count) {
    // A negative count is refused because subtracting it would add accelerators.
    if (count < 0 || count > m_accelerators) return false;
    m_accelerators -= count;
    return true;
}
answer::INFO_ITEM Builder::Accelerators() const {
    return {.ItemID = ObjID(EnumCategory::Item, 959'821, 959'821), .Count = m_accelerators};
}

}  // namespace peer
