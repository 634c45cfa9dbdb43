/*
 * Keeps one object per resource, filled from the server's asset records with the tax and the times
 * of the current period.
 */
#include "model/guild/GuildAssetTaxContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_ASSET.h"

namespace game {
template class TDefaultObjContainer<GuildAssetTaxContainer, std::uint64_t, GuildAssetTaxObj,
                                    DATA_BASE_INFO_GUILD_ASSET_TAX>;

void GuildAssetTaxObj::SetData(const proto::INFO_ASSET& record) {
    Take(CurrGroupID, record.CurrGroupID());
    Take(CurrKIND, record.CurrKIND());
    Take(CurrBeginTime, record.CurrBeginTime());
    Take(CurrEndTime, record.CurrEndTime());
    Take(CurrActivated, record.CurrActivated());
    Take(CurrTax, record.CurrTax());
}
std::uint64_t GuildAssetTaxContainer::ExportObjID(const proto::INFO_ASSET& record) {
    // The key is KIND, the resource, and not CurrKIND, which belongs to the period. A new period
    // therefore updates the same object.
    return static_cast<std::uint64_t>(record.KIND());
}

}  // namespace game
