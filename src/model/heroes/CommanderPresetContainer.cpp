/*
 * Keeps the commander's abilities and spent points by slot, and passes on what the selected slot
 * grants. A change edits the slots or the selection first and then calls Tell, which collects the
 * buffs of the selected slot anew and announces the event, so listeners find the new state in
 * place. Queries look up the exact slot number given, whereas changes take 0 or less as slot 1.
 * The points left for a slot are worked out from the player's total in
 * User::ResourcePointContainer.
 */
#include "model/heroes/CommanderPresetContainer.h"

#include <algorithm>
#include <vector>

#include "core/content/ObjIDAnalyzer.h"
#include "core/events/GameEventHandler.h"
#include "core/events/Raise.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/player/ResourcePointContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_COMMANDER.h"
#include "net/proto/INFO_LAB.h"

namespace game {

Ptr<CommanderPresetContainer> CommanderPresetContainer::New() {
    return std::make_shared<CommanderPresetContainer>();
}

// Queries

const CommanderPresetContainer::Slot* CommanderPresetContainer::GetSlot(std::int32_t slotNo) const {
    const auto found = m_slots.find(slotNo);
    return found == m_slots.end() ? nullptr : &found->second;
}
CommanderPresetContainer::Slot* CommanderPresetContainer::Find(std::int32_t slotNo) {
    // The cast only takes back the const that GetSlot adds. Slots -1, 0 and 1 all lead to slot 1;
    // a number that isn't in the map gives null, and callers then change nothing.
    return const_cast<Slot*>(GetSlot(std::max(slotNo, 1)));
}
std::string CommanderPresetContainer::SelectedSlotName() const {
    const Slot* const slot = GetSlot(m_selected);
    return slot ? slot->name : std::string();
}
template <class Key, class Value>
static Value ValueOf(const std::map<Key, Value>& values, Key key) {
    // Looks up with find, since operator[] would add an entry for each key asked about, and can't
    // be used on a const map.
    const auto found = values.find(key);
    return found == values.end() ? 0 : found->second;
}
std::int32_t CommanderPresetContainer::GetLevel(std::int32_t slotNo, std::int32_t kind) const {
    const Slot* const slot = GetSlot(slotNo);
    return slot ? ValueOf(slot->learned, kind) : 0;
}
bool CommanderPresetContainer::IsCompleted(std::int32_t slotNo, std::int32_t kind) const {
    const std::int64_t last = COMMON_LAB_INFO::Instance().GetMaxLevel(kind);
    // Without the check for a last level above 0, an ability with no levels in the table would
    // count as completed, as 0 >= 0.
    return last > 0 && GetLevel(slotNo, kind) >= last;
}
std::int64_t CommanderPresetContainer::GetSlotConsumePoint(std::int32_t slotNo, EnumResourcePoint kind) const {
    const Slot* const slot = GetSlot(slotNo);
    return slot ? ValueOf(slot->points, kind) : 0;
}

// Changes

static void TakePoints(CommanderPresetContainer::Slot& slot, const proto::List<proto::INFO_OBJID>& points) {
    for (const ObjID point : points) {
        if (point.IsEmpty()) continue;
        // The amount replaces the one stored and isn't added to it. Resources that the list
        // doesn't mention keep theirs.
        slot.points[static_cast<EnumResourcePoint>(point.KIND())] = ObjIDAnalyzer::GetPropertyValue(point);
    }
}
// Returns the level held before, 0 if the ability wasn't learned, so that Learn can report both.
// Level 0 erases the entry, so `learned` holds only levels above 0.
static std::int32_t TakeAbility(CommanderPresetContainer::Slot& slot, const proto::INFO_LAB& ability) {
    const std::int32_t before = ValueOf(slot.learned, ability.KIND());
    if (ability.LV() > 0) {
        slot.learned[ability.KIND()] = ability.LV();
    } else {
        slot.learned.erase(ability.KIND());
    }
    return before;
}

// Grants the skills of all abilities in the selected slot as one list under one source, so even a
// change to a single ability passes the whole list. With no selection the list is empty. A lock
// holds back only Raise; the event is still handed to GameEventHandler.
void CommanderPresetContainer::Tell(const DATA_BASE_INFO_COMMANDER_PRESET& event) {
    std::vector<ObjID> skills;
    if (const Slot* const slot = GetSlot(m_selected)) {
        for (const auto& [kind, level] : slot->learned) {
            const LabRow* const row = COMMON_LAB_INFO::Instance().GetTABLE(kind, level);
            if (row) skills.insert(skills.end(), row->Skills.begin(), row->Skills.end());
        }
    }
    User::CUserBuffManager().Grant({eBuffContributor::Lab, ObjID(EnumCategory::Commander, 0)}, skills);
    if (!LockedDispatchEvent()) Raise(event);
    GameEventHandler::Instance().AddUpdatedEvent(event.ID);
}

void CommanderPresetContainer::Set(const proto::List<proto::INFO_COMMANDER_PRESET>& presets, std::int32_t selected) {
    // Empties the slots instead of erasing them, so those that the message leaves out still exist
    // and can be selected, named or filled later.
    for (auto& [slotNo, slot] : m_slots) slot = {};
    for (const auto& preset : presets) {
        Slot& slot = m_slots[preset.SlotNumb()];
        Take(slot.name, preset.SlotName());
        TakePoints(slot, preset.ConsumePoint());
        for (const auto& ability : preset.Labs()) TakeAbility(slot, ability);
    }
    // Selecting 0 stores 1, so GetSlot finds the slot afterwards. For an unknown number the former
    // selection stays.
    if (Find(selected)) m_selected = std::max(selected, 1);
    Tell();
}
void CommanderPresetContainer::SelectPresetSlot(std::int32_t slotNo) {
    slotNo = std::max(slotNo, 1);
    if (slotNo == m_selected || !Find(slotNo)) return;
    m_selected = slotNo;
    Tell();
}
void CommanderPresetContainer::ClearPresetSlot(std::int32_t slotNo) {
    Slot* const slot = Find(slotNo);
    if (!slot) return;
    slot->learned.clear();
    slot->points.clear();
    Tell();
}
void CommanderPresetContainer::SetSlotName(std::int32_t slotNo, std::string_view name) {
    Slot* const slot = Find(slotNo);
    if (!slot) return;
    slot->name = name;
    Tell();
}
void CommanderPresetContainer::SetSlotConsumePoint(std::int32_t slotNo, const proto::List<proto::INFO_OBJID>& points) {
    Slot* const slot = Find(slotNo);
    if (!slot) return;
    TakePoints(*slot, points);
    Tell();
}
void CommanderPresetContainer::Learn(const proto::List<proto::INFO_LAB>& abilities) {
    // Find would turn 0 into slot 1, so the case of no selection has to be caught before it.
    Slot* const slot = m_selected == 0 ? nullptr : Find(m_selected);
    if (!slot || abilities.empty()) return;
    DATA_BASE_INFO_COMMANDER_PRESET event;
    for (const auto& ability : abilities) {
        // Braces evaluate from left to right, so the old level is taken as the ability is stored.
        // Raising kind 7 from level 2 to 3 gives {7, 2, 3}. Each pass overwrites the event.
        event = {ability.KIND(), TakeAbility(*slot, ability), ability.LV()};
    }
    Tell(event);
}

// Every slot spends from the same total: with 10 points, a slot that has used 4 has 6 left,
// whatever the others use. Slot 0 isn't taken as slot 1 here, so nothing is subtracted for it.
std::int64_t GetCommanderSpecialPointRemainAmount(EnumResourcePoint kind, std::int32_t slotNo) {
    if (!IsCommanderSpecialPointType(kind)) return 0;
    return User::ResourcePointContainer().GetAmount(kind) -
           User::CommanderPresetContainer().GetSlotConsumePoint(slotNo, kind);
}

}  // namespace game
