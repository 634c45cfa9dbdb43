/*
 * Builds the player's pieces of equipment from item records and answers which of them are best,
 * worth recommending or free. A piece gets the values of its kind when it is constructed, and
 * SetData then copies what the record carries. The indexes by content and by slot hold nothing of
 * a hero's piece, because ContentOf and PosOf return no key for it. OnPreProcessData has to see a
 * piece before its record is applied: it keeps the old level and exp in m_before, from which
 * OnPostProcessData decides whether to raise an upgrade event.
 */
#include "model/items/EquipInventoryContainer.h"

#include <algorithm>
#include <tuple>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_ITEM.h"

namespace game {
template class TDefaultObjContainer<EquipInventoryContainer, ObjID, EquipmentItemObj, DATA_BASE_INFO_EQUIPITEM>;

static const EquipmentRow* RowOf(std::int64_t kind, std::int64_t level) {
    return COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(kind, level);
}

// The level isn't known yet at this point, so the row of the kind's lowest level stands in for all
// of them. An unknown kind keeps the defaults and therefore counts as a hero's piece.
EquipmentItemObj::EquipmentItemObj(const ObjID& id) : MyObjID(id) {
    const auto lowest = COMMON_ITEM_EQUIP_INFO::Instance().TryGetMinLevel(Kind());
    const EquipmentRow* const row = lowest ? RowOf(Kind(), *lowest) : nullptr;
    if (!row) return;
    Pos = row->Pos;
    Tier = row->Tier;
    SetGroup = row->SetGroup;
    IsCommanderEquip = row->IsCommanderEquip();
}
void EquipmentItemObj::SetData(const proto::INFO_ITEM& record) {
    ServerCount = record.Count();
    // The count above is taken even when the description can't be read, so such a record can still
    // make the piece expire. Its level, exp and the rest then stay as they were.
    if (const Nested<proto::INFO_ITEM_DESC_EQUIPMENT> piece(record.Description()); piece) {
        Take(Level, piece->LV());
        Take(Exp, piece->Exp());
        Take(AwakenLv, piece->AwakenLV());
        Take(AwakenExp, piece->AwakenItemCnt());
        Take(Installed, piece->Installed());
        Take(Locked, piece->Locked());
        Take(Skills, piece->Skills());
    }
    // A value of -1 means that no rating has been taken yet. Once a row has supplied one, later
    // level changes leave it alone. This has to come after Level is taken, as the row is looked up
    // by it.
    if (!IsCommanderEquip || RecommendValue >= 0) return;
    if (const EquipmentRow* const row = RowOf(Kind(), Level)) RecommendValue = row->RECOMMEND_VALUE;
}

ObjID EquipInventoryContainer::ExportObjID(const proto::INFO_ITEM& record) {
    const ObjID id = record.ItemID();
    return id.Category() == EnumCategory::Equipment ? id : ObjID();
}
std::optional<std::uint64_t> EquipInventoryContainer::ContentOf(const EquipmentItemObj& piece) {
    return piece.IsCommanderEquip ? std::optional(piece.MyObjID.ContentID()) : std::nullopt;
}
std::optional<std::int64_t> EquipInventoryContainer::PosOf(const EquipmentItemObj& piece) {
    return piece.IsCommanderEquip ? std::optional(piece.Pos) : std::nullopt;
}

int EquipInventoryContainer::GetEquipmentCount(std::uint64_t contentID) const {
    return m_byContent->GetValuesCount(contentID);
}
Ptr<const EquipmentItemObj> EquipInventoryContainer::GetEquipmentMax(std::int64_t pos) const {
    // Tuples compare from left to right, so Tier matters only between equal ratings. The
    // complement turns the order of the database IDs round: with IDs 5 and 9, ~5 is greater than
    // ~9, and piece 5 wins.
    const auto rank = [](const EquipmentItemObj& piece) {  // of equal pieces the oldest is best
        return std::tuple(piece.RecommendValue, piece.Tier, ~piece.MyObjID.DatabaseID());
    };
    Ptr<const EquipmentItemObj> best;
    for (const ObjID& id : m_byPos->GetValues(pos)) {
        const auto piece = GetData(id);
        if (!best || rank(*piece) > rank(*best)) best = piece;
    }
    return best;
}
bool EquipInventoryContainer::IsRecommendEquipment(std::int64_t pos, std::int64_t recommendValue) const {
    const auto best = GetEquipmentMax(pos);
    // With a best rating of 50, a value of 60 gives true and 40 gives false. Exactly 50 goes on to
    // the comparison with the worn piece below. Without any piece for the slot the answer is
    // false.
    if (!best || recommendValue != best->RecommendValue) return best && recommendValue > best->RecommendValue;
    const auto worn = User::EquipmentSlotContainer().GetDataByPos(pos);
    const EquipmentRow* const row =
        worn ? RowOf(static_cast<std::int64_t>(worn->MyObjID.KIND()), worn->Level) : nullptr;
    // The worn piece is rated by its present level, unlike RecommendValue, which stays at the
    // level of arrival. An empty slot counts as 0.
    return recommendValue > (row ? row->RECOMMEND_VALUE : 0);
}
std::vector<ObjID> EquipInventoryContainer::GetUninstalledEquipmentIDs(Sets sets) const {
    std::vector<ObjID> ids;
    for (const auto& [id, piece] : Repository()) {
        if (User::EquipmentSlotContainer().Contains(id)) continue;
        if (!User::HeroContainer().GetEquipmentOwnerHero(id).IsEmpty()) continue;
        const EquipmentRow* const row = sets == Sets::All ? nullptr : RowOf(piece->Kind(), 0);
        // The two comparisons must agree: SetGroup 0 passes for None, and a SetGroup of 7 passes
        // for Only.
        if (sets == Sets::All || (row && (row->SetGroup == 0) == (sets == Sets::None))) ids.push_back(id);
    }
    return ids;
}

void EquipInventoryContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_EQUIPITEM*) {
    const auto piece = GetData(id);
    // Assigned on every call, so nothing is left over from the piece before. A new piece or a
    // hero's gives no value, and then no upgrade event follows.
    m_before = piece && piece->IsCommanderEquip ? std::optional(Progress{piece->Level, piece->Exp}) : std::nullopt;
}
void EquipInventoryContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                                const Ptr<EquipmentItemObj>& piece, DATA_BASE_INFO_EQUIPITEM* event) {
    Base::OnPostProcessData(result, id, piece, event);
    if (result != eObjContainerProcess::PostUpserted || !m_before) return;
    // Going from level 3 with 80 exp to level 4 with 10 exp raises the event, and so does a change
    // of exp alone. A record that changes just the lock or the awakening doesn't.
    if (m_before->level >= piece->Level && m_before->exp == piece->Exp) return;
    Raise(UI_COMMANDER_EQUIPMENT_UPGRADE{id, m_before->level, m_before->exp, piece->Level, piece->Exp});
}

}  // namespace game
