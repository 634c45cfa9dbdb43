/*
 * Keeps the player's unit slots and passes the buff of the socket in each slot on to the buff
 * manager. A slot's category and number come from the table, by the kind in its id, while the
 * server's record supplies the lock and the socket. After a change OnPostProcessData grants the
 * matching buff, and GetSocket finds slots through the index by category and number.
 */
#include "model/troops/UnitSocketContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_UNIT_SOCKET_INFO.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_UNIT.h"

namespace game {
// The bodies of the base's templates come from the .inl; instantiating them here lets files that
// include only the header link to them.
template class TDefaultObjContainer<UnitSocketContainer, std::uint64_t, UnitSocketObj, DATA_BASE_INFO_UNIT_SOCKET>;

UnitSocketObj::UnitSocketObj(std::uint64_t id) : MyObjID(id) {
    const auto* const row =
        COMMON_UNIT_SOCKET_INFO::Instance().GetSLOTTABLE(static_cast<std::int64_t>(ObjID::GetKIND(id)));
    // Without a row the category stays zero and the slot number 0.
    if (row) UnitCategory = row->UnitType, SlotNum = row->SlotNum;
}
void UnitSocketObj::SetData(const proto::INFO_UNIT_SOCKET& record) {
    Take(LockFlag, record.LockFlag());
    Take(SocketKind, record.SocketKIND());
}

std::uint64_t UnitSocketContainer::ExportObjID(const proto::INFO_UNIT_SOCKET& record) {
    return record.ContentID();
}
Ptr<const UnitSocketObj> UnitSocketContainer::GetSocket(EnumCategory units, std::int32_t slotNum) const {
    return GetData(m_bySlot.First({units, slotNum}));
}
int UnitSocketContainer::GetOpenSlotCount(EnumCategory units) const {
    // Counts every slot object of the category, whatever its LockFlag says.
    return static_cast<int>(
        std::ranges::count_if(Repository(), [&](const auto& slot) { return slot.second->UnitCategory == units; }));
}
int UnitSocketContainer::GetRequirement_EnhanceCount(EnumCategory units, std::int32_t slotNum) {
    // Stays 0 when the table has no such slot; if several rows match, the last one counts.
    int count = 0;
    for (const auto& slot : COMMON_UNIT_SOCKET_INFO::Instance().GetSLOTTABLE()) {
        if (slot.UnitType == units && slot.SlotNum == slotNum) count = slot.EnhanceCount;
    }
    return count;
}
const IQDTBuff* UnitSocketContainer::GetSocketBuffData(std::int64_t socketKind) {
    const auto* const row = COMMON_UNIT_SOCKET_INFO::Instance().GetSOCKETTABLE(socketKind);
    return row ? COMMON_BUFF_INFO::Instance().GetQDTBuffData(row->Buffs) : nullptr;
}

void UnitSocketContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                            const Ptr<UnitSocketObj>& slot, DATA_BASE_INFO_UNIT_SOCKET* event) {
    Base::OnPostProcessData(result, id, slot, event);
    if (result == eObjContainerProcess::PostFailed) return;
    const auto* const row = COMMON_UNIT_SOCKET_INFO::Instance().GetSOCKETTABLE(slot->SocketKind);
    const bool grants = row && result != eObjContainerProcess::PostRemoved;
    // The contributor is the slot, not the socket, so two slots with equal sockets are granted
    // separately. An emptied or removed slot still makes the call, with an empty list.
    User::CUserBuffManager().Grant({eBuffContributor::UnitSocket, ObjID(id)},
                                   grants ? std::span(&row->Buffs, 1) : std::span<const ObjID>());
}

}  // namespace game
