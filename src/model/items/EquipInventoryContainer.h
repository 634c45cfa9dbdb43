// The player's equipment, both for his heroes and for himself as the commander.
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
    std::vector<ObjID> Skills;  // the piece's own, in addition to those of its kind
    bool Installed = false;
    bool Locked = false;  // by the player, so that it isn't sold by mistake

    // These depend only on the kind, not on the level.
    std::int64_t Pos = 0;
    std::int32_t Tier = 0, SetGroup = 0;
    bool IsCommanderEquip = false;     // false: a hero's
    std::int32_t RecommendValue = -1;  // only for the commander's: rating of the level that the piece arrived with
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

    // Only the commander's equipment.
    int GetEquipmentCount(std::uint64_t contentID) const;                 // of all levels
    Ptr<const EquipmentItemObj> GetEquipmentMax(std::int64_t pos) const;  // the best for a slot; null without any
    bool IsRecommendEquipment(std::int64_t pos, std::int64_t recommendValue) const;  // better than what the player has

    // Pieces that neither the commander nor a hero wears.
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
    std::optional<Progress> m_before;  // of the commander's piece that is being changed
};

}  // namespace game
