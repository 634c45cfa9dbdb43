// The districts of the player's territory: which are open, and what may therefore be built and used.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_DISTRICT;
}

struct DistrictObj {
    explicit DistrictObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_DISTRICT& record);
    std::uint64_t KIND() const { return MyObjID.KIND(); }

    const ObjID MyObjID;
    EnumDistrictState State = EnumDistrictState::DistrictProcessing;
};

struct DATA_BASE_INFO_DISTRICT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_DISTRICT;
    void Add(const ObjID& id, bool removed) { updatedItemDic[id] = removed; }
    HashMap<ObjID, bool> updatedItemDic;  // true: removed
};

enum class DistrictView {
    LOCK,
    UNLOCK,    // opened just now: the player has yet to see it
    DEACTIVE,  // open
    FLICK,     // the player could open it
};

class DistrictContainer final : public TBaseObjContainer<DistrictContainer, DistrictObj, DATA_BASE_INFO_DISTRICT> {
public:
    static ObjID IDOf(std::uint64_t kind) { return ObjID(EnumCategory::District, kind); }
    static ObjID ExportObjID(const proto::INFO_DISTRICT& record);

    using Base::GetData;
    Ptr<const DistrictObj> GetData(std::uint64_t kind) const { return GetData(IDOf(kind)); }
    bool IsComplete(std::uint64_t kind) const;
    std::uint64_t GetCanUnlockDistrict() const;  // 0: none

    static bool StandsOnPlot(eBuildingKind kind);
    // For resource buildings, which stand at several positions, the position counts; for other buildings, the kind.
    bool CheckUnlockBuilding(eBuildingKind kind, std::uint64_t buildingPosition) const;
    bool CheckUnlockBuilding(std::uint64_t kindOrPosition) const;
    bool CheckUnlockObject(const ObjID& object) const;

    // How a district is to be shown.
    DistrictView GetDistrictViewState(std::uint64_t kind) const;
    void UpsertDistrictView(std::uint64_t kind, DistrictView view) { m_views[kind] = view; }

private:
    template <class Wanted>
    bool Unlocks(const Wanted& wanted) const;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<DistrictObj>& district,
                           DATA_BASE_INFO_DISTRICT* event) override;
    void OnPostWork(eObjContainerMethod method) override;

    HashMap<std::uint64_t, DistrictView> m_views;
};

}  // namespace game
