/*
 * Tracks which skin is in use for each type and keeps the buffs of wearing it in step. A record is
 * keyed by its skin type, so a new skin takes the place of the old one of that type. After a
 * change, OnPostProcessData passes the skin's active buffs to the user's buff manager, while the
 * event collects the new kinds for listeners.
 */
#include "model/heroes/CommanderSkinContainer.h"

#include "core/QDebug.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/proto/INFO_COMMANDER.h"

namespace game {
template class TDefaultObjContainer<CommanderSkinContainer, std::uint64_t, CommanderSkinObj,
                                    DATA_BASE_INFO_COMMANDER_SKIN>;

static const auto* RowOf(std::int64_t kind) {
    return COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(kind);
}

void CommanderSkinObj::SetData(const proto::INFO_COMMANDER_SKIN& record) {
    KIND = record.KIND();
    // An unknown kind is only logged and stays stored; later steps look up the row again and cope
    // with null.
    if (!RowOf(KIND)) QDebug::LogError("{0} is invalid SKIN KIND", KIND);
}

void DATA_BASE_INFO_COMMANDER_SKIN::SetCurr(const CommanderSkinObj* skin, bool) {
    const auto* const row = RowOf(skin->KIND);
    if (!row) {
        QDebug::LogError("Can't find a Kind {0} of Customizing.", skin->KIND);
    } else if (row->CustomizingType != skin->SkinType) {
        QDebug::LogError("CustomizingType: {0}, {1} of KIND: {2} are different.", skin->SkinType, row->CustomizingType,
                         skin->KIND);
    } else {
        updatedItems[skin->SkinType] = skin->KIND;
    }
}

std::uint64_t CommanderSkinContainer::ExportObjID(const proto::INFO_COMMANDER_SKIN& record) {
    // The object's constructor casts this key back to the type, and FindSkinKIND looks up by the
    // same value.
    return static_cast<std::uint16_t>(record.SkinType());
}
std::int64_t CommanderSkinContainer::FindSkinKIND(EnumCustomizingType type) const {
    const auto skin = GetData(static_cast<std::uint64_t>(type));
    return skin ? skin->KIND : 0;
}
bool CommanderSkinContainer::IsDefaultSkin(EnumCustomizingType type) const {
    return FindSkinKIND(type) == COMMON_CUSTOMIZING_INFO::Instance().GetDefaultSkinKIND(type);
}

void CommanderSkinContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                               const Ptr<CommanderSkinObj>& skin,
                                               DATA_BASE_INFO_COMMANDER_SKIN* event) {
    Base::OnPostProcessData(result, id, skin, event);
    if (result == eObjContainerProcess::PostFailed) return;
    const auto* const row = result == eObjContainerProcess::PostRemoved ? nullptr : RowOf(skin->KIND);
    // The source is named by skin type, not by kind, so a new skin grants under the same source as
    // the one it replaces. A removed or unknown skin grants an empty list.
    User::CUserBuffManager().Grant({eBuffContributor::CustomizingActive, ObjID(id)},
                                   row ? row->ActiveBuff : List<ObjID>());
}

}  // namespace game
