/*
 * Holds the skins that the player owns and grants the buffs that come from owning them. Records
 * are keyed by an ObjID built from the kind, so there is one entry per kind. When an entry
 * changes, OnPostProcessData first takes a lost skin out of CommanderSkinContainer if it was worn,
 * then updates the passive buffs.
 */
#include "model/heroes/CustomizingContainer.h"

#include "core/QDebug.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/heroes/CommanderSkinContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_CUSTOMIZING.h"

namespace game {
template class TDefaultObjContainer<CustomizingContainer, ObjID, CustomizingObj, DATA_BASE_INFO_CUSTOMIZING>;

static const auto* RowOf(std::int64_t kind) {
    return COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(kind);
}

void DATA_BASE_INFO_CUSTOMIZING::Add(const ObjID& id, bool removed) {
    const auto kind = static_cast<std::int64_t>(id.KIND());
    if (!RowOf(kind)) return QDebug::LogError("Can't find a Kind {0} of Customizing.", kind);
    // Keyed by kind, so if a skin is both added and removed before listeners hear of it, the later
    // change is what they see.
    updatedItems[kind] = removed;
}

CustomizingObj::CustomizingObj(const ObjID& id) : MyObjID(id) {
    // The type comes from the table, not from the server's record. A kind without a row keeps the
    // zero value of the enum.
    if (const auto* const row = RowOf(Kind())) CustomizingType = row->CustomizingType;
}
void CustomizingObj::SetData(const proto::INFO_CUSTOMIZING& record) {
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    Take(RemoveFlag, record.RemoveFlag());
}

ObjID CustomizingContainer::ExportObjID(const proto::INFO_CUSTOMIZING& record) {
    return ObjID(EnumCategory::Customizing, record.KIND());
}
Ptr<const CustomizingObj> CustomizingContainer::FindCustomizing(std::int64_t kind) const {
    return GetData(ObjID(EnumCategory::Customizing, kind));
}
std::vector<Ptr<const CustomizingObj>> CustomizingContainer::FindCustomizings(EnumCustomizingType type) const {
    return FindAll([&](const CustomizingObj& skin) { return skin.CustomizingType == type; });
}
bool CustomizingContainer::IsUsable(std::int64_t kind) const {
    // Owning a skin isn't enough: the table must know its kind too.
    return RowOf(kind) && FindCustomizing(kind);
}
std::vector<std::int64_t> CustomizingContainer::GetPassiveBuffSkinList() const {
    std::vector<std::int64_t> kinds;
    for (const auto& [id, skin] : Repository()) {
        const auto* const row = RowOf(skin->Kind());
        if (row && !row->PassiveBuff.empty()) kinds.push_back(skin->Kind());
    }
    return kinds;
}

void CustomizingContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                             const Ptr<CustomizingObj>& skin, DATA_BASE_INFO_CUSTOMIZING* event) {
    Base::OnPostProcessData(result, id, skin, event);
    if (result == eObjContainerProcess::PostFailed) return;
    const bool isRemoved = result == eObjContainerProcess::PostRemoved;
    auto& worn = User::CommanderSkinContainer();
    // The server doesn't tell that a lost skin is no longer worn. A login brings the worn skins after these.
    if (isRemoved && !LockedDispatchEvent() && worn.FindSkinKIND(skin->CustomizingType) == skin->Kind()) {
        worn.Remove(static_cast<std::uint64_t>(skin->CustomizingType));
    }
    const auto* const row = isRemoved ? nullptr : RowOf(skin->Kind());
    // Each owned skin is a source of its own, so the buffs of several skins of one type stand side
    // by side, unlike those for wearing, which go by type.
    User::CUserBuffManager().Grant({eBuffContributor::CustomizingPassive, id}, row ? row->PassiveBuff : List<ObjID>());
}

}  // namespace game
