// What the commander wears: one piece for each slot. Each grants its buffs, and so does a set with enough pieces.
//     if (const auto worn = User::EquipmentSlotContainer().GetDataByPos(pos)) ...
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_EQUIPMENT_SLOT;
struct INFO_ITEM;
}  // namespace proto

struct EquipmentSlotObj {
    explicit EquipmentSlotObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_EQUIPMENT_SLOT& record);
    void SetData(const proto::INFO_ITEM& record);
    bool Expired() const { return !Installed; }

    const ObjID MyObjID;
    std::int64_t Level = 0;
    std::int32_t AwakenLv = 0;
    bool Installed = false;
    std::int64_t Pos = 0;
    std::int32_t SetGroup = 0, Tier = 0;

private:
    void TakeRow();
};

struct DATA_BASE_INFO_EQUIPMENT_SLOT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_EQUIPMENT_SLOT;
    enum class State { NONE, INSERT, MODIFY, REMOVE };
    struct SimpleInfo {
        bool isExist = false;
        std::int64_t Pos = 0;
        std::int32_t SetGroup = 0;
    };
    void SetPrev(const EquipmentSlotObj* piece) { kPrevInfo = InfoOf(piece); }

    // Describes the last piece of a batch.
    ObjID id;
    SimpleInfo kPrevInfo, kCurrInfo;
    State eStateEquip{}, eStateBuff{}, eStateSetGroupBuff{};
    std::int32_t nSetGroupBuffTier = -1;
    std::int64_t nSetGroupBuffLV = -1;

    static SimpleInfo InfoOf(const EquipmentSlotObj* piece) {
        return piece ? SimpleInfo{true, piece->Pos, piece->SetGroup} : SimpleInfo();
    }
};

class EquipmentSlotContainer final
    : public TBaseObjContainer<EquipmentSlotContainer, EquipmentSlotObj, DATA_BASE_INFO_EQUIPMENT_SLOT> {
public:
    static ObjID ExportObjID(const proto::INFO_EQUIPMENT_SLOT& record);
    static ObjID ExportObjID(const proto::INFO_ITEM& record);

    ObjID GetIDByPos(std::int64_t pos) const { return m_byPos.First(pos); }
    Ptr<const EquipmentSlotObj> GetDataByPos(std::int64_t pos) const { return GetData(GetIDByPos(pos)); }
    Index<std::int32_t>::IDs GetCollectionSetGroup(std::int32_t setGroup) const {
        return m_bySetGroup->GetValues(setGroup);
    }

    // A set counts with the lowest tier and the lowest level of its pieces.
    struct SetBuff {
        bool isActive = false;  // enough pieces are worn
        std::int32_t tier = -1;
        std::int64_t level = -1;
        bool operator==(const SetBuff&) const = default;
    };
    SetBuff GetSetBuffInfo(std::int32_t setGroup) const;

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_EQUIPMENT_SLOT* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<EquipmentSlotObj>& piece,
                           DATA_BASE_INFO_EQUIPMENT_SLOT* event) override;

    Index<std::int64_t> m_byPos{this, [](const EquipmentSlotObj& piece) { return piece.Pos; }};
    Index<std::int32_t> m_bySetGroup{this, [](const EquipmentSlotObj& piece) { return piece.SetGroup; }};
    std::optional<std::pair<std::int64_t, std::int32_t>> m_before;  // level and awakening of the piece being changed
    HashMap<std::int32_t, SetBuff> m_sets;                          // by set group, as of the last change
};

}  // namespace game
