// The slots of each unit category. A socket that is set in a slot buffs all units of the category.
#pragma once
#include <utility>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
struct IQDTBuff;
namespace proto {
struct INFO_UNIT_SOCKET;
}

struct UnitSocketObj {
    explicit UnitSocketObj(std::uint64_t id);
    void SetData(const proto::INFO_UNIT_SOCKET& record);

    const std::uint64_t MyObjID;
    EnumCategory UnitCategory{};
    std::int32_t SlotNum = 0;  // within the category
    bool LockFlag = false;
    std::int64_t SocketKind = 0;  // the socket in this slot; 0: empty
};

struct DATA_BASE_INFO_UNIT_SOCKET {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_UNIT_SOCKET;
};

class UnitSocketContainer final
    : public TContentContainer<UnitSocketContainer, UnitSocketObj, DATA_BASE_INFO_UNIT_SOCKET> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_UNIT_SOCKET& record);

    Ptr<const UnitSocketObj> GetSocket(EnumCategory units, std::int32_t slotNum) const;  // null until the slot is open
    int GetOpenSlotCount(EnumCategory units) const;
    static int GetRequirement_EnhanceCount(EnumCategory units, std::int32_t slotNum);  // enhancements that open a slot
    static const IQDTBuff* GetSocketBuffData(std::int64_t socketKind);  // null when the socket has no buff

private:
    std::optional<DATA_BASE_INFO_UNIT_SOCKET> CreateDispatchEvent() override { return {}; }
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<UnitSocketObj>& slot,
                           DATA_BASE_INFO_UNIT_SOCKET* event) override;

    Index<std::pair<EnumCategory, std::int32_t>> m_bySlot{
        this, [](const UnitSocketObj& slot) { return std::pair(slot.UnitCategory, slot.SlotNum); }};
};

}  // namespace game
