/*
 * Keeps the worn pieces up to date from two sorts of records, slot records and item records, and
 * renews the buffs whenever one changes. OnPreProcessData notes the old level and awakening,
 * SetData applies the record, and OnPostProcessData then grants the skills of the piece and the
 * options of its set. It also describes the change in the event by comparing with m_before and
 * with the last state of the set in m_sets.
 */
#include "model/items/EquipmentSlotContainer.h"

#include <algorithm>
#include <utility>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_EQUIPMENT.h"
#include "net/proto/INFO_ITEM.h"

namespace game {
template class TDefaultObjContainer<EquipmentSlotContainer, ObjID, EquipmentSlotObj, DATA_BASE_INFO_EQUIPMENT_SLOT>;

using State = DATA_BASE_INFO_EQUIPMENT_SLOT::State;

static const EquipmentRow* RowOf(const EquipmentSlotObj& piece) {
    return COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(static_cast<std::int64_t>(piece.MyObjID.KIND()), piece.Level);
}

void EquipmentSlotObj::SetData(const proto::INFO_EQUIPMENT_SLOT& record) {
    Take(Level, record.LV());
    Take(AwakenLv, record.AwakenLV());
    Take(Installed, record.Installed());
    // Comes last because the row is looked up by the Level that was just taken.
    TakeRow();
}
void EquipmentSlotObj::SetData(const proto::INFO_ITEM& record) {
    const Nested<proto::INFO_ITEM_DESC_EQUIPMENT> piece(record.Description());
    // A count below 1 takes the piece off even when the description is missing, since Expired()
    // goes by Installed. A record that has a count but no description changes nothing.
    if (record.Count() < 1) Installed = false;
    if (!piece || record.Count() < 1) return;
    Take(Installed, piece->Installed());
    Take(Level, piece->LV());
    Take(AwakenLv, piece->AwakenLV());
    TakeRow();
}
void EquipmentSlotObj::TakeRow() {
    const EquipmentRow* const row = RowOf(*this);
    // Without a row, the slot, set and tier keep their earlier values, which are 0 for a new
    // piece.
    if (!row) return;
    Pos = row->Pos;
    SetGroup = row->SetGroup;
    Tier = row->Tier;
}

ObjID EquipmentSlotContainer::ExportObjID(const proto::INFO_EQUIPMENT_SLOT& record) {
    return record.ItemID();
}
ObjID EquipmentSlotContainer::ExportObjID(const proto::INFO_ITEM& record) {
    const ObjID id = record.ItemID();
    return id.Category() == EnumCategory::Equipment ? id : ObjID();
}
EquipmentSlotContainer::SetBuff EquipmentSlotContainer::GetSetBuffInfo(std::int32_t setGroup) const {
    const int pieces = m_bySetGroup->GetValuesCount(setGroup);
    // The check for 0 matters if the needed count is itself 0: the loop would then have no pieces,
    // and the INT32_MAX and INT64_MAX below would be returned as a real tier and level.
    if (pieces == 0 || pieces < COMMON_CONST_INFO::EQUIPMENT_SET_GROUP_COUNT) return {};
    SetBuff lowest{true, INT32_MAX, INT64_MAX};
    // Tier and level are lowered independently and may come from different pieces. Tiers 4, 3 and
    // 5 with levels 7, 10 and 9 give tier 3 and level 7.
    for (const ObjID& id : GetCollectionSetGroup(setGroup)) {
        const auto piece = GetData(id);
        lowest.tier = std::min(lowest.tier, piece->Tier);
        lowest.level = std::min(lowest.level, piece->Level);
    }
    return lowest;
}

// An awakened piece has the skills of its awakening in place of its own.
static std::vector<ObjID> SkillsOf(const EquipmentSlotObj& piece) {
    const EquipmentRow* const row = RowOf(piece);
    if (!row) return {};
    // An AwakenKind of 0 means that the kind has no awakening. If there is no row for the piece's
    // AwakenLv, its own skills are used as well.
    const auto* const awaken =
        row->AwakenKind == 0 ? nullptr : COMMON_ITEM_EQUIP_AWAKEN_INFO::Instance().GetTABLE(row->KIND, piece.AwakenLv);
    if (!awaken) return {row->Skills.begin(), row->Skills.end()};
    std::vector<ObjID> skills;
    for (const ObjID& skill : awaken->Skills) skills.emplace_back(skill.ContentID(), awaken->AwakenLV);
    return skills;
}

void EquipmentSlotContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_EQUIPMENT_SLOT* event) {
    Base::OnPreProcessData(id, event);
    const auto piece = GetData(id);
    // Empty for a piece that wasn't worn before, which is how OnPostProcessData tells INSERT from
    // NONE.
    m_before = piece ? std::optional(std::pair(piece->Level, piece->AwakenLv)) : std::nullopt;
}
void EquipmentSlotContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                               const Ptr<EquipmentSlotObj>& piece,
                                               DATA_BASE_INFO_EQUIPMENT_SLOT* event) {
    if (result == eObjContainerProcess::PostFailed) return;
    const bool removed = result == eObjContainerProcess::PostRemoved;
    // A removed piece is granted an empty list under the same contributor as its skills had.
    User::CUserBuffManager().Grant({eBuffContributor::Equipment, id},
                                   removed ? std::vector<ObjID>() : SkillsOf(*piece));

    // The exchange stores the new state and yields the old one in a single step. It stands before
    // the check for a missing event, so that m_sets stays right for the next comparison. A set
    // seen for the first time starts as inactive.
    const SetBuff set = GetSetBuffInfo(piece->SetGroup), before = std::exchange(m_sets[piece->SetGroup], set);
    const auto* const row =
        set.isActive ? COMMON_ITEM_EQUIP_SET_INFO::Instance().GetTABLE(piece->SetGroup, set.tier, set.level) : nullptr;
    User::CUserBuffManager().Grant({eBuffContributor::Equipment, ObjID(static_cast<std::uint64_t>(piece->SetGroup))},
                                   row ? row->SetOption : List<ObjID>());
    if (!event) return;
    event->id = id;
    event->kCurrInfo = event->InfoOf(piece.get());
    event->eStateEquip = removed ? State::REMOVE : m_before ? State::NONE : State::INSERT;
    // For a piece that stays on, going from level 5 to 6 leaves eStateEquip at NONE and makes
    // eStateBuff MODIFY. For a piece put on or taken off, both states are the same.
    const bool changed = m_before != std::pair(piece->Level, piece->AwakenLv);
    event->eStateBuff = event->eStateEquip == State::NONE && changed ? State::MODIFY : event->eStateEquip;
    // The order of the cases matters. Equal states are dealt with first, so an inactive `before`
    // means that the set has just become active. An active set that goes from tier 3 to tier 4
    // ends up as MODIFY.
    event->eStateSetGroupBuff = set == before      ? State::NONE
                                : !before.isActive ? State::INSERT
                                : !set.isActive    ? State::REMOVE
                                                   : State::MODIFY;
    // Both values are -1 when the set isn't active.
    event->nSetGroupBuffTier = set.tier;
    event->nSetGroupBuffLV = set.level;
}

}  // namespace game
