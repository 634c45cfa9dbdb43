/*
 * Stores the guild's gem mines from server records, adds up their hourly yield and counts those
 * worth harvesting. Whenever a mine is stored or leaves the container, the hook at the end passes
 * the matching buffs on to MyGuild.
 */
#include "model/guild/GuildGemMineContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "data/loading/Rows.h"
#include "model/guild/MyGuild.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildGemMineContainer, ObjID, GuildGemMineObj, DATA_BASE_INFO_GUILD_GEM_MINE>;

void GuildGemMineObj::SetData(const proto::INFO_GUILD_MINE& record) {
    Take(GuildID, record.GuildID());
    Take(PosX, record.PosX());
    Take(PosY, record.PosY());
    Take(PositionKIND, record.PositionKIND());
    SetHarvestTime(record.HarvestTime());
}
bool GuildGemMineObj::CheckShowNewMark() const {
    const std::int64_t rate = FIELD_CASE_JAM_MINE_INFO::NEWMARK_RATE();
    // A rate of 0 in the table turns the mark off, however full the mine is.
    return rate != 0 && IsFilled(rate);
}

ObjID GuildGemMineContainer::ExportObjID(const proto::INFO_GUILD_MINE& record) {
    return record.MineID();
}
std::int64_t GuildGemMineContainer::GetMaxGainForHour() const {
    std::int64_t sum = 0;
    for (const auto& [id, mine] : Repository()) sum += mine->GetHourlyHarvestValue();
    return sum;
}
std::int64_t GuildGemMineContainer::GetHarvestableCount() const {
    return std::ssize(FindAll([](const GuildGemMineObj& mine) { return mine.CheckShowNewMark(); }));
}

// A failed change returns early and leaves the buffs alone. A stored mine passes on the buffs of
// its position; any other result, or a position without a row, passes an empty list under the same
// id. Only a stored mine is read here, so mine isn't touched in the other cases.
void GuildGemMineContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                              const Ptr<GuildGemMineObj>& mine, DATA_BASE_INFO_GUILD_GEM_MINE* event) {
    Base::OnPostProcessData(result, id, mine, event);
    if (result == eObjContainerProcess::PostFailed) return;
    const auto* const position = result == eObjContainerProcess::PostUpserted
                                     ? FIELD_CASE_JAM_MINE_INFO::GetPOSITION(mine->PositionKIND)
                                     : nullptr;
    MyGuild::Grant(id, position ? position->Buff : List<ObjID>());
}

}  // namespace game
