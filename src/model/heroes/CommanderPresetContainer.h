// The commander's abilities. They are learned in several slots, and only those of the selected slot count.
//     const auto& presets = User::CommanderPresetContainer();
//     if (presets.GetLevel(presets.SelectedSlotNo(), kind) > 0) ...
#pragma once
#include <map>
#include <string>

#include "core/Enums.h"
#include "core/Ptr.h"
#include "core/events/GameEventLock.h"
#include "events/GameEvent.h"

namespace game {
class ObjID;
namespace proto {
template <class T>
class List;
struct INFO_COMMANDER_PRESET;
struct INFO_LAB;
struct INFO_OBJID;
}  // namespace proto

struct DATA_BASE_INFO_COMMANDER_PRESET {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_COMMANDER_ABILITY;
    bool IsChange() const { return preLearnLV != curLearnLV; }
    std::int32_t Kind = 0;  // the last ability, if several were learned
    std::int32_t preLearnLV = 0, curLearnLV = 0;
};

class CommanderPresetContainer final : public GameEventLock {
public:
    static Ptr<CommanderPresetContainer> New();

    struct Slot {
        std::string name;
        std::map<EnumResourcePoint, std::int64_t> points;  // spent on the slot's abilities
        std::map<std::int32_t, std::int32_t> learned;      // levels by kind
    };
    const std::map<std::int32_t, Slot>& Slots() const { return m_slots; }
    const Slot* GetSlot(std::int32_t slotNo) const;  // null when there is none
    std::int32_t SelectedSlotNo() const { return m_selected; }
    std::string SelectedSlotName() const;

    // These return 0 for an unknown slot, ability or resource.
    std::int32_t GetLevel(std::int32_t slotNo, std::int32_t kind) const;
    std::int32_t GetLevel(std::int32_t kind) const { return GetLevel(m_selected, kind); }
    bool IsCompleted(std::int32_t slotNo, std::int32_t kind) const;  // at its last level
    std::int64_t GetSlotConsumePoint(std::int32_t slotNo, EnumResourcePoint kind) const;

    // Slot 0 means the first one. An unknown slot changes nothing.
    void Set(const proto::List<proto::INFO_COMMANDER_PRESET>& presets, std::int32_t selected);
    void SelectPresetSlot(std::int32_t slotNo);
    void ClearPresetSlot(std::int32_t slotNo);  // removes abilities and points, and keeps the name
    void SetSlotName(std::int32_t slotNo, std::string_view name);
    void SetSlotConsumePoint(std::int32_t slotNo, const proto::List<proto::INFO_OBJID>& points);
    void Learn(const proto::List<proto::INFO_LAB>& abilities);  // in the selected slot

private:
    Slot* Find(std::int32_t slotNo);
    void Tell(const DATA_BASE_INFO_COMMANDER_PRESET& event = {});

    std::map<std::int32_t, Slot> m_slots{{1, {}}, {2, {}}, {3, {}}, {4, {}}, {5, {}}};
    std::int32_t m_selected = 0;  // 0: none yet
};

// Points that are only spent on abilities, and how many the player has left for a slot; 0 for other resources.
constexpr bool IsCommanderSpecialPointType(EnumResourcePoint kind) {
    return kind >= EnumResourcePoint::CommanderBattleAttribute && kind <= EnumResourcePoint::CommanderControlAttribute;
}
std::int64_t GetCommanderSpecialPointRemainAmount(EnumResourcePoint kind, std::int32_t slotNo);

}  // namespace game
