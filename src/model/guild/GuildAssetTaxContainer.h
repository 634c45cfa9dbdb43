// What the player's guild has gathered of each resource in the current period.
#pragma once
#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_ASSET;
}

struct GuildAssetTaxObj {
    explicit GuildAssetTaxObj(std::uint64_t kind) : MyObjID(kind) {}
    void SetData(const proto::INFO_ASSET& record);

    const std::uint64_t MyObjID;                 // an EnumResourcePoint
    std::int32_t CurrGroupID = 0, CurrKIND = 0;  // of the current period
    std::int64_t CurrBeginTime = 0, CurrEndTime = 0;
    bool CurrActivated = false;
    std::int64_t CurrTax = 0;
};

struct DATA_BASE_INFO_GUILD_ASSET_TAX {  // describes the last change of a batch
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_ASSET_TAX;
    struct SimpleInfo {
        std::uint64_t id = 0;  // 0 in `prev`: the resource is new
        std::int64_t CurrTax = 0;
    };
    SimpleInfo prev, curr;
    static SimpleInfo Simple(const GuildAssetTaxObj* tax) {
        return tax ? SimpleInfo{tax->MyObjID, tax->CurrTax} : SimpleInfo();
    }
    void SetPrev(const GuildAssetTaxObj* tax) { prev = Simple(tax); }
    void SetCurr(const GuildAssetTaxObj* tax, bool) { curr = Simple(tax); }
};

class GuildAssetTaxContainer final
    : public TGuildContainer<GuildAssetTaxContainer, std::uint64_t, GuildAssetTaxObj, DATA_BASE_INFO_GUILD_ASSET_TAX> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_ASSET& record);
};

}  // namespace game
