/*
 * Stores the siege news by sequence number and derives two answers from it. The latest record
 * tells what to show, while a separate set of city kinds tells where a siege is running. The set
 * is updated as each record is stored, so a query needn't go through the records, but it must be
 * reset together with them.
 */
#include "model/field/SiegeWarRelayContainer.h"

#include "core/GameFlow.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_SIEGEWAR.h"

namespace game {
template class TDefaultObjContainer<SiegeWarRelayContainer, std::uint64_t, SiegeWarRelayObj,
                                    DATA_BASE_INFO_SIEGEWARRELAY>;

void SiegeWarRelayObj::SetData(const proto::INFO_SIEGEWAR_RELAY& record) {
    Take(cCityID, record.CityID());
    Take(eStatus, record.Status());
    Take(IsProcessFirstSeize, record.IsProcessFirstSeize());
    // A record with status None leaves the guild name as it was.
    if (eStatus == EnumSiegeWarRelay::None) return;
    strSeizeGuild = Util::MakeNameTagText("", Taken<std::string>(record.SeizeGuildNick()),
                                          Taken<std::string>(record.SeizeGuildName()));
}
std::uint64_t SiegeWarRelayContainer::ExportObjID(const proto::INFO_SIEGEWAR_RELAY& record) {
    return record.SequenceID();
}

void SiegeWarRelayContainer::Reset() {
    Clear(eFollowProcess::No);
    // The set isn't part of the repository. Left filled, it would go on reporting sieges from
    // before the reset.
    m_runningCities.clear();
}
Ptr<const SiegeWarRelayObj> SiegeWarRelayContainer::GetLastRelayObj() const {
    Ptr<const SiegeWarRelayObj> last;
    for (const auto& [id, relay] : Repository()) {
        // Picks the highest number by comparison, so the order of the repository doesn't matter.
        if (!last || last->MyObjID < id) last = relay;
    }
    // Only the latest record counts: if 9 is an End, the result is null even when 8 reports
    // another city's running siege.
    return last && last->eStatus != EnumSiegeWarRelay::End ? last : nullptr;
}
Ptr<const SiegeWarRelayObj> SiegeWarRelayContainer::GetShownRelayObj() const {
    const bool isShown = GameFlow::IsAt(StageType::StageField) &&
                         User::CastleLevel() >= COMMON_SIEGE_INFO::SIEGEWAR_RELAY_ACTIVE_CASTLE_LEVEL;
    return isShown ? GetLastRelayObj() : nullptr;
}

void SiegeWarRelayContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t&,
                                               const Ptr<SiegeWarRelayObj>& relay, DATA_BASE_INFO_SIEGEWARRELAY*) {
    // Removing a record doesn't end a siege, and a record without a city has no kind to note.
    if (result != eObjContainerProcess::PostUpserted || relay->cCityID.IsEmpty()) return;
    if (relay->eStatus == EnumSiegeWarRelay::End) {
        m_runningCities.erase(relay->cCityID.KIND());
    } else if (relay->IsProcessFirstSeize) {
        // A city enters only with the record that starts its siege and stays until an End for it.
        // Records in between change nothing, and a repeated start does no harm in a set.
        m_runningCities.insert(relay->cCityID.KIND());
    }
}

}  // namespace game
