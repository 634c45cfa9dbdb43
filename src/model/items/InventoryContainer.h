// The player's items, except equipment: boxes, accelerators, buffs, pieces of heroes, packages and treasures. An item
// that a timed task works on counts as used.
//     User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Item, 31000))
#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/content/Accel_Consumption.h"
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
template <class T>
class List;
struct INFO_ITEM;
}  // namespace proto

struct ItemObj {
    explicit ItemObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_ITEM& record);
    bool Expired() const { return ServerCount < 1; }
    std::int64_t Kind() const { return static_cast<std::int64_t>(MyObjID.KIND()); }
    std::int64_t Count() const;  // how many the player can still use

    const ObjID MyObjID;
    std::int64_t ServerCount = 0;

    // For items with a limited time, and for a treasure that has been used; game time as the server sent it.
    std::int64_t BeginTime = 0, EndTime = 0;
    std::int64_t UTCBeginTime = 0, UTCEndTime = 0;  // for event items

    // Only for treasures. Each element has its experience in Value1 and its level in Value2.
    std::int64_t Level = 0, CoolTime = 0;
    std::vector<ObjID> Elements;
    ObjID GetElement(std::uint64_t kind) const;  // with level 0 when the treasure has none
};

struct DATA_BASE_INFO_ITEM {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_ITEM;
    void Add(const ObjID& id, bool removed) { updatedItemDic[id] = removed; }

    ObjID m_TargetID;                                    // what the items are for; usually empty
    HashMap<ObjID, bool> updatedItemDic;                 // true: removed
    std::map<std::uint64_t, std::int64_t> m_diffamount;  // by content: change of the usable count, if there is one
};

class InventoryContainer final : public TBaseObjContainer<InventoryContainer, ItemObj, DATA_BASE_INFO_ITEM> {
public:
    static ObjID ExportObjID(const proto::INFO_ITEM& record);

    using Base::Upsert;
    // Also tells listeners what the items are for, so that they can show them flying there.
    int Upsert(const ObjID& target, const proto::List<proto::INFO_ITEM>& items);

    // By content id, only for items and packages. Null or 0 when the player has none.
    Ptr<const ItemObj> GetItem(std::uint64_t contentID) const { return GetData(m_byContent.First(contentID)); }
    std::int64_t GetItemCount(std::uint64_t contentID) const;
    std::int64_t GetItemCount(const ObjID& id) const;
    bool IsEnoughItem(std::uint64_t contentID, std::int64_t needAmount) const;
    bool IsEnoughPackageConsumeItem(const ObjID& package, int useCount) const;  // has the keys to open that many
    Index<std::vector<std::uint64_t>>::IDs GetItemIDsByProperty(std::uint64_t propertyContentID) const;
    std::vector<Ptr<const ItemObj>> GetAllResourceItem(EnumResourcePoint resource) const;  // boxes of food, oil ...
    std::vector<Util::Accel_Consumption> GetAllAcceleration(EnumAcceleration kind, bool includeCommonItem) const;

    static std::string GetItemName(const ObjID& id);
    static std::string GetItemNameDesc(const ObjID& id);

    // What the last batch that wasn't empty added and removed: content ids with the difference in Value1, in order.
    std::vector<ObjID> LastHandledItemCounts() const;

    // Pieces of heroes: whether the player has the piece's hero, and whether he could recruit him now.
    static bool FindMyHeroByPieceKind(std::int64_t pieceKind);
    void SaveFirstGetHeroPieceCount();  // call before storing items, for IsHeroPieceFirstAvailable
    bool IsHeroPieceFirstAvailable(const ObjID& piece) const;
    bool IsNewHeroAvailable(const ObjID& piece) const;

    // How far the elements of a treasure have grown since the player last looked at them.
    struct ElementChangedData {
        ObjID ElementOrigin, ElementCurrent;
        bool IsChanged() const { return ElementOrigin != ElementCurrent; }
    };
    using ElementChanges = std::map<std::uint64_t, ElementChangedData>;  // by the element's kind
    std::vector<Ptr<const ItemObj>> GetTreasures() const;
    Ptr<const ItemObj> GetTreasure(std::uint64_t contentID) const;
    const ElementChanges& GetTreasureChangedData(std::uint64_t contentID) const;
    void ResetTreasureChangedData(std::uint64_t contentID);     // the player has looked at them
    std::map<std::uint64_t, ObjID> TreasureFirstGetAlarms;      // new elements that no window has announced yet
    void SetTreasureDataInited() { m_treasuresInited = true; }  // what has arrived so far isn't new

    void GrantBuff(const ObjID& item) const;  // only while an ItemBuff task runs on the item

private:
    static std::optional<std::uint64_t> ContentOf(const ItemObj& item);
    static std::vector<std::uint64_t> PropertiesOf(const ItemObj& item);
    std::int64_t TotalOf(std::uint64_t contentID) const;
    void FollowElements(const ItemObj& treasure);
    HashSet<std::int64_t> m_lackingPieces;  // kinds of pieces of which the player had none, nor their hero

    void OnPreWork(eObjContainerMethod method) override;
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_ITEM* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<ItemObj>& item,
                           DATA_BASE_INFO_ITEM* event) override;
    bool AllowDispatchEvent(DATA_BASE_INFO_ITEM& event) override;

    Index<std::optional<std::uint64_t>> m_byContent{this, ContentOf};
    Index<std::vector<std::uint64_t>> m_byProperty{this, PropertiesOf};
    HashMap<std::uint64_t, std::int64_t> m_countsBefore;  // by content, in order of arrival: counts before the batch
    ObjID m_target;
    HashMap<std::uint64_t, ElementChanges> m_elements;
    bool m_treasuresInited = false;
};

}  // namespace game
