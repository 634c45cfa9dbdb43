// The player's equipment: what his heroes wear, and what he wears himself as a commander.
//     if (const auto piece = User::EquipInventoryContainer().GetData(id)) Show(piece->Level);
#pragma once
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_ITEM;
}

struct EquipmentItemObj {
    explicit EquipmentItemObj(const ObjID& id);
    void SetData(const proto::INFO_ITEM& record);
    bool Expired() const { return ServerCount < 1; }
    std::int64_t Kind() const { return static_cast<std::int64_t>(MyObjID.KIND()); }

    const ObjID MyObjID;
    std::int64_t ServerCount = 0;
    std::int64_t Level = 0;
    std::int32_t Exp = 0;
    std::int32_t AwakenLv = 0, AwakenExp = 0;
    std::vector<ObjID> Skills;  // its own, beside those of its kind
    bool Installed = false;
    bool Locked = false;  // by the player, against a rash sale

    // Of its kind, whatever its level.
    std::int64_t Pos = 0;
    std::int32_t Tier = 0, SetGroup = 0;
    bool IsCommanderEquip = false;     // else a hero's
    std::int32_t RecommendValue = -1;  // of a commander's: what the level that it came with is worth
};

struct DATA_BASE_INFO_EQUIPITEM {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_EQUIPITEM;
    void Add(const ObjID& id, bool removed) { updatedItemDic[id] = removed; }
    HashMap<ObjID, bool> updatedItemDic;  // true: removed
};

class EquipInventoryContainer final
    : public TBaseObjContainer<EquipInventoryContainer, EquipmentItemObj, DATA_BASE_INFO_EQUIPITEM> {
public:
    static ObjID ExportObjID(const proto::INFO_ITEM& record);

    // Of the commander.
    int GetEquipmentCount(std::uint64_t contentID) const;                 // of all levels
    Ptr<const EquipmentItemObj> GetEquipmentMax(std::int64_t pos) const;  // the best for a slot; null without any
    bool IsRecommendEquipment(std::int64_t pos, std::int64_t recommendValue) const;  // better than what he has

    // What neither he nor a hero wears.
    enum class Sets { All, None, Only };
    std::vector<ObjID> GetUninstalledEquipmentIDs(Sets sets = Sets::All) const;

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_EQUIPITEM* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<EquipmentItemObj>& piece,
                           DATA_BASE_INFO_EQUIPITEM* event) override;

    static std::optional<std::uint64_t> ContentOf(const EquipmentItemObj& piece);
    static std::optional<std::int64_t> PosOf(const EquipmentItemObj& piece);

    Index<std::optional<std::uint64_t>> m_byContent{this, ContentOf};
    Index<std::optional<std::int64_t>> m_byPos{this, PosOf};
    struct Progress {
        std::int64_t level, exp;
    };
    std::optional<Progress> m_before;  // of the commander's piece that changes now
};

}  // namespace game
